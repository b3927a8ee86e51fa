#include "gallery/showndocument.h"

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
            Item { objectName: "row"; Keys.onDeletePressed: dialog.log.push("remove") }
            VelmoTextField { objectName: "name" }
            VelmoNumberField { objectName: "amount"; value: 10 }
            VelmoTextArea { objectName: "note" }
        }
    })";

/// With the filter that the client's window has.
class RepeatedKeys : public testing::Test {
protected:
    /// As a keyboard does it, three repeats long.
    void hold(Qt::Key key)
    {
        send(true, key);
        for (int i = 0; i < 3; ++i) {
            send(false, key, true);
            send(true, key, true);
        }
        send(false, key);
    }

    TShownDocument form{Form};

private:
    void send(bool isPress, Qt::Key key, bool repeated = false)
    {
        const QString text = key < Qt::Key_Escape ? QString(QChar(key)) : key == Qt::Key_Return ? "\r" : QString();
        QTest::simulateEvent(&form.view, isPress, key, Qt::NoModifier, text, repeated);
    }
};

}

TEST_F(RepeatedKeys, AHeldKeyPressesOnce)
{
    const struct {
        const char* control;
        Qt::Key key;
        const char* pressed;
    } cases[] = {
        {"buy", Qt::Key_Return, "buy"},    {"buy", Qt::Key_Space, "buy"},    {"buy", Qt::Key_Escape, "cancel"},
        {"ok", Qt::Key_Enter, "ok"},       {"link", Qt::Key_Return, "link"}, {"box", Qt::Key_Space, "box"},
        {"slot", Qt::Key_Space, "slot"},   {"name", Qt::Key_Return, "ok"},   {"amount", Qt::Key_Return, "ok"},
        {"row", Qt::Key_Delete, "remove"},
    };
    for (const auto& c : cases) {
        form.root()->setProperty("log", QVariantList());
        form.find(c.control)->forceActiveFocus(Qt::TabFocusReason);
        hold(c.key);
        EXPECT_EQ(form.log(), TNames({c.pressed})) << c.control << ' ' << c.key;
    }
}

TEST_F(RepeatedKeys, AHeldKeyGoesOnWritingAndMoving)
{
    auto* note = form.value("note", "edit").value<QQuickItem*>();
    note->forceActiveFocus(Qt::TabFocusReason);
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Space, Qt::Key_A})
        hold(key);
    EXPECT_EQ(note->property("text"), "\n\n\n\n    AAAA");
    note->setProperty("cursorPosition", 0);
    hold(Qt::Key_Delete);
    EXPECT_EQ(note->property("text"), "    AAAA");

    form.find("amount")->forceActiveFocus(Qt::TabFocusReason);
    hold(Qt::Key_Up);
    EXPECT_EQ(form.value("amount", "value"), 14);
}

TEST_F(RepeatedKeys, AHeldKeyPressesOnceAlsoWhenItsRepetitionComesLate)
{
    form.find("buy")->forceActiveFocus(Qt::TabFocusReason);
    const auto send = [this](QEvent::Type type, ulong time) {
        constexpr quint32 ScanCodeOfReturn = 36;
        QKeyEvent event(type, Qt::Key_Return, Qt::NoModifier, ScanCodeOfReturn, 0, 0, "\r");
        event.setTimestamp(time);
        QCoreApplication::sendEvent(&form.view, &event);
    };
    send(QEvent::KeyPress, 1000);
    for (const ulong repetition : {1500, 1540, 1580}) {
        send(QEvent::KeyRelease, repetition);
        send(QEvent::KeyPress, repetition);
    }
    send(QEvent::KeyRelease, 1600);
    EXPECT_EQ(form.log(), TNames({"buy"}));
    send(QEvent::KeyPress, 1700);
    send(QEvent::KeyRelease, 1750);
    EXPECT_EQ(form.log(), TNames({"buy", "buy"}));
}
