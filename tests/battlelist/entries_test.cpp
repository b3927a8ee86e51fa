#include "battlelist/battlelistgameactionhandler.h"
#include "battlelist/battlelistselection.h"
#include "config/sidebaroptions.h"
#include "crowd.h"
#include "gamewindow/battlelist/battlelistdatamodelsortfilterproxy.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"

#include <gtest/gtest.h>
#include <QAbstractItemModelTester>
#include <QSignalSpy>

using namespace velmo;
using namespace velmo::creatures;
using namespace velmo::gamewindow;
using enum ECreatureType;
using TIds = std::vector<quint32>;

namespace {

class BattleListEntries : public testing::Test, protected TCrowd {
protected:
    TBattleListDrawCommand entryOf(quint32 id) const
    {
        const TBattleListDrawCommands& entries = provider->getDrawCommands();
        const auto found = std::ranges::find(entries, id, &TBattleListDrawCommand::creatureID);
        return found != entries.end() ? *found : TBattleListDrawCommand();
    }

    TIds shown(const config::TBattleListWidgetOptions& options = {})
    {
        model.updateDrawCommands(provider->getDrawCommands());
        proxy.setOptions(options);
        return rows();
    }

    TIds rows() const
    {
        TIds ids;
        for (int row = 0; row < proxy.rowCount(); ++row)
            ids.push_back(proxy.index(row).data(proxy.roleNames().key("creatureID")).toUInt());
        return ids;
    }

    TBattleListDataModel model;
    TBattleListDataModelSortFilterProxy proxy{model};
    QAbstractItemModelTester modelTester{&model}, proxyTester{&proxy};
};

config::TBattleListWidgetOptions sortedBy(std::vector<int> criteria)
{
    config::TBattleListWidgetOptions options;
    options.sortCriteria = std::move(criteria);
    return options;
}

}

TEST_F(BattleListEntries, AreTheLivingInViewOrThePartyAnywhere)
{
    add(1, 7);
    add(2, 8);
    add(3).setHealthPercent(0);
    add(4, 50, Player).setPartyFlag(EPartyFlag::Member);
    add(5, 1, Player).setPartyFlag(EPartyFlag::Invited);
    add(6).setPosition(Home.translatedBy({0, 0, -1}));
    config::TBattleListWidgetOptions party;
    party.isPartyView = true;
    EXPECT_EQ(shown(), (TIds{1, 5}));
    EXPECT_EQ(shown(party), TIds{4});
    EXPECT_TRUE(entryOf(4).showMana);

    creatures->removeCreature(PlayerId);
    EXPECT_EQ(shown(), TIds{});
}

TEST_F(BattleListEntries, WhoComesBackIsTheNewestUnlessNobodyStayed)
{
    TCreature& first = add(9);
    TCreature& second = add(2);
    EXPECT_EQ(shown(), (TIds{9, 2}));
    first.clearPlaced();
    EXPECT_EQ(shown(), TIds{2});
    first.setPlaced();
    EXPECT_EQ(shown(), (TIds{2, 9}));

    second.renewVisibilityOrder();
    creatures->clearAllCreaturesPlaced();
    EXPECT_EQ(shown(), TIds{});
    first.setPlaced();
    second.setPlaced();
    EXPECT_EQ(shown(), (TIds{9, 2}));
}

TEST_F(BattleListEntries, HaveSignsAndRingsThatAreBuiltOnlyWhenTheyChange)
{
    TCreature& summon = add(1, 1, Summon);
    summon.setMasterId(PlayerId);
    summon.setPlayerKillerMark(4);
    summon.addIcon({TCreatureIcon::EKind::Player, 1});
    summon.addIcon({TCreatureIcon::EKind::Creature, 0});
    summon.addIcon({TCreatureIcon::EKind::Creature, 2});
    creatures->setAttackTarget(1);
    const TBattleListDrawCommand before = entryOf(1);
    EXPECT_EQ(before.statusIcons,
              (QStringList{"image://creaturestateflags-othercreatureicons/1", "image://creaturestateflags-summon/0", "",
                           "", "image://creaturestateflags-playerkiller/3"}));
    EXPECT_EQ(before.frameColorsOuterToInner, QStringList{"#ff0000"});

    summon.setPosition(Home.translatedBy({3, -4, 0}));
    const TBattleListDrawCommand walked = entryOf(1);
    EXPECT_EQ(walked.distanceToPlayer, 4);
    EXPECT_TRUE(walked.statusIcons.isSharedWith(before.statusIcons));
    EXPECT_TRUE(walked.frameColorsOuterToInner.isSharedWith(before.frameColorsOuterToInner));

    summon.setMasterId(77);
    creatures->setFollowTarget(1);
    EXPECT_EQ(entryOf(1).statusIcons[1], "image://creaturestateflags-summon/1");
    EXPECT_EQ(entryOf(1).frameColorsOuterToInner, QStringList{"#00ff00"});
}

