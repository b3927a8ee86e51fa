import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The conditions of an auction or the result of its check, each line with its sign.
ColumnLayout {
    id: notifications

    property string hintText
    property QtObject model
    /// In the order of VelmoEnums.EYesNoWarning.
    readonly property var signs: ["qrc:/images/icon-yes.png", "qrc:/images/icon-no.png",
                                  "qrc:/images/icon-exclamationmark.png"]

    spacing: VelmoStyle.marginNormal

    VelmoText {
        styleType: "Label"
        text: notifications.hintText
    }

    VelmoScrollView {
        id: view

        Layout.fillWidth: true
        Layout.fillHeight: true

        VelmoText {
            styleType: "Hint"
            visible: notifications.model.count === 0
            text: qsTrId("charactertrade_checking")
        }

        Column {
            spacing: VelmoStyle.marginNormal

            Repeater {
                model: notifications.model

                VelmoNotice {
                    width: view.contentWidth
                    imageSource: notifications.signs[model.status]
                    textFormat: Text.StyledText
                    text: model.notification
                }
            }
        }
    }
}
