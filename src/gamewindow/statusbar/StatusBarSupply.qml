import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Hit points, mana or the mana shield, as the status bar and the panel in the sidebar read them.
QtObject {
    property string name
    /// Of a VelmoBar.
    property string kind
    property url symbol
    property int current
    property int maximum
    property real filled: maximum > 0 ? current / maximum : 0

    readonly property string text: [current, maximum].map(n => TextHelper.formatNumberWithThousandSeparators(n)).join(" / ")
}
