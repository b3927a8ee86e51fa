#include "gamewindow/chat/openchatchanneldialogcontroller.h"

#include "gamewindow/loadingtext.h"

namespace velmo::gamewindow {

void TOpenChatChannelDialogController::awaitChannels()
{
    ensureItemCreated();
    answers.ask();
    show();
}

void TOpenChatChannelDialogController::showLoadingText()
{
    if (contentItem)
        contentItem->setProperty("loadingText", loadingText(answers));
}

void TOpenChatChannelDialogController::showChannels(const chat::TChatChannelIdentifierList& offered)
{
    answers.receive();
    if (!contentItem)
        return;
    channels = offered;
    QStringList names;
    for (const auto& channel : channels)
        names.append(channel->displayName());
    contentItem->setProperty("channelsModel", names);
}

void TOpenChatChannelDialogController::close()
{
    TDialogControllerBase::close();
    answers.forget();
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
