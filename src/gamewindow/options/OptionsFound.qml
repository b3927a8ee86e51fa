import QtQuick 2.15
import "qrc:/qmlcomponents"

/// What the search has found, page by page. All options stand here, and the others are hidden: so a letter more costs
/// little.
VelmoScrollView {
    id: view

    required property QtObject controller

    objectName: "optionsFound"
    frame: ""
    barWhenNeeded: true

    Connections {
        target: view.controller

        function onSearched() {
            view.flickable.contentY = 0;
        }
    }

    Column {
        width: view.contentWidth
        spacing: VelmoStyle.marginWide

        Repeater {
            model: view.controller.searchedGroups

            OptionsGroup {
                width: view.contentWidth
                visible: view.controller.findings[index] > 0
                controller: view.controller
                group: modelData
                searches: true
            }
        }
    }
}
