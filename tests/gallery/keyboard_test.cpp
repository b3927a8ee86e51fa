#include "eventually.h"
#include "qmlcomponents/quickitems.h"
#include "showndocument.h"

#include <QClipboard>
#include <QSignalSpy>

namespace {

constexpr char Form[] = R"(
    VelmoDialog {
        property var log: []

        buttons: [
            VelmoButton { objectName: "ok"; text: "Ok"; primary: true; onClicked: log.push("ok") },
            VelmoButton { objectName: "cancel"; text: "Cancel"; cancels: true; onClicked: log.push("cancel") }
        ]

        ColumnLayout {
            VelmoTextField { objectName: "name"; focus: true }
            VelmoComboBox { objectName: "vocation"; model: ["Druid", "Knight", "Paladin"] }
            VelmoCheckBox { objectName: "hidden"; text: "Hidden" }
            Row {
                VelmoRadioButton { objectName: "sell"; text: "Sell"; checked: true }
                VelmoRadioButton { objectName: "buy"; text: "Buy" }
                VelmoRadioButton { text: "Never"; enabled: false }
            }
            VelmoSlider { objectName: "amount"; from: 1; to: 10; stepSize: 1 }
            VelmoNumberField { objectName: "price"; from: 5; to: 50; value: 10 }
            VelmoTextArea { objectName: "note" }
            VelmoListView {
                objectName: "list"
                implicitHeight: 60
                model: 100
                delegate: VelmoListRow { text: index }
            }
        }
    })";

}

TEST(Keyboard, TabFollowsReadingOrder)
{
    TShownDocument form(Form);
    const TNames order = {"name", "vocation", "hidden", "sell", "amount", "price", "note", "list", "ok", "cancel"};

    TNames forward = {form.focus()};
    for (std::size_t i = 1; i < order.size(); ++i) {
        form.press(Qt::Key_Tab);
        forward.push_back(form.focus());
    }
    EXPECT_EQ(forward, order);

    TNames backward = {form.focus()};
    for (std::size_t i = 1; i < order.size(); ++i) {
        form.press(Qt::Key_Backtab, Qt::ShiftModifier);
        backward.insert(backward.begin(), form.focus());
    }
    EXPECT_EQ(backward, order);
}

TEST(Keyboard, ReturnPressesThePrimaryButtonAndEscapeCancels)
{
    TShownDocument form(Form);
    form.type("Anna");
    form.press(Qt::Key_Enter, Qt::ControlModifier | Qt::KeypadModifier);
    form.press(Qt::Key_Return);
    form.press(Qt::Key_Escape);
    EXPECT_EQ(form.log(), TNames({"ok", "cancel"}));
    EXPECT_EQ(form.value("name", "text"), "Anna");

    form.find("ok")->setEnabled(false);
    form.press(Qt::Key_Enter);
    EXPECT_EQ(form.log().size(), 2u);
}

TEST(Keyboard, ReturnFindsAButtonThatTellsWhyItRests)
{
    TShownDocument form(R"(
        VelmoDialog {
            property var log: []

            buttons: VelmoControlPlace {
                restingText: "Choose first."
                VelmoButton { objectName: "ok"; text: "Ok"; primary: true; onClicked: log.push("ok") }
            }
            VelmoTextField { focus: true }
        })");
    EXPECT_EQ(form.find("ok")->width(), 84) << "as wide as other buttons of dialogs";
    form.press(Qt::Key_Return);
    EXPECT_EQ(form.log(), TNames({"ok"}));
}

TEST(Keyboard, ReturnPressesTheButtonThatHasTheKeyboard)
{
    TShownDocument form(Form);
    form.find("cancel")->forceActiveFocus(Qt::TabFocusReason);
    EXPECT_TRUE(form.value("cancel", "showsFocus").toBool());
    form.press(Qt::Key_Return);
    form.press(Qt::Key_Space);
    EXPECT_EQ(form.log(), TNames({"cancel", "cancel"}));
}

