#include "qmlcomponents/quickitems.h"

#include <private/qqmlcontext_p.h>
#include <private/qquickitem_p.h>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickItem>
#include <stdexcept>

namespace velmo::qmlcomponents {

QQuickItem* createQuickItemFromUrl(const QUrl& url, QQmlEngine* engine, QQuickItem* parentItem, QObject* parent,
                                   const QVariantMap& properties)
{
    QQmlComponent component(engine);
    component.loadUrl(url);
    if (component.isError()) {
        qCritical() << "Component creation error for " << url << "\n" << component.errors();
        throw std::runtime_error(component.errorString().toStdString());
    }

    // Parents and properties are set before the creation is completed, because bindings to "parent" are evaluated then.
    QObject* object = component.beginCreate(engine->rootContext());
    auto* item = qobject_cast<QQuickItem*>(object);
    if (item) {
        item->setParent(parent);
        if (parentItem)
            item->setParentItem(parentItem);
        component.setInitialProperties(item, properties);
    }
    component.completeCreate();
    if (component.isError())
        throw std::runtime_error(component.errorString().toStdString());
    if (!item) {
        delete object;
        throw std::runtime_error(url.toString().toStdString() + " is no visual item");
    }
    return item;
}

void deleteQuickItemLater(QQuickItem* item)
{
    if (!item)
        return;
    if (QQmlContext* context = qmlContext(item))
        QQmlContextData::get(context)->clearContextRecursively();
    item->setParent(nullptr);
    item->deleteLater();
}

QQuickItem* createMouseShieldItem(QQmlEngine* engine, QQuickItem* parentItem, QObject* parent)
{
    QQuickItem* shield = createQuickItemFromUrl(QUrl(QStringLiteral("qrc:/qmlcomponents/VelmoMouseShield.qml")), engine,
                                                parentItem, parent);
    // Tab goes round inside the dialog, not on to what lies below.
    QQuickItemPrivate::get(shield)->isTabFence = true;
    // Hides the shapes of what lies below. The document can't ask for the arrow, because that is the default.
    shield->setCursor(Qt::ArrowCursor);
    return shield;
}

QQuickItem* findPlaceholderItem(const QQuickItem* item)
{
    return item->findChild<QQuickItem*>(QStringLiteral("placeholder"));
}

void TQmlIncubatorWithCallbackOnReady::statusChanged(Status status)
{
    QQmlIncubator::statusChanged(status);
    if (status == Ready && callbackOnReady)
        callbackOnReady();
}

}
