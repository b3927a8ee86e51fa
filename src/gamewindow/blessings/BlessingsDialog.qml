import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The character's blessings, what a death would cost with them, and when they came and went.
VelmoDialog {
    id: dialog

    readonly property QtObject info: controller.blessingsData
    readonly property var blessings: Array.from(info.blessingsWithCharges)

    width: 600
    caption: qsTrId("blessings_dialog_caption")
    footer: VelmoPremiumButton {
        visible: !dialog.info.isPremium
        onClicked: controller.requestOpenStoreWithPremiumCategory()
    }
    buttons: VelmoCloseButton { onClicked: controller.close() }

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        VelmoWell {
            content: Grid {
                id: grid

                flow: Grid.TopToBottom
                columns: 2
                rowSpacing: VelmoStyle.marginNormal
                columnSpacing: 2 * VelmoStyle.marginWide

                Repeater {
                    model: dialog.blessings
                    delegate: BlessingRow {
                        width: Math.floor((grid.width - grid.columnSpacing) / grid.columns)
                        blessing: modelData
                        needed: !dialog.info.hasAdventurersBlessing
                        onOfferRequested: controller.requestOpenStoreWithBlessingOffer(blessing.blessingId)
                    }
                }
            }
        }

        VelmoPanelWithCaption {
            Layout.fillWidth: true
            caption: qsTrId("blessings_dialog_death_caption")

            ColumnLayout {
                spacing: VelmoStyle.marginSmall

                Repeater {
                    model: [dialog.info.promotionLossReductionText].concat(dialog.info.deathPenaltyText)
                    delegate: VelmoParagraph { text: modelData }
                }
            }
        }

        VelmoTableView {
            objectName: "blessingHistory"
            Layout.fillWidth: true
            Layout.preferredHeight: 112
            model: dialog.info.blessingHistory
            emptyText: qsTrId("blessings_dialog_no_history")

            VelmoTableColumn {
                role: "timestamp"
                title: qsTrId("blessings_dialog_date")
                width: 140
            }

            VelmoTableColumn {
                role: "blessingWasGained"
                width: 26
                delegate: Image {
                    fillMode: Image.Pad
                    source: value ? "qrc:/images/icon-yes.png" : "qrc:/images/icon-no.png"
                }
            }

            VelmoTableColumn {
                role: "description"
                title: qsTrId("blessings_dialog_history")
                stretches: true
            }
        }
    }
}
