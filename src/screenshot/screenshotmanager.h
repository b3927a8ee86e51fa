#pragma once

#include "input/gameaction.h"
#include "shared/screenshotevent.h"

#include <future>
#include <map>
#include <optional>
#include <QImage>
#include <QPointer>
#include <QSharedPointer>
#include <QTimer>

class QQuickItem;
class QQuickItemGrabResult;

// clang-format off
namespace velmo::shared { class IClockService; }
namespace velmo::config { class TClientOptions; }
namespace velmo::game { class IGameSession; }
namespace velmo::shared { class TVelmoFileSystemHelper; }
// clang-format on

namespace velmo::screenshot {

/// Saves pictures of the window or only of the map: on the hotkey, and on the events of the game that the player has
/// chosen. If the options say so it keeps a backlog, a picture of each of the last seconds, which is saved along with
/// them. The files are written on the thread pool.
class TScreenshotManager : public QObject {
    Q_OBJECT

public:
    /// The map is the item "mapWindow" somewhere in the pane.
    TScreenshotManager(std::shared_ptr<config::TClientOptions> clientOptions,
                       std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                       std::shared_ptr<shared::IClockService> clock, QQuickItem* contentItem,
                       const QQuickItem* mapWindowPane);
    ~TScreenshotManager() override;

    /// Empties the backlog.
    void setGameSession(std::shared_ptr<game::IGameSession> session);
    /// Returns when no picture is being written any more.
    void waitForDiskIo();

public slots:
    /// A picture that is asked for here takes the place of an earlier one in the same frame.
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void onScreenshotMangerOptionsChanged();
    /// To be called after each frame. True when the next one will take longer, since it is drawn twice.
    bool takeScreenshotIfEventIsWainting();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private slots:
    void processReadyScreenshot(uint ScreenshotId);
    void onBacklockUpdateTriggered();

private:
    struct TRequest {
        shared::EScreenshotEvent event;
        /// Who was playing then; empty without a game.
        QString character;
    };
    /// The window has been asked for it, and has yet to draw it.
    struct TOutstandingScreenshot {
        QSharedPointer<QQuickItemGrabResult> grab;
        TRequest request;
    };

    bool isScreenshotEventEnabled(shared::EScreenshotEvent event) const;
    void request(shared::EScreenshotEvent event);
    QString characterName() const;

    bool usesBacklog() const;
    void startBacklogTimerIfNeeded();
    void stopBacklog();
    void addToBacklog(const QImage& image);

    /// Without the number in a series and the suffix.
    QString fileBaseName(const TRequest& request) const;
    void startSaving(const QList<QImage>& images, const TRequest& request);
    /// The failure is empty when all files were written.
    void reportSaving(const QString& eventName, const QString& failure);

    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    const std::shared_ptr<shared::IClockService> clock;
    const QPointer<QQuickItem> contentItem;
    const QPointer<QQuickItem> mapWindowItem;
    std::shared_ptr<game::IGameSession> gameSession;

    std::optional<TRequest> pendingRequest;
    std::map<uint, TOutstandingScreenshot> outstandingScreenshots;
    uint nextScreenshotId = 0;
    QTimer backlogTimer;
    /// The oldest first.
    QList<QImage> backlog;
    std::vector<std::future<void>> saveJobs;
};

}
