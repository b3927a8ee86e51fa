#include "cyclopedia/cyclopediaprotocolmessagehandler.h"

#include "appearances/appearancesmanager.h"
#include "cyclopedia/itempricestorage.h"
#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/analyser.pb.h"
#include "velmoprotobuf/protocol/bestiary.pb.h"
#include "velmoprotobuf/protocol/characterinfo.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/cyclopedia.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/market.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"

namespace velmo::cyclopedia {

using namespace protobuf::protocol;

namespace {

// What the protocol's numbers mean.
constexpr int InspectForCyclopedia = 3;
enum EMonsterRequest { OfClassification, OfRaces };
enum EBonusEffectAction { Unlock, Assign, Unassign };
constexpr int ShowTownHouses = 0;
enum EPartyHuntAction { StartAnew, ChangeLootType, SendPrices };

constexpr size_t MostPricesInMessage = 500;

GameclientMessageMonsterBonusEffectAction bonusEffectAction(quint8 bonusEffect, EBonusEffectAction action)
{
    GameclientMessageMonsterBonusEffectAction message;
    message.set_charm_id(bonusEffect);
    message.set_action(action);
    return message;
}

GameclientMessageCyclopediaHouseAction houseAction(EHouseAction action, THouseID house)
{
    GameclientMessageCyclopediaHouseAction message;
    message.set_action(int(action));
    message.set_house_id(house);
    return message;
}

}

TCyclopediaProtocolMessageHandler::TCyclopediaProtocolMessageHandler(TCyclopediaStorages storages)
    : storages(std::move(storages))
{
    if (this->storages.itemPrices) {
        connect(this->storages.itemPrices.get(), &TItemPriceStorage::requestMarketStatistics, this,
                &TCyclopediaProtocolMessageHandler::requestMarketStatistics);
    }
}

TCyclopediaProtocolMessageHandler::~TCyclopediaProtocolMessageHandler() = default;

void TCyclopediaProtocolMessageHandler::setCyclopediaMapStaticDataStorage(
    std::shared_ptr<TCyclopediaMapStaticDataStorage> storage)
{
    staticMapData = std::move(storage);
}

void TCyclopediaProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using T = TCyclopediaProtocolMessageHandler;
    // clang-format off
    receive(queue, this
        , &T::handleMonsterCyclopediaMessage
        , &T::handleMonsterCyclopediaMonstersMessage
        , &T::handleMonsterCyclopediaRaceMessage
        , &T::handleMonsterCyclopediaNewDetailsMessage
        , &T::handleMonsterCyclopediaBonusEffectsMessage
        , &T::handleResourceBalanceMessage
        , &T::handleDeadMessage
        , &T::handleCyclopediaHouseActionResulMessage
        , &T::handleCyclopediaCharacterInfoMessage
        , &T::handleKillTrackingMessage
        , &T::handleImpactTrackingMessage
        , &T::handleMarketStatisticsMessage
        , &T::handleItemWastedMessage
        , &T::handleItemLootedMessage
        , &T::handlePartyHuntAnalyserMessage
        , &T::handleCyclopediaMapMessage
        , &T::handleCyclopediaStaticHouseDataMessage
        , &T::handleCyclopediaCurrentHouseDataMessage
        , &T::handleLoginSuccessMessage
        , &T::handleWorldEnteredMessage
    );
    // clang-format on
}

void TCyclopediaProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using T = TCyclopediaProtocolMessageHandler;
    send(this, queue, &T::sendInspectObject, &T::sendMarketStatistics, &T::sendOpenMonsterCyclopedia,
         &T::sendOpenMonsterCyclopediaMonsters, &T::sendOpenMonsterCyclopediaRace, &T::sendMonsterBonusEffectAction,
         &T::sendCyclopediaMapAction, &T::sendOpenCyclopediaCharacterInfo, &T::sendCyclopediaHouseAction,
         &T::sendPartyHuntAnalyser);
}

void TCyclopediaProtocolMessageHandler::requestItemInspection(quint16 type)
{
    GameclientMessageInspectObject message;
    message.set_kind(InspectForCyclopedia);
    message.mutable_object()->set_type_id(type);
    emit sendInspectObject(message);
}

