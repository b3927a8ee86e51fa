import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// How many play and watch right now, and the buttons that lead away from the login.
VelmoPanel {
    id: bar

    property QtObject controller

    /// The text with its number, which stands out.
    function counted(text, number) {
        const figure = TextHelper.formatNumberWithThousandSeparators(number);
        return text.arg("<b><font color='" + VelmoStyle.ivory + "'>" + figure + "</font></b>");
    }

    function audience(streams, viewers) {
        return counted(qsTrId("live_info_streams", streams), streams) + " "
             + counted(qsTrId("live_info_viewers", viewers), viewers);
    }

    /// A sign beside a text with figures, to be clicked.
    component Figures: MouseArea {
        id: figures

        property url imageSource
        property string text

        width: label.x + label.width
        height: VelmoStyle.controlHeight
        cursorShape: Qt.PointingHandCursor

        Image {
            id: sign

            anchors.verticalCenter: parent.verticalCenter
            source: figures.imageSource
        }

        VelmoText {
            id: label

            x: sign.width + VelmoStyle.marginNormal
            height: parent.height
            verticalAlignment: Text.AlignVCenter
            styleType: "Label"
            textFormat: Text.StyledText
            text: figures.text
        }
    }

    height: 34

    Row {
        x: VelmoStyle.marginWide
        y: VelmoStyle.marginNormal
        spacing: 16

        Figures {
            imageSource: "qrc:/images/startscreen/players.png"
            text: bar.counted(qsTrId("live_info_players_online", bar.controller.onlinePlayerCount),
                              bar.controller.onlinePlayerCount)
            onClicked: bar.controller.velmoLogoPressed()
        }

        VelmoSeparator {
            vertical: true
            height: VelmoStyle.controlHeight
        }

        Figures {
            imageSource: "qrc:/images/startscreen/streams.png"
            text: bar.audience(bar.controller.twitchStreamCount, bar.controller.twitchViewerCount)
            onClicked: bar.controller.twitchLogoPressed()
        }

        VelmoSeparator {
            vertical: true
            height: VelmoStyle.controlHeight
            visible: videos.visible
        }

        Figures {
            id: videos

            visible: bar.width >= 1120
            imageSource: "qrc:/images/startscreen/videos.png"
            text: bar.audience(bar.controller.youTubeStreamCount, bar.controller.youTubeViewerCount)
            onClicked: bar.controller.youTubeLogoPressed()
        }
    }

    Row {
        x: parent.width - width - VelmoStyle.marginNormal
        y: VelmoStyle.marginNormal
        spacing: VelmoStyle.marginSmall

        VelmoButton {
            text: qsTrId("manage_account")
            imageSource: "qrc:/images/startscreen/account.png"
            onClicked: bar.controller.manageAccountPressed()
        }

        VelmoButton {
            text: qsTrId("manage_clients")
            imageSource: "qrc:/images/startscreen/clients.png"
            onClicked: bar.controller.manageClientsPressed()
        }

        VelmoButton {
            text: qsTrId("options")
            imageSource: "qrc:/images/button-options-up.png"
            onClicked: bar.controller.optionsPressed()
        }

        VelmoButton {
            text: qsTrId("quit")
            imageSource: "qrc:/images/startscreen/quit.png"
            onClicked: bar.controller.quitPressed()
        }
    }
}
