#include "battlelist/battlelistrenderprovider.h"

#include "appearances/appearanceinstancespriteinfo.h"
#include "appearances/appearanceinstancespriteinfowrapper.h"
#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "shared/colors.h"
#include "shared/qmlsupport/imageurls.h"
#include "shared/text/texts.h"
#include "worldmap/worldmapviewport.h"

namespace velmo::creatures {

namespace {

QStringList statusIconsOf(const TCreatureHUDIcons& flags)
{
    QStringList sources;
    for (const TCreatureIcon& icon : flags.otherIcons) {
        if (icon.kind == TCreatureIcon::EKind::Creature && icon.icon != 0)
            sources << getCreatureOtherIconImageSource(icon);
    }
    return sources << shared::summonFlagImageUrl(quint8(flags.summonMark)) << shared::guildFlagImageUrl(flags.guildFlag)
                   << shared::partyFlagImageUrl(quint8(flags.partyFlag))
                   << shared::imageStripIconUrl("creaturestateflags-playerkiller", flags.playerKillerMark);
}

void describeFrames(TBattleListDrawCommand& entry, const TCreature& creature)
{
    std::vector<QColor> colors = creature.getMarkColors();
    if (colors == entry.frameColors)
        return;
    entry.frameColors = std::move(colors);
    entry.frameColorsOuterToInner.clear();
    for (const QColor& color : entry.frameColors)
        entry.frameColorsOuterToInner << color.name();
}

void describePortrait(TBattleListDrawCommand& entry, const TCreature& creature)
{
    using TWrapper = appearances::TAppearanceInstanceSpriteInfoWrapper;
    auto portrait = creature.getOutfitPortrait();
    if (portrait == entry.creatureSpriteInfo)
        return;
    if (!appearances::isEqualSpriteInfo(portrait, entry.creatureSpriteInfo))
        entry.creatureIcon = portrait ? std::make_shared<TWrapper>(TWrapper{portrait}) : nullptr;
    entry.creatureSpriteInfo = std::move(portrait);
}

}

TBattleListRenderProvider::TBattleListRenderProvider(std::shared_ptr<const TCreatureStorage> creatureStorage,
                                                     std::shared_ptr<const worldmap::TWorldMapViewport> viewport)
    : creatureStorage(std::move(creatureStorage)), viewport(std::move(viewport))
{
}

const TBattleListDrawCommands& TBattleListRenderProvider::getDrawCommands()
{
    static const TBattleListDrawCommands Nobody;
    const auto player = creatureStorage->getPlayerCreature();
    if (!player)
        return Nobody;

    const worldmap::TWorldMapCuboid view = viewport->getVisibleCuboid();
    const std::vector<TCreature*> listed = creatureStorage->getCreaturesInViewOrParty(view);
    const bool wasEmpty = entries.empty();

    auto entry = entries.begin();
    for (TCreature* const creature : listed) {
        const quint32 id = creature->getId();
        while (entry != entries.end() && entry->creatureID < id)
            entry = entries.erase(entry);
        if (entry == entries.end() || entry->creatureID != id) {
            entry = entries.insert(entry, {.creatureID = id});
            if (!wasEmpty)
                creature->renewVisibilityOrder();
        }
        const worldmap::TWorldMapCoordinate& field = creature->getPosition();
        entry->distanceToPlayer =
            std::max(std::abs(field.x - player->getPosition().x), std::abs(field.y - player->getPosition().y));
        entry->isInViewport = creature->isPlaced() && view.contains(field);
        const auto marker = tutorialMarkers.find(id);
        entry->tutorialMarkerID = marker == tutorialMarkers.end() ? 0 : marker->second;
        describeState(*entry, *creature);
        describeSigns(*entry, *creature);
        describeFrames(*entry, *creature);
        describePortrait(*entry, *creature);
        ++entry;
    }
    entries.erase(entry, entries.end());
    return entries;
}

void TBattleListRenderProvider::describeState(TBattleListDrawCommand& entry, const TCreature& creature) const
{
    entry.creatureName = shared::shownName(creature.getName());
    entry.creatureType = creature.getCreatureType();
    entry.playerProfession = creature.getVocation();
    entry.healthProgressbarPercent = creature.getHealthFraction();
    entry.healthProgressbarColor = shared::hitpointsBarColor(entry.healthProgressbarPercent);
    entry.manaProgressbarPercent = creature.getManaFraction();
    entry.creatureBecomesVisibleOrder = creature.getVisibilityOrder();
    entry.isTemporarySelected = creature.getId() == creatureStorage->getHoveredCreatureId();
    entry.isPartyMember = creature.isPartyMember();
    entry.showMana = creature.isPartyMember() && creature.isPlayer();
    entry.isInSharedXPDistance = creature.isInSharedExperienceDistance();
}

void TBattleListRenderProvider::describeSigns(TBattleListDrawCommand& entry, const TCreature& creature) const
{
    TCreatureHUDIcons flags{.guildFlag = creature.getGuildFlag(),
                            .partyFlag = creature.getPartyFlag(),
                            .playerKillerMark = creature.getPlayerKillerMark(),
                            .otherIcons = creature.getIcons()};
    if (creature.getCreatureType() == ECreatureType::Summon)
        flags.summonMark =
            creature.getMasterId() == creatureStorage->getPlayerId() ? ESummonMark::Own : ESummonMark::Foreign;

    const bool isNewEntry = entry.statusIcons.isEmpty();
    if (isNewEntry || flags != entry.stateFlags) {
        entry.statusIcons = statusIconsOf(flags);
        entry.stateFlags = std::move(flags);
    }
}

}
