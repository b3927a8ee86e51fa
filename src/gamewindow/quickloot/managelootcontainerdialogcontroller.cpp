#include "gamewindow/quickloot/managelootcontainerdialogcontroller.h"

#include "appearances/appearancesmanager.h"
#include "game/igamesession.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/quickloot/lootcontainerqmlinfo.h"
#include "input/gameactioncontext.h"
#include "input/takinggameactions.h"
#include "quickloot/quicklootblackwhiteliststorage.h"
#include "quickloot/quicklootstorage.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

using appearances::EObjectCategory;
using quickloot::TQuickLootBlackWhitelistStorage;
using quickloot::TQuickLootStorage;
using namespace input;

namespace {

using EListType = TQuickLootBlackWhitelistStorage::EListType;

constexpr auto LootCategories = [] {
    using enum EObjectCategory;
    return std::array{Default,         Gold,    Armors,      Amulets,   Boots,      Containers, CreatureProducts,
                      Decoration,      Food,    HelmetsHats, Legs,      Others,     Potions,    Rings,
                      Runes,           Shields, Tools,       Valuables, Ammunition, Axes,       Clubs,
                      DistanceWeapons, Swords,  WandsRods,   Quiver,    Retrieve};
}();

constexpr int PremiumTimeCategoryType = 0;
constexpr int PlacesOfLootContainers[] = {IGameActionContext::Inventory, IGameActionContext::ContainerWithSlot,
                                          IGameActionContext::DepotSearchDepotItem};

}

TManageLootContainerDialogController::TManageLootContainerDialogController(
    std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem)
    , invalidContainerDialog(qmlEngine, parentItem)
    , confirmClearingDialog(qmlEngine, parentItem)
    , listedTypes({}, std::move(clientOptions))
{
    using TController = TManageLootContainerDialogController;
    listedTypes.setAcceptWithoutFilter(true);
    for (const EObjectCategory category : LootCategories) {
        using TRow = TLootContainerQMLInfo;
        const TRow* row = rows.emplace_back(new TRow(category, this));
        connect(row, &TRow::requestSelectLootContainer, this, &TController::onRequestSelectLootContainer);
        connect(row, &TRow::requestClearLootContainer, this, &TController::onRequestClearLootContainer);
        connect(row, &TRow::requestOpenLootContainer, this, &TController::onRequestOpenLootContainer);
    }

    connect(&confirmClearingDialog, &TMessageDialogController::acceptClicked, this,
            &TController::onClearItemBlackWhitelistConfirmed);
}

TManageLootContainerDialogController::~TManageLootContainerDialogController()
{
    destroyItems();
}

void TManageLootContainerDialogController::onGameSessionChanged()
{
    using TController = TManageLootContainerDialogController;
    listedTypes.clearDataSources();
    quickLootStorage = gameSession ? gameSession->getQuickLootStorage() : nullptr;
    lootList = gameSession ? gameSession->getQuickLootBlackWhitelistStorage() : nullptr;
    follow(quickLootStorage, &TQuickLootStorage::lootContainersUpdated, this, &TController::onLootContainersUpdated);
    follow(quickLootStorage, &TQuickLootStorage::useMainBackpackAsFallbackChanged, this,
           &TController::useMainBackpackAsFallbackChanged);
    follow(lootList, &TQuickLootBlackWhitelistStorage::configurationChangedFromUserInput, this,
           &TController::onLootBlackWhitelisteChanged);
    if (lootList) {
        listedTypes.setDataSources(gameSession->getPlayerData(), gameSession->getItemPriceStorage(),
                                   gameSession->getItemTrackingStorage(), nullptr);
        onLootBlackWhitelisteChanged();
    }
    onLootContainersUpdated();
}

void TManageLootContainerDialogController::setPremiumTimeStorage(std::shared_ptr<game::TPremiumTimeStorage> storage)
{
    if (premiumTime)
        premiumTime->disconnect(this);
    premiumTime = std::move(storage);
    if (premiumTime)
        connect(premiumTime.get(), &game::TPremiumTimeStorage::premiumTimeChanged, this,
                &TManageLootContainerDialogController::premiumStatusChanged);
}

void TManageLootContainerDialogController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    const auto showEnd = [this] {
        showDialog();
        emit scrollDown();
    };
    categoryToAssign.follow(action);
    act(action, this, on(EGameActionType::TargetSelected, &TManageLootContainerDialogController::onTargetSelected),
        on(EGameActionType::OpenManageLootContainer, &TManageLootContainerDialogController::showDialog),
        on(EGameActionType::OpenManageLootContainerAtEnd, showEnd));
}

void TManageLootContainerDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/ManageLootContainerDialog.qml");
}

void TManageLootContainerDialogController::showDialog()
{
    ensureItemCreated();
    show();
}

void TManageLootContainerDialogController::close()
{
    invalidContainerDialog.close();
    confirmClearingDialog.close();
    TDialogControllerBase::close();
}

bool TManageLootContainerDialogController::isPremium() const
{
    return premiumTime && premiumTime->isPremium();
}

