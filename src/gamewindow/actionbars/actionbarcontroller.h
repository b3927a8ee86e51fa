#pragma once

#include "config/actionbarsqmloptionspage.h"
#include "gamewindow/actionbars/actionbareditor.h"
#include "gamewindow/actionbars/actionbuttoncontroller.h"

#include <deque>
#include <QTimer>

namespace velmo::gamewindow {

class TActionButtonUpdater;

/// One row of action buttons. It shows what the current hotkey preset has for it, keeps that in step with the game, and
/// remembers for each character how far it is scrolled. TActionBarEditor changes the preset.
class TActionBarController : public QObject {
    Q_OBJECT
    Q_PROPERTY(int actionBarId READ getActionBarId CONSTANT)
    Q_PROPERTY(QList<QObject*> actionButtonModel READ getActionButtonModel CONSTANT)
    Q_PROPERTY(QObject* editor READ getEditor CONSTANT)
    Q_PROPERTY(QQuickItem* gameWindowQuickItem READ getGameWindowQuickItem CONSTANT)
    Q_PROPERTY(QObject* buttonsDisplayOptions READ getButtonsDisplayOptions CONSTANT)
    Q_PROPERTY(int firstVisibleButtonId READ getFirstVisibleButtonId WRITE setFirstVisibleButtonId NOTIFY
                   firstVisibleButtonIdChanged)
    Q_PROPERTY(bool locked READ isLocked NOTIFY lockedChanged)

public:
    /// Throws std::runtime_error for a document with errors.
    TActionBarController(quint8 actionBarId, const TActionBarServices& services, QQuickItem* containerItem);
    ~TActionBarController() override;

    void setGameSession(std::shared_ptr<game::IGameSession> newSession);
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action) { editor.handleGameAction(action); }
    /// At most once a frame, with its time in milliseconds of the session's clock.
    void updateCooldowns(qint64 frameTime);

    int getActionBarId() const { return actionBarId; }
    /// Null for a number outside the bar.
    TActionButtonController* findButton(TActionButtonID id);
    QList<QObject*> getActionButtonModel();
    TActionBarEditor* getEditor() { return &editor; }
    QQuickItem* getGameWindowQuickItem() const { return services.gameWindowQuickItem; }
    QObject* getButtonsDisplayOptions() { return &buttonsDisplayOptions; }
    /// Counted from 0.
    int getFirstVisibleButtonId() const { return firstVisibleButtonId; }
    void setFirstVisibleButtonId(int index);
    bool isLocked() const { return buttonsDisplayOptions.isLocked; }

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void firstVisibleButtonIdChanged();
    void lockedChanged();

private:
    void connectSession();
    void applyActionBarMappings();
    void applyMapping(TActionButtonController& button, const config::THotkeyActionSetting& setting);
    void updateHotkeys();
    void updateStates();
    void onActionBarsOptionsChanged();
    void restoreFirstVisibleButton();
    void onGameLoginSuccessful();
    void onRequestGetObjectInfos();

    const quint8 actionBarId;
    const TActionBarServices services;
    config::TActionBarsQMLOptionsPage buttonsDisplayOptions;
    std::deque<TActionButtonController> buttons;
    TActionBarEditor editor;
    int firstVisibleButtonId = 0;
    QPointer<QQuickItem> actionBarItem;

    std::shared_ptr<game::IGameSession> session;
    /// Empty without a session.
    std::unique_ptr<TActionButtonUpdater> updater;
    shared::TQtConnectionManager sessionConnections;
    bool gameLoginDone = false;
    /// Gathers the names that are missing into one request.
    QTimer objectInfoRequestTimer;
};

}
