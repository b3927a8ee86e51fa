#include "gamewindow/friends/friendsaccountsearchpagecontroller.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/colors.h"
#include "shared/text/timetexts.h"

namespace velmo::gamewindow {

using namespace friends;
using cyclopedia::ECharacterInfoDataType;

QHash<int, QByteArray> TAccountCharactersModel::roleNames() const
{
    return {{CharacterID, "characterID"},
            {CharacterName, "characterName"},
            {IsTournamentWinner, "isTournamentWinner"},
            {IsMainCharacter, "isMainCharacter"},
            {CharacterTitle, "characterTitle"},
            {World, "world"},
            {Profession, "profession"},
            {Level, "level"},
            {OutfitID, "outfitID"},
            {HeadColor, "headColor"},
            {TorsoColor, "torsoColor"},
            {LegsColor, "legsColor"},
            {DetailColor, "detailColor"},
            {Addon1, "addon1"},
            {Addon2, "addon2"},
            {IsOnline, "isOnline"}};
}

QVariant TAccountCharactersModel::dataForEntry(const TAccountCharacterListEntry& character, int role) const
{
    switch (role) {
    case CharacterID:
        return character.characterID;
    case CharacterName:
        return character.characterName;
    case IsTournamentWinner:
        return character.isTournamentWinner;
    case IsMainCharacter:
        return character.isMainCharacter;
    case CharacterTitle:
        return character.characterTitle;
    case World:
        return character.world;
    case Profession:
        return character.profession;
    case Level:
        return character.level;
    case OutfitID:
        return character.outfitID;
    case HeadColor:
        return shared::outfitColorFromIndex(character.outfit.headColor);
    case TorsoColor:
        return shared::outfitColorFromIndex(character.outfit.torsoColor);
    case LegsColor:
        return shared::outfitColorFromIndex(character.outfit.legsColor);
    case DetailColor:
        return shared::outfitColorFromIndex(character.outfit.detailColor);
    case Addon1:
        return character.outfit.firstAddOn;
    case Addon2:
        return character.outfit.secondAddOn;
    case IsOnline:
        return character.isOnline;
    }
    return {};
}

TFriendsAccountSearchPageController::TFriendsAccountSearchPageController(
    std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : characterInfo(std::move(clientOptions), qmlEngine, parentItem)
{
    using T = TFriendsAccountSearchPageController;
    using TInfo = TCharacterInfoDialogController;
    connect(&characterInfo, &TInfo::errorLoadingCharacter, this, &T::onErrorLoadingCharacter);
    connect(&characterInfo, &TInfo::noPermissionsToViewCharacter, this, &T::onNoPermissionToDisplayCharacterSummary);
    connect(&characterInfo, &TInfo::noPermissionsToInspectCharacter, this, &T::onNoPermissionToInspectCharacter);
    connect(&characterInfo, &TInfo::publishGameAction, this, &T::publishGameAction);
}

void TFriendsAccountSearchPageController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    sessionConnections.disconnectAll();
    TFriendsPage::setGameSession(session);
    characterInfo.setGameSession(session);
    showNothing();
    if (!storage)
        return;

    const auto& search = storage->accountSearch;
    sessionConnections.follow(search, &TFriendsAccountSearchStorage::receivedAccountSearchResults, this,
                              &TFriendsAccountSearchPageController::onResultsReceived);
    sessionConnections.follow(search, &TFriendsAccountSearchStorage::receivedNoResultsFound, this, [this] {
        setShowEmptyTab(true);
        setShowNoResultsFound(true);
    });
    sessionConnections.follow(handler, &THandler::errorReceived, this, [this] {
        setShowLoadingComponent(false);
        setDisableButtonsAfterClick(false);
    });
}

void TFriendsAccountSearchPageController::showDialogTab()
{
    showNothing();
}

void TFriendsAccountSearchPageController::hideDialogTab()
{
    showNothing();
    setShowCharacterInfo(false);
}

void TFriendsAccountSearchPageController::showNothing()
{
    setShowEmptyTab(true);
    setShowLoadingComponent(false);
    setShowNoResultsFound(false);
}

const TAccountSearchResult& TFriendsAccountSearchPageController::result() const
{
    static const TAccountSearchResult nothing;
    return storage ? storage->accountSearch->getResult() : nothing;
}

QString TFriendsAccountSearchPageController::lastGameLogin() const
{
    return storage ? shared::formatDate(result().lastGameLogin) : qtTrId("dummy_unknown");
}

void TFriendsAccountSearchPageController::onResultsReceived()
{
    setShowEmptyTab(false);
    setShowNoResultsFound(false);
    setShowLoadingComponent(false);
    setDisableButtonsAfterClick(false);
    // Documents let go of the old lists with the signal.
    const auto oldCharacters =
        std::exchange(characters, std::make_unique<TAccountCharacterListData>(result().characters));
    const auto oldBadges = std::exchange(badges, std::make_unique<TAccountBadgeListData>(result().badges));
    emit dataChanged();
}

// The player's wishes

void TFriendsAccountSearchPageController::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    input::act(
        pGameAction, this,
        input::on(input::EGameActionType::FriendsDialogSearchAccount, [this](const input::payload::TAccount& account) {
            showNothing();
            onClickedSearchForCharacter(account.accountName);
        }));
}

