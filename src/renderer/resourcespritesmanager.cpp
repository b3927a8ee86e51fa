#include "renderer/resourcespritesmanager.h"

#include "renderer/drawcommands.h"
#include "shared/checkedlookup.h"
#include "sprites/spriteidentifier.h"

#include <QImage>

namespace velmo::sprites {

namespace {

constexpr std::pair<EResourceSprite, const char*> Images[] = {
    {EResourceSprite::MinimapMarkers, ":/images/minimap/markers.png"},
    {EResourceSprite::Npc, ":/images/icon-map-npc.png"},
    {EResourceSprite::PassageIdle, ":/images/icon-map-passage-idle.png"},
    {EResourceSprite::PassageSelected, ":/images/icon-map-passage-selected.png"},
    {EResourceSprite::PointOfInterest, ":/images/icon-map-pointofinterest.png"},
    {EResourceSprite::Raid, ":/images/icon-raid.png"},
    {EResourceSprite::Player, ":/images/icon-map-player.png"},
    {EResourceSprite::HouseStatus, ":/images/icon-map-house-status.png"},
};

QRect centeredAt(QSize size, QPointF center)
{
    return {QPoint(int(center.x() - size.width() / 2), int(center.y() - size.height() / 2)), size};
}

}

TResourceSpritesManager::TResourceSpritesManager(QObject* parent) : QObject(parent)
{
    for (const auto& [id, path] : Images)
        registerResourceImage(path, id);
}

void TResourceSpritesManager::registerResourceImage(const QString& path, EResourceSprite id)
{
    QSize size = QImage(path).size();
    const bool isRow = id == EResourceSprite::MinimapMarkers || id == EResourceSprite::HouseStatus;
    if (isRow)
        size.setWidth(size.height());
    images[id] = {path, size};
}

const QString& TResourceSpritesManager::getPath(EResourceSprite id) const
{
    return shared::checkedLookup(images, id).path;
}

QRect TResourceSpritesManager::getSpriteRectCenteredAt(EResourceSprite id, QPointF center) const
{
    return centeredAt(shared::checkedLookup(images, id).size, center);
}

std::unique_ptr<renderer::TSpriteScenegraphDrawCommand>
TResourceSpritesManager::createImageResourceSpriteDrawCommand(const QString& path, const QRect& source, QPointF center)
{
    return std::make_unique<renderer::TSpriteScenegraphDrawCommand>(
        std::make_shared<TImageResourceSpriteIdentifier>(path, source), centeredAt(source.size(), center));
}

}
