import QtQuick 2.15

/// A raised card with a figure, its name, how far it has come and what that means. Its children stand on the stage
/// above the name:
///
///     VelmoFigureCard {
///         text: "Wolf"
///         progress: [1, 1, 0]
///         detail: "2 / 3"
///         VelmoRace { anchors.centerIn: parent; raceID: 21 }
///     }
VelmoAbstractButton {
    id: card

    /// A bar for each, from 0 to 1.
    property var progress: []
    property string detail
    property bool selected: false
    default property alias figure: holder.data

    property bool isComplete: progress.length > 0 && progress.every(part => part >= 1)

    implicitWidth: 159
    implicitHeight: 150

    Keys.onReturnPressed: clicked()
    Keys.onEnterPressed: clicked()

    background: VelmoFrame {
        name: !card.enabled ? "button-disabled" : card.down ? "button-down" : card.hovered ? "button-hover" : "button"
        ring: 3
    }

    VelmoFrame {
        anchors.fill: parent
        name: card.selected ? "frame-bronze" : ""
    }

    VelmoStage {
        id: stage

        x: 6
        y: 5
        width: card.width - 2 * x
        height: card.height - 55
        opacity: card.enabled ? 1 : 0.6
    }

    Item {
        id: holder

        x: stage.x + 1
        y: stage.y + 1
        width: stage.width - 2
        height: stage.height - 2
        clip: true
    }

    VelmoLine {
        id: caption

        x: stage.x
        y: stage.y + stage.height + 3
        width: stage.width
        horizontalAlignment: Text.AlignHCenter
        color: card.enabled ? VelmoStyle.ivory : VelmoStyle.ash
        text: card.text
    }

    Row {
        id: bars

        x: stage.x + VelmoStyle.marginNormal
        y: caption.y + 19
        spacing: 1

        Repeater {
            model: card.progress.length

            SlimProgressbar {
                width: Math.floor((stage.width - 2 * VelmoStyle.marginNormal + 1) / card.progress.length) - 1
                height: 4
                progressbarPercent: card.progress[index]
                progressbarColor: card.isComplete ? VelmoStyle.positive : VelmoStyle.bronze
            }
        }
    }

    VelmoText {
        x: stage.x
        y: bars.y + 7
        width: stage.width
        horizontalAlignment: Text.AlignHCenter
        styleType: "Normal"
        text: card.detail
    }

    VelmoFocusRing { visible: card.activeFocus }
}
