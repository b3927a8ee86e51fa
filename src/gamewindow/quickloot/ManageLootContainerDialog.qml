import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The settings of quick loot: at the left a container for each category, at the right the loot exceptions. From a list,
/// Tab leads into its current row; Delete clears or removes that row.
VelmoDialog {
    id: dialog

    readonly property bool showsWhitelist: controller.blackWhiteListType === LootList.Whitelist

    component Side: ColumnLayout {
        Layout.fillWidth: true
        spacing: VelmoStyle.marginNormal
    }

    implicitWidth: 608
    caption: qsTrId("managelootcontainer_caption")

    Connections {
        target: dialog.controller

        function onScrollDown() {
            categoryListView.currentIndex = categoryListView.count - 1;
        }
    }

    ColumnLayout {
        spacing: VelmoStyle.marginNormal

        RowLayout {
            spacing: VelmoStyle.marginWide

            Side {
                Layout.preferredWidth: 296

                VelmoText { styleType: "Section"; text: qsTrId("managelootcontainer_containers_caption") }

                VelmoListView {
                    id: categoryListView

                    objectName: "categoryListView"
                    Layout.fillWidth: true
                    Layout.preferredHeight: 9 * VelmoStyle.pictureRowHeight + 2
                    focus: true
                    striped: true
                    model: dialog.controller.lootContainers
                    searchRole: "categoryName"
                    delegate: LootContainerRow {
                        info: modelData
                        locked: info.isLockedByPremium && !dialog.controller.isPremium
                    }

                    Keys.onDeletePressed: if (currentItem) currentItem.clear()
                }

                VelmoCheckBox {
                    text: qsTrId("managelootcontainer_use_main_backpack_as_fallback")
                    tooltipText: qsTrId("managelootcontainer_use_main_backpack_as_fallback_tooltip")
                    checked: dialog.controller.useMainBackpackAsFallback
                    onToggled: dialog.controller.useMainBackpackAsFallback = checked
                }
            }

            Side {
                Layout.preferredWidth: 268

                VelmoText { styleType: "Section"; text: qsTrId("managelootcontainer_blacklist_whitelist_caption") }

                Row {
                    spacing: VelmoStyle.marginWide

                    VelmoRadioButton {
                        text: qsTrId("managelootcontainer_blacklist")
                        checked: !dialog.showsWhitelist
                        onClicked: dialog.controller.requestLootBlackWhitelistSwitch(LootList.Blacklist)
                    }

                    VelmoRadioButton {
                        text: qsTrId("managelootcontainer_whitelist")
                        checked: dialog.showsWhitelist
                        onClicked: dialog.controller.requestLootBlackWhitelistSwitch(LootList.Whitelist)
                    }
                }

                VelmoSearchField {
                    objectName: "lootSearch"
                    Layout.fillWidth: true
                    text: dialog.controller.filterString
                    onSearchRequested: dialog.controller.filterString = text
                }

                VelmoListView {
                    id: itemsListView

                    /// Of the current row, which displays another type when one above it goes.
                    property int chosenType: 0

                    function followChosenType() {
                        currentIndex = model.rowOfType(chosenType);
                    }

                    objectName: "itemsListView"
                    Layout.fillWidth: true
                    Layout.fillHeight: true
                    model: dialog.controller.listItems
                    searchRole: "typeName"
                    emptyText: dialog.controller.filterString !== "" ? qsTrId("managelootcontainer_nothing_found")
                                                                     : qsTrId("managelootcontainer_list_empty")
                    subject: dialog.controller.blackWhiteListType + dialog.controller.filterString
                    returnActivates: true
                    onSelected: chosenType = entryAt(index).typeID
                    onActivated: dialog.controller.showItemDetails(entryAt(index).typeID)
                    onCountChanged: Qt.callLater(followChosenType)

                    Connections {
                        target: itemsListView.model

                        function onDataChanged() {
                            Qt.callLater(itemsListView.followChosenType);
                        }
                    }

                    Keys.onDeletePressed: {
                        if (currentIndex < 0)
                            return;
                        dialog.controller.removeItemFromList(chosenType);
                        // The view would follow only with the next frame, and the key may repeat before that.
                        flickable.forceLayout();
                        select(currentIndex);
                    }

                    delegate: VelmoPictureRow {
                        id: listed

                        text: TextHelper.capitalizeEachWordInString(model.typeName)
                        textColor: model.highlightText ? VelmoStyle.marked : VelmoStyle.ivory
                        picture: ContainerSlot {
                            mouseAreaEnabled: false
                            objectAppearanceInstanceTypeId: model.typeID
                            lootvalueImageSourceUnderItem: model.lootvalueImageSourceUnderItem
                            lootvalueImageSourceOverItem: model.lootvalueImageSourceOverItem
                        }

                        VelmoButton {
                            objectName: "removeFromList"
                            focusPolicy: listed.selected || activeFocus ? Qt.TabFocus : Qt.NoFocus
                            imageSource: "/images/ui/sign-minus.png"
                            tooltipText: dialog.showsWhitelist
                                         ? qsTrId("managelootcontainer_remove_from_loot_whitelist_button_tooltip")
                                         : qsTrId("managelootcontainer_remove_from_loot_blacklist_button_tooltip")
                            onClicked: {
                                itemsListView.forceActiveFocus();
                                dialog.controller.removeItemFromList(model.typeID);
                            }
                        }
                    }
                }

                Row {
                    spacing: VelmoStyle.marginNormal

                    VelmoButton {
                        text: dialog.showsWhitelist ? qsTrId("managelootcontainer_add_to_loot_whitelist")
                                                    : qsTrId("managelootcontainer_add_to_loot_blacklist")
                        onClicked: dialog.controller.requestAddItemBlackWhitelist()
                    }

                    VelmoButton {
                        text: dialog.showsWhitelist ? qsTrId("managelootcontainer_delete_loot_whitelist")
                                                    : qsTrId("managelootcontainer_delete_loot_blacklist")
                        enabled: !dialog.controller.isListEmpty
                        // It has just cleared the list.
                        onEnabledChanged: {
                            if (!enabled && focus)
                                itemsListView.focus = true;
                        }
                        onClicked: dialog.controller.requestClearItemBlackWhitelist()
                    }
                }
            }
        }

        VelmoPanelWithCaption {
            Layout.fillWidth: true
            caption: dialog.controller.isPremium ? qsTrId("managelootcontainer_premium_account")
                                                 : qsTrId("managelootcontainer_free_account")

            RowLayout {
                spacing: VelmoStyle.marginWide

                VelmoNotice {
                    imageSource: dialog.controller.isPremium ? "/images/dailyreward/icon-have-premium.png"
                                                             : "/images/dailyreward/icon-get-premium.png"
                    text: dialog.controller.isPremium
                          ? qsTrId("managelootcontainer_loot_container_for_premium") + "\n"
                            + qsTrId("managelootcontainer_filter_options_for_premium")
                          : qsTrId("managelootcontainer_loot_container_for_free") + "\n"
                            + qsTrId("managelootcontainer_filter_options_for_free")
                }

                VelmoPremiumButton {
                    visible: !dialog.controller.isPremium
                    imageSource: ""
                    onClicked: dialog.controller.getPremiumClicked()
                }
            }
        }
    }

    buttons: VelmoCloseButton { onClicked: dialog.controller.close() }
}
