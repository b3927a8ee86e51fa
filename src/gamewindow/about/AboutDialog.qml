import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Which client this is, and who has made it.
VelmoDialog {
    width: 350
    caption: qsTrId("aboutdialog_caption")
    footer: Row {
        anchors.verticalCenter: parent.verticalCenter
        spacing: 3 * VelmoStyle.marginNormal

        VelmoLink { text: qsTrId("aboutdialog_website"); onClicked: controller.requestOpenWebsite() }
        VelmoLink { text: qsTrId("aboutdialog_licenses"); onClicked: controller.requestShowLicensesDialog() }
    }
    buttons: VelmoCloseButton { onClicked: controller.close() }

    ColumnLayout {
        spacing: 0

        Image {
            Layout.alignment: Qt.AlignHCenter
            Layout.topMargin: VelmoStyle.marginSmall
            Layout.bottomMargin: 2 * VelmoStyle.marginNormal + VelmoStyle.marginSmall
            source: "qrc:/images/skin/classic/client-dragon-logo-regular.png"
            smooth: false
        }

        VelmoValueRow { Layout.fillWidth: true; label: qsTrId("aboutdialog_version"); value: controller.velmoVersion }
        VelmoValueRow { Layout.fillWidth: true; label: qsTrId("aboutdialog_client"); value: controller.clientType }

        VelmoValueRow {
            Layout.fillWidth: true
            label: qsTrId("aboutdialog_operating_system")
            value: controller.operatingSystemName
        }

        VelmoText {
            Layout.alignment: Qt.AlignHCenter
            Layout.topMargin: VelmoStyle.marginWide
            styleType: "Hint"
            text: qsTrId("aboutdialog_copyright").arg(controller.copyrightPeriod)
        }
    }
}
