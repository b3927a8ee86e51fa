import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// The tooltip of the item that it stands in. Costs next to nothing while there is no text.
Loader {
    id: loader

    property string text
    /// A bold first line that names the thing.
    property string heading
    /// A VelmoText that is shown here in full when it doesn't fit its place, unless there is a text.
    property Item elided: null
    property int maxWidth: VelmoStyle.tooltipRestrictedWidth
    property bool useRichText: false

    readonly property string shownText: text === "" && elided !== null && elided.truncated ? elided.text : text

    signal beforeTooltipShow()

    anchors.fill: parent
    active: shownText !== ""
    sourceComponent: Tooltip {
        text: loader.shownText
        heading: loader.heading
        maxWidth: loader.maxWidth
        useRichText: loader.useRichText
        onBeforeTooltipShow: loader.beforeTooltipShow()
    }
}
