// What the server tells the hunting analysers.

#include "analysers/damageinputstorage.h"
#include "analysers/gainwastestorage.h"
#include "analysers/huntingsessionstorage.h"
#include "analysers/impactstorage.h"
#include "analysers/itemtrackingstorage.h"
#include "analysers/partyhuntstorage.h"
#include "appearances/appearanceinstancefactory.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/itempricestorage.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/analyser.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/market.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"

namespace velmo::cyclopedia {

using namespace appearances;
using namespace protobuf::protocol;

namespace {

enum EImpact { HealingDone, DamageDealt, DamageReceived };

constexpr qint64 RecentDropMilliseconds = 60'000;

/// Throws std::runtime_error for one that isn't known.
int damageTypeOf(const GameserverMessageImpactTracking& message)
{
    return protocol::CombatElements.toClient(message.element());
}

quint32 countOf(const TObjectAppearanceInstance& object)
{
    const auto* const stack = dynamic_cast<const TCumulativeObjectAppearanceInstance*>(&object);
    return stack ? stack->getCount() : 1;
}

}

void TCyclopediaProtocolMessageHandler::handleKillTrackingMessage(const GameserverMessageKillTracking& message)
{
    const QString name = QString::fromStdString(message.creature().name());
    const auto monster = storages.appearanceInstanceFactory->createFromOutfitData(message.creature().outfit(),
                                                                                  ECreatureLookDirection::South);
    const qint64 now = storages.clock->nowMilliseconds();
    const auto killTime = quint32(storages.clock->currentDateTime().toSecsSinceEpoch());
    const QUuid killId = QUuid::createUuid();

    std::vector<TDroppedLoot> drops;
    for (const AppearanceInstance& loot : message.loot()) {
        const auto object = storages.appearanceInstanceFactory->createFromProtocolObject(loot, {}, now);
        drops.push_back({killId, object->getAppearanceType().id, countOf(*object), name, monster,
                         now + RecentDropMilliseconds, killTime});
    }
    storages.itemTracking->handleItemDrop(drops);
    storages.huntingSession->addKill(name);
}

void TCyclopediaProtocolMessageHandler::handleImpactTrackingMessage(const GameserverMessageImpactTracking& message)
{
    const qint64 now = storages.clock->nowMilliseconds();
    switch (message.impact_type()) {
    case HealingDone:
        return storages.impact->addHealing(message.amount(), now);
    case DamageDealt:
        return storages.impact->addDamage(message.amount(), damageTypeOf(message), now);
    case DamageReceived:
        return storages.damageInput->addDamageInput(message.amount(), damageTypeOf(message),
                                                    QString::fromStdString(message.source_name()), now);
    }
}

void TCyclopediaProtocolMessageHandler::handleWorldEnteredMessage(const GameserverMessageWorldEntered&)
{
    // In time for the first thing that is to be valued.
    if (storages.itemPrices)
        storages.itemPrices->requestMarketPricesIfNeeded();
}

void TCyclopediaProtocolMessageHandler::handleMarketStatisticsMessage(const GameserverMessageMarketStatistics& message)
{
    TItemPriceStorage::TPrices prices;
    for (const AverageMarketPrice& price : message.prices())
        prices[quint16(price.object_type_id())] = price.average_price();
    storages.itemPrices->setMarketPrices(std::move(prices));
    if (std::exchange(owesMarketPrices, false))
        sendPartyHuntPrices();
}

void TCyclopediaProtocolMessageHandler::handleItemWastedMessage(const GameserverMessageItemWasted& message)
{
    const TAppearanceInstanceFactory& factory = *storages.appearanceInstanceFactory;
    const auto type = quint16(message.object_type_id());
    const qint64 now = storages.clock->nowMilliseconds();
    std::shared_ptr<TObjectAppearanceInstance> object;
    if (factory.getAppearanceType(EAppearanceCategory::Objects, type).cumulative)
        object = factory.createCumulativeObject(type, 1, now);
    else
        object = factory.createPatternObject(type, {}, now);
    storages.gainWaste->addWastedItem({object, {}});
}

void TCyclopediaProtocolMessageHandler::handleItemLootedMessage(const GameserverMessageItemLooted& message)
{
    const auto object = storages.appearanceInstanceFactory->createFromProtocolObject(message.item(), {},
                                                                                     storages.clock->nowMilliseconds());
    storages.gainWaste->addLootedItem({object, QString::fromStdString(message.name())});
}

void TCyclopediaProtocolMessageHandler::handlePartyHuntAnalyserMessage(
    const GameserverMessagePartyHuntAnalyser& message)
{
    TPartyHuntStorage& hunt = *storages.partyHunt;
    hunt.setSessionStart(storages.clock->currentDateTime().toSecsSinceEpoch() - message.session_seconds());
    if (message.loot_type() == TPartyHuntStorage::MarketPrices ||
        message.loot_type() == TPartyHuntStorage::LeaderPrices)
        hunt.setLootType(message.loot_type());
    hunt.setPartyLeaderID(message.party_leader_id());

    std::vector<TPartyMemberData> members;
    for (const PartyMemberStats& member : message.members()) {
        members.push_back({.characterID = member.creature_id(),
                           .isInParty = member.is_in_party(),
                           .gain = member.gain(),
                           .waste = member.waste(),
                           .damage = quint32(member.damage()),
                           .healing = quint32(member.healing())});
    }
    TPartyHuntStorage::TNames names;
    for (const PartyMemberName& member : message.member_names())
        names[member.creature_id()] = QString::fromStdString(member.name());
    hunt.setPartyHuntData(std::move(members), names);
}

}
