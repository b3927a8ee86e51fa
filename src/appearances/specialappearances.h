#pragma once

#include <QtGlobal>
#include <unordered_set>

namespace velmo::appearances {

/// Object types that mean something to the client itself.
struct TSpecialMeaningAppearanceIds {
    quint16 goldCoin = 0;
    quint16 platinumCoin = 0;
    quint16 crystalCoin = 0;
    quint16 velmoCoin = 0;
    quint16 stampedLetter = 0;
    quint16 supplyStash = 0;
};

/// One table for the whole program, written by TAppearancesManager when it loads its file.
inline TSpecialMeaningAppearanceIds specialMeaningAppearanceIds;

using TAppearanceTypeIds = std::unordered_set<quint16>;

/// Object types whose data in a server message is longer than the others'.
class TSpecialAppearancesForProtocolParsing {
public:
    TSpecialAppearancesForProtocolParsing() = default;
    /// Throws std::invalid_argument when a type is in two of the sets.
    TSpecialAppearancesForProtocolParsing(TAppearanceTypeIds cumulative, TAppearanceTypeIds liquid,
                                          TAppearanceTypeIds container);

    const TAppearanceTypeIds& getCumulative() const { return cumulative; }
    const TAppearanceTypeIds& getLiquid() const { return liquid; }
    const TAppearanceTypeIds& getContainer() const { return container; }

private:
    TAppearanceTypeIds cumulative;
    TAppearanceTypeIds liquid;
    TAppearanceTypeIds container;
};

/// The objects that are used on something else.
using TUseableAppearances = TAppearanceTypeIds;

}
