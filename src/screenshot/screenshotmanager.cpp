#include "screenshot/screenshotmanager.h"

#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/chatmessagemode.h"
#include "shared/files/velmofilesystemhelper.h"
#include "shared/time/clockservice.h"

#include <QQuickItem>
#include <QQuickItemGrabResult>
#include <QThreadPool>

namespace velmo::screenshot {

using namespace std::chrono_literals;
using config::EClientOption;
using shared::EScreenshotEvent;

namespace {

constexpr auto BacklogInterval = 997ms;
constexpr int BacklogLength = 5;

struct TAutomaticEvent {
    EScreenshotEvent event;
    const char* name;
    int option;
};

using enum EScreenshotEvent;
constexpr TAutomaticEvent AutomaticEvents[] = {
    {Achievement, "Achievement", EClientOption::ScreenshotsAchievementEnabled},
    {BestiaryEntryCompleted, "BestiaryEntryCompleted", EClientOption::ScreenshotsBestiaryFullEnabled},
    {BestiaryEntryUnlocked, "BestiaryEntryUnlocked", EClientOption::ScreenshotsBestiaryPartlyEnabled},
    {BossDefeated, "BossDefeated", EClientOption::ScreenshotsBossKillEnabled},
    {DeathPvE, "DeathPvE", EClientOption::ScreenshotsDeathPvEEnabled},
    {DeathPvP, "DeathPvP", EClientOption::ScreenshotsDeathPvPEnabled},
    {LevelUp, "LevelUp", EClientOption::ScreenshotsLevelUpEnabled},
    {PlayerKillAssist, "PlayerKillAssist", EClientOption::ScreenshotsPlayerKillAssistEnabled},
    {PlayerKill, "PlayerKill", EClientOption::ScreenshotsPlayerKillFullEnabled},
    {PlayerAttacking, "PlayerAttacking", EClientOption::ScreenshotsPvPAttackEnabled},
    {TreasureFound, "TreasureFound", EClientOption::ScreenshotsRewardChestEnabled},
    {SkillUp, "SkillUp", EClientOption::ScreenshotsSkillUpEnabled},
    {HighestDamageDealt, "HighestDamageDealt", EClientOption::ScreenshotsNewMaxDamageEnabled},
    {HighestHealingDone, "HighestHealingDone", EClientOption::ScreenshotsNewMaxHealingEnabled},
    {ValuableLoot, "ValuableLoot", EClientOption::ScreenshotsTrackedLootEnabled},
    {LowHealth, "LowHealth", EClientOption::ScreenshotsLowHitPointsEnabled},
};

const TAutomaticEvent* findAutomaticEvent(EScreenshotEvent event)
{
    const auto found = std::ranges::find(AutomaticEvents, event, &TAutomaticEvent::event);
    return found != std::end(AutomaticEvents) ? found : nullptr;
}

QString nameOf(EScreenshotEvent event)
{
    if (const TAutomaticEvent* automatic = findAutomaticEvent(event))
        return automatic->name;
    return event == Hotkey ? "Hotkey" : "Screenshot";
}

/// Stops at the first file that can't be written, and says why. An empty text when all went well.
QString writeSeries(const shared::TVelmoFileSystemHelper& files, const QString& baseName, const QList<QImage>& images)
{
    try {
        for (int i = 0; i < images.size(); ++i) {
            const QString number = images.size() > 1 ? QStringLiteral("_%1").arg(i + 1) : QString();
            files.writeScreenshot(baseName + number + ".png", images[i]);
        }
        return {};
    } catch (const std::exception& error) {
        const QString reason = QString::fromUtf8(error.what());
        return reason.isEmpty() ? QStringLiteral("Unknown exception") : reason;
    }
}

}

TScreenshotManager::TScreenshotManager(std::shared_ptr<config::TClientOptions> options,
                                       std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                                       std::shared_ptr<shared::IClockService> clock, QQuickItem* contentItem,
                                       const QQuickItem* mapWindowPane)
    : clientOptions(std::move(options))
    , fileSystemHelper(std::move(fileSystemHelper))
    , clock(std::move(clock))
    , contentItem(contentItem)
    , mapWindowItem(mapWindowPane->findChild<QQuickItem*>("mapWindow"))
{
    backlogTimer.setInterval(BacklogInterval);
    backlogTimer.callOnTimeout(this, &TScreenshotManager::onBacklockUpdateTriggered);
    connect(clientOptions.get(), &config::TClientOptions::screenshotMangerOptionsChanged, this,
            &TScreenshotManager::onScreenshotMangerOptionsChanged);
}

TScreenshotManager::~TScreenshotManager()
{
    waitForDiskIo();
}

void TScreenshotManager::setGameSession(std::shared_ptr<game::IGameSession> session)
{
    stopBacklog();
    // No picture of the next game shows what has happened in the last one.
    if (session)
        pendingRequest.reset();
    gameSession = std::move(session);
    startBacklogTimerIfNeeded();
}

void TScreenshotManager::waitForDiskIo()
{
    for (const auto& job : saveJobs)
        job.wait();
    saveJobs.clear();
}

void TScreenshotManager::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    using namespace input;
    act(pGameAction, this, on(EGameActionType::TakeManualScreenshot, [this] { request(Hotkey); }),
        [this](const TGameActionTakeAutomaticScreenshot& action) { request(EScreenshotEvent(action.event)); });
}

