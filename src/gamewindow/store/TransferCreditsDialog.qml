import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Coins for somebody else.
VelmoDialog {
    id: dialog

    readonly property int packets: Math.floor(controller.transferableCredits / controller.creditPacketSize)

    width: 280
    caption: qsTrId("store_gift_coins_caption")
    buttons: [
        VelmoButton {
            objectName: "gift"
            text: qsTrId("store_gift_button")
            primary: true
            enabled: recipient.text.trim() !== ""
            onClicked: controller.requestTransfer(recipient.text.trim(),
                                                  Math.round(amount.value) * controller.creditPacketSize)
        },
        VelmoButton {
            text: qsTrId("cancel")
            cancels: true
            onClicked: controller.requestCancel()
        }
    ]

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        VelmoParagraph { text: qsTrId("store_gift_coins_description") }

        VelmoForm {
            VelmoFormRow {
                label: qsTrId("store_gift_coins_recipient")

                VelmoTextField {
                    id: recipient

                    objectName: "recipient"
                    Layout.fillWidth: true
                    focus: true
                    maximumLength: controller.maximumNameLength
                }
            }

            VelmoFormRow {
                label: qsTrId("store_gift_amount")

                VelmoSlider {
                    id: amount

                    objectName: "amount"
                    Layout.fillWidth: true
                    from: 1
                    to: dialog.packets
                    stepSize: 1
                    valueWidth: 50
                    valueText: controller.formatCreditNumber(Math.round(value) * controller.creditPacketSize)
                }
            }

            VelmoFormRow {
                label: qsTrId("store_gift_velmo_coins_transferable_amount")

                VelmoAmount {
                    imageSource: "qrc:/images/icon-velmocointransferable.png"
                    text: controller.formatCreditNumber(controller.transferableCredits)
                }

                Item { Layout.fillWidth: true }
            }
        }
    }
}
