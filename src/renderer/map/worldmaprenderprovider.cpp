#include "renderer/map/worldmaprenderprovider.h"

#include "appearances/appearanceinstancetracker.h"
#include "appearances/effectinstance.h"
#include "appearances/outfitappearanceinstance.h"
#include "config/clientoptions.h"
#include "config/renderer.h"
#include "creatures/creature.h"
#include "creatures/creatureplaceholderappearanceinstance.h"
#include "effects/effectstorage.h"
#include "renderer/map/rendervolumeprovider.h"
#include "renderer/projection.h"
#include "world/ambientlightstorage.h"
#include "world/worldmapstorage.h"

namespace velmo::worldmap {

using namespace appearances;
using namespace renderer;
using config::EClientOption;

namespace {

/// Asking keeps the sheets of what is in view in their cache; that needn't be done in every frame.
constexpr int FramesBetweenSheetRequests = 30;
/// In fields: the player always sees where he stands.
constexpr quint8 PlayersLeastLight = 2;
constexpr quint8 FullLightness = 255;
constexpr int BaseplatePhases = 8;
constexpr int BaseplatePhasesPerSecond = 16;

/// A lamp for the wall is out while it lies about.
bool isLit(const TAppearanceType& type, const TWorldMapAppearanceInstance& instance)
{
    if (!type.hang || type.unmove)
        return true;
    const auto* const hanging = dynamic_cast<const THangableObjectAppearanceInstance*>(&instance);
    return hanging && hanging->getHookDirection() != EHookDirection::None;
}

TWorldMapSubfieldCoordinate lightPosition(const TAppearanceInstanceSpriteDrawCommandInfo& entry)
{
    const auto [field, offset] = entry.getDrawPosition();
    return {field.x * FieldPixels + offset.x - offset.z, field.y * FieldPixels + offset.y - offset.z, field.z};
}

/// Marks are the creature's frame, not its body.
bool canBeHighlighted(const IAppearanceInstanceSpriteInfo& sprite)
{
    return sprite.getSpriteInfoKind() != ESpriteInfoKind::CreatureMark;
}

}

TWorldMapRenderProvider::TWorldMapRenderProvider(std::shared_ptr<const TRenderVolumeProvider> volumeProvider,
                                                 std::shared_ptr<const TWorldMapStorage> storage,
                                                 std::shared_ptr<const TAmbientLightStorage> ambientLight,
                                                 std::shared_ptr<const effects::TEffectStorage> effects,
                                                 std::shared_ptr<const config::TClientOptions> clientOptions,
                                                 std::shared_ptr<TAppearanceInstanceTracker> tracker)
    : volumeProvider(std::move(volumeProvider))
    , storage(std::move(storage))
    , ambientLight(std::move(ambientLight))
    , effects(std::move(effects))
    , clientOptions(std::move(clientOptions))
    , tracker(std::move(tracker))
    , lightMapBuilder(this->storage)
{
}

TWorldMapRenderProvider::~TWorldMapRenderProvider() = default;

void TWorldMapRenderProvider::update(qint64 timestamp)
{
    const TWorldMapCuboid& volume = volumeProvider->getRenderVolume();
    if (!volume.isValid())
        return;

    instances.clear();
    lyingObjects.clear();
    draws.clear();
    order.clear();
    lightSources.clear();
    // Large sprites and walking creatures reach one field beyond each edge.
    occlusion.reset({volume.extent.x + 2, volume.extent.y + 2});

    storage->forEachFieldInside(volume, [this](const auto& field) { collectInstances(*field); });
    collectFieldDraws();
    int effectNumber = 0;
    for (const auto& effect : effects->getEffects())
        if (effects::TEffectStorage::isInside(*effect, volume))
            collectEffectDraw(*effect, effectNumber++);
    addHighlightBaseplate(timestamp);

    if (framesUntilSheetRequest-- == 0) {
        tracker->requestSpritesheetsForTypes(std::exchange(drawnTypes, {}));
        framesUntilSheetRequest = FramesBetweenSheetRequests;
    }
    buildDrawList();
    updateLightMap(volume, timestamp);
}

bool TWorldMapRenderProvider::areLightEffectsOn() const
{
    return clientOptions->getBoolOption(EClientOption::LightEffectsEnabled) && !config::isSoftwareRendererChosen();
}

quint8 TWorldMapRenderProvider::getLightnessAtField(const TWorldMapCoordinate& field) const
{
    return lightMap ? quint8(lightMap->getLightnessAt(field)) : FullLightness;
}

float TWorldMapRenderProvider::getLightIntensityAtSubfield(const TWorldMapSubfieldCoordinate& point) const
{
    return lightMap ? lightMap->getInterpolatedLightness(point) : FullLightness;
}

void TWorldMapRenderProvider::setHighlightedInstance(const TWorldMapAppearanceInstance* instance)
{
    if (!highlightLocked)
        highlightedInstance = instance;
}

void TWorldMapRenderProvider::setHighlightLocked(bool locked)
{
    if (std::exchange(highlightLocked, locked) && !locked)
        highlightedInstance = nullptr;
}

void TWorldMapRenderProvider::collectInstances(const TWorldMapField& field)
{
    int stackPosition = 0;
    for (const auto& instance : field.getAppearanceInstancesInDrawOrder()) {
        instances.push_back({instance.get(), field.getCoordinate(), stackPosition++});
        if (field.hasLyingObject() && instance->getAppearanceType().lyingObject)
            lyingObjects.push_back(instances.back());
    }
}

void TWorldMapRenderProvider::collectFieldDraws()
{
    // The instances lie all over the memory; asked for in good time, they are there when their turn comes.
    constexpr std::size_t Ahead = 24;

    for (std::size_t i = 0; i < instances.size(); ++i) {
        const auto* const later = instances[std::min(i + Ahead, instances.size() - 1)].instance;
        __builtin_prefetch(later);
        __builtin_prefetch(later + 1);

        const auto& [instance, field, stackPosition] = instances[i];
        entriesOfInstance.clear();
        instance->appendDrawEntries(field, entriesOfInstance);
        for (TDrawEntry& entry : entriesOfInstance)
            if (entry.spriteInfo)
                collectObjectDraw(entry, *instance, stackPosition);
        if (entriesOfInstance.empty() || !entriesOfInstance.back().creature)
            continue;
        // All its entries lie at one place. It shines even if the assets have no picture of it.
        if (const auto creature = creatureOf(*instance))
            collectCreatureLights(*creature, lightPosition(entriesOfInstance.back()));
    }
}

void TWorldMapRenderProvider::collectObjectDraw(TDrawEntry& entry, const TWorldMapAppearanceInstance& instance,
                                                int stackPosition)
{
    const auto [field, offset] = entry.getDrawPosition();
    TFullDraw draw{.drawClass = getDrawClass(entry.type, entry.creature),
                   .field = field,
                   .stackPosition = stackPosition,
                   .part = entry.layer};
    if (draw.drawClass == EDrawClass::Creature || draw.drawClass == EDrawClass::Top)
        moveBehindLyingObject(draw);
    const bool highlighted = &instance == highlightedInstance && canBeHighlighted(*entry.spriteInfo);
    const QRect& rect =
        addDraw(std::move(entry.spriteInfo), toWorldPixel(field) + QPoint(offset.x, offset.y), draw, highlighted);

    if (!entry.creature && entry.type) {
        if (entry.type->lightBrightness != 0 && isLit(*entry.type, instance))
            addLightOf(*entry.type, lightPosition(entry));
        if (entry.type->allFramesOpaque && offset == TWorldMapSubfieldExtent())
            occlusion.cover(rect, field.z);
        noteDrawnType(*entry.type);
    }
}

/// A lying object spreads over the fields to its north and west, and must not cover who stands there.
void TWorldMapRenderProvider::moveBehindLyingObject(TFullDraw& draw) const
{
    const auto lying = std::find_if(lyingObjects.rbegin(), lyingObjects.rend(), [&](const TPlacedInstance& object) {
        const int east = object.field.x - draw.field.x;
        const int south = object.field.y - draw.field.y;
        return object.field.z == draw.field.z && std::min(east, south) >= 0 && std::max(east, south) == 1;
    });
    if (lying == lyingObjects.rend())
        return;
    draw.field = lying->field;
    draw.subPosition = std::exchange(draw.stackPosition, lying->stackPosition);
}

void TWorldMapRenderProvider::collectCreatureLights(const creatures::TCreature& creature,
                                                    const TWorldMapSubfieldCoordinate& position)
{
    if (creature.isPlayerCreature() && creature.getLight().intensity < PlayersLeastLight)
        lightSources.push_back({position, {PlayersLeastLight, Qt::white}});
    else if (creature.getLight().intensity != 0)
        lightSources.push_back({position, creature.getLight()});

    auto* const mount = creature.isMounted() ? creature.getMountInstance().get() : nullptr;
    for (const TOutfitAppearanceInstance* const body : {creature.getOutfitInstance().get(), mount}) {
        if (body) {
            addLightOf(body->getAppearanceType(), position);
            noteDrawnType(body->getAppearanceType());
        }
    }
}

void TWorldMapRenderProvider::collectEffectDraw(const TEffectInstance& effect, int number)
{
    auto sprite = effect.getCurrentSpriteInfo();
    if (!sprite)
        return;
    const TAppearanceType& type = effect.getAppearanceType();
    const TWorldMapSubfieldCoordinate position = effect.getSubfieldPosition();
    addDraw(std::move(sprite), toWorldPixel(position), {getDrawClass(&type, false), fieldOf(position), number}, false);
    addLightOf(type, position);
    noteDrawnType(type);
}

void TWorldMapRenderProvider::addHighlightBaseplate(qint64 timestamp)
{
    if (markedCoordinate == TWorldMapCoordinate())
        return;
    const auto phase = quint8(quint64(timestamp * BaseplatePhasesPerSecond / 1000) % BaseplatePhases);
    addDraw(std::make_shared<TWorldmapHighlightBaseplateSpriteInfo>(phase), toWorldPixel(markedCoordinate),
            {EDrawClass::Effect, markedCoordinate}, false);
}

/// The corner is that of the square of 32 x 32 world pixels in which the sprite ends.
const QRect& TWorldMapRenderProvider::addDraw(TSpriteInfoPointer spriteInfo, QPoint corner, TFullDraw draw,
                                              bool highlighted)
{
    const QSize size = spriteInfo->getSpriteSize();
    draw.large = isLargeSprite(size, spriteInfo->getBoundingRect());
    order.emplace_back(calculateSortKey(draw), quint32(draws.size()));
    return draws
        .emplace_back(std::move(spriteInfo), QRect(spriteTopLeft(corner, size), size), draw.field.z, highlighted)
        .rect;
}

void TWorldMapRenderProvider::addLightOf(const TAppearanceType& type, const TWorldMapSubfieldCoordinate& position)
{
    if (type.lightBrightness != 0)
        lightSources.push_back({position, {type.lightBrightness, type.lightColor}});
}

void TWorldMapRenderProvider::noteDrawnType(const TAppearanceType& type)
{
    if (framesUntilSheetRequest == 0)
        drawnTypes.insert({type.id, type.category});
}

void TWorldMapRenderProvider::buildDrawList()
{
    std::erase_if(order, [this](const auto& entry) {
        const auto& draw = draws[entry.index];
        return occlusion.hides(draw.rect, draw.floor);
    });
    sortByKey(order, sortingRoom);

    drawList.clear();
    for (const auto& [key, index] : order)
        drawList.push_back(std::move(draws[index]));
}

void TWorldMapRenderProvider::updateLightMap(const TWorldMapCuboid& volume, qint64 timestamp)
{
    if (!areLightEffectsOn()) {
        lightMap = nullptr;
        return;
    }
    const TLightConditions conditions{
        .ambientColor = ambientLight->getAmbientLightColor(),
        .ambientLevel = float(clientOptions->getFloatOption(EClientOption::LightAmbientLevel)),
        .separatorFactor = float(clientOptions->getFloatOption(EClientOption::LightLevelSeparatorLevel)),
        .cloudFactor = float(clientOptions->getFloatOption(EClientOption::LightAttenuationCloudsIndoor)),
        .timestamp = timestamp};
    lightMap = &lightMapBuilder.build(volume, volumeProvider->getCenterFloor(), conditions, lightSources);
}

}
