import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What fills the client's window: the start screen or the frame of the game, and above both the dialogs.
Item {
    id: gameWindowScreen

    property QtObject controller
    /// GameFrame.qml, which the controller adds when the start screen has been seen.
    property Item frame: null
    /// Set by TTargetSelectionController.
    property bool choosingTarget: false
    readonly property bool inGame: state === "INGAME"
    readonly property bool dialogOpen: dialogPlaceholder.visibleChildren.length > 0

    /// Gives the keyboard to whoever has it while no dialog is open.
    function bindFocusToChatInput() {
        if (controller.isAnyDialogOpen())
            return;
        if (!inGame)
            startScreen.setFocusToLoginTextField();
        else
            frame.bindFocusToChatInput();
    }

    function releaseFocusFromChatInput() {
        if (frame !== null)
            frame.releaseFocusFromChatInput();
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

    StartScreen {
        id: startScreen

        anchors.fill: parent
        controller: gameWindowScreen.controller
        covered: gameWindowScreen.dialogOpen
        dialogTop: Math.min(height, ...Array.from(dialogPlaceholder.visibleChildren, shield => shield.frameTop))
        // Once the player has signed in, the dialogs have the background to themselves.
        visible: !gameWindowScreen.inGame && !(controller.isAuthenticated && gameWindowScreen.dialogOpen)
        enabled: visible
    }

    Item {
        objectName: "gameFrame"
        anchors.fill: parent
        visible: gameWindowScreen.inGame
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
