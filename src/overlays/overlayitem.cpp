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
    : overlay(&overlay)
{
    setInitialProperties(properties);
    document.create(*this);
}

TOverlayItem::~TOverlayItem()
{
    clear();
    delete item;
}

void TOverlayItem::setPosition(QPoint newPosition)
{
    position = newPosition;
    if (item)
        item->setPosition(position);
}

void TOverlayItem::setVisible(bool newVisible)
{
    isVisible = newVisible;
    if (item)
        item->setVisible(isVisible);
}

void TOverlayItem::statusChanged(Status status)
{
    if (status == Error)
        qCritical() << errors();
    if (status != Ready)
        return;

    item = qobject_cast<QQuickItem*>(object());
    item->setPosition(position);
    item->setVisible(isVisible);
    item->setParentItem(overlay);
}

}
