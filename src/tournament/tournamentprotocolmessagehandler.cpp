#include "tournament/tournamentprotocolmessagehandler.h"

#include "input/gameactions.h"
#include "network/messageconnections.h"
#include "protocol/enumconversions.h"
#include "shared/chatmessagemode.h"
#include "shared/resource.h"
#include "tournament/tournamentmessages.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"
#include "velmoprotobuf/protocol/store.pb.h"
#include "velmoprotobuf/protocol/tournaments.pb.h"

namespace velmo::tournament {

using namespace protobuf::protocol;

namespace {

enum ERequest { PageOfWorld, PageOfCharacter, OwnPage };
enum ETopic { OwnRank = 1, TopTen = 2 };

GameclientMessageTournamentLeaderboard pageRequest(ERequest request)
{
    GameclientMessageTournamentLeaderboard message;
    message.set_kind(request);
    message.set_page_size(TTournamentProtocolMessageHandler::EntriesPerPage);
    return message;
}

}

void TTournamentProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using T = TTournamentProtocolMessageHandler;
    receive(queue, this, &T::handleTournamentLeaderboardMessage, &T::handleTournamentInformationMessage,
            &T::handleMessageMessage, &T::handleResourceBalanceMessage);
}

void TTournamentProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using T = TTournamentProtocolMessageHandler;
    send(this, queue, &T::sendTournamentLeaderboard, &T::sendSubscribeToUpdates, &T::sendTournamentInformation,
         &T::sendTournamentTicketAction, &T::sendClaimTournamentReward);
}

// What the server tells

void TTournamentProtocolMessageHandler::handleTournamentInformationMessage(
    const GameserverMessageTournamentInformation& message)
{
    if (message.has_purchase_data()) {
        const TTournamentPurchaseData data = convertPurchaseData(message.purchase_data());
        information->setPurchaseData(data);
        emit publishGameAction(input::makeGameAction<input::TGameActionTournamentTicketPurchaseStateChanged>(
            int(data.ticketPurchaseState)));
    }
    if (message.has_phase_data())
        information->setPhaseData(convertPhaseData(message.phase_data()));
    if (message.has_configuration())
        information->setConfigurationData(convertConfiguration(message.configuration()));
    if (message.has_ticket_configuration())
        information->setTicketConfiguration(convertTicketConfiguration(message.ticket_configuration()));
    if (message.characters().has_regular_character())
        information->setRegularCharacter(convertCharacter(message.characters().regular_character()));
    if (message.characters().has_restricted_character())
        information->setRestrictedCharacter(convertCharacter(message.characters().restricted_character()));
}

void TTournamentProtocolMessageHandler::handleTournamentLeaderboardMessage(
    const GameserverMessageTournamentLeaderboard& message)
{
    enum ETarget { Page, SidebarWidget };

    const auto error = protocol::TournamentLeaderboardErrors.toClient<ELeaderboardError>(message.error());
    if (error != ELeaderboardError::None) {
        leaderboard->setError(error);
        return;
    }
    if (message.kind() == SidebarWidget) {
        widget->setEntries(convertLeaderboardEntries(message));
        return;
    }
    if (message.kind() != Page)
        return;

    TTournamentLeaderboardPage page = leaderboard->getPage();
    page.worlds.clear();
    for (const TournamentLeaderboardWorldInfo& world : message.worlds())
        page.worlds.push_back({QString::fromStdString(world.world_name()), QString::fromStdString(world.world_text())});
    if (!page.worlds.empty()) {
        page.selectedWorld = QString::fromStdString(message.selected_world());
        page.refreshSeconds = int(message.refresh_seconds());
        page.currentPage = int(message.selected_page());
        page.totalPages = int(message.page_count());
    }
    page.entries = convertLeaderboardEntries(message);
    page.selectedIndex = message.selected_index();
    leaderboard->setPage(std::move(page));
}

void TTournamentProtocolMessageHandler::handleMessageMessage(const GameserverMessageMessage& message)
{
    if (chat::convertProtobufChatMessageMode(message.mode()) == chat::EChatmessageMode::TournamentMessage)
        emit requestShowTournamentMessage(QString::fromStdString(message.text()));
}

void TTournamentProtocolMessageHandler::handleResourceBalanceMessage(const GameserverMessageResourceBalance& message)
{
    if (message.resource_type() == shared::EResource::TicketVouchers)
        information->setTicketVoucherBalance(quint32(message.amount()));
}

// What the player wants

void TTournamentProtocolMessageHandler::requestInformation()
{
    constexpr int Everything = 99;
    GameclientMessageTournamentInformation message;
    message.set_kind(Everything);
    emit sendTournamentInformation(message);
}

void TTournamentProtocolMessageHandler::requestLeaderboardPage(const QString& world, int page)
{
    auto message = pageRequest(PageOfWorld);
    message.set_world(world.toStdString());
    message.set_page(quint32(page));
    emit sendTournamentLeaderboard(message);
}

void TTournamentProtocolMessageHandler::searchLeaderboardCharacter(const QString& character, const QString& world)
{
    auto message = pageRequest(PageOfCharacter);
    message.set_world(world.toStdString());
    message.set_character_name(character.toStdString());
    emit sendTournamentLeaderboard(message);
}

void TTournamentProtocolMessageHandler::requestOwnLeaderboardPage()
{
    emit sendTournamentLeaderboard(pageRequest(OwnPage));
}

void TTournamentProtocolMessageHandler::subscribeOwnRankUpdates(bool on)
{
    subscribe(OwnRank, on);
}

void TTournamentProtocolMessageHandler::subscribeTopTenUpdates(bool on)
{
    subscribe(TopTen, on);
}

void TTournamentProtocolMessageHandler::subscribe(int topic, bool on)
{
    GameclientMessageSubscribeToUpdates message;
    message.set_subscribe(on);
    message.set_topic(topic);
    emit sendSubscribeToUpdates(message);
}

void TTournamentProtocolMessageHandler::sendTicketAction(ETicketAction action, const QString& region, int vocation,
                                                         const QString& startingLocation)
{
    GameclientMessageTournamentTicketAction message;
    message.set_action(int(action));
    message.set_first_text(region.toStdString());
    message.set_choice(protocol::convertVocationToProtobuf(vocation));
    message.set_second_text(startingLocation.toStdString());
    emit sendTournamentTicketAction(message);
}

void TTournamentProtocolMessageHandler::claimReward(quint8 rewardId)
{
    GameclientMessageClaimTournamentReward message;
    message.set_reward(rewardId);
    emit sendClaimTournamentReward(message);
}

}
