#include "gamewindow/highscores/highscoresdialogcontroller.h"

#include "game/igamesession.h"
#include "input/gameactions.h"
#include "shared/numbers.h"
#include "shared/text/timetexts.h"
#include "shared/time/clockservice.h"

namespace velmo::gamewindow {

using namespace highscores;
using T = THighscoresDialogController;

namespace {

enum ERole { Rank = Qt::UserRole + 1, Character, Vocation, Score, World, Level, LoyaltyTitle, IsOwnCharacter };

/// Of the first that fits; 0 without one.
template <typename Choices, typename Value, typename Projection = std::identity>
int positionOf(const Choices& choices, const Value& value, Projection projection = {})
{
    const auto found = std::ranges::find(choices, value, projection);
    return found == choices.end() ? 0 : int(found - choices.begin());
}

int idAt(const std::vector<THighscoreChoice>& choices, int index, int otherwise)
{
    return index >= 0 && index < std::ssize(choices) ? choices[index].id : otherwise;
}

QStringList namesOf(const std::vector<THighscoreChoice>& choices)
{
    QStringList names;
    for (const THighscoreChoice& choice : choices)
        names << choice.name;
    return names;
}

}

QHash<int, QByteArray> THighscoresEntriesModel::roleNames() const
{
    return {
        {Rank, "rank"},   {Character, "character"}, {Vocation, "vocation"},         {Score, "score"},
        {World, "world"}, {Level, "level"},         {LoyaltyTitle, "loyaltyTitle"}, {IsOwnCharacter, "isOwnCharacter"}};
}

QVariant THighscoresEntriesModel::dataForEntry(const THighscoreEntry& entry, int role) const
{
    switch (role) {
    case Rank:
        return entry.rank;
    case Character:
        return entry.character;
    case Vocation:
        return entry.vocation;
    case Score:
        return shared::formatNumberWithSeparators(entry.score);
    case World:
        return entry.world;
    case Level:
        return int(entry.level);
    case LoyaltyTitle:
        return entry.loyaltyTitle;
    case IsOwnCharacter:
        return entry.isOwnCharacter;
    default:
        return {};
    }
}

THighscoresDialogController::THighscoresDialogController(std::shared_ptr<shared::IClockService> clock,
                                                         QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TDialogControllerBase(qmlEngine, parentItem), clock(std::move(clock))
{
    secondTimer.callOnTimeout(this, &T::dataAgeChanged);
    connect(this, &T::dataChanged, this, &T::dataAgeChanged);
    connect(this, &T::dialogClosed, &secondTimer, &QTimer::stop);
}

THighscoresDialogController::~THighscoresDialogController()
{
    destroyItems();
}

void THighscoresDialogController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    close();
    connections.disconnectAll();
    gameSession = session;
    if (!session)
        return;
    const auto storage = session->getHighscoresStorage();
    connections.follow(storage, &THighscoresStorage::highScoresUpdated, this, &T::onHighScoresUpdated);
    connections.follow(storage, &THighscoresStorage::highScoresError, this, &T::onHighScoresError);
}

void THighscoresDialogController::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    if (!action || action->getType() != input::EGameActionType::OpenHighscoresDialog)
        return;
    showDialog();
    request({.world = THighscoresRequest::OwnWorld});
}

void THighscoresDialogController::showDialog()
{
    close();
    worldIndex = protectionIndex = vocationIndex = categoryIndex = -1;
    selectedWorldTypes.clear();
    entries.setEntries({});
    setState(true, true);
    ensureItemCreated();
    show();
    secondTimer.start(std::chrono::seconds(1));
}

void THighscoresDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/HighscorePage.qml");
}

const THighscoresPage& THighscoresDialogController::page() const
{
    static const THighscoresPage none;
    return gameSession ? gameSession->getHighscoresStorage()->getPage() : none;
}

QStringList THighscoresDialogController::availableWorlds() const
{
    QStringList names = {qtTrId("highscores_worlds_all")};
    for (const QString& world : page().worlds)
        names << world;
    return names;
}

QStringList THighscoresDialogController::availableProtectionTypes() const
{
    return {qtTrId("highscores_protection_any"), qtTrId("highscores_protection_unprotected"),
            qtTrId("highscores_protection_protected"), qtTrId("highscores_protection_initially_protected")};
}

