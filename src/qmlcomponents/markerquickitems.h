#pragma once

#include <QQuickItem>
#include <vector>

/// Items without a look of their own: two by which the program finds places in the documents, and one that keeps a
/// window drawing. With them stands the search for items.
namespace velmo::qmlcomponents {

/// A part of the interface that the player may choose as a target, for example of an object that he uses.
class TTargetSelectionQuickItem : public QQuickItem {
    Q_OBJECT

public:
    using QQuickItem::QQuickItem;

signals:
    /// In the item's own coordinates. Emitted by the target selection.
    void targetSelected(int MouseX, int MouseY);
};

/// A part of the interface that the tutorial can point at.
class TTutorialMarkerQuickItem : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(int markerID READ markerID WRITE setMarkerID NOTIFY markerIDChanged)

public:
    explicit TTutorialMarkerQuickItem(QQuickItem* parent = nullptr);
    ~TTutorialMarkerQuickItem() override;

    int markerID() const { return marker; }
    void setMarkerID(int markerID);

signals:
    void markerIDChanged();

private:
    friend std::vector<TTutorialMarkerQuickItem*> findTutorialMarkerItems(const QQuickItem* root);

    /// The tutorial looks for them in every frame, too often for a walk through all items of the window.
    static inline std::vector<TTutorialMarkerQuickItem*> all;

    int marker = 0;
};

/// Keeps its window drawing one frame after the other, as long as somebody polishes it before each.
class TRenderDriver : public QQuickItem {
    Q_OBJECT

public:
    explicit TRenderDriver(QQuickItem* parent = nullptr);

protected:
    void updatePolish() override { update(); }
    QSGNode* updatePaintNode(QSGNode*, UpdatePaintNodeData*) override { return nullptr; }
};

/// The topmost visible and enabled item of the class under a point of the scene, or null. Children go before their
/// parents.
QQuickItem* findTopmostItemAtPoint(const QPointF& scenePoint, const QList<QQuickItem*>& candidates,
                                   const QString& className);

/// The same, but inside another item one whose property "keys" holds none of the keys doesn't count. It still hides
/// what lies below it in its parent.
QQuickItem* findItemWithKeysAtPoint(const QPointF& scenePoint, const QList<QQuickItem*>& candidates,
                                    const QString& className, const QStringList& keys);

/// Appends every visible item of the class, the topmost first.
void collectItemsOfClass(const QList<QQuickItem*>& candidates, const QString& className, QList<QQuickItem*>& found);

/// The visible ones inside the root item.
std::vector<TTutorialMarkerQuickItem*> findTutorialMarkerItems(const QQuickItem* root);

}
