#include "eventually.h"
#include "qmlcomponents/markerquickitems.h"
#include "showndocument.h"

namespace {

/// The longest name that a character may have.
constexpr char LongName[] = "Seraphina of the Wandering Fe";

/// Heading and text of each tooltip that the document can show.
TNames tooltipsOf(const TShownDocument& document)
{
    QList<QQuickItem*> tooltips;
    velmo::qmlcomponents::collectItemsOfClass({document.root()}, "velmo::qmlcomponents::TTooltipQuickItem", tooltips);
    TNames texts;
    for (const QQuickItem* tooltip : tooltips)
        texts.insert(
            texts.begin(),
            (tooltip->property("heading").toString() + '|' + tooltip->property("text").toString()).toStdString());
    return texts;
}

}

TEST(LongTexts, AreWholeInTheirTooltips)
{
    TShownDocument document((R"(
        Column {
            id: column

            readonly property string name: ")" +
                             QByteArray(LongName) + R"("
            width: 90

            VelmoLine { width: parent.width; text: "Wren" }
            VelmoLine { width: parent.width; text: column.name }
            VelmoLine { width: parent.width; text: column.name; tooltipText: "Leads the team." }
            VelmoAmount { width: parent.width; text: "1,250,000,000"; tooltipText: "Gold" }
            VelmoValueRow { width: parent.width; label: "Highest bidder"; value: column.name; tooltipHeading: "Bid" }
            VelmoValueRow { width: parent.width; label: "Bid"; value: column.name; tooltipText: column.name + " bids." }
            Loader { width: parent.width; sourceComponent: VelmoLine { text: "1,234,567,890\u009c1,234,567 k" } }
        })"));
    EXPECT_EQ(tooltipsOf(document), TNames({"|" + std::string(LongName), LongName + std::string("|Leads the team."),
                                            "1,250,000,000|Gold", "Bid|Highest bidder\n" + std::string(LongName),
                                            "|" + std::string(LongName) + " bids.", "|1,234,567,890"}));
}

TEST(LongTexts, KeepToTheirPlaces)
{
    TShownDocument document((R"(
        Column {
            width: 90

            VelmoAmount { objectName: "amount"; width: parent.width; text: "1,250,000,000,000" }
            VelmoAmount { width: parent.width; sunk: true; text: "1,250,000,000,000" }
            VelmoValueRow { width: parent.width; label: "Gold"; value: "1,250,000,000,000" }
            VelmoValueRow { width: parent.width; label: "Highest bidder"; value: ")" +
                             QByteArray(LongName) + R"(" }
        })"));
    QList<QQuickItem*> texts;
    velmo::qmlcomponents::collectItemsOfClass({document.root()}, "QQuickText", texts);
    for (const QQuickItem* text : texts) {
        const double width = text->property("contentWidth").toDouble();
        EXPECT_LE(width, text->width() + 1) << text->property("text").toString().toStdString();
        EXPECT_GT(width, 20) << "leaves the other some room";
        EXPECT_LE(text->mapToScene({text->width(), 0}).x(), 90);
    }
}

TEST(LongTexts, StayOnOneLine)
{
    TShownDocument document(R"(
        VelmoLine { width: 200; text: "The Brass Bucket\nbegins" })");
    EXPECT_EQ(document.root()->property("lineCount"), 1);
    EXPECT_EQ(tooltipsOf(document), TNames({"|The Brass Bucket\nbegins"}));
}

TEST(LongTexts, MakeANameShorterBeforeItsValueIsCut)
{
    TShownDocument document(R"(
        VelmoValueRow { width: 150; label: "Experience\u009cXP"; value: "1,234,567,890" })");
    const QQuickItem* const value = document.root()->childItems().at(1);
    EXPECT_EQ(value->property("text"), "1,234,567,890");
    EXPECT_FALSE(value->property("truncated").toBool());
}

TEST(LongTexts, LeaveOutTheMaximumInANarrowBar)
{
    TShownDocument document(R"(import "qrc:/qml"
        Column {
            StatusBarHealthMana {
                width: 80
                height: 14
                supply: StatusBarSupply { kind: "mana"; current: 2912; maximum: 5000 }
            }
            VelmoText { text: "2,912" }
        })");
    QList<QQuickItem*> texts;
    velmo::qmlcomponents::collectItemsOfClass({document.root()}, "QQuickText", texts);
    ASSERT_EQ(texts.size(), 2);
    EXPECT_EQ(texts[0]->property("contentWidth"), texts[1]->property("contentWidth"));
}

TEST(LongTexts, LeaveTheButtonsInTheWindow)
{
    const char* const dialogs[] = {
        R"(ServerModalDialog { controller: QtObject {
            property string dialogTitle: "Notice"
            property string dialogText: window.longText
            property var selectionList: ["North", "South", "East"]
            property var answerButtons: Array(9).fill("Tell me more of this")
            property int defaultEnterButtonIndex: 0
            property int defaultEscapeButtonIndex: 1
        } })",
        R"(SurveyInvitatioDialog { controller: QtObject {
            property string invitationText: window.longText
            property string dateString: "2026-11-14"
            property bool showAskLater: true
        } })",
        R"(WaitDialog { controller: QtObject {
            property string dialogCaption: "Waiting List"
            property string dialogText: window.longText
            property real fillPercentage: 0.5
            property string waitTextWithRemainingDuration: "10 seconds"
        } })",
        R"(StorePurchaseSuccessDialog { controller: QtObject { property string message: window.longText } })",
        R"(VelmoMessageDialog { message: window.longText; buttons: [{ label: "Ok", identifier: 0 }] })",
    };
    for (const char* dialog : dialogs) {
        TShownDocument document("import \"qrc:/qml\"\nItem { id: window; width: 800; height: 600\n"
                                "readonly property string longText: 'A line of the news.\\n'.repeat(60)\n" +
                                QByteArray(dialog) + "}");
        document.view.grabWindow();
        QList<QQuickItem*> buttons;
        velmo::qmlcomponents::collectItemsOfClass({document.root()}, "QQuickAbstractButton", buttons);
        EXPECT_FALSE(buttons.empty());
        for (const QQuickItem* button : buttons)
            EXPECT_TRUE(QRectF(0, 0, 800, 600).contains(button->mapRectToScene(button->boundingRect()))) << dialog;
    }
}

