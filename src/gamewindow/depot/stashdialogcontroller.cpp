#include "gamewindow/depot/stashdialogcontroller.h"

#include "appearances/appearancesmanager.h"
#include "container/containerprotocolmessagehandler.h"
#include "container/objectcountstorage.h"
#include "game/igamesession.h"
#include "game/traderstorage.h"
#include "gameactions/containergameactionprovider.h"
#include "gamewindow/clickactions.h"
#include "gamewindow/contextmenuentries.h"
#include "gamewindow/objectlists/qmlobjectcategory.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"

#include <set>

namespace velmo::gamewindow {

using namespace input;
using appearances::EObjectCategory;
using appearances::TAppearanceType;

namespace {

constexpr int AnyTrader = 0;
/// Who buys fewer kinds of creature products has no line in the filter, but for the three who always have one.
constexpr int LeastProductsOfTrader = 10;

EObjectCategory marketCategoryOf(const TAppearanceType& type)
{
    return type.getMarketProperties() ? type.getMarketProperties()->category : EObjectCategory::None;
}

QStringList tradersWorthAFilter(const appearances::TAppearancesManager& appearancesManager)
{
    std::set<QString> names = {"Arwick", "Belmora", "Corthane"};
    std::map<QString, int> productsByTrader;
    appearancesManager.forEachAppearanceType([&](const TAppearanceType& type) {
        if (marketCategoryOf(type) != EObjectCategory::CreatureProducts || !type.getNpcTradeData())
            return true;
        for (const auto& trader : *type.getNpcTradeData()) {
            if (trader.buyPrice > 0 && ++productsByTrader[trader.name] == LeastProductsOfTrader)
                names.insert(trader.name);
        }
        return true;
    });
    return {names.begin(), names.end()};
}

}

TStashDialogController::TStashDialogController(
    std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper,
    std::shared_ptr<const appearances::TAppearancesManager> appearancesManager,
    std::shared_ptr<const game::TTraderStorage> traderStorage, std::shared_ptr<config::TClientOptions> clientOptions,
    QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem)
    , mouseMapper(std::move(mouseMapper))
    , appearancesManager(std::move(appearancesManager))
    , traderStorage(std::move(traderStorage))
    , clientOptions(std::move(clientOptions))
    , messageDialog(qmlEngine, parentItem)
    , stashContent({.countByTypeId = true}, this->clientOptions)
{
    using T = TStashDialogController;
    for (const auto changed : {&T::nameFilterChanged, &T::categoryFilterIndexChanged, &T::traderFilterIndexChanged})
        connect(this, changed, this, &T::showContent);
    rebuildCategories();
}

TStashDialogController::~TStashDialogController()
{
    destroyItems();
}

void TStashDialogController::onGameSessionChanged()
{
    stashStorage = gameSession ? gameSession->getStashStorage() : nullptr;
    stashContent.setDataSources(gameSession ? gameSession->getItemPriceStorage() : nullptr, nullptr, stashStorage);

    // Not in the constructor: after a faulty asset the client may start before the appearances are read.
    traderNames = gameSession ? tradersWorthAFilter(*appearancesManager) : QStringList();
    emit traderFilterModelChanged();
    setProperty("nameFilter", QString());
    setProperty("categoryFilterIndex", 0);
    setProperty("traderFilterIndex", AnyTrader);

    if (gameSession)
        followSession();
}

void TStashDialogController::followSession()
{
    using T = TStashDialogController;
    using container::TStashStorage;
    using THandler = container::TContainerProtocolMessageHandler;
    const auto handler = gameSession->getContainerProtocolMessageHandler();
    follow(handler, &THandler::requestShowOrRefreshStashDialog, this, &T::showDialog);
    follow(handler, &THandler::requestCloseStashDialog, this, &T::close);
    follow(handler, &THandler::requestShowStashMessageDialog, this, &T::onRequestShowStashMessageDialog);
    follow(stashStorage, &TStashStorage::objectCountsChanged, this, &T::onStashContentChanged);
    follow(stashStorage, &TStashStorage::remainingDepotStashSlotsChanged, this, &T::freeSlotsChanged);
}

void TStashDialogController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    act(action, this, on(EGameActionType::MarketBrowse, &TStashDialogController::close));
}

void TStashDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/StashDialog.qml");
}

void TStashDialogController::showDialog()
{
    // One that is open follows the storage by itself, and must not come before a dialog that covers it.
    if (contentItem)
        return;
    ensureItemCreated();
    show();
}

void TStashDialogController::close()
{
    messageDialog.close();
    if (stashStorage)
        stashStorage->clearObjectCounts();
    TDialogControllerBase::close();
}

