#include "gamewindow/tournament/tournamentcharacterpagecontroller.h"

#include "creatures/creature.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "shared/colors.h"
#include "shared/text/timetexts.h"
#include "tournament/tournamentprotocolmessagehandler.h"

namespace velmo::gamewindow {

using namespace tournament;

TTournamentCharacterInfoQml::TTournamentCharacterInfoQml(const TTournamentCharacterData& data, bool restricted)
    : data(data)
    , restricted(restricted)
    , items({
          {"itemid", [](const TItemRewardInfo& item) -> QVariant { return item.itemID; }},
          {"appearancetypeid", [](const TItemRewardInfo& item) -> QVariant { return item.appearanceTypeID; }},
          {"amount", [](const TItemRewardInfo& item) -> QVariant { return item.amount; }},
      })
{
    std::vector<TItemRewardInfo> rows;
    for (const auto& item : data.unclaimedItems)
        rows.push_back({item.rewardID, item.appearanceTypeID, 0});
    for (const auto& item : data.claimedItems)
        rows.push_back({0, item.appearanceTypeID, item.amount});
    rows.resize(std::max<size_t>(rows.size(), ItemCount));
    items.setEntries(std::move(rows));
}

QString TTournamentCharacterInfoQml::highestRank() const
{
    return data.highestRank == 0 ? qtTrId("tournament_information_character_no_highest_rank")
                                 : qtTrId("tournament_information_character_highest_rank")
                                       .arg(QString::number(data.highestRank), shared::formatDate(data.highestRankDate),
                                            data.highestRankDetail);
}

QString TTournamentCharacterInfoQml::totalPlaytime() const
{
    return shared::formatDurationShort(data.totalPlaytimeSeconds);
}

QVariantList TTournamentCharacterInfoQml::unclaimedItemIDs() const
{
    QVariantList ids;
    for (const auto& item : data.unclaimedItems)
        ids += int(item.rewardID);
    return ids;
}

QColor TTournamentCharacterInfoQml::headColor() const
{
    return shared::outfitColorFromIndex(data.headColor);
}

QColor TTournamentCharacterInfoQml::torsoColor() const
{
    return shared::outfitColorFromIndex(data.torsoColor);
}

QColor TTournamentCharacterInfoQml::legsColor() const
{
    return shared::outfitColorFromIndex(data.legsColor);
}

QColor TTournamentCharacterInfoQml::detailColor() const
{
    return shared::outfitColorFromIndex(data.detailColor);
}

TTournamentCharacterPageController::TTournamentCharacterPageController(
    std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : characterInfo(std::move(clientOptions), qmlEngine, parentItem), claimDialog(qmlEngine, parentItem)
{
    using T = TTournamentCharacterPageController;
    connect(&characterInfo, &TCharacterInfoDialogController::publishGameAction, this, &T::publishGameAction);
    connect(&characterInfo, &TCharacterInfoDialogController::errorLoadingCharacter, this, &T::returnToOverview);
    connect(&claimDialog, &TMessageDialogController::acceptClicked, this, &T::onClaimConfirmed);
}

void TTournamentCharacterPageController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    using T = TTournamentCharacterPageController;
    connections.disconnectAll();
    hideDialogTab();
    characterInfo.setGameSession(session);
    itemsToClaim.clear();
    gameSession = session;
    storage = session ? session->getTournamentInformationStorage() : nullptr;
    if (storage) {
        using TStorage = TTournamentInformationStorage;
        for (const auto& [change, reaction] :
             {std::pair(&TStorage::infoRegularCharactersDataChanged, &T::onTournamentCharacterChanged),
              std::pair(&TStorage::infoRestrictedStoreCharactersDataChanged, &T::onTournamentCharacterChanged),
              std::pair(&TStorage::configurationDataChanged, &T::onTournamentCharacterChanged),
              std::pair(&TStorage::phaseDataChanged, &T::phaseChanged),
              std::pair(&TStorage::purchaseDataChanged, &T::ticketPurchaseStateChanged)})
            connections.follow(storage, change, this, reaction);
        connections.follow(session, &game::IGameSession::worldTournamentTypeSet, this, &T::isTournamentWorldChanged);
    }
    onTournamentCharacterChanged();
    emit phaseChanged();
    emit ticketPurchaseStateChanged();
    emit isTournamentWorldChanged();
}

void TTournamentCharacterPageController::onTournamentCharacterChanged()
{
    const auto create = [](const std::optional<TTournamentCharacterData>& character, bool restricted) {
        return character ? std::make_unique<TTournamentCharacterInfoQml>(*character, restricted) : nullptr;
    };
    // The old ones go when the documents have the new.
    const auto shownRegular =
        std::exchange(regularCharacter, create(storage ? storage->getRegularCharacter() : std::nullopt, false));
    const auto shownRestricted =
        std::exchange(restrictedCharacter, create(storage ? storage->getRestrictedCharacter() : std::nullopt, true));
    emit tournamentCharacterChanged();
}

bool TTournamentCharacterPageController::areCharactersKnown() const
{
    // One request brings the rules and those characters that there are.
    return storage && storage->getConfigurationData();
}

bool TTournamentCharacterPageController::isTournamentWorld() const
{
    return gameSession && gameSession->getWorldTournamentType() != game::EWorldTournamentType::None;
}

int TTournamentCharacterPageController::getCurrentPhase() const
{
    return int(storage && storage->getPhaseData() ? storage->currentPhase() : ETournamentPhase::Finished);
}

int TTournamentCharacterPageController::getTicketPurchaseState() const
{
    return int(storage && storage->getPurchaseData() ? storage->getPurchaseData()->ticketPurchaseState
                                                     : ETicketPurchaseState::NoTicket);
}

void TTournamentCharacterPageController::showDialogTab()
{
    if (gameSession && !areCharactersKnown())
        gameSession->getTournamentProtocolMessageHandler()->requestInformation();
}

void TTournamentCharacterPageController::hideDialogTab()
{
    claimDialog.close();
    returnToOverview();
}

void TTournamentCharacterPageController::showCharacterInfoForTournamentCharacter(uint characterID)
{
    overviewShown = false;
    characterInfo.setCharacterId(characterID);
    characterInfo.showDialogTab(cyclopedia::ECharacterInfoDataType::GeneralStats);
    emit pageDisplayModeChanged();
}

void TTournamentCharacterPageController::reloadCharacterInfo()
{
    if (!overviewShown)
        characterInfo.showDialogTab(characterInfo.getCurrentCategory());
}

void TTournamentCharacterPageController::returnToOverview()
{
    if (overviewShown)
        return;
    characterInfo.hideDialogTab();
    overviewShown = true;
    emit pageDisplayModeChanged();
}

void TTournamentCharacterPageController::createTournamentCharacter()
{
    emit publishGameAction(
        input::makeGameAction<input::TGameActionSimple>(input::EGameActionType::OpenCreateTournamentCharacterUrl));
}

void TTournamentCharacterPageController::claimItems(const QVariantList& itemIDs)
{
    const auto player = gameSession ? gameSession->getPlayerCreature().lock() : nullptr;
    if (!player)
        return;
    itemsToClaim.clear();
    for (const QVariant& id : itemIDs)
        itemsToClaim.push_back(quint8(id.toInt()));
    claimDialog.showMessage(qtTrId("tournament_information_character_confirm_claim_reward_caption"),
                            qtTrId("tournament_information_character_confirm_claim_reward").arg(player->getName()),
                            createYesNoMessageDialogButtons());
}

void TTournamentCharacterPageController::onClaimConfirmed()
{
    for (const quint8 id : std::exchange(itemsToClaim, {}))
        if (gameSession)
            gameSession->getTournamentProtocolMessageHandler()->claimReward(id);
}

}
