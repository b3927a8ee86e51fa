#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancesfile.h"
#include "dialogwindow.h"
#include "gamewindow/edittextcontroller.h"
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

TEST_F(EditText, ANewRequestReplacesTheShownOne)
{
    requestText(Book, "old");
    window.type("lost");
    requestText(Book, "old");
    answer("Very ");
    EXPECT_EQ(sent, TNames({"text 7 Very old"}));

    requestText(Letter, "Come home", "Eve");
    window.press(Qt::Key_Tab);
    window.press(Qt::Key_Return);
    EXPECT_EQ(sent.back(), "text 7 Come home") << "the server is told that it was read";
}

TEST_F(EditText, LeavesTheSession)
{
    requestText(Book, "old");
    dialog.setGameSession(nullptr);
    EXPECT_FALSE(dialog.isShown());
    requestText(Book, "old");
    EXPECT_FALSE(dialog.isShown());
}
