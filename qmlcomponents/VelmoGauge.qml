import QtQuick 2.15

/// How near a value is to the one that the player aims at. A mirrored gauge is for what should stay below it.
Item {
    id: gauge

    property real value: 0
    property string valueText
    property real target: 0
    property string targetText
    property string targetLabel
    property bool mirrored: false

    readonly property real filled: target > 0 ? Math.min(1, value / target) : value > 0 ? 1 : 0
    readonly property bool isGood: mirrored ? value <= target : value >= target

    signal contextMenuRequested()

    implicitWidth: 160
    implicitHeight: 30

    SlimProgressbar {
        width: gauge.width
        height: 14
        shaded: true
        progressbarPercent: gauge.filled
        progressbarColor: gauge.isGood ? VelmoStyle.positive : VelmoStyle.health

        VelmoText {
            anchors.centerIn: parent
            style: Text.Outline
            text: gauge.valueText
        }
    }

    VelmoText {
        y: 15
        styleType: "Label"
        text: gauge.targetLabel
    }

    VelmoText {
        anchors.right: parent.right
        y: 15
        text: gauge.targetText
    }

    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.RightButton
        onClicked: gauge.contextMenuRequested()
    }
}
