#include "gamewindow/tutorial/tutorialoverlayitems.h"

#include "qmlcomponents/quickitems.h"

#include <cmath>
#include <QUrl>

namespace velmo::gamewindow {

TTutorialOverlayPart::TTutorialOverlayPart(const QString& documentUrl, QQmlEngine* engine, QQuickItem* overlayItem)
    : item(qmlcomponents::createQuickItemFromUrl(documentUrl, engine, overlayItem, nullptr))
{
}

TTutorialOverlayPart::~TTutorialOverlayPart()
{
    if (!item)
        return;
    item->setParentItem(nullptr);
    item->deleteLater();
}

TTutorialOverlayItemController::TTutorialOverlayItemController(QQmlEngine* engine, QQuickItem* overlayItem)
    : TTutorialOverlayPart("qrc:/qmlcomponents/TutorialOverlayTemplate.qml", engine, overlayItem)
{
    item->setProperty("caption", qtTrId("tutorial_hint_caption"));
    item->setProperty("showBorder", hint.showBorder);
}

void TTutorialOverlayItemController::setGeometry(const QRectF& rectangle)
{
    item->setPosition({std::floor(rectangle.x()), std::floor(rectangle.y())});
    item->setSize({std::floor(rectangle.width()), std::floor(rectangle.height())});
}

QRectF TTutorialOverlayItemController::geometry() const
{
    return {item->position(), item->size()};
}

void TTutorialOverlayItemController::setHint(const TTutorialMarkerHint& newHint)
{
    // The overlay tells it in every frame.
    if (hint == newHint)
        return;
    hint = newHint;
    item->setProperty("htmlText", hint.htmlText);
    item->setProperty("showBorder", hint.showBorder);
    item->setProperty("textAnchor", hint.textAnchor);
}

TTutorialOverlayMouseFilterController::TTutorialOverlayMouseFilterController(QQmlEngine* engine,
                                                                             QQuickItem* overlayItem)
    : TTutorialOverlayPart("qrc:/qmlcomponents/TutorialOverlayMouseFilterTemplate.qml", engine, overlayItem)
{
}

void TTutorialOverlayMouseFilterController::setGeometry(const QRectF& rectangle)
{
    item->setPosition(rectangle.topLeft());
    item->setSize(rectangle.size());
}

bool TTutorialOverlayMouseFilterController::containsMouse() const
{
    return item && item->property("containsMouse").toBool();
}

TTutorialOverlayMouseTrailAnimationController::TTutorialOverlayMouseTrailAnimationController(QQmlEngine* engine,
                                                                                             QQuickItem* overlayItem)
    : TTutorialOverlayPart("qrc:/qmlcomponents/TutorialOverlayMouseTrailAnimation.qml", engine, overlayItem)
{
}

void TTutorialOverlayMouseTrailAnimationController::updateAnimation(const TTutorialOverlayItemController* source,
                                                                    const TTutorialOverlayItemController* destination,
                                                                    int animationType)
{
    if (source)
        item->setProperty("sourcePoint", source->geometry().center());
    if (destination)
        item->setProperty("destinationPoint", destination->geometry().center());
    item->setProperty("animationType", animationType == DragAndDrop ? "draganddrop"
                                       : animationType == MultiUse  ? "multiuse"
                                                                    : "none");
}

}
