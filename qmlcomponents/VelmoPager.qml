import QtQuick 2.15
import QtQuick.Layouts 1.15

/// "Page 2 of 5" between two arrows. It only asks: the page changes when the controller says so.
Item {
    id: pager

    /// From 1.
    property int page: 1
    property int pageCount: 1
    property string text: qsTrId("pager_page_of").arg(page).arg(pageCount)
    property string tooltipText
    property bool hasPrevious: page > 1
    property bool hasNext: page < pageCount
    /// Off in the game window, where the chat keeps the keyboard.
    property bool takesKeyboard: true
    property bool hidesRestingArrows: false

    signal pageRequested(int page)

    component Arrow: VelmoButton {
        width: VelmoStyle.panelButtonSize
        height: VelmoStyle.panelButtonSize
        visible: enabled || !pager.hidesRestingArrows
        focusPolicy: pager.takesKeyboard ? Qt.TabFocus : Qt.NoFocus
    }

    Layout.fillWidth: true
    implicitWidth: Math.ceil(caption.implicitWidth) + 2 * (VelmoStyle.panelButtonSize + VelmoStyle.marginWide)
    implicitHeight: VelmoStyle.panelButtonSize

    Arrow {
        objectName: "previousPage"
        enabled: pager.hasPrevious
        imageSource: "qrc:/images/ui/arrow-left.png"
        tooltipText: qsTrId("pager_previous_tooltip")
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
        x: pager.width - width
        enabled: pager.hasNext
        imageSource: "qrc:/images/ui/arrow-right.png"
        tooltipText: qsTrId("pager_next_tooltip")
        onClicked: pager.pageRequested(pager.page + 1)
    }
}