TEST(Keyboard, GoesOnFromAButtonThatRestsOrIsHidden)
{
    for (const char* state : {"enabled", "visible"}) {
        SCOPED_TRACE(state);
        TShownDocument form(R"(
            VelmoDialog {
                id: dialog
                property var log: []
                property bool isAsking: false
                buttons: VelmoButton { primary: true; cancels: true; onClicked: dialog.log.push("close") }
                Loader {
                    sourceComponent: Row {
                        // The current entry of a view has the focus in there.
                        ListView { model: 2; delegate: Item {} }
                        VelmoTextField { objectName: "name"; focus: true }
                        VelmoButton {
                            objectName: "invite"
                            onClicked: { dialog.isAsking = true; dialog.log.push("invite"); }
                            )" +
                            QByteArray(state) +
                            R"(: !dialog.isAsking
                        }
                        VelmoTextField { objectName: "note" }
                    }
                }
            })");
        for (const auto& [key, next] : {std::pair(Qt::Key_Tab, "note"), {Qt::Key_Backtab, "name"}}) {
            form.root()->setProperty("isAsking", false);
            form.root()->setProperty("log", QVariantList());
            form.find("invite")->forceActiveFocus(Qt::TabFocusReason);
            for (const Qt::Key press : {Qt::Key_Return, Qt::Key_Return, Qt::Key_Space})
                form.press(press);
            EXPECT_EQ(form.log(), TNames({"invite"})) << "the others are not meant for the dialog";
            form.root()->setProperty("isAsking", false);
            EXPECT_EQ(form.focus(), "invite");
            form.press(Qt::Key_Return);
            form.press(key);
            EXPECT_EQ(form.focus(), next);
        }
        form.find("invite")->forceActiveFocus(Qt::TabFocusReason);
        form.press(Qt::Key_Escape);
        EXPECT_EQ(form.log().back(), "close");
    }
}

TEST(Keyboard, ADialogWithoutFieldsStartsAtItsPrimaryButton)
{
    TShownDocument question(R"(
        VelmoDialog {
            buttons: [VelmoButton { objectName: "no"; text: "No" }, VelmoButton { objectName: "yes"; primary: true }]
        })");
    EXPECT_EQ(question.focus(), "yes");
    EXPECT_TRUE(question.value("yes", "showsFocus").toBool());
}

TEST(Keyboard, TabStaysInsideADialog)
{
    TShownDocument window(R"(
        Item {
            width: 400
            height: 300
            VelmoButton { objectName: "below"; text: "Below" }
        })");
    QQuickItem* shield =
        velmo::qmlcomponents::createMouseShieldItem(window.view.engine(), window.root(), window.root());
    QQuickItem* placeholder = velmo::qmlcomponents::findPlaceholderItem(shield);
    ASSERT_TRUE(placeholder);

    QQmlComponent component(window.view.engine());
    component.setData(R"(
        import QtQuick 2.15
        import "qrc:/qmlcomponents"
        VelmoDialog { buttons: [VelmoButton { objectName: "a"; primary: true }, VelmoButton { objectName: "b" }] })",
                      {});
    auto* dialog = qobject_cast<QQuickItem*>(component.create());
    ASSERT_TRUE(dialog) << component.errorString().toStdString();
    dialog->setParent(shield);
    dialog->setParentItem(placeholder);
    QMetaObject::invokeMethod(dialog, "takeKeyboard");

    TNames visited;
    for (int i = 0; i < 4; ++i) {
        visited.push_back(window.focus());
        window.press(Qt::Key_Tab);
    }
    EXPECT_EQ(visited, TNames({"a", "b", "a", "b"}));
}

TEST(Keyboard, ChangesEveryControl)
{
    TShownDocument form(Form);
    const struct {
        const char* control;
        Qt::Key key;
        const char* property;
        QVariant value;
    } steps[] = {
        {"vocation", Qt::Key_Down, "currentIndex", 1}, {"hidden", Qt::Key_Space, "checked", true},
        {"sell", Qt::Key_Right, "checked", false},     {"amount", Qt::Key_Right, "value", 2.0},
        {"amount", Qt::Key_PageUp, "value", 3.0},      {"amount", Qt::Key_End, "value", 10.0},
        {"amount", Qt::Key_Home, "value", 1.0},        {"price", Qt::Key_Up, "value", 11},
        {"list", Qt::Key_Down, "currentIndex", 0},     {"list", Qt::Key_Down, "currentIndex", 1},
        {"list", Qt::Key_End, "currentIndex", 99},     {"list", Qt::Key_PageUp, "currentIndex", 97},
        {"list", Qt::Key_Up, "currentIndex", 96},      {"list", Qt::Key_Home, "currentIndex", 0},
        {"list", Qt::Key_Up, "currentIndex", 0},
    };
    for (const auto& step : steps) {
        auto* control = form.find(step.control);
        if (!control->hasActiveFocus())
            control->forceActiveFocus(Qt::TabFocusReason);
        form.press(step.key);
        EXPECT_EQ(form.value(step.control, step.property), step.value) << step.control << ' ' << step.key;
    }
    EXPECT_EQ(form.focus(), "list");
    EXPECT_TRUE(form.value("buy", "checked").toBool());
}

