#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancesfile.h"
#include "dialogwindow.h"
#include "game/gameactionrouter.h"
#include "gamewindow/edittextcontroller.h"
#include "input/gameactions.h"
#include "shared/screenshotevent.h"
#include "testsession.h"
#include "velmoprotobuf/protocol/clientchat.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"
#include "velmoprotobuf/protocol/servernotices.pb.h"

using namespace velmo;
using namespace velmo::game;
using namespace velmo::gamewindow;
using namespace velmo::protobuf::protocol;

namespace {

enum EObject { Book = 100, Sign, Letter, Stone };

class EditText : public DialogWindow {
protected:
    EditText()
    {
        TAppearancesFile file;
        file.addObject(Book).mutable_flags()->mutable_write();
        file.addObject(Sign).mutable_flags()->mutable_write_once();
        file.addObject(Letter);
        file.addObject(Stone);
        file.message.mutable_special_meaning_appearance_ids()->set_stamped_letter_id(Letter);
        const auto factory = std::make_shared<appearances::TAppearanceInstanceFactory>(file.load());
        session->editTextProtocolMessageHandler =
            std::make_shared<TEditTextProtocolMessageHandler>(factory, std::make_shared<TManualClock>());
        session->gameActionRouter = std::make_shared<TGameActionRouter>();
        dialog.setGameSession(session);

        const auto* handler = session->editTextProtocolMessageHandler.get();
        const auto note = [this](const QString& kind, int id, const std::string& text) {
            sent.push_back(kind.toStdString() + ' ' + std::to_string(id) + ' ' + text);
        };
        QObject::connect(handler, &TEditTextProtocolMessageHandler::sendEditText,
                         [note](const auto& message) { note("text", message.text_id(), message.text()); });
        QObject::connect(handler, &TEditTextProtocolMessageHandler::sendEditList, [note](const auto& message) {
            note("list", message.list_id() * 10 + message.list_type(), message.text());
        });
        QObject::connect(handler, &TEditTextProtocolMessageHandler::sendEditGuildMessage,
                         [note](const auto& message) { note("guild", 0, message.text()); });
    }

    void requestText(EObject object, const char* text, const char* author = "", const char* date = "")
    {
        GameserverMessageEditText message;
        message.set_text_id(7);
        message.mutable_object()->set_type_id(object);
        message.set_max_length(20);
        message.set_text(text);
        message.set_author(author);
        message.set_date(date);
        session->editTextProtocolMessageHandler->handleEditTextMessage(message);
    }

    QString shown(const char* property) { return dialog.modelData()->property(property).toString(); }

    /// Types at the start of the text and presses "ok".
    void answer(const char* typed)
    {
        window.type(typed);
        window.press(Qt::Key_Tab);
        window.press(Qt::Key_Return);
    }

    TNames sent;
    std::shared_ptr<TTestSession> session = std::make_shared<TTestSession>();
    TEditTextController dialog{view.engine(), window.root()};
};

}

TEST_F(EditText, SaysWhatCanBeDoneWithAnObject)
{
    const struct {
        EObject object;
        const char *text, *author, *date;
        bool isEditable;
        const char *caption, *description;
        bool isPhishing;
    } cases[] = {
        {Book, "", "", "", true, "Edit Text", "Nothing is written here yet.\nWrite what you like.", false},
        {Book, "x", "Eve %2", "today", true, "Edit Text", "In the hand of Eve %2, dated today:\nWrite what you like.",
         false},
        {Sign, "", "", "", true, "Edit Text", "Nothing is written here yet.\nWrite what you like.", false},
        {Sign, "x", "Eve", "", false, "Show Text", "In the hand of Eve:", false},
        {Letter, "x", "Eve", "", false, "Show Text", "In the hand of Eve:", true},
        {Letter, "x", "", "", false, "Show Text", "Unsigned, it says:", false},
        {Stone, "", "", "", false, "Show Text", "Nothing is written here, and it takes no ink.", false},
    };
    for (const auto& c : cases) {
        requestText(c.object, c.text, c.author, c.date);
        EXPECT_EQ(dialog.modelData()->property("textIsEditable"), c.isEditable) << c.object << c.text;
        EXPECT_EQ(shown("dialogCaption"), c.caption);
        EXPECT_EQ(shown("editDescription"), c.description);
        EXPECT_EQ(dialog.modelData()->property("showPhishingWarning"), c.isPhishing) << c.object << c.author;
        EXPECT_EQ(dialog.modelData()->property("look").value<qmlcomponents::TObjectLook>().typeId, c.object);
    }
}