void TCyclopediaProtocolMessageHandler::requestMarketStatistics()
{
    emit sendMarketStatistics({});
}

void TCyclopediaProtocolMessageHandler::requestMonsterClassifications()
{
    emit sendOpenMonsterCyclopedia({});
}

void TCyclopediaProtocolMessageHandler::requestMonstersOfClassification(const QString& classification)
{
    GameclientMessageOpenMonsterCyclopediaMonsters message;
    message.set_kind(OfClassification);
    message.set_class_name(classification.toStdString());
    emit sendOpenMonsterCyclopediaMonsters(message);
}

void TCyclopediaProtocolMessageHandler::requestMonstersByRaceIds(const std::vector<TMonsterRaceID>& races)
{
    GameclientMessageOpenMonsterCyclopediaMonsters message;
    message.set_kind(OfRaces);
    message.mutable_race_ids()->Add(races.begin(), races.end());
    emit sendOpenMonsterCyclopediaMonsters(message);
}

void TCyclopediaProtocolMessageHandler::requestMonsterCyclopediaRace(TMonsterRaceID race)
{
    GameclientMessageOpenMonsterCyclopediaRace message;
    message.set_race_id(race);
    emit sendOpenMonsterCyclopediaRace(message);
}

void TCyclopediaProtocolMessageHandler::requestUnlockBonusEffect(quint8 bonusEffect)
{
    emit sendMonsterBonusEffectAction(bonusEffectAction(bonusEffect, Unlock));
}

void TCyclopediaProtocolMessageHandler::requestAssignBonusEffect(quint8 bonusEffect, TMonsterRaceID race)
{
    auto message = bonusEffectAction(bonusEffect, Assign);
    message.set_race_id(race);
    emit sendMonsterBonusEffectAction(message);
}

void TCyclopediaProtocolMessageHandler::requestUnassignBonusEffect(quint8 bonusEffect)
{
    emit sendMonsterBonusEffectAction(bonusEffectAction(bonusEffect, Unassign));
}

void TCyclopediaProtocolMessageHandler::requestExploreSubArea(quint16 subArea)
{
    GameclientMessageCyclopediaMapAction message;
    message.set_first_id(subArea);
    emit sendCyclopediaMapAction(message);
}

void TCyclopediaProtocolMessageHandler::requestAreaDonation(quint16 area, quint64 amount)
{
    GameclientMessageCyclopediaMapAction message;
    message.set_second_id(area);
    message.set_value(amount);
    emit sendCyclopediaMapAction(message);
}

void TCyclopediaProtocolMessageHandler::requestCharacterInfo(quint32 character, ECharacterInfoDataType type,
                                                             const QString& name)
{
    GameclientMessageOpenCyclopediaCharacterInfo message;
    message.set_character_id(character);
    message.set_info_type(protocol::CharacterInfoTypes.toProtocol(type));
    noteCharacterRequest(character, type, name);
    emit sendOpenCyclopediaCharacterInfo(message);
}

void TCyclopediaProtocolMessageHandler::requestCharacterInfoPage(quint32 character, ECharacterInfoDataType type,
                                                                 quint32 entriesPerPage, quint32 page)
{
    GameclientMessageOpenCyclopediaCharacterInfo message;
    message.set_character_id(character);
    message.set_info_type(protocol::CharacterInfoTypes.toProtocol(type));
    message.set_page_size(entriesPerPage);
    message.set_page(page);
    noteCharacterRequest(character, type);
    emit sendOpenCyclopediaCharacterInfo(message);
    if (type == ECharacterInfoDataType::GeneralStats)
        requestCharacterInfo(character, ECharacterInfoDataType::AccountInformation);
}

void TCyclopediaProtocolMessageHandler::requestTownHouses(const QString& town)
{
    const bool areOwnHouses = town.compare(qtTrId("houses_my_houses_town_name"), Qt::CaseInsensitive) == 0;
    GameclientMessageCyclopediaHouseAction message;
    message.set_action(ShowTownHouses);
    message.set_text(areOwnHouses ? std::string() : town.toStdString());
    emit sendCyclopediaHouseAction(message);
}

