#include "dialogwindow.h"
#include "eventually.h"
#include "gamewindow/contextmenuentries.h"
#include "gamewindow/smalldialogs/textcopycontroller.h"
#include "input/cuttextgameaction.h"
#include "input/gameactioncontext.h"
#include "input/mousecontrolschemes.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QQmlContext>

using namespace velmo;
using namespace velmo::gamewindow;
using namespace velmo::input;

namespace {

/// For actions that carry nothing but their type.
std::shared_ptr<IGameAction> action(int type)
{
    return std::make_shared<TGameActionSimple>(type);
}

class ContextMenu : public DialogWindow {
protected:
    ContextMenu()
    {
        moveMouse({100, 100});
        QObject::connect(&menu(), &TContextMenuController::publishGameAction,
                         [this](const auto& action) { actions.push_back(action); });
    }

    void moveMouse(QPoint place) { QCursor::setPos(view.mapToGlobal(place)); }

    bool waitForMenu()
    {
        return eventually([this] { return !visibleShields().empty(); });
    }

    /// "Use", "Look (Shift)" or "-" for a separator.
    TNames entries()
    {
        TNames names;
        for (const QObject* entry : menu().getEntries()) {
            const QString hint = entry->property("shortcutString").toString();
            const QString text = entry->property("text").toString() + (hint.isEmpty() ? "" : " (" + hint + ")");
            names.push_back(entry->property("isSeparator").toBool() ? "-" : text.toStdString());
        }
        return names;
    }

    std::vector<std::shared_ptr<IGameAction>> actions;
};

}

TEST_F(ContextMenu, IsUsedWithTheArrowKeys)
{
    auto* look = menu().addEntry("Look");
    menu().addSeparator();
    auto* names = menu().addEntry("Show names");
    names->checkable = names->checked = true;
    TNames log;
    QObject::connect(look, &TContextMenuEntryItem::triggered, [&] { log.push_back("look"); });
    QObject::connect(names, &TContextMenuEntryItem::toggled, [&](bool on) { log.push_back(on ? "on" : "off"); });

    const auto open = [&](std::initializer_list<Qt::Key> keys) {
        menu().showAtCursor();
        EXPECT_TRUE(waitForMenu());
        for (const Qt::Key key : keys)
            window.press(key);
    };
    open({Qt::Key_Down, Qt::Key_Return});
    EXPECT_TRUE(visibleShields().empty());
    open({Qt::Key_Down, Qt::Key_Down, Qt::Key_Space});
    open({Qt::Key_Up, Qt::Key_Enter});
    open({Qt::Key_A, Qt::Key_Return});
    EXPECT_FALSE(visibleShields().empty()) << "nothing was chosen";
    window.press(Qt::Key_Escape);
    EXPECT_TRUE(visibleShields().empty());
    EXPECT_EQ(log, TNames({"look", "off", "off"}));

    window.type("a");
    EXPECT_EQ(window.value("below", "text"), "belowa") << "only what was typed after the menu";
}

TEST_F(ContextMenu, StaysInsideTheWindow)
{
    menu().addEntry("A somewhat longer entry, so that the menu has a width of its own");
    menu().addEntry("short");
    const struct {
        QPoint mouse;
        bool opensLeft, opensUp;
    } cases[] = {
        {{100, 100}, false, false}, {{790, 100}, true, false}, {{100, 590}, false, true}, {{795, 595}, true, true}};
    for (const auto& c : cases) {
        moveMouse(c.mouse);
        menu().showAtCursor();
        ASSERT_TRUE(waitForMenu());
        const QQuickItem* shown = visibleContent();
        ASSERT_TRUE(shown);
        EXPECT_GT(shown->width(), 300);
        EXPECT_EQ(shown->height(), 44);
        EXPECT_EQ(shown->x(), c.mouse.x() - (c.opensLeft ? shown->width() : 0));
        EXPECT_EQ(shown->y(), c.mouse.y() - (c.opensUp ? shown->height() : 0));
        menu().onRequestClose();
    }

    // The menu key opens it wherever the mouse is.
    for (const QPoint outside : {QPoint(1500, 100), QPoint(100, 1200)}) {
        moveMouse(outside);
        menu().showAtCursor();
        ASSERT_TRUE(waitForMenu());
        const QQuickItem* shown = visibleContent();
        EXPECT_TRUE(QRectF({}, view.size()).contains(shown->mapRectToScene(shown->boundingRect()))) << outside.x();
        menu().onRequestClose();
    }
}

TEST_F(ContextMenu, DoesNotOpenEmptyAndScrollsWhenTooLong)
{
    menu().showAtCursor();
    QCoreApplication::processEvents();
    window.type("a");
    EXPECT_EQ(window.value("below", "text"), "belowa");

    for (int i = 0; i < 50; ++i)
        menu().addEntry(QString::number(i));
    menu().showAtCursor();
    ASSERT_TRUE(waitForMenu());
    view.grabWindow();
    window.press(Qt::Key_Up);
    const auto* last = visibleContent()->property("rowItems").toList().back().value<QQuickItem*>();
    EXPECT_LE(visibleContent()->height(), view.height());
    EXPECT_LE(last->mapToScene({0, last->height()}).y(), view.height());
}

