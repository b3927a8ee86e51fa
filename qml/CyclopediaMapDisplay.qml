import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What the encyclopedia's map shows.
ColumnLayout {
    id: display

    property QtObject map
    readonly property var shownMarkers: map.minimapMarkersFilter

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
            checked: display.map.userSelectedTileType === MinimapRenderer.Satellite
            onClicked: display.map.userSelectedTileType = MinimapRenderer.Satellite
        }

        VelmoRadioButton {
            objectName: "showMap"
            text: qsTrId("cyclopedia_map_information_panel_map_view")
            checked: display.map.userSelectedTileType === MinimapRenderer.Minimap
            onClicked: display.map.userSelectedTileType = MinimapRenderer.Minimap
        }
    }

    Grid {
        columns: 10

        Repeater {
            model: 20

            VelmoButton {
                objectName: "marker" + index
                width: 20
                height: 20
                useButtonShouldBeChecked: true
                buttonShouldBeChecked: display.shownMarkers ? display.shownMarkers[index] : false
                imageSource: "image://minimap-markers/" + index
                onClicked: {
                    const shown = Array.from(display.shownMarkers);
                    shown[index] = !shown[index];
                    display.map.minimapMarkersFilter = shown;
                }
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
            checked: display.shownMarkers.every(shown => shown)
            onClicked: display.map.minimapMarkersFilter = display.shownMarkers.map(() => checked)
        }

        Switch {
            objectName: "showPeople"
            text: qsTrId("cyclopedia_map_information_panel_show_npcs")
            sign: "qrc:/images/icon-map-legend-npc.png"
            checked: display.map.showNPCMarkers
            onClicked: display.map.showNPCMarkers = checked
        }

        Switch {
            objectName: "showPassages"
            text: qsTrId("cyclopedia_map_information_panel_show_passages")
            sign: "qrc:/images/icon-map-legend-passage.png"
            checked: display.map.showPassages
            onClicked: display.map.showPassages = checked
        }

        Switch {
            objectName: "showHouses"
            text: qsTrId("cyclopedia_map_information_panel_show_houses")
            sign: "qrc:/images/icon-map-legend-house.png"
            checked: display.map.showHouses
            onClicked: display.map.showHouses = checked
        }

        Switch {
            objectName: "showUnexplored"
            text: qsTrId("cyclopedia_map_information_panel_show_unexplored")
            checked: display.map.showExploreOverlay
            onClicked: display.map.showExploreOverlay = checked
        }

        Switch {
            objectName: "showAreas"
            text: qsTrId("cyclopedia_map_information_panel_show_areas")
            checked: display.map.showAreaCaptions
            onClicked: display.map.showAreaCaptions = checked
        }
    }

    RowLayout {
        spacing: VelmoStyle.marginWide

        VelmoText {
            styleType: "Label"
            text: qsTrId("cyclopedia_map_information_panel_level_separator")
        }

        VelmoSlider {
            objectName: "levelSeparator"
            Layout.fillWidth: true
            to: 100
            stepSize: 1
            value: display.map.levelSeparator
            onMoved: display.map.levelSeparator = value
        }
    }
}
