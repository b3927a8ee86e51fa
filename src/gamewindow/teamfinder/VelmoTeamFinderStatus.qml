import QtQuick 2.15
import "qrc:/qmlcomponents"

/// How a character stands to a team.
Image {
    property int status: 0

    readonly property var look: [
        null,
        { image: "qrc:/images/icon-pending.png", text: qsTrId("teamfinder_state_pending") },
        { image: "qrc:/images/icon-invite.png", text: qsTrId("teamfinder_state_invited") },
        { image: "qrc:/images/icon-yes.png", text: qsTrId("teamfinder_state_accepted") },
        { image: "qrc:/images/icon-no.png", text: qsTrId("teamfinder_state_rejected") }
    ][status]

    source: look ? look.image : ""
    fillMode: Image.Pad
    smooth: false

    VelmoTooltip { text: parent.look ? parent.look.text : "" }
}
