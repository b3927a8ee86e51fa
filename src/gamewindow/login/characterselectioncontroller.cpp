#include "gamewindow/login/characterselectioncontroller.h"

#include "config/clientoptions.h"
#include "input/gameactions.h"
#include "shared/crypto/hashhelper.h"
#include "shared/guardedcall.h"
#include "shared/randomnumbergenerator.h"
#include "shared/text/richtext.h"
#include "shared/text/textcolors.h"
#include "shared/time/clockservice.h"
#include "shared/time/serverclock.h"

#include <QCoreApplication>
#include <span>

namespace velmo::gamewindow {

using namespace authentication;
using namespace std::chrono_literals;
using config::EClientOption;
using game::EPremiumFeature;
using game::EPremiumStatus;

namespace {

constexpr quint32 FewPremiumDays = 14;

/// The first of the three advertised features is one of these.
constexpr EPremiumFeature PremiumFeaturePriorityList[] = {
    EPremiumFeature::Areas,
    EPremiumFeature::TravelByBoat,
    EPremiumFeature::Spells,
    EPremiumFeature::Outfits,
    EPremiumFeature::XpBoost,
    EPremiumFeature::OfflineTraining,
    EPremiumFeature::RefinedQuickLoot,
    EPremiumFeature::Stash,
};

/// A hash instead of the name, since several people may share a computer.
QByteArray pinOf(const QString& characterName)
{
    return shared::THashHelper().sha256(characterName.toLocal8Bit());
}

int dailyRewardSortRank(EDailyRewardState state)
{
    using enum EDailyRewardState;
    return state == DailyRewardStateNotCollected ? 0 : state == DailyRewardStateCollected ? 1 : 2;
}

EPremiumFeature pickAtRandom(std::span<const EPremiumFeature> features)
{
    return features[shared::TRandomNumberGenerator::instance()->getInteger(0, quint32(features.size() - 1))];
}

}

TCharacterSelectionController::TCharacterSelectionController(std::shared_ptr<config::TClientOptions> clientOptions,
                                                             std::shared_ptr<shared::IClockService> clock,
                                                             QQmlEngine* qmlEngine, QQuickItem* parentItem,
                                                             QObject* parent)
    : TDialogControllerBase(qmlEngine, parentItem, parent)
    , clientOptions(std::move(clientOptions))
    , clock(std::move(clock))
{
    collator.setNumericMode(true);
    collator.setCaseSensitivity(Qt::CaseInsensitive);
    autoCloseTimer.setInterval(30s);
    serverSaveCheckTimer.setInterval(1s);

    using T = TCharacterSelectionController;
    connect(&autoCloseTimer, &QTimer::timeout, this, &T::onCancelClicked);
    connect(&serverSaveCheckTimer, &QTimer::timeout, this, &T::checkServerSave);
    connect(this->clientOptions.get(), &config::TClientOptions::characterSelectionControllerOptionsChanged, this,
            &T::onOptionsChanged);
}

TCharacterSelectionController::~TCharacterSelectionController()
{
    destroyItems();
}

void TCharacterSelectionController::openCharacterSelection()
{
    refreshPremiumFeatures();
    ensureItemCreated();
    show();
    autoCloseTimer.start();
    serverSaveCheckTimer.start();
    qApp->installEventFilter(this);
}

void TCharacterSelectionController::closeCharacterSelection()
{
    qApp->removeEventFilter(this);
    autoCloseTimer.stop();
    serverSaveCheckTimer.stop();
    close();
}

void TCharacterSelectionController::ensureItemCreated()
{
    createItems("qrc:/qml/CharacterSelection.qml");
}

bool TCharacterSelectionController::eventFilter(QObject*, QEvent* event)
{
    switch (event->type()) {
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
    case QEvent::Wheel:
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
        autoCloseTimer.start();
        break;
    default:
        break;
    }
    return false;
}

void TCharacterSelectionController::onCancelClicked()
{
    shared::callGuarded(this, [this] {
        closeCharacterSelection();
        emit abort();
    });
}

// The list

void TCharacterSelectionController::setCharacterData(const TCharacterList& newCharacters, const TWorldList& newWorlds,
                                                     const TPlaySessionData& session)
{
    if (newCharacters == characters && newWorlds == worlds && session.ticketPurchaseState == ticketPurchaseState &&
        session.tournamentCyclePhase == tournamentCyclePhase)
        return checkServerSave();

    characters = newCharacters;
    worlds = newWorlds;
    ticketPurchaseState = session.ticketPurchaseState;
    tournamentCyclePhase = session.tournamentCyclePhase;
    renewDailyRewards();
    rebuildCharacterList();
}

void TCharacterSelectionController::onOptionsChanged()
{
    rebuildCharacterList();
    emit optionsChanged();
}

void TCharacterSelectionController::rebuildCharacterList()
{
    TQmlRows<TRow> newRows;
    for (const TPlaydataCharacter& character : characters) {
        if (character.isHidden && !getShowHiddenCharacters())
            continue;
        newRows.push_back(
            std::make_unique<TRow>(character, worldOf(character), tournamentCyclePhase, ticketPurchaseState));
        newRows.back()->isPinned = clientOptions->pinnedCharacters().contains(pinOf(character.name));
    }
    std::ranges::sort(newRows, [this](const auto& a, const auto& b) { return compareCharacterRows(*a, *b); });
    showRows(rows, std::move(newRows), this, &TCharacterSelectionController::characterListChanged);
}

TPlaydataWorld TCharacterSelectionController::worldOf(const TPlaydataCharacter& character) const
{
    const auto world = worlds.find(character.worldId);
    return world != worlds.end() ? world->second : TPlaydataWorld();
}

bool TCharacterSelectionController::compareCharacterRows(const TRow& a, const TRow& b) const
{
    if (a.isPinned != b.isPinned)
        return a.isPinned;
    if (const int order = compareColumn(a, b); order != 0)
        return (order < 0) == (getSortOrder() == Qt::AscendingOrder);
    return collator.compare(a.characterName, b.characterName) < 0;
}

int TCharacterSelectionController::compareColumn(const TRow& a, const TRow& b) const
{
    switch (getSortColumn()) {
    case OutfitColumn:
        return a.outfit->id - b.outfit->id;
    case NameColumn:
        return collator.compare(a.characterName, b.characterName);
    case StatusColumn:
        return dailyRewardSortRank(a.dailyRewardState) - dailyRewardSortRank(b.dailyRewardState);
    case LevelColumn:
        return a.level.toInt() - b.level.toInt();
    case VocationColumn:
        return collator.compare(a.vocation, b.vocation);
    case WorldColumn:
        return collator.compare(a.world, b.world);
    default:
        return 0;
    }
}

QList<QObject*> TCharacterSelectionController::getCharacterList() const
{
    return listOf(rows);
}

void TCharacterSelectionController::setLastSelectedCharacterName(const QString& name)
{
    if (std::exchange(lastSelectedCharacterName, name) != name)
        emit characterListChanged();
}

int TCharacterSelectionController::getLastSelectedIndex() const
{
    const auto row = std::ranges::find(rows, lastSelectedCharacterName, &TRow::characterName);
    return row != rows.end() ? int(row - rows.begin()) : 0;
}

int TCharacterSelectionController::getCharacterIndexForSearchString(const QString& SearchString) const
{
    const auto matches = [&](const QString& name) { return name.contains(SearchString, Qt::CaseInsensitive); };
    const auto row = std::ranges::find_if(rows, matches, &TRow::characterName);
    return row != rows.end() ? int(row - rows.begin()) : -1;
}

void TCharacterSelectionController::checkServerSave()
{
    if (renewDailyRewards())
        rebuildCharacterList();
}

bool TCharacterSelectionController::renewDailyRewards()
{
    const QDateTime serverSave = shared::lastServerSaveDateTime(clock->currentDateTime());
    bool isAnyRenewed = false;
    for (TPlaydataCharacter& character : characters) {
        if (character.dailyRewardState == EDailyRewardState::DailyRewardStateCollected &&
            character.dailyRewardTime < serverSave) {
            character.dailyRewardState = EDailyRewardState::DailyRewardStateNotCollected;
            isAnyRenewed = true;
        }
    }
    return isAnyRenewed;
}

// Choosing

void TCharacterSelectionController::onCharacterSelectionConfirmed(const QList<int>& SelectedCharacters)
{
    QStringList names;
    for (const int index : SelectedCharacters)
        if (index >= 0 && index < std::ssize(rows))
            names += rows[index]->characterName;
    shared::callGuarded(this, [&] { confirm(names); });
}

void TCharacterSelectionController::confirmCharacterByName(const QString& name)
{
    confirm({name});
}

void TCharacterSelectionController::confirm(const QStringList& names)
{
    pendingLogins.clear();
    for (const QString& name : names) {
        const auto character = std::ranges::find(characters, name, &TPlaydataCharacter::name);
        if (name.isEmpty() || character == characters.end())
            continue;
        const TPlaydataWorld world = worldOf(*character);
        pendingLogins.push_back({name, world.unprotectedAddress, world.protectedAddress, world.unprotectedPort,
                                 world.protectedPort, world.name, character->isTutorial, character->isMale});
    }
    if (!pendingLogins.empty())
        emit requestCharacterLogin(TCharacterLoginData(pendingLogins.front()));
}

void TCharacterSelectionController::clearTutorialFlag(const QString& characterName)
{
    if (const auto found = std::ranges::find(characters, characterName, &TPlaydataCharacter::name);
        found != characters.end())
        found->isTutorial = false;
    for (TCharacterLoginData& login : pendingLogins)
        if (login.characterName == characterName)
            login.isTutorialCharacter = false;
}

// Options

uint TCharacterSelectionController::getSortColumn() const
{
    return uint(clientOptions->getIntOption(EClientOption::CharacterSelectionSortColumn));
}

Qt::SortOrder TCharacterSelectionController::getSortOrder() const
{
    return clientOptions->getBoolOption(EClientOption::CharacterSelectionSortAscendingOrder) ? Qt::AscendingOrder
                                                                                             : Qt::DescendingOrder;
}

void TCharacterSelectionController::setSortOrder(uint Column, Qt::SortOrder SortOrder)
{
    clientOptions->setIntOption(EClientOption::CharacterSelectionSortColumn, int(Column));
    clientOptions->setBoolOption(EClientOption::CharacterSelectionSortAscendingOrder, SortOrder == Qt::AscendingOrder);
}

bool TCharacterSelectionController::getShowHiddenCharacters() const
{
    return clientOptions->getBoolOption(EClientOption::CharacterSelectionShowHidden);
}

void TCharacterSelectionController::setShowHiddenCharacters(bool Show)
{
    clientOptions->setBoolOption(EClientOption::CharacterSelectionShowHidden, Show);
}

bool TCharacterSelectionController::getShowOutfits() const
{
    return clientOptions->getBoolOption(EClientOption::CharacterSelectionShowOutfits);
}

void TCharacterSelectionController::setShowOutfits(bool Show)
{
    clientOptions->setBoolOption(EClientOption::CharacterSelectionShowOutfits, Show);
}

bool TCharacterSelectionController::getSmoothFiltering() const
{
    return clientOptions->isSmoothFilteringEnabled();
}

void TCharacterSelectionController::onPinnedChanged(const QString& CharName, bool IsPinned)
{
    std::set<QByteArray> pins = clientOptions->pinnedCharacters();
    if (IsPinned)
        pins.insert(pinOf(CharName));
    else
        pins.erase(pinOf(CharName));
    clientOptions->setPinnedCharacters(pins);
}

// Premium

void TCharacterSelectionController::setAccountPremiumStatus(EPremiumStatus status, quint32 daysLeft)
{
    if (status == premiumStatus && daysLeft == premiumDaysLeft)
        return;
    premiumStatus = status;
    premiumDaysLeft = daysLeft;
    emit accountPremiumStatusChanged();
}

void TCharacterSelectionController::setAccountStatus(EAccountStatus status)
{
    if (std::exchange(accountStatus, status) != status)
        emit accountPremiumStatusChanged();
}

QString TCharacterSelectionController::accountStatusName() const
{
    if (accountStatus == EAccountStatus::Frozen)
        return qtTrId("characterselection_status_frozen");
    if (accountStatus == EAccountStatus::Suspended)
        return qtTrId("characterselection_status_suspended");
    if (premiumStatus == EPremiumStatus::Free)
        return qtTrId("characterselection_status_free");
    if (premiumStatus == EPremiumStatus::PremiumWithoutEnd)
        return qtTrId("characterselection_status_free_premium");
    return qtTrId("characterselection_status_premium");
}

QString TCharacterSelectionController::getAccountPremiumStatus() const
{
    const QString name = accountStatusName();
    if (accountStatus != EAccountStatus::Normal || premiumStatus != EPremiumStatus::PremiumWithEnd)
        return name;

    QString days = premiumDaysLeft == 1 ? qtTrId("characterselection_status_premiumtime")
                                        : qtTrId("characterselection_status_premiumtime_plural");
    days = days.arg(premiumDaysLeft);
    if (premiumDaysLeft < FewPremiumDays)
        shared::wrapInColorMarkup(days, shared::WarningColor);
    return QStringLiteral("%1 (%2)").arg(name, days);
}

bool TCharacterSelectionController::getShowGetPremiumButton() const
{
    return !isPremium() || (premiumStatus == EPremiumStatus::PremiumWithEnd && premiumDaysLeft < FewPremiumDays);
}

void TCharacterSelectionController::refreshPremiumFeatures()
{
    constexpr int ShownFeatures = 3;
    std::vector<EPremiumFeature> unpicked;
    for (const auto& [feature, message] : premiumMessages)
        unpicked.push_back(feature);

    premiumFeaturesModel.clear();
    while (premiumFeaturesModel.size() < ShownFeatures) {
        const auto feature =
            premiumFeaturesModel.empty() ? pickAtRandom(PremiumFeaturePriorityList) : pickAtRandom(unpicked);
        std::erase(unpicked, feature);
        premiumFeaturesModel += premiumMessages.at(feature).get();
    }
    emit premiumFeaturesChanged();
}

void TCharacterSelectionController::onGetPremiumClicked()
{
    emit publishGameAction(input::makeGameAction<input::TGameActionOpenGetPremiumUrl>());
}

void TCharacterSelectionController::onMorePremiumFeaturesClicked()
{
    emit publishGameAction(
        input::makeGameAction<input::TGameActionSimple>(input::EGameActionType::OpenPremiumFeaturesUrl));
}

}
