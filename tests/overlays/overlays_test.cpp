#include "effects/numericaleffect.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "overlays/overlaidscene.h"
#include "overlays/worldmaptutorialmarkeroverlaycontroller.h"
#include "qmlcomponents/markerquickitems.h"

#include <gmock/gmock.h>

using namespace velmo;
using creatures::ECreatureType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

class Overlays : public testing::Test, protected TOverlaidScene {
protected:
    creatures::TCreature& add(const QString& name, ECreatureType type, const TCoordinate& place)
    {
        auto& creature = addCreature(place);
        creature.setName(name);
        creature.setCreatureType(type);
        return creature;
    }

    void showFrame(qint64 milliseconds = 0)
    {
        advance(milliseconds);
        updateOverlays();
    }

    static std::vector<QQuickItem*> visibleItems(const QQuickItem& root)
    {
        std::vector<QQuickItem*> found;
        for (QQuickItem* item : root.childItems()) {
            if (!item->isVisible())
                continue;
            found.push_back(item);
            std::ranges::copy(visibleItems(*item), std::back_inserter(found));
        }
        return found;
    }

    /// The texts, and the sources of the pictures, that can be seen.
    std::map<std::string, QQuickItem*> shown()
    {
        std::map<std::string, QQuickItem*> found;
        for (QQuickItem* item : visibleItems(*window.contentItem())) {
            if (item->inherits("QQuickText") || item->inherits("QQuickImage"))
                found[item->property(item->inherits("QQuickText") ? "text" : "source").toString().toStdString()] = item;
        }
        return found;
    }

    std::vector<std::string> shownNames()
    {
        std::vector<std::string> names;
        for (const auto& [name, item] : shown())
            names.push_back(name);
        return names;
    }

    QRectF rectOf(const QQuickItem* item) { return item->mapRectToScene({{}, item->size()}); }
    QRectF rectOf(const std::string& text) { return rectOf(shown().at(text)); }
};

}

TEST_F(Overlays, ANameWalksWithItsCreatureAndStaysOnTheMap)
{
    auto& wolf = add("Grey Wolf Of The Hills", ECreatureType::Monster, at(-4, -4));
    wolf.addIcon({creatures::TCreatureIcon::EKind::Creature, 5, 0});
    showFrame();
    EXPECT_NEAR(rectOf("Grey Wolf Of The Hills").center().x(), 3 * 64 + 32, 1);
    EXPECT_EQ(rectOf("Grey Wolf Of The Hills").bottom(), 64 - 6);

    const QQuickItem* item = shown().at("Grey Wolf Of The Hills");
    step(wolf, worldmap::ECreatureMoveDirection::West, 400);
    showFrame(100);
    EXPECT_NEAR(rectOf(item).center().x(), 3 * 64 + 32 - 16, 1);

    for (const auto direction : {worldmap::ECreatureMoveDirection::West, worldmap::ECreatureMoveDirection::NorthWest})
        step(wolf, direction, 400);
    showFrame(400);
    EXPECT_EQ(rectOf(item).topLeft(), QPointF(0, 0));
    EXPECT_FALSE(rectOf(item).intersects(rectOf("image://creaturestateflags-othercreatureicons/4")));

    step(wolf, worldmap::ECreatureMoveDirection::West, 400);
    showFrame(400);
    EXPECT_THAT(hudParent.childItems(), IsEmpty());
}

TEST_F(Overlays, ANameRisesWithItsCreature)
{
    put(at(2, 0), {TSceneAssets::Crate});
    add("Low", ECreatureType::Monster, at(0, 0));
    add("High", ECreatureType::Monster, at(2, 0));
    showFrame();
    EXPECT_EQ(rectOf("High").bottom(), rectOf("Low").bottom() - 2 * 8);
}

