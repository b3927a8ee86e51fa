#include "appearances/appearanceinstance.h"

namespace velmo::appearances {

namespace {

quint32 nextSerial()
{
    static quint32 serial = 0;
    return ++serial;
}

}

TAppearanceInstance::TAppearanceInstance(const TAppearanceType& type, qint64 animationStart,
                                         const TSpritePattern& pattern)
    : type(&type)
    , spriteSequence(std::make_shared<TAppearanceInstanceSpriteSequence>(
          type.getFrameGroupSpritesInfo(EFrameGroup::ObjectInitial), false))
    , serial(nextSerial())
    , animationStart(animationStart)
{
    spriteSequence->rebuild(pattern, animationStart);
}

worldmap::TWorldMapSubfieldExtent TAppearanceInstance::getDisplacement() const
{
    const auto& shown = getAppearanceType();
    return {shown.shiftX, shown.shiftY, getElevation()};
}

void TAppearanceInstance::setPattern(const TSpritePattern& pattern, qint64 startTime)
{
    spriteSequence->rebuild(pattern, startTime);
}

void TAppearanceInstance::setSpriteSequence(std::shared_ptr<TAppearanceInstanceSpriteSequence> sequence)
{
    spriteSequence = std::move(sequence);
}

}
