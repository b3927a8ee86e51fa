import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The account's characters to choose from, and what premium would add.
VelmoDialog {
    id: dialog

    /// The selection stays with its character when the list is sorted anew.
    property string selectedName
    property string typedText

    function restoreSelection() {
        const row = Array.from(controller.characterList).findIndex(entry => entry.characterName === selectedName);
        table.select(row >= 0 ? row : controller.lastSelectedIndex);
    }

    function confirm() {
        controller.onCharacterSelectionConfirmed([table.currentIndex]);
    }

    function search(letter) {
        typedText += letter.toUpperCase();
        typingEnds.restart();
        const row = controller.getCharacterIndexForSearchString(typedText);
        if (row >= 0)
            table.select(row);
    }

    /// A sign of a row that explains itself.
    component Mark: Image {
        id: mark

        property string tooltipText

        anchors.verticalCenter: parent.verticalCenter

        VelmoTooltip { text: mark.tooltipText }
    }

    component SortedColumn: VelmoTableColumn { sortable: true }

    implicitWidth: 818
    implicitHeight: 584
    caption: qsTrId("characterselection_caption")

    Component.onCompleted: restoreSelection()
    Keys.onPressed: {
        if (/^[A-Za-z ]$/.test(event.text))
            search(event.text);
    }

    ColumnLayout {
        anchors.fill: parent
        spacing: 8

        Timer {
            id: typingEnds

            interval: 3 * VelmoStyle.searchDelay
            onTriggered: dialog.typedText = ""
        }

        VelmoTableView {
            id: table

            objectName: "characters"
            Layout.fillWidth: true
            Layout.fillHeight: true
            focus: true
            striped: true
            rowHeight: dialog.controller.showOutfits ? VelmoStyle.outfitRowHeight : VelmoStyle.battleRowHeight
            model: dialog.controller.characterList
            sortColumn: dialog.controller.sortColumn
            sortOrder: dialog.controller.sortOrder
            onModelChanged: Qt.callLater(dialog.restoreSelection)
            onSelected: dialog.selectedName = dialog.controller.characterList[index].characterName
            onActivated: dialog.confirm()
            onHeaderClicked: {
                const turns = column === sortColumn && sortOrder === Qt.AscendingOrder;
                dialog.controller.setSortOrder(column, turns ? Qt.DescendingOrder : Qt.AscendingOrder);
            }

            SortedColumn {
                role: "outfit"
                sortable: dialog.controller.showOutfits
                width: sortable ? 48 : 0
                delegate: Item {
                    VelmoFigure {
                        anchors.centerIn: parent
                        enabled: !record.isHidden

                        VelmoOutfit {
                            width: 36
                            height: 36
                            colors: value
                            outfit.typeid: value.id
                            outfit.firstAddOn: value.firstAddOn
                            outfit.secondAddOn: value.secondAddOn
                            smoothTextureFiltering: dialog.controller.clientSettingSmoothFiltering
                        }
                    }
                }
            }

            SortedColumn {
                role: "characterName"
                title: qsTrId("characterselection_column_character")
                stretches: true
                delegate: Item {
                    readonly property int ticket: record.tournamentParticipantState

                    Column {
                        x: VelmoStyle.marginNormal
                        width: marks.x - x
                        anchors.verticalCenter: parent.verticalCenter

                        VelmoLine {
                            width: parent.width
                            color: record.isHidden && !selected ? VelmoStyle.ash : VelmoStyle.ivory
                            text: value
                        }

                        VelmoText {
                            readonly property int seconds:
                                record.tournamentPlaytimeType === VelmoEnums.TournamentPlaytimeTypeEntireOnly
                                    ? record.remainingEntireSeconds : record.remainingDailySeconds

                            visible: ticket === CharacterInformationModelData.TournamentActive
                            styleType: "Normal"
                            text: qsTrId("charactersselection_daily_remaining_tournament_playtime_short")
                                .arg(TextHelper.formatSecondsToShortHoursMinutesSecondsTimeString(seconds))
                        }
                    }

                    Row {
                        id: marks

                        x: parent.width - width - VelmoStyle.marginNormal
                        height: parent.height
                        spacing: VelmoStyle.marginSmall

                        Mark {
                            readonly property bool fits: ticket === CharacterInformationModelData.TicketBought

                            visible: ticket !== CharacterInformationModelData.NoTournament
                                && ticket !== CharacterInformationModelData.TournamentActive
                            source: fits ? "qrc:/images/icon-yes.png" : "qrc:/images/icon-no.png"
                            tooltipText: fits ? qsTrId("tournament_ticket_purchase_state_any_ticket")
                                : ticket === CharacterInformationModelData.NoTicketBought
                                    ? qsTrId("tournament_ticket_purchase_state_no_ticket")
                                    : qsTrId("tournament_ticket_purchase_state_other_ticket")
                        }

                        Mark {
                            visible: record.isMainCharacter
                            source: "qrc:/images/maincharacter.png"
                            tooltipText: qsTrId("characterselection_maincharacter_tooltip")
                        }

                        VelmoButton {
                            readonly property bool stands: record.isPinned || selected || hovered

                            anchors.verticalCenter: parent.verticalCenter
                            width: VelmoStyle.panelButtonSize
                            height: VelmoStyle.panelButtonSize
                            opacity: stands ? 1 : 0.45
                            background.visible: stands
                            focusPolicy: selected || activeFocus ? Qt.TabFocus : Qt.NoFocus
                            imageSource: "qrc:/images/icon-pin.png"
                            useButtonShouldBeChecked: true
                            buttonShouldBeChecked: record.isPinned
                            tooltipText: record.isPinned ? qsTrId("characterselection_unpin_character_tooltip")
                                                         : qsTrId("characterselection_pin_character_tooltip")
                            onClicked: dialog.controller.onPinnedChanged(value, !record.isPinned)
                        }
                    }
                }
            }

            SortedColumn {
                role: "dailyRewardState"
                title: qsTrId("status")
                width: 66
                delegate: Row {
                    leftPadding: 12
                    spacing: VelmoStyle.marginSmall

                    Mark {
                        readonly property bool collected: value === VelmoEnums.DailyRewardStateCollected
                        readonly property bool available: value !== VelmoEnums.DailyRewardStateNotAvailable

                        objectName: "dailyReward" + record.characterName
                        opacity: available ? 1 : 0.4
                        source: collected ? "qrc:/images/icon-yes.png" : "qrc:/images/icon-status-dailyreward.png"
                        tooltipText: collected ? qsTrId("characterselection_dailyreward_collected")
                            : available ? qsTrId("characterselection_dailyreward_not_collected")
                            : qsTrId("characterselection_dailyreward_not_available")
                    }

                    Mark {
                        visible: record.isHidden
                        source: "qrc:/images/icon-status-hidden.png"
                        tooltipText: qsTrId("characterselection_hidden_tooltip")
                    }
                }
            }

            SortedColumn { role: "level"; title: qsTrId("level"); alignment: Text.AlignRight; styleType: "" }
            SortedColumn { role: "vocation"; title: qsTrId("vocation"); width: 120 }

            SortedColumn {
                role: "world"
                title: qsTrId("characterselection_column_world")
                width: 254
                delegate: Item {
                    VelmoText {
                        id: worldName

                        x: VelmoStyle.marginNormal
                        width: Math.min(implicitWidth, parent.width - x)
                        anchors.verticalCenter: parent.verticalCenter
                        styleType: "Normal"
                        elide: Text.ElideRight
                        text: value
                    }

                    VelmoText {
                        id: rules

                        anchors.left: worldName.right
                        anchors.right: parent.right
                        anchors.verticalCenter: parent.verticalCenter
                        styleType: selected ? "Normal" : "Label"
                        elide: Text.ElideRight
                        text: " (" + record.worldRules + ")"
                    }

                    VelmoTooltip { text: worldName.truncated || rules.truncated ? value + rules.text : "" }
                }
            }
        }

        Row {
            spacing: 24

            VelmoCheckBox {
                text: qsTrId("characterselection_show_hidden_characters")
                checked: dialog.controller.showHiddenCharacters
                onToggled: dialog.controller.setShowHiddenCharacters(checked)
            }

            VelmoCheckBox {
                text: qsTrId("characterselection_show_outfits")
                checked: dialog.controller.showOutfits
                onToggled: dialog.controller.setShowOutfits(checked)
            }
        }

        AccountPremiumPanel {
            Layout.fillWidth: true
            Layout.fillHeight: false
            Layout.preferredHeight: 162
            controller: dialog.controller
        }
    }

    footer: VelmoText {
        height: parent.height
        verticalAlignment: Text.AlignVCenter
        styleType: "Hint"
        text: qsTrId("characterselection_search_hint")
    }

    buttons: [
        VelmoButton {
            text: qsTrId("ok")
            primary: true
            enabled: table.count > 0
            onClicked: dialog.confirm()
        },
        VelmoCancelButton { onClicked: dialog.controller.onCancelClicked() }
    ]
}
