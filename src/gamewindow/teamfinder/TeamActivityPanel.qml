import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// What a team can set out for, with a search above.
VelmoPanelWithCaption {
    id: panel

    property QtObject list
    readonly property alias current: activities.currentItem
    readonly property alias currentIndex: activities.currentIndex

    caption: qsTrId("teamfinder_activity")

    ColumnLayout {
        VelmoSearchField {
            objectName: "activitySearch"
            Layout.fillWidth: true
            text: panel.list.nameFilter
            onSearchRequested: panel.list.nameFilter = text
        }

        TeamActivityTypes { list: panel.list }

        VelmoListView {
            id: activities

            objectName: "activities"
            Layout.fillWidth: true
            Layout.fillHeight: true
            model: panel.list
            subject: [panel.list.nameFilter, panel.list.showBosses, panel.list.showHunts, panel.list.showQuests,
                      panel.list.showOther].join()
            delegate: VelmoListRow {
                VelmoText {
                    x: VelmoStyle.marginNormal
                    anchors.verticalCenter: parent.verticalCenter
                    styleType: "Label"
                    text: typeName
                }

                VelmoLine {
                    x: 50
                    width: parent.width - x - aliasText.width - 2 * VelmoStyle.marginNormal
                    anchors.verticalCenter: parent.verticalCenter
                    styleType: "Normal"
                    text: name
                }

                VelmoLine {
                    id: aliasText

                    x: parent.width - width - VelmoStyle.marginNormal
                    width: Math.min(implicitWidth, Math.floor(0.4 * parent.width))
                    anchors.verticalCenter: parent.verticalCenter
                    styleType: selected ? "Normal" : "Hint"
                    text: alias
                }
            }
        }
    }
}
