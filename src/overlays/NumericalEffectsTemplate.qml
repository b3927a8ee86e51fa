import QtQuick 2.15

/// The numbers that rise from one field: the newest at the item, older ones to its right while the row is short. At the
/// edges of the map they are pushed inwards.
Item {
    id: root

    property QtObject controller
    readonly property int maxLeftPositionOfLastElement: 48
    readonly property int maxVerticalOffset: 20
    readonly property int gapBetweenElements: 2
    /// Made when they are first needed, and kept.
    property var texts: []

    function refreshTexts() {
        let rowWidth = 0;
        for (let i = 0; i < Math.max(texts.length, controller.itemCount); ++i) {
            if (i >= controller.itemCount || rowWidth >= maxLeftPositionOfLastElement) {
                if (i < texts.length)
                    texts[i].visible = false;
                continue;
            }
            if (i === texts.length)
                texts.push(effectTextComponent.createObject(root));
            const text = texts[i];
            text.visible = true;
            text.text = controller.getTextForIndex(i);
            text.color = controller.getColorForIndex(i);
            text.place = rowWidth - Math.round(texts[0].width / 2);
            rowWidth += Math.ceil(text.width) + gapBetweenElements;
        }
    }

    function placeTexts() {
        for (let i = 0; parent !== null && i < texts.length; ++i) {
            const text = texts[i];
            const risen = Math.round(controller.getEffectPercentForIndex(i) * maxVerticalOffset);
            text.x = Math.max(-x, Math.min(text.place, Math.floor(parent.width - x - text.width)));
            text.y = Math.max(-y, Math.min(-risen, parent.height - y - text.height));
        }
    }

    Component.onCompleted: refreshTexts()
    onParentChanged: placeTexts()

    Connections {
        target: root.controller

        function onItemsChanged() {
            root.refreshTexts();
        }

        function onMoved() {
            root.placeTexts();
        }
    }

    Component {
        id: effectTextComponent

        VelmoText {
            /// In the row.
            property int place

            style: Text.Outline
        }
    }
}