void TManageLootContainerDialogController::getPremiumClicked()
{
    emit publishGameAction(
        makeGameAction<TGameActionOpenStore>(store::TStoreOpenParameters::atCategoryType(PremiumTimeCategoryType)));
}

// The containers

QList<QObject*> TManageLootContainerDialogController::lootContainers() const
{
    return {rows.begin(), rows.end()};
}

bool TManageLootContainerDialogController::useMainBackpackAsFallback() const
{
    return quickLootStorage && quickLootStorage->useMainBackpackAsFallback();
}

void TManageLootContainerDialogController::setUseMainBackpackAsFallback(bool use)
{
    if (use != useMainBackpackAsFallback())
        emit publishGameAction(makeGameAction<TGameActionSetLootContainerFallback>(use));
}

void TManageLootContainerDialogController::onLootContainersUpdated()
{
    const auto containers =
        quickLootStorage ? quickLootStorage->lootContainers() : TQuickLootStorage::TLootContainers();
    for (TLootContainerQMLInfo* row : rows)
        row->setAppearanceTypeID(containers.contains(row->category) ? containers.at(row->category) : 0);
}

void TManageLootContainerDialogController::onRequestClearLootContainer(EObjectCategory category)
{
    emit publishGameAction(makeGameAction<TGameActionClearLootContainer>(int(category)));
}

void TManageLootContainerDialogController::onRequestOpenLootContainer(EObjectCategory category)
{
    emit publishGameAction(makeGameAction<TGameActionOpenLootContainer>(int(category)));
}

void TManageLootContainerDialogController::onRequestSelectLootContainer(EObjectCategory category)
{
    stepAside();
    categoryToAssign.begin(this, category);
}

void TManageLootContainerDialogController::onTargetSelected(const payload::TObject& target)
{
    const auto category = categoryToAssign.take();
    if (!category)
        return;
    if (canTakeLoot(target)) {
        emit publishGameAction(makeGameAction<TGameActionSelectLootContainer>(int(*category), target.locationContext,
                                                                              target.objectContext));
    } else {
        invalidContainerDialog.showMessage(qtTrId("managelootcontainer_invalid_container_caption"),
                                           qtTrId("managelootcontainer_invalid_container_text"),
                                           createOkMessageDialogButtons());
    }
}

bool TManageLootContainerDialogController::canTakeLoot(const payload::TObject& target) const
{
    const auto* object = dynamic_cast<const TObjectApperanceTypeGameActionContext*>(target.objectContext.get());
    if (!gameSession || !object ||
        std::ranges::count(PlacesOfLootContainers, target.locationContext->getLocationType()) == 0)
        return false;
    const auto* type = gameSession->getAppearancesManager()->findObjectType(object->getTypeId());
    return type && type->container && !type->corpse;
}

// The loot list

int TManageLootContainerDialogController::blackWhiteListType() const
{
    return int(lootList ? lootList->getListType() : EListType::Blacklist);
}

bool TManageLootContainerDialogController::isListEmpty() const
{
    return !lootList || lootList->getActiveList().empty();
}

void TManageLootContainerDialogController::requestLootBlackWhitelistSwitch(int listType)
{
    if (lootList)
        lootList->setListType(EListType(listType));
}

void TManageLootContainerDialogController::setFilterString(const QString& text)
{
    if (std::exchange(filter, text) == text)
        return;
    listedTypes.setTextFilter(filter);
    emit filterStringChanged();
}

void TManageLootContainerDialogController::requestAddItemBlackWhitelist()
{
    emit publishGameAction(makeGameAction<TGameActionOpenCyclopedia>(payload::TCyclopediaPage{}));
}

void TManageLootContainerDialogController::showItemDetails(int typeId)
{
    emit publishGameAction(
        makeGameAction<TGameActionOpenCyclopedia>(payload::TCyclopediaPage{.typeId = quint16(typeId)}));
}

void TManageLootContainerDialogController::removeItemFromList(int typeId)
{
    if (lootList)
        lootList->removeObjectType(quint16(typeId));
}

void TManageLootContainerDialogController::requestClearItemBlackWhitelist()
{
    if (!lootList)
        return;
    if (lootList->isWhitelist()) {
        confirmClearingDialog.showMessage(qtTrId("managelootcontainer_confirm_clear_whitelist_caption"),
                                          qtTrId("managelootcontainer_confirm_clear_whitelist_text"),
                                          createOkCancelMessageDialogButtons());
    } else {
        confirmClearingDialog.showMessage(qtTrId("managelootcontainer_confirm_clear_blacklist_caption"),
                                          qtTrId("managelootcontainer_confirm_clear_blacklist_text"),
                                          createOkCancelMessageDialogButtons());
    }
}

void TManageLootContainerDialogController::onClearItemBlackWhitelistConfirmed()
{
    if (lootList)
        lootList->clearActiveList();
}

void TManageLootContainerDialogController::onLootBlackWhitelisteChanged()
{
    std::vector<appearances::TAppearanceType> types;
    for (const quint16 typeId : lootList->getActiveList()) {
        if (const auto* type = gameSession->getAppearancesManager()->findObjectType(typeId))
            types.push_back(*type);
    }
    listedTypes.setTypes(std::move(types));
    emit lootBlackWhitelistChanged();
}

}
