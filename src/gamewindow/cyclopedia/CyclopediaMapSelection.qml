import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What the player has chosen on the encyclopedia's map: an area, a sub-area or a passage.
Item {
    id: panel

    property QtObject controller
    /// May be null while the panel is hidden.
    property QtObject selected

    component Share: ColumnLayout {
        id: share

        property string label
        property string value
        property real filled
        property string tooltipText

        Layout.fillWidth: true
        spacing: 0

        VelmoValueRow {
            Layout.fillWidth: true
            label: share.label
            value: share.value
            progress: share.filled
            progressColor: share.filled >= 1 ? VelmoStyle.positive : VelmoStyle.bronzeLight
            tooltipText: share.tooltipText
            useRichTooltip: true
        }
    }

    Loader {
        anchors.fill: parent
        sourceComponent: panel.selected === null ? null
            : panel.selected.selectionType === VelmoEnums.SelectionTypeArea ? area
            : panel.selected.selectionType === VelmoEnums.SelectionTypeSubArea ? subArea : passage
    }

    Component {
        id: area

        ColumnLayout {
            readonly property int areaId: panel.selected.areaID

            onAreaIdChanged: gold.clear()

            VelmoLine {
                objectName: "areaName"
                Layout.fillWidth: true
                styleType: "Title"
                text: panel.selected.areaName
            }

            Share {
                label: panel.selected.percentExplored >= 1 ? qsTrId("cyclopedia_map_subarea_complete_caption")
                                                           : qsTrId("cyclopedia_map_area_progress_caption")
                value: Math.round(panel.selected.percentExplored * 100) + "%"
                filled: Math.min(1, panel.selected.percentExplored)
            }

            ColumnLayout {
                visible: !panel.selected.rejectDonations

                VelmoSeparator { Layout.fillWidth: true }

                VelmoParagraph {
                    color: VelmoStyle.sand
                    text: qsTrId("area_donation_text")
                }

                Share {
                    objectName: "donations"
                    label: qsTrId("area_donation_given")
                    value: panel.selected.areaDonationString + " / " + panel.selected.areaDonationThreshold
                    filled: panel.selected.percentUnlockedImprovedRespawn
                    tooltipText: qsTrId("donation_progress_tooltip") + " " + panel.selected.areaDonationsTooltip
                }

                RowLayout {
                    Keys.onReturnPressed: if (donate.enabled) donate.press()
                    Keys.onEnterPressed: if (donate.enabled) donate.press()

                    VelmoTextField {
                        id: gold

                        readonly property int amount: Number(text)

                        objectName: "donation"
                        Layout.fillWidth: true
                        horizontalAlignment: Text.AlignRight
                        selectedOnEntering: true
                        placeholderText: qsTrId("donation_textbox_text")
                        validator: RegExpValidator { regExp: /[0-9]{0,9}/ }
                    }

                    VelmoButton {
                        id: donate

                        objectName: "donate"
                        enabled: gold.amount > 0 && gold.amount <= panel.controller.totalGoldBalance
                        text: qsTrId("donation_button_text")
                        onClicked: panel.controller.donateMoneyForArea(panel.selected.areaID, gold.amount)
                    }
                }
            }

            Item { Layout.fillHeight: true }
        }
    }

    Component {
        id: subArea

        ColumnLayout {
            readonly property bool isComplete: panel.selected.viewpointsCount > 0
                                               && panel.selected.viewpointsFound === panel.selected.viewpointsCount
            readonly property bool isExplored: panel.selected.viewpointsCount > 0

            VelmoLine {
                objectName: "subAreaName"
                Layout.fillWidth: true
                styleType: "Title"
                text: panel.selected.subAreaName
            }

            Share {
                objectName: "viewpoints"
                visible: parent.isExplored
                label: parent.isComplete ? qsTrId("cyclopedia_map_subarea_complete_caption")
                                         : qsTrId("cyclopedia_map_subarea_progress_caption")
                value: panel.selected.viewpointsFound + " / " + panel.selected.viewpointsCount
                filled: parent.isExplored ? panel.selected.viewpointsFound / panel.selected.viewpointsCount : 0
            }

            VelmoButton {
                objectName: "startExploring"
                Layout.fillWidth: true
                visible: panel.selected.unlockable && !parent.isComplete
                imageSource: parent.isExplored ? "qrc:/images/icon-refresh.png" : ""
                text: parent.isExplored ? qsTrId("cyclopedia_map_reset_points_of_interest")
                                        : qsTrId("cyclopedia_map_start_exploring_button")
                onClicked: panel.controller.startExploring(panel.selected.subAreaID)
            }

            CyclopediaMapCreatures {
                controller: panel.controller
                Layout.fillWidth: true
                Layout.fillHeight: true
                places: [panel.selected.creatureOccurrences]
            }
        }
    }

    Component {
        id: passage

        CyclopediaMapCreatures {
            controller: panel.controller
            places: panel.selected.reachableCreatureOccurrences
            namesPlaces: true
        }
    }
}
