import QtQuick 2.15
import "qrc:/qmlcomponents"

/// All races that can be chosen, with a search. The sign marks those that are hunted for another reason as well.
PreyChoice {
    id: chooser

    property QtObject races
    property string markRole
    property url markSource

    signal filterRequested(string text)

    /// For other races.
    function clear() {
        list.currentIndex = -1;
        search.clear();
        search.giveUp();
    }

    // The words of the last time are gone from the field.
    Component.onCompleted: filterRequested("")

    area: list
    chosenName: list.currentItem !== null ? list.currentItem.text : ""

    VelmoSearchField {
        id: search

        objectName: "raceSearch"
        width: parent.width
        onSearchRequested: {
            list.currentIndex = -1;
            chooser.filterRequested(text);
        }
        Keys.onDownPressed: {
            list.forceActiveFocus(Qt.TabFocusReason);
            list.select(Math.max(0, list.currentIndex));
        }
    }

    VelmoListView {
        id: list

        objectName: "raceList"
        anchors.fill: parent
        anchors.topMargin: search.height + VelmoStyle.marginNormal
        searchRole: "name"
        model: chooser.races
        subject: search.text
        onSelected: search.giveUp()
        delegate: VelmoListRow {
            text: model.name

            Image {
                x: parent.width - width - VelmoStyle.marginNormal
                y: Math.floor((parent.height - height) / 2)
                visible: model[chooser.markRole]
                source: chooser.markSource
                smooth: false
            }
        }
    }
}