void TCyclopediaProtocolMessageHandler::requestHouseBid(THouseID house, quint64 limit)
{
    auto message = houseAction(EHouseAction::Bid, house);
    message.set_amount(limit);
    emit sendCyclopediaHouseAction(message);
}

void TCyclopediaProtocolMessageHandler::requestHouseMoveOut(THouseID house, quint32 time)
{
    auto message = houseAction(EHouseAction::MoveOut, house);
    message.set_number(time);
    emit sendCyclopediaHouseAction(message);
}

void TCyclopediaProtocolMessageHandler::requestHouseTransfer(THouseID house, quint32 time, const QString& newOwner,
                                                             quint64 price)
{
    auto message = houseAction(EHouseAction::Transfer, house);
    message.set_number(time);
    message.set_second_text(newOwner.toStdString());
    message.set_amount(price);
    emit sendCyclopediaHouseAction(message);
}

void TCyclopediaProtocolMessageHandler::requestCancelHouseMoveOut(THouseID house)
{
    emit sendCyclopediaHouseAction(houseAction(EHouseAction::CancelMoveOut, house));
}

void TCyclopediaProtocolMessageHandler::requestCancelHouseTransfer(THouseID house)
{
    emit sendCyclopediaHouseAction(houseAction(EHouseAction::CancelTransfer, house));
}

void TCyclopediaProtocolMessageHandler::requestAcceptHouseTransfer(THouseID house)
{
    emit sendCyclopediaHouseAction(houseAction(EHouseAction::AcceptTransfer, house));
}

void TCyclopediaProtocolMessageHandler::requestRejectHouseTransfer(THouseID house)
{
    emit sendCyclopediaHouseAction(houseAction(EHouseAction::RejectTransfer, house));
}

void TCyclopediaProtocolMessageHandler::sendPartyHuntAnalyserActionZero()
{
    GameclientMessagePartyHuntAnalyser message;
    message.set_action(StartAnew);
    emit sendPartyHuntAnalyser(message);
}

void TCyclopediaProtocolMessageHandler::requestPartyHuntLootType(int lootType)
{
    GameclientMessagePartyHuntAnalyser message;
    message.set_action(ChangeLootType);
    message.set_value(lootType != 0);
    emit sendPartyHuntAnalyser(message);
    owesMarketPrices = lootType == 1 && !storages.itemPrices->hasMarketPrices();
    if (lootType == 1)
        sendPartyHuntPrices();
}

void TCyclopediaProtocolMessageHandler::sendPartyHuntPrices()
{
    std::vector<quint16> batch;
    for (const appearances::TAppearanceType& type : storages.appearancesManager->marketAppearanceTypes()) {
        batch.push_back(type.id);
        if (batch.size() == MostPricesInMessage)
            sendPartyHuntItemPrices(std::exchange(batch, {}));
    }
    sendPartyHuntItemPrices(batch);
}

void TCyclopediaProtocolMessageHandler::sendPartyHuntItemPrices(const std::vector<quint16>& types)
{
    if (types.empty())
        return;

    GameclientMessagePartyHuntAnalyser message;
    message.set_action(SendPrices);
    for (const quint16 type : types) {
        auto* const price = message.add_prices();
        price->set_type_id(type);
        price->set_price(storages.itemPrices->getItemValue(type));
    }
    emit sendPartyHuntAnalyser(message);
}

void TCyclopediaProtocolMessageHandler::handleMonsterCyclopediaNewDetailsMessage(
    const GameserverMessageMonsterCyclopediaNewDetails& message)
{
    emit monsterCyclopediaNewDetailsForMonster(TMonsterRaceID(message.race_id()));
}

void TCyclopediaProtocolMessageHandler::handleDeadMessage(const GameserverMessageDead&)
{
    emit requestCloseCyclopediaDialog();
}

void TCyclopediaProtocolMessageHandler::handleCyclopediaHouseActionResulMessage(
    const GameserverMessageCyclopediaHouseActionResult& message)
{
    emit requestHouseActionResultDialog(message.house_id(), EHouseAction(message.action()),
                                        THouseActionErrorCode(message.result()), message.outbidden());
}

}
