import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Dyes the four parts of an outfit or of its mount: it writes into the two colour objects.
Item {
    id: dyes

    property alias colors: grid.colors
    property OutfitColor outfitColors
    property OutfitColor mountColors
    property bool canDyeOutfit
    property bool canDyeMount
    property bool offersMount: true

    property bool prefersMount: false
    readonly property bool dyesMount: offersMount && canDyeMount && (prefersMount || !canDyeOutfit)
    readonly property OutfitColor target: dyesMount ? mountColors : outfitColors
    readonly property string part: ["headColorIndex", "torsoColorIndex", "legsColorIndex",
                                    "detailColorIndex"][Math.max(0, tabs.currentIndex)]

    implicitHeight: tabs.height + grid.height + 2 * VelmoStyle.marginWide

    VelmoTabBar {
        id: tabs

        enabled: grid.enabled

        VelmoTab { text: qsTrId("outfit_color_head_tab_caption") }
        VelmoTab { text: qsTrId("outfit_color_primary_tab_caption") }
        VelmoTab { text: qsTrId("outfit_color_secondary_tab_caption") }
        VelmoTab { text: qsTrId("outfit_color_detail_tab_caption") }
    }

    Row {
        anchors.right: parent.right
        spacing: VelmoStyle.marginWide
        visible: dyes.offersMount

        VelmoText {
            anchors.verticalCenter: parent.verticalCenter
            styleType: "Label"
            text: qsTrId("customize_character_colorize_mode_caption")
        }

        VelmoRadioButton {
            objectName: "dyeOutfit"
            text: qsTrId("customize_character_colorize_mode_outfit")
            enabled: dyes.canDyeOutfit
            checked: !dyes.dyesMount
            onClicked: dyes.prefersMount = false
        }

        VelmoRadioButton {
            objectName: "dyeMount"
            text: qsTrId("customize_character_colorize_mode_mount")
            enabled: dyes.canDyeMount
            checked: dyes.dyesMount
            onClicked: dyes.prefersMount = true
        }
    }

    VelmoPage {
        anchors.fill: parent
        anchors.topMargin: tabs.height
    }

    VelmoColorGrid {
        id: grid

        objectName: "palette"
        x: Math.floor((dyes.width - width) / 2)
        y: tabs.height + VelmoStyle.marginWide
        enabled: dyes.dyesMount || dyes.canDyeOutfit
        currentIndex: dyes.target[dyes.part]
        onSelected: dyes.target[dyes.part] = index
    }
}
