import QtQuick 2.15
import QtQuick.Templates 2.15 as T

/// Tabs in a row. They stand on the upper edge of a page, which is a VelmoPanel with the texture "background-light":
///
///     VelmoTabBar {
///         id: tabs
///         VelmoTab { text: "Offers" }
///         VelmoTab { text: "History" }
///     }
///     VelmoPage { anchors.top: tabs.bottom }
T.TabBar {
    id: bar

    function choose(step) {
        let index = currentIndex;
        do
            index = (index + step + count) % count;
        while (!itemAt(index).enabled || !itemAt(index).visible);
        itemAt(index).checked = true;
        itemAt(index).forceActiveFocus(Qt.TabFocusReason);
    }

    implicitWidth: contentWidth
    implicitHeight: VelmoStyle.tabHeight
    contentHeight: VelmoStyle.tabHeight
    spacing: -1
    z: 1

    Keys.onLeftPressed: choose(-1)
    Keys.onRightPressed: choose(1)

    contentItem: ListView {
        model: bar.contentModel
        currentIndex: bar.currentIndex
        spacing: bar.spacing
        orientation: ListView.Horizontal
        interactive: false
        keyNavigationEnabled: false
    }
}
