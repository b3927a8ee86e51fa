#include "qmlcomponents/cooldownoverlayquickitem.h"

#include <private/qquickitem_p.h>
#include <private/qsgcontext_p.h>
#include <QPainter>
#include <QQmlEngine>
#include <QQuickImageProvider>
#include <QSGImageNode>

namespace velmo::qmlcomponents {

namespace {

constexpr int Tenth = 100, Second = 1000, Minute = 60 * Second;

QImage drawOutlined(const QString& text, const QFont& font, const QColor& color)
{
    const QFontMetrics metrics(font);
    QImage image(metrics.horizontalAdvance(text) + 2, metrics.height() + 2, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setFont(font);
    const QPoint start(1, 1 + metrics.ascent());
    for (const QPoint side : {QPoint(-1, 0), QPoint(1, 0), QPoint(0, -1), QPoint(0, 1)})
        painter.drawText(start + side, text);
    painter.setPen(color);
    painter.drawText(start, text);
    return image;
}

/// The pictures that the overlays of one engine have shown so far, all of them small.
class TCooldownPictures : public QObject {
    Q_OBJECT

public:
    static TCooldownPictures& of(QQmlEngine& engine)
    {
        auto* pictures = engine.findChild<TCooldownPictures*>({}, Qt::FindDirectChildrenOnly);
        return pictures ? *pictures : *new TCooldownPictures(engine);
    }

    QQuickTextureFactory* wedge(int percent)
    {
        return picture(wedges[percent], [&] {
            auto* strip = static_cast<QQuickImageProvider*>(engine.imageProvider("action-bar-cooldown"));
            return strip ? strip->requestImage(QString::number(percent), nullptr, {}) : QImage();
        });
    }

    QQuickTextureFactory* number(const QString& text, const QFont& font, const QColor& color)
    {
        return picture(numbers[{text, color.rgba(), font}], [&] { return drawOutlined(text, font, color); });
    }

private:
    using TPicture = std::unique_ptr<QQuickTextureFactory>;

    explicit TCooldownPictures(QQmlEngine& engine) : QObject(&engine), engine(engine) {}

    static QQuickTextureFactory* picture(TPicture& kept, const auto& draw)
    {
        if (!kept)
            kept.reset(QQuickTextureFactory::textureFactoryForImage(draw()));
        return kept.get();
    }

    QQmlEngine& engine;
    std::map<int, TPicture> wedges;
    std::map<std::tuple<QString, QRgb, QFont>, TPicture> numbers;
};

/// Makes, changes or deletes the one child of the layer.
void show(QQuickItem& item, QSGNode& layer, QQuickTextureFactory* picture, const QRectF& place)
{
    auto* node = static_cast<QSGImageNode*>(layer.firstChild());
    if (!picture) {
        delete node;
        return;
    }

    QSGTexture* texture =
        QQuickItemPrivate::get(&item)->sceneGraphRenderContext()->textureForFactory(picture, item.window());
    if (node && node->texture() == texture && node->rect() == place)
        return;
    if (!node)
        node = item.window()->createImageNode();
    node->setTexture(texture);
    node->setSourceRect({{}, texture->textureSize()});
    node->setRect(place);
    node->setFiltering(place.size() == texture->textureSize() ? QSGTexture::Nearest : QSGTexture::Linear);
    if (!node->parent())
        layer.appendChildNode(node);
}

}

TCooldownOverlayQuickItem::TCooldownOverlayQuickItem(QQuickItem* parent) : QQuickItem(parent)
{
    setFlag(ItemHasContents);
    // Wedge and number may change in the same frame.
    connect(this, &TCooldownOverlayQuickItem::changed, this, &QQuickItem::polish);
    for (const auto signal : {&QQuickItem::widthChanged, &QQuickItem::heightChanged})
        connect(this, signal, this, &QQuickItem::update);
}

QString TCooldownOverlayQuickItem::timeText(int milliseconds)
{
    const int minutes = milliseconds / Minute, seconds = milliseconds / Second;
    if (minutes > 10)
        return QString::number(minutes) + 'm';
    if (minutes > 0)
        return QString::asprintf("%d:%02d", minutes, seconds % 60);
    if (seconds >= 10)
        return QString::number(seconds);
    return milliseconds < Tenth ? QString() : QString::asprintf("%d.%d", seconds, milliseconds % Second / Tenth);
}

void TCooldownOverlayQuickItem::updatePolish()
{
    // A delegate that its view has let go has none, and may still be animated until it is deleted.
    QQmlEngine* const engine = qmlEngine(this);
    if (!engine)
        return;

    TCooldownPictures& pictures = TCooldownPictures::of(*engine);
    const QString text = timeText(milliseconds);
    wedge = percent > 0 ? pictures.wedge(percent) : nullptr;
    number = text.isEmpty() ? nullptr : pictures.number(text, font, color);
    update();
}

QSGNode* TCooldownOverlayQuickItem::updatePaintNode(QSGNode* oldNode, UpdatePaintNodeData*)
{
    QSGNode* layers = oldNode;
    if (!layers) {
        // The software renderer remembers no place for plain nodes.
        layers = new QSGTransformNode;
        layers->appendChildNode(new QSGTransformNode);
        layers->appendChildNode(new QSGTransformNode);
    }
    const QSize numberSize = number ? number->textureSize() : QSize();
    const QPoint corner((int(width()) - numberSize.width()) / 2, (int(height()) - numberSize.height()) / 2);
    show(*this, *layers->firstChild(), wedge, boundingRect());
    show(*this, *layers->lastChild(), number, QRect(corner, numberSize));
    return layers;
}

}

#include "cooldownoverlayquickitem.moc"
