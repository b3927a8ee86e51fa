#pragma once

#include <memory>
#include <QPointer>
#include <QQmlComponent>
#include <QQmlIncubator>
#include <QQuickItem>

namespace velmo::worldmap {

/// Throws std::runtime_error for a document with errors.
std::unique_ptr<QQmlComponent> loadOverlayDocument(const QQuickItem& overlay, const QString& url);

/// An item over the map. It is made in the spare time of the next frames, so that a crowd that comes into view holds
/// none of them up, and it goes with this object, finished or not. Make it the last member of what its document reads.
class TOverlayItem : private QQmlIncubator {
public:
    /// The document has these properties from its first binding on.
    TOverlayItem(QQmlComponent& document, QQuickItem& overlay, const QVariantMap& properties);
    ~TOverlayItem() override;

    /// Null until it is made.
    QQuickItem* get() const { return item; }
    /// Also for an item that isn't there yet.
    void setPosition(QPoint newPosition);
    void setVisible(bool newVisible);

private:
    void statusChanged(Status status) override;

    const QPointer<QQuickItem> overlay;
    QPointer<QQuickItem> item;
    QPoint position;
    bool isVisible = true;
};

}
