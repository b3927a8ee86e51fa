import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Takes the email address and the password, which stays here until a login succeeds.
VelmoDialog {
    id: mask

    /// Set by a try with an address that can't be one.
    property bool complains: false

    function takeKeyboard() {
        if (!visible)
            return;
        (eMailAddressTextField.text === "" ? eMailAddressTextField : passwordTextField).forceActiveFocus();
    }

    function returnPressed() {
        complains = eMailAddressTextField.text !== "" && !eMailAddressTextField.acceptableInput;
        if (complains || eMailAddressTextField.text === "")
            eMailAddressTextField.forceActiveFocus();
        else if (passwordTextField.text === "")
            passwordTextField.forceActiveFocus();
        else
            controller.loginPressed(eMailAddressTextField.text.trim(), passwordTextField.text);
    }

    function clearLoginMask() {
        eMailAddressTextField.text = controller.initialLoginEmail;
        passwordTextField.text = "";
    }

    implicitWidth: 360
    caption: qsTrId("journey_onwards_caption")

    Component.onCompleted: {
        clearLoginMask();
        takeKeyboard();
    }

    GridLayout {
        columns: 2
        columnSpacing: VelmoStyle.marginWide
        rowSpacing: VelmoStyle.marginWide

        Connections {
            target: mask.controller

            function onAuthenticatedStateChanged() {
                if (mask.controller.isAuthenticated)
                    mask.clearLoginMask();
            }
        }

        VelmoText {
            Layout.alignment: Qt.AlignTop
            Layout.topMargin: VelmoStyle.marginSmall
            styleType: "Label"
            text: qsTrId("email_address")
        }

        RowLayout {
            spacing: VelmoStyle.marginNarrow

            VelmoTextField {
                id: eMailAddressTextField

                objectName: "eMailAddressTextField"
                Layout.fillWidth: true
                echoMode: mask.controller.showEmailAsPlainText ? TextInput.Normal : TextInput.Password
                validator: RegExpValidator { regExp: /(.*@.*)?/ }
                errorText: mask.complains && !acceptableInput ? qsTrId("email_address_invalid") : ""
                KeyNavigation.tab: passwordTextField
                Keys.onReturnPressed: mask.returnPressed()
                Keys.onEnterPressed: mask.returnPressed()
            }

            VelmoButton {
                id: showEMailButton

                objectName: "showEMailButton"
                Layout.alignment: Qt.AlignTop
                imageSource: mask.controller.showEmailAsPlainText ? "qrc:/images/startscreen/show.png"
                                                                  : "qrc:/images/startscreen/hide.png"
                tooltipText: qsTrId("show_email_tooltip")
                // It is the last in the mask: after the password, Tab leads on to what stands below.
                Keys.onTabPressed: signInButton.nextItemInFocusChain().forceActiveFocus(Qt.TabFocusReason)
                onClicked: mask.controller.showEmailAsPlainText = !mask.controller.showEmailAsPlainText
            }
        }

        VelmoText {
            styleType: "Label"
            text: qsTrId("password")
        }

        VelmoTextField {
            id: passwordTextField

            objectName: "passwordTextField"
            Layout.fillWidth: true
            echoMode: TextInput.Password
            // After a failed login the next word replaces the wrong one.
            onActiveFocusChanged: {
                if (activeFocus)
                    selectAll();
            }
        }

        VelmoCheckBox {
            id: rememberEmailCheckbox

            Layout.row: 2
            Layout.column: 1
            Layout.topMargin: -VelmoStyle.marginNarrow
            text: qsTrId("remember_email")
            checked: mask.controller.rememberEmail
            onToggled: mask.controller.rememberEmail = checked
        }

        RowLayout {
            Layout.columnSpan: 2
            Layout.topMargin: -VelmoStyle.marginNarrow
            spacing: 14

            VelmoLink {
                text: qsTrId("recover_account")
                onClicked: mask.controller.forgotEMailAddressOrPasswordPressed()
            }

            VelmoLink {
                text: qsTrId("create_account")
                onClicked: mask.controller.createNewAccountPressed()
            }

            VelmoButton {
                id: signInButton

                Layout.fillWidth: true
                Layout.preferredHeight: 28
                text: qsTrId("login")
                primary: true
                KeyNavigation.tab: showEMailButton
                onClicked: mask.returnPressed()
            }
        }

        ColumnLayout {
            Layout.columnSpan: 2
            spacing: VelmoStyle.marginWide
            visible: mask.controller.isCapsLockActive

            VelmoSeparator { Layout.fillWidth: true }

            Row {
                spacing: VelmoStyle.marginNormal

                Image { source: "qrc:/images/startscreen/capslock.png" }

                VelmoText {
                    styleType: "Normal"
                    color: VelmoStyle.bronzeLight
                    text: qsTrId("caps_lock_on")
                }
            }
        }
    }
}
