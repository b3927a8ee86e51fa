#pragma once

#include <QQuickImageProvider>

namespace velmo::shared {

/// Stretches a small frame picture to the requested size and keeps its border of one pixel sharp:
/// corners are copied, edges and the middle are tiled. The id is the path in the resources.
class TOptimized1PixelBorderImageProvider : public QQuickImageProvider {
public:
    TOptimized1PixelBorderImageProvider();

    /// A side of 1 or 2 pixels gives 3 x 3; unless both sides are requested the picture comes as it is.
    QImage requestImage(const QString& id, QSize* size, const QSize& requestedSize) override;
};

}
