import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// The root of every widget document of the sidebars: a header with sign, caption and buttons, content that the
/// player can make higher or fold away. What stands in it lies in the content, whose size `parent` tells.
///
/// The controller reads and writes the heights. Those with "Content" in their names are without header and foot.
SidebarPart {
    id: widget

    property QtObject widgetController
    property string caption
    property url iconSource
    /// Shown in the place of the icon, such as the picture of a container.
    property alias iconItem: icon.data
    /// Buttons of the widget itself, the menu's last.
    property alias headerButtons: customButtons.data
    property bool levelUpButtonVisible: false
    property bool showsFocus: activeFocus
    /// What the lens help tells of the widget, below the caption unless it has one of its own.
    property string help
    property string helpCaption: caption
    default property alias content: area.data

    property int minContentHeight: 38
    property int maxContentHeight: 100000
    /// A shrinking maxContentHeight waits for the next resize by the player.
    property bool maxHeightIsLazilyEnforced: false
    property int initialContentHeight: minContentHeight
    property bool maximized: true
    /// What the content wants when it isn't folded. The pane may show less of it.
    property int maximizedContentHeight: minContentHeight

    readonly property int foldedHeight: VelmoStyle.widgetHeaderHeight + 1
    readonly property int borderHeight: VelmoStyle.widgetHeaderHeight + VelmoStyle.widgetFootHeight
    readonly property int minHeight: minContentHeight + borderHeight
    readonly property int initialHeight: clampedHeight(initialContentHeight) + borderHeight

    signal manuallyResizing()

    function clampedHeight(contentHeight) {
        return Math.max(minContentHeight, Math.min(maxContentHeight, contentHeight));
    }

    /// A folded widget stays under the mouse, for whoever clicks again.
    function toggleMaximized() {
        if (parent instanceof SidebarPane)
            parent.keeper = maximized ? widget : null;
        maximized = !maximized;
    }

    function applyInitialContentHeight() {
        maximizedContentHeight = clampedHeight(initialContentHeight);
    }

    /// Wants no more than the pane gives it.
    function acceptHeight() {
        if (height >= wantedHeight)
            return;
        maximizedContentHeight = height - borderHeight;
        manuallyResizing();
    }

    dragKey: VelmoStyle.dragKeySidebarWidget
    handleHeight: VelmoStyle.widgetHeaderHeight
    carriedIn: widgetController !== null ? widgetController.gameWindowQuickItem : null
    wantedHeight: maximized ? maximizedContentHeight + borderHeight : foldedHeight
    leastHeight: maximized ? minHeight : foldedHeight
    Component.onCompleted: applyInitialContentHeight()
    onHandleDoubleClicked: toggleMaximized()
    onDraggedChanged: widgetController.onSetDragActive(dragged)
    onMinContentHeightChanged: maximizedContentHeight = Math.max(minContentHeight, maximizedContentHeight)
    onMaxContentHeightChanged: {
        if (!maxHeightIsLazilyEnforced)
            maximizedContentHeight = clampedHeight(maximizedContentHeight);
    }

    VelmoPanel {
        y: VelmoStyle.widgetHeaderHeight - 1
        width: widget.width
        height: widget.height - y
        visible: widget.maximized

        Item {
            id: area

            anchors.fill: parent
            anchors.margins: VelmoStyle.marginNarrow
            anchors.topMargin: 1
            enabled: widget.maximized

            Lenshelp {
                anchors.fill: parent
                caption: widget.helpCaption
                content: widget.help
            }
        }
    }

    Rectangle {
        id: header

        width: widget.width
        height: VelmoStyle.widgetHeaderHeight + (widget.maximized ? 0 : 1)
        color: VelmoStyle.ink

        VelmoStrap {
            x: 1
            y: 1
            width: parent.width - 2
            name: widget.showsFocus ? "strap-active" : "strap"
        }

        Item {
            id: icon

            x: 4
            y: 3
            width: 12
            height: 12

            Image {
                anchors.centerIn: parent
                source: widget.iconSource
                smooth: false
            }
        }

        VelmoLine {
            x: 20
            y: 1
            width: buttons.x - x - 2
            height: 14
            verticalAlignment: Text.AlignVCenter
            style: Text.Raised
            styleColor: VelmoStyle.captionShadow
            text: widget.caption
        }

        Row {
            id: buttons

            x: parent.width - width - 3
            y: 2
            spacing: 1

            Row {
                id: customButtons

                spacing: 1
            }

            VelmoHeaderButton {
                objectName: "levelUp"
                sign: "up"
                tooltipText: qsTrId("sidebarwidget_up_tooltip")
                visible: widget.levelUpButtonVisible
                onClicked: widget.widgetController.onLevelUpClicked()
            }

            VelmoHeaderButton {
                objectName: "fold"
                sign: widget.maximized ? "minimize" : "maximize"
                tooltipText: widget.maximized ? qsTrId("sidebarwidget_minimize_tooltip")
                                              : qsTrId("sidebarwidget_maximize_tooltip")
                onClicked: widget.toggleMaximized()
            }

            VelmoHeaderButton {
                objectName: "close"
                sign: "close"
                tooltipText: qsTrId("sidebarwidget_close_tooltip")
                onClicked: widget.widgetController.onCloseClicked()
            }
        }
    }

    MouseArea {
        id: foot

        property real pressedAt
        property int heightBefore
        // A widget that shows less than it could grows from what is seen.
        readonly property int shownContentHeight: widget.height - widget.borderHeight

        anchors.bottom: parent.bottom
        width: parent.width
        height: 4
        hoverEnabled: true
        visible: widget.maximized && widget.minContentHeight < widget.maxContentHeight
        onPressed: {
            pressedAt = mouse.y;
            heightBefore = widget.height;
        }
        onReleased: {
            if (widget.height > heightBefore && widget.parent instanceof SidebarPane)
                widget.parent.acceptHeights();
        }
        onPositionChanged: {
            if (!pressed)
                return;
            const wanted = widget.clampedHeight(shownContentHeight + Math.round(mouse.y - pressedAt));
            if (wanted !== widget.maximizedContentHeight) {
                if (widget.parent instanceof SidebarPane)
                    widget.parent.keeper = widget;
                widget.maximizedContentHeight = wanted;
                widget.manuallyResizing();
            }
        }
        onContainsMouseChanged: widget.widgetController.setCursorToResizeVertical(containsMouse || pressed)
        onPressedChanged: widget.widgetController.setCursorToResizeVertical(containsMouse || pressed)
    }
}
