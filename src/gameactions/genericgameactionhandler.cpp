#include "gameactions/genericgameactionhandler.h"

#include "config/clientoptions.h"
#include "container/containerstorage.h"
#include "gameactions/objectmessages.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "network/messageconnections.h"
#include "protocol/coordinates.h"
#include "shared/chatmessagemode.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/clientmovement.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/store.pb.h"

namespace velmo::input {

using namespace protobuf::protocol;
using config::EClientOption;
using THandler = TGenericGameActionHandler;

namespace {

/// More than any stack holds.
constexpr quint8 WholeStack = 255;

const payload::TObject& objectOf(const IGameAction& action)
{
    return dynamic_cast<const payload::TObject&>(action);
}

void toggle(config::TClientOptions& options, EClientOption option)
{
    options.setBoolOption(option, !options.getBoolOption(option));
}

}

THandler::TGenericGameActionHandler(std::shared_ptr<const container::TContainerStorage> containers,
                                    std::shared_ptr<config::TClientOptions> options)
    : containers(std::move(containers)), options(std::move(options))
{
}

void THandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &THandler::sendLook, &THandler::sendUseObject, &THandler::sendToggleWrapState,
         &THandler::sendTurnObject, &THandler::sendBrowseField, &THandler::sendTeleport, &THandler::sendQuitGame,
         &THandler::sendThankYou, &THandler::sendRequestResourceBalance);
}

void THandler::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    if (!pGameAction)
        return;
    const IGameAction& action = *pGameAction;
    switch (action.getType()) {
    case EGameActionType::SmartClick:
        return publishGameAction(dynamic_cast<const TGameActionSmartClick&>(action).action);
    case EGameActionType::Look:
        return sendLook(messageAbout<GameclientMessageLook>(objectOf(action)));
    case EGameActionType::Use:
    case EGameActionType::Open:
    case EGameActionType::OpenInNewWindow:
        return handleUseAction(action);
    case EGameActionType::Wrap:
    case EGameActionType::Unwrap:
        return sendToggleWrapState(messageAbout<GameclientMessageToggleWrapState>(objectOf(action)));
    case EGameActionType::Rotate:
        return sendTurnObject(messageAbout<GameclientMessageTurnObject>(objectOf(action)));
    case EGameActionType::BrowseField:
        return handleBrowseFieldAction(action);
    case EGameActionType::MoveUp:
        return handleMoveUpAction(action);
    case EGameActionType::TeleportToCoordinate:
        return handleTeleportToCoordinateAction(action);
    case EGameActionType::QuitGame:
        return sendQuitGame({});
    case EGameActionType::ChangeCharacter:
        return showCharacterSelectionDialog();
    case EGameActionType::ThankYou:
        return handleThankYouAction(action);
    case EGameActionType::RequestResourceBalance:
        return handleRequestResourceBalanceAction(action);
    case EGameActionType::ToggleFullscreen:
        return handleToggleFullscreenAction();
    case EGameActionType::ToggleCreatureHudsVisible:
        return handleToggleCreatureHudsVisibleGameAction();
    case EGameActionType::ToggleDailyRemainingTournamentPlaytimeIndicator:
        return toggle(*options, EClientOption::ShowDailyRemainingTournamentPlaytimeIndicator);
    }
}

// Objects and fields

void THandler::handleUseAction(const IGameAction& action)
{
    auto message = messageAbout<GameclientMessageUseObject>(objectOf(action));
    if (action.getType() == EGameActionType::Open)
        message.set_container_index(message.position().container().container_id());
    else if (action.getType() == EGameActionType::OpenInNewWindow)
        message.set_container_index(containers->findFreeContainerID());
    emit sendUseObject(message);
}

void THandler::handleBrowseFieldAction(const IGameAction& action)
{
    const auto* field = coordinateOf(*dynamic_cast<const TGameActionBrowseField&>(action).locationContext);
    if (!field)
        return;
    GameclientMessageBrowseField message;
    protocol::toProtobuf(*field, message.mutable_position());
    emit sendBrowseField(message);
}

void THandler::handleMoveUpAction(const IGameAction& action)
{
    using TSlot = TLocationContainerWithSlotGameActionContext;
    const auto& [location, object] = objectOf(action);
    const auto parent =
        std::make_shared<TSlot>(dynamic_cast<const TSlot&>(*location).containerId, TSlot::ParentContainer);
    emit publishGameAction(makeGameAction<TGameActionMoveObject>(location, object, WholeStack, parent));
}

void THandler::handleTeleportToCoordinateAction(const IGameAction& action)
{
    GameclientMessageTeleport message;
    protocol::toProtobuf(dynamic_cast<const TGameActionTeleportToCoordinate&>(action).coordinate,
                         message.mutable_position());
    emit sendTeleport(message);
}

// The server

void THandler::handleThankYouAction(const IGameAction& action)
{
    GameclientMessageThankYou message;
    message.set_value(quint32(dynamic_cast<const TGameActionThankYou&>(action).statementId));
    emit sendThankYou(message);

    const QColor color = chat::textOverlayColorForMessageMode(chat::EChatmessageMode::Status);
    for (const int place : {EGameActionType::AddServerLogMessage, EGameActionType::AddBeneathMiddleMessage})
        emit publishGameAction(
            makeGameAction<TGameActionAddTextMessage>(place, qtTrId("thank_you_for_your_feedback"), color));
}

void THandler::handleRequestResourceBalanceAction(const IGameAction& action)
{
    GameclientMessageRequestResourceBalance message;
    message.set_resource_type(protocol::ResourceTypes.toProtocol(
        dynamic_cast<const TGameActionRequestResourceBalance&>(action).resourceType));
    emit sendRequestResourceBalance(message);
}

// The display

void THandler::handleToggleFullscreenAction()
{
    auto window = options->clientWindowOptions();
    window.isBorderless = !window.isBorderless;
    options->setClientWindowOptions(window);
}

/// Goes round: everybody's names and bars, the others' only, the player's only, nobody's. A group whose parts are all
/// switched off is left out.
void THandler::handleToggleCreatureHudsVisibleGameAction()
{
    using enum EClientOption;
    const auto isAnyOn = [this](std::initializer_list<EClientOption> parts) {
        return std::ranges::any_of(parts, [this](EClientOption part) { return options->getBoolOption(part); });
    };
    const bool playerShowsAnything = isAnyOn({PlayerShowName, PlayerShowHealth, PlayerShowMana, PlayerShowMarks});
    const bool othersShowAnything =
        isAnyOn({CreatureShowName, CreatureShowHealth, CreatureShowMarks, CreatureShowNpcIcon});

    if (playerShowsAnything)
        toggle(*options, PlayerHudEnabled);
    if (othersShowAnything && (!playerShowsAnything || options->getBoolOption(PlayerHudEnabled)))
        toggle(*options, CreatureHudEnabled);
}

}
