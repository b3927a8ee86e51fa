#include "gamewindow/analysers/loottrackingwidgetcontroller.h"

#include "analysers/itemtrackingstorage.h"
#include "config/characterconfigurationmanager.h"
#include "config/sidebaroptions.h"
#include "cyclopedia/itempricestorage.h"
#include "game/igamesession.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

using namespace cyclopedia;
using T = TLootTrackingWidgetController;

namespace {

constexpr TWidgetSizeRecord SizeRecord{&config::TSidebarOptions::getLootTrackerWidgetOptions,
                                       &config::TSidebarOptions::setLootTrackerWidgetOptions,
                                       &config::TSidebarOptions::lootTrackerWidgetOptionsChanged};

}

TLootTrackingWidgetController::TLootTrackingWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TAnalyserWidgetControllerBase(gameWindowItem, engine, SizeRecord)
{
    connect(this, &TAnalyserWidgetControllerBase::premiumTimeChanged, this, &T::refresh);
    createWidgetItem("qrc:/qml/LootTrackingWidget.qml");
}

void TLootTrackingWidgetController::onGameSessionChanged()
{
    TAnalyserWidgetControllerBase::onGameSessionChanged();
    storage = gameSession ? gameSession->getItemTrackingStorage() : nullptr;
    if (!storage)
        return;
    follow(gameSession->getCharacterConfigurationManager(),
           &config::TCharacterConfigurationManager::configurationLoadedForCharacter, this, &T::refresh);
    follow(gameSession->getItemPriceStorage(), &TItemPriceStorage::valuesChanged, this, &T::refresh);
    follow(storage, &TItemTrackingStorage::configurationChangedFromUserInput, this, &T::refresh);
    follow(storage, &TItemTrackingStorage::recentLootDropAddedOrRemoved, this, &T::refresh);
    follow(storage, &TItemTrackingStorage::itemDropTracked, this, &T::onItemDropTracked);
    follow(storage, &TItemTrackingStorage::lootDroppingMonsterCurrentSpriteUpdated, this,
           [this](const QString& name, const auto& sprite) { rows.setMonsterSprite(name, sprite); });
    refresh();
}

void TLootTrackingWidgetController::refresh()
{
    if (storage && gameSession->getCharacterConfigurationManager()->isConfigurationLoaded())
        rows.refresh(*storage, *gameSession->getItemPriceStorage());
}

void TLootTrackingWidgetController::onItemDropTracked()
{
    if (QQuickItem* const item = widgetQuickItem())
        QMetaObject::invokeMethod(item, "highlightFlash");
}

void TLootTrackingWidgetController::requestOpenItemInfoDialog()
{
    emit publishGameAction(input::makeGameAction<input::TGameActionOpenCyclopedia>());
}

void TLootTrackingWidgetController::requestContextMenu(int TrackedItemType)
{
    if (!storage)
        return;
    beginMenu();
    addMenuAction(qtTrId("loottracker_remove_tracked"),
                  [this, TrackedItemType] { storage->removeTrackedItem(quint16(TrackedItemType)); });
    addMenuAction(qtTrId("loottracker_remove_all_tracked"), [this] { storage->removeAllTrackedItems(); });
    showMenu();
}

void TLootTrackingWidgetController::requestConfigurationMenu()
{
    if (!storage)
        return;
    askForNumber(qtTrId("loottracker_valueinput_caption"), qtTrId("loottracker_valueinput_description"),
                 storage->getAutoTrackAboveValue(), [this](int value) { storage->setAutoTrackAboveValue(value); });
}

}
