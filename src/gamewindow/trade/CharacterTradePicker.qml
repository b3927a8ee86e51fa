import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// A list with a search field, from which one row after the other is added to an auction: by the button, a double
/// click or Return.
ColumnLayout {
    id: picker

    property string caption
    property QtObject model
    property bool mayAdd: true
    property alias delegate: list.delegate
    property alias list: list

    signal added()

    function add() {
        if (!addButton.enabled)
            return;
        const row = list.currentIndex;
        added();
        list.stayAt(row);
    }

    spacing: VelmoStyle.marginNormal
    Component.onCompleted: {
        model.filterString = "";
        search.forceActiveFocus();
    }

    RowLayout {
        spacing: VelmoStyle.marginNormal

        VelmoText {
            Layout.fillWidth: true
            styleType: "Section"
            text: picker.caption
        }

        VelmoSearchField {
            id: search

            Layout.preferredWidth: 180
            Keys.onDownPressed: list.forceActiveFocus()
            onSearchRequested: {
                picker.model.filterString = text;
                list.select(0);
            }
        }

        VelmoButton {
            id: addButton

            objectName: "add"
            countsQuickClicks: true
            enabled: picker.mayAdd && list.currentItem !== null
            text: qsTrId("charactertrade_add")
            onClicked: picker.add()
        }
    }

    VelmoListView {
        id: list

        Layout.fillWidth: true
        Layout.fillHeight: true
        model: picker.model
        currentIndex: 0
        emptyText: qsTrId("charactertrade_nothing_to_choose")
        onSelected: search.giveUp()
        onActivated: picker.add()
        Keys.onReturnPressed: picker.add()
        Keys.onEnterPressed: picker.add()
    }
}
