#include "gamewindow/chat/openchatchanneldialogcontroller.h"

namespace velmo::gamewindow {

void TOpenChatChannelDialogController::showChannels(const chat::TChatChannelIdentifierList& offered)
{
    channels = offered;
    QStringList names;
    for (const auto& channel : channels)
        names.append(channel->displayName());

    ensureItemCreated();
    contentItem->setProperty("channelsModel", names);
    show();
}

void TOpenChatChannelDialogController::onOpenChannelFromList(int index)
{
    if (index >= 0 && index < std::ssize(channels))
        open(channels[index]);
}

void TOpenChatChannelDialogController::onOpenPrivateChannelTo(const QString& name)
{
    open(std::make_shared<chat::TMessageToChatChannelIdentifier>(name));
}

void TOpenChatChannelDialogController::open(chat::TChatChannelIdentifierPointer identifier)
{
    closeAndAnswer([&] { emit requestOpenChanel(identifier); });
}

}
