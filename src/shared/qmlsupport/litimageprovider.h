#pragma once

#include <QQuickImageProvider>

namespace velmo::shared {

/// Serves any picture of the resources one step lighter: the signs of buttons under the mouse and of checked ones.
/// The id is the path in the resources.
class TLitImageProvider : public QQuickImageProvider {
public:
    TLitImageProvider() : QQuickImageProvider(Image) {}

    QImage requestImage(const QString& id, QSize* size, const QSize& requestedSize) override;
};

}
