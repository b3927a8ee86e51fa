#pragma once

#include "gamewindow/qmlrows.h"
#include "shared/qtconnectionmanager.h"

#include <memory>
#include <QPointer>

class QQuickItem;

namespace velmo::game {
class IGameSession;
class TCooldownStorage;
}

namespace velmo::gamewindow {

/// One icon of the cooldown bar, whose document runs it down by itself.
class TCooldownProgressDataForQML : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString sourceURL MEMBER sourceURL CONSTANT)
    Q_PROPERTY(int remainingDurationMilliseconds MEMBER remainingDurationMilliseconds CONSTANT)
    Q_PROPERTY(int totalDurationMilliseconds MEMBER totalDurationMilliseconds CONSTANT)
    Q_PROPERTY(QString tooltip MEMBER tooltip CONSTANT)

public:
    QString sourceURL;
    int remainingDurationMilliseconds = 0;
    int totalDurationMilliseconds = 1;
    QString tooltip;
};

/// Fills the strip below the map with the groups of spells and the spells that wait, anew when a cooldown has begun or
/// ended.
class TCooldownBarController : public QObject {
    Q_OBJECT

public:
    explicit TCooldownBarController(QQuickItem* barItem);
    ~TCooldownBarController() override;

    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    /// Since the last update.
    bool hasChanged() const { return dirty; }
    /// At most once a frame, with its time in milliseconds of the session's clock.
    void updateCooldownDisplay(qint64 frameTime);

private:
    void onCooldownsChanged() { dirty = true; }
    void show(const game::TCooldownStorage& cooldowns, qint64 frameTime);

    const QPointer<QQuickItem> barItem;
    std::shared_ptr<game::TCooldownStorage> cooldownStorage;
    shared::TQtConnectionManager connections;
    TQmlRows<TCooldownProgressDataForQML> groupIcons;
    TQmlRows<TCooldownProgressDataForQML> spellIcons;
    bool dirty = false;
};

}
