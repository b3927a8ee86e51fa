import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// A tournament character: how it has done so far, and what it has won. Without one there is a button to create it.
VelmoPanelWithCaption {
    id: info

    property QtObject page
    /// A TTournamentCharacterInfoQml, or null.
    property QtObject character
    property bool isRestricted

    readonly property bool hasTicket: page.ticketPurchaseState
        === (isRestricted ? VelmoEnums.TournamentTicketPurchaseStateRestrictedPurchased
                          : VelmoEnums.TournamentTicketPurchaseStateRegularPurchased)

    caption: isRestricted ? qsTrId("tournament_restricted_worlds") : qsTrId("tournament_regular_worlds")

    Loader {
        sourceComponent: info.character !== null ? summary : info.page.areCharactersKnown ? invitation : loading
    }

    Component {
        id: loading

        VelmoText {
            styleType: "Hint"
            text: qsTrId("data_loading_wait")
        }
    }

    Component {
        id: invitation

        ColumnLayout {
            spacing: VelmoStyle.marginWide

            VelmoParagraph {
                styleType: "Label"
                text: qsTrId("tournament_needs_character")
            }

            VelmoButton {
                objectName: info.isRestricted ? "createRestricted" : "createRegular"
                text: qsTrId("create_tournament_character")
                onClicked: info.page.createTournamentCharacter()
            }

            Item { Layout.fillHeight: true }
        }
    }

    Component {
        id: summary

        ColumnLayout {
            id: column

            readonly property QtObject character: info.character
            readonly property var unclaimed: character.unclaimedItemIDs

            spacing: VelmoStyle.marginSmall

            RowLayout {
                spacing: VelmoStyle.marginWide

                VelmoFigure {
                    Layout.preferredWidth: 66
                    Layout.preferredHeight: 66

                    VelmoOutfit {
                        width: 64
                        height: 64
                        scaleFactor: completeBoundingRect.height > 32 ? 1 : 2
                        colors: column.character
                        outfit.typeid: column.character.outfitID
                        outfit.firstAddOn: column.character.firstAddOn
                        outfit.secondAddOn: column.character.secondAddOn
                    }
                }

                ColumnLayout {
                    spacing: VelmoStyle.marginSmall

                    VelmoLine {
                        Layout.fillWidth: true
                        styleType: "Title"
                        text: column.character.name
                    }

                    VelmoText {
                        styleType: "Label"
                        text: qsTrId("tournament_information_character_current_ticket_state")
                              .arg(info.hasTicket ? qsTrId("tournament_character_has_ticket")
                                                  : qsTrId("tournament_character_no_ticket"))
                    }

                    VelmoButton {
                        objectName: info.isRestricted ? "showRestricted" : "showRegular"
                        imageSource: "qrc:/images/ui/sign-search.png"
                        text: qsTrId("tournament_show_character")
                        onClicked: info.page.showCharacterInfoForTournamentCharacter(column.character.characterID)
                    }
                }
            }

            Repeater {
                model: [
                    [qsTrId("tournament_information_character_completed_tournaments_label"),
                     column.character.completedTournaments],
                    [qsTrId("tournament_information_character_highest_rank_label"), column.character.highestRank],
                    [qsTrId("tournament_information_character_total_playtime_label"), column.character.totalPlaytime],
                    [qsTrId("tournament_information_character_total_deaths_label"), column.character.totalDeaths]
                ]

                VelmoValueRow {
                    Layout.fillWidth: true
                    label: modelData[0]
                    value: modelData[1]
                }
            }

            RowLayout {
                Layout.topMargin: VelmoStyle.marginSmall
                Layout.preferredHeight: VelmoStyle.rowHeight

                VelmoText {
                    Layout.fillWidth: true
                    styleType: "Label"
                    text: qsTrId("tournament_information_character_total_rewards_label")
                }

                TournamentRewards {
                    tournamentCoins: column.character.tournamentCoinsWon
                    velmoCoins: column.character.velmoCoinsWon
                    vouchers: column.character.vouchersWon
                }
            }

            VelmoGridView {
                objectName: info.isRestricted ? "restrictedRewards" : "regularRewards"
                Layout.fillWidth: true
                Layout.fillHeight: true
                model: column.character.itemRewardsModel
                delegate: ContainerSlot {
                    mouseAreaEnabled: false
                    showGoldenBorder: itemid > 0
                    objectAppearanceInstanceTypeId: appearancetypeid
                    objectAppearanceInstanceCumulativeCount: Math.max(1, amount)
                    slotText: amount > 1 ? amount : ""
                }
            }

            RowLayout {
                VelmoText {
                    Layout.fillWidth: true
                    styleType: "Hint"
                    text: column.unclaimed.length === 0 ? ""
                        : (info.page.isTournamentWorld ? qsTrId("tournament_character_unclaimed_elsewhere")
                                                       : qsTrId("tournament_character_unclaimed"))
                          .arg(column.unclaimed.length)
                }

                VelmoButton {
                    objectName: info.isRestricted ? "claimRestricted" : "claimRegular"
                    text: qsTrId("tournament_information_character_claim_rewards")
                    tooltipText: qsTrId("tournament_information_character_claim_rewards_tooltip")
                    // The things go to characters of ordinary worlds.
                    enabled: column.unclaimed.length > 0 && !info.page.isTournamentWorld
                    onClicked: info.page.claimItems(column.unclaimed)
                }
            }
        }
    }
}
