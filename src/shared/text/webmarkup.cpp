#include "shared/text/webmarkup.h"

#include "shared/decodedpicture.h"
#include "shared/qmlsupport/pictureaccess.h"

#include <QMap>
#include <QRegularExpression>
#include <QSet>
#include <QTextDocument>
#include <QTextTable>

namespace velmo::shared {

namespace {

constexpr auto AnyCaseAndLine =
    QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption;

/// An attribute or a style that news and hints need. A number is brought within the limits: with larger ones a few
/// bytes keep the client busy for minutes, or end it.
struct TProperty {
    const char* name;
    int smallest = 0;
    int largest = 0;
};

constexpr TProperty NumberAttributes[] = {
    {"width", 1, 1000},     {"height", 1, 1000}, {"border", 0, 10},  {"cellpadding", 0, 50},
    {"cellspacing", 0, 50}, {"colspan", 1, 50},  {"rowspan", 1, 50}, {"size", 1, 7},
};
constexpr TProperty WordAttributes[] = {{"align"}, {"valign"}, {"color"}, {"bgcolor"}, {"class"}};
constexpr TProperty Styles[] = {
    {"color"},
    {"background-color"},
    {"text-align"},
    {"text-decoration"},
    {"font-style"},
    {"font-weight", 100, 900},
    {"font-size", 6, 40},
    {"margin", 0, 50},
    {"margin-left", 0, 50},
    {"margin-right", 0, 50},
    {"margin-top", 0, 50},
    {"margin-bottom", 0, 50},
};

template <std::size_t Count>
const TProperty* findProperty(const TProperty (&properties)[Count], const QString& name)
{
    const auto* const found = std::ranges::find_if(properties, [&](const auto& known) { return name == known.name; });
    return found == std::end(properties) ? nullptr : found;
}

/// Empty for anything else, so that Qt never reads a number in another way than this.
QString harmlessNumber(const QString& value, const TProperty& limits)
{
    static const QRegularExpression Number(R"(^\s*([\d.]+)(px|pt|%|)\s*$)");
    const QRegularExpressionMatch number = Number.match(value);
    if (!number.hasMatch())
        return {};
    return QString::number(int(std::clamp<double>(number.captured(1).toDouble(), limits.smallest, limits.largest))) +
           number.captured(2);
}

/// Also a colour. Empty for anything else.
QString harmlessWord(const QString& value)
{
    static const QRegularExpression Word("^(#[0-9a-f]{3,8}|[a-z][a-z-]*)$", AnyCaseAndLine);
    return Word.match(value).hasMatch() ? value : QString();
}

QString harmlessStyle(const QString& style)
{
    QStringList kept;
    for (const QString& declaration : style.split(';')) {
        const QString name = declaration.section(':', 0, 0).trimmed().toLower();
        const TProperty* const property = findProperty(Styles, name);
        if (!property)
            continue;
        QStringList values;
        for (const QString& value : declaration.section(':', 1).simplified().split(' ')) {
            const QString word = harmlessWord(value);
            values += word.isEmpty() ? harmlessNumber(value, *property) : word;
        }
        if (!values.contains(QString()))
            kept += name + ": " + values.join(' ');
    }
    return kept.join("; ");
}

/// What the rest of a text may hold.
struct TRoom {
    /// Letters, with those of the attributes. Pictures count by their pixels instead.
    int length = 50'000;
    qint64 pixels = MostPixels;
};

/// The tags within which the next one stands. Each takes time for all that stands in it.
class TOpenTags {
public:
    /// False for the start of one that would stand too deep.
    bool take(const QString& name, bool isEnd)
    {
        static const QSet<QString> Empty = {"br", "hr", "img"};
        if (Empty.contains(name))
            return true;
        if (isEnd) {
            end(std::find(names.rbegin(), names.rend(), name));
            return true;
        }
        endForgotten(name);
        if (names.size() >= Deepest)
            return false;
        names.push_back(name);
        return true;
    }

private:
    using TNames = std::vector<QString>;

    /// With all that still stand in it.
    void end(TNames::reverse_iterator last)
    {
        if (last != names.rend())
            names.erase(last.base() - 1, names.end());
    }

    /// Many a text leaves it to the next paragraph, entry or field to end the one before.
    void endForgotten(const QString& next)
    {
        static const QSet<QString> EndedByTheNext = {"p", "li", "dt", "dd", "tr", "td", "th", "thead", "tbody"};
        if (!EndedByTheNext.contains(next))
            return;
        const auto last = std::find_if(names.rbegin(), names.rend(), [&](const QString& name) {
            return name == next || !EndedByTheNext.contains(name);
        });
        if (last != names.rend() && *last == next)
            end(last);
    }

