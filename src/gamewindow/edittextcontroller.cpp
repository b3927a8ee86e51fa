#include "gamewindow/edittextcontroller.h"

#include "appearances/objectappearanceinstance.h"
#include "appearances/specialappearances.h"
#include "game/igamesession.h"
#include "shared/guardedcall.h"
#include "velmoprotobuf/protocol/clientchat.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"

#include <limits>
#include <QQmlEngine>
#include <utility>

namespace velmo::gamewindow {

using appearances::TAppearanceType;
using game::TEditTextProtocolMessageHandler;

namespace {

constexpr int GuildMessageLength = 255;
constexpr int ListLength = 1999;

QString descriptionOf(const QString& text, bool isEditable, const QString& author, const QString& date)
{
    QString description;
    if (text.isEmpty())
        description = isEditable ? qtTrId("edit_text_writable") : qtTrId("edit_text_unwritable");
    else if (author.isEmpty())
        description = qtTrId("edit_text_no_author");
    else if (date.isEmpty())
        description = qtTrId("edit_text_name_only").arg(author);
    else
        description = qtTrId("edit_text_name_plus_date").arg(author, date);

    return isEditable ? description + '\n' + qtTrId("edit_text_enter_new_text") : description;
}

}

void TEditTextUIData::set(const QString& caption, const QString& text, const QString& description, int maximumLength,
                          bool isEditable)
{
    dialogCaption = caption;
    editText = text;
    editDescription = description;
    maximumEditTextLength = maximumLength;
    textIsEditable = isEditable;
    appearanceInstance = nullptr;
    showPhishingWarning = false;
    showRecentlyTradedWarning = false;
}

TEditTextController::TEditTextController(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent)
    : TSessionDialog(qmlEngine, parentItem, parent)
{
    QQmlEngine::setObjectOwnership(&uiData, QQmlEngine::CppOwnership);
}

TEditTextController::~TEditTextController()
{
    // The document reads the data of this object.
    TEditTextController::destroyItems();
}

void TEditTextController::onGameSessionChanged()
{
    if (!gameSession)
        return;
    using T = TEditTextController;
    using THandler = TEditTextProtocolMessageHandler;
    const auto handler = gameSession->getEditTextProtocolMessageHandler();
    follow(handler, &THandler::requestEditTextDialog, this, &T::showEditTextDialog);
    follow(handler, &THandler::requestEditListDialog, this, &T::showEditListDialog);
    follow(handler, &THandler::requestEditGuildMessageDialog, this, &T::showEditGuildMessageDialog);
}

void TEditTextController::ensureItemCreated()
{
    createItems("qrc:/qml/EditTextDialog.qml");
}

void TEditTextController::open(const std::optional<TRequest>& newRequest)
{
    // Who heard that the last dialog closed may have opened another one.
    destroyItems();
    request = newRequest;
    ensureItemCreated();
    show();
}

void TEditTextController::showEditGuildMessageDialog(const QString& Text)
{
    if (!closeAndSurvive())
        return;
    uiData.set(qtTrId("edit_text_caption"), Text, {}, GuildMessageLength, true);
    open(TRequest{EEditKind::GuildMessage});
}

void TEditTextController::showEditListDialog(game::TEditIdentifier EditIdentifier, const QString& Text,
                                             game::EEditListType EditListType)
{
    if (!closeAndSurvive())
        return;
    uiData.set(qtTrId("edit_text_edit_list"), Text, qtTrId("edit_text_one_per_line"), ListLength, true);
    open(TRequest{EEditKind::List, EditIdentifier, EditListType});
}

void TEditTextController::showReadOnlyText(const QString& DialogCaption, const QString& Text)
{
    if (!closeAndSurvive())
        return;
    uiData.set(DialogCaption, Text, {}, Text.length(), false);
    open(std::nullopt);
}

void TEditTextController::showEditTextDialog(
    game::TEditIdentifier EditIdentifier, const QString& Text, size_t MaximumTextLength,
    const std::shared_ptr<appearances::TObjectAppearanceInstance>& pAppearanceInstance, const QString& TextAuthor,
    bool RecentlyTraded, const QString& TextDate)
{
    if (!closeAndSurvive())
        return;
    const TAppearanceType& type = pAppearanceInstance->getAppearanceType();
    const bool isEditable = type.write || (type.writeOnce && Text.isEmpty());
    uiData.set(isEditable ? qtTrId("edit_text_caption") : qtTrId("edit_text_show_text"), Text,
               descriptionOf(Text, isEditable, TextAuthor, TextDate),
               int(std::min<size_t>(MaximumTextLength, std::numeric_limits<int>::max())), isEditable);
    uiData.appearanceInstance = pAppearanceInstance;
    uiData.showPhishingWarning =
        type.id == appearances::specialMeaningAppearanceIds.stampedLetter && !TextAuthor.isEmpty();
    uiData.showRecentlyTradedWarning = RecentlyTraded;
    open(TRequest{EEditKind::Text, EditIdentifier});
}

void TEditTextController::submitNewText(const QString& NewText)
{
    shared::callGuarded(this, [&] {
        // Closing can already begin the next request.
        const auto answered = std::exchange(request, std::nullopt);
        const auto session = gameSession;
        abortEditing();
        // Also a text that can't be edited.
        if (session && answered)
            send(*session->getEditTextProtocolMessageHandler(), *answered, NewText);
    });
}

void TEditTextController::abortEditing()
{
    uiData.appearanceInstance = nullptr;
    close();
}

void TEditTextController::send(TEditTextProtocolMessageHandler& handler, const TRequest& answered, const QString& text)
{
    switch (answered.kind) {
    case EEditKind::Text: {
        protobuf::protocol::GameclientMessageEditText message;
        message.set_text_id(answered.identifier);
        message.set_text(text.toStdString());
        emit handler.sendEditText(message);
        break;
    }
    case EEditKind::List:
        handler.submitEditList(answered.identifier, text, answered.listType);
        break;
    case EEditKind::GuildMessage: {
        protobuf::protocol::GameclientMessageEditGuildMessage message;
        message.set_text(text.toStdString());
        emit handler.sendEditGuildMessage(message);
        break;
    }
    }
}

}
