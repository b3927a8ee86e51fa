import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The current tournament: what it is about, who leads, and the player's own tournament characters.
VelmoDialog {
    id: dialog

    readonly property QtObject balances: storeAndResourceBalanceHelper

    component Coins: VelmoCurrentBalanceView {
        property var coins

        imageSource: coins.image
        text: coins.text
        tooltipText: coins.name
    }

    width: 740
    height: 580
    caption: qsTrId("tournament_dialog_caption")

    footer: [
        VelmoCurrentBalanceView { width: 108 },
        Coins { width: 84; coins: dialog.balances.storeBalance.coins[0] },
        Coins { width: 72; coins: dialog.balances.storeBalance.coins[2] },
        VelmoCurrentBalanceView {
            width: 56
            imageSource: "qrc:/images/icon-voucher.png"
            text: dialog.balances.tournamentTicketVouchers
            tooltipText: qsTrId("currency_view_vouchers_tooltip")
        }
    ]

    buttons: [
        VelmoButton {
            objectName: "news"
            imageSource: "qrc:/images/button-compendium-up.png"
            text: qsTrId("tournament_news")
            tooltipText: qsTrId("buttonbar_news_open_tooltip")
            onClicked: controller.onOpenNewsButtonClicked()
        },
        VelmoButton {
            objectName: "back"
            visible: !controller.characterController.showOverview
            enabled: visible
            text: qsTrId("back")
            onClicked: controller.characterController.returnToOverview()
        },
        VelmoCloseButton { objectName: "close"; onClicked: controller.requestClose() }
    ]

    ColumnLayout {
        spacing: 0

        VelmoTabBar {
            id: tabs

            objectName: "tabs"
            shownTab: controller.dialogTab - 1
            onTabRequested: controller.requestTabSwitch(index + 1)

            VelmoTab {
                imageSource: "qrc:/images/ui/sign-details.png"
                text: qsTrId("tournament_tab_information")
            }

            VelmoTab {
                imageSource: "qrc:/images/button-tournament-up.png"
                text: qsTrId("tournament_tab_leaderboard")
            }

            VelmoTab {
                imageSource: "qrc:/images/ui/sign-character.png"
                text: qsTrId("tournament_tab_characters")
            }
        }

        VelmoTabPages {
            currentIndex: tabs.currentIndex

            Component { TournamentInformationPage { page: controller.informationController } }
            Component { TournamentLeaderboardPage { page: controller.leaderboardController } }
            Component { TournamentCharacterPage { page: controller.characterController } }
        }
    }
}
