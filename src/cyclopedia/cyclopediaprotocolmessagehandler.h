#pragma once

#include "cyclopedia/cyclopediatypes.h"
#include "network/messagequeuefwd.h"

#include <deque>
#include <memory>
#include <QObject>
#include <vector>

// clang-format off
namespace velmo::shared { class IClockService; }
namespace velmo::appearances { class TAppearanceInstanceFactory; }
namespace velmo::appearances { class TAppearancesManager; }
// clang-format on

namespace velmo::cyclopedia {

class TCharacterInfoStorage;
class TCyclopediaMapStaticDataStorage;
class TCyclopediaMapStorage;
class TDamageInputStorage;
class TGainWasteStorage;
class THousesStorage;
class THuntingSessionStorage;
class TImpactStorage;
class TItemPriceStorage;
class TItemTrackingStorage;
class TMonsterBonusEffectStorage;
class TMonsterRaceStorage;
class TPartyHuntStorage;

/// What the messages of encyclopedia and analysers fill, and what they need for it.
struct TCyclopediaStorages {
    std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory;
    std::shared_ptr<appearances::TAppearancesManager> appearancesManager;
    std::shared_ptr<shared::IClockService> clock;
    std::shared_ptr<TItemTrackingStorage> itemTracking;
    std::shared_ptr<TItemPriceStorage> itemPrices;
    std::shared_ptr<TGainWasteStorage> gainWaste;
    std::shared_ptr<TImpactStorage> impact;
    std::shared_ptr<TDamageInputStorage> damageInput;
    std::shared_ptr<THuntingSessionStorage> huntingSession;
    std::shared_ptr<TPartyHuntStorage> partyHunt;
    std::shared_ptr<TMonsterRaceStorage> monsterRaces;
    std::shared_ptr<TMonsterBonusEffectStorage> bonusEffects;
    std::shared_ptr<TCyclopediaMapStorage> map;
    std::shared_ptr<TCharacterInfoStorage> characterInfo;
    std::shared_ptr<THousesStorage> houses;
};

/// Carries the requests of the encyclopedia and the analysers to the server, and its answers to their storages. What
/// fills the storages stands in a file for each subject (creaturemessages.cpp, mapmessages.cpp, ...).
class TCyclopediaProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    explicit TCyclopediaProtocolMessageHandler(TCyclopediaStorages storages);
    ~TCyclopediaProtocolMessageHandler() override;

    /// It belongs to the client and outlives the session.
    void setCyclopediaMapStaticDataStorage(std::shared_ptr<TCyclopediaMapStaticDataStorage> storage);

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    void requestItemInspection(quint16 type);

    void requestMonsterClassifications();
    void requestMonstersOfClassification(const QString& classification);
    void requestMonstersByRaceIds(const std::vector<TMonsterRaceID>& races);
    void requestMonsterCyclopediaRace(TMonsterRaceID race);
    void requestUnlockBonusEffect(quint8 bonusEffect);
    void requestAssignBonusEffect(quint8 bonusEffect, TMonsterRaceID race);
    void requestUnassignBonusEffect(quint8 bonusEffect);

    void requestExploreSubArea(quint16 subArea);
    /// In gold.
    void requestAreaDonation(quint16 area, quint64 amount);

    /// The name, as far as it is known, tells the answer from one about somebody else.
    void requestCharacterInfo(quint32 character, ECharacterInfoDataType type, const QString& name = {});
    /// Pages count from 1. The page with the general statistics also needs to know the account, and asks for it.
    void requestCharacterInfoPage(quint32 character, ECharacterInfoDataType type, quint32 entriesPerPage, quint32 page);

    /// The name under which the tab lists the player's own houses, in any case of its letters, asks for these.
    void requestTownHouses(const QString& town);
    void requestHouseBid(THouseID house, quint64 limit);
    /// Points in time are seconds since 1970.
    void requestHouseMoveOut(THouseID house, quint32 time);
    void requestHouseTransfer(THouseID house, quint32 time, const QString& newOwner, quint64 price);
    void requestCancelHouseMoveOut(THouseID house);
    void requestCancelHouseTransfer(THouseID house);
    void requestAcceptHouseTransfer(THouseID house);
    void requestRejectHouseTransfer(THouseID house);

    /// Starts the party's hunt anew.
    void sendPartyHuntAnalyserActionZero();
    /// 0 for market prices, 1 for the leader's own, which are sent along.
    void requestPartyHuntLootType(int lootType);
    void sendPartyHuntItemPrices(const std::vector<quint16>& types);

