#include "overlays/speechbubbleovelayquickitem.h"

#include "game/igamesession.h"
#include "overlays/speechbubblelayout.h"
#include "renderer/projection.h"
#include "renderer/worldmapcamera.h"
#include "shared/text/richtext.h"

#include <QtMath>

namespace velmo::worldmap {

using chat::EScreenMessage;

namespace {
constexpr int BottomMargin = 3;
}

TSpeechBubbleController::TSpeechBubbleController(QQmlComponent& document, QQuickItem& overlay)
    : item(document, overlay, {{"controller", QVariant::fromValue<QObject*>(this)}})
{
}

void TSpeechBubbleController::setContent(const chat::TTextOverlayEntry& entry)
{
    if (entry.text == content.text && entry.color == content.color && entry.isRichText == content.isRichText)
        return;
    content = entry;
    emit contentChanged();
}

void TSpeechBubbleController::showAt(QPointF position)
{
    item.setPosition({qFloor(position.x()), qFloor(position.y())});
    item.setVisible(true);
}

QString TSpeechBubbleController::text() const
{
    QString richText = content.isRichText ? content.text : content.text.toHtmlEscaped();
    shared::convertNewlinesToHtmlBreaks(richText);
    return richText;
}

void TSpeechBubbleOvelayQuickItem::initialize(const std::shared_ptr<game::IGameSession>& session)
{
    controllers.clear();
    wantedRects.clear();
    if (session && !document)
        document = loadOverlayDocument(*this, "qrc:/qmlcomponents/SpeechBubbleTemplate.qml");
    provider = session ? session->getTextOverlayRenderProvider() : nullptr;
    camera = session ? session->getWorldMapCamera() : nullptr;
}

void TSpeechBubbleOvelayQuickItem::updateTextOverlays()
{
    if (!provider || !camera)
        return;

    const auto& entries = provider->getVisibleTexts();
    while (controllers.size() < entries.size())
        controllers.emplace_back(*document, *this);

    bool hasChanged = std::exchange(laidOutSize, size()) != size() || wantedRects.size() != entries.size();
    wantedRects.resize(entries.size());
    for (std::size_t i = 0; i < entries.size(); ++i) {
        controllers[i].setContent(entries[i]);
        const QRectF wanted = wantedRect(entries[i], controllers[i].calculatedSize());
        hasChanged |= std::exchange(wantedRects[i], wanted) != wanted;
    }
    if (!hasChanged)
        return;

    std::vector<QRectF> rects = wantedRects;
    layoutSpeechBubbles(size(), rects);
    for (std::size_t i = 0; i < controllers.size(); ++i) {
        if (i < rects.size())
            controllers[i].showAt(rects[i].topLeft());
        else
            controllers[i].hide();
    }
}

QRectF TSpeechBubbleOvelayQuickItem::wantedRect(const chat::TTextOverlayEntry& entry, QSizeF size) const
{
    // The middle of the text's lower edge.
    QPointF foot(width() / 2, height() / 2);
    if (!entry.place)
        foot = camera->mapToItem(renderer::toWorldPixel(entry.position)).toPoint();
    else if (entry.place == EScreenMessage::StatusLine)
        foot.setY(height() - BottomMargin);
    else if (entry.place == EScreenMessage::BeneathMiddle)
        foot.ry() += size.height();
    else if (entry.place == EScreenMessage::Private)
        foot.setY(height() / 4);
    return {QPointF(qFloor(foot.x() - size.width() / 2), qFloor(foot.y() - size.height())), size};
}

}
