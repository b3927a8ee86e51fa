#include "game/servermodaldialogprotocolmessagehandler.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"

#include <gtest/gtest.h>

using namespace velmo::game;

TEST(ServerModalDialog, ComesAsTheServerMadeIt)
{
    velmo::protobuf::protocol::GameserverMessageShowModalDialog message;
    message.set_dialog_id(5);
    message.set_title("Ferry");
    message.set_text("Where to?");
    for (const quint32 identifier : {11, 10}) {
        message.add_buttons()->set_value(identifier);
        message.mutable_buttons()->rbegin()->set_label("Button " + std::to_string(identifier));
    }
    message.set_default_enter_button(0);
    message.set_default_escape_button(7);
    message.set_flag(true);

    TServerModalDialogProtocolMessageHandler handler;
    TServerModalDialogData dialog;
    QObject::connect(&handler, &TServerModalDialogProtocolMessageHandler::openModalDialog,
                     [&](const TServerModalDialogData& requested) { dialog = requested; });
    handler.handleShowModalDialogMessage(message);

    EXPECT_EQ(dialog.dialogIdentifier, 5u);
    EXPECT_EQ(dialog.title, "Ferry");
    EXPECT_EQ(dialog.text, "Where to?");
    const std::vector<TServerModalDialogData::TEntry> buttons = {{11, "Button 11"}, {10, "Button 10"}};
    EXPECT_EQ(dialog.buttons, buttons);
    EXPECT_TRUE(dialog.selections.empty());
    EXPECT_EQ(dialog.defaultEnterButtonIndex, 0u);
    EXPECT_EQ(dialog.defaultEscapeButtonIndex, 7u);
    EXPECT_TRUE(dialog.hasPriority);
}
