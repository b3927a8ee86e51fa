#pragma once

#include "shared/namespaces.h"

#include <QQuickImageProvider>

namespace velmo::shared {

/// Serves the icons of one image strip to QML by their cell number, counted from 0. A number that
/// the strip doesn't hold shows as a red block.
class TImagestripImageProvider : public QQuickImageProvider {
public:
    /// The cells are as wide as the strip is high.
    explicit TImagestripImageProvider(const QImage& strip);
    /// Throws std::invalid_argument unless the width is positive.
    TImagestripImageProvider(const QImage& strip, int cellWidth);

    QImage requestImage(const QString& id, QSize* size, const QSize& requestedSize) override;

    /// 0 for an empty strip.
    int cellCount() const;

private:
    // Not changed after construction: QML also asks from its image-loading thread.
    const QImage strip;
    const QSize cell;
};

}
