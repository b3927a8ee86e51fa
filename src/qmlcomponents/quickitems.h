#pragma once

#include <functional>
#include <QQmlIncubator>
#include <QVariantMap>

class QQmlEngine;
class QQuickItem;
class QUrl;

/// How controllers build what they show from the documents compiled into the program.
namespace velmo::qmlcomponents {

/// Creates the document's item in the engine's root context. The parent owns the item; the parent item, which may
/// be missing, is what it is drawn in. The document's bindings find the properties as they are given here, so that
/// none of them ever misses its controller. Throws std::runtime_error for a document with errors; those of loading it
/// are logged before.
QQuickItem* createQuickItemFromUrl(const QUrl& url, QQmlEngine* engine, QQuickItem* parentItem, QObject* parent,
                                   const QVariantMap& properties = {});

/// Deletes the item, which may be null, once the handler that it is running has ended. Its bindings rest from now on:
/// what they read may go before the item does.
void deleteQuickItemLater(QQuickItem* item);

/// The layer under a dialog or menu that keeps the mouse from everything below. What it carries goes into its
/// placeholder.
QQuickItem* createMouseShieldItem(QQmlEngine* engine, QQuickItem* parentItem, QObject* parent);

/// The first descendant with the object name "placeholder", or null.
QQuickItem* findPlaceholderItem(const QQuickItem* item);

/// Creates an item over several frames. Set callbackOnReady once the creation has begun: an item that is ready at once
/// doesn't call it.
class TQmlIncubatorWithCallbackOnReady : public QQmlIncubator {
public:
    TQmlIncubatorWithCallbackOnReady() : QQmlIncubator(Asynchronous) {}

    std::function<void()> callbackOnReady;

protected:
    void statusChanged(Status status) override;
};

}
