#include "gamewindow/analysers/partyhuntwidgetcontroller.h"

#include "config/sidebaroptions.h"
#include "creatures/creature.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "game/igamesession.h"
#include "shared/numbers.h"
#include "shared/text/timetexts.h"
#include "shared/time/clockservice.h"

namespace velmo::gamewindow {

using namespace cyclopedia;
using T = TPartyHuntWidgetController;

namespace {

constexpr TWidgetSizeRecord SizeRecord{&config::TSidebarOptions::getPartyHuntAnalyserWidgetOptions,
                                       &config::TSidebarOptions::setPartyHuntAnalyserWidgetOptions,
                                       &config::TSidebarOptions::partyHuntAnalyserhWidgetOptionsChanged};

constexpr int SessionLengthInterval = 7000;

enum ERole { CharacterID = Qt::UserRole + 1, Name, IsInParty, Gain, Waste, Balance, Damage, Healing, IsLeader };

}

QHash<int, QByteArray> TPartyHuntMembersListModel::roleNames() const
{
    return {{CharacterID, "characterID"},
            {Name, "name"},
            {IsInParty, "isInParty"},
            {Gain, "gain"},
            {Waste, "waste"},
            {Balance, "balance"},
            {Damage, "damage"},
            {Healing, "healing"},
            {IsLeader, "isLeader"}};
}

QVariant TPartyHuntMembersListModel::dataForEntry(const TPartyHuntMember& member, int role) const
{
    switch (role) {
    case CharacterID:
        return member.characterID;
    case Name:
        return member.name;
    case IsInParty:
        return member.isInParty;
    case Gain:
        return member.gain;
    case Waste:
        return member.waste;
    case Balance:
        return member.balance;
    case Damage:
        return member.damage;
    case Healing:
        return member.healing;
    case IsLeader:
        return member.isLeader;
    default:
        return {};
    }
}

TPartyHuntWidgetController::TPartyHuntWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TAnalyserWidgetControllerBase(gameWindowItem, engine, SizeRecord)
{
    sessionLengthTimer.setInterval(SessionLengthInterval);
    connect(&sessionLengthTimer, &QTimer::timeout, this, &T::sessionLengthChanged);
    createWidgetItem("qrc:/qml/PartyHuntWidget.qml");
}

void TPartyHuntWidgetController::onGameSessionChanged()
{
    TAnalyserWidgetControllerBase::onGameSessionChanged();
    sessionLengthTimer.stop();
    storage = gameSession ? gameSession->getPartyHuntStorage() : nullptr;
    if (storage) {
        follow(storage, &TPartyHuntStorage::partyHuntDataChanged, this, &T::onPartyHuntDataChanged);
        follow(storage, &TPartyHuntStorage::partyLeaderIDChanged, this, &T::onPartyHuntDataChanged);
        follow(storage, &TPartyHuntStorage::sessionStartChanged, this, &T::sessionLengthChanged);
        follow(storage, &TPartyHuntStorage::lootTypeChanged, this, &T::lootTypeChanged);
        follow(storage, &TPartyHuntStorage::playerPartyStateChanged, this, &T::onPlayerPartyStateChanged);
        onPlayerPartyStateChanged();
    }
    onPartyHuntDataChanged();
    emit sessionLengthChanged();
    emit lootTypeChanged();
}

void TPartyHuntWidgetController::onPlayerPartyStateChanged()
{
    if (storage->isPlayerInParty())
        sessionLengthTimer.start();
    else
        sessionLengthTimer.stop();
    emit sessionLengthChanged();
}

void TPartyHuntWidgetController::onPartyHuntDataChanged()
{
    std::vector<TPartyHuntMember> shown;
    if (storage) {
        for (const TPartyMemberData& member : storage->getMembers())
            shown.push_back({member, isLeader(member)});
    }
    std::ranges::stable_sort(shown, [](const TPartyHuntMember& a, const TPartyHuntMember& b) {
        return a.name.compare(b.name, Qt::CaseInsensitive) < 0;
    });
    members.setEntries(std::move(shown));
    emit partyHuntDataChanged();
}

bool TPartyHuntWidgetController::isLeader(const TPartyMemberData& member) const
{
    return member.characterID == storage->getPartyLeaderID();
}

bool TPartyHuntWidgetController::isPartyLeader() const
{
    const auto player = gameSession->getPlayerCreature().lock();
    return player && player->getId() == storage->getPartyLeaderID();
}

qint64 TPartyHuntWidgetController::sessionEndTime() const
{
    return storage->sessionEnd(gameSession->getClockService()->currentDateTime().toSecsSinceEpoch());
}

QString TPartyHuntWidgetController::sessionLengthString() const
{
    const qint64 start = storage ? storage->getSessionStart() : 0;
    const qint64 length = start != 0 ? sessionEndTime() - start : 0;
    return shared::formatHoursMinutes(std::max<qint64>(length, 0)) + QLatin1Char('h');
}

QString TPartyHuntWidgetController::lootTypeString() const
{
    return storage && storage->getLootType() == TPartyHuntStorage::LeaderPrices ? qtTrId("partyhunt_loot_type_leader")
                                                                                : qtTrId("partyhunt_loot_type_market");
}

void TPartyHuntWidgetController::requestConfigurationContextMenu()
{
    beginMenu();
    const bool isInParty = storage && storage->isPlayerInParty();
    if (isInParty && isPartyLeader()) {
        const auto messages = gameSession->getCyclopediaProtocolMessageHandler();
        addMenuAction(qtTrId("partyhunt_rest_for_group"), [messages] { messages->sendPartyHuntAnalyserActionZero(); });
        const bool isByMarket = storage->getLootType() == TPartyHuntStorage::MarketPrices;
        const int otherType = isByMarket ? TPartyHuntStorage::LeaderPrices : TPartyHuntStorage::MarketPrices;
        if (isPremium()) {
            addMenuAction(isByMarket ? qtTrId("partyhunt_set_loot_type_leader")
                                     : qtTrId("partyhunt_set_loot_type_market"),
                          [messages, otherType] { messages->requestPartyHuntLootType(otherType); });
        }
        addMenuSeparator();
    } else if (!isInParty) {
        addMenuAction(qtTrId("partyhunt_rest_local"), [this] {
            if (storage)
                storage->clear();
        });
        addMenuSeparator();
    }
    addMenuAction(qtTrId("huntinganalyser_copy_data"), [this] { copyToClipboard(clipboardLines()); });
    showMenu();
}

QStringList TPartyHuntWidgetController::clipboardLines() const
{
    if (!storage)
        return {};

    const auto line = [](const QString& label, qint64 number) {
        return QStringLiteral("%1 %2").arg(label, shared::formatNumberWithSeparators(number));
    };
    QStringList lines;
    if (storage->getSessionStart() != 0)
        lines << qtTrId("huntinganalyser_session_time")
                     .arg(shared::formatDateTime(quint32(storage->getSessionStart()), true),
                          shared::formatDateTime(quint32(sessionEndTime()), true));
    lines << QStringLiteral("%1 %2").arg(qtTrId("huntinganalyser_sessionlength"), sessionLengthString())
          << QStringLiteral("%1 %2").arg(qtTrId("partyhunt_loot_type_label"), lootTypeString())
          << line(qtTrId("huntinganalyser_gain"), qint64(totalGain()))
          << line(qtTrId("huntinganalyser_waste"), qint64(totalWaste()))
          << line(qtTrId("huntinganalyser_gain_waste_sum"), totalBalance());
    for (const TPartyHuntMember& member : members.getMembers()) {
        lines << (isLeader(member) ? QStringLiteral("%1 (Leader)").arg(member.name) : member.name)
              << '\t' + line(qtTrId("huntinganalyser_gain"), qint64(member.gain))
              << '\t' + line(qtTrId("huntinganalyser_waste"), qint64(member.waste))
              << '\t' + line(qtTrId("huntinganalyser_gain_waste_sum"), member.balance)
              << '\t' + line(qtTrId("huntinganalyser_damage"), member.damage)
              << '\t' + line(qtTrId("huntinganalyser_healing"), member.healing);
    }
    return lines;
}

}
