#include "chat/chatchannelstorage.h"
#include "eventually.h"
#include "game/gameactionrouter.h"
#include "gamewindow/chat/chatcontroller.h"
#include "gamewindow/chat/whiteblacklistdialogcontroller.h"
#include "gamewindow/dialogwindow.h"
#include "input/gameactions.h"
#include "input/mousecontrolschemes.h"
#include "played/chatmessages.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"

#include <QClipboard>
#include <QGuiApplication>

using namespace chatmessages;
using namespace velmo;
using namespace velmo::gamewindow;
using namespace velmo::input;
using enum EChatmessageMode;
using localworld::EFromClient;
using localworld::EToClient;
using localworld::TByteWriter;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

const QByteArray TildaOpens = message(EToClient::PrivateChannel).string("Tilda");

class ChatWindow : public DialogWindow {
protected:
    ChatWindow()
    {
        options->setBoolOption(config::ConsoleShowTimestamps, false);
        options->setBoolOption(config::ConsoleShowLevels, false);
        mouse->registerControlScheme(1, mouseControlSchemes().at(1));
        item->setParentItem(window.root());
        item->setSize({600, 160});
        item->setY(100);
        QMetaObject::invokeMethod(item.get(), "bindFocusToChatInput");
        controller =
            std::make_unique<TChatController>(10, window.root(), item.get(), view.engine(), options, mouse,
                                              game.installation.files, std::make_shared<chat::TChatModeManager>());
        join(game);
    }

    void join(TPlayedGame& played)
    {
        played.enterWorld();
        played.takeSent();
        game::addHandlers(*played.session->getGameActionRouter(), controller);
        game::addPublishers(*played.session->getGameActionRouter(), controller, &menu());
        controller->setGameSession(played.session);
    }

    void publish(int type)
    {
        game.session->getGameActionRouter()->handleGameAction(makeGameAction<TGameActionSimple>(type));
    }
    void click(const char* name, Qt::MouseButton button = Qt::LeftButton)
    {
        QTest::mouseClick(&view, button, {}, centerOf(name));
    }
    QPoint centerOf(const char* name)
    {
        view.grabWindow();
        const QQuickItem* found = window.find(name);
        return found->mapToScene(found->boundingRect().center()).toPoint();
    }
    /// Of a character in the main view.
    QPoint pointAt(int row, int position)
    {
        view.grabWindow();
        QQuickItem* line = nullptr;
        QRectF rect;
        QMetaObject::invokeMethod(window.value("chatOutput", "flickable").value<QObject*>(), "itemAtIndex",
                                  Q_RETURN_ARG(QQuickItem*, line), Q_ARG(int, row));
        EXPECT_EQ(plainTextOfChatLine(line->property("text").toString()), lines().plainTextAt(row));
        QMetaObject::invokeMethod(line, "positionToRectangle", Q_RETURN_ARG(QRectF, rect), Q_ARG(int, position));
        return line->mapToScene(rect.center()).toPoint() + QPoint(1, 0);
    }
    TChatChannelController& lines() { return *item->property("chatChannelModel").value<TChatChannelController*>(); }
    TChatChannelTabController& tabs()
    {
        return *item->property("chatChannelTabModel").value<TChatChannelTabController*>();
    }
    /// The current one in brackets, those with news with a star.
    std::string tabsText()
    {
        QStringList names;
        for (int row = 0; row < tabs().rowCount(); ++row) {
            const char* forms[] = {"%1", "[%1]", "%1*", "%1*"};
            const int highlight = tabs().index(row).data(TChatChannelTabController::TabHighlightRole).toInt();
            names.append(QString(forms[highlight]).arg(tabs().identifierAt(row)->displayName()));
        }
        return names.join(", ").toStdString();
    }
    std::vector<QByteArray> enter(const char* line)
    {
        item->setProperty("currentChatInput", "");
        window.type(line);
        publish(EGameActionType::PressEnterInChat);
        return game.takeSent();
    }
    void goTo(chat::TChatChannelIdentifierPointer channel)
    {
        game.session->getGameActionRouter()->handleGameAction(
            makeGameAction<TGameActionChatChannel>(EGameActionType::OpenChatChannel, std::move(channel)));
    }
    void takeHotkeyText(const char* text, bool sendNow, bool inLocalChat)
    {
        game.session->getGameActionRouter()->handleGameAction(
            makeGameAction<TGameActionSetCurrentChatChannelInputText>(text, sendNow, inLocalChat));
    }
    static TByteWriter said(EChatmessageMode mode) { return TByteWriter().u8(EFromClient::Talk).u8(int(mode)); }

