#pragma once

#include "chat/chatchannelidentifier.h"
#include "gamewindow/dialogcontrollerbase.h"
#include "shared/awaitedanswers.h"

namespace velmo::gamewindow {

/// Lets the player choose one of the channels that the server offers, or name a character to talk to. It opens before
/// the server has answered: what a player types meanwhile would be said aloud.
class TOpenChatChannelDialogController : public TDialogControllerBase {
    Q_OBJECT

public:
    using TDialogControllerBase::TDialogControllerBase;

    /// The player has asked for the list.
    void awaitChannels();
    void showChannels(const chat::TChatChannelIdentifierList& offered);
    void close() override;
    void ensureItemCreated() override { createItems("qrc:/qml/OpenChatChannelDialog.qml"); }

public slots:
    void onCancelClicked() { close(); }
    void onOpenChannelFromList(int index);
    void onOpenPrivateChannelTo(const QString& name);

signals:
    void requestOpenChanel(velmo::chat::TChatChannelIdentifierPointer identifier);

private:
    void open(chat::TChatChannelIdentifierPointer identifier);
    void showLoadingText();

    chat::TChatChannelIdentifierList channels;
    shared::TAwaitedAnswers<> answers{[this] { showLoadingText(); }};
};

}
