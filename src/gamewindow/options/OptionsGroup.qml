import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Options that belong together, line by line, and what else their group has.
VelmoPanelWithCaption {
    id: panel

    property QtObject controller
    property var group
    /// Hides what the search has not found.
    property bool searches: false
    readonly property int columnWidth: group.columns > 1 ? 200 : 0

    caption: group.caption

    Column {
        id: column

        Repeater {
            model: panel.group.lines

            Row {
                id: line

                readonly property var entries: modelData

                spacing: panel.columnWidth > 0 ? 0 : 2 * VelmoStyle.marginWide

                Repeater {
                    model: line.entries

                    OptionsEntry {
                        readonly property bool isShown: !panel.searches || entry.isFound

                        anchors.verticalCenter: parent.verticalCenter
                        // Of a change of its visibility alone the line wouldn't hear while the group is hidden.
                        width: !isShown ? 0
                             : panel.columnWidth > 0 && line.entries.length > 1 ? panel.columnWidth
                             : fillsLine ? column.width - x : implicitWidth
                        entry: modelData
                        namesGroup: panel.searches
                        visible: isShown
                    }
                }
            }
        }

        Column {
            width: parent.width
            spacing: VelmoStyle.marginNormal

            Repeater {
                model: panel.group.documents

                Loader {
                    width: column.width
                    active: !panel.searches || panel.controller.foundDocuments.includes(modelData)
                    visible: active
                    Component.onCompleted: setSource("qrc:/qml/" + modelData, { controller: panel.controller })
                }
            }
        }
    }
}
