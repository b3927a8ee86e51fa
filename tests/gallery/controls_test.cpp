#include "eventually.h"
#include "showndocument.h"

#include <QClipboard>
#include <QSortFilterProxyModel>
#include <QStringListModel>

namespace {

QPoint centreOf(const QQuickItem* item)
{
    return item->mapToScene(item->boundingRect().center()).toPoint();
}

void click(TShownDocument& document, const char* name)
{
    QTest::mouseClick(&document.view, Qt::LeftButton, {}, centreOf(document.find(name)));
}

/// Waits until the layouts have placed their items.
void settle(TShownDocument& document)
{
    QCoreApplication::processEvents();
    document.view.grabWindow();
    QCoreApplication::processEvents();
}

}

TEST(Selection, StaysWhatTheControllerSaysWhenTheModelChanges)
{
    QStringListModel itemModel({"x", "y", "z"});
    TShownDocument window(R"(
        Row {
            id: root
            property var offers: ["a", "b", "c"]
            property int chosen: 2
            readonly property var shown: [list.view.currentIndex, table.view.currentIndex, grid.view.currentIndex,
                                          list.currentIndex, combo.currentIndex]
            VelmoListView { id: list; model: offers; currentIndex: chosen; delegate: VelmoListRow {} }
            VelmoTableView { id: table; width: 90; model: offers; currentIndex: chosen; VelmoTableColumn {} }
            VelmoGridView { id: grid; model: offers; currentIndex: chosen; delegate: Item {} }
            VelmoComboBox { id: combo; model: offers; currentIndex: chosen }
        })");
    const auto shown = [&] {
        settle(window);
        std::vector<int> indices;
        for (const QVariant& index : window.root()->property("shown").toList())
            indices.push_back(index.toInt());
        return indices;
    };
    const auto allShow = [&](int index) { EXPECT_EQ(shown(), std::vector(5, index)) << index; };
    for (const int chosen : {2, -1, 1}) {
        window.root()->setProperty("chosen", chosen);
        window.root()->setProperty("offers", QStringList({"d", "e", QString::number(chosen)}));
        allShow(chosen);
        window.root()->setProperty("offers", QVariant::fromValue(&itemModel));
        allShow(chosen);
        itemModel.setStringList({});
        settle(window);
        itemModel.setStringList({"x", "y", "z"});
        allShow(chosen);
        // The lists and their views follow the entry.
        itemModel.insertRow(0);
        const int moved = chosen < 0 ? -1 : chosen + 1;
        EXPECT_EQ(shown(), std::vector({moved, moved, moved, moved, chosen}));
    }
}

TEST(Selection, BelongsToItsEntry)
{
    QStringListModel names({"Ann", "Bat", "Cat", "Dog", "Eel", "Fox", "Gnu"});
    QSortFilterProxyModel found;
    found.setSourceModel(&names);
    TShownDocument window(R"(
        VelmoListView {
            width: 100; height: 200
            property string chosen: currentItem ? currentItem.text : ""
            delegate: VelmoListRow { text: model.display }
        })");
    window.root()->setProperty("model", QVariant::fromValue<QObject*>(&found));
    const auto rows = [&] {
        settle(window);
        std::string texts;
        for (int row = 0; row < found.rowCount(); ++row) {
            // What a click there chooses is what is read there.
            QTest::mouseClick(&window.view, Qt::LeftButton, {}, {50, 10 + 18 * row});
            texts += window.root()->property("chosen").toString().toStdString() + ' ';
        }
        return texts;
    };
    const auto choose = [&](const char* name) {
        const int row = found.match(found.index(0, 0), Qt::DisplayRole, name).value(0).row();
        QMetaObject::invokeMethod(window.root(), "select", Q_ARG(QVariant, row));
    };
    const auto chosenAfterFilter = [&](const char* pattern) {
        found.setFilterRegularExpression(pattern);
        settle(window);
        return window.root()->property("chosen").toString().toStdString();
    };

    choose("Eel");
    EXPECT_EQ(chosenAfterFilter("[BEG]"), "Eel");
    EXPECT_EQ(chosenAfterFilter(""), "Eel");
    EXPECT_EQ(rows(), "Ann Bat Cat Dog Eel Fox Gnu ");
    choose("Dog");
    EXPECT_EQ(chosenAfterFilter("[ACF]"), "") << "nobody acts on its neighbour";
    EXPECT_EQ(rows(), "Ann Cat Fox ");
    EXPECT_EQ(chosenAfterFilter(""), "Fox");
    EXPECT_EQ(rows(), "Ann Bat Cat Dog Eel Fox Gnu ");

    // What a search finds first is chosen at once, in the row of the choice before.
    choose("Ann");
    for (const auto& [pattern, first] : {std::pair("[BEG]", "Bat"), {"[CD]", "Cat"}, {"", "Ann"}}) {
        found.setFilterRegularExpression(pattern);
        choose(first);
        settle(window);
        EXPECT_EQ(window.root()->property("chosen").toString().toStdString(), first);
    }
}

