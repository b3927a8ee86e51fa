#include "gamewindow/store/storeandresourcebalancehelpercontroller.h"

#include "game/igamesession.h"
#include "game/playerdata.h"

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

    connections.addConnection(connect(gameSession->getPlayerData().get(), &game::TPlayerData::playerDataChanged, this,
                                      &TStoreAndResourceBalanceHelperController::onGoldBalanceChanged));
    onGoldBalanceChanged();
}

void TStoreAndResourceBalanceHelperController::onGoldBalanceChanged()
{
    const game::TPlayerData& player = *gameSession->getPlayerData();
    const TGold current{quint64(player.bankGoldBalance()), quint64(player.inventoryGoldBalance()),
                        quint64(player.guildBankGoldBalance()), player.hasGuildBankGoldBalance()};
    if (std::exchange(gold, current) != current)
        emit goldBalanceChanged();
}

bool TStoreAndResourceBalanceHelperController::canAffordWithTotalGoldBalance(int Price) const
{
    return Price >= 0 && totalGoldBalance() >= quint64(Price);
}

}
