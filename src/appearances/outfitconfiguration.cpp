#include "appearances/outfitconfiguration.h"

#include "shared/colors.h"
#include "velmoprotobuf/protocol/common.pb.h"

namespace velmo::appearances {

namespace {

quint8 normalisedColor(quint32 index)
{
    return quint8(shared::outfitColorIndexOf(shared::outfitColorFromIndex(quint8(index))));
}

}

TOutfitColorSet makeOutfitColorSet(const TOutfitConfiguration& configuration)
{
    using shared::outfitColorFromIndex;

    TOutfitColorSet colors{
        outfitColorFromIndex(configuration.headColor), outfitColorFromIndex(configuration.torsoColor),
        outfitColorFromIndex(configuration.legsColor), outfitColorFromIndex(configuration.detailColor)};
    colors.code = colors.detail.rgba() * 13 ^ colors.legs.rgba() * 11 ^ colors.torso.rgba() * 7 ^ colors.head.rgba();
    return colors;
}

TOutfitConfiguration convertProtobufOutfitColors(const protobuf::protocol::OutfitColor& message)
{
    return {normalisedColor(message.head()), normalisedColor(message.torso()), normalisedColor(message.legs()),
            normalisedColor(message.detail())};
}

TOutfitConfiguration makeOutfitConfiguration(const protobuf::protocol::Outfit& message)
{
    auto configuration = convertProtobufOutfitColors(message.colors());
    configuration.firstAddOn = message.addons() & 1;
    configuration.secondAddOn = message.addons() & 2;
    return configuration;
}

}
