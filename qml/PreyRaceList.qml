import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Every race, with a search. The sign marks those that are hunted for another reason as well.
Item {
    id: chooser

    property QtObject races
    property string markRole
    property url markSource
    property string buttonText
    /// Stands between the list and the button.
    property alias options: optionHolder.data
    readonly property alias currentIndex: list.currentIndex

    signal filterRequested(string text)
    signal chosen(int raceId)

    VelmoSearchField {
        id: search

        objectName: "raceSearch"
        width: parent.width
        onSearchRequested: chooser.filterRequested(text)
        Keys.onDownPressed: {
            list.forceActiveFocus(Qt.TabFocusReason);
            list.select(Math.max(0, list.currentIndex));
        }
    }

    VelmoListView {
        id: list

        objectName: "raceList"
        anchors.top: search.bottom
        anchors.topMargin: VelmoStyle.marginNormal
        anchors.bottom: optionHolder.top
        anchors.bottomMargin: VelmoStyle.marginNormal
        width: parent.width
        searchRole: "name"
        model: chooser.races
        onActivated: choose.press()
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

    Column {
        id: optionHolder

        anchors.bottom: choose.top
        anchors.bottomMargin: height > 0 ? VelmoStyle.marginNormal : 0
        width: parent.width
    }

    VelmoText {
        anchors.bottom: parent.bottom
        width: parent.width - choose.width - VelmoStyle.marginNormal
        height: VelmoStyle.controlHeight
        verticalAlignment: Text.AlignVCenter
        elide: Text.ElideRight
        text: list.currentItem !== null ? list.currentItem.text : ""
    }

    VelmoButton {
        id: choose

        objectName: "chooseRace"
        anchors.right: parent.right
        anchors.bottom: parent.bottom
        enabled: list.currentIndex >= 0 && list.currentIndex < list.count
        text: chooser.buttonText
        onClicked: chooser.chosen(list.entryAt(list.currentIndex).id)
    }
}