TEST(Keyboard, ArrowsSkipDisabledRadioButtons)
{
    TShownDocument form(Form);
    form.find("sell")->forceActiveFocus(Qt::TabFocusReason);
    form.press(Qt::Key_Down);
    EXPECT_EQ(form.focus(), "buy");
    form.press(Qt::Key_Down);
    EXPECT_EQ(form.focus(), "sell");
    EXPECT_TRUE(form.value("sell", "checked").toBool());
}

TEST(Keyboard, TabLeadsToTheChosenRadioButtonOrTheFirst)
{
    TShownDocument form(R"(
        Column {
            VelmoTextField { objectName: "before" }
            Row {
                VelmoRadioButton { enabled: false }
                VelmoRadioButton { objectName: "sell" }
                VelmoRadioButton { objectName: "buy" }
            }
            VelmoTextField { objectName: "after" }
        })");
    for (const char* stop : {"sell", "buy"}) {
        form.find("before")->forceActiveFocus(Qt::TabFocusReason);
        form.press(Qt::Key_Tab);
        EXPECT_EQ(form.focus(), stop);
        form.press(Qt::Key_Tab);
        EXPECT_EQ(form.focus(), "after");
        form.press(Qt::Key_Backtab, Qt::ShiftModifier);
        EXPECT_EQ(form.focus(), stop);
        form.find("buy")->setProperty("checked", true);
    }
}

TEST(Keyboard, ArrowsMoveInAGrid)
{
    // Eleven cells in rows of four; two rows are seen.
    TShownDocument grid(R"(VelmoGridView {
        property var log: []
        focus: true
        width: 4 * cellWidth + 20
        height: 2 * cellHeight + 8
        model: 11
        delegate: ContainerSlot { slotID: index; onClicked: log.push("clicked " + SlotID) }
        onSelected: log.push(index)
        onActivated: log.push("activated " + index)
    })");
    const std::pair<Qt::Key, int> steps[] = {
        {Qt::Key_Down, 0},  {Qt::Key_Left, 0},   {Qt::Key_Up, 0},     {Qt::Key_Right, 1},    {Qt::Key_Down, 5},
        {Qt::Key_Down, 9},  {Qt::Key_Down, 9},   {Qt::Key_PageUp, 5}, {Qt::Key_Right, 6},    {Qt::Key_Right, 7},
        {Qt::Key_Down, 10}, {Qt::Key_Right, 10}, {Qt::Key_Home, 0},   {Qt::Key_PageDown, 4}, {Qt::Key_End, 10},
    };
    for (const auto& [key, index] : steps) {
        grid.press(key);
        EXPECT_EQ(grid.root()->property("currentIndex"), index) << key;
    }
    EXPECT_TRUE(eventually([&] { return grid.root()->property("scrolled").toReal() > 0; })) << "the last row is shown";

    grid.press(Qt::Key_Home);
    grid.root()->setProperty("log", QVariantList());
    const TLongDoubleClick quickly;
    QTest::mouseDClick(&grid.view, Qt::LeftButton, {}, QPoint(60, 20));
    EXPECT_EQ(grid.log(), TNames({"1", "clicked 1", "1", "activated 1"}));
}

TEST(Keyboard, ArrowsLeadToACardAgainWhenTheirOwnRests)
{
    TShownDocument form(R"(
        import "qrc:/qml"

        VelmoDialog {
            property int known: 3

            CardGrid {
                id: grid
                cards: ["Bat", "Cat", "Rat"]
                delegate: VelmoFigureCard {
                    objectName: grid.cards[index] || ""
                    visible: objectName !== ""
                    enabled: index < known
                }
            }
        })");
    form.find("Rat")->forceActiveFocus(Qt::TabFocusReason);
    form.root()->setProperty("known", 1);
    form.press(Qt::Key_Right);
    EXPECT_EQ(form.focus(), "Bat");
}