TEST(Selection, ShadesOnlyTheRowUnderTheMouse)
{
    QStringListModel names({"a", "b", "c", "d"});
    TShownDocument window(R"(
        VelmoListView {
            property var litRows: Array.from(view.contentItem.children).filter(row => row.lit).map(row => row.text)
            width: 100; height: 200
            delegate: VelmoListRow { text: model.display }
        })");
    QQuickItem& list = *window.root();
    list.setProperty("model", QVariant::fromValue<QObject*>(&names));
    const auto shades = [&](const char* name) {
        return eventually([&] { return list.property("litRows").toStringList() == QStringList(name); });
    };
    const auto insert = [&](const char* name) {
        names.insertRow(0);
        names.setData(names.index(0), name);
    };

    QTest::mouseMove(&window.view, {50, 45});
    EXPECT_TRUE(shades("c"));
    insert("new");
    EXPECT_TRUE(shades("b")) << "though the mouse rests";

    // As when another dialog closes, and its answer changes the list beneath.
    list.setVisible(false);
    QTest::mouseMove(&window.view, {50, 46});
    list.setVisible(true);
    insert("newer");
    QMetaObject::invokeMethod(&list, "select", Q_ARG(QVariant, 0));
    EXPECT_TRUE(shades("a"));
}

TEST(Selection, BeginsAtTheTopOnlyWithOtherEntries)
{
    TShownDocument window(R"(
        VelmoListView {
            width: 100; height: 92
            property int entries: 40
            property string words
            subject: words
            model: Array.from({ length: entries }, (_, index) => words + index)
            delegate: VelmoListRow { text: modelData }
        })");
    const auto top = [&] {
        settle(window);
        return window.root()->property("view").value<QQuickItem*>()->property("contentY").toInt();
    };
    const auto scroll = [&] { QMetaObject::invokeMethod(window.root(), "scrollBy", Q_ARG(QVariant, 360)); };
    const auto set = [&](const char* property, const QVariant& value) {
        window.root()->setProperty(property, value);
        return top();
    };
    top();
    EXPECT_EQ(set("words", "a"), 0);
    scroll();
    EXPECT_EQ(top(), 360);
    EXPECT_EQ(set("entries", 39), 360);
    EXPECT_EQ(set("entries", 20), 20 * 18 - 90) << "as far as there are rows";
    EXPECT_EQ(set("entries", 40), 270);
    EXPECT_EQ(set("currentIndex", 0), 0);
    scroll();
    EXPECT_EQ(set("words", "b"), 0);
}

TEST(Selection, StepsOverHeadings)
{
    TShownDocument window(R"(
        VelmoTableView {
            width: 300; height: 300; focus: true
            headingRole: "heading"
            model: [{ heading: "Food" }, { price: 1204880 }, { heading: "Gear" }, { price: 7 }, { heading: "Empty" }]
            VelmoTableColumn { role: "price"; width: 200 }
        })");
    std::vector<int> visited;
    for (const Qt::Key key : {Qt::Key_Down, Qt::Key_Down, Qt::Key_Down, Qt::Key_Up, Qt::Key_End, Qt::Key_Home}) {
        window.press(key);
        visited.push_back(window.root()->property("currentIndex").toInt());
    }
    EXPECT_EQ(visited, std::vector({1, 3, 3, 1, 3, 1}));
    QTest::mouseClick(&window.view, Qt::LeftButton, {}, {50, 30});
    EXPECT_EQ(window.root()->property("currentIndex"), 1) << "a click on a heading";
    EXPECT_TRUE(window.findText("Gear"));
    EXPECT_TRUE(window.findText("1,204,880"));
}

