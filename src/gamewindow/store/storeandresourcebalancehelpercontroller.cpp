#include "gamewindow/store/storeandresourcebalancehelpercontroller.h"

#include "game/igamesession.h"
#include "game/playerdata.h"
#include "prey/preyhuntingtaskstorage.h"
#include "prey/preystorage.h"
#include "shared/numbers.h"
#include "store/storestorage.h"
#include "tournament/tournamentstorages.h"

namespace velmo::gamewindow {

using store::TQmlStoreBalance;

TStoreAndResourceBalanceHelperController::TStoreAndResourceBalanceHelperController(QObject* parent)
    : QObject(parent), storeBalance(std::make_unique<TQmlStoreBalance>(store::TStoreBalance(), true))
{
}

void TStoreAndResourceBalanceHelperController::connectToGameSession(std::shared_ptr<game::IGameSession> session)
{
    connections.disconnectAll();
    gameSession = std::move(session);
    if (!gameSession)
        return;

    connections.follow(gameSession->getPlayerData(), &game::TPlayerData::playerDataChanged, this,
                       &TStoreAndResourceBalanceHelperController::onGoldBalanceChanged);
    onGoldBalanceChanged();

    if (const auto coins = gameSession->getStoreStorage()) {
        for (const auto change : {&store::TStoreStorage::balanceChanged, &store::TStoreStorage::balanceUpdatingChanged})
            connections.follow(coins, change, this, &TStoreAndResourceBalanceHelperController::onStoreBalanceChanged);
        onStoreBalanceChanged();
    }
    if (const auto vouchers = gameSession->getTournamentInformationStorage()) {
        connections.follow(vouchers, &tournament::TTournamentInformationStorage::ticketVoucherBalanceChanged, this,
                           &TStoreAndResourceBalanceHelperController::onTournamentTicketVouchersChanged);
        onTournamentTicketVouchersChanged();
    }
    if (const auto preys = gameSession->getPreyStorage()) {
        connections.follow(preys, &prey::TPreyStorage::preyWildcardAmountChanged, this,
                           &TStoreAndResourceBalanceHelperController::onPreyWildcardsChanged);
        onPreyWildcardsChanged();
    }
    if (const auto tasks = gameSession->getPreyHuntingTaskStorage()) {
        connections.follow(tasks, &prey::TPreyHuntingTaskStorage::preyHuntingTaskTokensAmountChanged, this,
                           &TStoreAndResourceBalanceHelperController::onPreyHuntingTaskTokensChanged);
        onPreyHuntingTaskTokensChanged();
    }
}

void TStoreAndResourceBalanceHelperController::onGoldBalanceChanged()
{
    const game::TPlayerData& player = *gameSession->getPlayerData();
    const TGold current{quint64(player.bankGoldBalance()), quint64(player.inventoryGoldBalance()),
                        quint64(player.guildBankGoldBalance()), player.hasGuildBankGoldBalance()};
    if (std::exchange(gold, current) != current)
        emit goldBalanceChanged();
}

void TStoreAndResourceBalanceHelperController::onStoreBalanceChanged()
{
    const store::TStoreStorage& coins = *gameSession->getStoreStorage();
    const auto shown =
        std::exchange(storeBalance, std::make_unique<TQmlStoreBalance>(coins.getBalance(), coins.isBalanceUpdating()));
    emit storeBalanceChanged();
}

void TStoreAndResourceBalanceHelperController::onTournamentTicketVouchersChanged()
{
    const int vouchers = shared::withinInt(gameSession->getTournamentInformationStorage()->getTicketVoucherBalance());
    if (std::exchange(tournamentTicketVouchers, vouchers) != vouchers)
        emit tournamentTicketVouchersChanged();
}

void TStoreAndResourceBalanceHelperController::onPreyWildcardsChanged()
{
    const int wildcards = gameSession->getPreyStorage()->getPreyWildcardAmount();
    if (std::exchange(preyWildcards, wildcards) != wildcards)
        emit preyWildcardsChanged();
}

void TStoreAndResourceBalanceHelperController::onPreyHuntingTaskTokensChanged()
{
    const int tokens = gameSession->getPreyHuntingTaskStorage()->getPreyHuntingTaskTokens();
    if (std::exchange(preyHuntingTaskTokens, tokens) != tokens)
        emit preyHuntingTaskTokensChanged();
}

bool TStoreAndResourceBalanceHelperController::canAffordWithTotalGoldBalance(int Price) const
{
    return Price >= 0 && totalGoldBalance() >= quint64(Price);
}

}
