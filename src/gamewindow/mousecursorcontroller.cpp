#include "gamewindow/mousecursorcontroller.h"

#include "config/clientoptions.h"
#include "input/gameactions.h"
#include "shared/clientconstants.h"

#include <algorithm>
#include <private/qquickwindow_p.h>
#include <QDateTime>
#include <QGuiApplication>
#include <QPixmap>
#include <QQmlContext>
#include <QQmlEngine>

namespace velmo::gamewindow {

using config::EClientOption;
using namespace input;

namespace {

constexpr int AnimationInterval = 60;
constexpr int FrameSize = 32;

struct TCursorImage {
    const char* file;
    int hotSpotX;
    int hotSpotY;
    /// 0 for a picture that stands still.
    int framesPerSecond;
    Qt::CursorShape systemShape;
};

/// By ECursor.
constexpr TCursorImage CursorImages[] = {
    {":/cursors/cursor-attack.png", 0, 0, 10, Qt::ArrowCursor},
    {":/cursors/cursor-crosshair.png", 9, 9, 0, Qt::CrossCursor},
    {":/cursors/cursor-crosshair-reject.png", 9, 9, 0, Qt::ForbiddenCursor},
    {":/cursors/cursor-default.png", 0, 0, 0, Qt::ArrowCursor},
    {":/cursors/cursor-default-reject.png", 0, 0, 0, Qt::ForbiddenCursor},
    {":/cursors/cursor-look.png", 0, 0, 6, Qt::WhatsThisCursor},
    {":/cursors/cursor-open.png", 0, 0, 8, Qt::OpenHandCursor},
    {":/cursors/cursor-reject.png", 0, 0, 0, Qt::ForbiddenCursor},
    {":/cursors/cursor-resize-horizontal.png", 9, 4, 0, Qt::SizeHorCursor},
    {":/cursors/cursor-resize-vertical.png", 4, 9, 0, Qt::SizeVerCursor},
    {":/cursors/cursor-talk.png", 0, 0, 6, Qt::ArrowCursor},
    {":/cursors/cursor-use.png", 0, 0, 8, Qt::OpenHandCursor},
    {":/cursors/cursor-walk.png", 0, 0, 10, Qt::ArrowCursor},
    {":/cursors/cursor-lenshelp.png", 6, 6, 0, Qt::WhatsThisCursor},
    {":/cursors/cursor-pointinghand.png", 0, 0, 0, Qt::PointingHandCursor},
    {":/cursors/cursor-quick-loot.png", 0, 0, 10, Qt::OpenHandCursor},
};

/// For what the items of the window ask for themselves. Any other shape counts as none.
constexpr std::pair<Qt::CursorShape, TMouseCursorController::ECursor> ItemCursors[] = {
    {Qt::PointingHandCursor, TMouseCursorController::PointingHand},
    {Qt::SplitHCursor, TMouseCursorController::ResizeHorizontal},
    {Qt::SplitVCursor, TMouseCursorController::ResizeVertical},
};

Qt::CursorShape shapeUnderMouse(QQuickWindow& window)
{
    // The window keeps the shape of an item that was hidden or has moved away.
    QQuickWindowPrivate* const inner = QQuickWindowPrivate::get(&window);
    if (!inner->lastMousePosition.isNull())
        inner->updateCursor(inner->lastMousePosition);
    return inner->cursorItem ? inner->cursorItem->cursor().shape() : Qt::ArrowCursor;
}

}

TMouseCursorController::TMouseCursorController(QQmlEngine* qmlEngine,
                                               std::shared_ptr<config::TClientOptions> clientOptions)
    : clientOptions(std::move(clientOptions))
{
    onOptionsChanged();
    QQmlEngine::setObjectOwnership(this, QQmlEngine::CppOwnership);
    qmlEngine->rootContext()->setContextProperty(shared::ContextProperty::MouseCursor, this);
    connect(this->clientOptions.get(), &config::TClientOptions::mouseCursorControllerOptionsChanged, this,
            &TMouseCursorController::onOptionsChanged);
    connect(&animationTimer, &QTimer::timeout, this, &TMouseCursorController::updateMouseCursor);
    animationTimer.start(AnimationInterval);
}

TMouseCursorController::~TMouseCursorController()
{
    QGuiApplication::restoreOverrideCursor();
}

void TMouseCursorController::setWindow(QQuickWindow* newWindow)
{
    window = newWindow;
    window->installEventFilter(this);
}

bool TMouseCursorController::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::CursorChange)
        keepInWindow();
    return QObject::eventFilter(watched, event);
}

void TMouseCursorController::keepInWindow()
{
    const QCursor* const shown = QGuiApplication::overrideCursor();
    if (window && shown && window->cursor() != *shown)
        window->setCursor(*shown);
}

void TMouseCursorController::setMode(bool& mode, bool enabled)
{
    mode = enabled;
    updateMouseCursor();
}

void TMouseCursorController::setDefaultCursor()
{
    lensHelpMode = crosshairMode = resizeHorizontal = resizeVertical = pointingHand = openContainer = false;
    updateMouseCursor();
}

void TMouseCursorController::onEnterRegion(EMouseCursorRegion Region)
{
    std::erase(enteredRegions, Region);
    enteredRegions.push_back(Region);
    updateMouseCursor();
}

