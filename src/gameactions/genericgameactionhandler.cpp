#include "gameactions/genericgameactionhandler.h"

#include "config/clientoptions.h"
#include "container/containerstorage.h"
#include "gameactions/objectmessages.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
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

namespace {

/// No stack holds more.
constexpr quint8 WholeStack = 255;

void toggle(config::TClientOptions& options, EClientOption option)
{
    options.setBoolOption(option, !options.getBoolOption(option));
}

}

TGenericGameActionHandler::TGenericGameActionHandler(std::shared_ptr<const container::TContainerStorage> containers,
                                                     std::shared_ptr<config::TClientOptions> options,
                                                     cyclopedia::TAnalyserStorages analysers)
    : containers(std::move(containers)), options(std::move(options)), analysers(std::move(analysers))
{
}

void TGenericGameActionHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using THandler = TGenericGameActionHandler;
    send(this, queue, &THandler::sendLook, &THandler::sendUseObject, &THandler::sendToggleWrapState,
         &THandler::sendTurnObject, &THandler::sendBrowseField, &THandler::sendTeleport, &THandler::sendQuitGame,
         &THandler::sendThankYou, &THandler::sendRequestResourceBalance);
}

void TGenericGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    using THandler = TGenericGameActionHandler;
    using namespace EGameActionType;
    const auto use = [&](const payload::TObject& object) { useObject(object, pGameAction->getType()); };
    // clang-format off
    act(pGameAction, this
        , on(SmartClick, [this](const payload::TWrappedAction& click) { publishGameAction(click.action); })
        , on(Look, &THandler::look)
        , on(Use, use)
        , on(Open, use)
        , on(OpenInNewWindow, use)
        , on(Wrap, &THandler::toggleWrapped)
        , on(Unwrap, &THandler::toggleWrapped)
        , on(Rotate, &THandler::rotate)
        , on(BrowseField, &THandler::browseField)
        , on(MoveUp, &THandler::moveUp)
        , on(TeleportToCoordinate, &THandler::teleport)
        , on(QuitGame, [this] { emit sendQuitGame({}); })
        , on(ChangeCharacter, &THandler::showCharacterSelectionDialog)
        , on(ThankYou, &THandler::thank)
        , on(RequestResourceBalance, &THandler::requestResourceBalance)
        , on(ResetHuntingSession, [this] { analysers.reset(); })
        , on(ToggleCreatureHudsVisible, &THandler::toggleCreatureHuds)
        , on(ToggleDailyRemainingTournamentPlaytimeIndicator, &THandler::togglePlaytimeIndicator)
    );
    // clang-format on
}

// Objects and fields

void TGenericGameActionHandler::look(const payload::TObject& object)
{
    emit sendLook(messageAbout<GameclientMessageLook>(object));
}

void TGenericGameActionHandler::toggleWrapped(const payload::TObject& object)
{
    emit sendToggleWrapState(messageAbout<GameclientMessageToggleWrapState>(object));
}

void TGenericGameActionHandler::rotate(const payload::TObject& object)
{
    emit sendTurnObject(messageAbout<GameclientMessageTurnObject>(object));
}

void TGenericGameActionHandler::useObject(const payload::TObject& object, int actionType)
{
    auto message = messageAbout<GameclientMessageUseObject>(object);
    if (actionType == EGameActionType::Open)
        message.set_container_index(message.position().container().container_id());
    else if (actionType == EGameActionType::OpenInNewWindow)
        message.set_container_index(containers->findFreeContainerID());
    emit sendUseObject(message);
}

void TGenericGameActionHandler::browseField(const payload::TLocation& place)
{
    const auto* field = coordinateOf(*place.locationContext);
    if (!field)
        return;
    GameclientMessageBrowseField message;
    protocol::toProtobuf(*field, message.mutable_position());
    emit sendBrowseField(message);
}

void TGenericGameActionHandler::moveUp(const payload::TObject& moved)
{
    using TSlot = TLocationContainerWithSlotGameActionContext;
    const auto& [location, object] = moved;
    const auto parent =
        std::make_shared<TSlot>(dynamic_cast<const TSlot&>(*location).containerId, TSlot::ParentContainer);
    emit publishGameAction(makeGameAction<TGameActionMoveObject>(location, object, WholeStack, parent));
}

void TGenericGameActionHandler::teleport(const payload::TCoordinate& target)
{
    GameclientMessageTeleport message;
    protocol::toProtobuf(target.coordinate, message.mutable_position());
    emit sendTeleport(message);
}

// Thanks and balances

void TGenericGameActionHandler::thank(const payload::TStatement& statement)
{
    GameclientMessageThankYou message;
    message.set_value(quint32(statement.statementId));
    emit sendThankYou(message);

    const QColor color = chat::textOverlayColorForMessageMode(chat::EChatmessageMode::Status);
    for (const int place : {EGameActionType::AddServerLogMessage, EGameActionType::AddBeneathMiddleMessage})
        emit publishGameAction(
            makeGameAction<TGameActionAddTextMessage>(place, qtTrId("thank_you_for_your_feedback"), color));
}

void TGenericGameActionHandler::requestResourceBalance(const payload::TResource& resource)
{
    GameclientMessageRequestResourceBalance message;
    message.set_resource_type(protocol::ResourceTypes.toProtocol(resource.resourceType));
    emit sendRequestResourceBalance(message);
}

// The display

void TGenericGameActionHandler::togglePlaytimeIndicator()
{
    toggle(*options, EClientOption::ShowDailyRemainingTournamentPlaytimeIndicator);
}

/// Goes round: everybody's names and bars, the others' only, the player's only, nobody's. A group whose parts are all
/// switched off is left out.
void TGenericGameActionHandler::toggleCreatureHuds()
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
