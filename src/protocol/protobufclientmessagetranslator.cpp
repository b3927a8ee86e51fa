#include "protocol/protobufclientmessagetranslator.h"

#include "protocol/clientmessagewriters.h"
#include "protocol/coordinates.h"
#include "shared/crypto/rsahelper.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "velmoprotobuf/protocol/messagetypes.h"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

enum EMessageType {
#define VELMO_TYPE(Name, number) Name = number,
    VELMO_GAMECLIENT_MESSAGES(VELMO_TYPE)
#undef VELMO_TYPE
};

// clang-format off
// A message with several extensions is written as the first of these.
constexpr EMessageType TypesInOrder[] = {
    Login, SecondaryLogin, QuitGame, ConnectionPingBack, PingBack, Ping, TrackBestiaryRace, GoNorth, GoEast,
    GoSouth, GoWest, Stop, Cancel, GoNorthEast, GoSouthEast, GoSouthWest, GoNorthWest, GoPath, RotateNorth,
    RotateEast, RotateSouth, RotateWest, EnterWorld, ClaimTournamentReward, TournamentInformation,
    SubscribeToUpdates, TournamentLeaderboard, EquipObject, MoveObject, ToggleWrapState, TurnObject, UseObject,
    UseTwoObjects, UseOnCreature, Look, LookAtCreature, InspectPlayer, InspectObject, BlessingsDialog,
    MarketStatistics, CloseContainer, UpContainer, SeekInContainer, SetTactics, BrowseField, Talk, MarketLeave,
    MarketBrowse, MarketCancel, MarketAccept, MarketCreate, CloseNPCTrade, LookNPCTrade, BuyObject, SellObject,
    AcceptTrade, RejectTrade, TradeObject, LookTrade, FriendSystemAction, Attack, Follow, GetChannels, GuildMessage,
    JoinChannel, OpenChannel, PrivateChannel, CloseNPCChannel, LeaveChannel, InviteToChannel, ExcludeFromChannel,
    Mount, GetOutfit, SetOutfit, SetHirelingName, InviteToParty, JoinParty, RevokeInvitation, PassLeadership,
    ShareExperience, LeaveParty, JoinAggression, AddBuddy, RemoveBuddy, EditBuddy, BuddyGroup, MarkGameNewsAsRead,
    OpenMonsterCyclopedia, OpenMonsterCyclopediaMonsters, OpenMonsterCyclopediaRace, MonsterBonusEffectAction,
    OpenCyclopediaCharacterInfo, GetQuestLog, GetQuestLine, AnswerModalDialog, RuleViolationReport, ThankYou,
    EditText, EditList, EditGuildMessage, RequestStoreCategories, RequestStoreOffers, BuyStoreOffer,
    OpenTransactionHistory, GetTransactionDetails, GetTransactionHistory, Greet, TransferCurrency, BugReport,
    StoreEvent, ApplyImbuement, ApplyClearingCharm, CloseImbuingDialog, PreyAction, RequestResourceBalance,
    GetOfferDescription, GetObjectInfo, Teleport, OpenRewardWall, DailyRewardHistory, CollectDailyReward,
    TrackQuestflags, QuickLoot, QuickLootBlackWhitelist, LootContainer, UpdateExivaOptions, StashAction,
    CyclopediaMapAction, TournamentTicketAction, OpenDepotSearch, CloseDepotSearch, DepotSearchType,
    OpenParentContainer, DepotSearchRetrieve, CyclopediaHouseAction, PartyHuntAnalyser, PreyHuntingTaskAction,
    Highscores, TeamFinderAssembleTeam, TeamFinderJoinTeam, CharacterTradeConfigurationAction,
};
// clang-format on

using TWritersInOrder = std::vector<TClientMessageWriter>;

TWritersInOrder gatherWriters()
{
    TWritersInOrder writers;
    for (const TClientMessageWriters& subject :
         {chatMessageWriters(), connectionMessageWriters(), containerMessageWriters(), creatureMessageWriters(),
          cyclopediaMessageWriters(), dialogMessageWriters(), marketMessageWriters(), movementMessageWriters(),
          objectMessageWriters(), playerMessageWriters(), preyMessageWriters(), socialMessageWriters(),
          storeMessageWriters(), tournamentMessageWriters(), tradeMessageWriters()})
        writers.insert(writers.end(), subject.begin(), subject.end());
    std::sort(writers.begin(), writers.end(), [](const auto& left, const auto& right) {
        const auto rank = [](int type) {
            return std::find(std::begin(TypesInOrder), std::end(TypesInOrder), type) - std::begin(TypesInOrder);
        };
        return rank(left.type) < rank(right.type);
    });
    return writers;
}

}

TProtobufClientMessageTranslator::TProtobufClientMessageTranslator(
    std::shared_ptr<TProtocolWriter> protocolWriter, std::shared_ptr<shared::TRsaHelper> rsaHelper,
    std::shared_ptr<TProtobufObjectPositionHelper> positionHelper)
    : writer(std::move(protocolWriter)), rsaHelper(std::move(rsaHelper)), positionHelper(std::move(positionHelper))
{
}

void TProtobufClientMessageTranslator::translateMessage(const GameclientMessage& message)
{
    static const TWritersInOrder writers = gatherWriters();

    writeUInt8(quint8(message.type()));
    const bool isWritten = std::any_of(writers.begin(), writers.end(), [&](const TClientMessageWriter& writer) {
        return writer.writeIfPresent(*this, message);
    });
    if (!isWritten)
        qWarning("TProtobufClientMessageTranslator: received GameClientMessage with no or unexpected extension. Did "
                 "you forget to implement a translator?");
}

void TProtobufClientMessageTranslator::writeString(const std::string& text)
{
    writer->ioDeviceWriter()->writeString(QString::fromStdString(text));
}

void TProtobufClientMessageTranslator::writePosition(const Coordinate& position)
{
    writer->writePosition(fromProtobuf(position));
}

void TProtobufClientMessageTranslator::writePosition(const ObjectPosition& position)
{
    writer->writePosition(positionHelper->toCoordinate(position));
}

void TProtobufClientMessageTranslator::writeObjectIdentifier(const ObjectIdentifier& object)
{
    writeUInt16(quint16(object.type_id()));
    writeUInt8(quint8(object.data()));
}

void TProtobufClientMessageTranslator::writeObject(const ObjectPosition& position, const ObjectIdentifier& object)
{
    writePosition(position);
    writeUInt16(quint16(object.type_id()));
    writeUInt8(objectStackByte(position, object));
}

void TProtobufClientMessageTranslator::writeEnciphered(const QByteArray& bytes)
{
    // The result is as long as the key; what is longer would come out as garbage.
    const QByteArray block = rsaHelper->encrypt(bytes);
    if (bytes.size() > block.size())
        throw std::runtime_error("The login data is too long to be enciphered");
    writer->ioDeviceWriter()->writeBytes(block);
}

}
