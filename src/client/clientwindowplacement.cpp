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
    moveToScreen(options.screenName);

    window.setWindowState(Qt::WindowNoState);
    QRect geometry = options.geometry();
    if (!geometry.isEmpty()) {
        QRect desktop = window.screen()->availableVirtualGeometry();
        // Wayland doesn't tell of panels, nor of the window's frame.
        if (QGuiApplication::platformName().startsWith("wayland"))
            desktop.adjust(0, 0, 0, -80);
        geometry.setSize(geometry.size().boundedTo(desktop.size()).expandedTo(window.minimumSize()));
        if (!geometry.intersects(desktop))
            geometry.moveTopLeft(VisiblePosition);
        window.setGeometry(geometry);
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