    TPlayedGame game{options};
    std::shared_ptr<TMouseInputToGameActionMapper> mouse = std::make_shared<TMouseInputToGameActionMapper>();
    std::unique_ptr<QQuickItem> item{
        qobject_cast<QQuickItem*>(QQmlComponent(view.engine(), QUrl("qrc:/qml/Chat.qml")).create())};
    std::unique_ptr<TChatController> controller;
};

}

TEST_F(ChatWindow, SendsEachLineWhereItsTabOrItsCommandSays)
{
    game.serverSends(openChannel(WorldChannel, "World") +
                     message(EToClient::OpenOwnChannel).u16(40).string("Mine").u16(0).u16(0));
    const struct {
        int tab;
        const char* line;
        QByteArray sent;
        const char* nextLine = "";
    } cases[] = {
        {0, " hello ", said(Say).string("hello")},
        {1, "#Whisper psst", said(Whisper).string("psst")},
        {0, "#nospace", said(Say).string("#nospace")},
        {0, "#c not here", {}},
        {2, "hello", said(ChannelStatement).u16(WorldChannel).string("hello")},
        {2, "#y help", said(Yell).string("help")},
        {2, "#c hear", said(ChannelAnnouncement).u16(WorldChannel).string("hear")},
        {2, "#i Brenna", TByteWriter().u8(EFromClient::InviteToChannel).string("Brenna").u16(40)},
        {2, "*Old Tam*hi", said(PrivateMessageSent).string("Old Tam").string("hi"), "*Old Tam* "},
        {2, "@Pip@", {}, "@Pip@ "},
        {2, "*unclosed", {}},
    };
    for (const auto& c : cases) {
        tabs().onMakeChannelWithRowIdCurrent(c.tab);
        EXPECT_EQ(enter(c.line), c.sent.isEmpty() ? std::vector<QByteArray>() : std::vector{c.sent}) << c.line;
        EXPECT_EQ(item->property("currentChatInput"), c.nextLine) << c.line;
    }

    click("chatTab Local Chat");
    click("chatVolumeButton");
    EXPECT_THAT(enter("once"), ElementsAre(said(Yell).string("once")));
    EXPECT_THAT(enter("only"), ElementsAre(said(Say).string("only")));

    game.serverSends(message(EToClient::CloseChannel).u16(40));
    click("chatTab Mine");
    click("chatVolumeButton");
    EXPECT_THAT(enter("closed"), ElementsAre(said(Yell).string("closed")));
    EXPECT_THAT(enter("#i Brenna"), IsEmpty());
}

TEST_F(ChatWindow, NeitherSendsNorRemembersThePassword)
{
    enter("first");
    enter("second");
    EXPECT_THAT(enter(QByteArray("mine is ") + TPlayedGame::Password), IsEmpty());
    EXPECT_EQ(visibleShields().size(), 1u);

    EXPECT_EQ(controller->getOlderChatInputHistoryEntry(), "second");
    EXPECT_EQ(controller->getOlderChatInputHistoryEntry(), "first");
    EXPECT_EQ(controller->getOlderChatInputHistoryEntry(), "first");
    EXPECT_EQ(controller->getNewerChatInputHistoryEntry(), "second");
    EXPECT_EQ(controller->getNewerChatInputHistoryEntry(), "");
}

