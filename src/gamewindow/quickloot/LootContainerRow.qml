import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A category in the dialog of loot containers: its container, which a click opens, and the buttons that choose another
/// one or none.
VelmoListRow {
    id: row

    /// A TLootContainerQMLInfo.
    property QtObject info
    /// The account needs premium for it.
    property bool locked

    function clear() {
        if (clearButton.enabled && !locked)
            info.onClearClicked();
    }

    objectName: info.categoryName
    implicitHeight: VelmoStyle.pictureRowHeight

    VelmoLine {
        x: VelmoStyle.marginNormal
        y: Math.floor((row.height - height) / 2)
        width: slot.x - 2 * x
        color: row.locked && !row.selected ? VelmoStyle.ash : VelmoStyle.ivory
        text: row.info.categoryName
        tooltipText: row.info.isRetrieve ? qsTrId("managelootcontainer_retrieve_tooltip") : ""
    }

    ContainerSlot {
        id: slot

        readonly property bool offersToOpen: containsMouse && visible

        function showCursor(opens) {
            if (typeof velmoMouseCursorController !== "undefined")
                velmoMouseCursorController.setOpenContainer(opens);
        }

        objectName: "lootContainer"
        x: buttons.x - width - VelmoStyle.marginNormal
        y: Math.floor((row.height - height) / 2)
        activeFocusOnTab: (row.selected && row.info.isLootContainerSet) || activeFocus
        mouseAreaEnabled: row.info.isLootContainerSet
        objectAppearanceInstanceTypeId: row.info.appearanceTypeID
        onClicked: row.info.onOpenClicked()
        onOffersToOpenChanged: showCursor(offersToOpen)
        Component.onDestruction: if (offersToOpen) showCursor(false)
    }

    Row {
        id: buttons

        x: row.width - width - VelmoStyle.marginNormal
        y: Math.floor((row.height - height) / 2)
        spacing: VelmoStyle.marginNormal
        visible: !row.locked

        VelmoButton {
            objectName: "selectContainer"
            focusPolicy: row.selected || activeFocus ? Qt.TabFocus : Qt.NoFocus
            imageSourceUp: "/images/button-select-20x20-up.png"
            imageSourceDown: "/images/button-select-20x20-down.png"
            tooltipText: qsTrId("managelootcontainer_select_button_tooltip").arg(row.info.categoryName)
            onClicked: row.info.onSelectClicked()
        }

        VelmoButton {
            id: clearButton

            objectName: "clearContainer"
            enabled: row.info.isLootContainerSet
            focusPolicy: row.selected || activeFocus ? Qt.TabFocus : Qt.NoFocus
            imageSourceUp: "/images/button-clear-20x20-up.png"
            imageSourceDown: "/images/button-clear-20x20-down.png"
            tooltipText: qsTrId("managelootcontainer_clear_button_tooltip").arg(row.info.categoryName)
            onClicked: {
                // This button is about to rest, and would keep the keyboard to itself.
                row.list.forceActiveFocus();
                row.clear();
            }
        }
    }

    Image {
        anchors.centerIn: buttons
        visible: row.locked
        source: "/images/premium/icon-banner-premium-16x16.png"
        smooth: false

        VelmoTooltip { text: qsTrId("managelootcontainer_only_premium_category_tooltip") }
    }
}
