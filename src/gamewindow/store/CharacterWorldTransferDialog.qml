import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Moves the character to another world: first whether it may go and where to, then what it leaves behind.
VelmoDialog {
    id: dialog

    property bool isConfirming: false
    property int worldIndex: Array.from(controller.worlds).findIndex(world => !world.lockedForTransfer)
    readonly property QtObject world: worldIndex >= 0 && worldIndex < controller.worlds.length
                                      ? controller.worlds[worldIndex] : null

    width: 600
    caption: controller.isExpressWorldTransfer ? qsTrId("characterworldtransfer_express_caption")
                                               : qsTrId("characterworldtransfer_caption")
    buttons: [
        VelmoButton {
            objectName: "back"
            text: qsTrId("back")
            visible: dialog.isConfirming
            onClicked: {
                dialog.isConfirming = false;
                dialog.takeKeyboard();
            }
        },
        VelmoButton {
            objectName: "next"
            text: dialog.isConfirming ? qsTrId("store_buy_now") : qsTrId("next")
            primary: true
            enabled: dialog.isConfirming ? understood.checked
                                         : controller.canTransfer && dialog.world !== null
                                           && !dialog.world.lockedForTransfer
            onClicked: {
                if (dialog.isConfirming) {
                    controller.requestWorldTransfer(dialog.world.worldName);
                } else {
                    dialog.isConfirming = true;
                    understood.forceActiveFocus(Qt.TabFocusReason);
                }
            }
        },
        VelmoCancelButton { onClicked: controller.requestClose() }
    ]

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        RowLayout {
            spacing: VelmoStyle.marginWide
            visible: !dialog.isConfirming

            VelmoPanelWithCaption {
                Layout.fillWidth: true
                Layout.fillHeight: true
                Layout.preferredWidth: 1
                caption: qsTrId("characterworldtransfer_charactername").arg(controller.characterName)

                ColumnLayout {
                    spacing: VelmoStyle.marginSmall

                    Repeater {
                        model: controller.conditions

                        VelmoNotice {
                            imageSource: modelData.meetsCondition ? "qrc:/images/icon-yes.png"
                                                                  : "qrc:/images/icon-no.png"
                            text: modelData.conditionText
                        }
                    }
                }
            }

            VelmoPanelWithCaption {
                Layout.fillWidth: true
                Layout.fillHeight: true
                Layout.preferredWidth: 1
                caption: controller.canTransfer ? qsTrId("characterworldtransfer_transfer_possible")
                                                : qsTrId("characterworldtransfer_transfer_not_possible")

                VelmoParagraph {
                    styleType: "Label"
                    text: controller.canTransfer ? qsTrId("characterworldtransfer_all_conditions_met")
                                                 : qsTrId("characterworldtransfer_restriction_explanation")
                }
            }
        }

        VelmoFormRow {
            visible: !dialog.isConfirming
            label: qsTrId("characterworldtransfer_select_world")

            VelmoComboBox {
                objectName: "worlds"
                Layout.fillWidth: true
                enabled: controller.canTransfer
                model: Array.from(controller.worlds).map(world => world.detailedWorldName)
                currentIndex: dialog.worldIndex
                onActivated: dialog.worldIndex = index
            }
        }

        VelmoParagraph {
            visible: !dialog.isConfirming
            styleType: "Hint"
            text: qsTrId("characterworldtransfer_missing_world_explanation") + " "
                  + qsTrId("characterworldtransfer_locked_explanation")
        }

        VelmoParagraph {
            visible: dialog.isConfirming
            text: dialog.world === null ? ""
                : qsTrId("characterworldtransfer_confirmation").arg(controller.characterName) + " "
                  + qsTrId("characterworldtransfer_targetworld").arg(dialog.world.detailedWorldName)
        }

        VelmoWell {
            visible: dialog.isConfirming
            content: ColumnLayout {
                spacing: VelmoStyle.marginNormal

                Repeater {
                    model: [qsTrId("characterworldtransfer_guild_kick"), qsTrId("characterworldtransfer_divorce"),
                            qsTrId("characterworldtransfer_housebid_cancel"),
                            qsTrId("characterworldtransfer_market_cancel"),
                            qsTrId("characterworldtransfer_latency_warning"),
                            qsTrId("characterworldtransfer_departure_platform")]

                    VelmoNotice { text: modelData }
                }
            }
        }

        VelmoCheckBox {
            id: understood

            objectName: "understood"
            visible: dialog.isConfirming
            text: qsTrId("characterworldtransfer_confirm_checkbox")
        }
    }
}