TEST_F(ChatWindow, AHotkeysTextLeavesTheLineAloneAndIsRemembered)
{
    window.type("being typed");
    takeHotkeyText("heal me", true, true);
    EXPECT_THAT(game.takeSent(), ElementsAre(said(Say).string("heal me")));
    EXPECT_EQ(item->property("currentChatInput"), "being typed");
    window.press(Qt::Key_Up, Qt::ShiftModifier);
    EXPECT_EQ(item->property("currentChatInput"), "heal me");
    controller->sendKeyword("trade");
    takeHotkeyText("", false, false);
    window.press(Qt::Key_Up, Qt::ShiftModifier);
    EXPECT_EQ(item->property("currentChatInput"), "trade");
}

TEST_F(ChatWindow, ChannelsComeForwardUnlessTheyWouldReadWhatIsMeantForOne)
{
    const auto villager = talk(NpcSpeechBegin, "Hadrik", "Good day.");
    tabs().setMakeNewTabsCurrent(true);
    window.type("Wait");
    game.serverSends(villager);
    EXPECT_EQ(tabsText(), "Local Chat, Server Log, [NPCs]");
    game.serverSends(openChannel(5, "Trade"));
    EXPECT_EQ(tabsText(), "Local Chat, Server Log, NPCs, [Trade]");

    game.serverSends(TildaOpens + villager + openChannel(WorldChannel, "World") + openChannel(5, "Trade"));
    EXPECT_EQ(tabsText(), "Local Chat, Server Log, NPCs*, Trade, [Tilda], World");
    game.serverSends(message(EToClient::PrivateChannel).string("Pip"));
    EXPECT_EQ(tabsText(), "Local Chat, Server Log, NPCs*, Trade, Tilda, World, [Pip]");

    enter("*Tilda* hi");
    game.serverSends(villager);
    EXPECT_EQ(tabsText(), "Local Chat, Server Log, [NPCs], Trade, Tilda*, World, Pip") << "nothing is half written";
    EXPECT_EQ(item->property("currentChatInput"), "*Tilda* ");
}

TEST_F(ChatWindow, ChannelsOfTheLastLoginStayBehind)
{
    quint16 id = 100;
    // Without the event loop, in which the first seconds may pass.
    const auto comesForward = [&] {
        game.session->getChatChannelStorage()->openServerChannel(++id, "New", false, {}, {});
        return tabs().currentRowId() == tabs().rowCount() - 1;
    };
    EXPECT_FALSE(comesForward());
    EXPECT_TRUE(eventually([&] {
        QTest::qWait(200);
        return comesForward();
    }));
}

TEST_F(ChatWindow, TheNextTabFollowsAClosedOneAndTakesItsLine)
{
    game.serverSends(openChannel(WorldChannel, "World") + talk(NpcSpeechBegin, "Hadrik", "Good day.") +
                     openChannel(5, "Trade"));
    click("chatTab NPCs");
    window.type("half");
    publish(EGameActionType::CloseCurrentChatChannel);
    EXPECT_EQ(tabsText(), "Local Chat, Server Log, World, [Trade]");
    EXPECT_EQ(item->property("currentChatInput"), "half");
    publish(EGameActionType::CloseCurrentChatChannel);
    EXPECT_EQ(tabsText(), "Local Chat, Server Log, [World]");
}

