import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// An object with its slots, and what can be done with the chosen one: bind an imbuement to it, or clear it.
VelmoDialog {
    id: dialog

    readonly property QtObject imbuement: controller.currentImbuementData
    readonly property QtObject existing: controller.existingImbuement
    readonly property bool lacksPremium: imbuement.premiumOnly && !controller.isPremium
    readonly property bool hasSources: !imbuement.isDummyWhenNoImbuementAvailable
                                       && imbuement.enoughAstralSourcesForImbuement && !lacksPremium

    function canPay(price) {
        return price <= storeAndResourceBalanceHelper.totalGoldBalance;
    }

    /// Asks first, so that Return spends nothing by itself.
    function returnPressed() {
        if (existing === null && plainAttempt.mayTry)
            controller.requestImbue(false);
        else
            controller.close();
    }

    component Price: VelmoAmount {
        property real gold

        styleType: dialog.canPay(gold) ? "" : "ModifierNegative"
    }

    component Attempt: VelmoPanelWithCaption {
        id: attempt

        property string success
        property real price
        property string priceText
        property alias action: button.text
        property alias buttonName: button.objectName
        property alias primary: button.primary
        property alias mayTry: button.enabled

        signal chosen()

        Layout.fillWidth: true
        Layout.preferredWidth: 100

        GridLayout {
            columns: 3
            columnSpacing: VelmoStyle.marginWide
            rowSpacing: VelmoStyle.marginSmall

            VelmoText {
                styleType: "Label"
                text: qsTrId("imbuing_success")
            }

            VelmoText { text: attempt.success }

            VelmoButton {
                id: button

                Layout.rowSpan: 2
                Layout.alignment: Qt.AlignRight
                minimumWidth: 118
                enabled: dialog.hasSources && dialog.canPay(attempt.price)
                onClicked: attempt.chosen()
            }

            VelmoText {
                styleType: "Label"
                text: qsTrId("imbuing_price")
            }

            Price {
                Layout.fillWidth: true
                gold: attempt.price
                text: attempt.priceText
            }
        }
    }

    width: 600
    caption: qsTrId("imbuing_caption")
    footer: [
        VelmoCurrentBalanceView {},
        VelmoButton {
            objectName: "getPremium"
            visible: dialog.lacksPremium
            color: "blue"
            imageSource: "qrc:/images/premium/icon-premium-small.png"
            text: qsTrId("get_premium")
            onClicked: controller.requestOpenStoreWithPremiumCategory()
        }
    ]
    buttons: VelmoButton {
        objectName: "close"
        primary: dialog.existing !== null || !plainAttempt.mayTry
        cancels: true
        text: qsTrId("close")
        onClicked: controller.close()
    }

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        RowLayout {
            spacing: VelmoStyle.marginNormal

            VelmoWell {
                Layout.fillWidth: false
                Layout.preferredWidth: 70
                Layout.preferredHeight: 70

                ContainerSlot {
                    anchors.centerIn: parent
                    scale: 2
                    mouseAreaEnabled: false
                    slotBackgroundVisible: false
                    look: controller.imbuedItem
                }
            }

            Row {
                id: places

                readonly property var slots: Array.from(controller.imbuementSlots)

                function choose(step) {
                    const next = slots.findIndex(slot => slot.isActiveInUi) + step;
                    if (next >= 0 && next < slots.length && slots[next].isAvailableForImbuement)
                        controller.requestSelectImbuementSlot(next);
                }

                objectName: "slots"
                spacing: VelmoStyle.marginNormal
                activeFocusOnTab: true
                focus: true
                Keys.onLeftPressed: choose(-1)
                Keys.onRightPressed: choose(1)

                Repeater {
                    model: places.slots

                    VelmoButton {
                        width: 70
                        height: 70
                        focusPolicy: Qt.NoFocus
                        enabled: modelData.isAvailableForImbuement
                        useButtonShouldBeChecked: true
                        buttonShouldBeChecked: modelData.isActiveInUi
                        showsFocus: places.activeFocus && modelData.isActiveInUi
                        onClicked: controller.requestSelectImbuementSlot(modelData.slotId)

                        Image {
                            anchors.centerIn: parent
                            source: modelData.imageSource
                            smooth: false
                        }
                    }
                }
            }

            ColumnLayout {
                Layout.leftMargin: VelmoStyle.marginNormal
                Layout.alignment: Qt.AlignTop
                spacing: VelmoStyle.marginSmall

                VelmoText {
                    styleType: "Title"
                    text: dialog.existing === null ? qsTrId("imbuing_empty_slot") : qsTrId("imbuing_imbued_slot")
                }

                VelmoParagraph {
                    Layout.fillWidth: true
                    styleType: "Label"
                    text: dialog.existing === null ? qsTrId("imbuing_empty_slot_hint") : qsTrId("imbuing_imbued_slot_hint")
                }
            }
        }

        VelmoPanelWithCaption {
            Layout.fillWidth: true
            caption: qsTrId("imbuing_imbuement")

            ColumnLayout {
                spacing: VelmoStyle.marginWide

                RowLayout {
                    enabled: dialog.existing === null
                    spacing: VelmoStyle.marginNormal

                    VelmoComboBox {
                        objectName: "category"
                        Layout.preferredWidth: 200
                        model: controller.imbuementCategories
                        currentIndex: controller.categoryIndex
                        onActivated: controller.requestSelectImbuementCategory(index)
                    }

                    VelmoComboBox {
                        objectName: "imbuement"
                        Layout.fillWidth: true
                        model: controller.imbuementNamesForCategory
                        currentIndex: controller.imbuementIndex
                        onActivated: controller.requestSelectImbuement(index)
                    }
                }

                RowLayout {
                    spacing: VelmoStyle.marginWide

                    VelmoWell {
                        Layout.fillWidth: false
                        Layout.preferredWidth: 66
                        Layout.preferredHeight: 66

                        Image {
                            anchors.centerIn: parent
                            source: dialog.imbuement.imageSource
                            smooth: false
                        }
                    }

                    ColumnLayout {
                        Layout.alignment: Qt.AlignTop
                        spacing: VelmoStyle.marginSmall

                        VelmoText {
                            Layout.fillWidth: true
                            styleType: "Title"
                            elide: Text.ElideRight
                            text: dialog.imbuement.name
                        }

                        VelmoParagraph {
                            Layout.fillWidth: true
                            maximumLineCount: 2
                            elide: Text.ElideRight
                            text: dialog.imbuement.description

                            VelmoTooltip { elided: parent }
                        }

                        VelmoText {
                            visible: dialog.existing === null && !dialog.imbuement.isDummyWhenNoImbuementAvailable
                            styleType: "Label"
                            text: qsTrId("imbuing_lasts").arg(dialog.imbuement.totalDuration)
                        }
                    }
                }

                Item {
                    Layout.fillWidth: true
                    implicitHeight: 42

                    RowLayout {
                        anchors.fill: parent
                        visible: dialog.existing === null
                        spacing: VelmoStyle.marginNormal

                        Repeater {
                            model: Array.from(dialog.imbuement.astralSources)

                            VelmoWell {
                                Layout.preferredWidth: 100
                                Layout.fillHeight: true

                                ContainerSlot {
                                    x: VelmoStyle.marginSmall
                                    anchors.verticalCenter: parent.verticalCenter
                                    visible: modelData.name !== ""
                                    mouseAreaEnabled: false
                                    look: modelData.look
                                }

                                Column {
                                    x: 44
                                    width: parent.width - x
                                    anchors.verticalCenter: parent.verticalCenter
                                    visible: modelData.name !== ""

                                    VelmoText {
                                        width: parent.width
                                        elide: Text.ElideRight
                                        text: TextHelper.capitalizeEachWordInString(modelData.name)
                                    }

                                    Row {
                                        spacing: VelmoStyle.marginSmall

                                        Image {
                                            source: modelData.hasEnoughToImbue ? "qrc:/images/icon-yes.png"
                                                                               : "qrc:/images/icon-no.png"
                                            smooth: false
                                        }

                                        VelmoText {
                                            styleType: modelData.hasEnoughToImbue ? "Normal" : "ModifierNegative"
                                            text: modelData.resourceString
                                        }
                                    }
                                }
                            }
                        }
                    }

                    VelmoWell {
                        anchors.fill: parent
                        visible: dialog.existing !== null
                        content: RowLayout {
                            spacing: VelmoStyle.marginWide

                            VelmoText {
                                styleType: "Label"
                                text: qsTrId("imbuing_time_left")
                            }

                            VelmoBar {
                                Layout.fillWidth: true
                                filled: dialog.existing === null ? 0 : dialog.existing.remainingDurationPercentage
                            }

                            VelmoText { text: dialog.existing === null ? "" : dialog.existing.remainingDuration }
                        }
                    }
                }
            }
        }

        Item {
            Layout.fillWidth: true
            implicitHeight: attempts.implicitHeight

            RowLayout {
                id: attempts

                width: parent.width
                visible: dialog.existing === null
                spacing: VelmoStyle.marginWide

                Attempt {
                    id: plainAttempt

                    caption: qsTrId("imbuing_without_charm")
                    success: dialog.imbuement.successRateString
                    price: dialog.imbuement.goldCost
                    priceText: dialog.imbuement.goldCostString
                    buttonName: "imbue"
                    primary: mayTry
                    action: qsTrId("imbuing_imbue")
                    onChosen: controller.requestImbue(false)
                }

                Attempt {
                    caption: qsTrId("imbuing_with_charm")
                    success: "100%"
                    price: dialog.imbuement.goldPlusProtectionGoldCost
                    priceText: dialog.imbuement.goldPlusProtectionGoldCostString
                    buttonName: "imbueSafely"
                    action: qsTrId("imbuing_imbue_safely")
                    onChosen: controller.requestImbue(true)
                }
            }

            VelmoPanelWithCaption {
                anchors.fill: parent
                visible: dialog.existing !== null
                caption: qsTrId("imbuing_clear_caption")

                RowLayout {
                    spacing: VelmoStyle.marginWide

                    VelmoText {
                        styleType: "Label"
                        text: qsTrId("imbuing_price")
                    }

                    Price {
                        gold: dialog.existing === null ? 0 : dialog.existing.clearingGoldCost
                        text: dialog.existing === null ? "" : dialog.existing.clearingGoldCostString
                    }

                    VelmoText {
                        Layout.fillWidth: true
                        styleType: "Label"
                        text: qsTrId("imbuing_clear_hint")
                    }

                    VelmoButton {
                        objectName: "clear"
                        minimumWidth: 118
                        enabled: dialog.existing !== null && dialog.canPay(dialog.existing.clearingGoldCost)
                        text: qsTrId("imbuing_clear")
                        onClicked: controller.requestClearImbuement()
                    }
                }
            }
        }
    }
}
