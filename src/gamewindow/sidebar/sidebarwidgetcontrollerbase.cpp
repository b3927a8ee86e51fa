#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"

#include "config/sidebaroptionrecords.h"
#include "game/igamesession.h"
#include "gamewindow/mousecursorcontroller.h"
#include "qmlcomponents/quickitems.h"

#include <QQuickWindow>
#include <utility>

namespace velmo::gamewindow {

namespace {

constexpr int ResizeSettleMilliseconds = 100;
constexpr int DefaultWidgetHeight = 57;

}

TSidebarWidgetControllerBase::TSidebarWidgetControllerBase(QQuickItem* gameWindowQuickItem, QQmlEngine* engine)
    : gameWindowItem(gameWindowQuickItem), engine(engine)
{
    resizeSettleTimer.setSingleShot(true);
    resizeSettleTimer.setInterval(ResizeSettleMilliseconds);
    connect(&resizeSettleTimer, &QTimer::timeout, this, &TSidebarWidgetControllerBase::contentSizeChanged);
    // Queued, so that a record that is being applied is not saved half.
    connect(this, &TSidebarWidgetControllerBase::contentSizeChanged, this,
            &TSidebarWidgetControllerBase::saveWidgetOptions, Qt::QueuedConnection);
}

TSidebarWidgetControllerBase::~TSidebarWidgetControllerBase()
{
    destroyWidgetItem();
}

void TSidebarWidgetControllerBase::destroyWidgetItem()
{
    if (showsResizeCursor)
        setCursorToResizeVertical(false);
    if (!item)
        return;

    // Ends the drag, so that the other sidebars accept no widget any more.
    if (QQuickItem* handle = isDragged && item->window() ? item->window()->mouseGrabberItem() : nullptr)
        handle->ungrabMouse();
    item->disconnect(this);
    qmlcomponents::deleteQuickItemLater(item);
    item->setParentItem(nullptr);
    item.clear();
}

void TSidebarWidgetControllerBase::createWidgetItem(const QString& documentUrl)
{
    item = qmlcomponents::createQuickItemFromUrl(documentUrl, engine, nullptr, this,
                                                 {{"widgetController", QVariant::fromValue<QObject*>(this)}});
    connect(item, &QObject::destroyed, this, &TSidebarWidgetControllerBase::widgetClosed);
    connect(item, SIGNAL(maximizedChanged()), this, SIGNAL(contentSizeChanged()));
    connect(item, SIGNAL(manuallyResizing()), &resizeSettleTimer, SLOT(start()));
    connect(item, SIGNAL(positionInSidebarChanged()), this, SIGNAL(positionInSidebarChanged()));
}

void TSidebarWidgetControllerBase::setGameSession(std::shared_ptr<game::IGameSession> session)
{
    sessionConnections.disconnectAll();
    gameSession = std::move(session);
    sidebarOptions = gameSession ? gameSession->getSidebarOptions() : nullptr;
    onGameSessionChanged();
    if (sidebarOptions)
        onWidgetOptionsChanged();
}

QVariant TSidebarWidgetControllerBase::itemProperty(const char* name, const QVariant& otherwise) const
{
    return item ? item->property(name) : otherwise;
}

void TSidebarWidgetControllerBase::setItemProperty(const char* name, const QVariant& value)
{
    if (item)
        item->setProperty(name, value);
}

void TSidebarWidgetControllerBase::hide()
{
    setItemProperty("visible", false);
}

void TSidebarWidgetControllerBase::show()
{
    setItemProperty("visible", true);
}

void TSidebarWidgetControllerBase::setParentSidebarId(TSidebarID id)
{
    if (std::exchange(sidebarId, id) != id)
        emit sidebarIdChanged();
}

int TSidebarWidgetControllerBase::identifier() const
{
    return itemProperty("identifier", -1).toInt();
}

void TSidebarWidgetControllerBase::setMinContentHeight(int height)
{
    setItemProperty("minContentHeight", height);
}

void TSidebarWidgetControllerBase::setMaxContentHeight(int height)
{
    setItemProperty("maxContentHeight", height);
}

void TSidebarWidgetControllerBase::setInitialContentHeight(int height)
{
    setInitialContentHeightAndMaximized(height, isMaximized());
}

void TSidebarWidgetControllerBase::setInitialContentHeightAndMaximized(int height, bool maximized)
{
    if (height <= 0 || resizeSettleTimer.isActive())
        return;
    setItemProperty("maximized", maximized);
    setItemProperty("initialContentHeight", height);
    applyInitialContentHeight();
}

void TSidebarWidgetControllerBase::applyInitialContentHeight()
{
    if (item)
        QMetaObject::invokeMethod(item, "applyInitialContentHeight");
}

int TSidebarWidgetControllerBase::maximizedContentHeight() const
{
    return itemProperty("maximizedContentHeight", 0).toInt();
}

int TSidebarWidgetControllerBase::initialHeight() const
{
    for (const char* name : {"initialHeight", "minHeight"}) {
        if (const int height = itemProperty(name, 0).toInt(); height > 0)
            return height;
    }
    return DefaultWidgetHeight;
}

bool TSidebarWidgetControllerBase::isMaximized() const
{
    return itemProperty("maximized", true).toBool();
}

void TSidebarWidgetControllerBase::setMaximized(bool maximized)
{
    setItemProperty("maximized", maximized);
    applyInitialContentHeight();
}

void TSidebarWidgetControllerBase::minimize()
{
    setItemProperty("maximized", false);
}

void TSidebarWidgetControllerBase::maximize()
{
    setItemProperty("maximized", true);
}

config::TSidebarWidgetOptions TSidebarWidgetControllerBase::sizeOptions() const
{
    return {maximizedContentHeight(), isMaximized()};
}

void TSidebarWidgetControllerBase::applySizeOptions(const config::TSidebarWidgetOptions& options)
{
    setInitialContentHeightAndMaximized(options.contentHeight, options.contentMaximized);
}

void TSidebarWidgetControllerBase::onRequestMoveToSidebar(int targetSidebar)
{
    if (targetSidebar < 0)
        return;
    onSetDragActive(false);
    emit widgetWantsToMoveToSidebar(TSidebarID(targetSidebar), this);
}

void TSidebarWidgetControllerBase::onSetDragActive(bool active)
{
    isDragged = active;
    emit widgetDragChanged(sidebarId, active);
}

void TSidebarWidgetControllerBase::onSidebarDestroyed()
{
    if (!item)
        return;
    onRequestClose();
    item->setParentItem(nullptr);
    // The next sidebar that is opened on this side gets the same number.
    resetParentSidebarId();
    emit widgetClosed();
}

void TSidebarWidgetControllerBase::setCursorToResizeVertical(bool enabled)
{
    showsResizeCursor = enabled;
    if (TMouseCursorController::instance)
        TMouseCursorController::instance->setResizeVertical(enabled);
}

}