    static constexpr std::size_t Deepest = 50;
    TNames names;
};

/// A word without an end takes seconds to lay out, as does a letter with thousands of marks on it.
QString harmlessText(QString text)
{
    static const QRegularExpression TooManyMarks(R"((\p{M}{10})\p{M}++)");
    static const QRegularExpression LongWord(R"(((?>&#?\w{1,10}+;|\S\p{M}*+){200})(?=\S))");
    const QChar placeToBreak(0x200b);
    return text.replace('<', "&lt;").replace(TooManyMarks, "\\1").replace(LongWord, "\\1" + QString(placeToBreak));
}

/// Empty for a picture that nobody permits, and for one with more pixels than are left. How many one has that lies
/// elsewhere isn't known yet.
QString harmlessPicture(const QString& url, qint64& pixelsLeft)
{
    // Thousands of small ones are slow, too.
    constexpr qint64 SmallestCounted = MostPixels / 100;
    if (url.startsWith("qrc:") || TPictureAccess::isPermitted(QUrl(url))) {
        pixelsLeft -= SmallestCounted;
        return pixelsLeft < 0 ? QString() : QString(url).replace('"', "&quot;");
    }
    // The first bytes, too: some kinds of pictures name files.
    static const QRegularExpression Picture("^data:image/(png;base64,iVBORw0KGgo|jpeg;base64,/9j/)");
    if (!Picture.match(url).hasMatch())
        return {};
    const int start = url.indexOf(',') + 1;
    const QByteArray file = QByteArray::fromBase64(url.mid(start).toLatin1());
    const qint64 pixels = pixelCount(file);
    if (pixels == 0 || std::max(pixels, SmallestCounted) > pixelsLeft)
        return {};
    pixelsLeft -= std::max(pixels, SmallestCounted);
    return url.left(start) + file.toBase64();
}

/// Empty for an attribute that nobody needs. Links are only followed when they are clicked.
QString harmlessAttribute(const QString& tag, const QString& name, const QString& value, qint64& pixelsLeft)
{
    if (name == "src")
        return tag == "img" ? harmlessPicture(value, pixelsLeft) : QString();
    if (name == "href")
        return tag == "a" ? QString(value).replace('"', "&quot;") : QString();
    if (name == "style")
        return harmlessStyle(value);
    if (const TProperty* const limits = findProperty(NumberAttributes, name))
        return harmlessNumber(value, *limits);
    return findProperty(WordAttributes, name) ? harmlessWord(value) : QString();
}

/// Empty for a tag that nobody needs.
QString harmlessTag(const QString& slash, const QString& name, const QString& attributes, TRoom& room)
{
    static const QSet<QString> Known = {
        "a",     "b",    "big",    "blockquote", "br",  "center", "dd",    "div", "dl", "dt",    "em", "font", "h1",
        "h2",    "h3",   "h4",     "h5",         "h6",  "hr",     "i",     "img", "li", "ol",    "p",  "pre",  "s",
        "small", "span", "strong", "sub",        "sup", "table",  "tbody", "td",  "th", "thead", "tr", "u",    "ul"};
    static const QRegularExpression Attribute(R"=(([a-z-]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"']+)))=",
                                              AnyCaseAndLine);
    if (!Known.contains(name))
        return {};
    // Each name once, since readers differ in which of several they take.
    QMap<QString, QString> kept;
    for (auto found = Attribute.globalMatch(attributes); found.hasNext();) {
        const QRegularExpressionMatch attribute = found.next();
        const QString key = attribute.captured(1).toLower();
        const QString written = attribute.captured(attribute.lastCapturedIndex());
        room.length -= attribute.capturedLength() - (key == "src" ? written.size() : 0);
        if (room.length < 0)
            break;
        const QString value = harmlessAttribute(name, key, written, room.pixels);
        if (!value.isEmpty())
            kept[key] = value;
    }
    if (name == "img" && !kept.contains("src"))
        return {};
    QString tag = '<' + slash + name;
    for (auto attribute = kept.begin(); attribute != kept.end(); ++attribute)
        tag += QString(" %1=\"%2\"").arg(attribute.key(), attribute.value());
    return tag + '>';
}

constexpr int DeepestTable = 3;

/// The time to lay out tables grows with the fields of their grids, and doubles with each table around another.
bool hasSlowTables(const QString& markup)
{
    constexpr int MostFields = 5000;
    static const QRegularExpression Tag("<(/?)(table|tr|td|th)\\b([^>]*)>");
    static const QRegularExpression Columns("colspan=\"(\\d+)"), Rows("rowspan=\"(\\d+)");
    const auto spanOf = [](const QRegularExpression& span, const QString& attributes) {
        const QRegularExpressionMatch found = span.match(attributes);
        return found.hasMatch() ? std::max(1.0, found.captured(1).toDouble()) : 1.0;
    };
    int depth = 0;
    double rows = 1, width = 0, widest = 1, tallest = 1;
    for (auto tags = Tag.globalMatch(markup); tags.hasNext();) {
        const QRegularExpressionMatch tag = tags.next();
        const bool isEnd = !tag.captured(1).isEmpty();
        if (tag.captured(2) == "table") {
            depth = std::max(0, depth + (isEnd ? -1 : 1));
        } else if (!isEnd && tag.captured(2) == "tr") {
            ++rows;
            width = 0;
        } else if (!isEnd) {
            widest = std::max(widest, width += spanOf(Columns, tag.captured(3)));
            tallest = std::max(tallest, spanOf(Rows, tag.captured(3)));
        }
        if (depth > DeepestTable || rows * widest * tallest > MostFields)
            return true;
    }
    return false;
}

/// Each row becomes a line.
QString withoutTables(QString markup)
{
    const QString others = R"((?:</?(?:table|tbody|thead|td|th)\b[^>]*>\s*)%1)";
    static const QRegularExpression Rows(others.arg("*+") + "(?:</?tr\\b[^>]*>\\s*" + others.arg("*+") + ")++");
    static const QRegularExpression Others(others.arg("++"));
    return markup.replace(Rows, "<br>").replace(Others, " ");
}

int tableDepth(const QTextFrame& frame)
{
    int depth = 0;
    for (const QTextFrame* inner : frame.childFrames())
        depth = std::max(depth, tableDepth(*inner));
    return depth + (qobject_cast<const QTextTable*>(&frame) ? 1 : 0);
}

/// Not all that is slow can be told from the tags: fields without a table get one, and lines of a preformatted text and
/// some letters begin a paragraph, also when they are written as numbers. Of a slow text, the first paragraphs become
/// lines.
QString withQuickLayout(const QString& markup)
{
    constexpr int MostParagraphs = 1000;
    QTextDocument document;
    document.setHtml(markup);
    if (document.blockCount() <= MostParagraphs && tableDepth(*document.rootFrame()) <= DeepestTable)
        return markup;
    return document.toPlainText().toHtmlEscaped().split('\n').mid(0, MostParagraphs).join("<br>");
}

}

QString markupFromWeb(const QString& markup)
{
    constexpr int LengthOfTag = 10;
    static const QRegularExpression Invisible(R"(<!--.*?(-->|$)|<(script|style|title)\b.*?(</\2\s*>|$))",
                                              AnyCaseAndLine);
    // Values in quotes may hold a ">".
    static const QRegularExpression Tag(R"(<(/?)([a-z][a-z0-9]*)((?:[^<>"']++|"[^"]*+"|'[^']*+')*+)>)", AnyCaseAndLine);

    QString visible = markup;
    visible.remove(Invisible);
    QString result, text;
    int end = 0;
    TRoom room;
    TOpenTags openTags;
    const auto addTextUntil = [&](int next) {
        const int length = std::clamp(next - end, 0, std::max(0, room.length));
        room.length -= length;
        text += visible.mid(end, length);
    };
    for (auto tags = Tag.globalMatch(visible); room.length > 0 && tags.hasNext();) {
        const QRegularExpressionMatch tag = tags.next();
        const QString slash = tag.captured(1), name = tag.captured(2).toLower();
        addTextUntil(tag.capturedStart());
        const QString harmless = harmlessTag(slash, name, tag.captured(3), room);
        if (!harmless.isEmpty() && openTags.take(name, !slash.isEmpty()))
            result += harmlessText(std::exchange(text, {})) + harmless;
        room.length -= LengthOfTag;
        end = tag.capturedEnd();
    }
    addTextUntil(visible.size());
    result += harmlessText(text);
    return withQuickLayout(hasSlowTables(result) ? withoutTables(result) : result);
}

}
