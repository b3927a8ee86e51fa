#include "gamewindow/teamfinder/teampagecontrollerbase.h"

#include "creatures/creature.h"
#include "game/igamesession.h"
#include "game/premiumtimestorage.h"
#include "input/gameactions.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

void TTeamPageControllerBase::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    connections.disconnectAll();
    gameSession = session;
    storage = session ? session->getTeamFinderStorage() : nullptr;
    messages = session ? session->getTeamFinderProtocolMessageHandler() : nullptr;
}

void TTeamPageControllerBase::setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& newStorage)
{
    if (premiumTimeStorage)
        premiumTimeStorage->disconnect(this);
    premiumTimeStorage = newStorage;
    if (premiumTimeStorage)
        connect(premiumTimeStorage.get(), &game::TPremiumTimeStorage::premiumTimeChanged, this,
                &TTeamPageControllerBase::premiumTimeChanged);
    emit premiumTimeChanged();
}

void TTeamPageControllerBase::setStaticMapData(
    std::shared_ptr<const cyclopedia::TCyclopediaMapStaticDataStorage> newStorage)
{
    staticMapData = std::move(newStorage);
}

bool TTeamPageControllerBase::hasPremium() const
{
    return premiumTimeStorage && premiumTimeStorage->isPremium();
}

void TTeamPageControllerBase::getPremiumClicked()
{
    emit publishGameAction(
        input::makeGameAction<input::TGameActionOpenStore>(store::TStoreOpenParameters::atPremiumTime()));
}

QString TTeamPageControllerBase::ownName() const
{
    const auto player = gameSession ? gameSession->getPlayerCreature().lock() : nullptr;
    return player ? player->getName() : QString();
}

void TTeamPageControllerBase::setLoading(bool loading)
{
    if (std::exchange(isLoading, loading) != loading)
        emit isLoadingChanged();
}

}
