#pragma once

#include <functional>
#include <QPointer>
#include <QQuickItem>

class QQmlEngine;

namespace velmo::gamewindow {

/// The base of everything that drives a modal dialog. It owns the dialog's item and the mouse shield around it, which
/// exist from ensureItemCreated to close; TDialogStackController decides which dialog is seen. The controller may be
/// closed, reused or destroyed at any time, also by a receiver of its own signals.
class TDialogControllerBase : public QObject {
    Q_OBJECT

public:
    /// The parent item is what the dialog covers.
    TDialogControllerBase(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent = nullptr);
    /// Does not emit dialogClosed. A derived class that owns objects which the document reads calls destroyItems before
    /// they go.
    ~TDialogControllerBase() override;

    /// Opens the dialog or brings it forward; call ensureItemCreated first.
    void show();
    /// Keeps the items and what was typed into them.
    virtual void hide();
    /// What a receiver of dialogClosed throws is logged.
    Q_INVOKABLE virtual void close();
    /// Whether the shield darkens what the dialog covers, as it does at first. Has no effect while there is no shield.
    virtual void setMouseShieldVisible(bool visible);
    /// Also true for a dialog that is covered by another one.
    virtual bool isShown() const;

    /// Creates the items unless they are there already. Throws std::runtime_error for a document with errors.
    virtual void ensureItemCreated() = 0;
    virtual void destroyItems();
    /// Called whenever the dialog becomes or stays the one that is seen.
    virtual void onBecameTopDialog() {}

    /// Other dialogs open below it.
    bool staysOnTop = false;

signals:
    /// The player has cancelled or declined. Only some of the dialogs tell it.
    void abort();
    void dialogClosed();

protected:
    /// What ensureItemCreated is made of. True when the content is new and wants its first values.
    bool createItems(const QString& documentUrl);
    QQuickItem* findPlaceholderItem() const;
    /// Before the player chooses a target for it: no dialog is seen until that is over.
    static void stepAside();
    /// Closes the dialog. False when a receiver has destroyed this controller: leave at once.
    bool closeAndSurvive();
    /// What a button of the document does: closes the dialog and, unless a receiver has destroyed this controller,
    /// gives the answer. No exception leaves it.
    void closeAndAnswer(const std::function<void()>& answer);

    QQmlEngine* const qmlEngine;
    const QPointer<QQuickItem> parentItem;
    QQuickItem* contentItem = nullptr;
    QQuickItem* mouseShieldItem = nullptr;
    bool mouseShieldVisible = true;

private:
    friend class TDialogStackController;

    void showItems();
    void hideItems();
};

}