void TFriendsAccountSearchPageController::onClickedSearchForCharacter(const QString& SearchString)
{
    if (!handler)
        return;
    setShowLoadingComponent(true);
    handler->searchAccount(SearchString);
}

void TFriendsAccountSearchPageController::onClickedInviteAsFriend()
{
    if (!handler)
        return;
    handler->inviteAccount(result().accountID);
    setDisableButtonsAfterClick(true);
}

void TFriendsAccountSearchPageController::onClickedSetOnBlacklist()
{
    if (!handler)
        return;
    handler->addToBlacklist(result().accountID);
    setDisableButtonsAfterClick(true);
}

// A character's pages

void TFriendsAccountSearchPageController::setShowCharacterInfo(bool show)
{
    if (std::exchange(showCharacterInfo, show) == show)
        return;
    if (show)
        characterInfo.showDialogTab(ECharacterInfoDataType::Inspection);
    else
        characterInfo.hideDialogTab();
    emit showBackButton(show);
    emit showCharacterInfoChanged();
}

void TFriendsAccountSearchPageController::openCyclopediaCharacterInfo(int CharacterID)
{
    const auto& shown = result().characters;
    const auto chosen = std::ranges::find(shown, quint32(CharacterID), &TAccountCharacterListEntry::characterID);
    characterInfo.setCharacterId(quint32(CharacterID), chosen == shown.end() ? QString() : chosen->characterName);
    setShowCharacterInfo(true);
}

void TFriendsAccountSearchPageController::refreshCurrentCharacterInfo()
{
    characterInfo.showDialogTab(characterInfo.getCurrentCategory());
}

void TFriendsAccountSearchPageController::onNoPermissionToInspectCharacter()
{
    characterInfo.showDialogTab(ECharacterInfoDataType::GeneralStats);
}

// Flags

void TFriendsAccountSearchPageController::setFlag(bool& flag, bool value, TChange changed)
{
    if (std::exchange(flag, value) != value)
        emit(this->*changed)();
}

void TFriendsAccountSearchPageController::setShowEmptyTab(bool show)
{
    setFlag(showEmptyTab, show, &TFriendsAccountSearchPageController::showEmptyTabChanged);
}

void TFriendsAccountSearchPageController::setShowNoResultsFound(bool show)
{
    setFlag(showNoResultsFound, show, &TFriendsAccountSearchPageController::showNoResultsFoundChanged);
}

void TFriendsAccountSearchPageController::setShowLoadingComponent(bool show)
{
    setFlag(showLoadingComponent, show, &TFriendsAccountSearchPageController::showLoadingComponentChanged);
}

void TFriendsAccountSearchPageController::setDisableButtonsAfterClick(bool disable)
{
    setFlag(disableButtonsAfterClick, disable, &TFriendsAccountSearchPageController::disableButtonsAfterClickChanged);
}

}