TEST_F(BattleListEntries, AreHiddenByEachFilter)
{
    add(1, 1, Player).setVocation(EVocation::Knight);
    add(2, 1, Player).setVocation(EVocation::Paladin);
    add(3, 1, Player).setVocation(EVocation::Druid);
    add(4, 1, Player).setVocation(EVocation::Sorcerer);
    add(5, 1, Npc);
    add(6).setVocation(EVocation::Knight);
    add(7, 1, Summon).setPartyFlag(EPartyFlag::Member);
    creatures->getCreature(1)->setPlayerKillerMark(3);
    for (const quint8 id : {1, 2, 3, 4})
        creatures->getCreature(id)->setGuildFlag(id);

    using enum EBattleListWidgetFilterKey;
    const std::pair<EBattleListWidgetFilterKey, TIds> cases[] = {
        {HIDE_PLAYERS, {1, 2, 3, 4}},
        {HIDE_KNIGHTS, {1}},
        {HIDE_PALADINS, {2}},
        {HIDE_DRUIDS, {3}},
        {HIDE_SORCERERS, {4}},
        {HIDE_NPCS, {5}},
        {HIDE_MONSTERS, {6}},
        {HIDE_NON_SKULLED_PLAYERS, {2, 3, 4}},
        {HIDE_PARTY_MEMBERS, {7}},
        {HIDE_PLAYER_SUMMONS, {7}},
        {HIDE_MEMBERS_OF_OWN_GUILD, {1, 4}},
    };
    for (const auto& [filter, hidden] : cases) {
        config::TBattleListWidgetOptions options;
        options.hideFilters = {99, int(filter)};
        TIds left{1, 2, 3, 4, 5, 6, 7};
        std::erase_if(left, [&](quint32 id) { return std::ranges::count(hidden, id); });
        EXPECT_EQ(shown(options), left) << int(filter);
    }
}

TEST_F(BattleListEntries, AreSortedByEachCriterionAndThenByTheNext)
{
    const struct {
        quint32 id;
        int distance, health;
        const char* name;
    } people[] = {
        {3, 2, 50, "Bo"},
        {1, 5, 90, "al"},
        {4, 1, 70, "Cy"},
        {2, 2, 10, "Di"},
    };
    for (const auto& person : people) {
        TCreature& creature = add(person.id, person.distance, Player);
        creature.setHealthPercent(person.health);
        creature.setName(person.name);
    }
    const std::pair<std::vector<int>, TIds> cases[] = {
        {{0}, {3, 1, 4, 2}}, {{1}, {2, 4, 1, 3}}, {{2}, {4, 2, 3, 1}}, {{3}, {1, 2, 3, 4}},    {{4}, {2, 3, 4, 1}},
        {{5}, {1, 4, 3, 2}}, {{6}, {3, 4, 2, 1}}, {{7}, {1, 2, 4, 3}}, {{2, 6}, {4, 3, 2, 1}}, {{8}, {1, 2, 3, 4}},
    };
    for (const auto& [criteria, order] : cases)
        EXPECT_EQ(shown(sortedBy(criteria)), order) << testing::PrintToString(criteria);
}

TEST_F(BattleListEntries, TheModelAnnouncesOnlyWhatDiffers)
{
    QStringList heard;
    QObject::connect(&model, &QAbstractItemModel::rowsInserted,
                     [&](const QModelIndex&, int row) { heard << QString("+%1").arg(row); });
    QObject::connect(&model, &QAbstractItemModel::rowsRemoved, [&](const QModelIndex&, int first, int last) {
        heard << QString("-%1..%2").arg(first).arg(last);
    });
    QObject::connect(&model, &QAbstractItemModel::dataChanged,
                     [&](const QModelIndex& index, const QModelIndex&, const QVector<int>& roles) {
                         for (const int role : roles)
                             heard << QString("%1:").arg(index.row()) + model.roleNames()[role];
                     });
    const auto update = [&](const TBattleListDrawCommands& entries) {
        heard.clear();
        model.updateDrawCommands(entries);
        return heard.join(' ').toStdString();
    };

    EXPECT_EQ(update({{3}, {5}, {7}}), "+0 +1 +2");
    EXPECT_EQ(update({{3}, {5}, {7}}), "");
    EXPECT_EQ(update({{4}, {5}, {9}}), "-0..0 +0 -2..2 +2");
    EXPECT_EQ(update({{4}, {.creatureID = 5, .distanceToPlayer = 2}, {9}}), "1:distanceToPlayer");
    EXPECT_EQ(update({}), "-0..2");
}

