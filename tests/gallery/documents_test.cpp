#include "eventually.h"
#include "qmlcomponents/markerquickitems.h"
#include "shared/numbers.h"
#include "showndocument.h"

#include <QQmlContext>
#include <QQmlExpression>
#include <QTranslator>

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
            buttons: [{ label: "Store", identifier: 4 }, { label: "Yes", identifier: 2, isPressedByReturn: true },
                      { label: "No", identifier: 3 }]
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

    document.find("question")
        ->setProperty("buttons",
                      QVariantList({QVariantMap({{"label", "Ok"}, {"identifier", 0}, {"isPressedByReturn", true}})}));
    QCoreApplication::processEvents();
    document.press(Qt::Key_Space);
    EXPECT_EQ(document.log().back(), "clicked 0");

    document.find("question")->setProperty("buttons", QVariantList());
    QCoreApplication::processEvents();
    document.press(Qt::Key_Return);
    EXPECT_EQ(document.log().back(), "return");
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
                sortable: true
                role: "amount"
                delegate: VelmoText { objectName: "cell" + row; text: value + " by " + record.seller }
            }
        })");
    EXPECT_EQ(table.value("cell1", "text"), "12 by Brokk");

    for (const int x : {50, 280})
        QTest::mouseClick(&table.view, Qt::LeftButton, {}, {x, 9});
    QTest::mouseDClick(&table.view, Qt::LeftButton, {}, {50, 45});
    table.press(Qt::Key_Up);
    table.press(Qt::Key_Backtab, Qt::ShiftModifier);
    table.press(Qt::Key_Space);
    EXPECT_EQ(table.log(), TNames({"sort 1", "row 1", "row 1", "open 1", "row 0", "sort 1"}));
}

TEST(Table, ShowsNothingWhereARecordHasNoValue)
{
    TShownDocument table(R"(
        VelmoTableView {
            width: 300; height: 200
            VelmoTableColumn { role: "seller"; delegate: VelmoText { objectName: "cell" + row; text: value } }
        })");
    QObject::connect(table.view.engine(), &QQmlEngine::warnings, [] { ADD_FAILURE() << "a warning"; });
    table.root()->setProperty("model", QVariantList{QVariantMap{{"seller", "Anna"}}, QVariantMap()});
    table.view.grabWindow();
    EXPECT_EQ(table.value("cell0", "text"), "Anna");
    EXPECT_EQ(table.value("cell1", "text"), "");

    table.root()->setProperty("model", 3);
    table.view.grabWindow();
    EXPECT_EQ(table.value("cell2", "text"), "") << "numbers have no roles";
}

TEST(Table, LetsCellsReadTheRecordOfARowThatGoes)
{
    TShownDocument table(R"(
        VelmoTableView {
            id: table

            readonly property ListModel offers: ListModel {
                ListElement { seller: "Anna"; isNew: true }
                ListElement { seller: "Brokk"; isNew: false }
                ListElement { seller: "Cid"; isNew: false }
            }
            readonly property Component thing: Component {
                QtObject { property string seller; property bool isNew: true }
            }
            readonly property var things: ["Dora", "Egon"].map(seller => thing.createObject(null, { seller }))

            width: 300
            height: 200
            model: offers
            currentIndex: 0

            VelmoTableColumn {
                role: "seller"
                delegate: VelmoText {
                    objectName: "cell" + row
                    styleType: selected || record.isNew ? "Normal" : "Hint"
                    text: record.seller

                    Item { visible: record.isNew }
                }
            }
        })");
    QObject::connect(table.view.engine(), &QQmlEngine::warnings,
                     [](const auto& warnings) { ADD_FAILURE() << warnings.first().toString().toStdString(); });

    const struct {
        const char* change;
        TNames sellers;
    } steps[] = {
        {"offers.setProperty(0, 'seller', 'Ada')", {"Ada", "Brokk", "Cid"}},
        {"offers.remove(0)", {"Brokk", "Cid"}},
        {"offers.move(0, 1, 1)", {"Cid", "Brokk"}},
        {"offers.clear()", {}},
        {"offers.append({ seller: 'Gerd', isNew: true })", {"Gerd"}},
        {"model = things", {"Dora", "Egon"}},
        {"things[1].seller = 'Edda'", {"Dora", "Edda"}},
        {"things.forEach(thing => thing.destroy())", {"Dora", "Edda"}},
        {"currentIndex = 1", {"Dora", "Edda"}},
        {"model = null", {}},
    };
    for (const auto& [change, sellers] : steps) {
        QQmlExpression(qmlContext(table.root()), table.root(), change).evaluate();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        table.view.grabWindow();
        TNames shown;
        for (int row = 0; row < table.root()->property("count").toInt(); ++row)
            shown.push_back(table.value(("cell" + std::to_string(row)).c_str(), "text").toString().toStdString());
        EXPECT_EQ(shown, sellers) << change;
    }
}

