import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// Hit points, mana or the mana shield, as the parts of the status bar read them.
QtObject {
    property string name
    /// Of a VelmoBar.
    property string kind
    property url symbol
    property int current
    property int maximum
    property real filled

    readonly property string text: [current, maximum].map(n => TextHelper.formatNumberWithThousandSeparators(n)).join(" / ")
    readonly property string tooltip: name + " " + text + "\n" + qsTrId("right_click_for_more_options_tooltip")
}
