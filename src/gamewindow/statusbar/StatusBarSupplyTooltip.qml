import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Names a supply and its numbers, and points to the menu.
VelmoTooltip {
    property StatusBarSupply supply

    heading: supply.name + " " + supply.text
    text: qsTrId("right_click_for_more_options_tooltip")
}
