#include "gamewindow/cyclopedia/housesinfodialogcontroller.h"

#include "creatures/creature.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/staticdata.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "qmlcomponents/texthelperqmlservice.h"
#include "shared/numbers.h"
#include "shared/text/timetexts.h"
#include "shared/time/serverclock.h"
#include "world/ambientlightstorage.h"

#include <cmath>

namespace velmo::gamewindow {

using namespace cyclopedia;
using namespace worldmap;
using TEnums = qmlcomponents::TVelmoEnumsQmlType;

namespace {

constexpr int TownRequestDelay = 5;
constexpr float HalfSize = 0.5f;
/// In days.
constexpr int LongestNotice = 30;

constexpr std::pair<EHouseState, const char*> StateFilters[] = {
    {EHouseState::AllStates, QT_TRID_NOOP("houses_filter_all_states")},
    {EHouseState::Auctioned, QT_TRID_NOOP("houses_filter_auctioned")},
    {EHouseState::Rented, QT_TRID_NOOP("houses_filter_rented")},
};

/// By EHousSortOrder.
constexpr const char* SortOrders[] = {
    QT_TRID_NOOP("houses_sort_by_name"),        QT_TRID_NOOP("houses_sort_by_size"),
    QT_TRID_NOOP("houses_sort_by_rent"),        QT_TRID_NOOP("houses_sort_by_bid"),
    QT_TRID_NOOP("houses_sort_by_auction_end"),
};

struct TResultTexts {
    EHouseAction action;
    const char* success;
    const char* failure;
    /// Null for a bid, whose reasons need to know the character.
    QString (*reason)(int errorCode);
};

constexpr TResultTexts ResultTexts[] = {
    {EHouseAction::Bid, QT_TRID_NOOP("houses_actions_bid_success"), QT_TRID_NOOP("houses_actions_bid_failed"), nullptr},
    {EHouseAction::MoveOut, QT_TRID_NOOP("houses_actions_move_out_success"),
     QT_TRID_NOOP("houses_actions_move_out_failed"), getOwnHouseErrorText},
    {EHouseAction::Transfer, QT_TRID_NOOP("houses_actions_transfer_success"),
     QT_TRID_NOOP("houses_actions_transfer_failed"), getOwnHouseErrorText},
    {EHouseAction::CancelMoveOut, QT_TRID_NOOP("houses_actions_cancel_move_out_success"),
     QT_TRID_NOOP("houses_actions_cancel_move_out_failed"), getOwnHouseErrorText},
    {EHouseAction::CancelTransfer, QT_TRID_NOOP("houses_actions_cancel_transfer_success"),
     QT_TRID_NOOP("houses_actions_cancel_transfer_failed"), getOwnHouseErrorText},
    {EHouseAction::AcceptTransfer, QT_TRID_NOOP("houses_actions_accept_transfer_success"),
     QT_TRID_NOOP("houses_actions_accept_transfer_failed"), getIncomingTransferErrorText},
    {EHouseAction::RejectTransfer, QT_TRID_NOOP("houses_actions_reject_transfer_success"),
     QT_TRID_NOOP("houses_actions_reject_transfer_failed"), getIncomingTransferErrorText},
    // Always the last: for an action that this client doesn't know.
    {EHouseAction::None, "", "", [](int) { return qtTrId("error_code_internal"); }},
};

/// %1 is the house's name, the others follow.
template <typename... TTexts>
TQuestionText questionAbout(const THouseInformation& house, const char* textId, const TTexts&... texts)
{
    return {qtTrId("houses_action_confirm_caption"),
            qtTrId(textId).arg(house.staticPart.name.toHtmlEscaped(), QString(texts).toHtmlEscaped()...)};
}

QDateTime serverSaveOf(const QDateTime& date)
{
    return {date.toTimeZone(shared::serverTimeZone()).date(), shared::ServerSaveTime, shared::serverTimeZone()};
}

}

THousesInfoDialogController::THousesInfoDialogController(QQmlEngine* engine, QQuickItem* dialogParent)
    : resultDialog(engine, dialogParent), question(engine, dialogParent)
{
    using T = THousesInfoDialogController;
    resultDialog.useStyledText = question.useStyledText = true;
    connect(&question, &TLiveQuestion::acceptClicked, this, &T::houseActionConfirmed);

    townRequestTimer.setSingleShot(true);
    townRequestTimer.setInterval(TownRequestDelay);
    connect(&townRequestTimer, &QTimer::timeout, this, &T::requestTown);

    using TProxy = THousesSortProxyModel;
    for (const auto& [changed, ownSignal] : {std::pair(&TProxy::townFilterChanged, &T::townFilterChanged),
                                             std::pair(&TProxy::stateFilterChanged, &T::stateFilterChanged),
                                             std::pair(&TProxy::houseTypeFilterChanged, &T::houseTypeFilterChanged),
                                             std::pair(&TProxy::sortOrderChanged, &T::sortOrderChanged)}) {
        connect(&houses, changed, this, ownSignal);
        connect(&houses, changed, this, &T::currentHouseIdChanged);
    }
}

THousesInfoDialogController::~THousesInfoDialogController() = default;

// The session

void THousesInfoDialogController::setGameSession(const std::shared_ptr<game::IGameSession>& newSession)
{
    sessionConnections.disconnectAll();
    question.setGameSession(newSession);
    resultDialog.close();
    townRequestTimer.stop();
    currentHouse = 0;

    session = newSession;
    storage = session ? session->getHousesStorage() : nullptr;
    handler = session ? session->getCyclopediaProtocolMessageHandler() : nullptr;
    ambientLight = session ? session->getAmbientLightStorage() : nullptr;
    preview.setGameSession(session);
    if (session)
        followSession();
    onHouseInformationChanged();
    onCharacterHousesInfoChanged();
    onHousesLimitsChanged();
    onRentAdjustmentPercentChanged();
}

void THousesInfoDialogController::followSession()
{
    using T = THousesInfoDialogController;
    for (const auto changed : {&TAmbientLightStorage::normalizedVelmoTimeOfDayWasChanged,
                               &TAmbientLightStorage::interpolatedVelmoTimeOfDayChanged})
        sessionConnections.follow(ambientLight, changed, this, &T::updateTimeDisplay);
    sessionConnections.follow(storage, &THousesStorage::houseInformationChanged, this, &T::onHouseInformationChanged);
    sessionConnections.follow(storage, &THousesStorage::characterHousesInfoChanged, this,
                              &T::onCharacterHousesInfoChanged);
    sessionConnections.follow(storage, &THousesStorage::housesLimitsChanged, this, &T::onHousesLimitsChanged);
    sessionConnections.follow(storage, &THousesStorage::rentAdjusmentPercentChanaged, this,
                              &T::onRentAdjustmentPercentChanged);
    sessionConnections.follow(handler, &TCyclopediaProtocolMessageHandler::requestHouseActionResultDialog, this,
                              &T::onRequestHouseActionResultDialog);
    updateTimeDisplay();
}

void THousesInfoDialogController::updateTimeDisplay()
{
    timeOfDay = std::fmod(double(ambientLight->getTimeOfDay()), 1.0);
    emit timeOfDayChanged();
}

void THousesInfoDialogController::onHouseInformationChanged()
{
    // The proxy filters and sorts by itself; told to, it would throw the view back to its first row.
    houses.getHousesModel().setEntries(storage ? storage->getHouseInformationList() : std::vector<THouseInformation>());

    QStringList names = storage ? storage->getTownNames() : QStringList();
    names.sort(Qt::CaseInsensitive);
    names.prepend(qtTrId("houses_my_houses_town_name"));
    if (std::exchange(towns, names) != names)
        emit staticDataChanged();
    emit currentHouseIdChanged();
}

void THousesInfoDialogController::onCharacterHousesInfoChanged()
{
    houses.getHousesModel().characterHouses =
        storage ? storage->getCharacterHousesInformation() : TCharacterHousesInformation();
}

void THousesInfoDialogController::onHousesLimitsChanged()
{
    houses.getHousesModel().limits = storage ? storage->getHousesLimits() : THousesLimits();
}

void THousesInfoDialogController::onRentAdjustmentPercentChanged()
{
    houses.getHousesModel().setRentAdjustmentFactor(storage ? storage->getRentAdjustmentFactor() : 1);
}

void THousesInfoDialogController::requestTown()
{
    if (handler)
        handler->requestTownHouses(houses.getTownFilter());
}

// The list

QStringList THousesInfoDialogController::getStateFilters() const
{
    QStringList texts;
    for (const auto& [state, key] : StateFilters)
        texts += qtTrId(key);
    return texts;
}

QStringList THousesInfoDialogController::getSortOrders() const
{
    QStringList texts;
    for (const char* const key : SortOrders)
        texts += qtTrId(key);
    return texts;
}

int THousesInfoDialogController::townFilterCurrentIndex() const
{
    return std::max(0, towns.indexOf(houses.getTownFilter()));
}

int THousesInfoDialogController::stateFilterCurrentIndex() const
{
    const auto* const found =
        std::ranges::find(StateFilters, houses.getStateFilter(), [](const auto& filter) { return filter.first; });
    return found == std::end(StateFilters) ? 0 : int(found - std::begin(StateFilters));
}

void THousesInfoDialogController::setTownFilter(const QString& Town)
{
    requestDynamicDataForTown();
    houses.setTownFilter(Town);
}

void THousesInfoDialogController::setStateFilter(int Index)
{
    if (Index >= 0 && Index < std::ssize(StateFilters))
        houses.setStateFilter(StateFilters[Index].first);
}

void THousesInfoDialogController::setHouseTypeFilter(int HouseType)
{
    houses.setHouseTypeFilter(TEnums::EHouseType(HouseType));
}

void THousesInfoDialogController::setSortOrder(int SortOrder)
{
    houses.setSortOrder(TEnums::EHousSortOrder(SortOrder));
}

void THousesInfoDialogController::refresh()
{
    if (storage)
        storage->resetHouseStates();
    requestDynamicDataForTown();
}

// The tab

void THousesInfoDialogController::showDialogTab()
{
    // Behind the player's own houses stand the towns. One of them shows until he chooses.
    if (houses.getTownFilter().isEmpty() && towns.size() > 1)
        houses.setTownFilter(towns[1]);
    requestDynamicDataForTown();
}

void THousesInfoDialogController::hideDialogTab()
{
    question.close();
    houses.setTownFilter({});
    houses.setHouseTypeFilter(TEnums::EHouseType::HouseTypeHouseOrFlat);
    houses.setSortOrder(TEnums::EHousSortOrder::HouseSortByName);
    townRequestTimer.stop();
    if (storage)
        storage->resetHouseStates();
    currentHouse = 0;
    emit currentHouseIdChanged();
}

TCyclopediaDialogContext THousesInfoDialogController::captureContext() const
{
    THousesInfoCyclopediaContext context{.town = houses.getTownFilter(),
                                         .state = TEnums::EHouseState(houses.getStateFilter()),
                                         .type = houses.getHouseTypeFilter(),
                                         .sortOrder = houses.getSortOrder(),
                                         .houseId = currentHouse};
    preview.readView(context);
    return context;
}

void THousesInfoDialogController::restoreContext(const TCyclopediaDialogContext& CyclopediaContext)
{
    const auto& context = contextOf<THousesInfoCyclopediaContext>(CyclopediaContext);
    setProperty("disableQmlSelect", true);
    setTownFilter(context.town);
    houses.setStateFilter(EHouseState(context.state));
    houses.setHouseTypeFilter(context.type);
    houses.setSortOrder(context.sortOrder);
    selectHouse(context.houseId);
    preview.restoreView(context);
    setProperty("disableQmlSelect", false);
}

void THousesInfoDialogController::showEntry(const input::payload::TCyclopediaPage& page)
{
    if (page.houseId == 0 || !storage)
        return;
    const TStaticHouseInformation house = storage->getHouseInformation(THouseID(page.houseId)).staticPart;
    restoreContext(THousesInfoCyclopediaContext{.town = house.town,
                                                .state = TEnums::EHouseState::HouseStateAllStates,
                                                .type = house.isGuildHall ? TEnums::EHouseType::HouseTypeGuildHall
                                                                          : TEnums::EHouseType::HouseTypeHouseOrFlat,
                                                .sortOrder = TEnums::EHousSortOrder::HouseSortByName,
                                                .houseId = house.houseId,
                                                .cameraCenter = THousePreview::centreOf(house),
                                                .cameraScaleFactor = HalfSize});
}

// The chosen house

void THousesInfoDialogController::selectHouse(uint HouseId)
{
    if (HouseId == currentHouse)
        return;
    currentHouse = HouseId;
    preview.showHouse(HouseId);
    emit currentHouseIdChanged();
}

void THousesInfoDialogController::showOnCyclopediaMap()
{
    if (storage)
        emit publishGameAction(input::makeGameAction<input::TGameActionOpenCyclopedia>(
            input::payload::TCyclopediaPage{.page = input::ECyclopediaPage::Map,
                                            .coordinate = findCurrentHouse().staticPart.position,
                                            .mapScaleFactor = HalfSize}));
}

// What the player can do

QDateTime THousesInfoDialogController::getLastServerSave()
{
    return shared::lastServerSaveDateTime();
}

QDateTime THousesInfoDialogController::getIn30DaysServerSave()
{
    return getLastServerSave().addDays(LongestNotice);
}

QVariantList THousesInfoDialogController::getNextServerSaves()
{
    QVariantList saves;
    for (int day = 1; day <= LongestNotice; ++day)
        saves += getLastServerSave().addDays(day);
    return saves;
}

bool THousesInfoDialogController::isPlayer(const QString& name) const
{
    const auto player = session ? session->getPlayerCreature().lock() : nullptr;
    return player && player->getName() == name;
}

THouseInformation THousesInfoDialogController::findCurrentHouse() const
{
    return storage ? storage->getHouseInformation(currentHouse) : THouseInformation();
}

void THousesInfoDialogController::ask(const std::function<TQuestionText(const THouseInformation&)>& describe,
                                      const std::function<void(THouseID)>& onYes)
{
    if (storage)
        question.ask([this, describe, house = currentHouse] { return describe(storage->getHouseInformation(house)); },
                     [onYes, house = currentHouse] { onYes(house); });
}

void THousesInfoDialogController::onActionBidClicked(qint64 Limit)
{
    ask(
        [this, Limit](const THouseInformation& house) {
            const quint32 rent = houses.getHousesModel().rentOf(house);
            return house.auction
                       ? questionAbout(
                             house, QT_TRID_NOOP("houses_action_confirm_bid_message"),
                             shared::formatNumberWithSeparators(Limit),
                             qmlcomponents::TTextHelperQmlService().formatNumberWithThousandSeparatorsShortestShortcut(
                                 rent))
                       : TQuestionText();
        },
        [this, Limit](THouseID house) { handler->requestHouseBid(house, quint64(Limit)); });
}

void THousesInfoDialogController::onActionMoveOutClicked(const QDateTime& Date)
{
    const auto time = quint32(serverSaveOf(Date).toSecsSinceEpoch());
    ask(
        [time](const THouseInformation& house) {
            return house.state == EHouseState::Rented
                       ? questionAbout(house, QT_TRID_NOOP("houses_action_confirm_move_out_message"),
                                       formatHouseDate(time))
                       : TQuestionText();
        },
        [this, time](THouseID house) { handler->requestHouseMoveOut(house, time); });
}

void THousesInfoDialogController::onActionTransferClicked(const QDateTime& Date, const QString& NewOwner, qint64 Price)
{
    const auto time = quint32(serverSaveOf(Date).toSecsSinceEpoch());
    ask(
        [=](const THouseInformation& house) {
            return house.state == EHouseState::Rented
                       ? questionAbout(house, QT_TRID_NOOP("houses_action_confirm_transfer_message"), NewOwner,
                                       formatHouseDate(time), shared::formatNumberWithSeparators(Price))
                       : TQuestionText();
        },
        [=, this](THouseID house) { handler->requestHouseTransfer(house, time, NewOwner, quint64(Price)); });
}

void THousesInfoDialogController::onActionCancelMoveOutClicked()
{
    ask(
        [](const THouseInformation& house) {
            return house.moveOut ? questionAbout(house, QT_TRID_NOOP("houses_action_confirm_cancel_move_out_message"),
                                                 formatHouseDate(house.moveOut->time))
                                 : TQuestionText();
        },
        [this](THouseID house) { handler->requestCancelHouseMoveOut(house); });
}

void THousesInfoDialogController::onActionCancelTransferClicked()
{
    ask(
        [](const THouseInformation& house) {
            return house.transfer ? questionAbout(house, QT_TRID_NOOP("houses_action_confirm_cancel_transfer_message"),
                                                  formatHouseDate(house.transfer->time), house.transfer->newOwnerName)
                                  : TQuestionText();
        },
        [this](THouseID house) { handler->requestCancelHouseTransfer(house); });
}

void THousesInfoDialogController::onActionAcceptTransferClicked()
{
    ask(
        [](const THouseInformation& house) {
            return house.transfer && house.rental
                       ? questionAbout(house, QT_TRID_NOOP("houses_action_confirm_accept_transfer_message"),
                                       house.rental->renterName, formatHouseDate(house.transfer->time),
                                       shared::formatNumberWithSeparators(house.transfer->price))
                       : TQuestionText();
        },
        [this](THouseID house) { handler->requestAcceptHouseTransfer(house); });
}

void THousesInfoDialogController::onActionRejectTransferClicked()
{
    ask(
        [](const THouseInformation& house) {
            return house.transfer && house.rental
                       ? questionAbout(house, QT_TRID_NOOP("houses_action_confirm_reject_transfer_message"),
                                       house.rental->renterName)
                       : TQuestionText();
        },
        [this](THouseID house) { handler->requestRejectHouseTransfer(house); });
}

void THousesInfoDialogController::onRequestHouseActionResultDialog(THouseID house, EHouseAction action,
                                                                   THouseActionErrorCode error, bool hasBeenOutbidden)
{
    const auto* const known = std::ranges::find(ResultTexts, action, &TResultTexts::action);
    const auto* const texts = known == std::end(ResultTexts) ? std::prev(known) : known;

    QString message;
    if (error == 0) {
        message = action == EHouseAction::Bid && hasBeenOutbidden ? qtTrId("houses_actions_bid_success_outbidden")
                                                                  : qtTrId(texts->success);
    } else {
        const QString reason =
            texts->reason ? texts->reason(error)
                          : getBidErrorText(error, storage->getCharacterHousesInformation(), storage->getHousesLimits(),
                                            storage->getHouseInformation(house).staticPart.isGuildHall);
        message = qtTrId(texts->failure) + QStringLiteral("<br>") + reason;
    }
    resultDialog.showMessage(qtTrId("houses_actions_result_caption"), message, createOkMessageDialogButtons());
}

}
