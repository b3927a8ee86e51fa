#include "overlays/creaturehudrenderprovider.h"

#include "appearances/outfitappearanceinstance.h"
#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "game/playerdata.h"
#include "renderer/map/rendervolumeprovider.h"
#include "renderer/map/worldmaprenderprovider.h"
#include "shared/text/texts.h"
#include "world/worldmapstorage.h"
#include "worldmap/worldmapviewport.h"

namespace velmo::worldmap {

using namespace config;
using namespace creatures;

namespace {

/// The player's own name stays readable in the dark.
constexpr quint8 LeastOwnBrightness = 102;

/// The tall outfits, and how many pixels higher their name stands.
constexpr struct TTallOutfit {
    quint16 id;
    int lift;
    int liftWhenMounted;
} TallOutfits[] = {{1102, 12, 17}, {1103, 12, 17}, {1173, 12, 22}, {1174, 12, 22}};
constexpr int TallOutfitShift = 5;

/// Where the outfit is drawn, shifted and lifted as it is: the corner of the field would put the icons on its face.
TWorldMapSubfieldCoordinate anchorOf(const TCreature& creature)
{
    TWorldMapSubfieldCoordinate anchor = creature.getDisplacedSubfieldPosition();
    const auto& outfit = creature.getOutfitInstance();
    if (!outfit || outfit->getAppearanceType().category != appearances::EAppearanceCategory::Outfits)
        return anchor;

    const auto* tall = std::ranges::find(TallOutfits, outfit->getAppearanceType().id, &TTallOutfit::id);
    if (tall != std::end(TallOutfits)) {
        anchor.x -= TallOutfitShift;
        anchor.y -= creature.isMounted() ? tall->liftWhenMounted : tall->lift;
    }
    return anchor;
}

}

TCreatureHUDSwitches TCreatureHUDSwitches::ofOwnCharacter(const TClientOptions& options)
{
    return {.enabled = options.getBoolOption(PlayerHudEnabled),
            .name = options.getBoolOption(PlayerShowName),
            .health = options.getBoolOption(PlayerShowHealth),
            .mana = options.getBoolOption(PlayerShowMana),
            .marks = options.getBoolOption(PlayerShowMarks),
            .npcIcon = false,
            .arcs = !options.getBoolOption(PlayerHudBarStyle)};
}

TCreatureHUDSwitches TCreatureHUDSwitches::ofOthers(const TClientOptions& options)
{
    return {.enabled = options.getBoolOption(CreatureHudEnabled),
            .name = options.getBoolOption(CreatureShowName),
            .health = options.getBoolOption(CreatureShowHealth),
            .mana = false,
            .marks = options.getBoolOption(CreatureShowMarks),
            .npcIcon = options.getBoolOption(CreatureShowNpcIcon),
            .arcs = false};
}

void TCreatureHUDSwitches::applyTo(TCreatureHUDData& hud, bool isNpc) const
{
    hud.showName = name;
    hud.showHealthBar = health && !isNpc;
    hud.showManaBar = mana;
    hud.showAsArc = arcs;
}

TCreatureHUDRenderProvider::TCreatureHUDRenderProvider(std::shared_ptr<TWorldMapStorage> map,
                                                       std::shared_ptr<TCreatureStorage> creatures,
                                                       std::shared_ptr<TWorldMapViewport> viewport,
                                                       std::shared_ptr<TWorldMapRenderProvider> mapRenderProvider,
                                                       std::shared_ptr<game::TPlayerData> playerData,
                                                       std::shared_ptr<TClientOptions> clientOptions)
    : map(std::move(map))
    , creatures(std::move(creatures))
    , viewport(std::move(viewport))
    , mapRenderProvider(std::move(mapRenderProvider))
    , playerData(std::move(playerData))
    , clientOptions(std::move(clientOptions))
{
}

const std::vector<TCreatureHUDData>& TCreatureHUDRenderProvider::getCreatureHUDs()
{
    auto shown = map->getCreaturesInside(viewport->getVisibleCuboid());
    if (const auto player = creatures->getPlayerCreature(); player && std::ranges::count(shown, player) == 0)
        shown.push_back(player);

    const auto own = TCreatureHUDSwitches::ofOwnCharacter(*clientOptions);
    const auto others = TCreatureHUDSwitches::ofOthers(*clientOptions);
    const int firstVisibleFloor = renderer::calculateFirstVisibleFloor(*map, viewport->getCenterCoordinate());
    huds.clear();
    for (const auto& creature : shown) {
        if (const TCreatureHUDSwitches& switches = creature->isPlayerCreature() ? own : others;
            switches.showsAnything())
            huds.push_back(createCreatureHUD(*creature, switches, firstVisibleFloor));
    }
    return huds;
}

TCreatureHUDData TCreatureHUDRenderProvider::createCreatureHUD(const TCreature& creature,
                                                               const TCreatureHUDSwitches& switches,
                                                               int firstVisibleFloor) const
{
    TCreatureHUDData hud{
        .creatureId = creature.getId(),
        .position = anchorOf(creature),
        .name = shared::shownName(creature.getName()),
        .healthPercent = creature.getHealthPercent(),
        .isOwnCharacter = creature.isPlayerCreature(),
        .isHiddenFromAbove = !renderer::isFieldVisibleFromAbove(*map, creature.getPosition(), firstVisibleFloor),
        .brightness = quint8(mapRenderProvider->getLightIntensityAtSubfield(creature.getDrawnSubfieldPosition())),
        .icons = switches.showsIcons(creature.isNpc()) ? iconsOf(creature) : TCreatureHUDIcons(),
    };
    switches.applyTo(hud, creature.isNpc());
    if (hud.isOwnCharacter) {
        hud.healthPercent = playerData->hitPointsPercent();
        hud.manaPercent = playerData->manaPercent();
        hud.manaShieldPercent = playerData->manaShieldPercent();
        hud.showManaShieldBar = playerData->showManaShield();
        hud.brightness = std::max(hud.brightness, LeastOwnBrightness);
    }
    return hud;
}

TCreatureHUDIcons TCreatureHUDRenderProvider::iconsOf(const TCreature& creature) const
{
    switch (creature.getCreatureType()) {
    case ECreatureType::Player:
        return {.guildFlag = creature.getGuildFlag(),
                .partyFlag = creature.getPartyFlag(),
                .playerKillerMark = creature.getPlayerKillerMark(),
                .otherIcons = creature.getIcons()};
    case ECreatureType::Monster:
        return {.otherIcons = creature.getIcons()};
    case ECreatureType::Npc:
        return {.speechCategory = creature.getSpeechCategory()};
    case ECreatureType::Summon:
        return {.summonMark =
                    creature.getMasterId() == creatures->getPlayerId() ? ESummonMark::Own : ESummonMark::Foreign,
                .partyFlag = creature.getPartyFlag()};
    }
    return {};
}

}
