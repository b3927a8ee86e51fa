#include "shared/qmlsupport/pictureaccess.h"
#include "shared/text/webmarkup.h"

#include <gtest/gtest.h>
#include <QBuffer>
#include <QImage>
#include <QRegularExpression>
#include <QTextDocument>

using velmo::shared::markupFromWeb;

namespace {

QString picture(const QSize& size)
{
    QImage image(size, QImage::Format_Mono);
    image.fill(0);
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    image.save(&file, "PNG");
    return "<img src=\"data:image/png;base64," + file.data().toBase64() + "\">";
}

int longest(const QString& pattern, const QString& text)
{
    int length = 0;
    for (auto found = QRegularExpression(pattern).globalMatch(text); found.hasNext();)
        length = std::max(length, found.next().capturedLength());
    return length;
}

/// The time to lay out a text grows with these, and with some of them faster than they do. Empty if all are few.
std::string tooMuchIn(const QString& markup)
{
    int tags = 0, pictures = 0, fields = 0, depth = 0, deepest = 0;
    const QRegularExpression tag("<(/?)(\\w+)[^>]*>");
    for (auto found = tag.globalMatch(markup); found.hasNext(); ++tags) {
        const QRegularExpressionMatch next = found.next();
        const QString name = next.captured(2);
        pictures += name == "img";
        fields += name == "td";
        // Of those that the next one doesn't end.
        if (!QStringList{"img", "br", "p", "li", "tr", "td"}.contains(name))
            deepest = std::max(deepest, depth += next.captured(1).isEmpty() ? 1 : -1);
    }
    const QString text = QString(markup).replace(tag, " ");
    const std::tuple<const char*, int, int> amounts[] = {
        {"tags", tags, 5000},
        {"pictures", pictures, 100},
        {"fields", fields, 5000},
        {"depth", deepest, 50},
        {"letters", text.size(), 60'000},
        {"letters of a word", longest("[^\\s\\x{200b}]+", text), 1000},
        {"marks on a letter", longest("\\p{M}+", text), 10},
    };
    std::string tooMuch;
    for (const auto& [name, amount, most] : amounts)
        tooMuch += amount > most ? std::to_string(amount) + ' ' + name + ' ' : "";
    return tooMuch;
}

}

TEST(WebMarkup, LoadsNothing)
{
    const std::pair<const char*, const char*> texts[] = {
        {"<B>Bold</B> and <a href=\"https://velmo.example\">a link</a>",
         "<b>Bold</b> and <a href=\"https://velmo.example\">a link</a>"},
        {"a<img src=\"https://velmo.example/a.png\">b", "ab"},
        {"a<IMG\nwidth=1 SRC='file:///etc/passwd'>b", "ab"},
        {"a<img src=//velmo.example alt=\"src='data:image/png;base64,iVBORw0KGgo'\">b", "ab"},
        {"a<img src=\"data:image/png;base64,iVBORw0KGgoAAAA\">b", "ab"},
        // A drawing, which can name files, under a harmless name.
        {"a<img src=\"data:image/png;base64,PHN2Zz4=\">b", "ab"},
        {"<link rel=stylesheet href=x>a<script>b</script>c<style>@import url(x)", "ac"},
        {"<p style=\"x: url(http://a)\">", "<p>"},
        {"<p style='color: #fff' background=a.png>", "<p style=\"color: #fff\">"},
        {"<html><head><title>T</title></head><body>a<form><input>b</form>", "ab"},
        {"1 < 2 <b", "1 &lt; 2 &lt;b"},
    };
    for (const auto& [markup, expected] : texts)
        EXPECT_EQ(markupFromWeb(markup), expected);
}

TEST(WebMarkup, ShowsPicturesOfTheProgramAndOfItsService)
{
    using velmo::shared::TPictureAccess;
    TPictureAccess::permitHostOf(QUrl("https://news.velmo.example/service"));
    const std::pair<QString, bool> pictures[] = {
        {"qrc:/images/icon-yes.png", true},
        {"https://news.velmo.example/a.png?b=1&c=2", true},
        {"http://news.velmo.example/a.png", false},
        {"https://velmo.example/a.png", false},
        {"https://news.velmo.example@velmo.example/a.png", false},
        {"//news.velmo.example/a.png", false},
        {"file://news.velmo.example/a.png", false},
        {"a.png", false},
        {"/a.png", false},
    };
    for (const auto& [url, isShown] : pictures) {
        const QString image = "<img src=\"" + url + "\">";
        EXPECT_EQ(markupFromWeb(image), isShown ? image : "") << url.toStdString();
    }
    const QString image = "<img src=\"qrc:/a.png\">";
    EXPECT_EQ(markupFromWeb(image.repeated(3000)), image.repeated(100));
    EXPECT_EQ(markupFromWeb("<img src='qrc:/\"onerror=x'>"), "<img src=\"qrc:/&quot;onerror=x\">");

    TPictureAccess::permitHostOf(QUrl("http://localhost:8080/service"));
    EXPECT_TRUE(TPictureAccess::isPermitted(QUrl("http://localhost:8080/a.png")));
    EXPECT_FALSE(TPictureAccess::isPermitted(QUrl("file://localhost/etc/passwd")));
    TPictureAccess::permitHostOf({});
}

TEST(WebMarkup, BringsNumbersWithinTheirLimitsAndLeavesOutWhatNobodyNeeds)
{
    const std::pair<const char*, const char*> texts[] = {
        {"<p style='font-size:50000px'>", "<p style=\"font-size: 40px\">"},
        {"<p style='font-size: x-large; FONT-WEIGHT:700; margin: 5px 99999pt'>",
         "<p style=\"font-size: x-large; font-weight: 700; margin: 5px 50pt\">"},
        {"<p style='font-size:5e4px;position:fixed;margin:1px url(a);color:#fff'>", "<p style=\"color: #fff\">"},
        {"<td colspan=' 20480' rowspan=2>", "<td colspan=\"50\" rowspan=\"2\">"},
        {"<td colspan='&#50;0480' rowspan=1e9 width=inf>", "<td>"},
        {"<td colspan=2 colspan=40>", "<td colspan=\"40\">"},
        {"<table width=100% border=-1 cellpadding=99999999999999999999>", "<table cellpadding=\"50\" width=\"100%\">"},
        {"<p class='lead-in' id=x>", "<p class=\"lead-in\">"},
        {"<font size=2 color=Red face=Arial onclick=x>", "<font color=\"Red\" size=\"2\">"},
    };
    for (const auto& [markup, expected] : texts)
        EXPECT_EQ(markupFromWeb(markup), expected);
}

TEST(WebMarkup, TakesNoMorePicturesThanMemoryAndTimeAllow)
{
    const QString large = picture({4096, 2100}), small = picture({8, 8});
    EXPECT_EQ(markupFromWeb("a" + picture({16'400, 1100}) + "b"), "ab");
    EXPECT_EQ(markupFromWeb(large + large + small), large + small);
    EXPECT_EQ(markupFromWeb(small.repeated(3000)), small.repeated(100));
}

TEST(WebMarkup, KeepsUsualTextsAndTablesAsTheyAre)
{
    const QString row = "<tr><td rowspan=\"2\">a</td><td colspan=\"3\"><b>b</b></td></tr>";
    const QString layout = "<table width=\"100%\"><tr><td>%1</td></tr></table>";
    for (const QString& text : {picture({640, 300}) + "<p>End</p>", "<table>" + row.repeated(200) + "</table>",
                                layout.arg(layout.arg(layout.arg("x"))),
                                QString("<p>A paragraph of some <b>length</b>, as there are many.</p>").repeated(400)})
        EXPECT_EQ(markupFromWeb(text), text) << text.left(100).toStdString();
}

TEST(WebMarkup, MakesLinesOfTheRowsOfTooManyTables)
{
    const QString start = QString("<table> <tr><td>").repeated(9), end = QString("</td></tr> </table>").repeated(9);
    EXPECT_EQ(markupFromWeb("<p>a</p>" + start + "b</td><td>c</td></tr><tr><th>d" + end + "e"),
              "<p>a</p><br>b c<br>d<br>e");
    // Each field gets a table in the one before.
    EXPECT_EQ(markupFromWeb(QString("a<td><sub><thead></h6>").repeated(4) + 'b').remove(QRegularExpression("(<br>)+$")),
              "a<br>a<br>a<br>a<br>b");
}

TEST(WebMarkup, CostsLittleWhateverItHolds)
{
    const auto nested = [](const char* start, const char* end) {
        return QString(start).repeated(25) + "word" + QString(end).repeated(25);
    };
    const QChar acute(0x301), alpha(0x3b1);
    const QString texts[] = {
        nested("<table><tr><td>", "</td></tr></table>"),
        QString("<table><tr><td>").repeated(1500) + "word",
        nested("<TABLE\nwidth=9><td>", ""),
        "<table>" + QString("<tr><td colspan=30000>word</td></tr>").repeated(100) + "</table>",
        "<table>" + QString("<tr><td colspan='99' rowspan='99'>word").repeated(1000) + "</table>",
        "<table>" + QString("<tr><td colspan=' 20480'>word").repeated(100),
        "<table><tr>" + QString("<td>word").repeated(1000) + QString("<tr><td>x").repeated(1000) + "</table>",
        QString("<div style='margin: 50px'>word").repeated(3000),
        QString("<ol><h1>word").repeated(2000),
        QString("<ul><li>word").repeated(2000),
        QString("<p><b>word").repeated(2000),
        "word" + picture({8, 8}).replace("<img", "<img align=left width=300").repeated(5000),
        "word<p style='" + QString("color: red;").repeated(100'000) + "'>",
        "word<p " + QString("color=red ").repeated(100'000) + ">",
        "word <b>a" + QString(acute).repeated(50'000),
        "word " + (QString("a") + alpha).repeated(25'000),
        "word " + QString("a&#945;").repeated(25'000),
        "word<pre>" + QString("a\n").repeated(25'000),
        "word " + QString("a&#8233;").repeated(5000),
        "word " + QString(25'000, QChar::ParagraphSeparator),
        "word " + QString("&a;").repeated(100) + ' ' + QString(alpha).repeated(25'000),
        QString("<b>word</b> ").repeated(500'000),
        QString("word ").repeated(1'000'000),
    };
    for (const QString& text : texts) {
        const QString markup = markupFromWeb(text);
        EXPECT_EQ(tooMuchIn(markup), "") << text.left(100).toStdString();
        QTextDocument document;
        document.setHtml(markup);
        EXPECT_LE(document.blockCount(), 1000) << text.left(100).toStdString();
        EXPECT_TRUE(document.toPlainText().contains("word")) << text.left(100).toStdString();
    }
}
