import QtQuick 2.15
import "qrc:/qmlcomponents"

/// What a creature may leave behind, of one rarity. A click leads to the thing's own page, if it has one.
Column {
    id: group

    property QtObject loot
    property QtObject controller

    function describe(item) {
        if (item.isSecretOrUnknown)
            return qsTrId("monsters_unknown_loot");
        return [item.name, item.dropCountString].concat(item.isSpecialEventOnly ? [qsTrId("monsters_event_loot")] : [])
                                                .join("\n");
    }

    spacing: VelmoStyle.marginNarrow

    VelmoText {
        styleType: "Label"
        text: group.loot.rarityString

        VelmoTooltip { text: group.loot.rarityTooltip }
    }

    Grid {
        columns: group.loot.lootColumns
        spacing: VelmoStyle.containerSlotsMargin

        Repeater {
            model: group.loot.lootItems

            ContainerSlot {
                objectName: modelData.isEmpty ? "" : "loot " + modelData.name
                slotID: modelData.appearanceTypeID
                opacity: modelData.isEmpty ? 0.35 : 1
                mouseAreaEnabled: !modelData.isEmpty
                showPointingHandCursor: !modelData.isSecretOrUnknown
                look: modelData.look
                slotBackgroundImageSource: modelData.isSecretOrUnknown && !modelData.isEmpty
                                           ? "qrc:/images/icon-unknown-loot.png" : ""
                lootvalueImageSourceUnderItem: modelData.lootvalueImageSourceUnderItem
                lootvalueImageSourceOverItem: modelData.lootvalueImageSourceOverItem
                slotTooltip: modelData.isEmpty ? "" : group.describe(modelData)
                onClicked: {
                    if (modelData.isSecretOrUnknown)
                        return;
                    if (MouseButton === Qt.RightButton)
                        group.controller.requestContextMenuForItem(SlotID);
                    else if (MouseButton === Qt.LeftButton)
                        group.controller.requestSwitchToItemInfo(SlotID);
                }
            }
        }
    }
}
