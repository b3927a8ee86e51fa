import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The charms: on the left all of them, on the right what can be done with the chosen one.
RowLayout {
    id: charms

    property QtObject controller
    readonly property var charm: controller.monsterBonusEffects[list.currentIndex] || null
    readonly property bool isFree: charm !== null && charm.unlocked && !charm.assigned
    readonly property bool canBeCarried: charm !== null && !charm.assigned
    readonly property var creature: isFree && creatures.currentIndex >= 0
                                    ? controller.monsterInfos[creatures.currentIndex] || null : null

    function act() {
        if (!actButton.enabled)
            return;
        if (!charm.unlocked)
            controller.unlockBonusEffect(charm.id);
        else if (charm.assigned)
            controller.clearBonusEffect(charm.id);
        else
            controller.assignBonusEffectToMonster(charm.id, creature.id);
    }

    /// A charm that can't be assigned takes the keyboard away from the creatures.
    function leaveCreatures() {
        if (charm !== null && !isFree && (creatureSearch.focus || creatures.focus))
            list.focus = true;
    }

    spacing: VelmoStyle.marginWide
    onCharmChanged: Qt.callLater(leaveCreatures)

    // Here Return does what the button at the foot says; it must not close the encyclopedia.
    Keys.onReturnPressed: act()
    Keys.onEnterPressed: act()

    ColumnLayout {
        Layout.minimumWidth: 380
        Layout.maximumWidth: 380
        spacing: VelmoStyle.marginWide

        VelmoListView {
            id: list

            objectName: "charms"
            Layout.fillWidth: true
            Layout.fillHeight: true
            model: charms.controller.monsterBonusEffects
            subject: "charms"
            currentIndex: charms.controller.selectedBonusEffectId
            onSelected: charms.controller.selectedBonusEffectId = index
            // An unlocked charm moves up, and stays the chosen one.
            onModelChanged: currentIndex = Qt.binding(() => charms.controller.selectedBonusEffectId)

            delegate: VelmoPictureRow {
                id: row

                implicitHeight: VelmoStyle.outfitRowHeight
                dim: !modelData.unlocked
                text: modelData.name
                detail: !modelData.unlocked ? " "
                      : modelData.assigned ? charms.controller.findMonsterNameByRaceID(modelData.assignedMonsterRaceID)
                      : qsTrId("monsters_charm_not_assigned")
                detailColor: selected || modelData.assigned ? VelmoStyle.ivory : VelmoStyle.positive
                picture: Image {
                    width: 32
                    height: 32
                    source: modelData.imageSource
                }

                VelmoFace {
                    visible: modelData.hasAppearanceInstance

                    AppearanceInstanceSpriteViewer {
                        width: VelmoStyle.faceSize - 2
                        height: width
                        appearanceInstanceSpriteInfo: modelData.monsterAppearanceInstance
                    }
                }

                Image {
                    visible: !modelData.unlocked
                    source: "qrc:/images/icon-locked.png"
                    smooth: false
                }

                VelmoAmount {
                    parent: row
                    x: 44
                    y: 22
                    visible: !modelData.unlocked
                    imageSource: "qrc:/images/icon-bonuspoints.png"
                    styleType: modelData.notEnoughResource && !row.selected ? "ModifierNegative" : ""
                    text: modelData.resourceCostString
                }
            }
        }

        RowLayout {
            VelmoLine {
                objectName: "remainingAssignments"
                Layout.fillWidth: true
                styleType: "Label"
                text: charms.controller.remainingAssignments
            }

            VelmoButton {
                objectName: "moreCharms"
                visible: charms.controller.showStoreButtonTooltip
                color: "blue"
                text: qsTrId("monsters_more_charms")
                imageSource: "qrc:/images/icon-store-button.png"
                tooltipText: charms.controller.storeButtonTooltip
                onClicked: charms.controller.onStoreButtonClicked()
            }
        }
    }

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        RowLayout {
            spacing: VelmoStyle.marginWide

            Image {
                Layout.preferredWidth: 64
                Layout.preferredHeight: 64
                source: charms.charm ? charms.charm.imageSource : ""
                smooth: false
            }

            ColumnLayout {
                Layout.alignment: Qt.AlignTop
                spacing: VelmoStyle.marginSmall

                VelmoLine {
                    objectName: "charmName"
                    Layout.fillWidth: true
                    styleType: "Title"
                    text: charms.charm ? charms.charm.name : ""
                }

                VelmoParagraph {
                    maximumLineCount: 6
                    elide: Text.ElideRight
                    text: charms.charm ? charms.charm.description : ""

                    VelmoTooltip { elided: parent }
                }
            }
        }

        RowLayout {
            visible: charms.charm !== null && charms.charm.assigned
            spacing: VelmoStyle.marginWide

            AppearanceInstanceSpriteViewer {
                Layout.preferredWidth: 64
                Layout.preferredHeight: 64
                fixedScaleFactor: 2
                appearanceInstanceSpriteInfo: charms.charm ? charms.charm.monsterAppearanceInstance : null
            }

            ColumnLayout {
                spacing: VelmoStyle.marginNarrow

                VelmoText {
                    text: charms.charm ? charms.controller.findMonsterNameByRaceID(charms.charm.assignedMonsterRaceID) : ""
                }

                VelmoText {
                    styleType: "Label"
                    text: qsTrId("monsters_carries_charm")
                }
            }
        }

        RowLayout {
            visible: charms.canBeCarried

            VelmoText {
                Layout.fillWidth: true
                styleType: "Section"
                text: charms.isFree ? qsTrId("monsters_choose_creature") : qsTrId("monsters_creatures_for_charm")
            }

            VelmoSearchField {
                id: creatureSearch

                objectName: "searchCharmCreatures"
                Layout.preferredWidth: 200
                focus: true
                text: charms.controller.unassignedMonstersNameFilter
                onSearchRequested: charms.controller.unassignedMonstersNameFilter = text
                KeyNavigation.down: creatures
            }
        }

        VelmoListView {
            id: creatures

            objectName: "charmCreatures"
            Layout.fillWidth: true
            Layout.fillHeight: true
            visible: charms.canBeCarried
            searchRole: "name"
            model: charms.controller.monsterInfos
            subject: charms.controller.unassignedMonstersNameFilter
            currentIndex: charms.controller.temporarySelectedMonsterIndex
            emptyText: qsTrId("monsters_no_creature_for_charm")
            onSelected: charms.controller.temporarySelectedMonsterIndex = index
            onActivated: charms.act()

            delegate: VelmoPictureRow {
                implicitHeight: VelmoStyle.battleRowHeight
                text: modelData.name
                picture: RaceFace { raceID: modelData.id }
            }
        }

        Item {
            Layout.fillHeight: true
            visible: !charms.canBeCarried
        }

        RowLayout {
            spacing: VelmoStyle.marginWide

            VelmoLine {
                Layout.fillWidth: true
                styleType: "Label"
                text: charms.canBeCarried ? qsTrId("monsters_charm_creatures_hint") : ""
            }

            VelmoAmount {
                visible: charms.charm !== null && !charms.isFree
                imageSource: charms.charm && charms.charm.unlocked ? "qrc:/images/icon-goldcoin.png"
                                                                   : "qrc:/images/icon-bonuspoints.png"
                styleType: charms.charm && charms.charm.notEnoughResource ? "ModifierNegative" : ""
                text: charms.charm ? charms.charm.resourceCostString : ""
            }

            VelmoButton {
                id: actButton

                objectName: "charmAct"
                enabled: charms.isFree ? charms.creature !== null && charms.controller.canAssignMoreBonusEffects
                                       : charms.charm !== null && !charms.charm.notEnoughResource
                text: charms.isFree ? qsTrId("monsters_assign_charm")
                    : charms.charm !== null && charms.charm.unlocked ? qsTrId("monsters_remove_charm")
                    : qsTrId("monsters_unlock_charm")
                onClicked: charms.act()
            }
        }
    }
}
