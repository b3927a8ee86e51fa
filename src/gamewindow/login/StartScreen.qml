import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The face of the client before the game: the login mask under the logo, a bar above and three cards below.
Item {
    id: screen

    property QtObject controller
    /// A dialog stands where the mask is.
    property bool covered: false
    /// Where the highest dialog begins.
    property int dialogTop: height

    function setFocusToLoginTextField() {
        loginMask.takeKeyboard();
    }

    StartScreenTopBar {
        id: topBar

        width: parent.width
        controller: screen.controller
    }

    AnimatedImage {
        id: dragonLogo

        readonly property int zoom: screen.height >= 1002 ? 3 : screen.height >= 720 ? 2 : 1

        objectName: "dragonLogo"
        x: Math.floor((parent.width - width) / 2)
        y: loginMask.y - height - 22
        width: implicitWidth * zoom
        height: implicitHeight * zoom
        visible: y >= topBar.height && y + height < screen.dialogTop
        smooth: false
        playing: visible
        source: "qrc:" + (screen.height < 770 ? "/images/skin/classic/client-dragon-logo-low.png"
                                              : screen.controller.dragonLogoSource)

        MouseArea {
            anchors.fill: parent
            cursorShape: Qt.PointingHandCursor
            onClicked: screen.controller.velmoLogoPressed()
        }
    }

    LoginMask {
        id: loginMask

        // Placed by a fixed height, so that the fields stay where they are when the warning comes.
        y: Math.max(topBar.height + VelmoStyle.marginSmall,
                    Math.min(Math.floor((cards.y + topBar.height) / 2) - 8, cards.y - 262))
        // In a small window it reaches over the cards when a warning comes.
        z: 1
        opacity: screen.covered ? 0 : 1
        controller: screen.controller
    }

    Image {
        id: morvaneLogo

        x: Math.floor((parent.width - width) / 2)
        y: Math.min(loginMask.y + 242, cards.y - height - VelmoStyle.marginSmall)
        width: 2 * implicitWidth
        height: 2 * implicitHeight
        visible: y >= loginMask.y + loginMask.height
        smooth: false
        source: "qrc:/images/morvane-logo.png"

        MouseArea {
            anchors.fill: parent
            cursorShape: Qt.PointingHandCursor
            onClicked: screen.controller.morvaneLogoPressed()
        }
    }

    RowLayout {
        id: cards

        x: Math.floor((parent.width - width) / 2)
        y: parent.height - height - VelmoStyle.marginWide
        width: Math.min(parent.width - 2 * VelmoStyle.marginWide, 1370)
        height: 202
        spacing: VelmoStyle.marginWide

        VelmoCard {
            Layout.fillWidth: true
            Layout.fillHeight: true
            caption: screen.controller.hintAreaTitle
            imageSource: "qrc:/images/startscreen/hint.png"

            VelmoScrollView {
                id: hintView

                anchors.fill: parent
                frame: ""
                padding: VelmoStyle.marginWide

                VelmoParagraph {
                    id: hintText

                    width: hintView.contentWidth
                    textFormat: Text.RichText
                    text: screen.controller.hintAreaRichText
                    onLinkActivated: screen.controller.linkClicked(link)
                    onHoveredLinkChanged: screen.controller.linkHoverChanged(hoveredLink !== "")
                }
            }
        }

        EventsPreviewCard {
            Layout.preferredWidth: 520
            Layout.fillHeight: true
            controller: screen.controller.eventsPreview
        }

        BoostedCreatureCard {
            Layout.preferredWidth: 190
            Layout.fillHeight: true
            controller: screen.controller
        }
    }
}