TEST(Keyboard, AGridScrollsNoFurtherThanToItsCurrentCell)
{
    TShownDocument window(R"(
        Item {
            VelmoGridView {
                objectName: "grid"
                width: 216
                height: 118
                model: 40
                currentIndex: 6
                delegate: ContainerSlot {}
            }
        })");
    QTest::qWait(50);
    EXPECT_EQ(window.value("grid", "scrolled").toReal(), 0);
}

TEST(Keyboard, ALoneSlotIsClickedWithSpace)
{
    TShownDocument slot(R"(ContainerSlot {
        property var log: []
        focus: true
        slotID: 7
        onClicked: log.push(SlotID)
    })");
    EXPECT_TRUE(slot.root()->property("showsFocus").toBool());
    slot.press(Qt::Key_Space);
    EXPECT_EQ(slot.log(), TNames({"7"}));
}

TEST(Keyboard, ComboBoxOpensChoosesAndCloses)
{
    TShownDocument form(Form);
    form.find("vocation")->forceActiveFocus(Qt::TabFocusReason);
    form.press(Qt::Key_Space);
    form.press(Qt::Key_Down);
    form.press(Qt::Key_Down);
    form.press(Qt::Key_Return);
    EXPECT_EQ(form.value("vocation", "displayText"), "Paladin");

    form.press(Qt::Key_Space);
    form.press(Qt::Key_Up);
    form.press(Qt::Key_Escape);
    EXPECT_EQ(form.value("vocation", "displayText"), "Paladin");
    EXPECT_TRUE(form.log().empty()) << "the open list takes Return and Escape";

    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Enter})
        form.press(key);
    EXPECT_EQ(form.log(), TNames({"ok", "ok"})) << "and the closed one leaves them to the dialog";
}

TEST(Keyboard, NumberFieldKeepsToItsRange)
{
    TShownDocument form(R"(
        Item {
            VelmoNumberField { objectName: "price"; from: 5; to: 5000000; value: 1000; stepSize: 100 }
            VelmoTextField { objectName: "other"; y: 30 }
        })");
    auto* field = form.value("price", "field").value<QQuickItem*>();
    const auto shown = [&] { return field->property("text").toString().toStdString(); };
    const auto showsSeparated = [&](const char* number) {
        return std::ranges::any_of(field->childItems(), [=](const QQuickItem* item) {
            return item->isVisible() && item->property("text") == number;
        });
    };
    const auto typeAnew = [&](const char* text) {
        field->forceActiveFocus(Qt::TabFocusReason);
        QMetaObject::invokeMethod(field, "selectAll");
        form.type(text);
    };
    const struct {
        const char* typed;
        int value;
        const char* shown;
        const char* shownAfterwards;
    } cases[] = {
        {"2", 1000, "2", "5"}, // half typed until the field is left
        {"4321", 4321, "4321", "4321"},
        {"-7,5x", 75, "75", "75"},                  // only digits
        {"3000000", 3000000, "3000000", "3000000"}, // not "3e+06"
        {"9999999", 5000000, "5000000", "5000000"},
    };
    EXPECT_TRUE(showsSeparated("1,000"));
    for (const auto& c : cases) {
        typeAnew(c.typed);
        EXPECT_EQ(form.value("price", "value"), c.value) << c.typed;
        EXPECT_EQ(shown(), c.shown) << c.typed;
        form.find("other")->forceActiveFocus();
        EXPECT_EQ(shown(), c.shownAfterwards) << c.typed;
    }
    EXPECT_TRUE(showsSeparated("5,000,000"));
    field->forceActiveFocus();
    EXPECT_FALSE(showsSeparated("5,000,000")) << "whoever types there sees digits alone";
    form.press(Qt::Key_Up);
    EXPECT_EQ(shown(), "5000000");
    form.press(Qt::Key_Down);
    EXPECT_EQ(shown(), "4999900");
}

