import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// A name and a sex for somebody who will stand in the player's house.
VelmoDialog {
    width: 350
    caption: qsTrId("hirelingconfiguration_caption")
    buttons: [
        VelmoButton {
            objectName: "buyNow"
            text: qsTrId("store_buy_now")
            primary: true
            enabled: name.text.trim() !== ""
            onClicked: controller.requestHireling(name.text.trim(),
                                                  female.checked ? StoreGender.Female : StoreGender.Male)
        },
        VelmoCancelButton { onClicked: controller.requestClose() }
    ]

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        VelmoParagraph { text: qsTrId("hirelingconfiguration_description") }

        VelmoForm {
            VelmoFormRow {
                label: qsTrId("hirelingconfiguration_hireling_name")

                VelmoTextField {
                    id: name

                    objectName: "name"
                    Layout.fillWidth: true
                    focus: true
                    maximumLength: VelmoStyle.maximumCharacterNameLength
                }
            }

            VelmoFormRow {
                label: qsTrId("hirelingconfiguration_hireling_sex")

                VelmoRadioButton {
                    text: qsTrId("hirelingconfiguration_sex_male")
                    checked: true
                }

                VelmoRadioButton {
                    id: female

                    objectName: "female"
                    text: qsTrId("hirelingconfiguration_sex_female")
                }

                Item { Layout.fillWidth: true }
            }
        }
    }
}
