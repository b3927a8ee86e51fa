import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// All about one thing: what the server tells, who trades it, what it is worth as loot.
ColumnLayout {
    id: page

    property QtObject controller

    spacing: VelmoStyle.marginWide

    RowLayout {
        spacing: VelmoStyle.marginWide

        ContainerSlot {
            mouseAreaEnabled: false
            objectAppearanceInstanceTypeId: page.controller.selectedItem
            lootvalueImageSourceUnderItem: page.controller.lootValueBackgroundUrlSource
        }

        VelmoLine {
            objectName: "itemName"
            Layout.fillWidth: true
            styleType: "Title"
            text: page.controller.selectedItemName
        }

        VelmoText {
            styleType: "Label"
            text: qsTrId("iteminfo_loot_value")
        }

        VelmoAmount {
            objectName: "lootValue"
            text: page.controller.lootValueString
        }
    }

    VelmoScrollView {
        Layout.fillWidth: true
        Layout.fillHeight: true

        VelmoText {
            objectName: "itemDetails"
            width: parent.width
            styleType: "Normal"
            wrapMode: Text.Wrap
            textFormat: Text.RichText
            text: page.controller.inspectData ? page.controller.inspectData.objectInformation : ""
        }
    }

    RowLayout {
        Layout.maximumHeight: 128
        Layout.preferredHeight: 128
        spacing: VelmoStyle.marginWide

        Repeater {
            model: [
                { name: "buyers", caption: qsTrId("iteminfo_buyers"), lines: page.controller.npcBuyData },
                { name: "sellers", caption: qsTrId("iteminfo_sellers"), lines: page.controller.npcSellData }
            ]

            ColumnLayout {
                Layout.preferredWidth: 100
                spacing: VelmoStyle.marginSmall

                VelmoText {
                    styleType: "Section"
                    text: modelData.caption
                }

                VelmoListView {
                    objectName: modelData.name
                    Layout.fillWidth: true
                    Layout.fillHeight: true
                    model: modelData.lines
                    emptyText: qsTrId("iteminfo_nobody")

                    delegate: VelmoListRow { text: modelData }
                }
            }
        }
    }

    RowLayout {
        Layout.preferredHeight: 128
        Layout.maximumHeight: 128
        spacing: VelmoStyle.marginWide

        VelmoPanelWithCaption {
            Layout.fillWidth: true
            Layout.fillHeight: true
            caption: qsTrId("iteminfo_loot_value")

            ColumnLayout {
                spacing: VelmoStyle.marginNarrow

                VelmoRadioButton {
                    objectName: "npcPrice"
                    Layout.fillWidth: true
                    text: qsTrId("iteminfo_npc_price")
                    checked: page.controller.primaryLootValueSource === ItemPrices.Npc
                    onClicked: page.controller.requestPrimaryLootValueSelect(ItemPrices.Npc)

                    VelmoText {
                        anchors.right: parent.right
                        height: parent.height
                        verticalAlignment: Text.AlignVCenter
                        visible: page.controller.npcBuyData.length === 0
                        styleType: "Hint"
                        text: qsTrId("iteminfo_nobody_buys")
                    }
                }

                VelmoRadioButton {
                    objectName: "marketPrice"
                    Layout.fillWidth: true
                    text: qsTrId("iteminfo_market_price")
                    checked: page.controller.primaryLootValueSource === ItemPrices.Market
                    onClicked: page.controller.requestPrimaryLootValueSelect(ItemPrices.Market)

                    VelmoAmount {
                        anchors.right: parent.right
                        text: page.controller.marketValueString
                    }
                }

                RowLayout {
                    VelmoText {
                        Layout.fillWidth: true
                        styleType: "Label"
                        text: qsTrId("iteminfo_own_price")
                    }

                    VelmoNumberField {
                        readonly property int typeId: page.controller.selectedItem

                        objectName: "ownPrice"
                        Layout.preferredWidth: 100
                        buttonsVisible: false
                        enabled: page.controller.isPremium
                        to: 999999999
                        value: Number(page.controller.userDefinedValueString)
                        onValueModified: page.controller.requestCustomSaleValue(String(value))
                        onTypeIdChanged: show(value)
                        // The price counts at once; Return must not close the dialog as well.
                        Keys.onReturnPressed: event.accepted = true
                        Keys.onEnterPressed: event.accepted = true
                    }
                }

                VelmoText {
                    styleType: "Hint"
                    text: page.controller.isPremium ? qsTrId("iteminfo_own_price_hint")
                                                    : qsTrId("iteminfo_own_price_premium_hint")
                }
            }
        }

        VelmoPanelWithCaption {
            Layout.preferredWidth: 234
            Layout.maximumWidth: 234
            Layout.fillHeight: true
            caption: qsTrId("iteminfo_drops")

            ColumnLayout {
                spacing: VelmoStyle.marginNarrow

                VelmoCheckBox {
                    objectName: "trackItem"
                    enabled: checked || page.controller.canTrackAdditionalItems
                    text: qsTrId("iteminfo_track")
                    checked: page.controller.isTracked
                    onClicked: page.controller.requestItemTracking(checked)
                }

                VelmoCheckBox {
                    objectName: "listItem"
                    enabled: checked || page.controller.canBlackWhitelistAdditionalItems
                    text: page.controller.blackWhiteListType === LootList.Blacklist
                          ? qsTrId("iteminfo_leave_when_looting") : qsTrId("iteminfo_take_when_looting")
                    checked: page.controller.isLootBlackWhitelisted
                    onClicked: page.controller.requestItemBlackWhitelisting(checked)
                }

                VelmoParagraph {
                    styleType: "Hint"
                    text: page.controller.dropListsText
                }

                VelmoPremiumButton {
                    objectName: "getPremium"
                    Layout.alignment: Qt.AlignRight
                    visible: !page.controller.isPremium
                    imageSource: ""
                    onClicked: page.controller.requestOpenStoreWithPremiumTime()
                }
            }
        }
    }
}
