import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Asks how many of the objects are meant. The number is selected, so that typing replaces it.
VelmoDialog {
    id: dialog

    property int amount: controller.maxAmount

    width: 350
    caption: controller.caption
    onAmountChanged: controller.setCurrentAmount(amount)

    ColumnLayout {
        spacing: VelmoStyle.marginNormal

        VelmoText {
            styleType: "Label"
            text: controller.message
        }

        RowLayout {
            spacing: VelmoStyle.marginWide

            ContainerSlot {
                mouseAreaEnabled: false
                slotText: controller.slotData.countString
                objectAppearanceInstanceTypeId: controller.slotData.displayTypeID
                objectAppearanceInstanceCumulativeCount: controller.slotData.cumulativeCount
            }

            VelmoSlider {
                Layout.fillWidth: true
                from: 1
                to: controller.maxAmount
                stepSize: 1
                value: dialog.amount
                onMoved: dialog.amount = Math.round(value)
            }

            VelmoNumberField {
                id: number

                objectName: "amount"
                buttonsVisible: false
                focus: true
                from: 1
                to: controller.maxAmount
                value: dialog.amount
                onValueModified: dialog.amount = value
            }

            VelmoText {
                Layout.leftMargin: -VelmoStyle.marginSmall
                styleType: "Label"
                text: qsTrId("selectamount_of").arg(TextHelper.formatNumberWithThousandSeparators(controller.maxAmount))
            }
        }
    }

    buttons: [
        VelmoButton {
            text: qsTrId("ok")
            primary: true
            enabled: number.showsValue
            onClicked: controller.okButtonClicked()
        },
        VelmoCancelButton { onClicked: controller.cancelButtonClicked() }
    ]
}
