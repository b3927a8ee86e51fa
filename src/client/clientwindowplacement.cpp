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

QRect TClientWindowPlacement::broughtIntoSight(QRect frame) const
{
    const QSize leastSize = window.minimumSize().grownBy(window.frameMargins());
    frame.setSize(frame.size().expandedTo(leastSize));
    QRegion desktop;
    for (const QScreen* screen : window.screen()->virtualSiblings())
        desktop += screen->availableGeometry();
    if (!desktop.intersects(frame))
        frame.moveTopLeft(VisiblePosition);
    if (QRegion(frame).subtracted(desktop).isEmpty())
        return frame;

    const QRect screen = window.screen()->availableGeometry();
    frame.setSize(frame.size().boundedTo(screen.size().expandedTo(leastSize)));
    return movedInto(screen, frame);
}

void TClientWindowPlacement::setFrameGeometry(const QRect& frame)
{
    window.resize(frame.size().shrunkBy(window.frameMargins()));
    window.setFramePosition(frame.topLeft());
}

void TClientWindowPlacement::applyClientWindowOptions()
{
    const TClientWindowOptions options = clientOptions->clientWindowOptions();
    moveToScreen(options.screenName);

    window.setWindowState(Qt::WindowNoState);
    if (const QRect geometry = options.geometry(); !geometry.isEmpty())
        setFrameGeometry(broughtIntoSight({geometry.topLeft(), geometry.size().grownBy(window.frameMargins())}));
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
    const QWindow::Visibility previous = std::exchange(visibility, window.visibility());
    QRect frame = window.frameGeometry();
    TClientWindowOptions options = clientOptions->clientWindowOptions();
    switch (visibility) {
    case QWindow::Windowed:
        // It has just got its frame, or on the whole screen more sidebars than it had room for.
        if (previous != QWindow::Windowed && previous != QWindow::Minimized)
            frame = broughtIntoSight(frame);
        if (frame != window.frameGeometry())
            setFrameGeometry(frame);
        options.setGeometry({frame.topLeft(), frame.size().shrunkBy(window.frameMargins())});
        options.isMaximized = false;
        break;
    case QWindow::Maximized:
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