TEST_F(ContextMenu, IsNotPassedByWithTheKeysForCopyAndCut)
{
    TTextCopyController copying;
    QObject::connect(&copying, &TTextCopyController::publishGameAction,
                     [this](const auto& action) { actions.push_back(action); });
    QGuiApplication::clipboard()->setText("before");
    for (const char* input : {"VelmoTextField", "VelmoTextArea"}) {
        TShownDocument document(input + QByteArray(R"({ width: 200; focus: true; text: "www.example.com" })"));
        document.view.rootContext()->setContextProperty("velmoTextCopyController", &copying);
        for (const Qt::Key key : {Qt::Key_A, Qt::Key_C, Qt::Key_X})
            document.press(key, Qt::ControlModifier);
        EXPECT_EQ(document.root()->property("text"), "") << input;
        // The player doesn't want to copy a link.
        dynamic_cast<const TGameActionCutText&>(*actions.back()).putBack();
        EXPECT_EQ(document.root()->property("text"), "www.example.com") << input;
    }
    EXPECT_EQ(actions.size(), 4u);
    EXPECT_EQ(QGuiApplication::clipboard()->text(), "before");
}

TEST_F(ContextMenu, PastesOnlyWhatCanBeSeen)
{
    const struct {
        const char* field;
        const char* copied;
        const char* pasted;
    } cases[] = {
        {"VelmoTextField { font.bold: true", " one\ntwo \r\n", " one two "},
        {"VelmoTextArea { height: 40", " one\ntwo ", " one\ntwo "},
    };
    for (const auto& c : cases) {
        TShownDocument document(c.field + QByteArray("; width: 200; focus: true }"));
        QGuiApplication::clipboard()->setText(c.copied);
        document.press(Qt::Key_A, Qt::ControlModifier);
        document.press(Qt::Key_V, Qt::ControlModifier);
        EXPECT_EQ(document.view.activeFocusItem()->property("text"), c.pasted);
    }
}

TEST_F(ContextMenu, OffersToCopyANumberThatIsNotInUse)
{
    TShownDocument document("Item { VelmoNumberField { width: 200; value: 1234 } }");
    document.view.rootContext()->setContextProperty("velmoContextMenuController", &menu());
    QTest::mouseClick(&document.view, Qt::RightButton, {}, {50, 10});
    EXPECT_EQ(entries().at(1), "Copy");
}

TEST_F(ContextMenu, ClosesBeforeItsActionIsPublished)
{
    const auto use = action(EGameActionType::Use);
    bool wasOpen = true;
    QObject::connect(&menu(), &TContextMenuController::publishGameAction, [&] {
        wasOpen = !visibleShields().empty();
        // An action can lead to the next menu, which replaces the entry that is still telling of its click.
        menu().setGameActionEntries({action(EGameActionType::Look)}, {}, {}, {});
    });
    menu().setGameActionEntries({use}, {}, {}, {});
    ASSERT_TRUE(waitForMenu());
    QTest::mouseClick(&view, Qt::LeftButton, {}, {120, 110});
    EXPECT_FALSE(wasOpen);
    EXPECT_EQ(actions, std::vector{use});
    EXPECT_TRUE(waitForMenu());
    EXPECT_EQ(entries(), TNames({"Look"}));

    QTest::mouseClick(&view, Qt::LeftButton, {}, {500, 500});
    EXPECT_TRUE(visibleShields().empty());
    EXPECT_EQ(actions.size(), 1u);
}

