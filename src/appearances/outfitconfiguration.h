#pragma once

#include <QColor>

namespace velmo::protobuf::protocol {
class Outfit;
class OutfitColor;
}

namespace velmo::appearances {

/// How an outfit is worn. The colours are indices of the outfit palette.
struct TOutfitConfiguration {
    quint8 headColor = 0;
    quint8 torsoColor = 0;
    quint8 legsColor = 0;
    quint8 detailColor = 0;
    bool firstAddOn = false;
    bool secondAddOn = false;

    friend bool operator==(const TOutfitConfiguration&, const TOutfitConfiguration&) = default;
};

/// The four colours of an outfit, and a code that most likely differs when they do.
struct TOutfitColorSet {
    QColor head;
    QColor torso;
    QColor legs;
    QColor detail;
    quint32 code = 0;

    friend bool operator==(const TOutfitColorSet&, const TOutfitColorSet&) = default;
};

TOutfitColorSet makeOutfitColorSet(const TOutfitConfiguration& configuration);

/// The colours of a message, each with the first index that it has in the palette; no add-ons.
TOutfitConfiguration convertProtobufOutfitColors(const protobuf::protocol::OutfitColor& message);
TOutfitConfiguration makeOutfitConfiguration(const protobuf::protocol::Outfit& message);

}
