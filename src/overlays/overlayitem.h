#pragma once

#include <memory>
#include <QQmlComponent>
#include <QQuickItem>

namespace velmo::worldmap {

/// Throws std::runtime_error for a document with errors.
std::unique_ptr<QQmlComponent> loadOverlayDocument(const QQuickItem& overlay, const QString& url);

/// An item over the map, which goes with this object. Make it the last member of what its document reads.
class TOverlayItem {
public:
    /// The document has these properties from its first binding on.
    TOverlayItem(QQmlComponent& document, QQuickItem& overlay, const QVariantMap& properties);

    /// Null if the document can't be made.
    QQuickItem* get() const { return item.get(); }
    void setPosition(QPoint position);
    void setVisible(bool isVisible);

private:
    const std::unique_ptr<QQuickItem> item;
};

}
