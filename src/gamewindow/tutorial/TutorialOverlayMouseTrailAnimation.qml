import QtQuick 2.15
import "qrc:/qml"

/// Shows again and again how the mouse drags a thing from one marked place to another, or uses it with what is there.
Item {
    id: trail

    property point sourcePoint
    property point destinationPoint
    /// "draganddrop", "multiuse" or "none".
    property string animationType: "none"

    readonly property string targetCursorNoButton: "image://tutorial-mouse-hint-icons/0"
    readonly property string targetCursorLeftButton: "image://tutorial-mouse-hint-icons/1"
    readonly property string defaultCursorNoButton: "image://tutorial-mouse-hint-icons/2"
    readonly property string defaultCursorLeftButton: "image://tutorial-mouse-hint-icons/3"

    readonly property int mouseFadeDuration: 500
    readonly property int defaultPause: 1000
    readonly property int mouseClickPause: 800
    readonly property int movementDuration: 1000

    function restart() {
        loader.sourceComponent = null;
        loader.sourceComponent = animationType === "draganddrop" ? dragAndDrop
                               : animationType === "multiuse" ? multiUse : null;
    }

    z: 9999
    onAnimationTypeChanged: restart()
    onSourcePointChanged: restart()
    onDestinationPointChanged: restart()

    Loader { id: loader }

    Component {
        id: dragAndDrop

        TutorialMouse {
            id: mouse

            SequentialAnimation {
                running: true
                loops: Animation.Infinite

                ScriptAction { script: mouse.appearAt(trail.sourcePoint, trail.defaultCursorNoButton) }
                NumberAnimation { target: mouse; property: "opacity"; to: 1; duration: trail.mouseFadeDuration }
                PauseAnimation { duration: trail.defaultPause }
                ScriptAction { script: mouse.show(trail.defaultCursorLeftButton, qsTrId("tutorial_mouse_drag")) }
                PauseAnimation { duration: trail.mouseClickPause }
                PathAnimation {
                    target: mouse
                    duration: trail.movementDuration
                    easing.type: Easing.InOutQuad
                    path: Path {
                        startX: trail.sourcePoint.x
                        startY: trail.sourcePoint.y

                        PathQuad {
                            x: trail.destinationPoint.x
                            y: trail.destinationPoint.y
                            controlX: trail.destinationPoint.x
                            controlY: trail.sourcePoint.y
                        }
                    }
                }
                PauseAnimation { duration: trail.mouseClickPause }
                ScriptAction { script: mouse.show(trail.defaultCursorNoButton, qsTrId("tutorial_mouse_drop")) }
                PauseAnimation { duration: trail.defaultPause }
                ScriptAction { script: mouse.show(trail.defaultCursorNoButton, "") }
                NumberAnimation { target: mouse; property: "opacity"; to: 0; duration: trail.mouseFadeDuration }
                PauseAnimation { duration: trail.defaultPause }
            }
        }
    }

    Component {
        id: multiUse

        TutorialMouse {
            id: mouse

            SequentialAnimation {
                running: true
                loops: Animation.Infinite

                ScriptAction { script: mouse.appearAt(trail.sourcePoint, trail.defaultCursorNoButton) }
                NumberAnimation { target: mouse; property: "opacity"; to: 1; duration: trail.mouseFadeDuration }
                ScriptAction { script: mouse.show(trail.defaultCursorNoButton, qsTrId("tutorial_mouse_first_click")) }
                PauseAnimation { duration: trail.defaultPause }
                ScriptAction { script: mouse.cursor = trail.defaultCursorLeftButton }
                PauseAnimation { duration: trail.mouseClickPause }
                ScriptAction { script: mouse.cursor = trail.defaultCursorNoButton }
                PauseAnimation { duration: trail.mouseClickPause }
                NumberAnimation { target: mouse; property: "opacity"; to: 0; duration: trail.mouseFadeDuration }
                PauseAnimation { duration: trail.defaultPause }

                ScriptAction {
                    script: mouse.appearAt(trail.destinationPoint, trail.targetCursorNoButton, Qt.point(16, 16))
                }
                ScriptAction { script: mouse.show(trail.targetCursorNoButton, qsTrId("tutorial_mouse_second_click")) }
                NumberAnimation { target: mouse; property: "opacity"; to: 1; duration: trail.mouseFadeDuration }
                PauseAnimation { duration: trail.defaultPause }
                ScriptAction { script: mouse.cursor = trail.targetCursorLeftButton }
                PauseAnimation { duration: trail.mouseClickPause }
                ScriptAction { script: mouse.show(trail.targetCursorNoButton, "") }
                NumberAnimation { target: mouse; property: "opacity"; to: 0; duration: trail.mouseFadeDuration }
                PauseAnimation { duration: trail.defaultPause }
            }
        }
    }
}
