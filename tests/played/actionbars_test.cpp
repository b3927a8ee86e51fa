#include "appearances/appearanceinstancefactory.h"
#include "config/actionbaroptions.h"
#include "config/sidebaroptions.h"
#include "container/containerstorage.h"
#include "container/objectappearanceinstanceinfostorage.h"
#include "eventually.h"
#include "game/gameactionrouter.h"
#include "game/playerdata.h"
#include "game/spells/cooldownstorage.h"
#include "gamewindow/actionbars/actionbarcontroller.h"
#include "gamewindow/actionbars/actionbarmanager.h"
#include "gamewindow/dialogwindow.h"
#include "gamewindow/spells/cooldownbarcontroller.h"
#include "gamewindow/spells/spelllistwidgetcontroller.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "played/playedgame.h"
#include "qmlcomponents/cooldownoverlayquickitem.h"
#include "qmlcomponents/quickitems.h"
#include "server/messagetypes.h"

#include <gmock/gmock.h>

using namespace velmo;
using namespace velmo::gamewindow;
using config::EHotkeyUseObjectType;
using config::THotkeyActionSetting;
using game::ESpell;
using testing::ElementsAre;
using testing::HasSubstr;
using TButton = TActionButtonController;

namespace {

constexpr ESpell MendWounds{1}, FleetFoot{6}, Seek{20};

THotkeyActionSetting saying(const QString& text, bool sendAutomatically = true)
{
    THotkeyActionSetting setting;
    setting.chatText = text;
    setting.sendAutomatically = sendAutomatically;
    return setting;
}

/// Two bars in a window, in the game of a druid who knows three spells.
class ActionBars : public DialogWindow {
protected:
    ActionBars()
    {
        game.enterWorld();
        player->setVocation(creatures::EVocation::Druid);
        player->setLevel(10);
        player->setMana(50);
        for (const ESpell spell : {MendWounds, FleetFoot, Seek})
            player->addKnownSpell(quint8(spell));

        auto preset = options->getCurrentHotkeySet();
        preset.actionBars.clear();
        options->storeCurrentHotkeySet(preset);
        options->setBoolOption(config::ActionBarShowAction2, true);
        container->setSize({500, 72});
        container->setY(500);
        bars.restoreLastAktionBarConfiguration();
        bars.setGameSession(game.session);
        QObject::connect(&bars, &TActionBarManager::publishGameAction,
                         [this](const auto& action) { actions.push_back(action); });
        settle();
    }

    void settle()
    {
        QCoreApplication::processEvents();
        view.grabWindow();
    }

    void assign(int button, const THotkeyActionSetting& setting)
    {
        auto preset = options->getCurrentHotkeySet();
        preset.actionBarMapping(1, button) = setting;
        options->storeCurrentHotkeySet(preset);
    }

    THotkeyActionSetting stored(int bar, int button)
    {
        return options->getCurrentHotkeySet().actionBarMapping(bar, button);
    }
    TButton& button(int id, int bar = 1) { return *bars.findActionBar(bar)->findButton(id); }

    static QPoint centreOf(const QQuickItem* item) { return item->mapToScene(item->boundingRect().center()).toPoint(); }
    QPoint slot(int number, int bar = 1)
    {
        const int pitch = 36;
        return centreOf(window.find("slot1")) + QPoint(number - 1, bar - 1) * pitch;
    }
    void click(QPoint place, Qt::MouseButton mouseButton = Qt::LeftButton)
    {
        QTest::mouseClick(&view, mouseButton, {}, place);
    }
    void click(const char* name)
    {
        settle();
        click(centreOf(window.find(name)));
    }

    void drag(QPoint from, QPoint to)
    {
        QTest::mousePress(&view, Qt::LeftButton, {}, from);
        for (const QPoint step : {from + QPoint(6, 0), to})
            QTest::mouseMove(&view, step);
        QTest::mouseRelease(&view, Qt::LeftButton, {}, to);
    }

    void choose(const QString& text)
    {
        const auto entries = menu().getEntries();
        const auto entry =
            std::ranges::find_if(entries, [&](QObject* entry) { return entry->property("text") == text; });
        ASSERT_NE(entry, entries.end()) << text.toStdString();
        menu().choose(*entry);
    }
    void chooseAt(int number, const QString& text)
    {
        click(slot(number), Qt::RightButton);
        choose(text);
    }