TEST_F(Overlays, TheNameOfWhomTheViewFollowsStandsStillFarFromTheWorldsOrigin)
{
    const TCoordinate far(32'345, 32'222, 7);
    storage->setStoredVolume(far.calculateFullMapCuboid());
    viewport->setCenter(far);
    session->worldMapCamera->setScaleFactor(517.0f / 352);
    auto& walker = add("Walker", ECreatureType::Player, far);
    step(walker, worldmap::ECreatureMoveDirection::SouthEast, 320);

    std::set<std::pair<double, double>> places;
    for (int frame = 0; frame < 32; ++frame) {
        advance(10);
        viewport->setCenter(walker.getDrawnSubfieldPosition());
        session->worldMapCamera->setTopLeftSubfieldCoordinate(viewport->getCameraTopLeftSubfieldCoordinate());
        updateOverlays();
        places.emplace(rectOf("Walker").x(), rectOf("Walker").y());
    }
    EXPECT_THAT(places, testing::SizeIs(1));
}

TEST_F(Overlays, EachKindOfCreatureShowsItsOwnIcons)
{
    const struct {
        ECreatureType type;
        std::vector<std::string> strips;
    } cases[] = {
        {ECreatureType::Player, {"guild/0", "othercreatureicons/4", "party/2", "playerkiller/3"}},
        {ECreatureType::Monster, {"othercreatureicons/4"}},
        {ECreatureType::Npc, {"speech/1"}},
        {ECreatureType::Summon, {"party/2", "summon/1"}},
    };
    auto& creature = addCreature(at(0, 0));
    creature.setGuildFlag(1);
    creature.setPartyFlag(creatures::EPartyFlag::Member);
    creature.setPlayerKillerMark(4);
    creature.setSpeechCategory(2);
    creature.setMasterId(77);
    creature.addIcon({creatures::TCreatureIcon::EKind::Creature, 5, 0});
    creature.addIcon({creatures::TCreatureIcon::EKind::Player, 0, 9});
    options->setBoolOption(config::CreatureShowName, false);

    for (auto c : cases) {
        creature.setCreatureType(c.type);
        showFrame();
        for (std::string& strip : c.strips)
            strip.insert(0, "image://creaturestateflags-");
        EXPECT_EQ(shownNames(), c.strips);
    }
    options->setBoolOption(config::CreatureShowMarks, false);
    showFrame();
    EXPECT_THAT(shownNames(), IsEmpty());
}

TEST_F(Overlays, ThePlayerHasOwnOptionsAndStaysReadableInTheDark)
{
    ambientLight->setAmbientLight({0, Qt::white});
    options->setBoolOption(config::LightEffectsEnabled, true);
    options->setFloatOption(config::LightAmbientLevel, 0);
    fill({-3, -3, 7, 7}, 7, TSceneAssets::Grass);
    add("Own", ECreatureType::Player, at(0, 0)).setPlayerCreature();
    add("Other", ECreatureType::Player, at(2, 0));
    session->playerData->setMaxHitPoints(10);
    session->playerData->setHitPoints(10);
    showFrame();
    EXPECT_GE(shown().at("Own")->property("color").value<QColor>().green(), 192 * 102 / 255);
    EXPECT_LT(shown().at("Other")->property("color").value<QColor>().green(), 192 * 102 / 255);

    options->setBoolOption(config::CreatureHudEnabled, false);
    showFrame();
    EXPECT_THAT(shownNames(), ElementsAre("Own"));
    huds->initialize(nullptr);
    EXPECT_THAT(shownNames(), IsEmpty());
}

