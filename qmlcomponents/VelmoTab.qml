import QtQuick 2.15
import QtQuick.Templates 2.15 as T

/// A tab of a VelmoTabBar or of the chat.
T.TabButton {
    id: tab

    property url imageSource
    property string tooltipText
    /// Something unread is on the page. Fresh news stand out for a second.
    property bool hasNews: false
    /// A model that knows when news came says it by itself.
    property bool hasFreshNews: fresh.running
    readonly property color newsColor: hasFreshNews ? VelmoStyle.focus : VelmoStyle.marked
    property bool lit: hovered
    property bool showsFocus: activeFocus

    onClicked: {
        if (T.TabBar.tabBar)
            T.TabBar.tabBar.requestTab(T.TabBar.index);
    }
    onHasNewsChanged: fresh.running = hasNews

    Timer {
        id: fresh

        interval: 1000
    }

    // Given, so that the bar doesn't stretch the tabs to its own width.
    width: implicitWidth
    implicitWidth: Math.max(VelmoStyle.tabMinWidth, content.width + 21)
    implicitHeight: VelmoStyle.tabHeight
    // The active one runs into the page below.
    bottomInset: checked ? -1 : 0
    z: checked ? 1 : 0
    // The bar is one stop of the Tab key; the arrow keys lead to its other tabs.
    focusPolicy: checked || activeFocus ? Qt.TabFocus : Qt.NoFocus
    hoverEnabled: true

    background: VelmoFrame {
        name: tab.checked ? "tab-active" : tab.lit ? "tab-hover" : "tab"
        ring: 3
    }

    Row {
        id: content

        x: Math.floor((tab.width - width) / 2)
        y: 1
        height: tab.height
        spacing: 5

        Image {
            id: sign

            readonly property string up: tab.imageSource

            anchors.verticalCenter: parent.verticalCenter
            source: tab.checked || tab.lit ? up.replace("qrc:", "image://lit") : up
            visible: up !== ""
            smooth: false
        }

        VelmoText {
            height: parent.height
            verticalAlignment: Text.AlignVCenter
            color: tab.checked ? VelmoStyle.bronzeLight
                 : tab.hasNews ? tab.newsColor
                 : tab.lit ? VelmoStyle.strong : VelmoStyle.sand
            text: tab.text
        }
    }

    Rectangle {
        x: 2
        y: 2
        width: tab.width - 4
        height: 2
        color: tab.newsColor
        visible: tab.hasNews && !tab.checked
    }

    VelmoFocusRing {
        anchors.margins: 2
        square: true
        visible: tab.showsFocus
    }

    VelmoTooltip { text: tab.tooltipText }
}