TEST_F(ChatWindow, AHalfWrittenLineGoesAlongToTheChannelThatThePlayerOpens)
{
    using namespace chat;
    tabs().setMakeNewTabsCurrent(true);
    const struct {
        std::function<void()> ask;
        QByteArray answer;
        const char* tabs;
    } cases[] = {
        {[this] { goTo(std::make_shared<TMessageToChatChannelIdentifier>("tilda")); }, TildaOpens,
         "Local Chat, Server Log, [Tilda]"},
        {[this] { goTo(std::make_shared<TChannelIDChatChannelIdentifier>(WorldChannel, "Any")); },
         openChannel(WorldChannel, "World"), "Local Chat, Server Log, Tilda, [World]"},
        {[this] { goTo(std::make_shared<TOwnPrivateChannelToOpenIdentifier>("New")); },
         message(EToClient::OpenOwnChannel).u16(40).string("Mine").u16(0).u16(0),
         "Local Chat, Server Log, Tilda, World, [Mine]"},
        {[this] { goTo(makeLocalChatChannelIdentifier()); }, message(Status, "text"),
         "[Local Chat], Server Log*, Tilda, World, Mine"},
    };
    for (const auto& c : cases) {
        click("chatTab Server Log");
        item->setProperty("currentChatInput", "Wait");
        c.ask();
        window.type(" for");
        game.serverSends(c.answer);
        EXPECT_EQ(tabsText(), c.tabs);
        EXPECT_TRUE(item->property("currentChatInput").toString().endsWith(" for"));
    }
}

TEST_F(ChatWindow, AHotkeysTextGoesWhereTheTabSays)
{
    game.serverSends(openChannel(WorldChannel, "World") + talk(NpcSpeechBegin, "Hadrik", "Good day.") + TildaOpens);
    const struct {
        int tab;
        QByteArray sent;
    } cases[] = {
        {0, said(Say).string("hi")},
        {2, said(ChannelStatement).u16(WorldChannel).string("hi")},
        {3, said(SpeechToNpc).string("hi")},
        {4, said(PrivateMessageSent).string("Tilda").string("hi")},
    };
    for (const auto& c : cases) {
        tabs().onMakeChannelWithRowIdCurrent(c.tab);
        takeHotkeyText("hi", true, false);
        EXPECT_THAT(game.takeSent(), ElementsAre(c.sent)) << c.tab;
    }
}

TEST_F(ChatWindow, PastedLinesBecomeOne)
{
    window.type("()");
    window.press(Qt::Key_Left);
    QGuiApplication::clipboard()->setText("one\ntwo\tthree");
    QMetaObject::invokeMethod(window.find("chatInput"), "paste");
    window.type("!");
    publish(EGameActionType::PressEnterInChat);
    EXPECT_THAT(game.takeSent(), ElementsAre(said(Say).string("(one two three!)")));
}

TEST_F(ChatWindow, AHalfWrittenLineIsTheNewestOfTheEarlierOnes)
{
    const auto textAfter = [&](Qt::Key key) {
        window.press(key, Qt::ShiftModifier);
        return window.value("chatInput", "text");
    };
    window.type("half");
    EXPECT_EQ(textAfter(Qt::Key_Down), "half");
    EXPECT_EQ(textAfter(Qt::Key_Up), "half") << "nothing was said before";
    publish(EGameActionType::PressEnterInChat);
    window.type("new");
    EXPECT_EQ(textAfter(Qt::Key_Up), "half");
    EXPECT_EQ(textAfter(Qt::Key_Down), "new");
    for (int letter = 0; letter < 3; ++letter)
        window.press(Qt::Key_Backspace);
    EXPECT_EQ(textAfter(Qt::Key_Up), "half");
    EXPECT_EQ(textAfter(Qt::Key_Down), "new");
    EXPECT_EQ(textAfter(Qt::Key_Down), "");
}