    const appearances::TAppearanceType& thing(const std::function<bool(const appearances::TAppearanceType&)>& fits)
    {
        const auto factory = game.session->getAppearanceInstanceFactory();
        for (quint16 id = 100;; ++id) {
            const auto& type = factory->getAppearanceType(appearances::EAppearanceCategory::Objects, id);
            if (id == 0 || (type.id == id && fits(type)))
                return type;
        }
    }

    void selectTarget(quint16 type)
    {
        bars.handleGameAction(std::make_shared<input::TGameActionTargetSelected>(
            nullptr, std::make_shared<input::TObjectApperanceTypeGameActionContext>(type)));
        bars.handleGameAction(
            std::make_shared<input::TGameActionSimple>(input::EGameActionType::TargetSelectionFinished));
    }

    /// Returns where its first icon is.
    QPoint showSpellList(TSpellListWidgetController& widget)
    {
        widget.widgetQuickItem()->setParentItem(window.root());
        widget.widgetQuickItem()->setSize({176, 300});
        widget.setGameSession(game.session);
        settle();
        return window.find("spellList")->mapToScene({18, 18}).toPoint();
    }

    TPlayedGame game{options};
    std::shared_ptr<game::TPlayerData> player = game.session->getPlayerData();
    std::shared_ptr<chat::TChatModeManager> chatMode = std::make_shared<chat::TChatModeManager>();
    QQuickItem* container = qmlcomponents::createQuickItemFromUrl(QUrl("qrc:/qml/HorizontalActionBarContainer.qml"),
                                                                  view.engine(), window.root(), window.root());
    TActionBarManager bars{container, view.engine(), window.root(), options, chatMode, filters};
    std::vector<std::shared_ptr<input::IGameAction>> actions;
};

}

TEST_F(ActionBars, CastWhatThePresetSaysAndWaitAsTheServerSays)
{
    QObject::connect(&bars, &TActionBarManager::publishGameAction, game.session->getGameActionRouter().get(),
                     &game::TGameActionRouter::handleGameAction);
    assign(1, saying("exura"));
    assign(2, saying("exura", false));
    assign(3, saying("utani hur"));
    assign(4, saying("exura gran"));
    EXPECT_EQ(button(1).getType(), TButton::SPELL);
    EXPECT_EQ(button(2).getType(), TButton::TEXT);
    EXPECT_TRUE(button(1).isEnabled());
    EXPECT_FALSE(button(3).isEnabled()) << "the level is too low";
    EXPECT_FALSE(button(4).isEnabled()) << "not learned";

    TNames said;
    QObject::connect(game.session->getGameActionRouter()->internalRouter(),
                     &game::TInternalGameActionRouter::publishGameActionInternal, &bars, [&](const auto& action) {
                         if (const auto* chat =
                                 dynamic_cast<const input::TGameActionSetCurrentChatChannelInputText*>(action.get()))
                             said.push_back(chat->text.toStdString() + (chat->inLocalChat ? " aloud" : ""));
                     });
    click(slot(1));
    click(slot(5));
    EXPECT_THAT(said, ElementsAre("exura aloud"));

    game.serverSends(message(localworld::EToClient::SpellDelay).u8(1).u32(1000));
    bars.updateCooldowns(game.session->getCurrentTime() + 250);
    EXPECT_EQ(window.value("cooldown", "milliseconds"), 700);
    player->setMana(19);
    EXPECT_TRUE(eventually([&] { return !button(1).isEnabled(); }));
}

TEST_F(ActionBars, RepeatWhileHeldAndWaitForTheCooldown)
{
    assign(1, saying("exura"));
    QTest::mouseDClick(&view, Qt::LeftButton, {}, slot(1));
    EXPECT_GE(actions.size(), 2u);

    actions.clear();
    QTest::mousePress(&view, Qt::LeftButton, {}, slot(1));
    ASSERT_TRUE(eventually([&] { return actions.size() >= 2; }));
    game.session->getCooldownStorage()->setSpellCooldown(MendWounds, 1000);
    bars.updateCooldowns(500);
    actions.clear();
    bars.updateCooldowns(1000);
    EXPECT_EQ(actions.size(), 1u) << "at once when it ends";
    bars.updateCooldowns(500);
    QTest::mouseRelease(&view, Qt::LeftButton, {}, slot(1));
    EXPECT_EQ(actions.size(), 1u) << "the release is no click";
}

