import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Coins for somebody else.
VelmoDialog {
    id: dialog

    width: 280
    caption: qsTrId("store_gift_coins_caption")
    buttons: [
        VelmoButton {
            objectName: "gift"
            text: qsTrId("store_gift_button")
            enabled: recipient.text.trim() !== "" && amount.showsValue
            onClicked: controller.requestTransfer(recipient.text.trim(), amount.value)
        },
        VelmoCancelButton { onClicked: controller.requestCancel() }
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

                MarketAmountInput {
                    id: amount

                    packetSize: controller.creditPacketSize
                    largest: Math.floor(controller.transferableCredits / packetSize) * packetSize
                }
            }

            VelmoFormRow {
                label: qsTrId("store_gift_velmo_coins_transferable_amount")

                VelmoAmount {
                    imageSource: "qrc:/images/icon-velmocointransferable.png"
                    text: controller.formatCreditNumber(controller.transferableCredits)
                }

                VelmoLine {
                    Layout.fillWidth: true
                    horizontalAlignment: Text.AlignRight
                    styleType: "Hint"
                    text: amount.obstacle
                }
            }
        }
    }
}
