import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The frame of the game: it lays out its places, and controllers find them by their object names.
Item {
    id: frame

    property QtObject controller
    /// The document that this frame lies in.
    property Item gameWindow
    readonly property int statusBarAnchor:
        controller.statusBarVisible ? controller.statusBarController.dialogAnchor : StatusBarController.Invalid

    function bindFocusToChatInput() {
        if (chat.bindFocusToChatInput)
            chat.bindFocusToChatInput();
    }

    function releaseFocusFromChatInput() {
        if (chat.releaseFocusFromChatInput)
            chat.releaseFocusFromChatInput();
    }

    anchors.fill: parent

    Component {
        id: statusBar

        StatusBar { controller: frame.controller.statusBarController }
    }

    Component {
        id: uprightStatusBar

        StatusBarSides { controller: frame.controller.statusBarController }
    }

    Row {
        id: leftSidebarPlaceholder

        objectName: "leftSidebarPlaceholder"
        height: parent.height
    }

    Item {
        id: middle

        anchors.left: leftSidebarPlaceholder.right
        anchors.right: rightSidebarPlaceholder.left
        height: parent.height

        VelmoTexture {
            anchors.fill: parent
            name: "background-dark"
        }

        Loader {
            id: statusBarTopLoader

            width: parent.width
            height: active ? implicitHeight : 0
            active: frame.statusBarAnchor === StatusBarController.Top
            sourceComponent: statusBar
        }

        Item {
            id: gamewindowSplitView

            objectName: "mainFrame"
            anchors.top: statusBarTopLoader.bottom
            anchors.bottom: parent.bottom
            width: parent.width

            Item {
                id: gamewindowUpperPane

                /// Without the map's frame. While it is 0, the player has chosen none, and the map follows the window.
                property int desiredMapWindowHeight
                readonly property int frameHeight: 2 * VelmoStyle.mapWindowFrame
                /// That of a map as wide as the pane allows.
                readonly property int widestMapHeight: mapWindowPane.roomForMap * 11 / 15
                readonly property int largestMapHeight: parent.height - frameHeight - splitHandle.height
                    - cooldownAndActionBars.height - VelmoStyle.chatMinimumHeight
                /// Above a chat of several lines.
                readonly property int comfortableMapHeight: Math.min(middle.height - 272, widestMapHeight)
                /// Eleven fields of a size that divides by eight. A small map needs every pixel.
                readonly property int fittingMapHeight: comfortableMapHeight < VelmoStyle.mapWindowUnscaledHeight
                    ? comfortableMapHeight : comfortableMapHeight - comfortableMapHeight % 88
                readonly property int smallestMapHeight: VelmoStyle.mapWindowUnscaledHeight / 2
                /// Stored after a drag. The sidebars may leave room for less.
                readonly property int wantedMapHeight: inWholeFields(Math.max(smallestMapHeight,
                    Math.min(desiredMapWindowHeight || fittingMapHeight, largestMapHeight)))
                readonly property int mapHeight:
                    inWholeFields(Math.max(smallestMapHeight, Math.min(wantedMapHeight, widestMapHeight)))

                /// Eleven fields that all have the same height.
                function inWholeFields(height) {
                    return height - height % 11;
                }

                objectName: "gamewindowUpperPane"
                width: parent.width
                height: mapHeight + frameHeight

                Loader {
                    id: statusBarLeftLoader

                    height: parent.height
                    width: active ? implicitWidth : 0
                    active: frame.statusBarAnchor === StatusBarController.Left
                    sourceComponent: uprightStatusBar
                }

                MapWindowPane {
                    id: mapWindowPane

                    objectName: "mapWindowPane"
                    anchors.left: statusBarLeftLoader.right
                    anchors.right: statusBarRightLoader.left
                    height: parent.height
                    choosingTarget: frame.gameWindow.choosingTarget
                }

                Loader {
                    id: statusBarRightLoader

                    anchors.right: parent.right
                    height: parent.height
                    width: active ? implicitWidth : 0
                    active: frame.statusBarAnchor === StatusBarController.Right
                    sourceComponent: uprightStatusBar
                }

                SidebarManager {
                    objectName: "leftSidebarManager"
                    position: "left"
                    anchors.left: mapWindowPane.left
                }

                SidebarManager {
                    objectName: "rightSidebarManager"
                    position: "right"
                    anchors.right: mapWindowPane.right
                }

                Column {
                    x: mapWindowPane.x + mapWindowPane.mapCorner.x + VelmoStyle.marginNormal
                    y: mapWindowPane.mapCorner.y + VelmoStyle.marginSmall
                    spacing: VelmoStyle.marginNarrow

                    FpsLatencyIndicator { objectName: "velmoFpsLatencyIndicator" }
                    RemainingTournamentPlaytimeIndicator { objectName: "velmoRemainingTournamentPlaytimeIndicator" }
                }
            }

            SplitHandle {
                id: splitHandle

                anchors.top: gamewindowUpperPane.bottom
                width: parent.width
                onDragged: {
                    mapWindowPane.showsScaleFactor = true;
                    gamewindowUpperPane.desiredMapWindowHeight =
                        Math.max(1, gamewindowUpperPane.mapHeight + distance);
                }
                onDropped: {
                    mapWindowPane.showsScaleFactor = false;
                    frame.controller.mapWindowHeightChanged(gamewindowUpperPane.wantedMapHeight);
                }
            }

            Item {
                id: gamewindowLowerPane

                anchors.top: splitHandle.bottom
                anchors.bottom: parent.bottom
                width: parent.width

                Column {
                    id: cooldownAndActionBars

                    width: parent.width

                    HorizontalActionBarContainer {
                        objectName: "horizontalActionBars"
                        width: parent.width
                    }

                    Loader {
                        id: statusBarBottomLoader

                        width: parent.width
                        height: active ? implicitHeight : 0
                        active: frame.statusBarAnchor === StatusBarController.Bottom
                        sourceComponent: statusBar
                    }

                    CooldownBar {
                        objectName: "cooldownBar"
                        width: parent.width
                    }
                }

                Chat {
                    id: chat

                    objectName: "chat"
                    anchors.top: cooldownAndActionBars.bottom
                    anchors.bottom: parent.bottom
                    width: parent.width
                }
            }
        }
    }

    Row {
        id: rightSidebarPlaceholder

        objectName: "rightSidebarPlaceholder"
        anchors.right: parent.right
        height: parent.height
        layoutDirection: Qt.RightToLeft
    }
}