TEST_F(ActionBars, DrawTheWedgeAndTheNumberOnlyWhileTheyWait)
{
    assign(1, saying("exura"));
    const auto pictureAt = [&](qint64 time) {
        bars.updateCooldowns(time);
        return view.grabWindow().copy(container->mapRectToScene(container->boundingRect()).toRect());
    };
    const QImage ready = pictureAt(0);
    game.session->getCooldownStorage()->setSpellGroupCooldown(game::ESpellGroup::Healing, 0, 100000);
    const QImage begun = pictureAt(100);
    EXPECT_NE(begun, ready);
    EXPECT_NE(pictureAt(1100), begun) << "the same wedge, another number";
    options->setBoolOption(config::ActionButtonShowCooldownNumber, false);
    settle();
    const QImage wedgeAlone = pictureAt(1100);
    EXPECT_EQ(pictureAt(2100), wedgeAlone);
    EXPECT_NE(pictureAt(50000), wedgeAlone);
    EXPECT_EQ(pictureAt(100000), ready);
}

TEST_F(ActionBars, SwapButtonsByDragUnlessLocked)
{
    assign(1, saying("Hello"));
    drag(slot(1), slot(3, 2));
    EXPECT_EQ(button(1).getType(), TButton::EMPTY);
    EXPECT_EQ(button(3, 2).getAction().text, "Hello");
    drag(slot(3, 2), {300, 100});
    click("lockButton");
    settle();
    drag(slot(3, 2), slot(1));
    EXPECT_EQ(button(3, 2).getAction().text, "Hello");
    EXPECT_TRUE(actions.empty());
}

TEST_F(ActionBars, AreEditedByMenuAndKeyboard)
{
    chooseAt(2, "Assign text ...");
    window.type("<b>%1");
    window.press(Qt::Key_Return);
    EXPECT_EQ(stored(1, 2), saying("<b>%1"));
    EXPECT_THAT(button(2).getTooltip().toStdString(), HasSubstr("Say \"&lt;b&gt;%1\""));
    EXPECT_THAT(button(2).getTooltip().toStdString(), HasSubstr("Button 1.02"));

    chooseAt(2, "Assign spell ...");
    window.type("exiva");
    window.press(Qt::Key_Tab);
    window.press(Qt::Key_Tab);
    window.type("Brokk");
    window.press(Qt::Key_Return);
    EXPECT_EQ(stored(1, 2), saying("exiva Brokk"));

    chooseAt(2, "Edit spell ...");
    EXPECT_EQ(focusedText(), "Brokk");
    window.press(Qt::Key_Escape);
    chooseAt(2, "Clear action");
    EXPECT_EQ(button(2).getType(), TButton::EMPTY);
    EXPECT_TRUE(visibleShields().empty());
}

TEST_F(ActionBars, RecordHotkeys)
{
    assign(2, saying("exura"));
    chooseAt(1, "Edit hotkey ...");
    const auto* recorder = visibleContent()->property("controller").value<QObject*>();
    for (const Qt::Key key : {Qt::Key_Escape, Qt::Key_Plus, Qt::Key_Comma, Qt::Key_Space}) {
        window.press(key);
        EXPECT_EQ(recorder->property("keyText"), QKeySequence(key).toString());
    }
    window.press(Qt::Key_F2);
    for (const Qt::Key nameless : {Qt::Key_Shift, Qt::Key_AltGr, Qt::Key_Dead_Circumflex})
        QTest::sendKeyEvent(QTest::Click, &view, nameless, QString(), Qt::NoModifier);
    EXPECT_THAT(recorder->property("warning").toString().toStdString(), HasSubstr("Button 1.02: Cast Mend Wounds"));
    click("ok");
    EXPECT_EQ(button(1).getHotkeyShort(), "F2");
    EXPECT_EQ(button(2).getHotkeyShort(), "");

    chatMode->setChatMode(chat::EChatMode::On);
    EXPECT_EQ(button(1).getHotkeyShort(), "F1") << "the other mode keeps its keys";
    EXPECT_EQ(button(2).getHotkeyShort(), "F2");
    chooseAt(1, "Edit hotkey ...");
    window.press(Qt::Key_G);
    EXPECT_THAT(
        visibleContent()->property("controller").value<QObject*>()->property("warning").toString().toStdString(),
        HasSubstr("can't type this character"));
    click("clear");
    EXPECT_EQ(button(1).getHotkeyShort(), "");
    const struct {
        const char* entry;
        Qt::Key first, second;
        const char* recorded;
    } keyboardAlone[] = {{"Assign hotkey ...", Qt::Key_F7, Qt::Key_Return, "F7"},
                         {"Edit hotkey ...", Qt::Key_F8, Qt::Key_F8, "F8"},
                         {"Edit hotkey ...", Qt::Key_Return, Qt::Key_Return, "Return"}};
    for (const auto& c : keyboardAlone) {
        chooseAt(1, c.entry);
        window.press(c.first);
        window.press(c.second);
        EXPECT_EQ(button(1).getHotkeyShort(), c.recorded);
        EXPECT_TRUE(visibleShields().empty());
    }

    chooseAt(3, "Edit hotkey ...");
    bars.setGameSession(nullptr);
    EXPECT_EQ(view.activeFocusItem(), window.find("below"));
    QSignalSpy recorded(filters.get(), &keyboard::TEventFilterManager::keyboardShortcutRecorded);
    window.press(Qt::Key_A);
    EXPECT_EQ(recorded.count(), 0) << "the recorder has let the keyboard go";
}

