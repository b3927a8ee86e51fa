#include "qmlcomponents/appearanceinstanceqmltypes.h"

namespace velmo::qmlcomponents {

void TAppearanceInstanceInfoQmlType::setTypeID(int typeID)
{
    if (typeID == type)
        return;
    type = typeID;
    emit typeIDChanged();
}

void TAppearanceInstanceInfoQmlType::setPosition(const QPoint& position)
{
    if (position == place)
        return;
    place = position;
    emit positionChanged();
}

void TAppearanceInstanceInfoQmlType::setShift(const QPoint& shift)
{
    if (shift == pictureShift)
        return;
    pictureShift = shift;
    emit shiftChanged();
}

void TAppearanceInstanceInfoQmlType::setSpriteSize(const QSize& spriteSize, const QRect& boundingRect)
{
    if (spriteSize == size && boundingRect == outline)
        return;
    size = spriteSize;
    outline = boundingRect;
    emit spriteSizeChanged();
}

float TAppearanceInstanceInfoQmlType::calculatedScaleFactorForZoom() const
{
    if (outline.width() == 0 || outline.height() == 0)
        return 0;
    return std::min(float(size.width()) / float(outline.width()), float(size.height()) / float(outline.height()));
}

void TOutfitAppearanceInstanceQmlType::changeColor(quint8& index, const QColor& color)
{
    change(index, quint8(::shared::outfitColorIndexOf(color)),
           &TOutfitAppearanceInstanceQmlType::outfitConfigurationChanged);
}

}
