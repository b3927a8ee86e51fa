#pragma once

#include <QString>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::cyclopedia {
class TItemPriceStorage;
}

namespace velmo::gamewindow {

/// The values of the option ColorizeLootStyle. The borders lie under an object, the edges over it.
enum class ELootStyle { Plain, GlowingBorders, ColoredEdges };

/// The picture by which a slot tells the worth of its object. Empty when the player has chosen another style, without
/// prices, and for what is worth nothing.
QString lootvalueImage(ELootStyle style, quint16 typeId, const config::TClientOptions& options,
                       cyclopedia::TItemPriceStorage* prices);

}
