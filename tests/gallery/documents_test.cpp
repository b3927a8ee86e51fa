#include "showndocument.h"

/// A question as a controller fills it in.
constexpr char Question[] = R"(
    Item {
        property var log: []
        width: 600
        height: 400

        VelmoMessageDialog {
            objectName: "question"
            caption: "Warning"
            message: "Leave <b>now</b>?"
            controller: QtObject {
                function onDialogButtonClicked(identifier) { log.push("clicked " + identifier); }
                function onDialogReturnKeyPressed() { log.push("return"); }
                function onDialogEscapeKeyPressed() { log.push("escape"); }
                function onDialogKeyPressed(key, modifiers) { log.push("key " + key + " " + modifiers); }
            }
            buttons: [{ label: "Store", identifier: 4 }, { label: "Yes", identifier: 2 }, { label: "No", identifier: 3 }]
        }
    })";

TEST(MessageDialog, LeavesKeysAndClicksToItsController)
{
    TShownDocument document(Question);
    document.press(Qt::Key_Escape);
    document.press(Qt::Key_J);
    document.press(Qt::Key_Space);
    document.press(Qt::Key_Return);
    EXPECT_EQ(document.log(), TNames({"escape", "key 74 0", "clicked 2", "clicked 2"}))
        << "the button that Return stands for has the keyboard at first";

    document.find("question")->setProperty("buttons", QVariantList());
    document.find("question")->forceActiveFocus();
    document.press(Qt::Key_Return);
    EXPECT_EQ(document.log().back(), "return");
}

TEST(ContextMenu, IsUsedWithTheArrowKeys)
{
    TShownDocument menu(R"(
        ContextMenuTemplate {
            id: menu
            property var log: []

            component Entry: QtObject {
                property string text
                property string shortcutString
                property bool isSeparator: false
                property bool checkable: false
                property bool checked: false
                signal triggered()
                signal toggled(bool on)
                onTriggered: menu.log.push(text)
                onToggled: menu.log.push(text + " " + on)
            }

            focus: true
            controller: QtObject {
                property list<QtObject> all: [
                    Entry { text: "Look"; shortcutString: "Shift" },
                    Entry { isSeparator: true },
                    Entry { text: "Show names"; checkable: true; checked: true }
                ]
                property var entries: [all[0], all[1], all[2]]
            }
        })");
    menu.press(Qt::Key_Down);
    menu.press(Qt::Key_Return);
    menu.press(Qt::Key_Down);
    menu.press(Qt::Key_Space);
    menu.press(Qt::Key_Down);
    menu.press(Qt::Key_Up);
    menu.press(Qt::Key_Enter);
    EXPECT_EQ(menu.log(), TNames({"Look", "Show names", "Show names false", "Show names", "Show names false"}));

    QTest::mouseClick(&menu.view, Qt::LeftButton, {}, {30, 12});
    EXPECT_EQ(menu.log().back(), "Look");
}

TEST(Table, GivesCellsTheirRolesAndAsksForSorting)
{
    TShownDocument table(R"(
        VelmoTableView {
            property var log: []
            width: 300
            height: 200
            focus: true
            model: ListModel {
                ListElement { seller: "Anna"; amount: 3 }
                ListElement { seller: "Brokk"; amount: 12 }
            }
            onHeaderClicked: log.push("sort " + column)
            onSelected: log.push("row " + index)
            onActivated: log.push("open " + index)

            VelmoTableColumn { title: "Seller"; role: "seller"; stretches: true }
            VelmoTableColumn {
                title: "Amount"
                role: "amount"
                delegate: VelmoText { objectName: "cell" + row; text: value + " by " + record.seller }
            }
        })");
    EXPECT_EQ(table.value("cell1", "text"), "12 by Brokk");

    QTest::mouseClick(&table.view, Qt::LeftButton, {}, {280, 9});
    QTest::mouseDClick(&table.view, Qt::LeftButton, {}, {50, 45});
    table.press(Qt::Key_Up);
    table.press(Qt::Key_Backtab, Qt::ShiftModifier);
    table.press(Qt::Key_Space);
    EXPECT_EQ(table.log(), TNames({"sort 1", "row 1", "row 1", "open 1", "row 0", "sort 1"}));
}

TEST(ScrollArea, PassesTheWheelOnAtItsEnd)
{
    TShownDocument list(R"(
        Item {
            property int passed: 0
            width: 200
            height: 100

            MouseArea { anchors.fill: parent; onWheel: ++parent.passed }

            VelmoListView {
                objectName: "list"
                anchors.fill: parent
                model: 8
                delegate: VelmoListRow { text: index }
            }
        })");
    const auto turn = [&](int degrees) {
        QWheelEvent event(QPointF(50, 50), list.view.mapToGlobal(QPoint(50, 50)), {}, {0, degrees * 8}, Qt::NoButton,
                          Qt::NoModifier, Qt::NoScrollPhase, false);
        QCoreApplication::sendEvent(&list.view, &event);
    };
    auto* view = list.value("list", "view").value<QQuickItem*>();
    turn(-15);
    EXPECT_EQ(view->property("contentY"), 46) << "8 rows of 18 in 98 pixels";
    EXPECT_EQ(list.root()->property("passed"), 0);
    turn(-15);
    EXPECT_EQ(list.root()->property("passed"), 1);
    turn(15);
    EXPECT_EQ(view->property("contentY"), 0);
}

TEST(ContainerSlot, TellsClicksFromDrags)
{
    TShownDocument slot(R"(
        ContainerSlot {
            property var log: []
            slotID: 7
            onClicked: log.push("click " + SlotID + " " + MouseButton)
            onStartDrag: log.push("drag " + SlotID)
        })");
    QTest::mouseClick(&slot.view, Qt::RightButton, {}, {10, 10});
    QTest::mousePress(&slot.view, Qt::LeftButton, {}, {10, 10});
    for (const int x : {12, 14, 15, 30})
        QTest::mouseMove(&slot.view, {x, 10});
    EXPECT_EQ(slot.log(), TNames({"click 7 2", "drag 7"}));
    QTest::mouseRelease(&slot.view, Qt::LeftButton, {}, {30, 10});
}

TEST(SidebarWidget, KeepsItsHeightWhileItIsFolded)
{
    TShownDocument widget(R"(
        VelmoSidebarWidget {
            minContentHeight: 40
            maxContentHeight: 200
            initialContentHeight: 100
        })");
    const auto* root = widget.root();
    EXPECT_EQ(root->property("initialHeight"), 119);
    EXPECT_EQ(root->property("minHeight"), 59);
    EXPECT_EQ(root->height(), 59);

    QMetaObject::invokeMethod(widget.root(), "applyInitialContentHeight");
    EXPECT_EQ(root->height(), 119);
    widget.root()->setProperty("maximized", false);
    EXPECT_EQ(root->height(), 18);
    EXPECT_EQ(root->property("maximizedContentHeight"), 100);
    widget.root()->setProperty("maxContentHeight", 80);
    EXPECT_EQ(root->property("maximizedContentHeight"), 80);
}
