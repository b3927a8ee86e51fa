#include "gamewindow/friends/friendsaccountsearchpagecontroller.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/colors.h"
#include "shared/text/timetexts.h"

namespace velmo::gamewindow {

using namespace friends;
using T = TFriendsAccountSearchPageController;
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
    using TInfo = TCharacterInfoDialogController;
    connect(&characterInfo, &TInfo::errorLoadingCharacter, this, &T::onErrorLoadingCharacter);
    connect(&characterInfo, &TInfo::noPermissionsToViewCharacter, this, &T::onNoPermissionToDisplayCharacterSummary);
    connect(&characterInfo, &TInfo::noPermissionsToInspectCharacter, this, &T::onNoPermissionToInspectCharacter);
    connect(&characterInfo, &TInfo::publishGameAction, this, &T::publishGameAction);
}

void T::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    sessionConnections.disconnectAll();
    TFriendsPage::setGameSession(session);
    characterInfo.setGameSession(session);
    showNothing();
    if (!storage)
        return;

    const auto& search = storage->accountSearch;
    sessionConnections.follow(search, &TFriendsAccountSearchStorage::receivedAccountSearchResults, this,
                              &T::onResultsReceived);
    sessionConnections.follow(search, &TFriendsAccountSearchStorage::receivedNoResultsFound, this, [this] {
        setShowEmptyTab(true);
        setShowNoResultsFound(true);
    });
    sessionConnections.follow(handler, &THandler::errorReceived, this, [this] {
        setShowLoadingComponent(false);
        setDisableButtonsAfterClick(false);
    });
}

void T::showDialogTab()
{
    showNothing();
}

void T::hideDialogTab()
{
    showNothing();
    setShowCharacterInfo(false);
}

void T::showNothing()
{
    setShowEmptyTab(true);
    setShowLoadingComponent(false);
    setShowNoResultsFound(false);
}

const TAccountSearchResult& T::result() const
{
    static const TAccountSearchResult nothing;
    return storage ? storage->accountSearch->getResult() : nothing;
}

QString T::lastGameLogin() const
{
    return storage ? shared::formatDate(result().lastGameLogin) : qtTrId("dummy_unknown");
}

void T::onResultsReceived()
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

void T::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    input::act(
        pGameAction, this,
        input::on(input::EGameActionType::FriendsDialogSearchAccount, [this](const input::payload::TAccount& account) {
            showNothing();
            onClickedSearchForCharacter(account.accountName);
        }));
}

void T::onClickedSearchForCharacter(const QString& SearchString)
{
    if (!handler)
        return;
    setShowLoadingComponent(true);
    handler->searchAccount(SearchString);
}

void T::onClickedInviteAsFriend()
{
    if (!handler)
        return;
    handler->inviteAccount(result().accountID);
    setDisableButtonsAfterClick(true);
}

void T::onClickedSetOnBlacklist()
{
    if (!handler)
        return;
    handler->addToBlacklist(result().accountID);
    setDisableButtonsAfterClick(true);
}

// A character's pages

void T::setShowCharacterInfo(bool show)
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

void T::openCyclopediaCharacterInfo(int CharacterID)
{
    const auto& shown = result().characters;
    const auto chosen = std::ranges::find(shown, quint32(CharacterID), &TAccountCharacterListEntry::characterID);
    characterInfo.setCharacterId(quint32(CharacterID), chosen == shown.end() ? QString() : chosen->characterName);
    setShowCharacterInfo(true);
}

void T::refreshCurrentCharacterInfo()
{
    characterInfo.showDialogTab(characterInfo.getCurrentCategory());
}

void T::onNoPermissionToInspectCharacter()
{
    characterInfo.showDialogTab(ECharacterInfoDataType::GeneralStats);
}

// Flags

void T::setFlag(bool& flag, bool value, TChange changed)
{
    if (std::exchange(flag, value) != value)
        emit(this->*changed)();
}

void T::setShowEmptyTab(bool show)
{
    setFlag(showEmptyTab, show, &T::showEmptyTabChanged);
}

void T::setShowNoResultsFound(bool show)
{
    setFlag(showNoResultsFound, show, &T::showNoResultsFoundChanged);
}

void T::setShowLoadingComponent(bool show)
{
    setFlag(showLoadingComponent, show, &T::showLoadingComponentChanged);
}

void T::setDisableButtonsAfterClick(bool disable)
{
    setFlag(disableButtonsAfterClick, disable, &T::disableButtonsAfterClickChanged);
}

}
