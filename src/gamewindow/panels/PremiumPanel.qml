import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The reasons for premium that the server names.
VelmoSidebarPanel {
    id: panel

    readonly property bool unfolded: panelController.isMaximized

    implicitHeight: unfolded ? features.y + features.height + VelmoStyle.marginSmall : 22
    // It always comes last.
    handleHeight: 0

    Image {
        x: 4
        y: 4
        source: "qrc:/images/premium/icon-premium-small.png"
    }

    VelmoText {
        x: 21
        y: 4
        styleType: "Section"
        text: qsTrId("premium_features_caption")
    }

    VelmoHeaderButton {
        x: parent.width - width - 5
        y: 5
        sign: panel.unfolded ? "minimize" : "maximize"
        calls: panel.panelController.highlightMaximizeButton
        tooltipText: panel.unfolded ? qsTrId("hide_premium_features_tooltip") : qsTrId("show_premium_features_tooltip")
        onClicked: panel.unfolded ? panel.panelController.minimizePanel() : panel.panelController.maximizePanel()
    }

    VelmoSeparator {
        x: 3
        y: 20
        width: parent.width - 2 * x
        visible: panel.unfolded
    }

    Column {
        id: features

        x: 4
        y: 24
        width: parent.width - 2 * x
        visible: panel.unfolded
        spacing: VelmoStyle.marginSmall

        Repeater {
            model: panel.panelController.premiumMessages

            Row {
                spacing: 5

                Image { source: modelData.imageUrl }

                VelmoText {
                    anchors.verticalCenter: parent.verticalCenter
                    width: features.width - x
                    styleType: "Normal"
                    wrapMode: Text.Wrap
                    text: modelData.message
                }
            }
        }
    }

    Lenshelp {
        anchors.fill: parent
        caption: qsTrId("premium_features_caption")
        content: qsTrId("premium_features_lenshelp")
    }
}