TEST(Selection, TellsHowItStandsWithItsAnswer)
{
    TShownDocument window(R"(
        VelmoListView {
            width: 200; height: 92
            emptyText: "none"
            model: []
            delegate: VelmoListRow { text: "row " + modelData }
        })");
    const QString loading = qtTrId("data_loading_wait");
    const QStringList oldRows{"1", "2", "3", "4", "5"};
    const struct {
        QStringList rows;
        const char* state;
        QString shown;
    } cases[] = {
        {{}, "", "none"},
        {{}, "data_loading_wait", loading},
        {oldRows, "", ""},
        {oldRows, "data_loading_wait", ""},
    };
    for (const auto& c : cases) {
        window.root()->setProperty("model", c.rows);
        window.root()->setProperty("loadingText", c.state);
        settle(window);
        for (const QString& text : {QString("none"), loading})
            EXPECT_EQ(window.findText(text) != nullptr, text == c.shown)
                << c.rows.size() << " rows, " << c.state << ": " << qPrintable(text);
    }
}

TEST(Selection, MakesOnlyTheRowsThatAreSeen)
{
    const std::pair<const char*, const char*> lists[] = {{"VelmoListView", "VelmoListRow"}, {"VelmoGridView", "Item"}};
    for (const auto& [list, row] : lists) {
        const TShownDocument window(QByteArray("Item { width: 200; height: 100; property int made: 0;") + list +
                                    "{ anchors.fill: parent; model: 500; delegate: " + row +
                                    "{ Component.onCompleted: ++made } } }");
        // Rows that are asked for ahead come between the frames.
        QTest::qWait(100);
        EXPECT_LE(window.root()->property("made").toInt(), 20) << list;
    }
}

TEST(Buttons, CountEveryQuickClick)
{
    TShownDocument window(R"(
        Row {
            property int clicks: 0
            VelmoButton { objectName: "button"; onClicked: ++clicks }
            VelmoHeaderButton { objectName: "header"; sign: "up"; onClicked: ++clicks }
            VelmoTableHeader { objectName: "head"; width: 50; onClicked: ++clicks }
            VelmoActionSlot { objectName: "slot"; onClicked: ++clicks }
            VelmoCheckBox { objectName: "box"; onClicked: ++clicks }
        })");
    for (const char* name : {"button", "header", "head", "slot", "box"}) {
        window.root()->setProperty("clicks", 0);
        for (int i = 0; i < 3; ++i)
            QTest::mouseDClick(&window.view, Qt::LeftButton, {}, centreOf(window.find(name)));
        EXPECT_EQ(window.root()->property("clicks").toInt(), 6) << name;
    }
}

TEST(Buttons, WithWordsAreMeantOnce)
{
    TShownDocument window(R"(
        VelmoButton { property int clicks: 0; text: "Buy"; checkable: true; onClicked: ++clicks })");
    QTest::mouseDClick(&window.view, Qt::LeftButton);
    EXPECT_EQ(window.root()->property("clicks"), 1);
    EXPECT_EQ(window.root()->property("checked"), true);
    QTest::mouseClick(&window.view, Qt::LeftButton);
    EXPECT_EQ(window.root()->property("clicks"), 2);
    EXPECT_EQ(window.root()->property("checked"), false);
}

TEST(Buttons, WithWordsIgnoreTheSecondClickOnWhatCoveredThem)
{
    TShownDocument window(R"(
        Item {
            property int clicks: 0
            width: 100; height: 30
            VelmoButton { text: "Yes"; onClicked: ++clicks }
            VelmoButton { text: "Buy"; onClicked: { ++clicks; visible = false } }
        })");
    const auto click = [&] {
        QTest::mouseClick(&window.view, Qt::LeftButton, {}, {10, 10});
        window.view.grabWindow();
        return window.root()->property("clicks");
    };
    EXPECT_EQ(click(), 1);
    QTest::lastMouseTimestamp -= QTest::mouseDoubleClickInterval;
    EXPECT_EQ(click(), 1);
    EXPECT_EQ(click(), 2);
}

