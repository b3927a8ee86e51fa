import QtQuick 2.15
import QtQuick.Layouts 1.15

/// "Page 2 of 5" between two arrows. It only asks: the page changes when the controller says so.
Item {
    id: pager

    /// From 1 in the pager's own text.
    property int page: 1
    property int pageCount: 1
    property string text: qsTrId("pager_page_of").arg(page).arg(pageCount)
    property string tooltipText
    property string previousTooltipText: qsTrId("pager_previous_tooltip")
    property string nextTooltipText: qsTrId("pager_next_tooltip")
    property bool hasPrevious: page > 1
    property bool hasNext: page < pageCount
    /// Off where something else keeps the keyboard, such as the chat in the game window.
    property bool takesKeyboard: true
    property bool hidesRestingArrows: false
    /// Two more arrows lead to the first page and to the last.
    property bool leadsToEnds: false

    readonly property int arrowsWidth: leadsToEnds ? 2 * VelmoStyle.panelButtonSize + VelmoStyle.marginNormal
                                                   : VelmoStyle.panelButtonSize

    signal pageRequested(int page)

    component Arrow: VelmoButton {
        width: VelmoStyle.panelButtonSize
        height: VelmoStyle.panelButtonSize
        visible: enabled || !pager.hidesRestingArrows
        focusPolicy: pager.takesKeyboard ? Qt.TabFocus : Qt.NoFocus
    }

    Layout.fillWidth: true
    implicitWidth: Math.ceil(caption.implicitWidth) + 2 * (arrowsWidth + VelmoStyle.marginWide)
    implicitHeight: VelmoStyle.panelButtonSize

    Loader {
        active: pager.leadsToEnds
        sourceComponent: Arrow {
            objectName: "firstPage"
            enabled: pager.hasPrevious
            imageSource: "qrc:/images/ui/arrow-first.png"
            tooltipText: qsTrId("pager_first_tooltip")
            onClicked: pager.pageRequested(1)
        }
    }

    Arrow {
        objectName: "previousPage"
        x: pager.arrowsWidth - width
        enabled: pager.hasPrevious
        imageSource: "qrc:/images/ui/arrow-left.png"
        tooltipText: pager.previousTooltipText
        onClicked: pager.pageRequested(pager.page - 1)
    }

    VelmoText {
        id: caption

        anchors.centerIn: parent
        text: pager.text

        VelmoTooltip { text: pager.tooltipText }
    }

    Arrow {
        objectName: "nextPage"
        x: pager.width - pager.arrowsWidth
        enabled: pager.hasNext
        imageSource: "qrc:/images/ui/arrow-right.png"
        tooltipText: pager.nextTooltipText
        onClicked: pager.pageRequested(pager.page + 1)
    }

    Loader {
        x: pager.width - width
        active: pager.leadsToEnds
        sourceComponent: Arrow {
            objectName: "lastPage"
            enabled: pager.hasNext
            imageSource: "qrc:/images/ui/arrow-last.png"
            tooltipText: qsTrId("pager_last_tooltip")
            onClicked: pager.pageRequested(pager.pageCount)
        }
    }
}
