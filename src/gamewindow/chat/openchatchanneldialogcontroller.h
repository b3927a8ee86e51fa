#pragma once

#include "chat/chatchannelidentifier.h"
#include "gamewindow/dialogcontrollerbase.h"

namespace velmo::gamewindow {

/// Lets the player choose a channel to open, or name a character to talk to.
class TOpenChatChannelDialogController : public TDialogControllerBase {
    Q_OBJECT

public:
    using TDialogControllerBase::TDialogControllerBase;

    /// An open dialog takes the new list.
    void showChannels(const chat::TChatChannelIdentifierList& offered);
    void ensureItemCreated() override { createItems("qrc:/qml/OpenChatChannelDialog.qml"); }

public slots:
    void onCancelClicked() { close(); }
    void onOpenChannelFromList(int index);
    void onOpenPrivateChannelTo(const QString& name);

signals:
    void requestOpenChanel(velmo::chat::TChatChannelIdentifierPointer identifier);

private:
    void open(chat::TChatChannelIdentifierPointer identifier);

    chat::TChatChannelIdentifierList channels;
};

}
