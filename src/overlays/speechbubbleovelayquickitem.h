#pragma once

#include "overlays/overlayitem.h"
#include "overlays/textoverlayrenderprovider.h"

#include <deque>

namespace velmo::game {
class IGameSession;
}
namespace velmo::renderer {
class TWorldMapCamera;
}

namespace velmo::worldmap {

/// One text as SpeechBubbleTemplate.qml reads it. The document tells the size that it needs.
class TSpeechBubbleController : public QObject {
    Q_OBJECT
    /// With markup.
    Q_PROPERTY(QString text READ text NOTIFY contentChanged)
    Q_PROPERTY(QColor textColor READ textColor NOTIFY contentChanged)
    Q_PROPERTY(bool showBoundingRect MEMBER showBoundingRect CONSTANT)

public:
    /// From config.ini, to see what the layout works with.
    static inline bool showBoundingRect = false;

    TSpeechBubbleController(QQmlComponent& document, QQuickItem& overlay);

    void setContent(const chat::TTextOverlayEntry& entry);
    QSizeF calculatedSize() const { return item.get() ? item.get()->size() : QSizeF(0, 0); }
    void showAt(QPointF position);
    void hide() { item.setVisible(false); }

signals:
    void contentChanged();

private:
    QString text() const;
    QColor textColor() const { return content.color; }

    chat::TTextOverlayEntry content;
    TOverlayItem item;
};

/// Lies over the map and shows speech where it was said and messages at their fixed places, so that they cover each
/// other as little as possible.
class TSpeechBubbleOvelayQuickItem : public QQuickItem {
    Q_OBJECT

public:
    using QQuickItem::QQuickItem;

    /// Removes the texts of the last session. Throws std::runtime_error when the document has errors.
    void initialize(const std::shared_ptr<game::IGameSession>& session);
    /// Once per frame.
    void updateTextOverlays();

private:
    QRectF wantedRect(const chat::TTextOverlayEntry& entry, QSizeF size) const;

    std::shared_ptr<chat::TTextOverlayRenderProvider> provider;
    std::shared_ptr<renderer::TWorldMapCamera> camera;
    std::unique_ptr<QQmlComponent> document;
    /// Only grows during a session; those that aren't needed are hidden.
    std::deque<TSpeechBubbleController> controllers;

    // The layout is made anew only when one of these differs from the last frame's.
    std::vector<QRectF> wantedRects;
    QSizeF laidOutSize;
};

}