TEST(List, ScrollsToTheCurrentRowOnlyWhenItMust)
{
    for (const auto& [current, top] : {std::pair(1, 0), {30, 31 * 18 - 98}}) {
        TShownDocument list(R"(
            ColumnLayout {
                width: 200
                height: 100

                VelmoListView {
                    objectName: "list"
                    Layout.fillHeight: true
                    currentIndex: )" +
                            QByteArray::number(current) + R"(
                    model: 50
                    delegate: VelmoListRow { text: index }
                }
            })");
        QCoreApplication::processEvents();
        EXPECT_EQ(list.value("list", "view").value<QQuickItem*>()->property("contentY"), top);
    }
}

TEST(Tooltip, ShowsWhatDoesNotFit)
{
    TShownDocument document(R"(
        Column {
            VelmoButton { width: 60; text: "Accept all offers" }
            VelmoButton { width: 60; text: "Accept all offers"; tooltipText: "Costs 200 gold." }
            VelmoButton { text: "Accept all offers" }
            VelmoListView {
                width: 80
                model: ["Ember Blade", "Axe"]
                delegate: VelmoListRow { text: modelData }
            }
        })");
    QList<QQuickItem*> tooltips;
    velmo::qmlcomponents::collectItemsOfClass({document.root()}, "velmo::qmlcomponents::TTooltipQuickItem", tooltips);
    TNames texts;
    for (const QQuickItem* tooltip : tooltips)
        texts.insert(texts.begin(), tooltip->property("text").toString().toStdString());
    EXPECT_EQ(texts, TNames({"Accept all offers", "Costs 200 gold.", "Ember Blade"}));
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
    EXPECT_EQ(root->height(), 119);

    widget.root()->setProperty("maximized", false);
    EXPECT_EQ(root->height(), 18);
    EXPECT_EQ(root->property("maximizedContentHeight"), 100);
    widget.root()->setProperty("maxContentHeight", 80);
    EXPECT_EQ(root->property("maximizedContentHeight"), 80);
}

TEST(TextMenu, OpensOverFieldsAndKeepsTheSelection)
{
    // The controller comes from the program's root context.
    TShownDocument texts(R"(
        Column {
            id: column

            property var log: []
            readonly property QtObject velmoContextMenuController: QtObject {
                function showContextMenuForTextInputQmlItem(field) { column.log.push(field.selectedText); }
            }

            VelmoTextField { objectName: "field"; text: "Ember"; Component.onCompleted: selectAll() }
            VelmoTextArea { objectName: "area"; text: "Silver"; Component.onCompleted: edit.selectAll() }
        })");
    texts.view.rootContext()->setContextProperty("velmoContextMenuController",
                                                 texts.value("", "velmoContextMenuController").value<QObject*>());
    for (const int y : {10, 35})
        QTest::mouseClick(&texts.view, Qt::RightButton, {}, {20, y});
    EXPECT_EQ(texts.log(), TNames({"Ember", "Silver"}));
}

TEST(ScrollBar, ScrollsByThumbTrackAndArrow)
{
    TShownDocument list(R"(
        VelmoListView {
            width: 200
            height: 126
            model: 70
            delegate: VelmoListRow { text: index }
        })");
    auto* view = list.value("", "view").value<QQuickItem*>();
    const auto row = [&] { return view->property("contentY").toReal() / 18; };
    const auto click = [&](int y) { QTest::mouseClick(&list.view, Qt::LeftButton, {}, {194, y}); };

    click(120);
    EXPECT_EQ(row(), 1);
    click(5);
    EXPECT_EQ(row(), 0);

    QTest::mousePress(&list.view, Qt::LeftButton, {}, {194, 20});
    for (int y = 30; y <= 126; y += 12)
        QTest::mouseMove(&list.view, {194, y});
    QTest::mouseRelease(&list.view, Qt::LeftButton, {}, {194, 126});
    EXPECT_NEAR(row(), 70 - 124 / 18.0, 0.1);
    click(64);
    EXPECT_NEAR(row(), 32, 3);
}

