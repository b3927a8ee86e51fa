#include "eventually.h"
#include "gallery/showndocument.h"
#include "qmlcomponents/unmeantkeyfilter.h"

#include <QElapsedTimer>
#include <thread>

using velmo::qmlcomponents::TUnmeantKeyFilter;

namespace {

constexpr char Form[] = R"(
    VelmoDialog {
        id: dialog
        property var log: []

        buttons: [
            VelmoButton { objectName: "ok"; primary: true; onClicked: dialog.log.push("ok") },
            VelmoButton { objectName: "cancel"; cancels: true; onClicked: dialog.log.push("cancel") }
        ]

        Column {
            VelmoButton { objectName: "buy"; onClicked: dialog.log.push("buy") }
            VelmoLink { objectName: "link"; text: "Link"; onClicked: dialog.log.push("link") }
            VelmoCheckBox { objectName: "box"; onToggled: dialog.log.push("box") }
            ContainerSlot { objectName: "slot"; activeFocusOnTab: true; onClicked: dialog.log.push("slot") }
            VelmoTextField { objectName: "name" }
            VelmoNumberField { objectName: "amount"; value: 10 }
            VelmoTextArea { objectName: "note" }
        }
    })";

/// With the filter that the client's window has.
class UnmeantKeys : public testing::Test {
protected:
    void press(Qt::Key key, bool repeated = false) { send(true, key, repeated); }
    void release(Qt::Key key, bool repeated = false) { send(false, key, repeated); }

    /// As a keyboard does it, three repeats long.
    void hold(Qt::Key key)
    {
        press(key);
        repeat(key);
        release(key);
    }

    void repeat(Qt::Key key)
    {
        for (int i = 0; i < 3; ++i) {
            release(key, true);
            press(key, true);
        }
    }

    TShownDocument form{Form};
    TUnmeantKeyFilter& filter = TUnmeantKeyFilter::of(form.view);

private:
    void send(bool isPress, Qt::Key key, bool repeated)
    {
        const QString text = key < Qt::Key_Escape ? QString(QChar(key)) : key == Qt::Key_Return ? "\r" : QString();
        QTest::simulateEvent(&form.view, isPress, key, Qt::NoModifier, text, repeated);
    }
};

}

TEST_F(UnmeantKeys, AHeldKeyPressesOnce)
{
    const struct {
        const char* control;
        Qt::Key key;
        const char* pressed;
    } cases[] = {
        {"buy", Qt::Key_Return, "buy"},  {"buy", Qt::Key_Space, "buy"},    {"buy", Qt::Key_Escape, "cancel"},
        {"ok", Qt::Key_Enter, "ok"},     {"link", Qt::Key_Return, "link"}, {"box", Qt::Key_Space, "box"},
        {"slot", Qt::Key_Space, "slot"}, {"name", Qt::Key_Return, "ok"},   {"amount", Qt::Key_Return, "ok"},
    };
    for (const auto& c : cases) {
        form.root()->setProperty("log", QVariantList());
        form.find(c.control)->forceActiveFocus(Qt::TabFocusReason);
        hold(c.key);
        EXPECT_EQ(form.log(), TNames({c.pressed})) << c.control << ' ' << c.key;
    }
}

TEST_F(UnmeantKeys, AHeldKeyGoesOnWritingAndMoving)
{
    auto* note = form.value("note", "edit").value<QQuickItem*>();
    note->forceActiveFocus(Qt::TabFocusReason);
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Space, Qt::Key_A})
        hold(key);
    EXPECT_EQ(note->property("text"), "\n\n\n\n    AAAA");

    form.find("amount")->forceActiveFocus(Qt::TabFocusReason);
    hold(Qt::Key_Up);
    EXPECT_EQ(form.value("amount", "value"), 14);
}

TEST_F(UnmeantKeys, AKeyThatWentDownElsewherePressesNothing)
{
    form.find("buy")->forceActiveFocus(Qt::TabFocusReason);
    release(Qt::Key_Space);
    repeat(Qt::Key_Return);
    EXPECT_EQ(form.log(), TNames());
}

TEST_F(UnmeantKeys, WhatComesUpByItselfHearsNoKeyThatWasMeantForSomethingElse)
{
    press(Qt::Key_Return);
    form.root()->setProperty("log", QVariantList());
    filter.startle(*form.root());
    hold(Qt::Key_Escape);
    press(Qt::Key_Space);
    EXPECT_EQ(form.log(), TNames()) << "not within its first second";

    ASSERT_TRUE(eventually([&] { return !filter.isStartled(); }));
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Space}) {
        repeat(key);
        release(key);
    }
    EXPECT_EQ(form.log(), TNames()) << "nor a key that is still down";
    hold(Qt::Key_Return);
    EXPECT_EQ(form.log(), TNames({"ok"}));
}