TEST_F(ActionBars, TakeObjectsByCrosshairAndFollowTheInventory)
{
    const auto& ground = thing([](const auto& type) { return type.bank; });
    const auto& worn = thing([](const auto& type) { return type.formerObjectTypeId && type.clothesSlot; });
    const quint16 resting = worn.formerObjectTypeId.value();

    chooseAt(1, "Assign object ...");
    selectTarget(ground.id);
    ASSERT_EQ(actions.size(), 2u);
    EXPECT_EQ(actions[1]->getType(), input::EGameActionType::SetStatusLine);
    EXPECT_TRUE(visibleShields().empty());

    const auto& potion = thing([](const auto& type) {
        return type.multiuse && type.take && type.objectCategory == appearances::EObjectCategory::Potions;
    });
    chooseAt(2, "Assign object ...");
    selectTarget(potion.id);
    window.press(Qt::Key_Return);
    EXPECT_EQ(stored(1, 2).useType, EHotkeyUseObjectType::SelectUseTarget);
    chooseAt(2, "Clear action");
    settle();

    game.takeSent();
    chooseAt(1, "Assign object ...");
    selectTarget(resting);
    window.press(Qt::Key_Tab);
    window.press(Qt::Key_Space);
    window.press(Qt::Key_Return);
    EXPECT_EQ(stored(1, 1).useType, EHotkeyUseObjectType::Equip);
    EXPECT_TRUE(stored(1, 1).useEquipSmartMode);
    EXPECT_FALSE(button(1).isEnabled());
    settle();
    EXPECT_EQ(game.takeSent().size(), 1u) << "it asks for the name";

    const auto infos = game.session->getObjectAppearanceInstanceInfoStorage();
    infos->setInventoryCount({resting}, 65535);
    infos->setInventoryCount({worn.id}, 1);
    game.session->getContainerStorage()->getInventoryContainer()->setObject(
        *worn.clothesSlot, game.session->getAppearanceInstanceFactory()->createObjectFromKey({worn.id}, 0));
    ASSERT_TRUE(eventually([&] { return button(1).isObjectEquipped(); }));
    EXPECT_EQ(button(1).getObjectId(), worn.id);
    EXPECT_EQ(button(1).getObjectCount(), 65535);
    EXPECT_TRUE(button(1).isEnabled());
}

TEST_F(ActionBars, ComeBackScrolledAsTheyWereHidden)
{
    assign(50, saying("Last"));
    click("lastArrow");
    EXPECT_EQ(game.session->getActionBarOptions()->getFirstVisibleButton(1), 38);

    // Its own button hides the bar.
    const auto toggle = std::make_shared<input::TGameActionToggleActionBar>(quint8(1));
    QObject::connect(&bars, &TActionBarManager::publishGameAction, [&] { bars.handleGameAction(toggle); });
    click(slot(12));
    EXPECT_FALSE(options->getBoolOption(config::ActionBarShowAction1));
    deleteReleasedItems();
    bars.handleGameAction(toggle);
    settle();
    EXPECT_EQ(bars.findActionBar(1)->getFirstVisibleButtonId(), 38);
    EXPECT_LT(window.find("actionBar1")->y(), window.find("actionBar2")->y());
}

