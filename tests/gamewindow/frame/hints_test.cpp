#include "gamewindow/frame/hints.h"

#include <gtest/gtest.h>
#include <QRegularExpression>

using namespace velmo::gamewindow;

TEST(Hints, ReadsWhatHasAText)
{
    const auto hints = parseHints(R"([
        {"title": "Full", "richText": "<a>x</a>", "displayAfter": "2026-01-02T03:04:05", "displayUntil": "tomorrow",
         "emergency": "yes"},
        {"title": "No text"},
        17,
        {"richText": "y", "emergency": true}
    ])");
    ASSERT_EQ(hints.size(), 2u);
    EXPECT_EQ(hints[0].title, "Full");
    EXPECT_EQ(hints[0].shownText(), "<style>a { color: #c0c0c0; }</style><a>x</a>");
    EXPECT_EQ(hints[0].displayAfter, QDateTime(QDate(2026, 1, 2), QTime(3, 4, 5)));
    EXPECT_TRUE(hints[0].displayUntil.isNull());
    EXPECT_TRUE(hints[0].hasEmergencyKey);
    EXPECT_FALSE(hints[0].emergency);
    EXPECT_TRUE(hints[1].emergency);
}

TEST(Hints, EndWhereNobodyReadsOn)
{
    const QByteArray words = "<b>word</b> ";
    const auto hints = parseHints(R"([{"richText": ")" + words.repeated(500'000) + R"("}])");
    ASSERT_EQ(hints.size(), 1u);
    const QString shown = hints[0].shownText();
    EXPECT_LT(shown.size(), 50'000);
    EXPECT_EQ(shown.lastIndexOf('<'), shown.lastIndexOf(QRegularExpression("<[^<>]*>")));
}

TEST(Hints, ReadsNothingFromOtherDocuments)
{
    for (const char* document : {"", "<html>", "[{", "{\"richText\": \"x\"}", "[]"})
        EXPECT_TRUE(parseHints(document).empty()) << document;
}

TEST(Hints, AreChosenByUrgencyThenByDateThenByChance)
{
    const QByteArray undated = R"({"title": "a", "richText": "x"}, {"title": "b", "richText": "x"})";
    const struct {
        QByteArray hints;
        const char* chosen;
    } cases[] = {
        {undated, "b"},
        {undated + R"(, {"title": "now", "richText": "x", "displayUntil": "2026-05-02T00:00:00Z"})", "now"},
        {R"({"title": "over", "richText": "x", "displayUntil": "2026-04-30T00:00:00Z"},)" + undated, "b"},
        {R"({"title": "later", "richText": "x", "displayAfter": "2026-05-02T00:00:00Z"},)" + undated, "b"},
        {undated + R"(, {"title": "fire", "richText": "x", "emergency": true, "displayUntil": "2020-01-01T00:00:00Z"})",
         "fire"},
        {R"({"title": "put out", "richText": "x", "emergency": false})", "none"},
    };
    const QDateTime oddMillisecond = QDateTime::fromString("2026-05-01T12:00:00.001Z", Qt::ISODateWithMs);
    for (const auto& c : cases) {
        const auto hint = selectHint(parseHints('[' + c.hints + ']'), oddMillisecond);
        EXPECT_EQ(hint ? hint->title.toStdString() : "none", c.chosen) << c.hints.data();
    }
}
