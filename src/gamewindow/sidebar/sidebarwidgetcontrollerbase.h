#pragma once

#include "shared/qtconnectionmanager.h"
#include "shared/sidebartypes.h"

#include <memory>
#include <QPointer>
#include <QQuickItem>
#include <QTimer>

class QQmlEngine;

namespace velmo::config {
class TSidebarOptions;
struct TSidebarWidgetOptions;
}
namespace velmo::game {
class IGameSession;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

using shared::EWidgetType;
using shared::TSidebarID;

/// The base of everything that drives a movable widget of the sidebars. It owns the widget's item, whose document has
/// a VelmoSidebarWidget as root, and carries its height between that item and the character's options.
///
/// A derived class calls createWidgetItem in its constructor, once all that the document reads is there. It gets a row
/// in widgets/widgetcatalog.cpp, unless a TSidebarWidgetGroup owns it.
class TSidebarWidgetControllerBase : public QObject {
    Q_OBJECT
    Q_PROPERTY(QQuickItem* gameWindowQuickItem READ getGameWindowQuickItem CONSTANT)
    Q_PROPERTY(uint parentSidebarId READ parentSidebarId NOTIFY sidebarIdChanged FINAL)

public:
    ~TSidebarWidgetControllerBase() override;

    /// May be empty. With a session, the widget's stored options are applied.
    void setGameSession(std::shared_ptr<game::IGameSession> session);
    /// Every game action comes here while the widget is open, unless a TSidebarWidgetGroup owns it.
    virtual void handleGameAction(const std::shared_ptr<input::IGameAction>&) {}
    /// Once for each frame.
    virtual void triggerUpdate() {}
    // Of widgets that TGameActionToggleWidget opens and closes. One that it opens first hears of those that are open,
    // itself included, but for the battle lists. Not called for the widgets of a TSidebarWidgetGroup.
    virtual void onWidgetVisible(EWidgetType) {}
    virtual void onWidgetHidden(EWidgetType) {}
    /// Stores the widget's record in sidebarOptions, which may be empty.
    virtual void saveWidgetOptions() = 0;

    virtual void hide();
    virtual void show();

    QQmlEngine* qmlEngine() const { return engine; }
    QQuickItem* getGameWindowQuickItem() const { return gameWindowItem; }
    /// Null when somebody else has destroyed it.
    QQuickItem* widgetQuickItem() const { return item; }

    TSidebarID parentSidebarId() const { return sidebarId; }
    void setParentSidebarId(TSidebarID id);
    void resetParentSidebarId() { setParentSidebarId(shared::NoSidebar); }
    /// Orders the widgets of a sidebar from top to bottom; -1 before the widget is placed.
    int identifier() const;

    // Heights of the content, in pixels. An initial one is not applied when it is 0, or while resizeSettleTimer runs.
    void setMinContentHeight(int height);
    void setMaxContentHeight(int height);
    void setInitialContentHeight(int height);
    void setInitialContentHeightAndMaximized(int height, bool maximized);
    /// What the content wants when it isn't folded. The pane may show less of it.
    int maximizedContentHeight() const;
    /// Of the whole widget, while its content has the initial height.
    int initialHeight() const;

    bool isMaximized() const;
    /// Also goes back to the initial height, which minimize and maximize don't.
    void setMaximized(bool maximized);
    void minimize();
    void maximize();

public slots:
    virtual void onCloseClicked() { onRequestClose(); }
    virtual void onRequestClose() { emit widgetClosed(); }
    virtual void onLevelUpClicked() {}
    void onRequestMoveToSidebar(int targetSidebar);
    void onSetDragActive(bool active);
    void onSidebarDestroyed();
    void setCursorToResizeVertical(bool enabled);

signals:
    /// Asks the owner to delete the controller, later. May come more than once.
    void widgetClosed();
    void widgetWantsToMoveToSidebar(velmo::shared::TSidebarID targetSidebarId,
                                    velmo::gamewindow::TSidebarWidgetControllerBase* widget);
    void widgetDragChanged(velmo::shared::TSidebarID sidebarId, bool isDragging);
    /// The widget was folded or unfolded, by the player or the code, or its height has settled after the player has
    /// resized it or another one.
    void contentSizeChanged();
    void positionInSidebarChanged();
    void sidebarIdChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

protected:
    TSidebarWidgetControllerBase(QQuickItem* gameWindowQuickItem, QQmlEngine* engine);

    /// The document has this controller as "widgetController" from its first binding to its last. Throws
    /// std::runtime_error for a document with errors.
    void createWidgetItem(const QString& documentUrl);
    /// For the destructor of a class whose members the document reads.
    void destroyWidgetItem();

    /// gameSession and sidebarOptions are new or empty, and what followed the old ones has ended. Let
    /// onWidgetOptionsChanged follow the signal of the widget's record here.
    virtual void onGameSessionChanged() = 0;
    /// Applies the widget's record of sidebarOptions, which is there.
    virtual void onWidgetOptionsChanged() = 0;

    /// Connects until the session changes; see TQtConnectionManager::follow.
    template <typename... TArguments>
    void follow(const TArguments&... senderSignalReceiverSlot)
    {
        sessionConnections.follow(senderSignalReceiverSlot...);
    }

    // The part of the record that all widgets have.
    config::TSidebarWidgetOptions sizeOptions() const;
    void applySizeOptions(const config::TSidebarWidgetOptions& options);

    std::shared_ptr<game::IGameSession> gameSession;
    std::shared_ptr<config::TSidebarOptions> sidebarOptions;
    shared::TQtConnectionManager sessionConnections;

private:
    QVariant itemProperty(const char* name, const QVariant& otherwise) const;
    void setItemProperty(const char* name, const QVariant& value);
    void applyInitialContentHeight();

    const QPointer<QQuickItem> gameWindowItem;
    QQmlEngine* const engine;
    QPointer<QQuickItem> item;
    /// Runs for a moment after each step of a resize.
    QTimer resizeSettleTimer;
    TSidebarID sidebarId = shared::NoSidebar;
    bool isDragged = false;
    bool showsResizeCursor = false;
};

}