TEST_F(ChatWindow, InvitesAndExcludesInTheChannelThatWasShownWhenItAsked)
{
    game.serverSends(message(EToClient::OpenOwnChannel).u16(40).string("Mine").u16(0).u16(0));
    const auto ask = [&](int type) {
        tabs().onMakeChannelWithRowIdCurrent(2);
        controller->handleGameAction(makeGameAction<TGameActionVisibleChatChannel>(type, false));
        tabs().onMakeChannelWithRowIdCurrent(0);
    };
    const auto answer = [&](int type, const char* name) {
        ask(type);
        window.type(name);
        window.press(Qt::Key_Return);
        return game.takeSent();
    };
    using namespace EGameActionType;
    EXPECT_THAT(answer(InviteToVisibleChatChannel, " Old Bert "),
                ElementsAre(TByteWriter().u8(EFromClient::InviteToChannel).string("Old Bert").u16(40)));
    EXPECT_THAT(answer(ExcludeFromVisibleChatChannel, "Quill"),
                ElementsAre(TByteWriter().u8(EFromClient::ExcludeFromChannel).string("Quill").u16(40)));
    EXPECT_THAT(answer(InviteToVisibleChatChannel, " "), IsEmpty());

    ask(ExcludeFromVisibleChatChannel);
    ASSERT_NE(visibleContent(), nullptr);
    controller->setGameSession(nullptr);
    EXPECT_EQ(visibleContent(), nullptr);
}

TEST(ChatLine, BeginsWithItsTimeWhateverDigitsTheRegionHas)
{
    const chat::TChatEntry entry{
        .time = QDateTime({2026, 12, 30}, {5, 8}), .text = "Good morning", .color = Qt::yellow};
    EXPECT_EQ(plainTextOfChatLine(formatChatLine(entry, {.showTimestamps = true})), "05:08 Good morning");
}

TEST_F(ChatWindow, OnlyTheWordsOfNpcsAreLinks)
{
    game.serverSends(talk(Say, "<b>Pest", "<a href=x>{click}</a>"));
    EXPECT_EQ(lines().plainTextAt(0), "<b>Pest: <a href=x>{click}</a>");

    game.serverSends(talk(NpcSpeechBegin, "Hadrik", "Ask for {a} {trade}."));
    click("chatTab NPCs");
    QTest::mouseClick(&view, Qt::LeftButton, {}, pointAt(0, 19));
    EXPECT_THAT(game.takeSent(), ElementsAre(said(SpeechToNpc).string("a trade")));

    controller->onSelectTabAsSecondaryChannel(tabs().currentRowId());
    click("chatTab Local Chat");
    controller->sendKeyword("trade");
    EXPECT_THAT(game.takeSent(), ElementsAre(said(SpeechToNpc).string("trade"))) << "read beside another tab";
}

TEST_F(ChatWindow, ASelectionStaysOnItsLinesWhileOthersComeAndGo)
{
    game.serverSends(talk(Say, "A", "first") + talk(Say, "B", "second") + talk(Say, "C", "third"));
    QTest::mousePress(&view, Qt::LeftButton, {}, pointAt(0, 6));
    QTest::mouseMove(&view, pointAt(2, 4));
    QTest::mouseRelease(&view, Qt::LeftButton, {}, pointAt(2, 4));
    game.serverSends(talk(Say, "D", "late"));
    EXPECT_EQ(lines().selectedText(), "irst\nB: second\nC: thi");
    EXPECT_EQ(window.focus(), "chatInput");

    lines().getChatChannel()->removeOldestEntry();
    EXPECT_EQ(lines().selectedText(), "B: second\nC: thi");
    lines().getChatChannel()->clearEntries();
    EXPECT_FALSE(lines().hasSelection());
    EXPECT_EQ(lines().rowCount(), 0);
}

TEST_F(ChatWindow, FollowsNewLinesUnlessThePlayerReadsOlderOnes)
{
    const auto receive = [&](int count) {
        QByteArray messages;
        for (int i = 0; i < count; ++i)
            messages += talk(Say, "Brenna", QByteArray::number(lines().rowCount() + i));
        game.serverSends(messages);
        QCoreApplication::processEvents();
        view.grabWindow();
    };
    receive(40);
    const QPoint newest = pointAt(0, 0);
    receive(3);
    EXPECT_EQ(pointAt(0, 0), newest);

    QMetaObject::invokeMethod(window.find("chatOutput"), "scrollBy", Q_ARG(QVariant, -150));
    const QPoint read = pointAt(12, 0);
    receive(3);
    EXPECT_EQ(pointAt(15, 0), read);
}

