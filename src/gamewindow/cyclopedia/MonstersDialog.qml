import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The bestiary: a grid of classes, a grid of races, or the page of a race.
Item {
    id: bestiary

    property QtObject controller
    readonly property bool showsRaces: controller.dialogState === MonsterDialogController.MonsterRaces
    readonly property bool showsCreature: controller.dialogState === MonsterDialogController.SingleMonster
    /// Null on the page of a race.
    readonly property CardGrid grid: pageLoader.item instanceof CardGrid ? pageLoader.item : null
    /// What was searched last. Where the field has another text, the player is still typing.
    property string soughtText

    /// What had the keyboard may be gone, or out of sight.
    function takeKeyboard() {
        const isSearching = searchField.visible && searchField.activeFocus;
        if (visible && !isSearching && !(grid && grid.takeKeyboard()))
            backButton.forceActiveFocus(Qt.TabFocusReason);
    }

    /// Also after the way back, which knows the search that it leads to.
    function showSearch() {
        if (searchField.text === soughtText)
            searchField.text = soughtText = showsRaces ? controller.searchText : "";
    }

    /// What is clicked counts, also while a typed search is about to begin.
    function giveUpSearch() {
        searchField.giveUp();
        searchField.text = soughtText;
    }

    Connections {
        target: bestiary.controller

        function onQmlDialogStateChanged() {
            bestiary.showSearch();
            Qt.callLater(bestiary.takeKeyboard);
        }

        function onQmlMonsterRaceSummaryChanged() {
            bestiary.showSearch();
        }
    }

    ColumnLayout {
        anchors.fill: parent
        spacing: VelmoStyle.marginWide

        RowLayout {
            spacing: VelmoStyle.marginWide

            VelmoButton {
                id: backButton

                objectName: "toClasses"
                Layout.maximumWidth: 212
                visible: bestiary.showsRaces || bestiary.showsCreature
                text: bestiary.showsCreature ? bestiary.controller.currentClassification : qsTrId("monsters_all_classes")
                imageSource: "qrc:/images/ui/arrow-left.png"
                onClicked: {
                    bestiary.giveUpSearch();
                    if (bestiary.showsCreature)
                        bestiary.controller.requestSwitchBackToRaceSummary();
                    else
                        bestiary.controller.requestSwitchBackToClassificationSummary();
                }
            }

            VelmoLine {
                objectName: "bestiaryTitle"
                Layout.fillWidth: true
                styleType: "Title"
                text: bestiary.showsCreature ? bestiary.controller.singleMonster.name
                    : !bestiary.showsRaces ? qsTrId("monsters_all_classes")
                    : bestiary.controller.currentClassification || qsTrId("monsters_found_creatures")
            }

            VelmoSearchField {
                id: searchField

                objectName: "searchCreatures"
                Layout.preferredWidth: 212
                focus: true
                visible: !bestiary.showsCreature
                placeholderText: qsTrId("monsters_search_placeholder")
                onSearchRequested: {
                    bestiary.soughtText = text;
                    if (text !== "")
                        bestiary.controller.requestMonsterSearch(text);
                    else
                        bestiary.controller.requestSwitchBackToClassificationSummary();
                }

                Keys.onDownPressed: bestiary.grid.takeKeyboard()
            }

            VelmoCheckBox {
                objectName: "trackCreature"
                visible: bestiary.showsCreature
                enabled: bestiary.controller.isMonsterTracked || bestiary.controller.canTrackMoreMonsters
                text: qsTrId("monsters_track")
                checked: bestiary.controller.isMonsterTracked
                onClicked: {
                    // The server may refuse it.
                    checked = Qt.binding(() => bestiary.controller.isMonsterTracked);
                    bestiary.controller.requestToggleBestiaryTracking();
                }
            }
        }

        Loader {
            id: pageLoader

            Layout.fillWidth: true
            Layout.fillHeight: true
            sourceComponent: bestiary.showsCreature ? creature : bestiary.showsRaces ? races : classes

            VelmoAnswerNotice {
                // Above the pager.
                anchors.bottomMargin: VelmoStyle.controlHeight + VelmoStyle.marginSmall
                isAlone: bestiary.grid !== null && bestiary.grid.cards.length === 0
                emptyText: bestiary.showsRaces ? qsTrId("monsters_nothing_found") : ""
            }
        }
    }

    Component {
        id: classes

        CardGrid {
            id: classGrid

            cards: bestiary.controller.monsterClassificationSummary
            page: bestiary.controller.monsterClassificationCurrentPage
            pageCount: bestiary.controller.monsterClassificationTotalPages
            onPageRequested: bestiary.controller.requestClassificationPageSwitch(page)

            delegate: VelmoFigureCard {
                readonly property var summary: classGrid.cards[index] || null

                objectName: summary ? "class " + summary.name : ""
                visible: summary !== null
                selected: summary !== null && summary.name === bestiary.controller.currentClassification
                text: summary ? summary.name : ""
                progress: summary ? [summary.knownMonsters / Math.max(1, summary.totalMonsters)] : []
                // Who knows all of a class has still much to find out about them.
                isComplete: false
                detail: summary ? qsTrId("monsters_met").arg(summary.knownMonsters).arg(summary.totalMonsters) : ""
                onClicked: {
                    bestiary.giveUpSearch();
                    bestiary.controller.requestClassificationSelection(summary.name);
                }

                Image {
                    anchors.centerIn: parent
                    source: summary ? summary.imageSource : ""
                    smooth: false
                }
            }
        }
    }

    Component {
        id: races

        CardGrid {
            id: raceGrid

            cards: bestiary.controller.monsterRaceSummary
            page: bestiary.controller.monsterRacesCurrentPage
            pageCount: bestiary.controller.monsterRacesTotalPages
            onPageRequested: bestiary.controller.requestMonsterPageSwitch(page)

            delegate: VelmoFigureCard {
                readonly property var race: raceGrid.cards[index] || null
                readonly property int stage: race ? race.unlockStage : 0

                objectName: race ? "race " + race.name : ""
                visible: race !== null
                enabled: race !== null && !race.isUnknown
                selected: race !== null && race.raceID === bestiary.controller.selectedRaceID
                text: race ? race.name : ""
                progress: enabled ? [stage >= 1 ? 1 : 0, stage >= 2 ? 1 : 0, stage >= 3 ? 1 : 0] : []
                detail: !enabled ? "" : race.isFullyUnlocked ? qsTrId("monsters_complete") : race.unlockState
                onClicked: {
                    bestiary.giveUpSearch();
                    bestiary.controller.onMonsterRaceClicked(race.raceID);
                }

                AppearanceInstanceSpriteViewer {
                    anchors.fill: parent
                    anchors.margins: VelmoStyle.marginSmall
                    visible: parent.enabled
                    fixedScaleFactor: 2
                    smoothTextureFiltering: bestiary.controller.clientSettingSmoothFiltering
                    appearanceInstanceSpriteInfo: race && !race.isUnknown ? race.monsterAppearanceInstance : null
                }

                Image {
                    anchors.centerIn: parent
                    source: race && race.isUnknown ? "qrc:/images/monster-unknown.png" : ""
                    smooth: false
                }
            }
        }
    }

    Component {
        id: creature

        CreaturePage { controller: bestiary.controller }
    }
}
