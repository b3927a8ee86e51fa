#include "news/newsdata.h"

#include "news/newestentries.h"
#include "shared/text/gametexts.h"

#include <QJsonArray>
#include <QRegularExpression>
#include <QSet>

namespace velmo::news {

namespace {

/// In the order of ENewsType.
constexpr const char* TypeTexts[] = {"REGULAR", "TUTORIAL", "NEW CUSTOMER", "RETURNER"};
constexpr int CategoryCount = 5;

ENewsCategory categoryOf(const QString& text)
{
    for (int category = 0; category < CategoryCount; ++category) {
        if (text.compare(shared::newsCategoryText(category), Qt::CaseInsensitive) == 0)
            return ENewsCategory(category);
    }
    return ENewsCategory::UsefulInfo;
}

ENewsType typeOf(const QString& text)
{
    const auto found = std::ranges::find_if(
        TypeTexts, [&](const char* type) { return text.compare(QLatin1String(type), Qt::CaseInsensitive) == 0; });
    return found == std::end(TypeTexts) ? ENewsType::Regular : ENewsType(found - std::begin(TypeTexts));
}

/// Ids need all 32 bits.
quint32 toUnsigned(const QJsonValue& value)
{
    return quint32(qint64(value.toDouble()));
}

TNewsEntry readEntry(const QJsonObject& object)
{
    TNewsEntry entry;
    entry.id = toUnsigned(object["id"]);
    entry.index = object["index"].toInt();
    entry.category = categoryOf(object["category"].toString());
    entry.type = typeOf(object["type"].toString());
    entry.headline = object["headline"].toString();
    entry.text = withoutForeignContent(object["message"].toString());
    entry.displayFrom = QDateTime::fromSecsSinceEpoch(qint64(object["publishdate"].toDouble()), Qt::UTC);
    entry.campaignId = object["campaignid"].toInt();
    return entry;
}

QJsonObject writeEntry(const TNewsEntry& entry)
{
    return {{"id", qint64(entry.id)},
            {"index", entry.index},
            {"category", shared::newsCategoryText(int(entry.category))},
            {"type", TypeTexts[int(entry.type)]},
            {"headline", entry.headline},
            {"message", entry.text},
            {"publishdate", entry.displayFrom.toSecsSinceEpoch()},
            {"campaignid", entry.campaignId}};
}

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
        "a",      "b",   "big", "blockquote", "br",    "center", "code", "div",   "em",  "font", "h1",    "h2",
        "h3",     "h4",  "hr",  "i",          "img",   "li",     "ol",   "p",     "pre", "s",    "small", "span",
        "strong", "sub", "sup", "table",      "tbody", "td",     "th",   "thead", "tr",  "tt",   "u",     "ul"};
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

}

TNewsData readNewsData(const QJsonObject& document)
{
    TNewsData data{.maxEditDate = toUnsigned(document["maxeditdate"]),
                   .idOfNewestReadEntry = toUnsigned(document["idOfNewestReadEntry"]),
                   .isReturner = document["isreturner"].toBool(),
                   .showRewardNews = document["showrewardnews"].toBool()};
    const QJsonObject counts = document["categorycounts"].toObject();
    for (auto count = counts.begin(); count != counts.end(); ++count)
        data.categoryCounts.try_emplace(categoryOf(count.key()), count->toInt());
    for (const QJsonValue& entry : newestEntries(document["gamenews"].toArray(), "publishdate")) {
        if (entry.toObject().contains("id"))
            data.news.push_back(readEntry(entry.toObject()));
    }
    return data;
}

QJsonObject writeNewsData(const TNewsData& data)
{
    QJsonObject counts;
    for (const auto& [category, count] : data.categoryCounts)
        counts[shared::newsCategoryText(int(category))] = count;
    QJsonArray news;
    for (const TNewsEntry& entry : data.news)
        news.append(writeEntry(entry));
    return {{"maxeditdate", qint64(data.maxEditDate)},
            {"idOfNewestReadEntry", qint64(data.idOfNewestReadEntry)},
            {"isreturner", data.isReturner},
            {"showrewardnews", data.showRewardNews},
            {"categorycounts", counts},
            {"gamenews", news}};
}

QString withoutForeignContent(const QString& markup)
{
    static const QRegularExpression Invisible(R"(<!--.*?(-->|$)|<(script|style)\b.*?(</\2\s*>|$))", AnyCaseAndLine);
    // Values in quotes may hold a ">".
    static const QRegularExpression Tag(R"(<(/?)([a-z][a-z0-9]*)((?:[^<>"']++|"[^"]*+"|'[^']*+')*+)>)", AnyCaseAndLine);

    QString visible = markup;
    visible.remove(Invisible);
    QString result;
    int end = 0;
    const auto addTextUntil = [&](int next) { result += visible.mid(end, next - end).replace('<', "&lt;"); };
    for (auto tags = Tag.globalMatch(visible); tags.hasNext();) {
        const QRegularExpressionMatch tag = tags.next();
        addTextUntil(tag.capturedStart());
        result += harmlessTag(tag.captured(1), tag.captured(2).toLower(), tag.captured(3));
        end = tag.capturedEnd();
    }
    addTextUntil(visible.size());
    return result;
}

}
