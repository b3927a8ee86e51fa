#pragma once

#include "gamewindow/qmlrows.h"
#include "input/gameactionlists.h"

#include <memory>
#include <QObject>
#include <QPointer>
#include <QTimer>
#include <vector>

class QQmlEngine;
class QQuickItem;

namespace velmo::input {
enum class EInputContext;
class TMouseInputToGameActionMapper;
}
namespace velmo::keyboard {
class TEventFilterManager;
}

namespace velmo::gamewindow {

/// A line of the context menu. Whoever adds one connects its signals, which come after the menu has closed.
class TContextMenuEntryItem : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString text MEMBER text CONSTANT)
    Q_PROPERTY(QString shortcutString MEMBER shortcutString CONSTANT)
    Q_PROPERTY(bool isSeparator MEMBER isSeparator CONSTANT)
    Q_PROPERTY(bool checkable MEMBER checkable CONSTANT)
    Q_PROPERTY(bool checked MEMBER checked CONSTANT)

public:
    using QObject::QObject;

    QString text;
    /// Stands at the right.
    QString shortcutString;
    bool isSeparator = false;
    // To be set before the menu is shown.
    bool checkable = false;
    bool checked = false;

signals:
    void triggered();
    /// With the new state of a checkable entry.
    void toggled(bool checked);
};

/// The one context menu. Either fill it with game actions, which it names and publishes itself, or clear it, add
/// entries and show it. It keeps the keyboard from everything else while it is open.
class TContextMenuController : public QObject {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> entries READ getEntries NOTIFY entriesChanged)

public:
    /// Empty in tools and in most tests; the client resets it before the engine goes.
    static inline std::shared_ptr<TContextMenuController> instance;

    /// Replaces the instance. The menu stays inside the parent item, above everything in it.
    static void createInstance(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                               std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager);
    ~TContextMenuController() override;

    QList<QObject*> getEntries() const;
    void clearEntries();
    TContextMenuEntryItem* addEntry(const QString& text, const QString& shortcutString = {});
    void addSeparator();
    /// Does nothing without an entry, or while the tutorial has disabled the menu.
    void showAtCursor();
    bool isShown() const;

    /// Fills and shows the menu. Of each list of candidates the first type that the menu has gets the key as its hint.
    void setGameActionEntries(const input::TGameActionList& actions, const std::vector<int>& shiftCandidates,
                              const std::vector<int>& ctrlCandidates, const std::vector<int>& altCandidates);
    /// The same, with the keys that make a left click do what the entry does.
    void setGameActionEntriesWithModifierHints(const input::TGameActionList& actions, input::EInputContext context,
                                               const input::TMouseInputToGameActionMapper& mouseMapper);
    /// Cut, copy, paste, delete and select all, as far as the text field or area allows them.
    Q_INVOKABLE void showContextMenuForTextInputQmlItem(QObject* pTextInput);

    /// An entry was clicked, or chosen with a key.
    Q_INVOKABLE void choose(QObject* entry);

    bool eventFilter(QObject* watched, QEvent* event) override;

public slots:
    void onRequestClose();
    void onAsyncShow();
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void entriesChanged();
    void contextMenuClosed();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    TContextMenuController(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                           std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager);

    QPoint placeAtCursor() const;
    void takeKeyboard();
    void releaseKeyboard();

    const QPointer<QQuickItem> parentItem;
    std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager;
    QQuickItem* shieldItem;
    QQuickItem* menuItem;
    TQmlRows<TContextMenuEntryItem> entries;
    bool isEnabled = true;
    QTimer showTimer;
};

}
