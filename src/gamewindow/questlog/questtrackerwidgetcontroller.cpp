#include "gamewindow/questlog/questtrackerwidgetcontroller.h"

#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "gamewindow/contextmenucontroller.h"
#include "input/gameactions.h"
#include "shared/time/clockservice.h"

#include <algorithm>

namespace velmo::gamewindow {

using namespace input;
using questlog::TTrackedQuestflagData;
using T = TQuestTrackerWidgetController;

TQuestTrackerInfo::TQuestTrackerInfo(TTrackedQuestflagData questflag, qint64 now) : questflag(std::move(questflag))
{
    refresh(now);
}

bool TQuestTrackerInfo::refresh(qint64 now)
{
    constexpr qint64 LitFor = 5000;
    const bool isLit = now - questflag.lastUpdate <= LitFor;
    if (std::exchange(isUpdated, isLit) != isLit)
        emit updatedChanged();
    return isLit;
}

TQuestTrackerWidgetController::TQuestTrackerWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TSidebarWidgetControllerBase(gameWindowItem, engine)
{
    createWidgetItem("qrc:/qml/questtrackerwidget.qml");
}

void TQuestTrackerWidgetController::onGameSessionChanged()
{
    storage = gameSession ? gameSession->getQuestLogStorage() : nullptr;
    if (storage)
        sessionConnections.addConnection(connect(storage.get(), &questlog::TQuestLogStorage::trackedQuestFlagsChanged,
                                                 this, &T::onTrackedQuestFlagsChanged));
    if (sidebarOptions)
        sessionConnections.addConnection(connect(sidebarOptions.get(),
                                                 &config::TSidebarOptions::questTrackerWidgetOptionsChanged, this,
                                                 &T::onWidgetOptionsChanged));
    onTrackedQuestFlagsChanged();
}

void TQuestTrackerWidgetController::onTrackedQuestFlagsChanged()
{
    std::vector<TTrackedQuestflagData> questflags;
    if (storage)
        questflags = storage->getTrackedQuestflags();
    std::ranges::sort(questflags, {},
                      [](const auto& questflag) { return std::tie(questflag.questLineName, questflag.questLinePart); });

    const qint64 now = gameSession ? gameSession->getClockService()->nowMilliseconds() : 0;
    const QList<QObject*> old = std::exchange(entries, {});
    for (const TTrackedQuestflagData& questflag : questflags) {
        auto* const entry = new TQuestTrackerInfo(questflag, now);
        entry->setParent(this);
        entries.append(entry);
        isAnythingUpdated |= entry->refresh(now);
    }
    emit questTrackerListChanged();
    for (QObject* entry : old)
        entry->deleteLater();
}

void TQuestTrackerWidgetController::triggerUpdate()
{
    if (!std::exchange(isAnythingUpdated, false) || !gameSession)
        return;
    const qint64 now = gameSession->getClockService()->nowMilliseconds();
    for (QObject* entry : std::as_const(entries))
        isAnythingUpdated |= static_cast<TQuestTrackerInfo*>(entry)->refresh(now);
}

void TQuestTrackerWidgetController::stopTracking(const std::vector<quint16>& questflagIds)
{
    emit publishGameAction(makeGameAction<TGameActionChangeTrackedQuestflags>(questflagIds, true));
}

void TQuestTrackerWidgetController::onShowContextMenuForQuestflag(int questflagId)
{
    const auto menu = TContextMenuController::instance;
    if (!menu || !storage)
        return;
    menu->clearEntries();
    connect(menu->addEntry(qtTrId("quest_tracker_remove_tracked")), &TContextMenuEntryItem::triggered, this,
            [=, this] { stopTracking({quint16(questflagId)}); });
    menu->showAtCursor();
}

void TQuestTrackerWidgetController::requestConfigurationContextMenu()
{
    const auto menu = TContextMenuController::instance;
    if (!menu || !storage)
        return;
    menu->clearEntries();
    connect(menu->addEntry(qtTrId("quest_tracker_track_new")), &TContextMenuEntryItem::triggered, this,
            &T::requestOpenQuestLogDialog);
    connect(menu->addEntry(qtTrId("quest_tracker_remove_all")), &TContextMenuEntryItem::triggered, this, [this] {
        std::vector<quint16> all;
        for (const TTrackedQuestflagData& questflag : storage->getTrackedQuestflags())
            all.push_back(questflag.questflagId);
        stopTracking(all);
    });
    menu->showAtCursor();
}

void TQuestTrackerWidgetController::requestOpenQuestLogDialog()
{
    emit publishGameAction(makeGameAction<TGameActionSimple>(EGameActionType::ShowQuestlog));
}

void TQuestTrackerWidgetController::saveWidgetOptions()
{
    if (sidebarOptions)
        sidebarOptions->setQuestTrackerWidgetOptions(sizeOptions());
}

void TQuestTrackerWidgetController::onWidgetOptionsChanged()
{
    applySizeOptions(sidebarOptions->getQuestTrackerWidgetOptions());
}

}