    // Creatures and charms
    void handleMonsterCyclopediaMessage(const protobuf::protocol::GameserverMessageMonsterCyclopedia& message);
    void handleMonsterCyclopediaMonstersMessage(
        const protobuf::protocol::GameserverMessageMonsterCyclopediaMonsters& message);
    void handleMonsterCyclopediaRaceMessage(const protobuf::protocol::GameserverMessageMonsterCyclopediaRace& message);
    void handleMonsterCyclopediaNewDetailsMessage(
        const protobuf::protocol::GameserverMessageMonsterCyclopediaNewDetails& message);
    void handleMonsterCyclopediaBonusEffectsMessage(
        const protobuf::protocol::GameserverMessageMonsterCyclopediaBonusEffects& message);
    void handleResourceBalanceMessage(const protobuf::protocol::GameserverMessageResourceBalance& message);

    // Map and houses
    void handleCyclopediaMapMessage(const protobuf::protocol::GameserverMessageCyclopediaMapData& message);
    void handleCyclopediaStaticHouseDataMessage(
        const protobuf::protocol::GameserverMessageCyclopediaStaticHouseData& message);
    void handleCyclopediaCurrentHouseDataMessage(
        const protobuf::protocol::GameserverMessageCyclopediaCurrentHouseData& message);
    void handleCyclopediaHouseActionResulMessage(
        const protobuf::protocol::GameserverMessageCyclopediaHouseActionResult& message);
    void handleLoginSuccessMessage(const protobuf::protocol::GameserverMessageLoginSuccess& message);

    // The character
    void
    handleCyclopediaCharacterInfoMessage(const protobuf::protocol::GameserverMessageCyclopediaCharacterInfo& message);
    void handleDeadMessage(const protobuf::protocol::GameserverMessageDead& message);

    // The analysers
    void handleWorldEnteredMessage(const protobuf::protocol::GameserverMessageWorldEntered& message);
    void handleKillTrackingMessage(const protobuf::protocol::GameserverMessageKillTracking& message);
    void handleImpactTrackingMessage(const protobuf::protocol::GameserverMessageImpactTracking& message);
    void handleMarketStatisticsMessage(const protobuf::protocol::GameserverMessageMarketStatistics& message);
    void handleItemWastedMessage(const protobuf::protocol::GameserverMessageItemWasted& message);
    void handleItemLootedMessage(const protobuf::protocol::GameserverMessageItemLooted& message);
    void handlePartyHuntAnalyserMessage(const protobuf::protocol::GameserverMessagePartyHuntAnalyser& message);

public slots:
    void requestMarketStatistics();

signals:
    void sendInspectObject(const velmo::protobuf::protocol::GameclientMessageInspectObject& message);
    void sendMarketStatistics(const velmo::protobuf::protocol::GameclientMessageMarketStatistics& message);
    void sendOpenMonsterCyclopedia(const velmo::protobuf::protocol::GameclientMessageOpenMonsterCyclopedia& message);
    void sendOpenMonsterCyclopediaMonsters(
        const velmo::protobuf::protocol::GameclientMessageOpenMonsterCyclopediaMonsters& message);
    void
    sendOpenMonsterCyclopediaRace(const velmo::protobuf::protocol::GameclientMessageOpenMonsterCyclopediaRace& message);
    void
    sendMonsterBonusEffectAction(const velmo::protobuf::protocol::GameclientMessageMonsterBonusEffectAction& message);
    void sendCyclopediaMapAction(const velmo::protobuf::protocol::GameclientMessageCyclopediaMapAction& message);
    void sendOpenCyclopediaCharacterInfo(
        const velmo::protobuf::protocol::GameclientMessageOpenCyclopediaCharacterInfo& message);
    void sendCyclopediaHouseAction(const velmo::protobuf::protocol::GameclientMessageCyclopediaHouseAction& message);
    void sendPartyHuntAnalyser(const velmo::protobuf::protocol::GameclientMessagePartyHuntAnalyser& message);

    /// The player has found out more about it.
    void monsterCyclopediaNewDetailsForMonster(velmo::cyclopedia::TMonsterRaceID race);
    /// The character has died.
    void requestCloseCyclopediaDialog();
    void requestHouseActionResultDialog(velmo::cyclopedia::THouseID HouseID, velmo::cyclopedia::EHouseAction Action,
                                        velmo::cyclopedia::THouseActionErrorCode ErrorCode, bool HasBeenOutbidden);

private:
    struct TCharacterRequest {
        quint32 character;
        ECharacterInfoDataType type;
        /// In milliseconds, by the session's clock.
        qint64 time;
        QString name;
    };

    void noteCharacterRequest(quint32 character, ECharacterInfoDataType type, const QString& name = {});
    /// Takes the request that is answered. False when another character has been asked for since.
    bool isForLatestCharacter(const protobuf::protocol::GameserverMessageCyclopediaCharacterInfo& answer);
    void sendPartyHuntPrices();

    const TCyclopediaStorages storages;
    /// Still without an answer. Only the base information names the character; any other answer belongs to the oldest
    /// request of its type. An answer also ends the requests before its own.
    std::deque<TCharacterRequest> characterRequests;
    /// The party has got the leader's prices without those of the market.
    bool owesMarketPrices = false;
    std::shared_ptr<TCyclopediaMapStaticDataStorage> staticMapData;
};

}
