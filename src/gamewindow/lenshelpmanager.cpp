#include "gamewindow/lenshelpmanager.h"

#include "gamewindow/mousecursorcontroller.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "qmlcomponents/quickitems.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <set>

namespace velmo::qmlcomponents {

namespace EGameActionType = input::EGameActionType;

namespace {

struct TObjectTexts {
    int lenshelpId;
    const char* caption;
    const char* content;
};

constexpr TObjectTexts ObjectTexts[] = {
    {1000, QT_TRID_NOOP("lenshelp_creatures_title"), QT_TRID_NOOP("lenshelp_creatures_text")},
    {1001, QT_TRID_NOOP("lenshelp_player_title"), QT_TRID_NOOP("lenshelp_player_text")},
    {1002, QT_TRID_NOOP("lenshelp_container_title"), QT_TRID_NOOP("lenshelp_container_text")},
    {1100, QT_TRID_NOOP("lenshelp_ladder_title"), QT_TRID_NOOP("lenshelp_ladder_text")},
    {1101, QT_TRID_NOOP("lenshelp_sewergrate_title"), QT_TRID_NOOP("lenshelp_sewergrate_text")},
    {1102, QT_TRID_NOOP("lenshelp_dungeonfloor_title"), QT_TRID_NOOP("lenshelp_dungeonfloor_text")},
    {1103, QT_TRID_NOOP("lenshelp_lever_title"), QT_TRID_NOOP("lenshelp_lever_text")},
    {1104, QT_TRID_NOOP("lenshelp_door_title"), QT_TRID_NOOP("lenshelp_door_text")},
    {1105, QT_TRID_NOOP("lenshelp_nameddoor_title"), QT_TRID_NOOP("lenshelp_nameddoor_text")},
    {1106, QT_TRID_NOOP("lenshelp_stairs_title"), QT_TRID_NOOP("lenshelp_stairs_text")},
    {1107, QT_TRID_NOOP("lenshelp_mailbox_title"), QT_TRID_NOOP("lenshelp_mailbox_text")},
    {1108, QT_TRID_NOOP("lenshelp_depotbox_title"), QT_TRID_NOOP("lenshelp_depotbox_text")},
    {1109, QT_TRID_NOOP("lenshelp_dustbin_title"), QT_TRID_NOOP("lenshelp_dustbin_text")},
    {1110, QT_TRID_NOOP("lenshelp_stonepile_title"), QT_TRID_NOOP("lenshelp_stonepile_text")},
    {1111, QT_TRID_NOOP("lenshelp_sign_title"), QT_TRID_NOOP("lenshelp_sign_text")},
    {1112, QT_TRID_NOOP("lenshelp_book_title"), QT_TRID_NOOP("lenshelp_book_text")},
};

/// Some of them are lifted to 1, such as the mouse area of the status bar.
constexpr qreal AboveItsSiblings = 10;

TLenshelpManager* currentManager = nullptr;
std::set<TLenshelpQuickItem*> liveItems;

}

bool TNotMouseMoveEventFilter::eventFilter(QObject*, QEvent* event)
{
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseButtonDblClick:
    case QEvent::Wheel:
    case QEvent::MouseTrackingChange:
        emit notMouseMoveEventHappend();
        return true;
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
        // The key that has switched the lens help on may still be held.
        if (!repetition.isRepeated(static_cast<const QKeyEvent&>(*event)) && event->type() == QEvent::KeyPress)
            emit notMouseMoveEventHappend();
        return false;
    case QEvent::Close:
        emit notMouseMoveEventHappend();
        return false;
    default:
        return false;
    }
}

TLenshelpManager::TLenshelpManager(QQmlEngine* engine, QQuickItem* parentItem) : engine(engine), controller(parentItem)
{
    currentManager = this;
    connect(&filter, &TNotMouseMoveEventFilter::notMouseMoveEventHappend, this, &TLenshelpManager::disableLenshelp);
}

TLenshelpManager::~TLenshelpManager()
{
    disableLenshelp();
    if (currentManager == this)
        currentManager = nullptr;
}

void TLenshelpManager::enableLenshelp()
{
    if (enabled)
        return;
    controller.setLenshelpItem(createQuickItemFromUrl(QUrl("qrc:/qmlcomponents/LenshelpTemplate.qml"), engine,
                                                      controller.getParentItem(), &controller,
                                                      {{"controller", QVariant::fromValue(&controller)}}));
    setEnabled(true);
    QCoreApplication::instance()->installEventFilter(&filter);
}

void TLenshelpManager::disableLenshelp()
{
    if (!enabled)
        return;
    QCoreApplication::instance()->removeEventFilter(&filter);
    setEnabled(false);
    controller.hideLenshelp();
    controller.setLenshelpItem(nullptr);
}

void TLenshelpManager::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    using namespace input;
    act(action, this, on(EGameActionType::StartLenshelp, &TLenshelpManager::enableLenshelp),
        on(EGameActionType::StopLenshelp, [this] { controller.hideLenshelp(); }),
        [this](const TGameActionShowLenshelp& request) {
            explainObject(request.lenshelpId, request.triggerRectangle);
        });
}

void TLenshelpManager::setEnabled(bool on)
{
    enabled = on;
    if (const auto& cursor = gamewindow::TMouseCursorController::instance)
        cursor->setLensHelpMode(on);
    for (auto* const item : liveItems)
        item->setActive(on);
}

void TLenshelpManager::explainObject(int lenshelpId, const QRectF& triggerRect)
{
    const auto texts = std::ranges::find(ObjectTexts, lenshelpId, &TObjectTexts::lenshelpId);
    if (texts == std::end(ObjectTexts))
        return;
    // The map asks in every frame.
    const QString content = qtTrId(texts->content);
    if (content != controller.getContent() || triggerRect != controller.getTriggerRect())
        controller.showLenshelp(qtTrId(texts->caption), content, triggerRect);
}

TLenshelpQuickItem::TLenshelpQuickItem(QQuickItem* parent) : QQuickItem(parent)
{
    setZ(AboveItsSiblings);
    setAcceptHoverEvents(true);
    setAcceptedMouseButtons(Qt::AllButtons);
    setActive(currentManager && currentManager->isLenshelpEnabled());
    liveItems.insert(this);
}

TLenshelpQuickItem::~TLenshelpQuickItem()
{
    liveItems.erase(this);
}

void TLenshelpQuickItem::setActive(bool active)
{
    setEnabled(active);
    setVisible(active);
}

void TLenshelpQuickItem::hoverEnterEvent(QHoverEvent*)
{
    if (currentManager)
        currentManager->getController().showLenshelp(
            caption, content, mapRectToScene(triggerRect.isEmpty() ? boundingRect() : triggerRect));
}

void TLenshelpQuickItem::hoverLeaveEvent(QHoverEvent*)
{
    if (currentManager)
        currentManager->getController().hideLenshelp();
}

}