TEST(Mouse, ChangesControlsAndLeavesTheKeyboardToTheField)
{
    TShownDocument form(R"(
        Item {
            property var log: []
            width: 300
            height: 300

            VelmoTextField { objectName: "chat"; focus: true; width: 100 }
            VelmoButton { objectName: "button"; y: 30; text: "Ok"; tooltipText: "tip"; onClicked: log.push("clicked") }
            VelmoButton { objectName: "shown"; y: 60; text: "Show"; checkable: true }
            VelmoButton {
                objectName: "told"
                y: 90
                text: "Told"
                checkable: true
                useButtonShouldBeChecked: true
                buttonShouldBeChecked: false
            }
            VelmoCheckBox { objectName: "names"; y: 120; text: "Names" }
            VelmoTabBar {
                y: 150
                VelmoTab { text: "One" }
                VelmoTab { objectName: "tab"; text: "Two" }
            }
            VelmoListView {
                objectName: "list"
                y: 180
                takesKeyboard: false
                model: 3
                delegate: VelmoListRow { text: index }
            }
        })");
    for (const QPoint place :
         {QPoint(20, 40), QPoint(20, 70), QPoint(20, 100), QPoint(40, 130), QPoint(80, 160), QPoint(40, 205)})
        QTest::mouseClick(&form.view, Qt::LeftButton, {}, place);
    EXPECT_EQ(form.log(), TNames({"clicked"}));
    EXPECT_TRUE(form.value("shown", "showsChecked").toBool());
    EXPECT_FALSE(form.value("told", "showsChecked").toBool());
    EXPECT_TRUE(form.value("names", "checked").toBool());
    EXPECT_TRUE(form.value("tab", "checked").toBool());
    EXPECT_EQ(form.value("list", "currentIndex"), 1);
    EXPECT_EQ(form.focus(), "chat");

    QTest::mouseMove(&form.view, {21, 41});
    QTest::mouseMove(&form.view, {22, 42});
    EXPECT_TRUE(form.value("button", "lit").toBool()) << "also below its tooltip";
}

TEST(Mouse, ChoosesFromAComboBoxAndMovesASlider)
{
    TShownDocument form(R"(
        Item {
            width: 300
            height: 300
            VelmoComboBox {
                objectName: "combo"
                textRole: "name"
                model: [{ name: "Druid" }, { name: "Knight" }]
            }
            VelmoSlider { objectName: "slider"; y: 200; width: 111; from: 0; to: 10; stepSize: 1 }
        })");
    EXPECT_EQ(form.value("combo", "displayText"), "Druid");
    QTest::mouseClick(&form.view, Qt::LeftButton, {}, {40, 10});
    // The list makes its rows only when a frame is drawn.
    form.view.grabWindow();
    QTest::mouseClick(&form.view, Qt::LeftButton, {}, {40, 55});
    EXPECT_EQ(form.value("combo", "displayText"), "Knight");

    QTest::mouseClick(&form.view, Qt::LeftButton, {}, {105, 208});
    EXPECT_EQ(form.value("slider", "value"), 10);
}

TEST(Motion, ChangedValuesAndFreshNewsStandOutForAMoment)
{
    TShownDocument document(R"(
        Column {
            VelmoValueRow { objectName: "level"; label: "Level"; value: "87" }
            VelmoTab { objectName: "chat"; text: "World Chat" }
        })");
    const auto valueColor = [&] { return document.find("level")->childItems()[1]->property("color").value<QColor>(); };
    const QColor usual = valueColor();
    document.find("level")->setProperty("value", "88");
    EXPECT_NE(valueColor(), usual);
    EXPECT_TRUE(eventually([&] { return valueColor() == usual; }));

    document.find("chat")->setProperty("hasNews", true);
    const QVariant fresh = document.value("chat", "newsColor");
    EXPECT_TRUE(eventually([&] { return document.value("chat", "newsColor") != fresh; }));
}

