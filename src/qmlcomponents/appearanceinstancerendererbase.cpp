#include "qmlcomponents/appearanceinstancerendererbase.h"

#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearanceinstancegenericstorage.h"
#include "config/renderer.h"
#include "qmlcomponents/appearanceinstanceqmltypes.h"
#include "renderer/drawcommands.h"
#include "renderer/projection.h"

#include <QQmlContext>
#include <QQmlEngine>

namespace velmo::qmlcomponents {

using namespace appearances;
using renderer::FieldPixels;

namespace {

/// As on the map, where marks and mount lie lower. Here a mount is an outfit of its own.
constexpr quint8 OutfitLayer = 2;

worldmap::TWorldMapCoordinate fieldOf(const TAppearanceInstanceInfoQmlType& info)
{
    return {info.position().x() / FieldPixels, info.position().y() / FieldPixels, 0};
}

QPoint positionOf(const TAppearanceInstanceSpriteDrawCommandInfo& entry)
{
    const auto [field, offset] = entry.getDrawPosition();
    return renderer::spriteTopLeft(renderer::toWorldPixel(field) + QPoint(offset.x, offset.y),
                                   entry.spriteInfo->getSpriteSize());
}

std::shared_ptr<TAppearanceInstance> createObject(const TObjectAppearanceInstanceInfoQmlType& info,
                                                  const TAppearanceInstanceFactory& factory, qint64 now)
{
    const auto& type = factory.getAppearanceType(EAppearanceCategory::Objects, quint16(info.typeID()));
    if (type.id == 0)
        return {};
    if (type.cumulative)
        return factory.createCumulativeObject(type.id, quint8(info.cumulativeCount()), now);
    if (type.liquidcontainer || type.liquidpool)
        return factory.createLiquidObject(type.id, ELiquidType(info.liquidType()), now);

    auto object = factory.createPatternObject(type.id, fieldOf(info), now);
    if (auto* const hanging = dynamic_cast<THangableObjectAppearanceInstance*>(object.get()))
        hanging->setHookDirection(EHookDirection(info.hookDirection()));
    return object;
}

std::shared_ptr<TAppearanceInstance> createOutfit(const TOutfitAppearanceInstanceQmlType& info,
                                                  const TAppearanceInstanceFactory& factory, qint64 now)
{
    const auto& type = factory.getAppearanceType(EAppearanceCategory::Outfits, quint16(info.typeID()));
    if (type.id == 0)
        return {};
    const auto direction = ECreatureLookDirection(info.lookDirection());
    auto outfit = factory.createOutfitById(type.id, direction, info.outfitConfiguration(), now);
    outfit->setMovementTiming(info.movementSpeedInMillisecondsPerField(), now);
    outfit->setLook(direction, direction, info.mounted(), true);
    return outfit;
}

std::shared_ptr<TAppearanceInstance> createInstance(const TAppearanceInstanceInfoQmlType& info,
                                                    const TAppearanceInstanceGenericStorage& storage)
{
    const auto& factory = *storage.getAppearanceInstanceFactory();
    if (info.getAppearanceInstanceKind() == TAppearanceInstanceInfoQmlType::OutfitInstance)
        return createOutfit(static_cast<const TOutfitAppearanceInstanceQmlType&>(info), factory,
                            storage.getTimestamp());
    return createObject(static_cast<const TObjectAppearanceInstanceInfoQmlType&>(info), factory,
                        storage.getTimestamp());
}

TSpriteInfoPointer shownSprite(const TAppearanceInstanceInfoQmlType& info, const TAppearanceInstance& instance)
{
    const auto* const outfit = dynamic_cast<const TOutfitAppearanceInstance*>(&instance);
    if (!outfit)
        return instance.getCurrentSpriteInfo();
    const bool moving = static_cast<const TOutfitAppearanceInstanceQmlType&>(info).moving();
    return moving ? outfit->getMovingSpriteInfo() : outfit->getIdleSpriteInfo();
}

}

TAppearanceInstanceRendererBase::TAppearanceInstanceRendererBase(QQuickItem* parent)
    : TScenegraphDrawCommandsRendererQuickItem(parent)
{
}

TAppearanceInstanceRendererBase::~TAppearanceInstanceRendererBase() = default;

void TAppearanceInstanceRendererBase::setAnimated(bool animated)
{
    if (animated == isAnimated)
        return;
    isAnimated = animated;
    scheduleRebuild();
    emit rendererChanged();
}

bool TAppearanceInstanceRendererBase::rendererSupportsGraphicEffects()
{
    return !config::isSoftwareRendererChosen();
}

void TAppearanceInstanceRendererBase::scheduleLayout()
{
    if (!std::exchange(layoutRequested, true))
        polish();
}

void TAppearanceInstanceRendererBase::scheduleRebuild()
{
    rebuildRequested = true;
    scheduleLayout();
}

void TAppearanceInstanceRendererBase::appendDrawEntries(const TAppearanceInstanceInfoQmlType& info,
                                                        TDrawEntries& entries) const
{
    const auto instance = storage ? storage->findInstance(info.instanceIdentifier) : nullptr;
    if (!instance)
        return;

    if (const auto* const object = dynamic_cast<const TWorldMapAppearanceInstance*>(instance.get())) {
        object->appendDrawEntries(fieldOf(info), entries);
    } else {
        const worldmap::TWorldMapSubfieldExtent offset(info.position().x() % FieldPixels,
                                                       info.position().y() % FieldPixels, 0);
        entries.push_back({&instance->getAppearanceType(),
                           shownSprite(info, *instance),
                           fieldOf(info),
                           {},
                           offset,
                           OutfitLayer,
                           true});
    }
    std::erase_if(entries, [](const auto& entry) { return !entry.spriteInfo; });
}

QRect TAppearanceInstanceRendererBase::boundsOf(const TDrawEntries& entries)
{
    QRect bounds;
    for (const auto& entry : entries)
        bounds |= entry.spriteInfo->getBoundingRect().translated(positionOf(entry));
    return bounds;
}

QPoint TAppearanceInstanceRendererBase::cornerToCenter(const QRect& rect, float factor) const
{
    return {rect.left() - (int(width() / factor) - rect.width()) / 2,
            rect.top() - (int(height() / factor) - rect.height()) / 2};
}

void TAppearanceInstanceRendererBase::showEntries(const TDrawEntries& entries, const QRect& bounds, QPoint corner,
                                                  float factor)
{
    auto camera = renderer::makeCameraDrawCommand(renderer::viewMatrix(corner, factor));
    for (const auto& entry : entries) {
        auto sprite = std::make_unique<renderer::TAppearanceInstanceSpriteScenegraphDrawCommand>(entry.spriteInfo,
                                                                                                 positionOf(entry));
        sprite->smoothTextureFiltering = smoothFiltering;
        camera->addChild(std::move(sprite));
    }
    rootCommand = std::move(camera);

    if (std::exchange(boundingRect, bounds) != bounds)
        emit completeBoundingRectChanged();
}

void TAppearanceInstanceRendererBase::componentComplete()
{
    using TManager = TAppearanceInstanceGenericStoragesManager;

    QQuickItem::componentComplete();
    auto* const manager = qmlEngine(this)->rootContext()->contextProperty(TManager::ContextProperty).value<TManager*>();
    if (!manager)
        return;
    storage = std::make_shared<TAppearanceInstanceGenericStorage>(manager->getAppearanceInstanceFactory());
    manager->registerStorage(storage);
    connect(storage.get(), &TAppearanceInstanceGenericStorage::appearancesUpdated, this,
            &TAppearanceInstanceRendererBase::scheduleLayout);
    scheduleRebuild();
    emit rendererChanged();
}

void TAppearanceInstanceRendererBase::geometryChanged(const QRectF& newGeometry, const QRectF& oldGeometry)
{
    QQuickItem::geometryChanged(newGeometry, oldGeometry);
    if (newGeometry.size() != oldGeometry.size())
        scheduleLayout();
}

void TAppearanceInstanceRendererBase::updatePolish()
{
    if (rebuildRequested)
        rebuildAppearanceInstances();
    layoutRequested = false;
    rootCommand.reset();
    if (scale > 0)
        layoutAppearanceInstances();
    update();
}

void TAppearanceInstanceRendererBase::rebuildAppearanceInstances()
{
    if (!storage)
        return;
    rebuildRequested = false;
    storage->clearInstances();
    storage->setAnimated(isAnimated);

    for (auto* const info : getAppearanceInstanceInfos()) {
        const auto instance = createInstance(*info, *storage);
        if (!instance)
            continue;
        info->instanceIdentifier = instance->getSerial();
        storage->setInstance(instance);
        if (const auto sprite = shownSprite(*info, *instance)) {
            info->setShift({instance->getAppearanceType().shiftX, instance->getAppearanceType().shiftY});
            info->setSpriteSize(sprite->getSpriteSize(), sprite->getBoundingRect());
        }
    }
    scheduleLayout();
}

}
