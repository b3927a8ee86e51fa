#include "gamewindow/analysers/lootandwastewidgetcontroller.h"

#include "config/characterconfigurationmanager.h"
#include "config/sidebaroptions.h"
#include "cyclopedia/itempricestorage.h"
#include "game/igamesession.h"
#include "shared/numbers.h"

namespace velmo::gamewindow {

using namespace cyclopedia;
using shared::formatAbbreviatedNumberAlternatives;
using shared::formatNumberWithSeparators;
using T = TLootAndWasteWidgetController;

namespace {

constexpr TWidgetSizeRecord LootSizeRecord{&config::TSidebarOptions::getLootAnalyserWidgetOptions,
                                           &config::TSidebarOptions::setLootAnalyserWidgetOptions,
                                           &config::TSidebarOptions::lootAnalyserWidgetOptionsChanged};
constexpr TWidgetSizeRecord WasteSizeRecord{&config::TSidebarOptions::getWasteAnalyserWidgetOptions,
                                            &config::TSidebarOptions::setWasteAnalyserWidgetOptions,
                                            &config::TSidebarOptions::wasteAnalyserWidgetOptionsChanged};

enum ERole { ItemName = Qt::UserRole + 1, ItemValueString, ItemValueForCountString, ItemCountString, ItemLook };

}

void TQmlGainWasteModel::setItems(const std::vector<TGainWasteItemRecord>& records)
{
    std::vector<TGainWasteModelItem> newItems;
    for (const TGainWasteItemRecord& record : records) {
        qmlcomponents::TObjectLook look(record.object);
        look.count = int(std::min(record.count, 255u));
        newItems.push_back({record.name, record.count, record.value, look});
    }
    setEntries(std::move(newItems));
}

QHash<int, QByteArray> TQmlGainWasteModel::roleNames() const
{
    return {{ItemName, "itemName"},
            {ItemValueString, "itemValueString"},
            {ItemValueForCountString, "itemValueForCountString"},
            {ItemCountString, "itemCountString"},
            {ItemLook, "itemLook"}};
}

QVariant TQmlGainWasteModel::dataForEntry(const TGainWasteModelItem& item, int role) const
{
    switch (role) {
    case ItemName:
        return item.name;
    case ItemValueString:
        return formatNumberWithSeparators(item.unitValue);
    case ItemValueForCountString:
        return formatNumberWithSeparators(qint64(item.count) * item.unitValue);
    case ItemCountString:
        return shared::buildNumberSearchAliases(item.count);
    case ItemLook:
        return QVariant::fromValue(item.look);
    default:
        return {};
    }
}

TLootAndWasteWidgetController::TLootAndWasteWidgetController(EGainWaste which, QQuickItem* gameWindowItem,
                                                             QQmlEngine* engine)
    : TAnalyserWidgetControllerBase(gameWindowItem, engine,
                                    which == EGainWaste::Looted ? LootSizeRecord : WasteSizeRecord)
    , which(which)
{
    itemRefreshTimer.setSingleShot(true);
    itemRefreshTimer.setInterval(1);
    connect(&itemRefreshTimer, &QTimer::timeout, this, &T::refreshDisplayedItems);
    connect(this, &TAnalyserWidgetControllerBase::premiumTimeChanged, this, &T::characterBasedWidgetOptionsChanged);
    createWidgetItem("qrc:/qml/LootAndWasteWidget.qml");
}

void TLootAndWasteWidgetController::onGameSessionChanged()
{
    TAnalyserWidgetControllerBase::onGameSessionChanged();
    storage = gameSession ? gameSession->getGainWasteStorage() : nullptr;
    if (storage) {
        const auto startItemRefresh = qOverload<>(&QTimer::start);
        follow(storage, isWaste() ? &TGainWasteStorage::wastedItemsChanged : &TGainWasteStorage::lootedItemsChanged,
               &itemRefreshTimer, startItemRefresh);
        follow(gameSession->getItemPriceStorage(), &TItemPriceStorage::configurationChangedFromUserInput,
               &itemRefreshTimer, startItemRefresh);
        follow(storage,
               isWaste() ? &TGainWasteStorage::wastedItemsMetricsChanged
                         : &TGainWasteStorage::lootedItemsMetricsChanged,
               this, &T::onItemsMetricsChanged);
        follow(storage, &TGainWasteStorage::configurationChangedFromUserInput, this,
               &T::onCharacterBasedLootWasteOptionsChanged);
        follow(gameSession->getCharacterConfigurationManager(),
               &config::TCharacterConfigurationManager::configurationLoadedForCharacter, this,
               &T::onCharacterBasedLootWasteOptionsChanged);
    }
    refreshDisplayedItems();
    refreshHistory();
    emit gainWasteValueChanged();
    emit characterBasedWidgetOptionsChanged();
}

QString TLootAndWasteWidgetController::gainWasteValueString() const
{
    return formatAbbreviatedNumberAlternatives(storage ? qint64(storage->getMetrics(which).total) : 0);
}

QString TLootAndWasteWidgetController::gainWastePerHourString() const
{
    return formatAbbreviatedNumberAlternatives(qint64(gainWastePerHour()));
}

QString TLootAndWasteWidgetController::gaugeTargetValueString() const
{
    return formatAbbreviatedNumberAlternatives(std::max<qint64>(qint64(gaugeTargetValue()), 0));
}

void TLootAndWasteWidgetController::onItemsMetricsChanged()
{
    refreshHistory();
    emit gainWasteValueChanged();
}

void TLootAndWasteWidgetController::onCharacterBasedLootWasteOptionsChanged()
{
    if (gameSession->getCharacterConfigurationManager()->isConfigurationLoaded())
        emit characterBasedWidgetOptionsChanged();
}

void TLootAndWasteWidgetController::refreshDisplayedItems()
{
    items.setItems(storage ? storage->getRecentItems(which) : std::vector<TGainWasteItemRecord>());
}

void TLootAndWasteWidgetController::refreshHistory()
{
    history = graphPoints(storage ? storage->getValueHistory(which, graphMaximum) : TGraphValues(), GraphPoints);
    emit gainWasteHistoryChanged();
}

void TLootAndWasteWidgetController::addGaugeEntries()
{
    if (isPremium()) {
        addMenuAction(isWaste() ? qtTrId("waste_set_gauge_target") : qtTrId("loot_set_gauge_target"), [this] {
            askForNumber(
                isWaste() ? qtTrId("waste_gaugetarget_caption") : qtTrId("loot_gaugetarget_caption"),
                isWaste() ? qtTrId("waste_gaugetarget_description") : qtTrId("loot_gaugetarget_description"),
                gaugeTargetValue(),
                [this](double target) { storage->setOption(which, &TGainWasteOptions::gaugeTarget, target); },
                ENumbers::Any);
        });
    }
    addPremiumMenuSwitch(isWaste() ? qtTrId("waste_show_gauge") : qtTrId("loot_show_gauge"), isGaugeVisible(),
                         [this](bool shown) { storage->setOption(which, &TGainWasteOptions::gaugeVisible, shown); });
}

void TLootAndWasteWidgetController::addGraphEntry()
{
    addPremiumMenuSwitch(isWaste() ? qtTrId("waste_show_graph") : qtTrId("loot_show_graph"), isGraphVisible(),
                         [this](bool shown) { storage->setOption(which, &TGainWasteOptions::graphVisible, shown); });
}

void TLootAndWasteWidgetController::requestConfigurationContextMenu()
{
    if (!storage)
        return;
    beginMenu();
    addMenuAction(isWaste() ? qtTrId("waste_reset") : qtTrId("loot_reset"), [this] {
        storage->reset(which);
        graphMaximum = 1;
        refreshHistory();
    });
    addMenuSeparator();
    addGaugeEntries();
    addGraphEntry();
    showMenu();
}

void TLootAndWasteWidgetController::requestGaugeContextMenu()
{
    if (!storage)
        return;
    beginMenu();
    addGaugeEntries();
    showMenu();
}

void TLootAndWasteWidgetController::requestGraphContextMenu()
{
    if (!storage)
        return;
    beginMenu();
    addGraphEntry();
    showMenu();
}

}
