import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The characters that were won at an auction and are not paid for yet.
VelmoDialog {
    id: charTradeDuePaymentDialog

    width: 350
    caption: qsTrId("chartrade_duepayment_caption")
    buttons: VelmoCloseButton { onClicked: controller.onClosePressed(doNotRemindAgainCheckbox.checked) }

    ColumnLayout {
        spacing: VelmoStyle.marginNormal

        VelmoParagraph {
            text: qsTrId("chartrade_duepayment_info")
        }

        VelmoListView {
            Layout.fillWidth: true
            implicitHeight: Math.max(3, Math.min(8, count)) * VelmoStyle.pictureRowHeight + VelmoStyle.marginSmall
            model: controller.duePayments

            delegate: VelmoListRow {
                implicitHeight: VelmoStyle.pictureRowHeight

                VelmoText {
                    readonly property string name: model.characterName.replace(/&/g, "&amp;").replace(/</g, "&lt;")

                    objectName: "payment"
                    x: VelmoStyle.marginNormal
                    anchors.verticalCenter: parent.verticalCenter
                    styleType: "Normal"
                    textFormat: Text.StyledText
                    // The name last: it may hold a "%2".
                    text: qsTrId("chartrade_duepayment_entry").replace("%2", model.dueAmountString)
                                                              .replace("%3", model.dueDateString).arg(name)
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
