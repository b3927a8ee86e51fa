import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The characters that were won at an auction and are not paid for yet.
VelmoDialog {
    id: charTradeDuePaymentDialog

    width: 350
    caption: qsTrId("chartrade_duepayment_caption")
    buttons: VelmoButton {
        text: qsTrId("close")
        primary: true
        cancels: true
        onClicked: controller.onClosePressed(doNotRemindAgainCheckbox.checked)
    }

    ColumnLayout {
        spacing: VelmoStyle.marginNormal

        VelmoParagraph {
            Layout.fillWidth: true
            text: qsTrId("chartrade_duepayment_info")
        }

        VelmoListView {
            Layout.fillWidth: true
            implicitHeight: Math.max(3, Math.min(8, count)) * VelmoStyle.pictureRowHeight + VelmoStyle.marginSmall
            model: controller.duePayments

            delegate: VelmoPictureRow {
                text: model.characterName
                detail: qsTrId("chartrade_duepayment_entry").arg(model.dueDateString)

                VelmoAmount {
                    imageSource: "/images/icon-velmocointransferable.png"
                    text: model.dueAmountString
                }
            }
        }

        VelmoCheckBox {
            id: doNotRemindAgainCheckbox

            objectName: "doNotRemindAgainCheckbox"
            text: qsTrId("chartrade_duepayment_donotremindagain")
        }
    }
}
