import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// The tooltip of the item that it stands in. Costs next to nothing while there is no text.
Loader {
    property string text
    property int maxWidth: VelmoStyle.tooltipRestrictedWidth
    property bool useRichText: false

    id: loader
    anchors.fill: parent
    active: text !== ""
    sourceComponent: Tooltip {
        text: loader.text
        maxWidth: loader.maxWidth
        useRichText: loader.useRichText
    }
}
