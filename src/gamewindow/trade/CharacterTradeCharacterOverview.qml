import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// An auction at a glance: the character, its bid and its end at the left, items and highlights at the right.
VelmoPanelWithCaption {
    id: overview

    /// A TCharacterTradeDialogController.
    property QtObject controller
    property bool editable: false
    readonly property QtObject character: controller.characterData
    readonly property QtObject auction: controller.auctionConfiguration
    readonly property int cMAXIMUM_HIGHLIGHT_COUNT: 5
    readonly property int cMAXIMUM_ITEMS_COUNT: 4
    readonly property bool hasRoomForHighlight: auction.selectedHighlightCount < cMAXIMUM_HIGHLIGHT_COUNT
    readonly property bool hasRoomForItem: auction.selectedItemCount < cMAXIMUM_ITEMS_COUNT
    readonly property int labelWidth: 88
    readonly property int highlightHeight: 20

    /// With a CharacterTradeEnums.ConfigurationState.
    signal pickRequested(int what)

    caption: qsTrId("charactertrade_character_overview_caption").arg(character.characterName)

    Item {
        implicitHeight: 146
        // Nothing is known until the server has answered.
        visible: overview.character.characterName !== ""

        VelmoFigure {
            id: figure

            width: 84
            height: 84

            VelmoOutfit {
                readonly property QtObject look: overview.character.outfitConfiguration

                width: 64
                height: 64
                scaleFactor: 2
                colors: look
                outfit.typeid: look.id
                outfit.firstAddOn: look.firstAddOn
                outfit.secondAddOn: look.secondAddOn
            }
        }

        Column {
            x: figure.width + VelmoStyle.marginWide
            y: VelmoStyle.marginWide
            width: right.x - x - VelmoStyle.marginWide

            VelmoLine { width: parent.width; text: overview.character.characterName }

            VelmoText {
                readonly property string level: TextHelper.formatNumberWithThousandSeparators(
                                                    overview.character.characterLevel)

                styleType: "Normal"
                text: qsTrId("charactertrade_level").arg(level)
            }

            VelmoText { styleType: "Normal"; text: overview.character.characterProfession }
            VelmoLine { width: parent.width; styleType: "Label"; text: overview.character.characterWorldType }
        }

        GridLayout {
            anchors.bottom: parent.bottom
            columns: 2
            columnSpacing: 0
            rowSpacing: VelmoStyle.marginSmall

            VelmoText {
                Layout.preferredWidth: overview.labelWidth
                styleType: "Label"
                text: qsTrId("charactertrade_auction_start_bid_text")
            }

            RowLayout {
                Layout.minimumHeight: VelmoStyle.controlHeight
                spacing: VelmoStyle.marginSmall

                VelmoAmount {
                    imageSource: "/images/icon-velmocointransferable.png"
                    text: overview.editable ? "" : TextHelper.formatNumberWithThousandSeparators(overview.auction.minimumBid)
                }

                VelmoNumberField {
                    objectName: "bid"
                    Layout.preferredWidth: 130
                    visible: overview.editable
                    buttonsVisible: false
                    value: overview.auction.minimumBid
                    field.tooltipText: qsTrId("charactertrade_tooltip_minimum_bid", overview.auction.minimumMinimumBid)
                                           .arg(overview.auction.minimumMinimumBid)
                    field.isWrong: overview.auction.minimumBid < overview.auction.minimumMinimumBid
                    onValueModified: overview.auction.minimumBid = value
                }
            }

            VelmoText {
                styleType: "Label"
                text: qsTrId("charactertrade_auction_end_time_text")
            }

            RowLayout {
                Layout.minimumHeight: VelmoStyle.controlHeight
                spacing: VelmoStyle.marginSmall

                VelmoText { text: TextHelper.formatDateTimeWithTimeZoneBerlin(overview.auction.auctionEndTimestamp) }

                VelmoButton {
                    objectName: "editEnd"
                    visible: overview.editable
                    imageSource: "/images/icon-edit.png"
                    tooltipText: qsTrId("charactertrade_change_auction_end_time")
                    onClicked: overview.pickRequested(CharacterTradeEnums.AuctionEnd)
                }
            }
        }

        Item {
            id: right

            readonly property int indent: 70

            x: 290
            width: parent.width - x

            VelmoText {
                anchors.verticalCenter: items.verticalCenter
                styleType: "Label"
                text: qsTrId("charactertrade_items")
            }

            Row {
                id: items

                x: right.indent
                height: VelmoStyle.containerSlotSize
                spacing: VelmoStyle.marginNormal

                Repeater {
                    model: overview.controller.characterOverviewItemsModel

                    ContainerSlot {
                        slotTooltip: TextHelper.capitalizeEachWordInString(model.name)
                        objectAppearanceInstanceTypeId: model.id
                        objectAppearanceInstanceCumulativeCount: Math.min(model.amount, 100)

                        VelmoHeaderButton {
                            anchors.right: parent.right
                            visible: overview.editable
                            activeFocusOnTab: true
                            sign: "close"
                            tooltipText: qsTrId("charactertrade_remove_item_tooltip")
                            onClicked: overview.controller.removeItem(model.id)
                        }
                    }
                }

                VelmoButton {
                    objectName: "addItem"
                    width: VelmoStyle.containerSlotSize
                    height: width
                    visible: overview.editable && overview.hasRoomForItem
                    imageSource: "/images/skin/classic/icon-add.png"
                    tooltipText: qsTrId("charactertrade_add_item_tooltip")
                    onClicked: overview.pickRequested(CharacterTradeEnums.Items)
                }

                Repeater {
                    model: overview.editable ? 0 : overview.cMAXIMUM_ITEMS_COUNT - overview.auction.selectedItemCount

                    ContainerSlot { mouseAreaEnabled: false }
                }
            }

            VelmoText {
                y: highlights.y
                height: overview.highlightHeight
                verticalAlignment: Text.AlignVCenter
                styleType: "Label"
                text: qsTrId("charactertrade_highlights")
            }

            Column {
                id: highlights

                x: right.indent
                y: items.height + VelmoStyle.marginWide
                width: right.width - x

                Repeater {
                    model: overview.controller.characterOverviewHighlightsModel

                    RowLayout {
                        width: highlights.width
                        height: overview.highlightHeight
                        spacing: VelmoStyle.marginNormal

                        Image { source: model.categoryicon }

                        VelmoLine {
                            Layout.fillWidth: true
                            styleType: "Normal"
                            text: model.highlight
                        }

                        VelmoHeaderButton {
                            visible: overview.editable
                            activeFocusOnTab: true
                            sign: "close"
                            tooltipText: qsTrId("charactertrade_remove_highlight_tooltip")
                            onClicked: overview.controller.removeHighlight(model.highlightid)
                        }
                    }
                }

                VelmoButton {
                    objectName: "addHighlight"
                    height: overview.highlightHeight
                    visible: overview.editable && overview.hasRoomForHighlight
                    imageSource: "/images/skin/classic/icon-add-small.png"
                    text: qsTrId("charactertrade_add_highlight")
                    tooltipText: qsTrId("charactertrade_add_highlight_tooltip")
                    onClicked: overview.pickRequested(CharacterTradeEnums.Highlights)
                }
            }
        }
    }
}
