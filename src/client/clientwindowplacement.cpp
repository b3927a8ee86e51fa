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
    const bool isWayland = QGuiApplication::platformName().startsWith("wayland");
    if (isWayland && window.isVisible()) {
        // The desktop gives the window its old size back. One that is set before the frame returns is drawn wrongly.
        Qt::WindowStates states;
        states.setFlag(Qt::WindowMaximized, options.isMaximized);
        states.setFlag(Qt::WindowFullScreen, options.isBorderless);
        window.setWindowStates(states);
        return;
    }
    moveToScreen(options.screenName);

    window.setWindowState(Qt::WindowNoState);
    QRect geometry = options.geometry();
    if (!geometry.isEmpty()) {
        QRect desktop = window.screen()->availableVirtualGeometry();
        // Wayland doesn't tell of panels, nor of the window's frame.
        if (isWayland)
            desktop.adjust(0, 0, 0, -80);
        geometry.setSize(geometry.size().boundedTo(desktop.size()).expandedTo(window.minimumSize()));
        if (!geometry.intersects(desktop))
            geometry.moveTopLeft(VisiblePosition);
        // A maximised window can be on another screen than its normal geometry.
        const QScreen& screen = *window.screen();
        if (options.isMaximized && screen.name() == options.screenName &&
            !screen.geometry().contains(geometry.center()))
            geometry.moveTopLeft(screen.geometry().topLeft() + VisiblePosition);
        window.setGeometry(geometry);
    }
    if (options.isMaximized)
        window.setWindowState(Qt::WindowMaximized);
    if (options.isBorderless && isWayland) {
        // A window that begins in full screen comes back from it with its frame behind GNOME's panel.
        auto* const start = new QObject(this);
        connect(&window, &QWindow::activeChanged, start, [this, start] {
            start->deleteLater();
            applyClientWindowOptions();
        });
    } else if (options.isBorderless) {
        window.setWindowState(Qt::WindowFullScreen);
    }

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
