import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The things whose drops the player follows, each with its recent drops.
VelmoSidebarWidget {
    id: widget

    /// A new drop lights the header for a moment.
    function highlightFlash() {
        flash.restart();
    }

    function dropsText(count) {
        return count === 0 ? qsTrId("loottracker_no_drops")
                           : qsTrId("loottracker_drops").arg(TextHelper.formatNumberWithThousandSeparators(count));
    }

    caption: qsTrId("loottracker_caption")
    iconSource: "qrc:/images/skin/classic/icon-loottracker-widget.png"
    helpCaption: qsTrId("loottracker_lenshelp_caption")
    help: qsTrId("loottracker_lenshelp")
    showsFocus: flash.running
    minContentHeight: 66
    initialContentHeight: 190

    headerButtons: VelmoHeaderButton {
        objectName: "lootTrackerMenuButton"
        sign: "menu"
        tooltipText: qsTrId("loottracker_configure_tooltip")
        onClicked: widgetController.requestConfigurationMenu()
    }

    Timer {
        id: flash

        interval: VelmoStyle.flashDuration
    }

    VelmoScrollArea {
        width: parent.width
        height: trackMore.y - 3
        flickable: list

        ListView {
            id: list

            objectName: "trackedLoot"
            anchors.fill: parent
            clip: true
            model: widgetController.trackedItems

            delegate: MouseArea {
                id: row

                readonly property string name: TextHelper.capitalizeEachWordInString(itemName)

                objectName: (isItem ? "tracked " : "drop ") + itemName
                width: list.width
                height: isItem ? VelmoStyle.containerSlotSize + 4 : 24
                acceptedButtons: Qt.RightButton
                onClicked: widgetController.requestContextMenu(typeId)

                Rectangle {
                    width: parent.width
                    height: 1
                    visible: index > 0 && isItem
                    color: VelmoStyle.edgeSoft
                }

                Loader {
                    x: isItem ? 1 : 14
                    y: isItem ? 2 : 0
                    sourceComponent: isItem ? thing : monster
                }

                Component {
                    id: thing

                    ContainerSlot {
                        objectAppearanceInstanceTypeId: typeId
                        mouseAreaEnabled: false
                    }
                }

                Component {
                    id: monster

                    AppearanceInstanceSpriteViewer {
                        width: 22
                        height: 22
                        appearanceInstanceSpriteInfo: displaySprite
                    }
                }

                VelmoText {
                    x: 40
                    y: 4
                    width: (isItem ? row.width : amount.x) - x - VelmoStyle.marginSmall
                    styleType: isItem ? "" : "Normal"
                    elide: Text.ElideRight
                    text: row.name
                }

                VelmoText {
                    id: amount

                    x: isItem ? 40 : row.width - width - VelmoStyle.marginSmall
                    y: isItem ? 19 : 4
                    styleType: isItem ? "Label" : ""
                    text: isItem ? widget.dropsText(dropCount) : TextHelper.formatNumberWithThousandSeparators(dropCount)
                }

                VelmoTooltip {
                    heading: isItem ? row.name : qsTrId("loottracker_monster_loot").arg(row.name)
                    text: isItem ? qsTrId("loottracker_item_value").arg(valueString) + "\n"
                                   + qsTrId("loottracker_tracked_since").arg(timeString)
                                 : qsTrId("loottracker_drop_time").arg(timeString)
                }
            }
        }
    }

    VelmoButton {
        id: trackMore

        objectName: "trackMoreButton"
        anchors.bottom: parent.bottom
        anchors.bottomMargin: 3
        x: VelmoStyle.marginSmall
        width: parent.width - 2 * x
        height: VelmoStyle.panelButtonSize
        focusPolicy: Qt.NoFocus
        text: qsTrId("loottracker_track_new")
        onClicked: widgetController.requestOpenItemInfoDialog()
    }
}
