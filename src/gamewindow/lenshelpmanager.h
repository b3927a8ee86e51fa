#pragma once

#include "gamewindow/lenshelpcontroller.h"
#include "shared/keyrepetition.h"

#include <memory>

namespace velmo::input {
class IGameAction;
}

/// The lens help: a mode in which the player points at a part of the window or at something on the map and reads what
/// it is good for. The first click, key or turn of the wheel ends it.
namespace velmo::qmlcomponents {

/// Swallows what the mouse does besides moving; a key or the window's closing is reported, but goes on.
class TNotMouseMoveEventFilter : public QObject {
    Q_OBJECT

public:
    bool eventFilter(QObject* watched, QEvent* event) override;

signals:
    void notMouseMoveEventHappend();

private:
    shared::TKeyRepetition repetition;
};

/// Switches the mode on and off and shows the texts. The process has one at a time.
class TLenshelpManager : public QObject {
    Q_OBJECT

public:
    /// The panel stays inside the parent item.
    TLenshelpManager(QQmlEngine* engine, QQuickItem* parentItem);
    ~TLenshelpManager() override;

    bool isLenshelpEnabled() const { return enabled; }
    gamewindow::TLenshelpController& getController() { return controller; }

public slots:
    void enableLenshelp();
    void disableLenshelp();
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void setEnabled(bool on);
    void explainObject(int lenshelpId, const QRectF& triggerRect);

    QQmlEngine* const engine;
    TNotMouseMoveEventFilter filter;
    gamewindow::TLenshelpController controller;
    bool enabled = false;
};

/// Lies over a part of a document and explains it, wherever among its siblings it stands. It is there only while the
/// lens help is on.
class TLenshelpQuickItem : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(QString caption MEMBER caption NOTIFY captionChanged)
    Q_PROPERTY(QString content MEMBER content NOTIFY contentChanged)
    Q_PROPERTY(QRectF triggerRect MEMBER triggerRect NOTIFY triggerRectChanged)

public:
    explicit TLenshelpQuickItem(QQuickItem* parent = nullptr);
    ~TLenshelpQuickItem() override;

    void setActive(bool active);

signals:
    void captionChanged();
    void contentChanged();
    void triggerRectChanged();

protected:
    void hoverEnterEvent(QHoverEvent*) override;
    void hoverLeaveEvent(QHoverEvent*) override;

private:
    QString caption;
    QString content;
    /// What the panel stands beside; the whole item when it is empty.
    QRectF triggerRect;
};

}