TEST(TextArea, RefusesWhatIsTooMuch)
{
    TShownDocument window(R"(VelmoTextArea { width: 200; focus: true; maximumLength: 6; text: "abcde" })");
    const auto text = [&] { return window.root()->property("text").toString().toStdString(); };
    window.press(Qt::Key_Home);
    window.type("123");
    EXPECT_EQ(text(), "1abcde");
    window.press(Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(text(), "abcde");

    QGuiApplication::clipboard()->setText("XYZ");
    window.press(Qt::Key_V, Qt::ControlModifier);
    EXPECT_EQ(text(), "Xabcde");
    window.press(Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(text(), "abcde");
}

TEST(TextArea, ScrollsByKeyboardWhatCanOnlyBeRead)
{
    TShownDocument window(R"(VelmoTextArea { height: 60; focus: true; readOnly: true; text: "a\n".repeat(20) })");
    window.press(Qt::Key_PageDown);
    EXPECT_GT(window.root()->property("scrolled").toReal(), 0);
}

TEST(Fields, BeginOnTheLeftInEveryLanguage)
{
    const TShownDocument document(R"(
        Column {
            VelmoTextField { objectName: "empty" }
            VelmoTextField { objectName: "number"; text: "42" }
            VelmoTextArea { readonly property int effectiveHorizontalAlignment: edit.effectiveHorizontalAlignment
                            objectName: "area" }
        })");
    for (const char* field : {"empty", "number", "area"})
        EXPECT_EQ(document.value(field, "effectiveHorizontalAlignment").toInt(), Qt::AlignLeft) << field;
}

TEST(SearchField, KeepsReturnWhileThereIsSomethingToSearchFor)
{
    TShownDocument window(R"(
        VelmoDialog {
            property var log: []
            buttons: VelmoButton { primary: true; onClicked: log.push("ok") }
            VelmoSearchField { focus: true; onSearchRequested: log.push("search " + text) }
        })");
    window.setTimers(60'000);
    window.press(Qt::Key_Return);
    EXPECT_EQ(window.log(), TNames({"ok"}));
    window.type("a");
    window.press(Qt::Key_Return);
    window.press(Qt::Key_Enter, Qt::KeypadModifier);
    window.press(Qt::Key_Backspace);
    window.press(Qt::Key_Return);
    EXPECT_EQ(window.log(), TNames({"ok", "search a", "search a", "search "}));
}

TEST(TabPages, AreMadeWhenShownAndGiveUpTheKeyboardWhenHidden)
{
    TShownDocument window(R"(
        VelmoTabPages {
            property var log: []
            width: 200; height: 100
            Component { VelmoTextField { objectName: "first"; Component.onCompleted: log.push("first") } }
            Component { Item { Component.onCompleted: log.push("second") } }
        })");
    EXPECT_EQ(window.log(), TNames({"first"}));
    window.find("first")->forceActiveFocus();
    window.type("a");
    window.root()->setProperty("currentIndex", 1);
    window.type("b");
    window.root()->setProperty("currentIndex", 0);
    EXPECT_EQ(window.value("first", "text"), "a");
    EXPECT_EQ(window.log(), TNames({"first", "second"}));
}

TEST(TabBar, LeadsToTabsThatDoNotFit)
{
    TShownDocument window(R"(
        VelmoTabBar {
            width: 200
            Repeater { model: 6; VelmoTab { objectName: "tab" + index; hasNews: true; hasFreshNews: index === 1 } }
        })");
    const auto isSeen = [&](const char* name) {
        settle(window);
        return window.root()->boundingRect().contains(centreOf(window.find(name)));
    };
    EXPECT_FALSE(isSeen("tab5"));
    for (int i = 0; i < 4; ++i)
        click(window, "laterTabs");
    EXPECT_TRUE(isSeen("tab5"));
    EXPECT_FALSE(window.find("laterTabs")->isEnabled());
    window.root()->setProperty("currentIndex", 1);
    EXPECT_TRUE(isSeen("tab1"));
    EXPECT_NE(window.value("tab1", "newsColor"), window.value("tab2", "newsColor"));
}

TEST(TabBar, FollowsItsControllerAndAsksItForTheChosenTab)
{
    TShownDocument window(R"(
        VelmoTabBar {
            property var log: []
            property int page: 2
            shownTab: page
            onTabRequested: { log.push(index); page = index; }
            Repeater { model: 3; VelmoTab { objectName: "tab" + index } }
        })");
    const auto isShown = [&](const char* name) { return window.value(name, "checked").toBool(); };
    EXPECT_TRUE(isShown("tab2"));
    click(window, "tab0");
    window.find("tab0")->forceActiveFocus(Qt::TabFocusReason);
    window.press(Qt::Key_Right);
    EXPECT_TRUE(isShown("tab1"));
    for (const int page : {2, -1, 0})
        window.root()->setProperty("page", page);
    EXPECT_TRUE(isShown("tab0"));
    EXPECT_EQ(window.log(), TNames({"0", "1"}));
}

TEST(TabBar, AsksForNothingByItself)
{
    TShownDocument window(R"(
        Item {
            id: root
            property var log: []
            property int page: -1
            width: 300; height: 22
            VelmoTabBar {
                shownTab: root.page
                onTabRequested: root.log.push(index)
                Repeater { model: 3; VelmoTab { objectName: "tab" + index } }
            }
        })");
    EXPECT_EQ(window.log(), TNames());
    window.root()->setProperty("page", 0);
    window.root()->setProperty("page", 2);
    EXPECT_TRUE(window.value("tab2", "checked").toBool());
    EXPECT_EQ(window.log(), TNames());
}

TEST(ScrollView, FollowsTheKeyboard)
{
    TShownDocument window(R"(
        VelmoScrollView {
            width: 200; height: 80
            Repeater { model: 10; VelmoTextField { objectName: "field" + index } }
        })");
    settle(window);
    for (const char* name : {"field9", "field0"}) {
        window.find(name)->forceActiveFocus(Qt::TabFocusReason);
        EXPECT_TRUE(window.root()->boundingRect().contains(centreOf(window.find(name)))) << name;
    }
}

TEST(Dialog, FitsItsContentInWholePixels)
{
    TShownDocument window(R"(
        VelmoDialog {
            ColumnLayout {
                VelmoParagraph { objectName: "paragraph"; text: "A sentence that wraps. ".repeat(7) }
                VelmoWell { objectName: "well"; content: VelmoParagraph { text: "Another one. ".repeat(12) } }
                VelmoForm {
                    VelmoFormRow { label: "A long label"; VelmoTextField { objectName: "name" } }
                    VelmoFormRow { label: "Short"; VelmoCheckBox { objectName: "box" } }
                }
            }
        })");
    settle(window);
    EXPECT_EQ(window.find("paragraph")->width(), 316);
    EXPECT_EQ(window.find("well")->width(), 316);
    EXPECT_GT(window.find("well")->height(), 40);
    EXPECT_EQ(window.find("name")->x(), window.find("box")->x());
    EXPECT_EQ(window.root()->height(), std::floor(window.root()->height()));
    EXPECT_LT(centreOf(window.find("box")).y(), window.root()->height());
}

TEST(Dialog, TakesALoneParagraphWithoutALoop)
{
    TShownDocument window(R"(VelmoDialog { VelmoParagraph { objectName: "text"; text: "Short." } })");
    QObject::connect(window.view.engine(), &QQmlEngine::warnings, [] { ADD_FAILURE() << "a binding loop"; });
    const qreal height = window.root()->height();
    window.find("text")->setProperty("text", "One.\nTwo.\nThree.");
    EXPECT_EQ(window.root()->height(), height + 32);
}

TEST(Dialog, ShrinksIntoASmallWindow)
{
    TShownDocument window(R"(
        Item {
            width: 480; height: 300
            VelmoDialog {
                objectName: "dialog"; width: 450; height: 600
                Rectangle {
                    color: "black"
                    Rectangle { y: 100; width: 400; height: 1; color: "red" }
                    Rectangle { y: 201; width: 400; height: 1; color: "red" }
                }
            }
        })");
    const QQuickItem* const dialog = window.find("dialog");
    EXPECT_EQ(dialog->mapRectToScene(dialog->boundingRect()), QRectF(127.5, 0, 225, 300));
    const QImage shown = window.view.grabWindow();
    int lines = 0;
    for (int y = 0; y < shown.height(); ++y)
        lines += shown.pixelColor(240, y).red() > 100 && shown.pixelColor(240, y).green() == 0;
    EXPECT_EQ(lines, 2) << "the finest lines stay";
}

TEST(Dialog, KeepsTheListOfABoxBesideItInASmallWindow)
{
    TShownDocument window(R"(
        Item {
            width: 480; height: 300
            VelmoDialog {
                width: 450; height: 600
                Item { VelmoComboBox { objectName: "box"; model: 30 } }
            }
        })");
    const auto placeOf = [](const QQuickItem* item) { return item->mapRectToScene(item->boundingRect()); };
    QQuickItem* const box = window.find("box");
    const auto* const list =
        window.value("box", "popup").value<QObject*>()->property("background").value<QQuickItem*>();
    for (const int y : {0, 230, 250, 270, 450}) {
        box->setY(y);
        const QPoint center = placeOf(box).center().toPoint();
        QTest::mouseClick(&window.view, Qt::LeftButton, {}, center);
        EXPECT_TRUE(list->isVisible());
        EXPECT_FALSE(placeOf(list).intersects(placeOf(box))) << y;
        EXPECT_TRUE(placeOf(window.root()).contains(placeOf(list))) << y;
        QTest::mouseClick(&window.view, Qt::LeftButton, {}, center);
        EXPECT_TRUE(eventually([&] { return !list->isVisible(); })) << y;
    }
}

TEST(Grid, ShowsItsLastRowWholeAtTheLeastHeight)
{
    TShownDocument window(R"(
        VelmoGridView { width: 170; height: heightFor(2); frame: ""; model: 8; delegate: ContainerSlot {} })");
    settle(window);
    const auto* view = window.root()->property("view").value<QQuickItem*>();
    EXPECT_EQ(window.root()->height(), 75);
    EXPECT_GE(view->height(), view->property("contentHeight").toReal());
}

TEST(ContainerSlot, NamesItsObjectAfterASingleMovement)
{
    TShownDocument window(R"(ContainerSlot { slotTooltip: containsMouse ? "Bread" : "" })");
    settle(window);
    QCursor::setPos(window.view.mapToGlobal({10, 10}));
    QTest::mouseMove(&window.view, {10, 10});
    EXPECT_TRUE(eventually([&] { return window.findText("Bread") != nullptr; }));
}

TEST(Rating, ExplainsItselfWhereItsSignsAre)
{
    TShownDocument window(R"(
        Item {
            width: 400
            height: 300
            VelmoRating { x: 200; lit: 3; tooltipText: "Dangerous" }
        })");
    settle(window);
    QCursor::setPos(window.view.mapToGlobal({205, 5}));
    QTest::mouseMove(&window.view, {205, 5});
    EXPECT_TRUE(eventually([&] { return window.findText("Dangerous") != nullptr; }));
}

TEST(ControlPlace, TellsWhyItsControlRests)
{
    TShownDocument window(R"(
        Item {
            property bool isRich: true
            width: 400
            height: 300

            VelmoControlPlace {
                restingText: "You have too little gold."
                VelmoButton { objectName: "buy"; text: "Buy"; tooltipText: "Costs 200 gold."; enabled: isRich }
            }
        })");
    const auto hover = [&](const QPoint& point) {
        QCursor::setPos(window.view.mapToGlobal(point));
        QTest::mouseMove(&window.view, point);
    };
    settle(window);
    hover({10, 10});
    EXPECT_TRUE(eventually([&] { return window.findText("Costs 200 gold.") != nullptr; }));
    window.root()->setProperty("isRich", false);
    hover({11, 10});
    EXPECT_TRUE(eventually([&] { return window.findText("You have too little gold.") != nullptr; }));
    EXPECT_FALSE(window.findText("Costs 200 gold."));
}

TEST(TableHeader, HasATooltipWhereItCannotSort)
{
    TShownDocument window(R"(VelmoTableHeader { width: 80; sortable: false; tooltipText: "Why" })");
    EXPECT_TRUE(std::ranges::any_of(window.root()->findChildren<QQuickItem*>(), [](const QQuickItem* item) {
        return item->inherits("velmo::qmlcomponents::TTooltipQuickItem") && item->isEnabled();
    }));
}

TEST(Pickers, AskOnlyForWhatThereIs)
{
    TShownDocument window(R"(
        Column {
            property var log: []
            VelmoPager { page: 1; pageCount: 2; onPageRequested: log.push("page " + page) }
            VelmoColorGrid {
                objectName: "colors"; columns: 2; colors: ["red", "green", "blue"]; currentIndex: 0
                onSelected: log.push("colour " + index)
            }
            VelmoCalendar {
                objectName: "calendar"
                date: new Date(2026, 11, 28); minimumDate: new Date(2026, 11, 22); maximumDate: new Date(2027, 0, 4)
                onSelected: log.push(day.getDate() + "." + (day.getMonth() + 1))
            }
        })");
    settle(window);
    click(window, "previousPage");
    click(window, "nextPage");
    for (const char* name : {"colors", "calendar"}) {
        window.find(name)->forceActiveFocus();
        for (const Qt::Key key : {Qt::Key_Up, Qt::Key_Down, Qt::Key_Left})
            window.press(key);
    }
    EXPECT_EQ(window.log(), TNames({"page 2", "colour 2", "4.1", "27.12"}));
}

TEST(MessageDialog, HasASignAndItsThirdButtonAtTheLeft)
{
    TShownDocument window(R"(
        Item {
            width: 600; height: 400
            VelmoMessageDialog {
                sign: "qrc:/images/icon-warning.png"
                message: "Careful"
                buttons: [{ label: "Store", identifier: 4 }, { label: "Ok", identifier: 0, isPressedByReturn: true }]
            }
        })");
    settle(window);
    const int contentStart = (600 - 350) / 2 + 17;
    EXPECT_GT(window.findText("Careful")->mapToScene({}).x(), contentStart + 24);
    EXPECT_LT(window.findText("Store")->mapToScene({}).x(), contentStart + 40);
    EXPECT_EQ(window.view.activeFocusItem()->property("text"), "Ok");
}

TEST(ActionSlot, KeepsItsLabelsAboveItsState)
{
    TShownDocument window(R"(
        VelmoActionSlot { checked: true; labels: Rectangle { width: 34; height: 34; color: "blue" } })");
    EXPECT_EQ(window.view.grabWindow().pixelColor(32, 17), QColor(Qt::blue));
}

TEST(HeaderButton, BreathesWhileSomethingWaits)
{
    TShownDocument window(R"(
        Item { width: 20; height: 20; VelmoHeaderButton { x: 4; y: 4; sign: "up"; calls: true } })");
    const QImage first = window.view.grabWindow();
    EXPECT_TRUE(eventually([&] { return window.view.grabWindow() != first; }));
}

TEST(Graph, TellsItsMaximumAndTheHalfOfIt)
{
    const TShownDocument window("VelmoGraph {}");
    const struct {
        double maximum;
        const char* text;
        const char* half;
    } cases[] = {
        {3, "3", "1.5"},
        {1'500, "1,500", "750"},
        {999'999, "999 k", "500 k"},
        {1'920'000, "1,920 k", "960 k"},
        {10'000'000, "10 kk", "5,000 k"},
        {1'920'000'000, "1,920 kk", "960 kk"},
    };
    for (const auto& c : cases) {
        window.root()->setProperty("maximum", c.maximum);
        EXPECT_TRUE(window.findText(c.text)) << c.text;
        EXPECT_TRUE(window.findText(c.half)) << c.half;
    }
}
