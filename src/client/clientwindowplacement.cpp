#include "client/clientwindowplacement.h"

#include "config/clientoptions.h"

#include <QScopedValueRollback>
#include <QScreen>
#include <QWindow>

using namespace velmo::config;

namespace velmo::client {
namespace {

constexpr int ReactionMilliseconds = 50;
/// For a window whose screen is gone.
constexpr QPoint VisiblePosition(20, 20);

/// What is too large begins where the desktop does.
QRect movedInto(const QRect& desktop, QRect geometry)
{
    geometry.moveRight(std::min(geometry.right(), desktop.right()));
    geometry.moveBottom(std::min(geometry.bottom(), desktop.bottom()));
    geometry.moveLeft(std::max(geometry.left(), desktop.left()));
    geometry.moveTop(std::max(geometry.top(), desktop.top()));
    return geometry;
}

}

TClientWindowPlacement::TClientWindowPlacement(QWindow& window, std::shared_ptr<TClientOptions> clientOptions)
    : window(window), clientOptions(std::move(clientOptions))
{
    windowChangedTimer.setSingleShot(true);
    windowChangedTimer.setInterval(ReactionMilliseconds);
    connect(&windowChangedTimer, &QTimer::timeout, this, &TClientWindowPlacement::onDelayedCliendWindowChanged);

    applyClientWindowOptions();
    connect(this->clientOptions.get(), &TClientOptions::clientWindowOptionsChanged, this, [this] {
        if (!isStoring)
            applyClientWindowOptions();
    });
    followWindow();
}

void TClientWindowPlacement::followWindow()
{
    constexpr auto Start = &TClientWindowPlacement::startClientWindowChangedReactionTimer;
    connect(&window, &QWindow::xChanged, this, Start);
    connect(&window, &QWindow::yChanged, this, Start);
    connect(&window, &QWindow::widthChanged, this, Start);
    connect(&window, &QWindow::heightChanged, this, Start);
    connect(&window, &QWindow::screenChanged, this, Start);
    connect(&window, &QWindow::windowStateChanged, this, Start);
    connect(window.screen(), &QScreen::virtualGeometryChanged, this, Start);
}

void TClientWindowPlacement::moveToScreen(const QString& screenName)
{
    for (QScreen* screen : window.screen()->virtualSiblings()) {
        if (screen->name() == screenName) {
            window.setScreen(screen);
            return;
        }
    }
}

void TClientWindowPlacement::applyClientWindowOptions()
{
    const TClientWindowOptions options = clientOptions->clientWindowOptions();
    moveToScreen(options.screenName);

    window.setWindowState(Qt::WindowNoState);
    QRect geometry = options.geometry();
    if (!geometry.isEmpty()) {
        const QRect desktop = window.screen()->availableVirtualGeometry();
        geometry.setSize(geometry.size().boundedTo(desktop.size()).expandedTo(window.minimumSize()));
        if (!geometry.intersects(desktop))
            geometry.moveTopLeft(VisiblePosition);
        window.setGeometry(movedInto(desktop, geometry));
    }
    if (options.isMaximized)
        window.setWindowState(Qt::WindowMaximized);
    if (options.isBorderless)
        window.setWindowState(Qt::WindowFullScreen);

    // Whatever follows the height of the map is to be laid out anew for the placed window.
    QTimer::singleShot(0, clientOptions.get(), [options = clientOptions.get()] {
        const int height = options->getIntOption(EClientOption::MapWindowHeight);
        options->setIntOption(EClientOption::MapWindowHeight, height - 1);
        options->setIntOption(EClientOption::MapWindowHeight, height);
    });
}

void TClientWindowPlacement::startClientWindowChangedReactionTimer()
{
    windowChangedTimer.start();
}

void TClientWindowPlacement::onDelayedCliendWindowChanged()
{
    const Qt::WindowState previousState = std::exchange(state, window.windowState());
    TClientWindowOptions options = clientOptions->clientWindowOptions();
    switch (state) {
    case Qt::WindowNoState:
        // On the whole screen it may have got more sidebars than it had room for.
        if (previousState == Qt::WindowFullScreen || previousState == Qt::WindowMaximized)
            window.setGeometry(movedInto(window.screen()->availableVirtualGeometry(), window.geometry()));
        options.setGeometry(window.geometry());
        options.isMaximized = false;
        break;
    case Qt::WindowMaximized:
        // The geometry stays that of the normal window.
        options.isMaximized = true;
        break;
    default:
        return;
    }
    if (window.screen())
        options.screenName = window.screen()->name();

    const QScopedValueRollback storing(isStoring, true);
    clientOptions->setClientWindowOptions(options);
}

}
