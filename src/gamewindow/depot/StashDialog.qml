import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What the supply stash holds. A click on a slot, or Space or Return on it, takes something out.
VelmoDialog {
    readonly property int visibleRows: 8

    function clickCurrentSlot(mouseButton) {
        if (grid.currentItem)
            grid.currentItem.clicked(grid.currentItem.slotID, mouseButton, Qt.NoModifier);
    }

    caption: qsTrId("stash_caption")
    // Fifteen slots in a row.
    width: 608

    footer: VelmoText {
        height: VelmoStyle.controlHeight
        verticalAlignment: Text.AlignVCenter
        styleType: "Label"
        text: qsTrId("stash_free_slots").arg(TextHelper.formatNumberWithThousandSeparators(controller.freeSlots))
        visible: !controller.hasUnlimitedSize
    }

    buttons: [
        VelmoButton {
            text: qsTrId("managelootcontainer_caption") + " ..."
            onClicked: controller.requestOpenManageQuickLootDialog()
        },
        VelmoCloseButton { onClicked: controller.close() }
    ]

    Connections {
        target: controller

        function onDisplaydStashContentChanged() {
            grid.view.positionViewAtBeginning();
        }
    }

    ColumnLayout {
        spacing: VelmoStyle.marginNormal

        RowLayout {
            spacing: VelmoStyle.marginNormal

            VelmoComboBox {
                objectName: "stashCategory"
                Layout.preferredWidth: 190
                model: controller.categoryFilterModel
                currentIndex: controller.categoryFilterIndex
                onActivated: controller.categoryFilterIndex = index
            }

            VelmoComboBox {
                objectName: "stashTrader"
                Layout.preferredWidth: 180
                model: controller.traderFilterModel
                currentIndex: controller.traderFilterIndex
                onActivated: controller.traderFilterIndex = index
            }

            VelmoText {
                Layout.leftMargin: VelmoStyle.marginNormal
                styleType: "Label"
                text: qsTrId("search") + ":"
            }

            VelmoSearchField {
                objectName: "stashSearch"
                Layout.fillWidth: true
                focus: true
                text: controller.nameFilter
                onSearchRequested: controller.nameFilter = text
                Keys.onDownPressed: {
                    grid.forceActiveFocus(Qt.TabFocusReason);
                    grid.select(0);
                }
            }
        }

        VelmoGridView {
            id: grid

            objectName: "stashContent"
            Layout.fillWidth: true
            Layout.preferredHeight: heightFor(visibleRows)
            model: controller.stashContent
            emptyText: controller.isStashEmpty ? qsTrId("stash_empty") : qsTrId("stash_nothing_found")
            // A category keeps its name while others come and go above it.
            subject: [controller.categoryFilterModel[controller.categoryFilterIndex], controller.traderFilterIndex,
                      controller.nameFilter].join()
            onSubjectChanged: currentIndex = -1
            Keys.onSpacePressed: clickCurrentSlot(Qt.LeftButton)
            Keys.onReturnPressed: clickCurrentSlot(Qt.LeftButton)
            Keys.onEnterPressed: clickCurrentSlot(Qt.LeftButton)
            Keys.onMenuPressed: clickCurrentSlot(Qt.RightButton)

            delegate: ContainerSlot {
                objectName: "stashed" + index
                slotID: model.typeID
                slotText: model.countString
                slotTooltip: model.countAndNameTooltip
                showPointingHandCursor: true
                lootvalueImageSourceUnderItem: model.lootvalueImageSourceUnderItem
                lootvalueImageSourceOverItem: model.lootvalueImageSourceOverItem
                objectAppearanceInstanceTypeId: model.displayTypeID
                objectAppearanceInstanceCumulativeCount: model.cumulativeCount
                onClicked: controller.slotClicked(SlotID, MouseButton, KeyboardModifier)
            }
        }
    }
}
