import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The explored map around the player, with the rose that scrolls it, its zoom and its floors.
VelmoSidebarPanel {
    id: minimapPanel

    implicitHeight: 122

    Rectangle {
        id: ground

        x: 2
        y: 2
        width: 120
        height: 118
        color: "black"
        border.color: VelmoStyle.ink

        Minimap {
            id: minimap

            property int crosshairX
            property int crosshairY
            property bool crosshairVisible: false
            property bool crosshairIsDark: false

            objectName: "minimap"
            anchors.fill: parent
            anchors.margins: 1
            clip: true

            MouseArea {
                /// Where the map was taken, and where the pointer was when it was last moved.
                property point pressedAt
                property point draggedTo
                property bool currentlyDragging: false

                anchors.fill: parent
                acceptedButtons: Qt.LeftButton | Qt.RightButton
                hoverEnabled: true
                preventStealing: true

                onPressed: {
                    // Another button during a drag is no click.
                    if (pressedButtons !== mouse.button)
                        return;
                    pressedAt = draggedTo = Qt.point(mouse.x, mouse.y);
                    currentlyDragging = false;
                }
                onPositionChanged: {
                    panelController.onMinimapMouseMoved(mouse.x, mouse.y);
                    if (!(pressedButtons & Qt.LeftButton))
                        return;
                    if (Math.hypot(mouse.x - pressedAt.x, mouse.y - pressedAt.y) > VelmoStyle.dragThreshold)
                        currentlyDragging = true;
                    if (currentlyDragging) {
                        panelController.onMinimapDragged(draggedTo.x - mouse.x, draggedTo.y - mouse.y);
                        draggedTo = Qt.point(mouse.x, mouse.y);
                    }
                }
                onReleased: {
                    const marker = markerOverlay.infoOfCurrentlyHoveredMinimapMarker;
                    if (currentlyDragging || pressed || !contains(Qt.point(mouse.x, mouse.y)))
                        return;
                    if (marker !== null)
                        panelController.onMinimapMarkerClick(marker, mouse.button, mouse.modifiers);
                    else
                        panelController.onMinimapClick(mouse.x, mouse.y, mouse.button, mouse.modifiers);
                }
                onWheel: {
                    const turned = notches.take(wheel);
                    if (turned > 0)
                        panelController.onZoomInButtonClicked();
                    else if (turned < 0)
                        panelController.onZoomOutButtonClicked();
                }

                VelmoWheelNotches {
                    id: notches
                }

                Item {
                    id: markerOverlay

                    property QtObject infoOfCurrentlyHoveredMinimapMarker: null
                    /// New markers blink together.
                    property bool highlightsVisible: false

                    objectName: "minimapMarkerOverlay"
                    anchors.fill: parent

                    Timer {
                        interval: 500
                        repeat: true
                        running: true
                        onTriggered: markerOverlay.highlightsVisible = !markerOverlay.highlightsVisible
                    }
                }
            }

            Image {
                objectName: "automap_crosshair"
                x: minimap.crosshairX - width / 2
                y: minimap.crosshairY - height / 2
                source: minimap.crosshairIsDark ? "qrc:/images/automap-crosshair-dark.png"
                                                : "qrc:/images/automap-crosshair-light.png"
                smooth: false
                visible: minimap.crosshairVisible
            }
        }
    }

    VelmoMinimapRose {
        objectName: "minimapRose"
        x: 126
        y: 3
        timeOfDay: panelController.timeOfDayNormalized
        onMouseButtonClicked: panelController.onMinimapRoseButtonClicked(offsetX, offsetY)
    }

    Column {
        x: 126
        y: 53
        spacing: 3

        VelmoButton {
            objectName: "automap_button_zoomin"
            width: VelmoStyle.panelButtonSize
            height: VelmoStyle.panelButtonSize
            focusPolicy: Qt.NoFocus
            imageSource: "qrc:/images/automap-button-zoomin-up.png"
            tooltipText: qsTrId("minimap_zoom_in_tooltip")
            onClicked: panelController.onZoomInButtonClicked()
        }

        VelmoButton {
            objectName: "automap_button_zoomout"
            width: VelmoStyle.panelButtonSize
            height: VelmoStyle.panelButtonSize
            focusPolicy: Qt.NoFocus
            imageSource: "qrc:/images/automap-button-zoomout-up.png"
            tooltipText: qsTrId("minimap_zoom_out_tooltip")
            onClicked: panelController.onZoomOutButtonClicked()
        }

        VelmoButton {
            objectName: "goToCyclopediaMapButton"
            width: VelmoStyle.panelButtonSize
            height: VelmoStyle.panelButtonSize
            focusPolicy: Qt.NoFocus
            imageSource: "qrc:/images/automap-button-cyclopediamap-up.png"
            tooltipText: qsTrId("minimap_cyclopedia_map_tooltip")
            onClicked: panelController.onCyclopediaMapButtonClicked()
        }
    }

    VelmoMapLayersSlider {
        objectName: "mapLayersSlider"
        x: 151
        y: 53
        currentLayer: panelController.currentLayer
        onLayerChosen: panelController.currentLayer = floor
    }

    Lenshelp {
        anchors.fill: parent
        caption: qsTrId("minimap_lenshelp_caption")
        content: qsTrId("minimap_lenshelp")
    }
}
