#include "gallery/showndocument.h"
#include "qmlcomponents/composedtextfilter.h"

#include <private/qinputmethod_p.h>
#include <qpa/qplatforminputcontext.h>

namespace {

constexpr char Form[] = R"(
    Column {
        id: form
        property var log: []

        VelmoTextField { id: name; objectName: "name"; focus: true }
        VelmoButton { objectName: "ok"; enabled: name.text !== ""; onClicked: form.log.push(name.text) }
        VelmoTextField { objectName: "password" }
    })";

/// Hands over a word at once and, as ibus does, again when the keyboard may be elsewhere.
class TInputMethod : public QPlatformInputContext {
public:
    TInputMethod() { QInputMethodPrivate::get(QGuiApplication::inputMethod())->testContext = this; }
    ~TInputMethod() override { QInputMethodPrivate::get(QGuiApplication::inputMethod())->testContext = nullptr; }

    void compose(const QString& text)
    {
        word = text;
        QInputMethodEvent event(word, {});
        QCoreApplication::sendEvent(QGuiApplication::focusObject(), &event);
    }

    void write() const
    {
        QInputMethodEvent event;
        event.setCommitString(word);
        QCoreApplication::sendEvent(QGuiApplication::focusObject(), &event);
    }

    void commit() override
    {
        if (!word.isEmpty())
            write();
    }

private:
    QString word;
};

}

TEST(ComposedTextFilter, AClickCompletesTheWordOnce)
{
    TShownDocument form{Form};
    new velmo::qmlcomponents::TComposedTextFilter(form.view);
    const auto click = [&](const char* name) {
        QTest::mouseClick(&form.view, Qt::LeftButton, {}, form.find(name)->mapToScene({5, 5}).toPoint());
    };
    TInputMethod inputMethod;
    inputMethod.compose("Tilda");
    click("ok");
    EXPECT_EQ(form.log(), TNames{"Tilda"});

    click("password");
    inputMethod.write();
    EXPECT_EQ(form.value("name", "text"), "Tilda");
    EXPECT_EQ(form.value("password", "text"), "");

    // The player's own, however soon.
    inputMethod.compose("Tilda");
    inputMethod.write();
    EXPECT_EQ(form.value("password", "text"), "Tilda");
}
