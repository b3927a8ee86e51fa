import QtQuick 2.15
import QtQuick.Window 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The preys and the hunting tasks, a page each.
VelmoDialog {
    id: dialog

    component Balance: VelmoAmount {
        sunk: true
        width: VelmoStyle.numberFieldMinWidth
    }

    /// The keyboard is in a choice, or comes back to one that rests. Return must not press "Close" then.
    readonly property bool isChoosing: {
        let item = restingControl() || Window.activeFocusItem;
        while (item && !(item instanceof PreyChoice))
            item = item.parent;
        return Boolean(item);
    }

    /// A page that was just made, or a card that has changed, leaves the keyboard with nothing that takes it. A card
    /// that waits for the server keeps it.
    readonly property bool isKeyboardIdle: activeFocus && Window.activeFocusItem !== null
                                           && !Window.activeFocusItem.activeFocusOnTab && restingControl() === null

    function takeIdleKeyboard() {
        if (isKeyboardIdle)
            closeButton.forceActiveFocus(Qt.TabFocusReason);
    }

    width: 880
    height: 597
    caption: qsTrId("prey_caption")

    footer: [
        Balance {
            width: VelmoStyle.textFieldMinWidth
            text: controller.goldBalance
        },
        Balance {
            imageSource: "qrc:/images/icon-prey-wildcard.png"
            text: TextHelper.formatNumberWithThousandSeparators(controller.preyWildcards)
            tooltipText: TextHelper.capitalizeEachWordInString(qsTrId("currency_view_preywildcard_tooltip"))
        },
        VelmoButton {
            objectName: "getMoreWildcards"
            color: "blue"
            imageSource: "qrc:/images/icon-store-16x10.png"
            tooltipText: qsTrId("prey_get_more_prey_wildcards_tooltip")
            onClicked: controller.preyPageController.getMorePreyWildcardsClicked()
        },
        Balance {
            imageSource: "qrc:/images/preyhuntingtask-tokens.png"
            text: TextHelper.formatNumberWithThousandSeparators(controller.preyHuntingTaskTokens)
            tooltipText: qsTrId("preyhuntingtask_tokens_tooltip")
        }
    ]

    onIsKeyboardIdleChanged: Qt.callLater(takeIdleKeyboard)

    // With the keyboard on this button, Tab turns the pages, and Down leads into the shown one.
    buttons: VelmoCloseButton {
        id: closeButton

        primary: !dialog.isChoosing
        onClicked: controller.close()
        Keys.onTabPressed: tabs.tabRequested(1 - tabs.shownTab)
        Keys.onBacktabPressed: tabs.tabRequested(1 - tabs.shownTab)
        Keys.onDownPressed: pages.nextItemInFocusChain().forceActiveFocus(Qt.TabFocusReason)
    }

    Item {
        VelmoTabBar {
            id: tabs

            width: parent.width
            shownTab: controller.activeTab - 1
            onTabRequested: controller.requestTabSwitch(index + 1)

            VelmoTab {
                text: qsTrId("prey_preyview_function")
                imageSource: "qrc:/images/icon-prey-preycreature.png"
            }

            VelmoTab {
                text: qsTrId("prey_huntingtask_function")
                imageSource: "qrc:/images/icon-prey-preythuntingtask.png"
            }
        }

        VelmoTabPages {
            id: pages

            anchors.fill: parent
            anchors.topMargin: tabs.height
            currentIndex: tabs.currentIndex

            Component {
                PreyPreyPage { controller: dialog.controller.preyPageController }
            }

            Component {
                PreyHuntingTasksPage {
                    controller: dialog.controller.huntingTasksPageController
                    smoothFiltering: dialog.controller.preyPageController.clientSettingSmoothFiltering
                }
            }
        }
    }
}
