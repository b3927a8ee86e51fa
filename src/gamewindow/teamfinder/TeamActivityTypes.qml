import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Which kinds of activities a list shows. The list has a property for each.
Row {
    id: row

    property QtObject list

    spacing: VelmoStyle.marginWide

    VelmoCheckBox {
        objectName: "showBosses"
        text: qsTrId("teamfinder_activty_boss")
        checked: row.list.showBosses
        onClicked: row.list.showBosses = checked
    }

    VelmoCheckBox {
        objectName: "showHunts"
        text: qsTrId("teamfinder_activty_hunt")
        checked: row.list.showHunts
        onClicked: row.list.showHunts = checked
    }

    VelmoCheckBox {
        objectName: "showQuests"
        text: qsTrId("teamfinder_activty_quest")
        checked: row.list.showQuests
        onClicked: row.list.showQuests = checked
    }

    VelmoCheckBox {
        objectName: "showOther"
        text: qsTrId("teamfinder_activty_other")
        checked: row.list.showOther
        onClicked: row.list.showOther = checked
    }
}