TEST_F(ChatWindow, AnnouncesOfManyTabsOnlyThoseThatChange)
{
    int announced = 0;
    QObject::connect(&tabs(), &QAbstractItemModel::dataChanged, [&](const QModelIndex& first, const QModelIndex& last) {
        announced += last.row() - first.row() + 1;
    });
    constexpr int Channels = 50;
    for (int channel = 0; channel < Channels; ++channel)
        game.serverSends(openChannel(quint16(100 + channel), QByteArray(300, 'W') + QByteArray::number(channel)));
    EXPECT_GE(tabs().rowCount(), Channels);
    EXPECT_LE(announced, 3 * Channels);
    const QString name =
        tabs().index(tabs().rowCount() - 1).data(TChatChannelTabController::ChannelNameRole).toString();
    EXPECT_EQ(name.size(), 101);
}

TEST_F(ChatWindow, TabsTellOfNewsAndCanBeDragged)
{
    const auto drag = [&](const char* tab, QPoint target) {
        QTest::mousePress(&view, Qt::LeftButton, {}, centerOf(tab));
        QTest::mouseMove(&view, target);
        QTest::mouseRelease(&view, Qt::LeftButton, {}, target);
    };
    game.serverSends(openChannel(WorldChannel, "World"));
    click("chatTab Server Log");
    game.serverSends(talk(ChannelStatement, "Brenna", "hi") + message(Status, "text"));
    EXPECT_EQ(tabsText(), "Local Chat, [Server Log], World*");

    drag("chatTab Local Chat", centerOf("chatTab World"));
    EXPECT_EQ(tabsText(), "Server Log, World*, [Local Chat]");

    drag("chatTab World", centerOf("secondaryChatOutput"));
    game.serverSends(talk(ChannelStatement, "Brenna", "hi") + message(Status, "text"));
    EXPECT_EQ(tabsText(), "Server Log*, World, [Local Chat]");
    EXPECT_TRUE(window.find("secondaryChatOutput")->isVisible());

    click("chatTab World", Qt::RightButton);
    menu().choose(menu().getEntries().at(0));
    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::LeaveChannel).u16(WorldChannel)));
    EXPECT_EQ(tabsText(), "Server Log*, [Local Chat]");
    EXPECT_FALSE(window.find("secondaryChatOutput")->isVisible());
}

TEST_F(ChatWindow, TheMenuOfATabLeavesThePlayerWhereHeIsWriting)
{
    game.serverSends(openChannel(WorldChannel, "World") + talk(ChannelStatement, "A", "hi") + openChannel(5, "Trade") +
                     TildaOpens);
    click("chatTab Tilda");
    window.type("my secret");
    const auto choose = [&](const char* tab, const char* text) {
        click(tab, Qt::RightButton);
        const auto entries = menu().getEntries();
        const auto entry =
            std::ranges::find_if(entries, [&](QObject* entry) { return entry->property("text") == text; });
        ASSERT_NE(entry, entries.end()) << text;
        menu().choose(*entry);
    };
    choose("chatTab World", "Save channel");
    const QFileInfoList logs = game.installation.files->logFolder().entryInfoList({"*World.txt"});
    ASSERT_EQ(logs.size(), 1);
    EXPECT_TRUE(game.installation.read("log/" + logs[0].fileName()).endsWith("\nA: hi\n"));
    choose("chatTab World", "Close");
    choose("chatTab Trade", "Show beside the other channels");
    EXPECT_EQ(tabsText(), "Local Chat, Server Log*, Trade, [Tilda]");
    EXPECT_EQ(window.value("secondaryChatOutput", "visible"), true);

    // Another button gives the drag of a tab up.
    const QPoint beside = centerOf("chatTab Tilda") + QPoint(150, 0);
    QTest::mousePress(&view, Qt::LeftButton, {}, centerOf("chatTab Trade"));
    QTest::mouseMove(&view, beside);
    QTest::mouseClick(&view, Qt::RightButton, {}, beside);
    QTest::mouseRelease(&view, Qt::LeftButton, {}, beside);
    EXPECT_EQ(tabsText(), "Local Chat, Server Log*, Trade, [Tilda]");

    game.takeSent();
    publish(EGameActionType::PressEnterInChat);
    EXPECT_THAT(game.takeSent(), ElementsAre(said(PrivateMessageSent).string("Tilda").string("my secret")));
}