bool TScreenshotManager::isScreenshotEventEnabled(EScreenshotEvent event) const
{
    const TAutomaticEvent* const automatic = findAutomaticEvent(event);
    return !automatic || (clientOptions->getBoolOption(EClientOption::ScreenshotsAutoScreenshotsEnabled) &&
                          clientOptions->getBoolOption(automatic->option));
}

void TScreenshotManager::request(EScreenshotEvent event)
{
    if (event == BacklogFrame ? !pendingRequest : isScreenshotEventEnabled(event))
        pendingRequest = {event, characterName()};
}

QString TScreenshotManager::characterName() const
{
    const auto player = gameSession ? gameSession->getPlayerCreature().lock() : nullptr;
    return player ? player->getName() : QString();
}

bool TScreenshotManager::takeScreenshotIfEventIsWainting()
{
    if (!pendingRequest)
        return false;

    const TRequest request = *std::exchange(pendingRequest, std::nullopt);
    const bool isOnlyMapWanted = clientOptions->getBoolOption(EClientOption::ScreenshotsOnlyGameWindow);
    QQuickItem* const item = isOnlyMapWanted ? mapWindowItem : contentItem;
    if (const auto grab = item ? item->grabToImage() : nullptr) {
        const uint id = nextScreenshotId++;
        outstandingScreenshots[id] = {grab, request};
        // Queued, because the grab must not be deleted inside its own signal.
        connect(
            grab.get(), &QQuickItemGrabResult::ready, this, [this, id] { processReadyScreenshot(id); },
            Qt::QueuedConnection);
    }
    return true;
}

void TScreenshotManager::processReadyScreenshot(uint ScreenshotId)
{
    const auto screenshot = outstandingScreenshots.extract(ScreenshotId);
    QImage image = screenshot ? screenshot.mapped().grab->image() : QImage();
    if (image.isNull())
        return;

    image.setText("Software", "Velmo Client");
    image.setText("Creation Time", QLocale::c().toString(clock->currentDateTime(), "yyyy:MM:dd hh:mm:ss"));
    if (const TRequest& request = screenshot.mapped().request; request.event == BacklogFrame)
        addToBacklog(image);
    else
        startSaving(backlog + QList{image}, request);
}

bool TScreenshotManager::usesBacklog() const
{
    return clientOptions->getBoolOption(EClientOption::ScreenshotsUseBacklog);
}

void TScreenshotManager::onScreenshotMangerOptionsChanged()
{
    if (!usesBacklog()) {
        stopBacklog();
    } else if (!backlogTimer.isActive()) {
        request(BacklogFrame);
        startBacklogTimerIfNeeded();
    }
}

void TScreenshotManager::onBacklockUpdateTriggered()
{
    request(BacklogFrame);
}

void TScreenshotManager::startBacklogTimerIfNeeded()
{
    if (!backlogTimer.isActive() && gameSession && usesBacklog())
        backlogTimer.start();
}

void TScreenshotManager::stopBacklog()
{
    backlogTimer.stop();
    backlog.clear();
    if (pendingRequest && pendingRequest->event == BacklogFrame)
        pendingRequest.reset();
}

void TScreenshotManager::addToBacklog(const QImage& image)
{
    // The game may have ended, or the option changed, while the picture was drawn.
    if (!backlogTimer.isActive())
        return;
    if (backlog.size() == BacklogLength)
        backlog.removeFirst();
    backlog.append(image);
}

QString TScreenshotManager::fileBaseName(const TRequest& request) const
{
    QStringList parts = {QLocale::c().toString(clock->currentDateTime(), "yyyy-MM-dd_hhmmsszzz")};
    if (!request.character.isEmpty())
        parts += shared::fileNameComponent(request.character).replace('%', '_');
    parts += nameOf(request.event);
    return parts.join('_');
}

void TScreenshotManager::startSaving(const QList<QImage>& images, const TRequest& request)
{
    std::erase_if(saveJobs, [](const auto& job) { return job.wait_for(0s) == std::future_status::ready; });

    // The destructor waits for the job, so it has somebody to report to.
    const auto done = std::make_shared<std::promise<void>>();
    saveJobs.push_back(done->get_future());
    QThreadPool::globalInstance()->start(
        [=, this, baseName = fileBaseName(request), eventName = nameOf(request.event)] {
            const QString failure = writeSeries(*fileSystemHelper, baseName, images);
            QMetaObject::invokeMethod(
                this, [=, this] { reportSaving(eventName, failure); }, Qt::QueuedConnection);
            done->set_value();
        });
}

void TScreenshotManager::reportSaving(const QString& eventName, const QString& failure)
{
    const auto tell = [this](const auto&... message) {
        emit publishGameAction(input::makeGameAction<input::TGameActionAddTextMessage>(
            input::EGameActionType::AddServerLogMessage, message...));
    };
    if (failure.isEmpty()) {
        const QString folder = fileSystemHelper->folderPath(shared::EFolderType::Screenshots);
        tell(qtTrId("screenshot_saved").arg(eventName, QDir::toNativeSeparators(folder)),
             chat::chatChannelColorForMessageMode(chat::EChatmessageMode::Status));
    } else {
        const QString text = QStringLiteral("Error while writing screenshot. %1").arg(failure);
        qCritical().noquote() << text;
        tell(text);
    }
}

}
