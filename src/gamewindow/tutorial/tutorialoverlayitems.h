#pragma once

#include <QPointer>
#include <QQuickItem>

class QQmlEngine;

/// What the tutorial's overlay consists of. Each part owns an item in the overlay's, which goes with it.
namespace velmo::gamewindow {

class TTutorialOverlayPart {
public:
    virtual ~TTutorialOverlayPart();
    Q_DISABLE_COPY_MOVE(TTutorialOverlayPart)

protected:
    TTutorialOverlayPart(const QString& documentUrl, QQmlEngine* engine, QQuickItem* overlayItem);

    const QPointer<QQuickItem> item;
};

/// What the tutorial says at a marker.
struct TTutorialMarkerHint {
    QString htmlText;
    QString textAnchor;
    bool showBorder = false;

    bool operator==(const TTutorialMarkerHint&) const = default;
};

/// Border and text at a marked place.
class TTutorialOverlayItemController : public TTutorialOverlayPart {
public:
    TTutorialOverlayItemController(QQmlEngine* engine, QQuickItem* overlayItem);

    /// In whole pixels.
    void setGeometry(const QRectF& rectangle);
    QRectF geometry() const;
    void setHint(const TTutorialMarkerHint& newHint);

private:
    TTutorialMarkerHint hint;
};

/// Keeps the mouse from a part of the window that isn't marked.
class TTutorialOverlayMouseFilterController : public TTutorialOverlayPart {
public:
    TTutorialOverlayMouseFilterController(QQmlEngine* engine, QQuickItem* overlayItem);

    void setGeometry(const QRectF& rectangle);
    bool containsMouse() const;
    QQuickItem* getItem() const { return item; }
};

/// The mouse that shows how to drag something or to use it with something else.
class TTutorialOverlayMouseTrailAnimationController : public TTutorialOverlayPart {
public:
    enum EAnimationType { NoAnimation, DragAndDrop, MultiUse };

    TTutorialOverlayMouseTrailAnimationController(QQmlEngine* engine, QQuickItem* overlayItem);

    /// Between the middles of two places. A null one leaves its end of the way as it was.
    void updateAnimation(const TTutorialOverlayItemController* source,
                         const TTutorialOverlayItemController* destination, int animationType);
};

}
