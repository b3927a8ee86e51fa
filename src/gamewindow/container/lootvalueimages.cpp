#include "gamewindow/container/lootvalueimages.h"

#include "config/clientoptions.h"
#include "cyclopedia/itempricestorage.h"
#include "shared/qmlsupport/imageurls.h"

namespace velmo::gamewindow {

QString lootvalueImage(ELootStyle style, quint16 typeId, const config::TClientOptions& options,
                       cyclopedia::TItemPriceStorage* prices)
{
    if (!prices || options.getIntOption(config::ColorizeLootStyle) != int(style))
        return {};

    const int tier = prices->getValueTier(typeId);
    if (tier == 0)
        return {};
    return style == ELootStyle::GlowingBorders ? shared::containerSlotGlowingBorderImageUrl(tier)
                                               : shared::containerSlotColorEdgeImageUrl(tier);
}

}