TEST_F(ChatWindow, TheRoomBelowTheLinesIsNoLine)
{
    game.serverSends(talk(Say, "Brenna", "hi"));
    const QPoint line = pointAt(0, 3);
    const auto menuOpensAt = [&](QPoint place) {
        QTest::mouseClick(&view, Qt::RightButton, {}, place);
        const bool isOpen = !menu().getEntries().isEmpty();
        menu().onRequestClose();
        menu().clearEntries();
        return isOpen;
    };
    EXPECT_TRUE(menuOpensAt(line));
    EXPECT_FALSE(menuOpensAt(centerOf("chatOutput") - QPoint(0, 20)));
}

TEST_F(ChatWindow, TabsThatDoNotFitAreScrolledToAndTellOfNews)
{
    game.serverSends(openChannel(WorldChannel, "World"));
    for (quint16 id = 10; id < 20; ++id)
        game.serverSends(openChannel(id, "Channel " + QByteArray::number(id)));
    tabs().onMakeChannelWithRowIdCurrent(0);
    publish(EGameActionType::DisplayPreviousChatChannelTab);
    game.serverSends(talk(ChannelStatement, "Brenna", "hi"));

    EXPECT_LT(centerOf("chatTab Channel 19").x(), centerOf("openChannelButton").x());
    EXPECT_NE(tabs().leftButtonHighlight(), TChatChannelTabController::Normal);
    EXPECT_EQ(tabs().rightButtonHighlight(), TChatChannelTabController::Normal);

    publish(EGameActionType::DisplayNextChatChannelTab);
    EXPECT_TRUE(eventually([&] { return centerOf("chatTab Local Chat").x() > 0; }));
    EXPECT_EQ(tabs().leftButtonHighlight(), TChatChannelTabController::Normal);
}

TEST_F(ChatWindow, ASavedChannelStaysInTheLogFolderWhateverItsName)
{
    game.serverSends(openChannel(WorldChannel, "../World") + talk(ChannelStatement, "A", "<old>") +
                     talk(ChannelStatement, "B", "new"));
    tabs().onMakeChannelWithRowIdCurrent(2);
    controller->handleGameAction(
        makeGameAction<TGameActionVisibleChatChannel>(EGameActionType::SaveVisibleChatChannel, false));

    const QFileInfoList logs = game.installation.files->logFolder().entryInfoList({"*World.txt"});
    ASSERT_EQ(logs.size(), 1);
    EXPECT_TRUE(game.installation.read("log/" + logs[0].fileName()).endsWith("\nB: new\nA: <old>\n"));
    EXPECT_TRUE(
        game.session->getChatChannelStorage()->getServerLogChannel()->entryAt(0).text.contains(logs[0].fileName()));
}

TEST_F(ChatWindow, AChosenChannelComesBackAtTheNextLogin)
{
    controller->openChannelsFromConfig();
    game.takeSent();
    click("openChannelButton");
    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::GetChannels)));
    game.serverSends(message(EToClient::Channels).u8(2).u16(12).string("Party").u16(5).string("Trade"));
    window.press(Qt::Key_Down);
    window.press(Qt::Key_Down);
    window.press(Qt::Key_Return);
    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::JoinChannel).u16(5)));
    game.serverSends(openChannel(5, "Trade") + openChannel(12, "Party"));

    TPlayedGame next(options);
    join(next);
    emit next.session->gameLoginSuccessful();
    EXPECT_THAT(next.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::JoinChannel).u16(5)));
    controller->setGameSession(nullptr);
    EXPECT_THAT(options->chatOptions().channelsToReopen, ElementsAre(5)) << "although it wasn't opened in time";
}

