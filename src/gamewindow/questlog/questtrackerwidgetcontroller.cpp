#include "gamewindow/questlog/questtrackerwidgetcontroller.h"

#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "gamewindow/contextmenucontroller.h"
#include "input/gameactions.h"

#include <algorithm>

namespace velmo::gamewindow {

using namespace input;
using questlog::TTrackedQuestflagData;
using T = TQuestTrackerWidgetController;

namespace {

constexpr TWidgetSizeRecord SizeRecord{&config::TSidebarOptions::getQuestTrackerWidgetOptions,
                                       &config::TSidebarOptions::setQuestTrackerWidgetOptions,
                                       &config::TSidebarOptions::questTrackerWidgetOptionsChanged};

enum ERole { QuestflagId = Qt::UserRole + 1, QuestLineName, QuestLinePart, Description, Tooltip, Updated };

}

QHash<int, QByteArray> TQuestTrackerModel::roleNames() const
{
    return {{QuestflagId, "questflagID"},
            {QuestLineName, "questLineName"},
            {QuestLinePart, "questLinePart"},
            {Description, "description"},
            {Tooltip, "tooltip"},
            {Updated, "updated"}};
}

QVariant TQuestTrackerModel::dataForEntry(const TQuestTrackerInfo& entry, int role) const
{
    const TTrackedQuestflagData& questflag = entry.questflag;
    switch (role) {
    case QuestflagId:
        return questflag.questflagId;
    case QuestLineName:
        return questflag.questLineName;
    case QuestLinePart:
        return questflag.questLinePart;
    case Description:
        return questflag.description;
    case Tooltip:
        return QStringLiteral("%1 / %2").arg(questflag.questLineName, questflag.questLinePart);
    case Updated:
        return entry.isUpdated;
    default:
        return {};
    }
}

TQuestTrackerWidgetController::TQuestTrackerWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TSizedWidgetControllerBase(gameWindowItem, engine, SizeRecord)
{
    createWidgetItem("qrc:/qml/questtrackerwidget.qml");
}

void TQuestTrackerWidgetController::onGameSessionChanged()
{
    TSizedWidgetControllerBase::onGameSessionChanged();
    storage = gameSession ? gameSession->getQuestLogStorage() : nullptr;
    follow(storage, &questlog::TQuestLogStorage::trackedQuestFlagsChanged, this, &T::onTrackedQuestFlagsChanged);
    onTrackedQuestFlagsChanged();
}

void TQuestTrackerWidgetController::onTrackedQuestFlagsChanged()
{
    std::vector<TTrackedQuestflagData> questflags;
    if (storage)
        questflags = storage->getTrackedQuestflags();
    std::ranges::sort(questflags, {},
                      [](const auto& questflag) { return std::tie(questflag.questLineName, questflag.questLinePart); });

    constexpr qint64 LitFor = 5000;
    const qint64 now = gameSession ? gameSession->getCurrentTime() : 0;
    std::vector<TQuestTrackerInfo> shown;
    nextFading = Never;
    for (const TTrackedQuestflagData& questflag : questflags) {
        const bool isUpdated = now - questflag.lastUpdate <= LitFor;
        shown.push_back({questflag, isUpdated});
        if (isUpdated)
            nextFading = std::min(nextFading, questflag.lastUpdate + LitFor);
    }
    entries.setEntries(std::move(shown));
}

void TQuestTrackerWidgetController::triggerUpdate()
{
    if (nextFading != Never && gameSession && gameSession->getCurrentTime() > nextFading)
        onTrackedQuestFlagsChanged();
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
        if (!storage)
            return;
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

}
