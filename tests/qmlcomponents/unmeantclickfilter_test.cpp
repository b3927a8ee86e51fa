#include "gallery/showndocument.h"

namespace {

/// Items that note what is clicked, in a window with the filter that the client's has.
struct TClickedItems : TShownDocument {
    explicit TClickedItems(const QByteArray& items)
        : TShownDocument("Item { id: root; width: 200; height: 200; property var log: [];" + items + "}")
    {
    }

    void click(Qt::MouseButton button = Qt::LeftButton) { QTest::mouseClick(&view, button, {}, place); }

    /// The client has drawn what the first click has changed.
    void clickAgainAtOnce(Qt::MouseButton button = Qt::LeftButton)
    {
        view.grabWindow();
        QTest::lastMouseTimestamp -= QTest::mouseDoubleClickInterval;
        click(button);
    }

    QPoint place{30, 10};
};

/// Takes every key before it gets to the window.
struct THotkeys : QObject {
    THotkeys() { qApp->installEventFilter(this); }
    bool eventFilter(QObject*, QEvent* event) override { return event->type() == QEvent::KeyPress; }
};

TNames doubleClick(const QByteArray& items, Qt::MouseButton button = Qt::LeftButton)
{
    TClickedItems window(items);
    window.click(button);
    window.clickAgainAtOnce(button);
    return window.log();
}

/// The upper one acts.
QByteArray twoButtons(const QByteArray& act)
{
    return "VelmoButton { width: 60; onClicked: log.push('below') }"
           "VelmoButton { id: above; width: 60; onClicked: { log.push('above'); " +
           act + " } }";
}

}

TEST(UnmeantClicks, TheSecondHitsNothingWhenWhatWasClickedIsGone)
{
    const QByteArray below = "VelmoButton { width: 60; onClicked: log.push('below') }";
    const std::pair<QByteArray, const char*> cases[] = {
        {twoButtons("above.visible = false"), "above"},
        {twoButtons("above.y = 50"), "above"},
        {twoButtons("above.enabled = false"), "above"},
        {twoButtons("above.destroy()"), "above"},
        {below + "VelmoMouseShield {"
                 "    id: menu; onAnyButtonClicked: visible = false;"
                 "    VelmoMenuRow { width: 60; onClicked: { log.push('entry'); menu.visible = false } }"
                 "}",
         "entry"},
        {below + "VelmoListView {"
                 "    id: list; width: 100; height: 100; model: 3;"
                 "    delegate: VelmoListRow { onClicked: { log.push('row'); list.visible = false } }"
                 "}",
         "row"},
    };
    for (const auto& [items, clicked] : cases)
        EXPECT_EQ(doubleClick(items), TNames({clicked})) << items.toStdString();
}

TEST(UnmeantClicks, TheSecondHitsNothingThatHasComeUpAbove)
{
    for (const Qt::MouseButton button : {Qt::LeftButton, Qt::RightButton}) {
        const TNames clicked = doubleClick(R"(
            MouseArea {
                anchors.fill: parent; acceptedButtons: Qt.AllButtons
                onClicked: { log.push("map"); menu.visible = true }
            }
            VelmoMouseShield { id: menu; visible: false; onAnyButtonClicked: log.push("closed") })",
                                           button);
        EXPECT_EQ(clicked, TNames({"map"})) << button;
    }
}

TEST(UnmeantClicks, AListOfChoicesStaysOpenAndCoversNothingUnseen)
{
    TClickedItems window(R"(
        Column {
            VelmoComboBox { id: combo; objectName: "combo"; width: 60; model: ["a", "b"]; onActivated: log.push(index) }
            VelmoButton { width: 60; height: 80; onClicked: log.push("below") }
        })");
    const auto clickTwice = [&] {
        window.click();
        window.clickAgainAtOnce();
    };
    clickTwice();
    const auto* const list = window.value("combo", "popup").value<QObject*>();
    EXPECT_TRUE(list->property("visible").toBool());

    window.place.ry() += 25;
    clickTwice();
    EXPECT_FALSE(list->property("visible").toBool());
    EXPECT_EQ(window.log(), TNames({"0"}));
}

TEST(UnmeantClicks, BothHitWhatStays)
{
    const std::pair<QByteArray, TNames> cases[] = {
        {twoButtons(""), {"above", "above"}},
        {twoButtons("above.x += 5"), {"above", "above"}},
        {"VelmoLink { text: 'To the web page'; onClicked: log.push('link') }", {"link"}},
        // To close a menu, players click beside it, and then what they mean.
        {twoButtons("") + "VelmoMouseShield { onAnyButtonClicked: { log.push('closed'); visible = false } }",
         {"closed", "above"}},
        // The rows are made anew by the first click.
        {"VelmoListView {"
         "    width: 100; height: 100; model: ['a', 'b']; delegate: VelmoListRow {}"
         "    onSelected: { log.push('selected'); model = ['c', 'd'] }"
         "    onActivated: log.push('activated')"
         "}",
         {"selected", "selected", "activated"}},
        {"VelmoListView {"
         "    width: 100; height: 100; model: 2; opensByClick: true;"
         "    delegate: VelmoListRow { onClicked: log.push('opened') }\n"
         "    onActivated: log.push('activated')"
         "}",
         {"opened"}},
    };
    for (const auto& [items, clicked] : cases)
        EXPECT_EQ(doubleClick(items), clicked) << items.toStdString();
}

TEST(UnmeantClicks, WhatComesUpByItselfGetsNoneAtFirst)
{
    using velmo::qmlcomponents::TUnmeantClickFilter;
    TClickedItems window(twoButtons("") +
                         "VelmoButton { objectName: 'newcomer'; width: 60; onClicked: log.push('newcomer') }");
    QQuickItem* const newcomer = window.find("newcomer");
    auto& filter = TUnmeantClickFilter::of(window.view);
    QElapsedTimer sinceShown;
    do {
        window.root()->setProperty("log", QVariantList());
        sinceShown.start();
        filter.startle(*newcomer);
        window.click();
        // Another try where the machine itself was away for so long.
    } while (sinceShown.elapsed() > 350);
    EXPECT_EQ(window.log(), TNames());
    EXPECT_TRUE(eventually([&] { return !filter.isStartled(); }));
    window.click();
    EXPECT_EQ(window.log(), TNames({"newcomer"}));

    filter.startle(*newcomer);
    newcomer->setVisible(false);
    window.click();
    EXPECT_EQ(window.log(), TNames({"newcomer", "above"})) << "it has gone";
}

TEST(UnmeantClicks, WhatIsClickedAfterAPauseOrAKeyIsMeant)
{
    const THotkeys hotkeys;
    for (const bool pressesKey : {false, true}) {
        TClickedItems window(twoButtons("above.visible = false"));
        window.click();
        if (pressesKey) {
            window.press(Qt::Key_F1);
            window.clickAgainAtOnce();
        } else {
            window.click();
        }
        EXPECT_EQ(window.log(), TNames({"above", "below"})) << pressesKey;
    }
}