TEST_F(UnmeantKeys, TheKeyThatOpensAQuestionDoesNotAnswerIt)
{
    const auto pressAgain = [this](const std::function<void()>& before) {
        QTest::keyClick(&form.view, Qt::Key_Return);
        form.root()->setProperty("log", QVariantList());
        filter.restLastKey();
        before();
        QTest::keyClick(&form.view, Qt::Key_Return);
        return form.log();
    };
    EXPECT_EQ(pressAgain([] {}), TNames());
    EXPECT_EQ(pressAgain([this] { QTest::keyClick(&form.view, Qt::Key_Return); }), TNames());
    EXPECT_EQ(pressAgain([this] { EXPECT_TRUE(eventually([&] { return filter.letsThrough(Qt::Key_Return); })); }),
              TNames({"ok"}))
        << "after a pause";
    EXPECT_EQ(pressAgain([this] { QTest::keyClick(&form.view, Qt::Key_Shift); }), TNames({"ok"}));
    EXPECT_EQ(pressAgain([this] { QTest::mouseClick(&form.view, Qt::LeftButton); }), TNames({"ok"}));
}

TEST_F(UnmeantKeys, AQuestionIsNotAnsweredByTheKeyOfAMenuEither)
{
    struct TMenu : QObject {
        TMenu() { qApp->installEventFilter(this); }
        bool eventFilter(QObject*, QEvent* event) override { return event->type() == QEvent::KeyPress; }
    };
    {
        const TMenu menu;
        QTest::keyClick(&form.view, Qt::Key_Return);
        filter.restLastKey();
    }
    QTest::keyClick(&form.view, Qt::Key_Return);
    EXPECT_EQ(form.log(), TNames());
}

TEST_F(UnmeantKeys, WhoTypesOnHasNotSeenWhatCameUp)
{
    using namespace std::chrono_literals;
    QElapsedTimer sinceKey;
    do {
        filter.startle(*form.root());
        std::this_thread::sleep_for(600ms);
        sinceKey.start();
        press(Qt::Key_A);
        std::this_thread::sleep_for(600ms);
        QCoreApplication::processEvents();
        // Another try where the machine itself was away for so long.
    } while (sinceKey.elapsed() > 900);
    EXPECT_TRUE(filter.isStartled());
}

TEST_F(UnmeantKeys, WordsTypedAtANewcomerDoNotAnswerIt)
{
    form.find("buy")->forceActiveFocus(Qt::TabFocusReason);
    filter.startle(*form.root());
    ASSERT_TRUE(eventually([this] { return !filter.isStartled(); }));
    for (const Qt::Key key : {Qt::Key_H, Qt::Key_I, Qt::Key_Space, Qt::Key_A, Qt::Key_Return})
        hold(key);
    EXPECT_EQ(form.log(), TNames());
    hold(Qt::Key_Return);
    EXPECT_EQ(form.log(), TNames({"buy"})) << "the next one is meant";
}

TEST_F(UnmeantKeys, OthersHearEveryKeyOnceItIsGone)
{
    auto* newcomer = form.find("link");
    filter.startle(*newcomer);
    newcomer->setVisible(false);
    hold(Qt::Key_Return);
    EXPECT_EQ(form.log(), TNames({"ok"}));
}

TEST_F(UnmeantKeys, WhoWritesHasAskedForNothing)
{
    const auto writesAfter = [this](const char* control, std::initializer_list<Qt::Key> keys) {
        form.find(control)->forceActiveFocus(Qt::TabFocusReason);
        QElapsedTimer sinceFirstKey;
        bool isWriting;
        do {
            sinceFirstKey.start();
            for (const Qt::Key key : keys)
                hold(key);
            isWriting = filter.isPlayerWriting();
            // Another try where the machine itself was away for so long.
        } while (sinceFirstKey.elapsed() > 900);
        return isWriting;
    };
    EXPECT_TRUE(writesAfter("name", {Qt::Key_A, Qt::Key_Space, Qt::Key_Shift}));
    EXPECT_FALSE(writesAfter("name", {Qt::Key_A, Qt::Key_Return}));
    EXPECT_FALSE(writesAfter("buy", {Qt::Key_Space}));

    EXPECT_TRUE(writesAfter("name", {Qt::Key_A}));
    form.find("name")->setProperty("text", QString());
    EXPECT_FALSE(filter.isPlayerWriting()) << "the line has been sent";

    EXPECT_FALSE(filter.isPlayerTyping());
    EXPECT_FALSE(writesAfter("buy", {Qt::Key_W}));
    EXPECT_TRUE(filter.isPlayerTyping()) << "to walk, perhaps";

    EXPECT_TRUE(writesAfter("amount", {Qt::Key_1}));
    QTest::mouseClick(&form.view, Qt::LeftButton);
    EXPECT_FALSE(filter.isPlayerWriting());
}
