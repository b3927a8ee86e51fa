#include "overlays/numericaleffectoverlayquickitem.h"

#include "game/igamesession.h"
#include "renderer/map/rendervolumeprovider.h"
#include "renderer/projection.h"
#include "renderer/worldmapcamera.h"

namespace velmo::worldmap {

using effects::TNumericalEffectDisplayItem;
using effects::TNumericalEffectsAtCoordinate;

namespace {
/// Where a number begins to rise, from the top-left corner of its field.
constexpr QPoint StartInField(16, 8);
}

TNumericEffecstItemController::TNumericEffecstItemController(QQmlComponent& document, QQuickItem& overlay)
    : item(document, overlay, {{"controller", QVariant::fromValue<QObject*>(this)}})
{
}

void TNumericEffecstItemController::show(QPoint position, std::vector<TNumericalEffectDisplayItem> newItems)
{
    const bool readsTheSame = std::ranges::equal(
        items, newItems, [](const auto& a, const auto& b) { return a.value == b.value && a.color == b.color; });
    items = std::move(newItems);
    item.setPosition(position);
    if (!readsTheSame)
        emit itemsChanged();
    emit moved();
}

void TNumericalEffectOverlayQuickItem::initialize(std::shared_ptr<game::IGameSession> newSession)
{
    fieldItems.clear();
    if (newSession && !document)
        document = loadOverlayDocument(*this, "qrc:/qmlcomponents/NumericalEffectsTemplate.qml");
    session = std::move(newSession);
}

void TNumericalEffectOverlayQuickItem::updateEffectItems()
{
    const auto provider = session ? session->getNumericalEffectRenderProvider() : nullptr;
    if (!provider)
        return;

    const auto volume = session->getRenderVolumeProvider();
    const auto camera = session->getWorldMapCamera();
    auto fields = provider->getNumericalEffectsInVolume(volume->getRenderVolume(), volume->getCenterFloor());
    for (TNumericalEffectsAtCoordinate& field : fields) {
        const QPoint start =
            renderer::toWorldPixel(field.coordinate) + StartInField - QPoint(field.elevation, field.elevation);
        auto& controller = fieldItems.try_emplace(field.coordinate, *document, *this).first->second;
        controller.show(camera->mapToItem(start).toPoint(), std::move(field.items));
    }
    std::erase_if(fieldItems, [&](const auto& shown) {
        return std::ranges::find(fields, shown.first, &TNumericalEffectsAtCoordinate::coordinate) == fields.end();
    });
}

}