TEST(Forms, KeepNothingThatWasTypedForAnotherThing)
{
    TShownDocument forms(R"(
        import "qrc:/qml"
        Column {
            id: forms
            property int thing: 1
            property QtObject controller: QtObject {
                property real totalGoldBalance: 100
                property var nextServerSaves: [new Date(0), new Date(86400000)]
                function onMarketOfferMaximumAmountRequest(offerType, price) {}
                function getOfferObstacle(offerType, price) { return ""; }
                function getMarketFeeMultistring(amount, price) { return ""; }
                function getTotalPriceOrProfitMultistring(offerType, amount, price) { return ""; }
            }

            MarketCreateOffer { controller: forms.controller; typeId: thing; largestAmount: 10 }
            CyclopediaMapSelection {
                width: 300
                height: 300
                controller: forms.controller
                selected: QtObject {
                    property int selectionType: VelmoEnums.SelectionTypeArea
                    property int areaID: forms.thing
                    property string areaName
                    property string areaDonationString
                    property string areaDonationThreshold
                    property string areaDonationsTooltip
                    property real percentExplored: 0
                    property real percentUnlockedImprovedRespawn: 0
                    property bool rejectDonations: false
                }
            }
            OwnHouse {
                controller: forms.controller
                house: ({ houseId: forms.thing, paidUntilString: "", disableTransferReasonString: "",
                          disableMoveOutReasonString: "" })
            }
        })");
    const char* const fields[] = {"piecePrice", "amountField", "donation", "newOwner", "transferPrice"};
    const auto texts = [&] {
        TNames texts;
        for (const char* field : fields) {
            const auto* number = forms.value(field, "field").value<QQuickItem*>();
            texts.push_back((number ? number : forms.find(field))->property("text").toString().toStdString());
        }
        return texts;
    };
    const TNames untouched = texts();
    for (const char* field : fields) {
        forms.find(field)->forceActiveFocus(Qt::TabFocusReason);
        forms.type("7");
    }
    EXPECT_EQ(texts(), TNames({"7", "7", "7", "7", "7"}));
    forms.root()->setProperty("thing", 2);
    EXPECT_EQ(texts(), untouched);
}

TEST(DuePayments, TellNameAmountAndDateInThisOrder)
{
    struct TTranslator : QTranslator {
        bool isEmpty() const override { return false; }
        QString translate(const char*, const char*, const char*, int) const override { return "%1; %2; %3"; }
    } translator;
    QCoreApplication::installTranslator(&translator);
    TShownDocument dialog(R"(
        import "qrc:/qml"
        CharacterTradeDuePaymentDialog {
            controller: QtObject {
                property var duePayments: ListModel {
                    ListElement { characterName: "%2 & %3"; dueAmountString: "1,500"; dueDateString: "2027-01-02" }
                }
            }
        })");
    EXPECT_EQ(dialog.value("payment", "text"), "%2 &amp; %3; 1,500; 2027-01-02");
}

TEST(AuctionEnd, TellsEveryMinute)
{
    const TShownDocument picker(R"(
        import "qrc:/qml"
        CharacterTradeAuctionEndDateTimePicker {
            auction: QtObject {
                property int minimumAuctionEndTimestamp: 0
                property int maximumAuctionEndTimestamp: auctionEndTimestamp
                property int auctionEndTimestamp: 8 * 60
                function asServerClock(seconds) { return new Date(2026, 11, 30, 5, 0, seconds); }
            }
        })");
    EXPECT_TRUE(picker.findText("08"));
}

TEST(Forms, KeepTheAmountWhileAnotherPriceIsTyped)
{
    TShownDocument form(R"(
        import "qrc:/qml"
        Item {
            id: form
            property int largest: 10
            property QtObject controller: QtObject {
                function onMarketOfferMaximumAmountRequest(offerType, price) { largest = price > 0 ? 10 : 0; }
                function getOfferObstacle(offerType, price) { return ""; }
                function getMarketFeeMultistring(amount, price) { return ""; }
                function getTotalPriceOrProfitMultistring(offerType, amount, price) { return ""; }
            }
            MarketCreateOffer { controller: form.controller; largestAmount: largest }
        })");
    const std::pair<const char*, const char*> steps[] = {
        {"piecePrice", "90"}, {"amountField", "7"}, {"piecePrice", "8"}};
    for (const auto& [field, number] : steps) {
        form.find(field)->forceActiveFocus(Qt::TabFocusReason);
        form.press(Qt::Key_Delete);
        form.type(number);
    }
    EXPECT_EQ(form.value("piecePrice", "value"), 8);
    EXPECT_EQ(form.value("amountField", "value"), 7);
    EXPECT_TRUE(form.find("create")->isEnabled());
}

TEST(RewardWall, AsksToCollectOnceTheNextRewardIsReady)
{
    const TShownDocument streak(R"(
        import "qrc:/qml"
        RewardWallStreak {
            width: 742
            controller: QtObject {
                property int dailyRewardStreakState: VelmoEnums.AlreadyCollected
                property bool isDailyRewardLocked: true
                property int rewardStreakLength: 3
                property int jokersNeededForCollecting: 0
                property int dailyRewardJokerAmount: 0
                property real rewardStreakTimeLeftProgress: 1
                property string rewardStreakTimeLeft
                property string rewardStreakLengthHoverText
                property string rewardStreakStateHoverText
            }
        })");
    const auto asks = [&] { return streak.findText(qtTrId("rewardwall_reward_streak_running")) != nullptr; };
    EXPECT_FALSE(asks());
    streak.root()->property("controller").value<QObject*>()->setProperty("isDailyRewardLocked", false);
    EXPECT_TRUE(asks());
    EXPECT_FALSE(streak.findText(qtTrId("rewardwall_collected_today")));
}

