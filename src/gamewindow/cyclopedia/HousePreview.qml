import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// A look at the chosen house: it can be dragged and zoomed, and shows one floor and those beneath it.
Item {
    id: preview

    /// A THousesInfoDialogController.
    property QtObject controller
    readonly property QtObject house: controller.housePreview
    readonly property int floor: viewport.centerSubfieldCoordinate.z

    /// The viewport doesn't tell a new size by itself.
    function resize() {
        viewport.size = Qt.size(view.width, view.height);
        viewport.viewportChanged();
    }

    function zoom(steps) {
        viewport.scaleFactor = Math.max(0.25, Math.min(2, viewport.scaleFactor * Math.pow(2, steps)));
    }

    component PreviewButton: VelmoButton {
        width: VelmoStyle.panelButtonSize
        height: VelmoStyle.panelButtonSize
        focusPolicy: Qt.NoFocus
    }

    WorldMapCameraViewport {
        id: viewport
    }

    VelmoFrame {
        width: buttons.x - VelmoStyle.marginWide
        height: parent.height
        name: "well"

        WorldMap {
            id: view

            objectName: "housePreview"
            anchors.fill: parent
            anchors.margins: 1
            clip: true
            onWidthChanged: preview.resize()
            onHeightChanged: preview.resize()
            Component.onCompleted: {
                preview.house.setHouseCameraViewport(viewport);
                preview.house.setHouseWorldMapQuickItem(view);
                preview.controller.centerHouse();
            }

            MouseArea {
                property QtObject held

                anchors.fill: parent
                preventStealing: true
                onPressed: held = viewport.convertToWorldMapSubfieldCoordinate(Qt.point(mouse.x, mouse.y))
                onPositionChanged: viewport.moveWorldMapSubfieldCoordinateToStretchedPixelCoordinate(
                                       held, Qt.point(mouse.x, mouse.y))
                onWheel: {
                    const turned = notches.take(wheel);
                    if (turned !== 0)
                        preview.zoom(Math.sign(turned));
                }

                VelmoWheelNotches {
                    id: notches
                }
            }
        }
    }

    Column {
        id: buttons

        x: preview.width - width
        spacing: VelmoStyle.marginWide

        PreviewButton {
            objectName: "previewZoomIn"
            enabled: viewport.scaleFactor < 2
            imageSource: "qrc:/images/automap-button-zoomin-up.png"
            tooltipText: qsTrId("cyclopedia_map_zoom_in_tooltip")
            onClicked: preview.zoom(1)
        }

        PreviewButton {
            objectName: "previewZoomOut"
            enabled: viewport.scaleFactor > 0.25
            imageSource: "qrc:/images/automap-button-zoomout-up.png"
            tooltipText: qsTrId("cyclopedia_map_zoom_out_tooltip")
            onClicked: preview.zoom(-1)
        }

        PreviewButton {
            objectName: "previewCenter"
            imageSource: "qrc:/images/icon-map-center.png"
            tooltipText: qsTrId("houses_center_tooltip")
            onClicked: preview.controller.centerHouse()
        }

        Item {
            width: 1
            height: 26
        }

        PreviewButton {
            objectName: "previewUp"
            enabled: preview.floor > preview.house.minimumHouseLayer
            imageSource: "qrc:/images/icon-floor-up.png"
            tooltipText: qsTrId("houses_floor_up_tooltip")
            onClicked: viewport.translateToLayer(preview.floor - 1)
        }

        PreviewButton {
            objectName: "previewDown"
            enabled: preview.floor < preview.house.maximumHouseLayer
            imageSource: "qrc:/images/icon-floor-down.png"
            tooltipText: qsTrId("houses_floor_down_tooltip")
            onClicked: viewport.translateToLayer(preview.floor + 1)
        }
    }
}
