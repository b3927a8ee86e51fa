#pragma once

#include <memory>
#include <QQuickItem>

namespace velmo::minimap {

class TMinimapRenderProvider;
class TMinimapVisibleArea;

/// "Minimap" in QML: draws the visible tiles, each as one texture. Scrolling moves these by a matrix, and zooming
/// scales them by it; the software renderer gets new ones for each zoom.
class TMinimapQuickItem : public QQuickItem {
    Q_OBJECT

public:
    explicit TMinimapQuickItem(QQuickItem* parent = nullptr);

    void setRenderProvider(std::shared_ptr<const TMinimapRenderProvider> renderProvider,
                           std::shared_ptr<const TMinimapVisibleArea> visibleArea);

    /// How many textures it has made so far.
    int getUploadCount() const { return uploadCount; }

protected:
    QSGNode* updatePaintNode(QSGNode* oldNode, UpdatePaintNodeData*) override;
    void hoverEnterEvent(QHoverEvent* event) override;
    void hoverLeaveEvent(QHoverEvent* event) override;

private:
    QSGNode* createTileNode(QPoint origin, const QImage& image, float enlargement);

    std::shared_ptr<const TMinimapRenderProvider> renderProvider;
    std::shared_ptr<const TMinimapVisibleArea> visibleArea;
    int uploadCount = 0;
};

}
