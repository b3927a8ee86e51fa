#include "shared/colors.h"
#include "shared/numbers.h"
#include "shared/rectangles.h"
#include "shared/text/richtext.h"
#include "shared/text/texts.h"

#include <gtest/gtest.h>
#include <QKeySequence>

using namespace velmo::shared;

TEST(Texts, ShortensKeySequences)
{
    const struct {
        const char *keys, *text;
    } cases[] = {
        {"Ctrl+Shift+F1", "CSF1"}, {"Alt+X", "AX"}, {"Ctrl++", "C+"}, {"+", "+"}, {"F5", "F5"}, {"", ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(keySequenceText(QKeySequence(c.keys)), c.text);
}

TEST(Texts, CapitalizesEveryWordAndKeepsSpaces)
{
    EXPECT_EQ(capitalizeWords("dragon  lord of  "), "Dragon  Lord Of  ");
    EXPECT_EQ(capitalizeWords("éLAN"), "ÉLAN");
    EXPECT_EQ(capitalizeWords(""), "");
}

TEST(Texts, TellsTheFullVersion)
{
    EXPECT_EQ(fullClientVersion(), "12.60.10503");
}

TEST(Numbers, ShortensCounts)
{
    const struct {
        quint32 count;
        const char* text;
    } cases[] = {{9999, "9999"}, {10'000, "10k"}, {12'999, "12k"}, {64'999, "64k"}, {65'000, "65k+"}};
    for (const auto& c : cases)
        EXPECT_EQ(formatCompactCount(c.count), c.text);
}

TEST(Numbers, KeepsLargeOnesFromTurningNegative)
{
    constexpr int Largest = std::numeric_limits<int>::max();
    const std::pair<quint64, int> cases[] = {
        {7, 7}, {Largest, Largest}, {quint64(Largest) + 1, Largest}, {std::numeric_limits<quint64>::max(), Largest}};
    for (const auto& [number, expected] : cases)
        EXPECT_EQ(withinInt(number), expected) << number;
    EXPECT_EQ(withinInt(qint64(-1)), -1);
}

TEST(Numbers, SeparatesThousands)
{
    EXPECT_EQ(formatNumberWithSeparators(1'234'567), "1,234,567");
    EXPECT_EQ(formatNumberWithSeparators(-250), "-250");
}

TEST(Numbers, ClampsThePercentage)
{
    EXPECT_EQ(clampPercentOf(150, 10), 20u);
    EXPECT_EQ(clampPercentOf(1001, 150), 1502u);
    EXPECT_EQ(clampPercentOf(1'000'000, 1000), 100'000u);
    EXPECT_EQ(clampPercentOf(0xffffffff, 0xffffffff), 100'000u);
}

TEST(Numbers, MovesTheChartMaximumOnlyWhenTheValueNeedsIt)
{
    const struct {
        double maximum, value, expected;
    } cases[] = {{100, 72, 100}, {100, 100, 100}, {100, 100.5, 121}, {100, 70, 84}, {0, 0, 0}, {5, 0, 1}};
    for (const auto& c : cases)
        EXPECT_EQ(adjustChartMaximum(c.maximum, c.value), c.expected) << c.value;
}

TEST(Colors, ReadTheColorCube)
{
    EXPECT_EQ(colorFromEightBitIndex(215), QColor(255, 255, 255));
    EXPECT_EQ(colorFromEightBitIndex(1 * 36 + 2 * 6 + 3), QColor(51, 102, 153));
    EXPECT_EQ(colorFromEightBitIndex(216), QColor(0, 0, 0));
}

TEST(Colors, KnowTheOutfitPalette)
{
    EXPECT_EQ(outfitColorFromIndex(0), QColor(255, 255, 255));
    EXPECT_EQ(outfitColorFromIndex(133), QColor(0, 0, 0));
    EXPECT_EQ(outfitColorFromIndex(134), QColor(255, 255, 255));
    EXPECT_EQ(outfitColorFromIndex(4 * 19 + 18), QColor(255, 0, 0));
    for (int index : {0, 1, 57, 133})
        EXPECT_EQ(outfitColorIndexOf(outfitColorFromIndex(index)), index);
    EXPECT_EQ(outfitColorIndexOf(QColor(1, 2, 3)), 0);
}

TEST(Colors, GradeHitpoints)
{
    const struct {
        float filled;
        QColor color;
    } cases[] = {{0.0f, {96, 0, 0}},    {0.04f, {192, 0, 0}},  {0.1f, {192, 48, 48}},
                 {0.3f, {192, 192, 0}}, {0.6f, {96, 192, 96}}, {0.95f, {0, 192, 0}}};
    for (const auto& c : cases)
        EXPECT_EQ(hitpointsBarColor(c.filled), c.color) << c.filled;
}

TEST(RichText, JoinsNeighbouringLinks)
{
    QString text = "say {hi} {there} or {bye}.";
    convertLinkMarkup(text, QColor(255, 0, 0));
    const QString link = "<a href=\"%1\" style=\"color:#ff0000; text-decoration:none\">%1</a>";
    EXPECT_EQ(text, "say " + link.arg("hi there") + " or " + link.arg("bye") + ".");
}

TEST(RichText, DoesNotSearchWhatAFormatterWrote)
{
    QString text = "{7|a}{8|b} {x|c}";
    convertNumberedLinkMarkup(text, [](quint16 number, const QString& label) {
        return QString("{%1|%2}").arg(QString::number(number + 1), label);
    });
    EXPECT_EQ(text, "{8|a}{9|b} {x|c}");
}

TEST(RichText, WritesColors)
{
    QString text = "a {#FF0000|%1 red} b";
    convertColorMarkup(text);
    EXPECT_EQ(text, "a <font color=\"#ff0000\">%1 red</font> b");

    text = "x\ny";
    convertNewlinesToHtmlBreaks(text);
    wrapInColorMarkup(text, Qt::blue);
    EXPECT_EQ(text, "<font color=\"#0000ff\">x<br>\ny</font>");
}

TEST(Rectangles, CutAHole)
{
    std::vector<QRectF> areas = {{0, 0, 10, 10}, {20, 0, 5, 5}, {4, 4, 1, 1}, {10, 0, 5, 5}};
    subtractRect(areas, {3, 3, 7, 4});
    EXPECT_EQ(areas, (std::vector<QRectF>{{0, 0, 3, 10}, {3, 0, 7, 3}, {3, 7, 7, 3}, {20, 0, 5, 5}, {10, 0, 5, 5}}));
}
