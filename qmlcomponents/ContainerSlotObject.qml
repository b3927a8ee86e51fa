import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// The object in a ContainerSlot, which it finds as "slot".
SingleObjecAppearanceInstanceRenderer {
    width: 32
    height: 32
    animated: true
    typeid: slot.objectAppearanceInstanceTypeId
    cumulativeCount: slot.objectAppearanceInstanceCumulativeCount
    liquidType: slot.objectAppearanceInstanceLiquidType
    hookDirection: slot.objectAppearanceInstanceHookDirection
}
