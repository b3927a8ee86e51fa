#include "overlays/overlayitem.h"

#include <QQmlEngine>

namespace velmo::worldmap {

std::unique_ptr<QQmlComponent> loadOverlayDocument(const QQuickItem& overlay, const QString& url)
{
    auto document = std::make_unique<QQmlComponent>(qmlEngine(&overlay), QUrl(url));
    if (document->isError())
        throw std::runtime_error(document->errorString().toStdString());
    return document;
}

TOverlayItem::TOverlayItem(QQmlComponent& document, QQuickItem& overlay, const QVariantMap& properties)
    : item(qobject_cast<QQuickItem*>(document.createWithInitialProperties(properties)))
{
    if (item)
        item->setParentItem(&overlay);
    else
        qCritical() << document.errors();
}

void TOverlayItem::setPosition(QPoint position)
{
    if (item)
        item->setPosition(position);
}

void TOverlayItem::setVisible(bool isVisible)
{
    if (item)
        item->setVisible(isVisible);
}

}
