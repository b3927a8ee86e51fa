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
    item.setVisible(true);
    if (!readsTheSame)
        emit itemsChanged();
    emit moved();
}

void TNumericalEffectOverlayQuickItem::initialize(std::shared_ptr<game::IGameSession> newSession)
{
    fieldItems.clear();
    spareItems.clear();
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
        itemFor(field.coordinate).show(camera->mapToItem(start).toPoint(), std::move(field.items));
    }
    for (auto shown = fieldItems.begin(); shown != fieldItems.end();) {
        const auto next = std::next(shown);
        if (std::ranges::find(fields, shown->first, &TNumericalEffectsAtCoordinate::coordinate) == fields.end()) {
            shown->second.hide();
            spareItems.push_back(fieldItems.extract(shown));
        }
        shown = next;
    }
}

TNumericEffecstItemController& TNumericalEffectOverlayQuickItem::itemFor(const TWorldMapCoordinate& field)
{
    if (!spareItems.empty() && !fieldItems.contains(field)) {
        auto spare = std::move(spareItems.back());
        spareItems.pop_back();
        spare.key() = field;
        return fieldItems.insert(std::move(spare)).position->second;
    }
    return fieldItems.try_emplace(field, *document, *this).first->second;
}

}
