import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Asks for the code that was sent by email.
GenericEnterTextDialog {
    id: dialog

    property string buttonDescription
    property bool buttonVisible: false
    property string additionalInfo
    property bool additionalInfoTextVisible: false

    besideField: VelmoButton {
        text: dialog.buttonDescription
        tooltipText: qsTrId("request_two_factor_email_code_request_new_code_button_tooltip")
        visible: dialog.buttonVisible
        // It would still be pressed by keys.
        onVisibleChanged: {
            if (activeFocus)
                nextItemInFocusChain(false).forceActiveFocus(Qt.BacktabFocusReason);
        }
        onClicked: dialog.controller.onButtonClicked()
    }

    VelmoNotice {
        width: parent.width
        imageSource: "qrc:/images/icon-information.png"
        text: dialog.additionalInfo
        visible: dialog.additionalInfoTextVisible
    }
}
