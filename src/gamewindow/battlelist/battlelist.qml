import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The creatures in view, or the members of the party, less those that the filters hide.
VelmoSidebarWidget {
    id: widget

    readonly property bool isPartyView: widgetController.isPartyView
    readonly property string givenName: widgetController.unescaped(widgetController.unescaped(widgetController.name))
    readonly property string standardName: isPartyView ? qsTrId("battlelist_party_caption") : qsTrId("battlelist_caption")
    /// By the filter's key.
    readonly property var filters: [
        { sign: "players", text: qsTrId("battlelist_configure_menuentry_players") },
        { sign: "knight", text: qsTrId("battlelist_configure_menuentry_knights") },
        { sign: "paladin", text: qsTrId("battlelist_configure_menuentry_paladins") },
        { sign: "druid", text: qsTrId("battlelist_configure_menuentry_druids") },
        { sign: "sorcerer", text: qsTrId("battlelist_configure_menuentry_sorcerers") },
        { sign: "npc", text: qsTrId("battlelist_configure_menuentry_npcs") },
        { sign: "monster", text: qsTrId("battlelist_configure_menuentry_monsters") },
        { sign: "skull", text: qsTrId("battlelist_configure_menuentry_non_skulled_players") },
        { sign: "party", text: qsTrId("battlelist_configure_menuentry_party_members") },
        { sign: "summon", text: qsTrId("battlelist_configure_menuentry_player_summons") },
        { sign: "own-guild", text: qsTrId("battlelist_configure_menuentry_own_guild") }
    ]
    readonly property int hoveredCreatureID: list.pointedKey

    signal currentlyHoveredCreatureChanged(int CreatureID)
    signal creatureClicked(int CreatureID, int MouseButton, int KeyboardModifiers)
    signal creatureTargetSelected(int CreatureID)

    objectName: isPartyView ? "partyList" : widgetController.isPrimary ? "battleList" : "secondaryBattleList"
    caption: givenName || standardName
    iconSource: isPartyView ? "qrc:/images/skin/classic/icon-battlelist-party-widget.png"
              : widgetController.isPrimary ? "qrc:/images/skin/classic/icon-battlelist.png"
              : "qrc:/images/skin/classic/icon-battlelist-secondary-widget.png"
    helpCaption: standardName
    help: isPartyView ? qsTrId("battlelist_party_lenshelp") : qsTrId("battlelist_lenshelp")
    minContentHeight: 38 + filterRow.height
    initialContentHeight: 4 * VelmoStyle.battleRowHeight + filterRow.height
    onHoveredCreatureIDChanged: currentlyHoveredCreatureChanged(hoveredCreatureID)

    headerButtons: [
        VelmoHeaderButton {
            objectName: "openSecondary"
            sign: "add"
            visible: widget.widgetController.isPrimary
            tooltipText: qsTrId("battlelist_open_secondary")
                         + (widget.widgetController.hasPremiumStatus ? "" : " " + qsTrId("context_premium_feature"))
            onClicked: widget.widgetController.requestOpenSecondaryBattleList()

            Rectangle {
                anchors.fill: parent
                visible: !widget.widgetController.hasPremiumStatus
                color: VelmoStyle.mana
                opacity: 0.5
            }
        },
        VelmoHeaderButton {
            objectName: "showFilters"
            sign: "filter"
            lit: hovered || widget.widgetController.filterButtonsVisible
            tooltipText: qsTrId("battlelist_configure_tooltip")
            onClicked: widget.widgetController.onFilterButtonsVisibleClicked()
        },
        VelmoHeaderButton {
            objectName: "battleListMenu"
            sign: "menu"
            tooltipText: qsTrId("battlelist_menu_tooltip")
            onClicked: widget.widgetController.onShowConfigurationMenu()
        }
    ]

    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.RightButton
        onClicked: widget.widgetController.onShowConfigurationMenu()
    }

    Row {
        id: filterRow

        anchors.horizontalCenter: parent.horizontalCenter
        height: widget.widgetController.filterButtonsVisible ? VelmoStyle.controlHeight : 0

        Repeater {
            model: filterRow.height > 0 ? widget.filters : []

            VelmoAbstractButton {
                id: filter

                readonly property bool hides: widget.widgetController.activeFilters.includes(index)

                objectName: "filter " + modelData.sign
                y: VelmoStyle.marginNarrow
                width: 15
                height: VelmoStyle.rowHeight
                focusPolicy: Qt.NoFocus
                onClicked: widget.widgetController.toggleFilter(index)

                background: Rectangle {
                    visible: filter.hides || filter.hovered
                    color: filter.hides ? VelmoStyle.select : VelmoStyle.oakHover
                }

                Image {
                    anchors.centerIn: parent
                    source: "qrc:/images/skin/classic/icon-battlelist-" + modelData.sign + ".png"
                    smooth: false
                }

                VelmoTooltip {
                    text: (filter.hides ? qsTrId("battlelist_configure_menuentry_prefix_show")
                                        : qsTrId("battlelist_configure_menuentry_prefix_hide")).arg(modelData.text)
                }
            }
        }
    }

    VelmoScrollArea {
        anchors.fill: parent
        anchors.topMargin: filterRow.height
        flickable: sight
        wheelStep: 3 * VelmoStyle.battleRowHeight

        MouseArea {
            id: rows

            /// A click means who stood there when the button went down.
            property int pressedCreatureID

            anchors.fill: parent
            acceptedButtons: Qt.LeftButton | Qt.RightButton | Qt.MiddleButton
            hoverEnabled: true
            onPressed: {
                pressedCreatureID = list.keyAt(sight.contentY + mouse.y);
                mouse.accepted = pressedCreatureID !== 0;
            }
            onClicked: widget.creatureClicked(pressedCreatureID, mouse.button, mouse.modifiers)

            Flickable {
                id: sight

                readonly property int markedY: widget.widgetController.markedRow * VelmoStyle.battleRowHeight

                function showMarkedRow() {
                    if (markedY >= 0)
                        contentY = Math.max(markedY + VelmoStyle.battleRowHeight - height, Math.min(contentY, markedY));
                }

                anchors.fill: parent
                contentHeight: list.height
                onMarkedYChanged: showMarkedRow()
                onHeightChanged: showMarkedRow()

                KeyedList {
                    id: list

                    width: sight.width
                    sightY: sight.contentY
                    sightHeight: sight.height
                    pointerY: rows.containsMouse ? sight.contentY + rows.mouseY : -1
                    rowHeight: VelmoStyle.battleRowHeight
                    keyRole: "creatureID"
                    model: widget.widgetController.battleListModel

                    delegate: BattleListEntry { isPartyView: widget.isPartyView }
                }
            }

            VelmoTargetSelection {
                width: parent.width
                height: Math.min(parent.height, list.height)
                onTargetSelected: widget.creatureTargetSelected(list.keyAt(sight.contentY + MouseY))
            }
        }
    }
}
