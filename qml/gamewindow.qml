import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What fills the client's window: the start screen or the frame of the game, and above both the dialogs. The frame
/// only lays out its places; controllers find them by their object names.
Item {
    id: gameWindowScreen

    property QtObject controller
    /// Set by TTargetSelectionController.
    property bool choosingTarget: false
    readonly property bool inGame: state === "INGAME"
    readonly property bool dialogOpen: dialogPlaceholder.visibleChildren.length > 0
    readonly property int statusBarAnchor:
        controller.statusBarVisible ? controller.statusBarController.dialogAnchor : StatusBarController.Invalid

    /// Gives the keyboard to whoever has it while no dialog is open.
    function bindFocusToChatInput() {
        if (controller.isAnyDialogOpen())
            return;
        if (!inGame)
            startScreen.setFocusToLoginTextField();
        else if (chat.bindFocusToChatInput)
            chat.bindFocusToChatInput();
    }

    function releaseFocusFromChatInput() {
        if (chat.releaseFocusFromChatInput)
            chat.releaseFocusFromChatInput();
    }

    anchors.fill: parent
    state: controller.gameWindowState
    states: State { name: "INGAME" }

    Component.onCompleted: bindFocusToChatInput()
    onInGameChanged: {
        releaseFocusFromChatInput();
        Qt.callLater(bindFocusToChatInput);
    }
    onDialogOpenChanged: Qt.callLater(bindFocusToChatInput)

    Connections {
        target: gameWindowScreen.controller

        function onBindFocusToChatInput() {
            gameWindowScreen.bindFocusToChatInput();
        }

        function onReleaseFocusFromChatInput() {
            gameWindowScreen.releaseFocusFromChatInput();
        }
    }

    Component {
        id: statusBar

        StatusBar { controller: gameWindowScreen.controller.statusBarController }
    }

    Component {
        id: uprightStatusBar

        StatusBarSides { controller: gameWindowScreen.controller.statusBarController }
    }

    StartScreen {
        id: startScreen

        anchors.fill: parent
        controller: gameWindowScreen.controller
        covered: gameWindowScreen.dialogOpen
        dialogTop: Array.from(dialogPlaceholder.visibleChildren).reduce((top, dialog) => Math.min(top, dialog.y), height)
        // Once the player has signed in, the dialogs have the night to themselves.
        visible: !gameWindowScreen.inGame && !(controller.isAuthenticated && gameWindowScreen.dialogOpen)
        enabled: visible
    }

    Item {
        id: gameWindow

        anchors.fill: parent
        visible: gameWindowScreen.inGame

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
                active: gameWindowScreen.statusBarAnchor === StatusBarController.Top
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

                    /// Without the map's frame. 0 until the player has chosen one: it then follows the window.
                    property int desiredMapWindowHeight
                    readonly property int frameHeight: 2 * VelmoStyle.mapWindowFrame
                    readonly property int largestMapHeight: parent.height - frameHeight - splitHandle.height
                        - cooldownAndActionBars.height - VelmoStyle.chatMinimumHeight
                    /// Eleven fields of a size that divides by eight, above a chat of several lines.
                    readonly property int fittingMapHeight:
                        88 * Math.floor(Math.min(middle.height - 272, mapWindowPane.roomForMap * 11 / 15) / 88)
                    readonly property int mapHeight: inWholeFields(Math.max(VelmoStyle.mapWindowUnscaledHeight / 2,
                        Math.min(desiredMapWindowHeight || fittingMapHeight, largestMapHeight)))
                    /// Chosen for a map that is to stay as large as the window allows.
                    readonly property int alwaysLargest: 100000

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
                        active: gameWindowScreen.statusBarAnchor === StatusBarController.Left
                        sourceComponent: uprightStatusBar
                    }

                    MapWindowPane {
                        id: mapWindowPane

                        objectName: "mapWindowPane"
                        anchors.left: statusBarLeftLoader.right
                        anchors.right: statusBarRightLoader.left
                        height: parent.height
                        choosingTarget: gameWindowScreen.choosingTarget
                    }

                    Loader {
                        id: statusBarRightLoader

                        anchors.right: parent.right
                        height: parent.height
                        width: active ? implicitWidth : 0
                        active: gameWindowScreen.statusBarAnchor === StatusBarController.Right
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
                        const pane = gamewindowUpperPane;
                        const isLargest = pane.mapHeight === pane.inWholeFields(pane.largestMapHeight);
                        gameWindowScreen.controller.mapWindowHeightChanged(isLargest ? pane.alwaysLargest : pane.mapHeight);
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
                            active: gameWindowScreen.statusBarAnchor === StatusBarController.Bottom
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

    Item {
        objectName: "tutorialOverlay"
        anchors.fill: parent
    }

    Item {
        id: dialogPlaceholder

        objectName: "dialogPlaceholder"
        anchors.fill: parent
    }

    SingleObjecAppearanceInstanceRenderer {
        objectName: "dragApperanceInstanceIcon"
        width: VelmoStyle.mapWindowPixelPerField
        height: VelmoStyle.mapWindowPixelPerField
        visible: false
    }

    RenderDriver {
        objectName: "renderDriver"
    }
}
