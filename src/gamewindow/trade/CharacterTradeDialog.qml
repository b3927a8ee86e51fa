import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Puts the character up for auction in three steps. The upper half shows the auction, the lower what the step needs.
VelmoDialog {
    id: dialog

    property int step: controller.isAuctionRefused ? CharacterTradeEnums.Confirmation : CharacterTradeEnums.Conditions
    property int picked: CharacterTradeEnums.None
    readonly property QtObject auction: controller.auctionConfiguration
    readonly property bool mayGoOn: step === CharacterTradeEnums.Conditions ? !controller.hasUnfulfilledConditions
                                  : step === CharacterTradeEnums.Configuration && auction.minimumBid >= auction.minimumMinimumBid

    function goTo(target) {
        picked = CharacterTradeEnums.None;
        step = target;
        if (step === CharacterTradeEnums.Conditions) {
            next.forceActiveFocus();
            controller.requestConditions();
        }
        if (step === CharacterTradeEnums.Confirmation) {
            controller.requestCheckConfiguration();
            previous.forceActiveFocus();
        }
    }

    function goOn() {
        // The bid's field is left before it is hidden.
        next.forceActiveFocus();
        if (mayGoOn)
            goTo(step + 1);
    }

    /// Return leads through the steps, but starts the auction only on its own button.
    function returnPressed() {
        if (mayGoOn)
            goOn();
    }

    width: 600
    height: 531
    caption: qsTrId("charactertrade_dialog_caption").arg(step + 1)
    footer: VelmoCurrentBalanceView {
        objectName: "auctionBalance"
        width: 86
        imageSource: "qrc:/images/icon-velmocointransferable.png"
        text: storeAndResourceBalanceHelper.storeBalance.confirmedBalanceString
        tooltipText: qsTrId("currency_view_velmocoins_transferable_tooltip")
    }
    buttons: [
        VelmoButton {
            id: previous

            objectName: "previous"
            enabled: dialog.step !== CharacterTradeEnums.Conditions
            text: qsTrId("previous")
            onClicked: dialog.goTo(dialog.step - 1)
        },
        VelmoButton {
            id: next

            objectName: "next"
            visible: dialog.step !== CharacterTradeEnums.Confirmation
            enabled: dialog.mayGoOn
            primary: dialog.step !== CharacterTradeEnums.Confirmation
            text: qsTrId("next")
            onClicked: dialog.goOn()
        },
        VelmoButton {
            objectName: "confirm"
            visible: dialog.step === CharacterTradeEnums.Confirmation
            enabled: !controller.hasConfirmationError
            primary: dialog.step === CharacterTradeEnums.Confirmation
            text: qsTrId("charactertrade_confirm_button_text")
            onClicked: {
                controller.requestConfirmConfiguration();
                controller.requestClose();
            }
        },
        VelmoCancelButton { onClicked: controller.requestClose() }
    ]

    ColumnLayout {
        spacing: VelmoStyle.marginNormal

        CharacterTradeCharacterOverview {
            id: overview

            Layout.fillWidth: true
            controller: dialog.controller
            editable: dialog.step === CharacterTradeEnums.Configuration
            onPickRequested: dialog.picked = what
        }

        Loader {
            Layout.fillWidth: true
            Layout.fillHeight: true
            sourceComponent: dialog.step === CharacterTradeEnums.Conditions ? conditions
                           : dialog.step === CharacterTradeEnums.Confirmation ? confirmation
                           : dialog.picked === CharacterTradeEnums.AuctionEnd ? endPicker
                           : dialog.picked === CharacterTradeEnums.Items ? itemPicker
                           : dialog.picked === CharacterTradeEnums.Highlights ? highlightPicker
                           : hint
        }

        Component {
            id: conditions

            CharacterTradeNotifications {
                hintText: qsTrId("charactertrade_conditions_hint_text")
                model: controller.conditionsModel
            }
        }

        Component {
            id: confirmation

            CharacterTradeNotifications {
                hintText: qsTrId("charactertrade_confirmation_hint_text")
                model: controller.confirmationsModel
            }
        }

        Component {
            id: hint

            CharacterTradeHintText {}
        }

        Component {
            id: endPicker

            CharacterTradeAuctionEndDateTimePicker { auction: dialog.auction }
        }

        Component {
            id: itemPicker

            CharacterTradeItemPicker {
                model: controller.itemsModel
                mayAdd: overview.hasRoomForItem
                onItemSelected: controller.addItem(selectedAppearanceTypeID)
            }
        }

        Component {
            id: highlightPicker

            CharacterTradeHighlightPicker {
                model: controller.highlightsModel
                mayAdd: overview.hasRoomForHighlight
                onHighlightSelected: controller.addHighlight(selectedHighlightID)
            }
        }
    }
}