TEST_F(Overlays, EveryOptionTakesItsOwnPartAway)
{
    using namespace config;
    auto& own = add("Own", ECreatureType::Player, at(0, 0));
    own.setPlayerCreature();
    own.setGuildFlag(1);
    add("Other", ECreatureType::Player, at(2, 0)).setGuildFlag(1);
    add("Smith", ECreatureType::Npc, at(4, 0)).setSpeechCategory(2);
    const auto describe = [this] {
        std::map<std::string, std::string> all;
        for (const auto& hud : session->creatureHUDRenderProvider->getCreatureHUDs()) {
            std::string& parts = all[hud.name.toStdString()];
            for (const auto& [isShown, part] : {std::pair(hud.showName, "name "),
                                                {hud.showHealthBar, "health "},
                                                {hud.showManaBar, "mana "},
                                                {hud.icons.guildFlag != 0, "flag "},
                                                {hud.icons.speechCategory != 0, "speech "},
                                                {hud.showAsArc, "arcs"}})
                parts += isShown ? part : "";
        }
        return all;
    };
    const struct {
        EClientOption option;
        const char* creature;
        const char* left;
    } cases[] = {
        {PlayerShowName, "Own", "health mana flag "},
        {PlayerShowHealth, "Own", "name mana flag "},
        {PlayerShowMana, "Own", "name health flag "},
        {PlayerShowMarks, "Own", "name health mana "},
        {PlayerHudBarStyle, "Own", "name health mana flag arcs"},
        {PlayerHudEnabled, "Own", ""},
        {CreatureShowName, "Other", "health flag "},
        {CreatureShowHealth, "Other", "name flag "},
        {CreatureShowMarks, "Other", "name health "},
        {CreatureShowNpcIcon, "Smith", "name "},
        {CreatureHudEnabled, "Other", ""},
    };
    const auto all = describe();
    EXPECT_THAT(all, UnorderedElementsAre(testing::Pair("Own", "name health mana flag "),
                                          testing::Pair("Other", "name health flag "),
                                          testing::Pair("Smith", "name speech ")));
    for (const auto& c : cases) {
        options->setBoolOption(c.option, false);
        EXPECT_EQ(describe()[c.creature], c.left) << c.option;
        options->setBoolOption(c.option, true);
        EXPECT_EQ(describe(), all) << c.option;
    }
}

TEST_F(Overlays, BarsStandUnderTheNameInTheirOrderAndMarksBesideThem)
{
    game::TPlayerData& player = *session->playerData;
    auto& own = add("Own", ECreatureType::Player, at(0, 0));
    own.setPlayerCreature();
    own.setPlayerKillerMark(4);
    player.setMaxHitPoints(200);
    player.setHitPoints(150);
    player.setMaxMana(100);
    player.setMana(20);
    player.setMaxManaShield(60);
    player.setManaShield(30);
    options->setBoolOption(config::PlayerHudBarStyle, true);
    options->setBoolOption(config::LightEffectsEnabled, false);

    const auto colorsAndWidths = [this] {
        std::map<double, std::pair<std::string, double>> barsByTop;
        for (const QQuickItem* item : visibleItems(hudParent)) {
            const auto color = item->property("color").value<QColor>();
            if (item->inherits("QQuickRectangle") && color != Qt::black)
                barsByTop[rectOf(item).top()] = {color.name().toStdString(), item->width()};
        }
        std::vector<std::pair<std::string, double>> bars;
        for (const auto& [top, bar] : barsByTop)
            bars.push_back(bar);
        return bars;
    };
    const std::pair<std::string, double> health("#60c060", 19), mana("#0000ff", 5), shield("#d437ff", 12);
    showFrame();
    EXPECT_THAT(colorsAndWidths(), ElementsAre(health, mana));
    player.setShowManaShield(true);
    showFrame();
    EXPECT_THAT(colorsAndWidths(), ElementsAre(health, shield, mana));

    constexpr int Middle = 7 * 64 + 32, FieldTop = 5 * 64;
    EXPECT_EQ(rectOf("Own").bottom(), FieldTop - 10);
    const QRectF skull = rectOf("image://creaturestateflags-playerkiller/3");
    EXPECT_NEAR(skull.center().x(), Middle + 16, 1);
    EXPECT_EQ(skull.top(), FieldTop + 1);

    options->setBoolOption(config::PlayerShowMana, false);
    showFrame();
    EXPECT_THAT(colorsAndWidths(), ElementsAre(health));
    own.setCreatureType(ECreatureType::Npc);
    showFrame();
    EXPECT_THAT(colorsAndWidths(), IsEmpty());
}