QStringList THighscoresDialogController::availableVocations() const
{
    return namesOf(page().vocations);
}

QStringList THighscoresDialogController::availableCategories() const
{
    return namesOf(page().categories);
}

QStringList THighscoresDialogController::worldTypeNames() const
{
    return {qtTrId("highscores_world_pvp_open"), qtTrId("highscores_world_pvp_optional"),
            qtTrId("highscores_world_pvp_hardcore"), qtTrId("highscores_world_pvp_retro_open"),
            qtTrId("highscores_world_pvp_retro_hardcore")};
}

QString THighscoresDialogController::dataActualisationText() const
{
    if (page().dataTime == 0)
        return {};
    const qint64 age = clock->currentDateTime().toMSecsSinceEpoch() - page().dataTime * 1000;
    return qtTrId("highscores_refreshtext").arg(shared::formatSecondsOrMinutes(std::max<qint64>(age, 0)));
}

THighscoresRequest THighscoresDialogController::filteredRequest(int pageNumber) const
{
    constexpr int AnyProtection = -1;
    const THighscoresPage& shown = page();
    const bool isOneWorld = worldIndex > 0 && worldIndex <= std::ssize(shown.worlds);
    return {.page = pageNumber,
            .category = idAt(shown.categories, categoryIndex, 0),
            .world = isOneWorld ? shown.worlds[worldIndex - 1] : QString(),
            .vocation = idAt(shown.vocations, vocationIndex, -1),
            .worldTypes = {selectedWorldTypes.begin(), selectedWorldTypes.end()},
            .worldProtection = std::max(protectionIndex, 0) + AnyProtection};
}

void THighscoresDialogController::request(const THighscoresRequest& wanted)
{
    if (!gameSession)
        return;
    setState(true, hasData);
    gameSession->getHighscoresProtocolMessageHandler()->requestHighscores(wanted);
}

void THighscoresDialogController::showPage(int number)
{
    if (number >= 1 && number <= totalPages() && number != selectedPage())
        request(filteredRequest(number));
}

void THighscoresDialogController::onClickedShowMyPlaceButton()
{
    THighscoresRequest own = filteredRequest(selectedPage());
    own.type = THighscoresRequest::OwnRank;
    own.worldTypes.clear();
    own.worldProtection = -1;
    request(own);
}

void THighscoresDialogController::applyFilters()
{
    request(filteredRequest(1));
}

void THighscoresDialogController::toggleSelectedWorldType(int WorldType)
{
    if (selectedWorldTypes.erase(WorldType) == 0)
        selectedWorldTypes.insert(WorldType);
    emit selectedWorldTypesChanged();
}

void THighscoresDialogController::onHighScoresUpdated()
{
    const THighscoresPage& shown = page();
    entries.setEntries(shown.entries);
    // The lists first: the indexes below are places in them.
    emit dataChanged();

    const auto world = std::ranges::find(shown.worlds, shown.selectedWorld);
    worldIndex = world == shown.worlds.end() ? 0 : int(world - shown.worlds.begin()) + 1;
    protectionIndex = shown.worldProtection + 1;
    vocationIndex = positionOf(shown.vocations, shown.selectedVocation, &THighscoreChoice::id);
    categoryIndex = positionOf(shown.categories, shown.selectedCategory, &THighscoreChoice::id);
    selectedWorldTypes = {shown.worldTypes.begin(), shown.worldTypes.end()};
    emit indexOfSelectedWorldChanged();
    emit indexOfSelectedProtectionTypeChanged();
    emit indexOfSelectedVocationChanged();
    emit indexOfSelectedCategoryChanged();
    emit selectedWorldTypesChanged();
    setState(false, true);
}

void THighscoresDialogController::onHighScoresError()
{
    if (gameSession->getHighscoresStorage()->getErrorCode() != THighscoresStorage::NoData)
        return;
    entries.setEntries({});
    setState(false, false);
}

void THighscoresDialogController::setState(bool loading, bool available)
{
    if (std::exchange(isLoading, loading) != loading)
        emit showLoadingComponentChanged();
    if (std::exchange(hasData, available) != available)
        emit dataAvailableChanged();
}

}