TEST_F(EditText, SendsTheAnswerThatTheRequestWants)
{
    requestText(Book, "old");
    answer("A much too long text");
    GameserverMessageEditList list;
    list.set_list_id(3);
    list.set_list_type(2);
    list.set_text("Eve");
    session->editTextProtocolMessageHandler->handleEditListMessage(list);
    window.type("J");
    window.press(Qt::Key_Return);
    answer("");
    GameserverMessageEditGuildMessage guild;
    guild.set_text("!");
    session->editTextProtocolMessageHandler->handleEditGuildMessageMessage(guild);
    answer("Hi");
    EXPECT_EQ(sent, TNames({"text 7 A much too long told", "list 32 J\nEve", "guild 0 Hi!"}));

    requestText(Book, "old");
    window.press(Qt::Key_Escape);
    dialog.showReadOnlyText("Notes", "The client's own text");
    answer("x");
    EXPECT_EQ(sent.size(), 3u);
    EXPECT_FALSE(dialog.isShown());

    list.set_list_type(4);
    EXPECT_THROW(session->editTextProtocolMessageHandler->handleEditListMessage(list), std::invalid_argument);
    EXPECT_FALSE(dialog.isShown());
}

TEST_F(EditText, KeepsWhatIsWrittenWhenItWasAskedForTwice)
{
    GameserverMessageEditList guests;
    guests.set_text("Eve");
    GameserverMessageEditGuildMessage guild;
    guild.set_text("!");
    auto& handler = *session->editTextProtocolMessageHandler;
    const std::function<void()> requests[] = {[&] { requestText(Book, ""); },
                                              [&] { handler.handleEditListMessage(guests); },
                                              [&] { handler.handleEditGuildMessageMessage(guild); }};
    for (const auto& request : requests) {
        request();
        window.type("New ");
        request();
        answer("words ");
    }
    EXPECT_EQ(sent, TNames({"text 7 New words ", "list 0 New words Eve", "guild 0 New words !"}));

    requestText(Book, "");
    window.type("lost");
    requestText(Book, "another book");
    EXPECT_EQ(shown("editText"), "another book");
}

TEST_F(EditText, LeavesTheSession)
{
    requestText(Book, "old");
    dialog.setGameSession(nullptr);
    EXPECT_FALSE(dialog.isShown());
    requestText(Book, "old");
    EXPECT_FALSE(dialog.isShown());
}

TEST_F(EditText, ComesBackWithWhatTheServerRefuses)
{
    requestText(Book, "old");
    answer("Very ");
    ASSERT_FALSE(dialog.isShown());
    emit session->somethingRefused("It is not there.");
    ASSERT_TRUE(dialog.isShown());
    EXPECT_EQ(shown("editText"), "Very old");
    window.press(Qt::Key_Tab);
    window.press(Qt::Key_Return);
    EXPECT_EQ(sent, TNames({"text 7 Very old", "text 7 Very old"}));

    requestText(Book, "old");
    window.press(Qt::Key_Escape);
    emit session->somethingRefused("Not so fast.");
    EXPECT_FALSE(dialog.isShown()) << "that is about something else";

    using namespace input;
    const std::pair<std::shared_ptr<IGameAction>, bool> meanwhile[] = {
        {makeGameAction<TGameActionSetStatusLine>("Eve has logged in."), true},
        {makeGameAction<TGameActionTakeAutomaticScreenshot>(int(shared::EScreenshotEvent::LevelUp)), true},
        {makeGameAction<TGameActionCreature>(EGameActionType::HoverCreature, 1), true},
        {makeGameAction<TGameActionCreature>(EGameActionType::AttackCreature, 1), false},
        {makeGameAction<TGameActionPlayerMovementIntent>(nullptr), false},
        {makeGameAction<TGameActionSendChatMessageToNpc>("hi", "Eve", 8), false},
    };
    for (const auto& [action, isAboutText] : meanwhile) {
        requestText(Book, "old");
        answer("Very ");
        dialog.handleGameAction(action);
        emit session->somethingRefused("You can't do that.");
        EXPECT_EQ(dialog.isShown(), isAboutText) << action->getType();
        dialog.close();
    }
}
