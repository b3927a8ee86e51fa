import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// The tooltip of the item that it stands in. Costs next to nothing while there is no text.
Loader {
    id: loader

    property string text
    /// A bold first line, mostly the name of the thing.
    property string heading
    /// A VelmoText, or a list of them: those that don't fit their places are shown here in full, above the text, unless
    /// that names them already.
    property var elided: null
    property bool useRichText: false

    readonly property string cutText: elided === null ? "" : cutLines().join("\n")

    signal beforeTooltipShow()

    /// Of a text with shorter forms, the first one is whole.
    function cutLines() {
        const told = text === "" ? "" : heading + "\n" + text;
        return [].concat(elided).filter(line => line && line.truncated).map(line => line.text.split("\u009c")[0])
                                .filter(line => !told.includes(line));
    }

    anchors.fill: parent
    active: text !== "" || cutText !== ""
    sourceComponent: Tooltip {
        text: loader.text || loader.cutText
        heading: loader.text !== "" ? [loader.heading, loader.cutText].filter(line => line !== "").join("\n")
               : loader.heading === loader.cutText ? "" : loader.heading
        maxWidth: VelmoStyle.tooltipRestrictedWidth
        useRichText: loader.useRichText
        onBeforeTooltipShow: loader.beforeTooltipShow()
    }
}