void TMouseCursorController::onExitRegion(EMouseCursorRegion Region)
{
    std::erase(enteredRegions, Region);
    updateMouseCursor();
}

TMouseCursorController::EMouseCursorRegion TMouseCursorController::innermostRegion() const
{
    return enteredRegions.empty() ? NoRegion : enteredRegions.back();
}

TMouseCursorController::ECursor
TMouseCursorController::getCursorForGameAction(const std::shared_ptr<IGameAction>& action)
{
    if (!action)
        return Default;

    switch (action->getType()) {
    case EGameActionType::Use:
    case EGameActionType::UseWith:
    case EGameActionType::UseOnCreature:
    case EGameActionType::UseOnTarget:
    case EGameActionType::UseOnYourself:
    case EGameActionType::TryToEquip:
    case EGameActionType::Wrap:
    case EGameActionType::Unwrap:
        return Use;
    case EGameActionType::Look:
    case EGameActionType::LookAtCreature:
        return Look;
    case EGameActionType::QuickLoot:
        return QuickLoot;
    case EGameActionType::Open:
    case EGameActionType::OpenInNewWindow:
        return Open;
    case EGameActionType::AttackCreature:
    case EGameActionType::StopAttacking:
        return Attack;
    case EGameActionType::MoveObject:
    case EGameActionType::StartTargetSelection:
    case EGameActionType::TargetSelected:
    case EGameActionType::TargetSelectionFinished:
        return Crosshair;
    case EGameActionType::PlayerMovementIntent:
        return Walk;
    case EGameActionType::StartTalkingToNPC:
        return Talk;
    case EGameActionType::SmartClick:
        return getCursorForGameAction(dynamic_cast<const payload::TWrappedAction&>(*action).action);
    default:
        return Default;
    }
}

void TMouseCursorController::onOptionsChanged()
{
    const bool usesSystemCursors = clientOptions->getBoolOption(EClientOption::MouseSystemCursor);
    const bool isAnimated = clientOptions->getBoolOption(EClientOption::MouseAnimatedCursor);

    // What a cursor without a picture looks like, and an animated one when the player wants no animation.
    const TCursorImage& defaultImage = CursorImages[Default];
    TMouseCursorEntry defaultCursor = createImageCursor(defaultImage.file, {}, 0);
    if (usesSystemCursors || defaultCursor.frames.empty())
        defaultCursor.frames = {QCursor(defaultImage.systemShape)};

    cursors.clear();
    for (const TCursorImage& image : CursorImages) {
        TMouseCursorEntry cursor;
        if (usesSystemCursors)
            cursor.frames = {QCursor(image.systemShape)};
        else if (image.framesPerSecond == 0 || isAnimated)
            cursor = createImageCursor(image.file, {image.hotSpotX, image.hotSpotY}, image.framesPerSecond);
        cursors.push_back(cursor.frames.empty() ? defaultCursor : cursor);
    }
}

TMouseCursorController::TMouseCursorEntry
TMouseCursorController::createImageCursor(const QString& image, QPoint hotSpot, int framesPerSecond) const
{
    const int scale = clientOptions->getBoolOption(EClientOption::MouseBigCursor) ? 2 : 1;
    const QPixmap picture(image);
    if (picture.isNull())
        return {};

    const QPixmap scaled = picture.scaled(picture.size() * scale);
    hotSpot *= scale;
    if (framesPerSecond == 0)
        return {{QCursor(scaled, hotSpot.x(), hotSpot.y())}};

    TMouseCursorEntry cursor{{}, framesPerSecond};
    const int size = FrameSize * scale;
    for (int x = 0; x + size <= scaled.width(); x += size)
        cursor.frames.emplace_back(scaled.copy(x, 0, size, size), hotSpot.x(), hotSpot.y());
    return cursor;
}

void TMouseCursorController::updateMouseCursor()
{
    const TMouseCursorEntry& cursor = cursors[chooseCursor()];
    const qint64 frame = cursor.framesPerSecond * QDateTime::currentMSecsSinceEpoch() / 1000;
    const QCursor shown = cursor.frames[frame % cursor.frames.size()];
    if (!QGuiApplication::overrideCursor())
        QGuiApplication::setOverrideCursor(shown);
    else if (*QGuiApplication::overrideCursor() != shown)
        QGuiApplication::changeOverrideCursor(shown);
    keepInWindow();
}

TMouseCursorController::ECursor TMouseCursorController::chooseCursor() const
{
    if (crosshairMode)
        return innermostRegion() == ContainerNoDrop ? CrosshairRefused : Crosshair;
    if (lensHelpMode)
        return LensHelp;
    if (resizeHorizontal)
        return ResizeHorizontal;
    if (resizeVertical)
        return ResizeVertical;
    if (pointingHand)
        return PointingHand;
    if (openContainer)
        return Open;

    const Qt::CursorShape itemShape = window ? shapeUnderMouse(*window) : Qt::ArrowCursor;
    for (const auto& [shape, cursor] : ItemCursors)
        if (shape == itemShape)
            return cursor;

    const auto asked = regionCursors.find(innermostRegion());
    return asked == regionCursors.end() ? Default : asked->second;
}

}