TEST(Keyboard, ANumberIsTypedInPlaceOfTheOldOne)
{
    TShownDocument form(R"(
        Item {
            VelmoNumberField { objectName: "bid"; y: 30; width: 200; to: Number.MAX_SAFE_INTEGER; buttonsVisible: false }
            VelmoTextField { objectName: "other"; width: 200; focus: true }
        })");
    const auto click = [&](QPoint jitter) {
        const QPoint place(190, 40);
        QTest::mousePress(&form.view, Qt::LeftButton, {}, place);
        QTest::mouseMove(&form.view, place + jitter);
        QTest::mouseRelease(&form.view, Qt::LeftButton, {}, place + jitter);
    };
    auto* field = form.value("bid", "field").value<QQuickItem*>();
    const auto typed = [&](const char* digits) {
        form.type(digits);
        return field->property("text").toString().toStdString();
    };

    click({});
    EXPECT_EQ(typed("4000"), "4000");
    click({});
    EXPECT_EQ(typed("5").size(), 5u) << "a second click chooses a place in it";
    form.find("other")->forceActiveFocus();
    click({-2, 1});
    EXPECT_EQ(typed("9"), "9");
    form.find("other")->forceActiveFocus();
    form.press(Qt::Key_Tab);
    EXPECT_EQ(typed("5000000000"), "5000000000");
    EXPECT_EQ(form.value("bid", "value").toLongLong(), 5'000'000'000);
    form.find("bid")->setProperty("value", 0);
    EXPECT_EQ(typed("7"), "7") << "another one while it is typed in";
}

TEST(Keyboard, ADigitTooManyMakesTheLargestNumber)
{
    TShownDocument form("VelmoNumberField { objectName: \"price\" }");
    form.value("price", "field").value<QQuickItem*>()->forceActiveFocus(Qt::TabFocusReason);
    form.type("1000000000");
    EXPECT_EQ(form.value("price", "value"), 999'999'999);
}

TEST(Keyboard, ASlowClickLeadsIntoAFieldToo)
{
    TShownDocument form(R"(
        Item {
            VelmoTextField { objectName: "password"; y: 30; width: 200 }
            VelmoTextField { objectName: "email"; width: 200; focus: true }
        })");
    QGuiApplication::styleHints()->setMousePressAndHoldInterval(1);
    QTest::mousePress(&form.view, Qt::LeftButton, {}, {100, 40});
    EXPECT_TRUE(eventually([&] { return form.focus() == "password"; }));
    QTest::mouseRelease(&form.view, Qt::LeftButton, {}, {100, 40});
    EXPECT_EQ(form.focus(), "password");
}

TEST(Keyboard, ANumberBeingTypedStaysWhateverTheDocumentMakesOfIt)
{
    TShownDocument form(R"(
        import "qrc:/qml"
        Item {
            MarketAmountInput { objectName: "coins"; packetSize: 25; largest: 5000 }
            VelmoTextField { objectName: "other"; y: 30 }
        })");
    auto* field = form.value("amountField", "field").value<QQuickItem*>();
    field->forceActiveFocus(Qt::TabFocusReason);
    form.type("2610");
    EXPECT_EQ(form.value("coins", "value"), 2600);
    EXPECT_EQ(field->property("text"), "2610");
    for (const char* typed : {"2610", "7"}) {
        field->forceActiveFocus(Qt::TabFocusReason);
        form.press(Qt::Key_A, Qt::ControlModifier);
        form.type(typed);
        form.press(Qt::Key_Return);
        form.find("other")->forceActiveFocus();
        EXPECT_EQ(field->property("text"), typed) << "also when the field is left";
        EXPECT_FALSE(form.value("coins", "showsValue").toBool()) << "and nothing is traded";
    }
    QMetaObject::invokeMethod(form.find("coins"), "set", Q_ARG(QVariant, 25));
    EXPECT_EQ(field->property("text"), "25") << "for another offer";
    field->forceActiveFocus(Qt::TabFocusReason);
    form.press(Qt::Key_Up);
    EXPECT_EQ(field->property("text"), "50");
    EXPECT_TRUE(form.value("coins", "showsValue").toBool());
}

TEST(Keyboard, APastedNumberCountsAsATypedOne)
{
    TShownDocument form("VelmoNumberField { objectName: \"price\"; from: 5; to: 500; value: 10 }");
    auto* const field = form.value("price", "field").value<QQuickItem*>();
    field->forceActiveFocus(Qt::TabFocusReason);
    const struct {
        const char* pasted;
        const char* text;
        int value;
    } cases[] = {
        {"25", "25", 25},   {"2.5", "25", 25},           {"1,500", "25", 25}, {"-30", "25", 25}, {"30 gold", "25", 25},
        {"30\n", "25", 25}, {"12345678901", "500", 500}, {"3", "3", 500},     {"", "", 500},
    };
    for (const auto& c : cases) {
        QGuiApplication::clipboard()->setText(c.pasted);
        form.press(Qt::Key_A, Qt::ControlModifier);
        form.press(Qt::Key_V, Qt::ControlModifier);
        EXPECT_EQ(field->property("text"), c.text) << c.pasted;
        EXPECT_EQ(form.value("price", "value"), c.value) << c.pasted;
        EXPECT_EQ(form.value("price", "showsValue").toBool(), QString::number(c.value) == c.text) << c.pasted;
    }
}

TEST(Keyboard, NothingIsBoughtUntilTheNumberIsWhatIsShown)
{
    TShownDocument form(R"(
        import "qrc:/qml"
        VelmoDialog {
            id: dialog
            property var log: []
            readonly property bool isWhole: pieces.showsValue && coins.showsValue && price.showsValue
            buttons: VelmoButton {
                objectName: "buy"
                primary: true
                enabled: dialog.isWhole
                onClicked: dialog.log.push([pieces.value, coins.value, price.value].join(" "))
            }
            Column {
                VelmoNumberField { id: pieces; objectName: "pieces"; from: 1; to: 100; value: 80 }
                MarketAmountInput { id: coins; packetSize: 25; largest: 5000; value: 2300 }
                VelmoNumberField { id: price; objectName: "price"; value: 80 }
            }
        })");
    const auto buy = [&] {
        QTest::mouseClick(&form.view, Qt::LeftButton, {}, form.find("buy")->mapToScene({5, 5}).toPoint());
    };
    const struct {
        const char* field;
        const char* typed;
        const char* completed;
        const char* bought;
    } cases[] = {
        {"pieces", "", "1", "1 2300 80"},          {"amountField", "", "25", "1 25 80"},
        {"amountField", "50", nullptr, "1 50 80"}, {"price", "", "0", "1 50 0"},
        {"price", "7", nullptr, "1 50 7"},
    };
    for (const auto& c : cases) {
        form.root()->setProperty("log", QVariantList());
        auto* const field = form.value(c.field, "field").value<QQuickItem*>();
        field->forceActiveFocus(Qt::TabFocusReason);
        form.press(Qt::Key_Delete);
        form.type(c.typed);
        if (c.completed) {
            buy();
            EXPECT_EQ(form.log(), TNames()) << c.typed;
            form.press(Qt::Key_Return);
            EXPECT_EQ(form.log(), TNames()) << "it was not seen before";
            EXPECT_EQ(field->property("text"), c.completed);
        }
        form.press(Qt::Key_Return);
        EXPECT_EQ(form.log(), TNames({c.bought}));
    }
}

TEST(Keyboard, NumberFieldFollowsItsRange)
{
    TShownDocument form(R"(
        Item {
            property int least: 1
            property int most: 100
            property int amount: 80
            property var log: []
            VelmoNumberField {
                objectName: "amount"
                from: least
                to: most
                value: amount
                onValueModified: { log.push(value); amount = value; }
            }
        })");
    const auto setAndWait = [&](std::initializer_list<std::pair<const char*, int>> changes) {
        for (const auto& [name, value] : changes)
            form.root()->setProperty(name, value);
        QCoreApplication::processEvents();
        return form.value("amount", "value").toInt();
    };
    EXPECT_EQ(setAndWait({{"most", 50}}), 50);
    EXPECT_EQ(setAndWait({{"least", 60}, {"most", 90}}), 60);
    EXPECT_EQ(setAndWait({{"least", 1}, {"most", 20}, {"amount", 7}}), 7);
    EXPECT_EQ(form.log(), TNames({"50", "60"})) << "a value that comes with its range is not touched";
}

TEST(Keyboard, ArrowsChooseTabsAndTabLeadsToThePage)
{
    TShownDocument tabs(R"(
        Column {
            VelmoTabBar {
                onTabRequested: page.forceActiveFocus()
                VelmoTab { objectName: "offers"; text: "Offers" }
                VelmoTab { text: "Store"; enabled: false }
                VelmoTab { objectName: "history"; text: "History" }
            }
            VelmoTextField { id: page; objectName: "page" }
        })");
    tabs.find("offers")->forceActiveFocus(Qt::TabFocusReason);
    for (const char* expected : {"history", "offers"}) {
        tabs.press(Qt::Key_Right);
        EXPECT_EQ(tabs.focus(), expected);
        EXPECT_TRUE(tabs.value(expected, "checked").toBool());
    }
    tabs.press(Qt::Key_Tab);
    EXPECT_EQ(tabs.focus(), "page");
}

TEST(Keyboard, UsersLeaveTheBindingsToTheController)
{
    TShownDocument form(R"(
        Column {
            property int chosen: 3
            VelmoNumberField { objectName: "price"; value: chosen }
            VelmoSlider { objectName: "amount"; to: 10; stepSize: 1; value: chosen }
            VelmoListView { objectName: "list"; model: 10; currentIndex: chosen; delegate: VelmoListRow {} }
        })");
    const std::pair<const char*, const char*> values[] = {
        {"price", "value"}, {"amount", "value"}, {"list", "currentIndex"}};
    for (const auto& [control, value] : values) {
        form.find(control)->forceActiveFocus(Qt::TabFocusReason);
        form.press(qstrcmp(control, "price") == 0 ? Qt::Key_Up : Qt::Key_End);
        EXPECT_NE(form.value(control, value), 3) << control;
    }
    form.root()->setProperty("chosen", 5);
    for (const auto& [control, value] : values)
        EXPECT_EQ(form.value(control, value), 5) << control;
}

TEST(Keyboard, SearchFieldWaitsForTheLastKey)
{
    TShownDocument search(R"(
        FocusScope {
            focus: true
            property var log: []
            property bool closed: false
            Keys.onEscapePressed: closed = true
            VelmoSearchField { focus: true; onSearchRequested: log.push(text) }
        })");
    search.setTimers(60'000);
    search.type("ring");
    EXPECT_TRUE(search.log().empty());
    search.setTimers(1);
    EXPECT_TRUE(eventually([&] { return !search.log().empty(); }));
    search.press(Qt::Key_Escape);
    EXPECT_EQ(search.log(), TNames({"ring", ""}));
    EXPECT_FALSE(search.root()->property("closed").toBool());
    search.press(Qt::Key_Escape);
    EXPECT_TRUE(search.root()->property("closed").toBool());
}

TEST(Keyboard, AKeyThatLeavesTheSearchFieldFindsWhatWasTyped)
{
    TShownDocument search(R"(
        Column {
            property var log: []
            VelmoSearchField { objectName: "pages"; onSearchRequested: log.push(text); KeyNavigation.down: list }
            VelmoSearchField {
                objectName: "market"
                onSearchRequested: log.push(text)
                Keys.onDownPressed: list.forceActiveFocus()
            }
            VelmoTextField { id: list; objectName: "list"; onActiveFocusChanged: if (activeFocus) log.push("list") }
        })");
    search.setTimers(60'000);
    const std::pair<const char*, Qt::Key> cases[] = {
        {"pages", Qt::Key_Down}, {"market", Qt::Key_Down}, {"market", Qt::Key_Tab}};
    for (const auto& [field, key] : cases) {
        search.find(field)->setProperty("text", QString());
        search.find(field)->forceActiveFocus();
        search.root()->setProperty("log", QVariantList());
        search.type("dog");
        search.press(key);
        EXPECT_EQ(search.log(), TNames({"dog", "list"})) << field << ' ' << key;
    }
}

TEST(Keyboard, TypingFindsARow)
{
    for (const char* model : {R"(searchRole: "name"
                                 model: [{ name: "Aldric" }, { name: "Mirelda" }, { name: "Mira Voss" }])",
                              R"(searchRole: "name"
                                 model: ListModel {
                                     ListElement { name: "Aldric" }
                                     ListElement { name: "Mirelda" }
                                     ListElement { name: "Mira Voss" }
                                 })",
                              R"(searchRole: "modelData"
                                 model: names.keys
                                 DropArea { id: names; keys: ["Aldric", "Mirelda", "Mira Voss"] })"}) {
        TShownDocument list(QByteArray(R"(VelmoListView {
            focus: true
            height: 90
            delegate: VelmoListRow {}
            )") + model + "}");
        list.setTimers(60'000);
        const auto row = [&] { return list.root()->property("currentIndex"); };
        list.type("m");
        EXPECT_EQ(row(), 1);
        list.type("ira v");
        EXPECT_EQ(row(), 2);
        list.root()->setProperty("typedText", "");
        list.type("M");
        EXPECT_EQ(row(), 1);
        list.type("x");
        EXPECT_EQ(row(), 1);
    }
}
