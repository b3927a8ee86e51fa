import QtQuick 2.15
import QtQuick.Templates 2.15 as T

/// Tabs in a row. They stand on the upper edge of their pages; where they don't fit, arrows lead to the others:
///
///     VelmoTabBar {
///         id: tabs
///         VelmoTab { text: "Offers" }
///         VelmoTab { text: "History" }
///     }
///     VelmoTabPages { anchors.top: tabs.bottom; currentIndex: tabs.currentIndex }
///
/// Where a controller changes the tabs, the bar follows it and asks it for the tab that the player has chosen:
///
///     VelmoTabBar { shownTab: controller.page; onTabRequested: controller.turnTo(index) }
T.TabBar {
    id: bar

    /// -1 for none.
    property int shownTab: 0
    readonly property bool overflows: contentWidth > width
    readonly property int arrowWidth: overflows ? 16 : 0

    signal tabRequested(int index)

    component Arrow: VelmoButton {
        /// -1 or 1.
        property int direction
        readonly property var tabsBeyond: bar.overflows ? bar.tabsBeyond(direction) : []

        y: VelmoStyle.marginNarrow
        width: bar.arrowWidth - 1
        height: bar.height - y
        visible: bar.overflows
        enabled: tabsBeyond.length > 0
        autoRepeat: true
        focusPolicy: Qt.NoFocus
        onClicked: strip.positionViewAtIndex(tabsBeyond[0].T.TabBar.index, ListView.Contain)

        Rectangle {
            x: 2
            y: 2
            width: parent.width - 4
            height: 2
            color: VelmoStyle.marked
            visible: parent.tabsBeyond.some(tab => tab.hasNews)
        }
    }

    /// The tabs that are not seen whole on one side, the nearest first.
    function tabsBeyond(direction) {
        const tabs = Array.from({ length: count }, (_, index) => itemAt(index)).filter(tab => tab !== null);
        return direction < 0 ? tabs.filter(tab => tab.x < strip.contentX).reverse()
                             : tabs.filter(tab => tab.x + tab.width > strip.contentX + strip.width);
    }

    function showCurrent() {
        if (overflows)
            strip.positionViewAtIndex(currentIndex, ListView.Contain);
        else
            strip.positionViewAtBeginning();
    }

    /// What the bar does by itself, such as marking its first tab when it is made, asks for nothing.
    function requestTab(index) {
        if (index !== shownTab)
            tabRequested(index);
    }

    function choose(step) {
        let index = currentIndex;
        do
            index = (index + step + count) % count;
        while (!itemAt(index).enabled || !itemAt(index).visible);
        itemAt(index).checked = true;
        requestTab(index);
        // Last, since the new page may take the keyboard.
        itemAt(index).forceActiveFocus(Qt.TabFocusReason);
    }

    implicitWidth: contentWidth
    implicitHeight: VelmoStyle.tabHeight
    contentHeight: VelmoStyle.tabHeight
    spacing: -1
    horizontalPadding: arrowWidth
    // The active tab runs into the page.
    bottomPadding: -1
    z: 1
    currentIndex: shownTab
    onCurrentIndexChanged: Qt.callLater(showCurrent)
    onAvailableWidthChanged: Qt.callLater(showCurrent)

    Keys.onLeftPressed: choose(-1)
    Keys.onRightPressed: choose(1)

    contentItem: ListView {
        id: strip

        model: bar.contentModel
        currentIndex: bar.currentIndex
        spacing: bar.spacing
        orientation: ListView.Horizontal
        interactive: false
        keyNavigationEnabled: false
        highlightFollowsCurrentItem: false
        clip: bar.overflows
        // All tabs have their places, also those that are not seen.
        cacheBuffer: Math.max(0, bar.contentWidth)
    }

    background: Item {
        Arrow {
            objectName: "earlierTabs"
            direction: -1
            imageSource: "qrc:/images/ui/arrow-left.png"
        }

        Arrow {
            objectName: "laterTabs"
            x: bar.width - width
            direction: 1
            imageSource: "qrc:/images/ui/arrow-right.png"
        }
    }
}
