#include "gamewindow/dialogcontrollerbase.h"

#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/dialogstackcontroller.h"
#include "qmlcomponents/quickitems.h"
#include "shared/guardedcall.h"

#include <QUrl>
#include <utility>

namespace velmo::gamewindow {

TDialogControllerBase::TDialogControllerBase(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent)
    : QObject(parent), qmlEngine(qmlEngine), parentItem(parentItem)
{
}

TDialogControllerBase::~TDialogControllerBase()
{
    TDialogControllerBase::destroyItems();
}

void TDialogControllerBase::show()
{
    if (const auto contextMenu = TContextMenuController::instance)
        contextMenu->onRequestClose();

    if (const auto stack = TDialogStackController::instance)
        stack->open(*this);
    else
        showItems();
}

void TDialogControllerBase::stepAside()
{
    if (const auto stack = TDialogStackController::instance)
        stack->stepAside();
}

void TDialogControllerBase::hide()
{
    if (const auto stack = TDialogStackController::instance)
        stack->remove(*this);
    else
        hideItems();
}

void TDialogControllerBase::close()
{
    destroyItems();
    shared::callGuarded(this, [this] { emit dialogClosed(); });
}

bool TDialogControllerBase::closeAndSurvive()
{
    const QPointer<TDialogControllerBase> self(this);
    close();
    return self;
}

void TDialogControllerBase::closeAndAnswer(const std::function<void()>& answer)
{
    if (closeAndSurvive())
        shared::callGuarded(this, answer);
}

void TDialogControllerBase::setMouseShieldVisible(bool visible)
{
    if (!mouseShieldItem || visible == mouseShieldVisible)
        return;
    mouseShieldVisible = visible;
    mouseShieldItem->setProperty("mouseShieldVisible", visible);
}

bool TDialogControllerBase::isShown() const
{
    const auto stack = TDialogStackController::instance;
    return stack && stack->isOpen(*this);
}

void TDialogControllerBase::destroyItems()
{
    hideItems();
    // Taken away before the stack tells of the change: a receiver may open this dialog anew.
    qmlcomponents::deleteQuickItemLater(std::exchange(contentItem, nullptr));
    qmlcomponents::deleteQuickItemLater(std::exchange(mouseShieldItem, nullptr));
    TDialogControllerBase::hide();
}

bool TDialogControllerBase::createItems(const QString& documentUrl)
{
    if (contentItem)
        return false;

    // Both stay invisible until the dialog is shown, so that the content doesn't take the keyboard before.
    if (!mouseShieldItem) {
        mouseShieldItem = qmlcomponents::createMouseShieldItem(qmlEngine, parentItem, this);
        mouseShieldItem->setVisible(false);
        mouseShieldItem->setProperty("mouseShieldVisible", mouseShieldVisible);
    }
    contentItem = qmlcomponents::createQuickItemFromUrl(documentUrl, qmlEngine, findPlaceholderItem(), this,
                                                        {{"controller", QVariant::fromValue<QObject*>(this)}});
    contentItem->setVisible(false);
    return true;
}

QQuickItem* TDialogControllerBase::findPlaceholderItem() const
{
    return mouseShieldItem ? qmlcomponents::findPlaceholderItem(mouseShieldItem) : nullptr;
}

void TDialogControllerBase::showItems()
{
    if (!mouseShieldItem)
        return;
    mouseShieldItem->setVisible(true);
    if (!contentItem)
        return;

    const QPointer<TDialogControllerBase> self(this);
    onBecameTopDialog();
    if (self && contentItem)
        contentItem->setVisible(true);
}

void TDialogControllerBase::hideItems()
{
    // A handler in the document may close the dialog meanwhile; the items outlive that.
    QQuickItem* const content = contentItem;
    QQuickItem* const shield = mouseShieldItem;
    if (content) {
        // It would get the keys even while it is not seen.
        content->setFocus(false);
        content->setVisible(false);
    }
    if (shield)
        shield->setVisible(false);
}

}