TEST_F(ChatWindow, OpenChannelsAreSavedForABackupWithoutAskingForThemAgain)
{
    controller->openChannelsFromConfig();
    game.serverSends(openChannel(WorldChannel, "World") + openChannel(5, "Trade"));
    game.takeSent();
    controller->saveOpenChannels();
    EXPECT_THAT(options->chatOptions().channelsToReopen, ElementsAre(WorldChannel, 5));
    QCoreApplication::processEvents();
    EXPECT_THAT(game.takeSent(), IsEmpty());
}

TEST_F(ChatWindow, LoadedOptionsOpenTheirChannelsAtOnce)
{
    controller->openChannelsFromConfig();
    game.serverSends(openChannel(WorldChannel, "World"));
    game.takeSent();
    config::TChatOptions loaded;
    loaded.channelsToReopen = {WorldChannel, 5};
    options->setChatOptions(loaded);
    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::JoinChannel).u16(5)));
    controller->setGameSession(nullptr);
    EXPECT_THAT(game.takeSent(), IsEmpty());
    EXPECT_THAT(options->chatOptions().channelsToReopen, ElementsAre(WorldChannel, 5));
}

TEST_F(ChatWindow, TheListOfChannelsOpensWhenItComes)
{
    const QByteArray list = message(EToClient::Channels).u8(2).u16(12).string("Party").u16(5).string("Trade");
    click("openChannelButton");
    EXPECT_EQ(visibleContent(), nullptr);
    game.serverSends(list);
    game.takeSent();
    window.press(Qt::Key_Return);
    EXPECT_THAT(game.takeSent(), IsEmpty()) << "he hasn't chosen yet";
    window.press(Qt::Key_Down);
    window.press(Qt::Key_Down);
    game.serverSends(message(EToClient::Channels).u8(1).u16(5).string("Trade"));
    window.press(Qt::Key_Return);
    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::JoinChannel).u16(5))) << "the chosen one";

    game.serverSends(list);
    window.type("Trade");
    window.press(Qt::Key_Return);
    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::PrivateChannel).string("Trade")))
        << "a typed name is a person's";
}

TEST_F(ChatWindow, ANewSessionBeginsWithANormalVoice)
{
    click("chatVolumeButton");
    TPlayedGame next(options);
    join(next);
    EXPECT_EQ(item->property("currentSpeechVolume"), 0);
    controller->setGameSession(nullptr);
}

TEST_F(ChatWindow, TheIgnoreListTakesOnlyWhatIsConfirmed)
{
    const auto list = std::make_shared<chat::TWhiteBlacklist>(options);
    TWhiteBlacklistDialogController dialog(view.engine(), window.root(), list);
    game::addHandlers(*game.session->getGameActionRouter(), &dialog);
    const auto add = [&](const char* name, Qt::Key end) {
        click("addName");
        window.type(name);
        window.press(end);
    };

    click("ignoreListButton");
    add("Moth", Qt::Key_Return);
    window.press(Qt::Key_Escape);
    EXPECT_THAT(list->blacklistEntries(), IsEmpty());

    click("ignoreListButton");
    add("Regret", Qt::Key_Escape);
    add("Pest", Qt::Key_Return);
    click("permanently");
    window.press(Qt::Key_Return);
    EXPECT_THAT(list->blacklistEntries(), ElementsAre(chat::TWhiteBlacklistEntry{"Pest", true}));

    int warnings = 0;
    QObject::connect(view.engine(), &QQmlEngine::warnings, &dialog, [&] { ++warnings; });
    click("ignoreListButton");
    add("Moth", Qt::Key_Return);
    for (int names = 2; names >= 0; --names) {
        window.press(Qt::Key_Delete);
        view.grabWindow();
    }
    window.press(Qt::Key_Return);
    EXPECT_THAT(list->blacklistEntries(), IsEmpty());
    EXPECT_EQ(warnings, 0);
}
