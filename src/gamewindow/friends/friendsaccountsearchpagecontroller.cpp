#include "gamewindow/friends/friendsaccountsearchpagecontroller.h"

#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "game/igamesession.h"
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
    : characterInfo(std::move(clientOptions), qmlEngine, parentItem), confirmation(qmlEngine, parentItem)
{
    confirmation.setCloseOnButtonClick(true);
    connect(&confirmation, &TMessageDialogController::acceptClicked, this, &T::block);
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
    searches.forget();
    orders.forget();
    confirmation.close();
    result = {};
    showNothing();
    if (!storage)
        return;

    const auto& search = storage->accountSearch;
    sessionConnections.follow(search, &TFriendsAccountSearchStorage::receivedAccountSearchResults, this,
                              &T::onResultsReceived);
    sessionConnections.follow(search, &TFriendsAccountSearchStorage::receivedNoResultsFound, this, &T::onNothingFound);
    sessionConnections.follow(handler, &THandler::genericFriendSystemError, this, &T::onErrorReceived);
    sessionConnections.follow(session, &game::IGameSession::somethingRefused, this, [this] { orders.forget(); });
}

void T::showDialogTab()
{
    if (searches.haveNotCome())
        searches.forget();
    showNothing();
}

void T::hideDialogTab()
{
    showNothing();
    setShowCharacterInfo(false);
    confirmation.close();
}

void T::showNothing()
{
    setShowEmptyTab(true);
    setShowNoResultsFound(false);
}

QString T::lastGameLogin() const
{
    return storage ? shared::formatDate(result.lastGameLogin) : qtTrId("dummy_unknown");
}

bool T::isOwnAccount() const
{
    const auto player = gameSession ? gameSession->getCreatureStorage()->getPlayerCreature() : nullptr;
    return player && std::ranges::find(result.characters, player->getName(),
                                       &TAccountCharacterListEntry::characterName) != result.characters.end();
}

bool T::isWanted(const TAccountSearchResult& received)
{
    if (orders.areOnTheWay(received.accountID)) {
        orders.receive(received.accountID);
        return !showEmptyTab && received.accountID == result.accountID;
    }
    const auto isItsCharacter = [&](const QString& name) {
        return std::ranges::any_of(received.characters, [&](const TAccountCharacterListEntry& character) {
            return character.characterName.compare(name, Qt::CaseInsensitive) == 0;
        });
    };
    // Its owner may hide the character that was searched for.
    return isLastSearchAnswered(searches.oldest(isItsCharacter).value_or(oldestSearch()));
}

bool T::isLastSearchAnswered(const QString& name)
{
    return searches.receiveWanted(name) || !searches.isLastOnTheWay();
}

QString T::oldestSearch() const
{
    return searches.oldest([](const QString&) { return true; }).value_or(QString());
}

void T::onNothingFound()
{
    if (isLastSearchAnswered(oldestSearch()))
        setShowNoResultsFound(true);
}

void T::onErrorReceived()
{
    // It doesn't say what it is about.
    if (orders.lastWanted())
        orders.forget();
    else
        searches.fail(oldestSearch());
}

void T::onResultsReceived()
{
    const TAccountSearchResult& received = storage->accountSearch->getResult();
    const bool isNothingFound = received.accountID == 0;
    if (isNothingFound || !isWanted(received))
        return;
    result = received;
    setShowEmptyTab(false);
    setShowNoResultsFound(false);
    // Documents let go of the old lists with the signal.
    const auto oldCharacters =
        std::exchange(characters, std::make_unique<TAccountCharacterListData>(result.characters));
    const auto oldBadges = std::exchange(badges, std::make_unique<TAccountBadgeListData>(result.badges));
    emit dataChanged();
    emit disableButtonsAfterClickChanged();
}

// The player's wishes

void T::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    input::act(
        pGameAction, this,
        input::on(input::EGameActionType::FriendsDialogSearchAccount, [this](const input::payload::TAccount& account) {
            onClickedSearchForCharacter(account.accountName);
        }));
}

void T::onClickedSearchForCharacter(const QString& SearchString)
{
    if (!handler)
        return;
    showNothing();
    searches.ask(SearchString);
    handler->searchAccount(SearchString);
}

void T::onClickedInviteAsFriend()
{
    if (!handler)
        return;
    orders.ask(result.accountID);
    handler->inviteAccount(result.accountID);
}

void T::onClickedSetOnBlacklist()
{
    accountToBlock = result.accountID;
    if (!result.isFriendOrInvited)
        return block();
    const QString name = result.characters.empty() ? QString() : result.characters.front().characterName;
    confirmation.showMessage(qtTrId("friends_block_confirmation_title"), qtTrId("friends_block_confirmation").arg(name),
                             createYesNoMessageDialogButtons());
}

void T::block()
{
    if (!handler)
        return;
    orders.ask(accountToBlock);
    handler->addToBlacklist(accountToBlock);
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
    const auto chosen =
        std::ranges::find(result.characters, quint32(CharacterID), &friends::TAccountCharacterListEntry::characterID);
    characterInfo.setCharacterId(quint32(CharacterID),
                                 chosen == result.characters.end() ? QString() : chosen->characterName);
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

}
