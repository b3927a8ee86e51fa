#include "client/clientwindowplacement.h"

#include "config/clientoptions.h"

#include <QGuiApplication>
#include <QScopedValueRollback>
#include <QScreen>
#include <QWindow>

using namespace velmo::config;

namespace velmo::client {
namespace {

constexpr int ReactionMilliseconds = 50;
/// For a window that would lie outside of all screens.
constexpr QPoint VisiblePosition(20, 20);

bool isWayland()
{
    return QGuiApplication::platformName().startsWith("wayland");
}

/// Where the stored geometry can be seen.
QRect visibleGeometry(const TClientWindowOptions& options, const QWindow& window)
{
    const QScreen& screen = *window.screen();
    QRect desktop = screen.availableVirtualGeometry();
    // Wayland doesn't tell of panels, nor of the window's frame.
    if (isWayland())
        desktop.adjust(0, 0, 0, -80);
    QRect geometry = options.geometry();
    geometry.setSize(geometry.size().boundedTo(desktop.size()).expandedTo(window.minimumSize()));
    if (!geometry.intersects(desktop))
        geometry.moveTopLeft(VisiblePosition);
    // The desktop may have sent a maximised window to another screen than that of its normal geometry.
    const QScreen* const other = QGuiApplication::screenAt(geometry.center());
    if (options.isMaximized && screen.name() == options.screenName && other && other != &screen)
        geometry.moveTopLeft(screen.geometry().topLeft() + VisiblePosition);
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
    // Wayland's desktops give a window its old size back themselves. One that is set meanwhile comes out wrong.
    if (isWayland() && window.isVisible())
        applyWindowStates();
    else
        placeWindow();

    // Whatever follows the height of the map is to be laid out anew for the placed window.
    QTimer::singleShot(0, clientOptions.get(), [options = clientOptions.get()] {
        const int height = options->getIntOption(EClientOption::MapWindowHeight);
        options->setIntOption(EClientOption::MapWindowHeight, height - 1);
        options->setIntOption(EClientOption::MapWindowHeight, height);
    });
}

void TClientWindowPlacement::applyWindowStates()
{
    const TClientWindowOptions& options = clientOptions->clientWindowOptions();
    Qt::WindowStates states;
    states.setFlag(Qt::WindowMaximized, options.isMaximized);
    states.setFlag(Qt::WindowFullScreen, options.isBorderless);
    window.setWindowStates(states);
}

void TClientWindowPlacement::placeWindow()
{
    const TClientWindowOptions options = clientOptions->clientWindowOptions();
    moveToScreen(options.screenName);

    window.setWindowState(Qt::WindowNoState);
    if (!options.geometry().isEmpty())
        window.setGeometry(visibleGeometry(options, window));
    if (options.isMaximized)
        window.setWindowState(Qt::WindowMaximized);
    if (!options.isBorderless)
        return;
    if (isWayland())
        applyOnceActive();
    else
        window.setWindowState(Qt::WindowFullScreen);
}

void TClientWindowPlacement::applyOnceActive()
{
    auto* const firstActivation = new QObject(this);
    connect(&window, &QWindow::activeChanged, firstActivation, [this, firstActivation] {
        firstActivation->deleteLater();
        applyClientWindowOptions();
    });
}

void TClientWindowPlacement::startClientWindowChangedReactionTimer()
{
    windowChangedTimer.start();
}

void TClientWindowPlacement::onDelayedCliendWindowChanged()
{
    TClientWindowOptions options = clientOptions->clientWindowOptions();
    switch (window.windowState()) {
    case Qt::WindowNoState:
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
