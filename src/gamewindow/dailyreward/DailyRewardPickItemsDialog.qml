import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The player chooses from the objects that a reward offers, exactly as many pieces as it grants.
VelmoDialog {
    id: dialog

    readonly property bool isExact: controller.currentPickCount === controller.totalPickCount

    width: 400
    caption: qsTrId("pickitems_caption")
    buttons: [
        VelmoControlPlace {
            restingText: dialog.isExact ? "" : qsTrId("pickitems_exact_amount_tooltip")

            VelmoButton {
                objectName: "ok"
                primary: true
                enabled: dialog.isExact && !controller.isTooHeavy
                text: qsTrId("ok")
                onClicked: controller.okButtonClicked()
            }
        },
        VelmoCloseButton { primary: false; onClicked: controller.close() }
    ]

    ColumnLayout {
        spacing: VelmoStyle.marginNormal

        RowLayout {
            VelmoText {
                Layout.fillWidth: true
                styleType: "Section"
                text: qsTrId("pickitems_choose", controller.totalPickCount).arg(controller.totalPickCount)
            }

            VelmoText {
                objectName: "picked"
                styleType: "Label"
                text: qsTrId("pickitems_pick_count_tracker").arg(controller.currentPickCount).arg(controller.totalPickCount)
            }
        }

        VelmoScrollView {
            id: list

            Layout.fillWidth: true
            Layout.preferredHeight: 6 * VelmoStyle.pictureRowHeight + 2 * padding
            focus: true

            Repeater {
                model: controller.objectToPickModel

                RowLayout {
                    width: list.contentWidth
                    height: VelmoStyle.pictureRowHeight
                    spacing: VelmoStyle.marginNormal

                    ContainerSlot {
                        mouseAreaEnabled: false
                        objectAppearanceInstanceTypeId: modelData.objectID
                    }

                    Column {
                        Layout.fillWidth: true

                        VelmoLine {
                            width: parent.width
                            text: TextHelper.capitalizeEachWordInString(modelData.name)
                        }

                        VelmoText {
                            styleType: "Label"
                            text: qsTrId("pickitems_single_weight").arg(modelData.singleWeight)
                        }
                    }

                    VelmoNumberField {
                        objectName: "amount"
                        // For two digits: the names need the room.
                        Layout.preferredWidth: 40 + buttonsWidth
                        focus: index === 0
                        field.maximumLength: 2
                        to: 99
                        mayGrow: controller.pickCountLeft > 0
                        value: modelData.amount
                        onValueModified: modelData.setAmount(value)
                    }
                }
            }
        }

        RowLayout {
            spacing: VelmoStyle.marginNormal

            VelmoText {
                styleType: "Label"
                text: qsTrId("pickitems_free_capacity")
            }

            VelmoText {
                Layout.fillWidth: true
                text: qsTrId("ounce_short").arg(controller.capacity)
            }

            Image {
                visible: controller.isTooHeavy
                source: "qrc:/images/icon-warning-small.png"
                smooth: false

                VelmoTooltip { text: qsTrId("pickitems_too_heavy_tooltip") }
            }

            VelmoText {
                styleType: "Label"
                text: qsTrId("pickitems_total_weight")
            }

            VelmoText {
                objectName: "totalWeight"
                styleType: controller.isTooHeavy ? "ModifierNegative" : ""
                text: qsTrId("ounce_short").arg(controller.currentTotalWeight)
            }
        }
    }
}
