import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The map in its frame, as large as pane and options allow. TMapWindowController finds the items by their names.
Item {
    id: pane

    /// Comes after the pane has been made.
    property QtObject mapWindowController
    /// While the player changes the map's size.
    property bool showsScaleFactor: false
    property bool choosingTarget: false

    /// Beside the map stand the buttons for the sidebars.
    readonly property int roomForMap: width - 2 * VelmoStyle.mapWindowSideMargin
    readonly property real largestScaleFactor: Math.max(0.25, Math.min(roomForMap / VelmoStyle.mapWindowUnscaledWidth,
        (height - 2 * VelmoStyle.mapWindowFrame) / VelmoStyle.mapWindowUnscaledHeight))
    readonly property real mapWindowScaleFactor:
        largestScaleFactor > 1 && mapWindowController && mapWindowController.mapWindowScaleOnlyByEvenMultiples
        ? Math.floor(largestScaleFactor) : largestScaleFactor
    readonly property point mapCorner: Qt.point(mapWindow.x, mapWindow.y)
    /// What further sidebars may take: the pane gives way to them down to half the map's natural width.
    readonly property int unusedWidth: Math.max(0, width - VelmoStyle.mapWindowUnscaledWidth / 2)

    VelmoFrame {
        anchors.fill: mapWindow
        anchors.margins: -ring
        name: "frame-map"
        ring: VelmoStyle.mapWindowFrame
    }

    Item {
        id: mapWindow

        signal mapWindowClicked(int MouseX, int MouseY, int MouseButton, int KeyboardModifiers)
        signal mapWindowPressed(int MouseX, int MouseY)
        /// Of what was pressed: the map may have moved on since.
        signal mapWindowStartDrag(QtObject Source)
        signal mapWindowDragDropped(int MouseX, int MouseY)
        signal mapWindowTargetSelected(int MouseX, int MouseY)

        objectName: "mapWindow"
        x: Math.round((pane.width - width) / 2)
        y: Math.round((pane.height - height) / 2)
        width: Math.round(VelmoStyle.mapWindowUnscaledWidth * pane.mapWindowScaleFactor)
        height: Math.round(VelmoStyle.mapWindowUnscaledHeight * pane.mapWindowScaleFactor)
        clip: true

        LitWorldMap {
            anchors.fill: parent
            useLightMap: pane.mapWindowController !== null && pane.mapWindowController.useLightMap
            antialiasingMode: pane.mapWindowController ? pane.mapWindowController.antialiasingMode : 0
        }

        Item {
            objectName: "worldmapCreatureHUDOverlay"
            anchors.fill: parent
        }

        NumericalEffectOverlay {
            objectName: "numericalEffectOverlay"
            anchors.fill: parent
            visible: pane.mapWindowController !== null && pane.mapWindowController.showNumericalEffects
        }

        SpeechBubbleOvelay {
            objectName: "speechBubbleOvelay"
            anchors.fill: parent
        }

        Item {
            objectName: "tutorialMarkerOverlay"
            anchors.fill: parent
        }

        VelmoText {
            anchors.horizontalCenter: parent.horizontalCenter
            y: VelmoStyle.marginNormal
            visible: pane.showsScaleFactor
            style: Text.Outline
            text: qsTrId("map_window_scale_factor_label").arg(Math.round(100 * pane.mapWindowScaleFactor))
        }

        TargetSelectionHint {
            anchors.horizontalCenter: parent.horizontalCenter
            y: VelmoStyle.marginWide
            visible: pane.choosingTarget
        }

        MouseArea {
            id: mouseArea

            property point pressedAt
            property bool mayDrag

            anchors.fill: parent
            acceptedButtons: Qt.LeftButton | Qt.RightButton | Qt.MiddleButton
            hoverEnabled: true

            onPressed: {
                pressedAt = Qt.point(mouse.x, mouse.y);
                mayDrag = mouse.buttons === Qt.LeftButton;
                mapWindow.mapWindowPressed(mouse.x, mouse.y);
            }
            onPositionChanged: {
                // A drag that begins takes the click away; over bare ground none does, and a hasty click stays one.
                const distance = Math.hypot(mouse.x - pressedAt.x, mouse.y - pressedAt.y);
                if (pressed && mayDrag && distance > Qt.styleHints.startDragDistance) {
                    mayDrag = false;
                    mapWindow.mapWindowStartDrag(mouseArea);
                }
            }
            onClicked: mapWindow.mapWindowClicked(mouse.x, mouse.y, mouse.button, mouse.modifiers)
            onEntered: if (pane.mapWindowController) pane.mapWindowController.onMapWindowEntered()
            onExited: if (pane.mapWindowController) pane.mapWindowController.onMapWindowExited()
        }

        VelmoObjectDropArea {
            anchors.fill: parent
            onDropped: mapWindow.mapWindowDragDropped(drop.x, drop.y)
        }

        VelmoTargetSelection {
            anchors.fill: parent
            onTargetSelected: mapWindow.mapWindowTargetSelected(MouseX, MouseY)
        }
    }
}
