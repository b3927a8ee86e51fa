import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Here the player chooses what the encyclopedia's map shows.
ColumnLayout {
    id: legend

    property QtObject map
    readonly property var shownMarkers: map.minimapMarkersFilter
    readonly property int groundFloor: 7

    component Switch: VelmoCheckBox {
        property url sign

        Layout.fillWidth: true

        Image {
            x: parent.width - width
            y: Math.floor((parent.height - height) / 2)
            source: parent.sign
            smooth: false
        }
    }

    spacing: VelmoStyle.marginSmall

    Row {
        spacing: VelmoStyle.marginWide

        VelmoRadioButton {
            objectName: "showLandscape"
            text: qsTrId("cyclopedia_map_information_panel_surface_view")
            checked: legend.map.userSelectedTileType === MinimapRenderer.Satellite
            onClicked: legend.map.userSelectedTileType = MinimapRenderer.Satellite
        }

        VelmoRadioButton {
            objectName: "showMap"
            text: qsTrId("cyclopedia_map_information_panel_map_view")
            checked: legend.map.userSelectedTileType === MinimapRenderer.Minimap
            onClicked: legend.map.userSelectedTileType = MinimapRenderer.Minimap
        }
    }

    Grid {
        columns: VelmoStyle.numberOfMinimapMarkersPerSelectRow

        Repeater {
            model: VelmoStyle.numberOfMinimapMarkers

            VelmoButton {
                objectName: "marker" + index
                width: VelmoStyle.panelButtonSize
                height: VelmoStyle.panelButtonSize
                useButtonShouldBeChecked: true
                buttonShouldBeChecked: legend.shownMarkers[index]
                imageSource: "image://minimap-markers/" + index
                tooltipText: qsTrId("cyclopedia_map_information_panel_map_markers_caption")
                onClicked: legend.map.minimapMarkersFilter
                    = legend.shownMarkers.map((shown, marker) => marker === index ? !shown : shown)
            }
        }
    }

    GridLayout {
        columns: 2
        rowSpacing: 0
        columnSpacing: VelmoStyle.marginWide

        Switch {
            objectName: "showAllMarkers"
            text: qsTrId("cyclopedia_map_information_panel_show_all")
            checked: legend.shownMarkers.every(shown => shown)
            onClicked: legend.map.minimapMarkersFilter = legend.shownMarkers.map(() => checked)
        }

        Switch {
            objectName: "showPeople"
            text: qsTrId("cyclopedia_map_information_panel_show_npcs")
            sign: "qrc:/images/icon-map-legend-npc.png"
            checked: legend.map.showNPCMarkers
            onClicked: legend.map.showNPCMarkers = checked
        }

        Switch {
            objectName: "showPassages"
            text: qsTrId("cyclopedia_map_information_panel_show_passages")
            sign: "qrc:/images/icon-map-legend-passage.png"
            checked: legend.map.showPassages
            onClicked: legend.map.showPassages = checked
        }

        Switch {
            objectName: "showHouses"
            text: qsTrId("cyclopedia_map_information_panel_show_houses")
            sign: "qrc:/images/icon-map-legend-house.png"
            checked: legend.map.showHouses
            onClicked: legend.map.showHouses = checked
        }

        Switch {
            objectName: "showUnexplored"
            text: qsTrId("cyclopedia_map_information_panel_show_unexplored")
            checked: legend.map.showExploreOverlay
            onClicked: legend.map.showExploreOverlay = checked
        }

        Switch {
            objectName: "showAreas"
            text: qsTrId("cyclopedia_map_information_panel_show_areas")
            checked: legend.map.showAreaCaptions
            onClicked: legend.map.showAreaCaptions = checked
        }
    }

    RowLayout {
        spacing: VelmoStyle.marginWide

        VelmoText {
            styleType: "Label"
            text: qsTrId("cyclopedia_map_information_panel_level_separator")
        }

        Item {
            Layout.fillWidth: true
            implicitHeight: separator.height

            VelmoSlider {
                id: separator

                objectName: "levelSeparator"
                width: parent.width
                // On the ground and beneath it no other floor is drawn.
                enabled: legend.map.camera.topLeftSubfieldCoordinate.z < legend.groundFloor
                to: 100
                stepSize: 1
                value: legend.map.levelSeparator
                onMoved: legend.map.levelSeparator = value
            }

            VelmoTooltip { text: qsTrId("cyclopedia_map_information_panel_level_separator_tooltip") }
        }
    }
}
