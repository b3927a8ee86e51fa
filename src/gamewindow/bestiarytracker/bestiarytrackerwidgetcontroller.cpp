#include "gamewindow/bestiarytracker/bestiarytrackerwidgetcontroller.h"

#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "gamewindow/contextmenucontroller.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

using namespace input;
using cyclopedia::TBestiaryTrackerStorage;
using T = TBestiaryTrackerWidgetController;

TBestiaryTrackerWidgetController::TBestiaryTrackerWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TSidebarWidgetControllerBase(gameWindowItem, engine)
{
    createWidgetItem("qrc:/qml/BestiaryTrackerWidget.qml");
}

void TBestiaryTrackerWidgetController::onGameSessionChanged()
{
    storage = gameSession ? gameSession->getBestiaryTrackerStorage() : nullptr;
    if (storage) {
        follow(storage, &TBestiaryTrackerStorage::trackedMonstersChanged, this, &T::onTrackedMonstersChanged);
        onTrackedMonstersChanged();
    }
    follow(sidebarOptions, &config::TSidebarOptions::bestiaryTrackerWidgetOptionsChanged, this,
           &T::onWidgetOptionsChanged);
}

void TBestiaryTrackerWidgetController::onTrackedMonstersChanged()
{
    races.setTrackedMonsters(storage->getTrackedMonsters());
}

void TBestiaryTrackerWidgetController::saveWidgetOptions()
{
    if (sidebarOptions)
        sidebarOptions->setBestiaryTrackerWidgetOptions(
            {sizeOptions(), int(races.getSorting()), int(races.isDescending())});
}

void TBestiaryTrackerWidgetController::onWidgetOptionsChanged()
{
    const config::TBestiaryTrackerWidgetOptions options = sidebarOptions->getBestiaryTrackerWidgetOptions();
    applySizeOptions(options);
    races.setSorting(EBestiaryTrackerSorting(options.sortCriterion));
    races.setDescending(options.descending != 0);
}

void TBestiaryTrackerWidgetController::requestOpenBestiaryEntry(uint raceId)
{
    emit publishGameAction(makeGameAction<TGameActionOpenCyclopedia>(
        payload::TCyclopediaPage{.page = ECyclopediaPage::Bestiary, .raceId = quint16(raceId)}));
}

void TBestiaryTrackerWidgetController::requestContextMenu(uint raceId, const QString& raceName)
{
    const auto menu = TContextMenuController::instance;
    if (!menu || !gameSession)
        return;
    menu->clearEntries();
    const auto* const stop = menu->addEntry(qtTrId("bestiary_tracker_stop_tracking").arg(raceName));
    const auto handler = gameSession->getBestiaryTrackerProtocolMessageHandler();
    connect(stop, &TContextMenuEntryItem::triggered, handler.get(),
            [handler = handler.get(), raceId] { handler->trackBestiaryRace(quint16(raceId), false); });
    menu->showAtCursor();
}

void TBestiaryTrackerWidgetController::requestWidgetConfigurationMenu()
{
    const auto menu = TContextMenuController::instance;
    if (!menu || !gameSession)
        return;

    const auto addChoice = [&](const QString& text, bool isChosen, auto choose) {
        TContextMenuEntryItem* const entry = menu->addEntry(text);
        entry->checkable = true;
        entry->checked = isChosen;
        connect(entry, &TContextMenuEntryItem::triggered, this, [=, this] {
            choose();
            saveWidgetOptions();
        });
    };
    const auto addSorting = [&](const QString& text, EBestiaryTrackerSorting sorting) {
        addChoice(text, races.getSorting() == sorting, [=, this] { races.setSorting(sorting); });
    };
    const auto addDirection = [&](const QString& text, bool isDescending) {
        addChoice(text, races.isDescending() == isDescending, [=, this] { races.setDescending(isDescending); });
    };

    menu->clearEntries();
    addSorting(qtTrId("bestiary_tracker_sort_name"), EBestiaryTrackerSorting::Name);
    addSorting(qtTrId("bestiary_tracker_sort_percentage"), EBestiaryTrackerSorting::Completion);
    addSorting(qtTrId("bestiary_tracker_sort_remaining"), EBestiaryTrackerSorting::RemainingKills);
    menu->addSeparator();
    addDirection(qtTrId("bestiary_tracker_sort_ascending"), false);
    addDirection(qtTrId("bestiary_tracker_sort_descending"), true);
    menu->showAtCursor();
}

}
