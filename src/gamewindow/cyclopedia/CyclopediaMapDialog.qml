import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The encyclopedia's map, beside it where one is, what the map shows and what is chosen on it.
Item {
    id: page

    property QtObject controller
    readonly property QtObject map: view.map

    readonly property var selectionCaptions: ({
        [VelmoEnums.SelectionTypeArea]: qsTrId("cyclopedia_map_area"),
        [VelmoEnums.SelectionTypeSubArea]: qsTrId("cyclopedia_map_subarea"),
        [VelmoEnums.SelectionTypePassage]: qsTrId("cyclopedia_map_passage")
    })

    RowLayout {
        anchors.fill: parent
        spacing: 12

        CyclopediaMapView {
            id: view

            Layout.fillWidth: true
            Layout.fillHeight: true
            focus: true
            controller: page.controller
        }

        ColumnLayout {
            Layout.preferredWidth: 220
            Layout.maximumWidth: 220
            spacing: VelmoStyle.marginNormal

            VelmoFoldingPanel {
                objectName: "navigationPanel"
                caption: page.controller.currentPlayerAreaName === ""
                         ? qsTrId("cyclopedia_map_navigation_panel_caption")
                         : qsTrId("player_area_headline_text").arg(page.controller.currentPlayerAreaName)
                unfolded: page.controller.showNavigationPanel
                onFoldRequested: page.controller.showNavigationPanel = !unfolded

                Item {
                    implicitHeight: floors.height

                    VelmoMinimapRose {
                        id: rose

                        objectName: "mapRose"
                        y: Math.floor((parent.height - height) / 2)
                        timeOfDay: page.controller.timeOfDayNormalized
                        onMouseButtonClicked: offsetX === 0 && offsetY === 0 ? page.controller.centerToPlayer()
                                                                             : view.scroll(offsetX, offsetY)
                    }

                    VelmoButton {
                        objectName: "centerToPlayer"
                        x: 60
                        y: 8
                        width: floors.x - x - VelmoStyle.marginWide
                        text: qsTrId("cyclopedia_map_center_to_player")
                        imageSource: "qrc:/images/icon-map-center.png"
                        onClicked: page.controller.centerToPlayer()
                    }

                    VelmoButton {
                        id: zoomOut

                        objectName: "zoomOut"
                        x: 60
                        y: 36
                        width: Math.floor((floors.x - x - VelmoStyle.marginWide - VelmoStyle.marginNormal) / 2)
                        enabled: view.canZoomOut
                        imageSource: "qrc:/images/automap-button-zoomout-up.png"
                        tooltipText: qsTrId("cyclopedia_map_zoom_out_tooltip")
                        onClicked: view.zoomAtMiddle(-1)
                    }

                    VelmoButton {
                        objectName: "zoomIn"
                        x: zoomOut.x + zoomOut.width + VelmoStyle.marginNormal
                        y: 36
                        width: zoomOut.width
                        enabled: view.canZoomIn
                        imageSource: "qrc:/images/automap-button-zoomin-up.png"
                        tooltipText: qsTrId("cyclopedia_map_zoom_in_tooltip")
                        onClicked: view.zoomAtMiddle(1)
                    }

                    VelmoMapLayersSlider {
                        id: floors

                        objectName: "mapFloors"
                        x: parent.width - width
                        currentLayer: page.map.camera.topLeftSubfieldCoordinate.z
                        onLayerChosen: page.map.camera.changeLayerWithIsometricProjection(floor)
                    }
                }
            }

            VelmoFoldingPanel {
                objectName: "displayPanel"
                caption: qsTrId("cyclopedia_map_information_panel_display_caption")
                unfolded: page.controller.showMapMarkerPanel
                onFoldRequested: page.controller.showMapMarkerPanel = !unfolded

                CyclopediaMapDisplay { map: page.map }
            }

            VelmoFoldingPanel {
                objectName: "selectionPanel"
                Layout.fillHeight: unfolded
                visible: page.controller.selectedItem !== null
                caption: visible ? page.selectionCaptions[page.controller.selectedItem.selectionType] : ""
                unfolded: page.controller.showAreaAndSubAreaInfoPanel
                onFoldRequested: page.controller.showAreaAndSubAreaInfoPanel = !unfolded

                CyclopediaMapSelection {
                    controller: page.controller
                    selected: page.controller.selectedItem
                }
            }

            Item {
                Layout.fillHeight: true
            }
        }
    }
}