TEST(LongTexts, MakeNoTooltipHigherThanTheWindow)
{
    const struct {
        const char* text;
        int repeated;
        bool isWide;
        bool isCut;
    } cases[] = {
        {"A sentence that wraps at its end. ", 3, false, false},
        {"A sentence that wraps at its end. ", 60, true, false},
        {"A sentence that wraps at its end. ", 250, true, true},
    };
    TShownDocument document(R"(Item { width: 900; height: 300; Tooltip { objectName: "area"; heading: "News" } })");
    QQuickItem* const area = document.find("area");
    for (const auto& [text, repeated, isWide, isCut] : cases) {
        for (const bool isRich : {false, true}) {
            SCOPED_TRACE(QString("%1 times, rich: %2").arg(repeated).arg(isRich).toStdString());
            area->setProperty("text", QString(text).repeated(repeated));
            area->setProperty("useRichText", isRich);
            QMetaObject::invokeMethod(area, "showTooltip");
            const QQuickItem* const tooltip = document.view.contentItem()->childItems().last();
            EXPECT_EQ(tooltip->property("isCut"), isCut);
            EXPECT_EQ(tooltip->width() > 460, isWide);
            EXPECT_LE(tooltip->width(), 900);
            EXPECT_LE(tooltip->height(), 300);
            area->setProperty("text", "Short.");
            EXPECT_LT(tooltip->width(), 100) << "the text has changed";
        }
    }
}
