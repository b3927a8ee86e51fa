import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The spells, and below them, where there is room, what is known of the chosen one.
VelmoSidebarWidget {
    id: widget

    readonly property int leastHeightWithDetails: 250

    component Detail: Item {
        id: detail

        property string label
        property string role
        readonly property string value:
            widget.widgetController.spellListModel.getDataWithRoleName(widget.widgetController.selectedRow, role)
        property string text: value

        width: parent.width
        height: VelmoStyle.valueRowHeight

        VelmoText {
            id: caption

            styleType: "Label"
            text: detail.label
        }

        VelmoLine {
            x: caption.width + VelmoStyle.marginSmall
            width: detail.width - x
            horizontalAlignment: Text.AlignRight
            text: detail.text
        }
    }

    caption: qsTrId("spelllist_caption")
    iconSource: "qrc:/images/skin/classic/icon-spelllist.png"
    help: qsTrId("spelllist_lenshelp")

    headerButtons: VelmoHeaderButton {
        sign: "menu"
        tooltipText: qsTrId("spelllist_menu_tooltip")
        onClicked: widget.widgetController.onShowContextMenu()
    }

    // For the details, and for the ground of a list that is short or empty.
    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.RightButton
        onClicked: widget.widgetController.onShowContextMenu()
    }

    SpellList {
        objectName: "spellList"
        width: parent.width
        height: details.visible ? details.y - VelmoStyle.marginNarrow : parent.height
        takesKeyboard: false
        carriedIn: widget.widgetController.gameWindowQuickItem
        model: widget.widgetController.spellListModel
        currentIndex: widget.widgetController.selectedRow
        onSelected: widget.widgetController.selectRow(index)
        onContextMenuRequested: widget.widgetController.onShowContextMenu()
    }

    Column {
        id: details

        x: VelmoStyle.marginNarrow
        y: parent.height - height
        width: parent.width - 2 * x
        visible: widget.widgetController.selectedRow >= 0 && parent.height >= widget.leastHeightWithDetails

        Detail { label: qsTrId("vocation"); role: "allowedProfessions" }
        Detail { label: qsTrId("spelllist_group"); role: "groups" }
        Detail { label: qsTrId("spelllist_type"); role: "type" }
        Detail { label: qsTrId("actionbar_tooltip_label_cooldown"); role: "cooldowns" }
        Detail {
            label: qsTrId("mana")
            role: "manaCost"
            text: value === "0" ? qsTrId("actionbar_tooltip_mana_variable")
                                : TextHelper.formatNumberWithThousandSeparators(Number(value))
        }
        Detail { label: qsTrId("soul_points"); role: "soulPointsCost" }
        Detail { label: qsTrId("level"); role: "minimumCasterLevel" }
        Detail { label: qsTrId("spelllist_premium"); role: "premiumOnly" }
        Detail {
            label: qsTrId("spelllist_price")
            role: "goldPrice"
            text: qsTrId("spelllist_price_in_gold").arg(TextHelper.formatNumberWithThousandSeparators(Number(value)))
        }
    }
}
