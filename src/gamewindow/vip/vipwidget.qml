import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The characters whom the player follows, and whether they are online.
VelmoSidebarWidget {
    id: widget

    /// By the VIP's state.
    readonly property var looks: [
        { text: qsTrId("vip_offline"), playing: false, sign: "", dim: true },
        { text: qsTrId("vip_online"), playing: true, sign: "" },
        { text: qsTrId("vip_pending"), playing: false, sign: "qrc:/images/vip-pending.png" },
        { text: qsTrId("vip_exerciseweapon_training"), playing: true, sign: "qrc:/images/vip-training.png" }
    ]

    caption: qsTrId("vip_widget_caption")
    iconSource: "qrc:/images/vip-widget.png"
    help: qsTrId("vip_widget_lenshelp")
    initialContentHeight: 6 * VelmoStyle.rowHeight + 5

    headerButtons: VelmoHeaderButton {
        objectName: "vipMenuButton"
        sign: "menu"
        tooltipText: qsTrId("vip_widget_menu_tooltip")
        onClicked: widget.widgetController.onWidgetClicked(Qt.RightButton, Qt.NoModifier)
    }

    VelmoScrollArea {
        anchors.fill: parent
        flickable: list

        MouseArea {
            anchors.fill: parent
            acceptedButtons: Qt.LeftButton | Qt.RightButton
            onClicked: widget.widgetController.onWidgetClicked(mouse.button, mouse.modifiers)
        }

        ListView {
            id: list

            anchors.fill: parent
            model: widget.widgetController.vipModel
            section.property: model.showGroups ? "groupName" : ""

            section.delegate: Rectangle {
                width: list.width
                height: VelmoStyle.rowHeight
                color: VelmoStyle.tableHead

                VelmoLine {
                    x: VelmoStyle.marginNormal
                    width: parent.width - 2 * x
                    anchors.verticalCenter: parent.verticalCenter
                    styleType: "Section"
                    text: section
                }

                MouseArea {
                    anchors.fill: parent
                    acceptedButtons: Qt.LeftButton | Qt.RightButton
                    onClicked: widget.widgetController.onVipOrGroupClicked("", section, mouse.button, mouse.modifiers)
                }
            }

            delegate: MouseArea {
                id: row

                readonly property var look: widget.looks[vipState]

                objectName: "vip " + vipName
                width: list.width
                height: VelmoStyle.rowHeight
                acceptedButtons: Qt.LeftButton | Qt.RightButton
                hoverEnabled: true
                onClicked: widget.widgetController.onVipOrGroupClicked(vipName, groupName, mouse.button, mouse.modifiers)
                onDoubleClicked: if (mouse.button === Qt.LeftButton) widget.widgetController.onVipDoubleClicked(vipName)

                Rectangle {
                    anchors.fill: parent
                    visible: vipHighlighted || row.containsMouse
                    color: vipHighlighted ? VelmoStyle.select : VelmoStyle.rowHover
                }

                Image {
                    x: 5
                    anchors.verticalCenter: parent.verticalCenter
                    source: "image://vip-icons/" + vipIconId
                    opacity: row.look.dim ? 0.5 : 1
                    smooth: false
                }

                VelmoText {
                    x: 21
                    width: sign.x - x
                    anchors.verticalCenter: parent.verticalCenter
                    styleType: row.look.playing ? "ModifierPositive" : "Hint"
                    color: vipHighlighted ? VelmoStyle.strong : look.color
                    elide: Text.ElideRight
                    text: vipName
                }

                Image {
                    id: sign

                    x: parent.width - width - 5
                    anchors.verticalCenter: parent.verticalCenter
                    source: row.look.sign
                    smooth: false
                }

                VelmoTooltip {
                    objectName: "about " + vipName
                    text: vipName + ": " + row.look.text + (vipDescription !== "" ? "\n" + vipDescription : "")
                }
            }
        }
    }
}
