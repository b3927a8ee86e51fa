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
    /// Tells a message from the next one with the same words.
    Q_PROPERTY(double start READ start NOTIFY contentChanged)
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
    double start() const { return double(content.start); }

    chat::TTextOverlayEntry content;
    TOverlayItem item;
};

/// Lies over the map and shows speech above the speakers and messages at their fixed places, so that they cover each
/// other as little as possible.
class TSpeechBubbleOvelayQuickItem : public QQuickItem {
    Q_OBJECT
    /// The status line, for those who show it again where something covers the map: a TSpeechBubbleController, or null
    /// while there is none.
    Q_PROPERTY(QObject* statusLine MEMBER statusLine NOTIFY statusLineChanged)

public:
    using QQuickItem::QQuickItem;

    /// Removes the texts of the last session. Throws std::runtime_error when the document has errors.
    void initialize(const std::shared_ptr<game::IGameSession>& session);
    /// Once per frame.
    void updateTextOverlays();

signals:
    void statusLineChanged();

private:
    void setStatusLine(QObject* line);
    QRectF wantedRect(const chat::TTextOverlayEntry& entry, QSizeF size) const;

    std::shared_ptr<chat::TTextOverlayRenderProvider> provider;
    std::shared_ptr<renderer::TWorldMapCamera> camera;
    std::unique_ptr<QQmlComponent> document;
    /// Only grows; those that aren't needed are hidden.
    std::deque<TSpeechBubbleController> controllers;
    /// One of them.
    QObject* statusLine = nullptr;

    // The layout is made anew only when one of these differs from the last frame's.
    std::vector<QRectF> wantedRects;
    QSizeF laidOutSize;
};

}
