import QtQuick 2.15

/// The place for the content of a dialog, a group, a panel or a well. It wants to be as large as its first item, in
/// whole pixels, and gives that item the size that it gets itself; a text gets only the width.
///
/// No bindings do that: texts and layouts arrange themselves when they are asked for a size or given one, which would
/// look like a loop.
Item {
    id: area

    readonly property Item content: children.length > 0 ? children[0] : null

    function measure() {
        if (content === null)
            return;
        implicitWidth = Math.ceil(content.implicitWidth);
        implicitHeight = Math.ceil(content.implicitHeight);
        giveHeight();
    }

    function giveWidth() {
        if (content !== null)
            content.width = width;
    }

    function giveHeight() {
        if (content !== null && !(content instanceof Text))
            content.height = height === implicitHeight ? undefined : height;
    }

    Component.onCompleted: {
        giveWidth();
        measure();
    }
    onWidthChanged: giveWidth()
    onHeightChanged: giveHeight()

    Connections {
        target: area.content

        function onImplicitWidthChanged() {
            area.measure();
        }

        function onImplicitHeightChanged() {
            area.measure();
        }
    }
}
