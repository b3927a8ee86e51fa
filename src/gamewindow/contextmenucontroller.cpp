#include "gamewindow/contextmenucontroller.h"

#include "gamewindow/contextmenuentries.h"
#include "gamewindow/textinputs.h"
#include "input/gameactions.h"
#include "input/mouseinputtogameactionmapper.h"
#include "input/takinggameactions.h"
#include "keyboard/eventfiltermanager.h"
#include "qmlcomponents/quickitems.h"
#include "shared/clientconstants.h"
#include "shared/guardedcall.h"

#include <algorithm>
#include <QCoreApplication>
#include <QKeyEvent>
#include <QQmlContext>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickWindow>

namespace velmo::gamewindow {

using namespace input;

namespace {

/// 0 when the menu has none of the candidates.
int findHintedType(const TGameActionList& actions, const std::vector<int>& candidates)
{
    const auto candidate = std::find_if(candidates.begin(), candidates.end(), [&actions](int type) {
        return findGameActionOfType(actions, type) != nullptr;
    });
    return candidate == candidates.end() ? 0 : *candidate;
}

}

void TContextMenuController::createInstance(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                                            std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager)
{
    instance.reset(new TContextMenuController(qmlEngine, parentItem, std::move(eventFilterManager)));
}

TContextMenuController::TContextMenuController(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                                               std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager)
    : parentItem(parentItem)
    , eventFilterManager(std::move(eventFilterManager))
    , shieldItem(qmlcomponents::createMouseShieldItem(qmlEngine, parentItem, nullptr))
{
    shieldItem->setVisible(false);
    shieldItem->setZ(shieldItem->z() + 1);
    menuItem = qmlcomponents::createQuickItemFromUrl(QUrl("qrc:/qmlcomponents/ContextMenuTemplate.qml"), qmlEngine,
                                                     qmlcomponents::findPlaceholderItem(shieldItem), shieldItem,
                                                     {{"controller", QVariant::fromValue<QObject*>(this)}});
    connect(shieldItem, SIGNAL(anyButtonClicked()), this, SLOT(onRequestClose()));

    QQmlEngine::setObjectOwnership(this, QQmlEngine::CppOwnership);
    qmlEngine->rootContext()->setContextProperty(shared::ContextProperty::ContextMenu, this);
    showTimer.setSingleShot(true);
    showTimer.setInterval(0);
    connect(&showTimer, &QTimer::timeout, this, &TContextMenuController::onAsyncShow);
}

TContextMenuController::~TContextMenuController()
{
    releaseKeyboard();
    clearEntries();
    qmlcomponents::deleteQuickItemLater(menuItem);
    qmlcomponents::deleteQuickItemLater(shieldItem);
}

QList<QObject*> TContextMenuController::getEntries() const
{
    return listOf(entries);
}

void TContextMenuController::clearEntries()
{
    showRows(entries, {}, this, &TContextMenuController::entriesChanged);
}

TContextMenuEntryItem* TContextMenuController::addEntry(const QString& text, const QString& shortcutString)
{
    auto* const entry = entries.emplace_back(std::make_unique<TContextMenuEntryItem>()).get();
    entry->text = text;
    entry->shortcutString = shortcutString;
    connect(entry, &TContextMenuEntryItem::triggered, this, &TContextMenuController::onRequestClose);
    return entry;
}

void TContextMenuController::addSeparator()
{
    addEntry({})->isSeparator = true;
}

void TContextMenuController::showAtCursor()
{
    if (!isEnabled || std::ranges::all_of(entries, &TContextMenuEntryItem::isSeparator))
        return;

    emit entriesChanged();
    menuItem->setPosition(placeAtCursor());
    takeKeyboard();
    showTimer.start();
}

bool TContextMenuController::isShown() const
{
    return showTimer.isActive() || shieldItem->isVisible();
}

QPoint TContextMenuController::placeAtCursor() const
{
    if (!parentItem || !menuItem->window())
        return {};

    const QRect area = parentItem->mapRectToScene(parentItem->boundingRect()).toRect();
    const QSize size = menuItem->boundingRect().size().toSize();
    const QPoint cursor = menuItem->window()->mapFromGlobal(QCursor::pos());
    // The menu key opens it wherever the mouse is.
    QPoint place(std::min(cursor.x(), area.right()), std::min(cursor.y(), area.bottom()));
    if (area.right() < place.x() + size.width())
        place.rx() -= size.width();
    if (area.bottom() < place.y() + size.height())
        place.ry() -= size.height();
    return {std::max(place.x(), area.left()), std::max(place.y(), area.top())};
}

void TContextMenuController::takeKeyboard()
{
    if (eventFilterManager) {
        eventFilterManager->setContextMenuOpen(true);
        disconnect(eventFilterManager->escapePressedConnection);
        eventFilterManager->escapePressedConnection =
            connect(&eventFilterManager->discardAllFilter(),
                    &keyboard::TDiscardAllKeyboardInputAndSignalEscapePressedEventFilter::escapePressed, this,
                    &TContextMenuController::onRequestClose);
    }
    // Installed last, so that it sees the keys for the menu before the filter that discards them all.
    QCoreApplication::instance()->installEventFilter(this);
}

void TContextMenuController::releaseKeyboard()
{
    QCoreApplication::instance()->removeEventFilter(this);
    if (!eventFilterManager)
        return;
    eventFilterManager->setContextMenuOpen(false);
    disconnect(eventFilterManager->escapePressedConnection);
    eventFilterManager->escapePressedConnection = {};
}

bool TContextMenuController::eventFilter(QObject*, QEvent* event)
{
    if (event->type() != QEvent::KeyPress)
        return false;
    QVariant isHandled;
    QMetaObject::invokeMethod(menuItem, "handleKey", Q_RETURN_ARG(QVariant, isHandled),
                              Q_ARG(QVariant, static_cast<const QKeyEvent&>(*event).key()));
    return isHandled.toBool();
}

void TContextMenuController::onAsyncShow()
{
    shieldItem->setVisible(true);
}

void TContextMenuController::onRequestClose()
{
    showTimer.stop();
    shieldItem->setVisible(false);
    releaseKeyboard();
    emit contextMenuClosed();
}

void TContextMenuController::choose(QObject* entry)
{
    auto* chosen = qobject_cast<TContextMenuEntryItem*>(entry);
    if (!chosen)
        return;
    shared::callGuarded(this, [chosen] {
        emit chosen->triggered();
        if (chosen->checkable)
            emit chosen->toggled(!chosen->checked);
    });
}

void TContextMenuController::setGameActionEntries(const TGameActionList& actions,
                                                  const std::vector<int>& shiftCandidates,
                                                  const std::vector<int>& ctrlCandidates,
                                                  const std::vector<int>& altCandidates)
{
    clearEntries();
    const int shiftType = findHintedType(actions, shiftCandidates);
    const int ctrlType = findHintedType(actions, ctrlCandidates);
    const int altType = findHintedType(actions, altCandidates);

    for (const auto& action : actions) {
        const int type = action->getType();
        if (type == EGameActionType::ContextMenuSeparator) {
            addSeparator();
            continue;
        }

        const TContextMenuLabel label = contextMenuLabel(*action);
        const QString hint = type == altType     ? qtTrId("context_keymodifier_alt")
                             : type == ctrlType  ? qtTrId("context_keymodifier_ctrl")
                             : type == shiftType ? qtTrId("context_keymodifier_shift")
                                                 : label.hint;
        connect(addEntry(label.text, hint), &TContextMenuEntryItem::triggered, this,
                [this, action] { emit publishGameAction(action); });
    }
    showAtCursor();
}

void TContextMenuController::setGameActionEntriesWithModifierHints(const TGameActionList& actions,
                                                                   EInputContext context,
                                                                   const TMouseInputToGameActionMapper& mouseMapper)
{
    const auto typesWith = [&](Qt::KeyboardModifier modifier) {
        return mouseMapper.gameActionTypesFor(context, Qt::LeftButton, modifier);
    };
    setGameActionEntries(actions, typesWith(Qt::ShiftModifier), typesWith(Qt::ControlModifier),
                         typesWith(Qt::AltModifier));
}

void TContextMenuController::showContextMenuForTextInputQmlItem(QObject* pTextInput)
{
    const QPointer<QObject> textInput = pTextInput;
    // The text field may be gone when the entry is chosen.
    const auto add = [&](const QString& text, auto&& act) {
        connect(addEntry(text), &TContextMenuEntryItem::triggered, this, [textInput, act] {
            if (textInput)
                act(*textInput);
        });
    };
    clearEntries();
    if (!textInput)
        return;
    const bool canCopy = canCopySelection(*textInput), canRemove = canRemoveSelection(*textInput);
    const bool canPaste = textInput->property("canPaste").toBool();
    if (canCopy && canRemove)
        add(qtTrId("cut_text"), [this](QObject& input) { emit publishGameAction(cutSelection(input)); });
    if (canCopy)
        add(qtTrId("copy_text"), [this](QObject& input) {
            emit publishGameAction(std::make_shared<TGameActionCopyTextToClipboard>(selectedText(input)));
        });
    if (canPaste)
        add(qtTrId("paste_text"), [](QObject& input) {
            QMetaObject::invokeMethod(&input, "paste");
            QMetaObject::invokeMethod(&input, "deselect");
        });
    if (canCopy || canPaste)
        addSeparator();
    if (canRemove) {
        add(qtTrId("delete_text"), removeSelection);
        addSeparator();
    }
    add(qtTrId("select_all_text"), [](QObject& input) { QMetaObject::invokeMethod(&input, "selectAll"); });
    showAtCursor();
}

void TContextMenuController::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    act(pGameAction, this, [this](const TGameActionChangeContextMenuEnabled& change) { isEnabled = change.enabled; });
}

}
