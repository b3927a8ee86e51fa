#include "gamewindow/quickloot/lootcontainerqmlinfo.h"

#include <utility>

namespace velmo::gamewindow {

void TLootContainerQMLInfo::setAppearanceTypeID(quint16 typeId)
{
    if (std::exchange(containerType, typeId) == typeId)
        return;
    emit appearanceTypeIDChanged();
    emit isLootContainerSetChanged();
}

}
