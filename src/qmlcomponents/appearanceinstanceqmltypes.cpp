#include "qmlcomponents/appearanceinstanceqmltypes.h"

#include "appearances/objectappearanceinstance.h"

#include <stdexcept>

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

void TOutfitAppearanceInstanceQmlType::setOutfitConfiguration(const appearances::TOutfitConfiguration& configuration)
{
    head = configuration.headColor;
    torso = configuration.torsoColor;
    legs = configuration.legsColor;
    detail = configuration.detailColor;
    hasFirstAddOn = configuration.firstAddOn;
    hasSecondAddOn = configuration.secondAddOn;
    emit outfitConfigurationChanged();
}

void TOutfitAppearanceInstanceQmlType::changeColor(quint8& index, const QColor& color)
{
    change(index, quint8(shared::outfitColorIndexOf(color)),
           &TOutfitAppearanceInstanceQmlType::outfitConfigurationChanged);
}

namespace ObjectAppearanceInstanceInfoQmlType {

using TInstancePointer = std::shared_ptr<const appearances::TAppearanceInstance>;
using TDescription = TObjectAppearanceInstanceInfoQmlType;

int getQmlAmount(const TInstancePointer& instance)
{
    const auto* stack = dynamic_cast<const appearances::TCumulativeObjectAppearanceInstance*>(instance.get());
    return stack ? stack->getCount() : 1;
}

TDescription::ELiquidType getQmlLiquidType(const TInstancePointer& instance)
{
    const auto* vessel = dynamic_cast<const appearances::TLiquidObjectAppearanceInstance*>(instance.get());
    return TDescription::ELiquidType(vessel ? vessel->getLiquidType() : appearances::ELiquidType::Empty);
}

TDescription::EHookDirection getQmlHookDirection(const TInstancePointer& instance)
{
    const auto* hanging = dynamic_cast<const appearances::THangableObjectAppearanceInstance*>(instance.get());
    return TDescription::EHookDirection(hanging ? hanging->getHookDirection() : appearances::EHookDirection::None);
}

}

}
