#pragma once

#include <mutex>
#include <QQuickImageProvider>

namespace velmo::shared {

/// Serves the icons of one image strip to QML by their cell number, counted from 0. A number that
/// the strip doesn't hold shows as a red block. The file is decoded when the first icon is asked for.
class TImagestripImageProvider : public QQuickImageProvider {
public:
    /// The cells are as wide as the strip is high.
    explicit TImagestripImageProvider(const QString& fileName);
    /// Throws std::invalid_argument unless the width is positive.
    TImagestripImageProvider(const QString& fileName, int cellWidth);

    QImage requestImage(const QString& id, QSize* size, const QSize& requestedSize) override;

    /// 0 for an empty strip.
    int cellCount() const;

private:
    const QImage& strip();

    const QString fileName;
    const QSize stripSize;
    const QSize cell;
    /// QML also asks from its image-loading thread.
    std::once_flag isDecoded;
    QImage decodedStrip;
};

}