TEST_F(BattleListEntries, AListAnnouncesANewOrderOnceAndKeepsWhatIsKnownOfEachCreature)
{
    for (const int id : {1, 2, 3, 4, 5})
        add(id, id);
    shown(sortedBy({2}));
    const QPersistentModelIndex second = proxy.index(1);
    int newOrders = 0;
    QObject::connect(&proxy, &QAbstractItemModel::layoutChanged, [&] { ++newOrders; });
    const auto nextFrame = [&] {
        model.updateDrawCommands(provider->getDrawCommands());
        proxy.restoreOrder();
    };

    creatures->getCreature(2)->setPosition(Home.translatedBy({4, 0, 0}));
    creatures->getCreature(4)->setPosition(Home.translatedBy({2, 0, 0}));
    nextFrame();
    EXPECT_EQ(rows(), (TIds{1, 4, 3, 2, 5}));
    EXPECT_EQ(second.row(), 3);

    const QSignalSpy changed(&proxy, &QAbstractItemModel::dataChanged);
    creatures->getCreature(4)->setHealthPercent(5);
    nextFrame();
    EXPECT_EQ(newOrders, 1);
    ASSERT_EQ(changed.count(), 1);
    EXPECT_EQ(changed[0][0].toModelIndex().row(), 1);
}

TEST_F(BattleListEntries, AListFollowsThoseWhoComeGoAndChangeSides)
{
    config::TBattleListWidgetOptions options = sortedBy({2});
    options.hideFilters = {int(EBattleListWidgetFilterKey::HIDE_PARTY_MEMBERS)};
    for (const int id : {2, 4, 6, 7, 8})
        add(id, 9 - id);
    creatures->getCreature(6)->setPartyFlag(EPartyFlag::Member);
    EXPECT_EQ(shown(options), (TIds{8, 7, 4, 2}));

    add(1, 4);
    creatures->getCreature(4)->setPartyFlag(EPartyFlag::Member);
    creatures->getCreature(6)->setPartyFlag(EPartyFlag::None);
    creatures->removeCreature(7);
    creatures->removeCreature(8);
    model.updateDrawCommands(provider->getDrawCommands());
    proxy.restoreOrder();
    EXPECT_EQ(rows(), (TIds{6, 1, 2}));
}

TEST_F(BattleListEntries, TargetsAreCycledInThePrimaryListsOrder)
{
    const auto options = std::make_shared<config::TSidebarOptions>();
    config::TBattleListWidgetOptions primary = sortedBy({2});
    primary.isPrimary = true;
    primary.hideFilters = {int(EBattleListWidgetFilterKey::HIDE_PLAYERS)};
    options->setAllBattleListWidgetOptions({{5, primary}});
    TBattleListGameActionHandler handler(options, creatures, provider);
    std::optional<quint32> attacked;
    QObject::connect(&handler, &TBattleListGameActionHandler::publishGameAction, [&](const auto& action) {
        EXPECT_EQ(action->getType(), input::EGameActionType::AttackCreature);
        attacked = dynamic_cast<const input::TGameActionCreature&>(*action).creatureId;
    });
    const auto cycle = [&](quint32 target, const std::shared_ptr<input::IGameAction>& action) {
        attacked.reset();
        creatures->setAttackTarget(target);
        handler.handleGameAction(action);
        return attacked;
    };
    const auto next = input::makeGameAction<input::TGameActionAttackNextTarget>();
    const auto previous = input::makeGameAction<input::TGameActionAttackPreviousTarget>();

    EXPECT_FALSE(cycle(0, next));
    add(8, 1, Npc);
    add(3, 2);
    EXPECT_FALSE(cycle(3, next)) << "nobody else to attack";
    add(9, 3, Player);
    add(1, 4);
    add(2, 5);
    const struct {
        quint32 target, next, previous;
    } cases[] = {{0, 3, 2}, {3, 1, 2}, {1, 2, 3}, {2, 3, 1}, {9, 3, 2}};
    for (const auto& c : cases) {
        EXPECT_EQ(cycle(c.target, next), c.next) << c.target;
        EXPECT_EQ(cycle(c.target, previous), c.previous) << c.target;
    }
}

TEST_F(BattleListEntries, CarryTheTutorialsMarkersUntilAllAreRemoved)
{
    using namespace input;
    TBattleListGameActionHandler handler(std::make_shared<config::TSidebarOptions>(), creatures, provider);
    const auto markerOf = [this] { return provider->getDrawCommands().at(0).tutorialMarkerID; };
    const auto mark = [&](std::shared_ptr<IGameActionContext> place) {
        const auto marker = std::make_shared<TGameActionAddGUITutorialMarker>(
            std::move(place), std::make_shared<TObjectCreatureGameActionContext>(3));
        handler.handleGameAction(marker);
        return marker->markerId;
    };
    add(3, 1);
    mark(std::make_shared<TLocationWorldMapGameActionContext>());
    EXPECT_EQ(markerOf(), 0) << "that one is for the map";
    mark(std::make_shared<TLocationBattleListGameActionContext>());
    const int latest = mark(std::make_shared<TLocationBattleListGameActionContext>());
    EXPECT_EQ(markerOf(), latest);
    handler.handleGameAction(makeGameAction<TGameActionRemoveAllTutorialMarkers>());
    EXPECT_EQ(markerOf(), 0);
}
