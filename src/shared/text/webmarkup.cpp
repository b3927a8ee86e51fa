#include "shared/text/webmarkup.h"

#include <QRegularExpression>
#include <QSet>

namespace velmo::shared {

namespace {

constexpr auto AnyCaseAndLine =
    QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption;

/// Whether the attribute can't make the text load anything. Links are only followed when they are clicked.
bool isHarmless(const QString& tag, const QString& name, const QString& value)
{
    static const QSet<QString> Plain = {"align",       "valign",  "width", "height",  "border",  "cellpadding",
                                        "cellspacing", "bgcolor", "color", "colspan", "rowspan", "class",
                                        "type",        "start",   "size",  "face"};
    // The first bytes, too: some kinds of pictures name files.
    static const QRegularExpression Picture("^data:image/(png;base64,iVBORw0KGgo|jpeg;base64,/9j/)");
    static const QRegularExpression Style(R"(^[\w\s:;#%.,-]*$)");
    if (name == "src")
        return tag == "img" && Picture.match(value).hasMatch();
    if (name == "href")
        return tag == "a";
    return Plain.contains(name) || (name == "style" && Style.match(value).hasMatch());
}

/// Nothing for a tag that is unknown.
QString harmlessTag(const QString& slash, const QString& name, const QString& attributes)
{
    static const QSet<QString> Known = {
        "a",     "address", "b",     "big",  "blockquote", "br",   "caption", "center", "cite", "code",
        "dd",    "dfn",     "div",   "dl",   "dt",         "em",   "font",    "h1",     "h2",   "h3",
        "h4",    "h5",      "h6",    "hr",   "i",          "img",  "kbd",     "li",     "nobr", "ol",
        "p",     "pre",     "s",     "samp", "small",      "span", "strong",  "sub",    "sup",  "table",
        "tbody", "td",      "tfoot", "th",   "thead",      "tr",   "tt",      "u",      "ul",   "var"};
    static const QRegularExpression Attribute(R"=(([a-z-]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"']+)))=",
                                              AnyCaseAndLine);
    if (!Known.contains(name))
        return {};
    QString kept;
    for (auto found = Attribute.globalMatch(attributes); found.hasNext();) {
        const QRegularExpressionMatch attribute = found.next();
        const QString key = attribute.captured(1).toLower();
        const QString value = attribute.captured(attribute.lastCapturedIndex());
        if (isHarmless(name, key, value))
            kept += QString(" %1=\"%2\"").arg(key, QString(value).replace('"', "&quot;"));
    }
    return name == "img" && !kept.contains(" src=") ? QString() : '<' + slash + name + kept + '>';
}

/// The time to lay out tables grows with the fields of their grids, and doubles with each table around another.
bool hasSlowTables(const QString& markup)
{
    constexpr int DeepestTable = 3, MostFields = 5000;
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
    const QString others = R"((?:</?(?:table|tbody|thead|tfoot|caption|td|th)\b[^>]*>\s*)%1)";
    static const QRegularExpression Rows(others.arg("*+") + "(?:</?tr\\b[^>]*>\\s*" + others.arg("*+") + ")++");
    static const QRegularExpression Others(others.arg("++"));
    return markup.replace(Rows, "<br>").replace(Others, " ");
}

}

QString markupFromWeb(const QString& markup)
{
    constexpr int LongestText = 50'000, LengthOfTag = 10;
    static const QRegularExpression Invisible(R"(<!--.*?(-->|$)|<(script|style|title)\b.*?(</\2\s*>|$))",
                                              AnyCaseAndLine);
    // Values in quotes may hold a ">".
    static const QRegularExpression Tag(R"(<(/?)([a-z][a-z0-9]*)((?:[^<>"']++|"[^"]*+"|'[^']*+')*+)>)", AnyCaseAndLine);

    QString visible = markup;
    visible.remove(Invisible);
    QString result;
    int end = 0, lengthLeft = LongestText;
    const auto addTextUntil = [&](int next) {
        const int length = std::clamp(next - end, 0, std::max(0, lengthLeft));
        lengthLeft -= length;
        result += visible.mid(end, length).replace('<', "&lt;");
    };
    for (auto tags = Tag.globalMatch(visible); lengthLeft > 0 && tags.hasNext();) {
        const QRegularExpressionMatch tag = tags.next();
        addTextUntil(tag.capturedStart());
        result += harmlessTag(tag.captured(1), tag.captured(2).toLower(), tag.captured(3));
        lengthLeft -= LengthOfTag;
        end = tag.capturedEnd();
    }
    addTextUntil(visible.size());
    return hasSlowTables(result) ? withoutTables(result) : result;
}

}