TEST_F(ActionBars, TakeSpellsFromTheSpellList)
{
    TSpellListWidgetController widget(window.root(), view.engine());
    const QPoint firstIcon = showSpellList(widget);
    drag(firstIcon + QPoint(0, 36), slot(4));
    EXPECT_EQ(stored(1, 4), saying("exura"));
    drag(firstIcon + QPoint(0, 72), slot(5));
    EXPECT_FALSE(visibleShields().empty()) << "it asks whom to seek";
    window.press(Qt::Key_Escape);

    const auto* spells = widget.getSpellListModel();
    click(firstIcon);
    EXPECT_EQ(spells->getDataWithRoleName(0, "castObstacle"), "Level 11");
    widget.onShowContextMenu();
    choose("Learned spells only");
    EXPECT_EQ(spells->rowCount(), 141) << "three spells are for nobody";
    EXPECT_EQ(spells->spellAt(widget.getSelectedRow()), FleetFoot);
    EXPECT_TRUE(game.session->getSidebarOptions()->getSpellListWidgetOptions().showAllSpells);
    EXPECT_EQ(spells->getDataWithRoleName(spells->rowOf(ESpell(144)), "allowedProfessions"), "Druid, Knight");
    for (const auto& [id, spell] : game::getSpellTable())
        EXPECT_FALSE(spell.name.contains('_')) << spell.name.toStdString();

    widget.onShowContextMenu();
    choose("All groups");
    EXPECT_EQ(spells->rowCount(), 0);
}

TEST_F(ActionBars, ForgetASpellWhoseListClosesWhileItIsCarried)
{
    auto widget = std::make_unique<TSpellListWidgetController>(window.root(), view.engine());
    const QPoint firstIcon = showSpellList(*widget);
    QTest::mousePress(&view, Qt::LeftButton, {}, firstIcon);
    for (const QPoint step : {firstIcon + QPoint(6, 0), slot(4)})
        QTest::mouseMove(&view, step);
    settle();
    widget.reset();
    deleteReleasedItems();
    QTest::mouseRelease(&view, Qt::LeftButton, {}, slot(4));

    assign(1, saying("Hello"));
    drag(slot(1), slot(4));
    EXPECT_EQ(stored(1, 4), saying("Hello")) << "the slot still takes what is dropped";
}

TEST_F(ActionBars, HaveACooldownBarThatListsWhatWaits)
{
    QQuickItem* item = qmlcomponents::createQuickItemFromUrl(QUrl("qrc:/qmlcomponents/CooldownBar.qml"), view.engine(),
                                                             window.root(), window.root());
    TCooldownBarController bar(item);
    bar.setGameSession(game.session);
    const auto shown = [&](const char* list, const char* property) {
        TNames values;
        const QJSValue icons = view.engine()->newQObject(item).property(list);
        for (int i = 0; i < icons.property("length").toInt(); ++i)
            values.push_back(icons.property(i).property(property).toString().toStdString());
        return values;
    };

    game.session->getCooldownStorage()->setSpellCooldown(ESpell(4), 3000);
    game.session->getCooldownStorage()->setSpellGroupCooldown(game::ESpellGroup::Healing, 1000, 3000);
    bar.updateCooldownDisplay(2500);
    bar.updateCooldownDisplay(2600);
    EXPECT_THAT(shown("spellGroupCooldowns", "remainingDurationMilliseconds"),
                ElementsAre("0", "500", "0", "0", "0", "0", "0"));
    EXPECT_THAT(shown("spellCooldowns", "tooltip"), ElementsAre("Healing Rune (cooldown: 1s)"));

    game.session->getCooldownStorage()->setSpellGroupCooldown(game::ESpellGroup::Attack, 0, 0xFFFFFFFF);
    bar.updateCooldownDisplay(2700);
    EXPECT_EQ(shown("spellGroupCooldowns", "remainingDurationMilliseconds").front(), "2147483647");
    bar.setGameSession(nullptr);
    EXPECT_THAT(shown("spellCooldowns", "tooltip"), ElementsAre());

    // The icon has gone, but its wedge runs on until it is deleted, which processEvents doesn't do.
    for (const QDeadlineTimer end(100); !end.hasExpired();)
        QCoreApplication::processEvents();
}

TEST(ActionButton, WritesItsCooldownShortly)
{
    const struct {
        qint64 remaining;
        const char* text;
        int cell;
    } cases[] = {
        {0xFFFFFFFF, "35791m", 100},
        {660000, "11m", 70},
        {630000, "10:30", 65},
        {400000, "6:40", 45},
        {125000, "2:05", 15},
        {42900, "42", 5},
        {9950, "9.9", 5},
        {99, "", 5},
        {0, "", 0},
    };
    TButton button;
    button.setCooldownPeriod(1000000, 1000000);
    button.setCooldownPeriod(1000000, 10);
    button.setCooldownPeriod(0, 2000000);
    for (const auto& c : cases) {
        button.refreshCooldown(1000000 - c.remaining);
        EXPECT_EQ(qmlcomponents::TCooldownOverlayQuickItem::timeText(button.getCooldownTime()), c.text) << c.remaining;
        EXPECT_EQ(button.getCooldownCell(), c.cell) << c.remaining;
    }
}