TEST_F(Overlays, NumbersRiseInAShortRowUnlessAFloorHidesThem)
{
    const auto hit = [&](const TCoordinate& field, int value, Qt::GlobalColor color) {
        effects->addNumericalEffect(std::make_shared<effects::TNumericalEffect>(
            field, value, color, clock->milliseconds, clock->milliseconds + 1000));
    };
    put(at(6, 4, 5), {TSceneAssets::Roof});
    hit(at(5, 3, 6), 1, Qt::red);
    hit(at(0, 0), 2, Qt::red);
    hit(at(0, 0), 3333, Qt::green);
    hit(at(0, 0), -444, Qt::blue);
    showFrame(500);
    EXPECT_THAT(shownNames(), UnorderedElementsAre("-444", "3333"));
    EXPECT_NEAR(rectOf("-444").center().x(), 7 * 64 + 32, 1);
    EXPECT_EQ(rectOf("-444").top(), 5 * 64 + 16 - 10);
    EXPECT_NEAR(rectOf("3333").left(), rectOf("-444").right() + 2, 1);

    showFrame(501);
    EXPECT_THAT(shownNames(), IsEmpty());

    hit(at(2, 2), 5, Qt::red);
    showFrame();
    EXPECT_THAT(shownNames(), ElementsAre("5"));
    EXPECT_EQ(numbers.childItems().size(), 1) << "the item of the first field serves again";
}

TEST_F(Overlays, SpeechStandsAboveItsFieldAndIsNeverMarkup)
{
    session->textStorage->setStatusLine("status", Qt::white);
    session->textStorage->addSpeechBubbleText("Pest", chat::ESpeechVolume::Say, "<b>hi", Qt::yellow, at(1, 1));
    showFrame();
    const QRectF bubble = rectOf(shown().at("Pest:<br>\n&lt;b&gt;hi")->parentItem());
    EXPECT_NEAR(bubble.center().x(), 8 * 64 + 32, 1);
    EXPECT_EQ(bubble.bottom(), 6 * 64);
    EXPECT_EQ(rectOf("status").bottom(), 11 * 64 - 3);

    showFrame(4000);
    EXPECT_THAT(shownNames(), ElementsAre("status"));
}

TEST_F(Overlays, WhatOneSpeakerSaysAndYellsStandsOneAboveTheOther)
{
    for (QString words = "hello"; words.size() < 10; words += 'l') {
        session->textStorage->addSpeechBubbleText("Pest", chat::ESpeechVolume::Say, words, Qt::yellow, at(1, 1));
        session->textStorage->addSpeechBubbleText("Pest", chat::ESpeechVolume::Yell, "help", Qt::yellow, at(1, 1));
        showFrame();
        EXPECT_LE(rectOf(bubbles.childItems().at(0)).bottom(), rectOf(bubbles.childItems().at(1)).top())
            << qPrintable(words);
        showFrame(4000);
    }
}

TEST_F(Overlays, AMarkerOfTheTutorialCoversItsFieldWhereverTheViewGoes)
{
    using namespace input;
    worldmap::TWorldMapTutorialMarkerOverlayController controller(&hudParent);
    const auto markers = [&] { return qmlcomponents::findTutorialMarkerItems(window.contentItem()); };
    const auto marker = std::make_shared<TGameActionAddGUITutorialMarker>(
        std::make_shared<TLocationWorldMapCoordinateWithStackPositionContext>(at(0, 0), 2), nullptr);
    controller.handleGameAction(marker);
    controller.handleGameAction(makeGameAction<TGameActionAddGUITutorialMarker>(
        std::make_shared<TLocationBattleListGameActionContext>(), nullptr));
    EXPECT_TRUE(markers().empty()) << "no camera yet";

    controller.setSession(session);
    controller.update();
    ASSERT_EQ(markers().size(), 1u);
    EXPECT_EQ(markers()[0]->markerID(), marker->markerId);
    EXPECT_EQ(markers()[0]->position(), QPointF(7 * 64, 5 * 64));
    EXPECT_EQ(markers()[0]->size(), QSizeF(64, 64));

    auto corner = session->worldMapCamera->getTopLeftSubfieldCoordinate();
    corner.x += 16;
    session->worldMapCamera->setTopLeftSubfieldCoordinate(corner);
    controller.update();
    EXPECT_EQ(markers()[0]->position(), QPointF(7 * 64 - 32, 5 * 64));

    controller.handleGameAction(makeGameAction<TGameActionRemoveAllTutorialMarkers>());
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    controller.update();
    EXPECT_TRUE(markers().empty());
}
