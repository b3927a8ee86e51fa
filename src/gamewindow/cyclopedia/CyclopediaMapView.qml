import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The map of the world: dragging and the arrow keys move it, the wheel zooms, a click chooses what lies there.
Item {
    id: view

    property QtObject controller
    readonly property alias map: map
    /// Pixels of the screen for one of the world. A field has 32.
    readonly property var scales: [1 / 64, 1 / 32, 1 / 16, 3 / 32, 1 / 8, 3 / 16, 1 / 4, 3 / 8, 1 / 2]
    readonly property bool canZoomIn: map.camera.scaleFactor < scales[scales.length - 1]
    readonly property bool canZoomOut: map.camera.scaleFactor > scales[0]

    function zoom(steps, point) {
        const scale = map.camera.scaleFactor;
        const current = steps > 0 ? scales.filter(entry => entry <= scale).length - 1
                                  : scales.findIndex(entry => entry >= scale);
        map.camera.referencePoint = point;
        map.camera.scaleFactor = scales[Math.max(0, Math.min(scales.length - 1, current + steps))];
        mouseArea.takeHold();
    }

    function zoomAtMiddle(steps) {
        zoom(steps, Qt.point(width / 2, height / 2));
    }

    function scroll(columns, rows) {
        const stepPixels = 60;
        map.camera.referencePoint = Qt.point(0, 0);
        map.camera.moveDistanceRelativeToReferencePoint(Qt.point(columns * stepPixels, rows * stepPixels));
        mouseArea.takeHold();
    }

    activeFocusOnTab: true
    Keys.onLeftPressed: scroll(-1, 0)
    Keys.onRightPressed: scroll(1, 0)
    Keys.onUpPressed: scroll(0, -1)
    Keys.onDownPressed: scroll(0, 1)

    VelmoFrame {
        anchors.fill: parent
        name: "well"
    }

    MinimapRenderer {
        id: map

        objectName: "worldMap"
        anchors.fill: parent
        anchors.margins: 1
        clip: true
        showZones: true
        tileType: userSelectedTileType
        Component.onCompleted: {
            camera.scaleFactor = 1 / 4;
            view.controller.setMinimapRendererQuickItem(map);
        }

        MouseArea {
            id: mouseArea

            /// What lay there then follows the mouse.
            property point heldAt
            property bool isDragging: false

            function takeHold() {
                if (!pressed)
                    return;
                heldAt = Qt.point(mouseX, mouseY);
                map.camera.referencePoint = heldAt;
            }

            anchors.fill: parent
            acceptedButtons: Qt.LeftButton | Qt.RightButton
            hoverEnabled: true
            preventStealing: true

            onPressed: {
                view.forceActiveFocus();
                // Another button during a drag is no click.
                if (pressedButtons !== mouse.button)
                    return;
                isDragging = false;
                takeHold();
            }
            onPositionChanged: {
                const distance = Qt.point(mouse.x - heldAt.x, mouse.y - heldAt.y);
                if (pressedButtons & Qt.LeftButton && Math.hypot(distance.x, distance.y) > VelmoStyle.dragThreshold)
                    isDragging = true;
                if (isDragging && pressedButtons & Qt.LeftButton)
                    map.camera.moveDistanceRelativeToReferencePoint(Qt.point(-distance.x, -distance.y));
                else
                    view.controller.hoverAtPixelCoordinate(mouse.x, mouse.y);
            }
            onReleased: {
                if (isDragging || pressed || !contains(Qt.point(mouse.x, mouse.y)))
                    return;
                const name = Array.from(map.children).find(child => child.isUnderMouse === true);
                if (name !== undefined && mouse.button === Qt.LeftButton)
                    name.controller.onClicked();
                else
                    view.controller.onClickAtPixelCoordinate(mouse.x, mouse.y, mouse.button, mouse.modifiers);
            }
            onEntered: view.controller.hoverAtPixelCoordinate(mouseX, mouseY)
            onExited: view.controller.onMouseExited()
            onWheel: {
                const turned = notches.take(wheel);
                if (turned !== 0)
                    view.zoom(turned, Qt.point(wheel.x, wheel.y));
            }

            VelmoWheelNotches {
                id: notches
            }

            VelmoTooltip {
                text: view.controller.currentTooltip
            }
        }
    }

    VelmoFocusRing {
        square: true
        visible: view.activeFocus
    }
}
