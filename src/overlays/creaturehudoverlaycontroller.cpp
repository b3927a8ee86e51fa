#include "overlays/creaturehudoverlaycontroller.h"

#include "game/igamesession.h"
#include "renderer/projection.h"
#include "renderer/worldmapcamera.h"
#include "shared/colors.h"

#include <QtMath>

namespace velmo::worldmap {

namespace {

constexpr QRgb HiddenColor = qRgb(192, 192, 192);

QColor healthColorOf(const TCreatureHUDData& hud)
{
    const QColor base = hud.isHiddenFromAbove
                            ? HiddenColor
                            : shared::hitpointsBarColor(hud.showHealthBar ? hud.healthPercent / 100.0f : 1.0f);
    // Each new colour makes the text of the name anew, so steps that nobody sees are left out.
    constexpr int Step = 8;
    const int brightness = std::min(255, (hud.brightness + Step / 2) / Step * Step);
    const auto dim = [&](int component) { return brightness * component / 255; };
    return {dim(base.red()), dim(base.green()), dim(base.blue())};
}

auto layoutOf(const TCreatureHUDData& hud)
{
    return std::tie(hud.name, hud.isOwnCharacter, hud.showName, hud.showHealthBar, hud.showManaBar,
                    hud.showManaShieldBar, hud.showAsArc);
}

auto barsOf(const TCreatureHUDData& hud)
{
    return std::tie(hud.healthPercent, hud.manaPercent, hud.manaShieldPercent);
}

}

void TCreatureHUDQmlRenderInfo::setData(const TCreatureHUDData& newData, float newScaleFactor)
{
    const bool hasNewLayout =
        std::exchange(scaleFactor, newScaleFactor) != newScaleFactor || layoutOf(data) != layoutOf(newData);
    const bool hasNewBars = barsOf(data) != barsOf(newData);
    const bool hasNewIcons = data.icons != newData.icons;
    data = newData;

    if (hasNewLayout)
        emit layoutChanged();
    if (hasNewBars)
        emit barsChanged();
    if (const QColor color = healthColorOf(data); std::exchange(healthColor, color) != color)
        emit healthColorChanged();
    if (hasNewIcons)
        emit iconsChanged();
}

QVariantList TCreatureHUDQmlRenderInfo::creatureOtherIcons() const
{
    QVariantList entries;
    for (const creatures::TCreatureIcon& icon : data.icons.otherIcons) {
        const bool showValue = icon.kind == creatures::TCreatureIcon::EKind::Player || icon.number != 0;
        if (const QString image = getCreatureOtherIconImageSource(icon); !image.isEmpty())
            entries.append(QVariantMap{{"image", image}, {"value", icon.number}, {"showValue", showValue}});
    }
    return entries;
}

TCreatureHUDOverlayController::TCreatureHUDOverlayController(QQuickItem* parentItem)
    : parentItem(parentItem), document(loadOverlayDocument(*parentItem, "qrc:/qmlcomponents/CreatureHUD.qml"))
{
}

void TCreatureHUDOverlayController::initialize(const std::shared_ptr<game::IGameSession>& session)
{
    provider = session ? session->getCreatureHUDRenderProvider() : nullptr;
    camera = session ? session->getWorldMapCamera() : nullptr;
    huds.clear();
}

void TCreatureHUDOverlayController::refreshCreatureHUDs()
{
    if (!provider || !camera || !parentItem)
        return;

    const float scale = camera->getScaleFactor();
    // The item is as wide as an unscaled field, and stands in the middle of the scaled one's upper edge.
    const double toCenter = (scale - 1) * renderer::FieldPixels / 2;
    for (const TCreatureHUDData& data : provider->getCreatureHUDs()) {
        TCreatureHUDController& hud = huds[data.creatureId];
        hud.isInView = true;
        hud.info.setData(data, scale);
        if (!hud.item)
            hud.item.emplace(*document, *parentItem,
                             QVariantMap{{"creatureHUDInfo", QVariant::fromValue<QObject*>(&hud.info)}});

        const QPointF corner = camera->mapToItem(renderer::toWorldPixel(data.position));
        hud.item->setPosition({qFloor(corner.x() + toCenter + 0.5), qFloor(corner.y())});
    }

    for (auto hud = huds.begin(); hud != huds.end();)
        hud = std::exchange(hud->second.isInView, false) ? std::next(hud) : huds.erase(hud);
}

}
