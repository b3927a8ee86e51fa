import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The creatures in view, or the members of the party.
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
    property BattleListEntry hoveredEntry: null
    readonly property int hoveredCreatureID: hoveredEntry !== null ? hoveredEntry.creatureID : 0

    signal currentlyHoveredCreatureChanged(int CreatureID)
    signal creatureClicked(int CreatureID, int MouseButton, int KeyboardModifiers)
    signal creatureTargetSelected(int CreatureID)

    objectName: isPartyView ? "partyList" : widgetController.isPrimary ? "battleList" : "secondaryBattleList"
    caption: givenName || standardName
    iconSource: isPartyView ? "qrc:/images/skin/classic/icon-battlelist-party-widget.png"
              : widgetController.isPrimary ? "qrc:/images/skin/classic/icon-battlelist.png"
              : "qrc:/images/skin/classic/icon-battlelist-secondary-widget.png"
    minContentHeight: 38 + filterRow.height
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
            visible: !widget.isPartyView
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
        flickable: list
        wheelStep: 3 * VelmoStyle.battleRowHeight

        ListView {
            id: list

            anchors.fill: parent
            // Rows out of sight would follow every change of the order, too.
            cacheBuffer: 0
            currentIndex: -1
            model: widget.widgetController.battleListModel

            delegate: BattleListEntry {
                id: entry

                width: list.width
                creatureID: model.creatureID
                creatureName: model.creatureName
                creatureIcon: model.creatureIcon
                isPerson: model.isPerson
                rings: model.frameColorsOuterToInner
                statusIcons: model.statusIcons
                health: model.healthProgressbarPercent
                healthColor: model.healthProgressbarColor
                mana: model.manaProgressbarPercent
                showsMana: widget.isPartyView && model.showMana
                highlighted: model.isTemporarySelected
                dimmed: widget.isPartyView && !model.isInSharedXPDistance
                onEntered: widget.hoveredEntry = entry
                onExited: if (widget.hoveredEntry === entry) widget.hoveredEntry = null
                onCreatureClicked: widget.creatureClicked(CreatureID, MouseButton, KeyboardModifiers)
                onTargetSelected: widget.creatureTargetSelected(CreatureID)
            }
        }
    }

    Lenshelp {
        anchors.fill: parent
        caption: widget.standardName
        content: widget.isPartyView ? qsTrId("battlelist_party_lenshelp") : qsTrId("battlelist_lenshelp")
    }
}