TEST_F(ContextMenu, NamesActionsAndTheirKeys)
{
    const TGameActionList actions = {action(EGameActionType::Use), std::make_shared<TGameActionContextMenuSeparator>(),
                                     action(EGameActionType::Look)};
    menu().setGameActionEntries(actions, {EGameActionType::Look}, {}, {});
    EXPECT_EQ(entries(), TNames({"Use", "-", "Look (Shift)"}));
    menu().setGameActionEntries(actions, {EGameActionType::QuickLoot, EGameActionType::Use}, {EGameActionType::Look},
                                {EGameActionType::Look});
    EXPECT_EQ(entries(), TNames({"Use (Shift)", "-", "Look (Alt)"}));

    TMouseInputToGameActionMapper mapper;
    mapper.registerControlScheme(1, mouseControlSchemes().at(1));
    menu().setGameActionEntriesWithModifierHints(actions, EInputContext::GameMap, mapper);
    EXPECT_EQ(entries(), TNames({"Use", "-", "Look (Shift)"}));

    using TToggle = TGameActionToggleBlackWhitelistStatus;
    const struct {
        std::shared_ptr<IGameAction> action;
        const char* text;
    } cases[] = {
        {std::make_shared<TGameActionCreatureWithName>(EGameActionType::InviteToParty, 1, "Eve %2"),
         "Invite Eve %2 to the party"},
        {std::make_shared<TGameActionIgnoreName>("Mallory"), "Ignore Mallory"},
        {std::make_shared<TGameActionRemoveVipGroup>("Friends"), "Remove the group Friends"},
        {std::make_shared<TGameActionSetSharedExperience>(true), "Share experience"},
        {std::make_shared<TGameActionSetSharedExperience>(false), "Stop sharing experience"},
        {std::make_shared<TGameActionQuickLoot>(std::make_shared<TLocationWorldMapCoordinateWithStackPositionContext>(),
                                                nullptr),
         "Loot the corpses here"},
        {std::make_shared<TGameActionQuickLoot>(nullptr, nullptr), "Loot"},
        {std::make_shared<TToggle>(EGameActionType::AddToLootList, 7), "Add to loot exceptions"},
        {std::make_shared<TToggle>(EGameActionType::RemoveFromLootList, 7), "Remove from loot exceptions"},
        {action(9999), "Unknown Game Action (9999)"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(contextMenuLabel(*c.action).text, c.text);
}

/// One that lacks either would be left out in silence, or show its number.
TEST(ContextMenuEntries, HaveATextAndAPlace)
{
    using namespace contextmenus;
    std::set<int> placed;
    for (const auto* menu :
         {&Map, &BattleList, &Object, &ObjectOutsideWindows, &ObjectType, &ChatLine, &ChatTab, &Vip, &MinimapMark})
        placed.insert(menu->begin(), menu->end());
    placed.erase(EGameActionType::ContextMenuSeparator);
    for (int type = 0; type < 1000; ++type) {
        const QString text = contextMenuLabel(*action(type)).text;
        EXPECT_EQ(!text.startsWith("Unknown Game Action"), placed.contains(type)) << type << ' ' << text.toStdString();
    }
}

TEST_F(ContextMenu, OffersWhatATextFieldAllows)
{
    QQuickItem* field = window.find("below");
    const auto offered = [&](bool isSelected, bool isReadOnly, int echoMode, const QString& clipboard) {
        QGuiApplication::clipboard()->clear();
        if (!clipboard.isEmpty())
            QGuiApplication::clipboard()->setText(clipboard);
        field->setProperty("readOnly", isReadOnly);
        field->setProperty("echoMode", echoMode);
        QMetaObject::invokeMethod(field, isSelected ? "selectAll" : "deselect");
        menu().showContextMenuForTextInputQmlItem(field);
        return entries();
    };
    EXPECT_EQ(offered(true, false, 0, "x"), TNames({"Cut", "Copy", "Paste", "-", "Delete", "-", "Select all"}));
    EXPECT_EQ(offered(true, true, 0, "x"), TNames({"Copy", "-", "Select all"}));
    EXPECT_EQ(offered(true, false, 2, "x"), TNames({"Paste", "-", "Delete", "-", "Select all"}));
    EXPECT_EQ(offered(false, false, 0, "x"), TNames({"Paste", "-", "Select all"}));
    EXPECT_EQ(offered(false, false, 0, ""), TNames({"Select all"}));
}

TEST_F(ContextMenu, CutsAndPastesText)
{
    QQuickItem* field = window.find("below");
    const auto choose = [&](const QPoint& selection, const QString& text) {
        QMetaObject::invokeMethod(field, "select", Q_ARG(int, selection.x()), Q_ARG(int, selection.y()));
        menu().showContextMenuForTextInputQmlItem(field);
        for (QObject* entry : menu().getEntries())
            if (entry->property("text") == text)
                menu().choose(entry);
    };
    choose({1, 3}, "Cut");
    EXPECT_EQ(field->property("text"), "bow");
    ASSERT_EQ(actions.size(), 1u);
    EXPECT_EQ(std::dynamic_pointer_cast<TGameActionCopyTextToClipboard>(actions[0])->text, "el");

    QGuiApplication::clipboard()->setText("rr");
    choose({1, 2}, "Paste");
    EXPECT_EQ(field->property("text"), "brrw");
    choose({0, 1}, "Delete");
    EXPECT_EQ(field->property("text"), "rrw");
    EXPECT_EQ(actions.size(), 1u);
}

TEST_F(ContextMenu, CanBeDisabled)
{
    menu().handleGameAction(std::make_shared<TGameActionChangeContextMenuEnabled>(false));
    menu().setGameActionEntries({action(EGameActionType::Use)}, {}, {}, {});
    QTest::qWait(20);
    EXPECT_TRUE(visibleShields().empty());
    menu().handleGameAction(std::make_shared<TGameActionChangeContextMenuEnabled>(true));
    menu().showAtCursor();
    EXPECT_TRUE(waitForMenu());
}