TEST(HuntSizes, MarkTheOneThatBegins)
{
    TShownDocument document(R"(
        import "qrc:/qml"

        Item {
            width: 300
            height: 100

            PreyHuntSizes { objectName: "sizes"; race: null }
        })");
    QQuickItem* const sizes = document.find("sizes");
    QQuickItem *const small = sizes->childItems().at(0), *const big = sizes->childItems().at(1);
    const auto choose = [&](const QQuickItem* size) {
        QTest::mouseClick(&document.view, Qt::LeftButton, {}, size->mapToScene({30, size->height() / 2}).toPoint());
    };
    const auto showRace = [&](bool isBigHuntUnlocked) {
        sizes->setProperty(
            "race",
            QVariantMap{{"smallHuntAmount", 50}, {"bigHuntAmount", 100}, {"bigHuntAmountUnlocked", isBigHuntUnlocked}});
    };
    const auto expectBig = [&](bool isBig) {
        EXPECT_EQ(sizes->property("isBig"), isBig);
        EXPECT_EQ(big->property("checked"), isBig);
        EXPECT_EQ(small->property("checked"), !isBig);
    };
    expectBig(false);
    showRace(true);
    choose(big);
    choose(big);
    expectBig(true);
    showRace(false);
    expectBig(false);
    showRace(true);
    expectBig(true);
    choose(small);
    expectBig(false);
}

TEST(MarketOffers, StayInPlaceWhateverOthersTrade)
{
    TShownDocument document(R"(
        import "qrc:/qml"
        Item {
            id: market

            property var numbers: Array.from({ length: 40 }, (_, i) => i + 1)
            readonly property string chosenNumber: table.chosen !== null ? table.chosen.number : ""
            readonly property real place: table.view.contentY - table.view.originY

            function without(number) { numbers = numbers.filter(other => other !== number); }

            width: 300
            height: 18 + 92

            component Offer: QtObject { property string number }
            Component { id: offer; Offer {} }

            MarketOfferTable {
                id: table
                anchors.fill: parent
                subject: "Battle Axe"
                offers: market.numbers.map(number => offer.createObject(market, { number: number }))
                VelmoTableColumn { role: "number"; width: 100 }
            }
        })");
    const auto trade = [&](int number) {
        QMetaObject::invokeMethod(document.root(), "without", Q_ARG(QVariant, number));
        document.view.grabWindow();
        QCoreApplication::processEvents();
    };
    const auto clickFirst = [&] {
        QTest::mouseClick(&document.view, Qt::LeftButton, {}, {50, 28});
        return document.root()->property("chosenNumber").toString().toStdString();
    };
    EXPECT_TRUE(eventually([&] { return clickFirst() == "1"; }));
    trade(1);
    EXPECT_EQ(clickFirst(), "2");

    QQuickItem* const view = document.root()->childItems().first()->property("view").value<QQuickItem*>();
    view->setProperty("contentY", 180);
    trade(5);
    EXPECT_EQ(document.root()->property("place"), 162) << "the same offers are seen";
    EXPECT_EQ(clickFirst(), "12");
    trade(30);
    EXPECT_EQ(document.root()->property("place"), 162);
}

TEST(Belongings, AreShortenedWhereMillionsDoNotFit)
{
    const TShownDocument page(R"(
        import "qrc:/qml"
        CharacterItemsPage {
            width: 620
            height: 200
            controller: QtObject {
                property QtObject itemSummary: ListModel {
                    property bool showInventory; property bool showStash; property bool showDepot
                    property bool showInbox; property bool showStoreInbox
                    ListElement {
                        name: "bread"; appearanceTypeID: 0; lootValueSourceUnder: ""; lootValueSourceOver: ""
                        inventoryAmount: 0; stashAmount: 1234567; depotAmount: 0; inboxAmount: 0
                        storeInboxAmount: 20; totalAmount: 1234587
                    }
                }
            }
        })");
    for (const int amount : {1'234'567, 1'234'587})
        EXPECT_TRUE(page.findText(velmo::shared::formatAbbreviatedNumberAlternatives(amount))) << amount;
}