void TStashDialogController::onRequestShowStashMessageDialog(const QString& message)
{
    messageDialog.showMessage(qtTrId("info"), message, createOkMessageDialogButtons());
}

void TStashDialogController::requestOpenManageQuickLootDialog()
{
    closeAndAnswer([this] {
        emit publishGameAction(makeGameAction<TGameActionSimple>(EGameActionType::OpenManageLootContainerAtEnd));
    });
}

void TStashDialogController::slotClicked(int typeId, int mouseButton, int keyboardModifiers)
{
    if (!gameSession)
        return;
    const TGameActionList actions = gameSession->getContainerGameActionProvider()->getGameActionsForStashType(
        quint16(typeId), payload::TStashItem::FromStashDialog);
    if (const auto action = resolveClick(*mouseMapper, {EInputContext::StashDialog, mouseButton, keyboardModifiers},
                                         actions, arrangeGameActionsForContextMenu(actions, contextmenus::ObjectType)))
        emit publishGameAction(action);
}

uint TStashDialogController::freeSlots() const
{
    return stashStorage ? quint16(stashStorage->getRemainingDepotStashSlots()) : 0;
}

bool TStashDialogController::hasUnlimitedSize() const
{
    return stashStorage && stashStorage->hasUnlimitedSize();
}

bool TStashDialogController::isStashEmpty() const
{
    return stashedTypes().empty();
}

QStringList TStashDialogController::categoryFilterModel() const
{
    QStringList texts;
    for (const auto& category : categories)
        texts.append(QStringLiteral("%1 %2").arg(qtTrId("show"), category->text()));
    return texts;
}

QStringList TStashDialogController::traderFilterModel() const
{
    QStringList texts = {qtTrId("stash_no_trader_filter")};
    for (const QString& name : traderNames)
        texts.append(QStringLiteral("%1 %2").arg(qtTrId("bought_by"), name));
    return texts;
}

std::vector<const TAppearanceType*> TStashDialogController::stashedTypes() const
{
    if (!stashStorage)
        return {};
    std::vector<const TAppearanceType*> types;
    for (const auto& [typeId, count] : stashStorage->getObjectCounts()) {
        if (const TAppearanceType* type = appearancesManager->findObjectType(typeId))
            types.push_back(type);
    }
    return types;
}

EObjectCategory TStashDialogController::selectedCategory() const
{
    const bool isListed = categoryFilterIndex >= 0 && categoryFilterIndex < std::ssize(categories);
    return isListed ? EObjectCategory(categories[categoryFilterIndex]->categoryIdentifier()) : EObjectCategory::All;
}

void TStashDialogController::onStashContentChanged()
{
    rebuildCategories();
    showContent();
}

void TStashDialogController::rebuildCategories()
{
    std::set<EObjectCategory> present;
    for (const TAppearanceType* type : stashedTypes())
        present.insert(marketCategoryOf(*type));
    if (std::exchange(presentCategories, present) == present && !categories.empty())
        return;

    const EObjectCategory selected = selectedCategory();
    categories = {std::make_shared<TQmlObjectCategory>(EObjectCategory::All)};
    for (const EObjectCategory category : present)
        categories.push_back(std::make_shared<TQmlObjectCategory>(category));
    std::sort(categories.begin() + 1, categories.end(), qmlObjectCategoryTextLess);

    const auto kept = std::ranges::find(categories, int(selected), &TQmlObjectCategory::categoryIdentifier);
    categoryFilterIndex = kept == categories.end() ? 0 : int(kept - categories.begin());
    emit categoryFilterModelChanged();
    // The choice may stand at another place of the new list.
    emit categoryFilterIndexChanged();
}

bool TStashDialogController::passesFilters(const TAppearanceType& type) const
{
    const EObjectCategory category = selectedCategory();
    return type.name.contains(nameFilter, Qt::CaseInsensitive) &&
           (category == EObjectCategory::All || category == marketCategoryOf(type)) &&
           (traderFilterIndex == AnyTrader || traderStorage->buys(traderNames.value(traderFilterIndex - 1), type.id));
}

void TStashDialogController::showContent()
{
    std::vector<TAppearanceType> types;
    for (const TAppearanceType* type : stashedTypes()) {
        if (passesFilters(*type))
            types.push_back(*type);
    }
    // Those of the same name stay in the order of their ids.
    std::ranges::stable_sort(types, [](const TAppearanceType& a, const TAppearanceType& b) {
        return a.name.compare(b.name, Qt::CaseInsensitive) < 0;
    });
    stashContent.setEntriesInOrder(std::move(types));
    emit displaydStashContentChanged();
}

}
