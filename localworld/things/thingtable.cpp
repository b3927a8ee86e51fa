#include "things/thingtable.h"

#include "things/thingforms.h"

#include <algorithm>
#include <QDir>
#include <QTextStream>
#include <stdexcept>

namespace localworld {

namespace {

/// The first word of a heading and the properties that all lines beneath share.
struct THeading {
    QString kind;
    QStringList properties;
};

/// With the number of objects that a line stands for.
constexpr struct {
    const char* word;
    int objectCount;
} Manners[] = {
    {"joined", JoinedFormCount},
    {"edges", EdgeFormCount},
    {"roof", int(ERoofForm::Count)},
    {"shadow", int(EShadowForm::Count)},
    {"mixed", 1},
    {"varied", 1},
    {"pile", 1},
    {"walk", 1},
    {"fly", 1},
    {"crawl", 1},
    {"person", 1},
    {"player", 1},
    {"mount", 1},
};

const auto* mannerOf(const QString& content)
{
    const QString word = content.left(content.indexOf(' '));
    const auto* const found =
        std::find_if(Manners, std::end(Manners), [&](auto& manner) { return word == QLatin1String(manner.word); });
    return found == std::end(Manners) ? nullptr : found;
}

QStringList wordsOf(const QString& text)
{
    return text.split(' ', Qt::SkipEmptyParts);
}

THeading readHeading(const QString& line)
{
    QStringList words = wordsOf(line.mid(1, line.size() - 2));
    if (!line.endsWith(']') || words.isEmpty())
        throw std::runtime_error("a heading needs a kind and a closing bracket");
    const QString kind = words.takeFirst();
    return {kind, words};
}

/// A later "-take" takes back "take" or "take=...".
QStringList withoutTakenBack(const QStringList& properties)
{
    QStringList result;
    for (const QString& property : properties) {
        if (!property.startsWith('-')) {
            result.append(property);
            continue;
        }
        const QString name = property.mid(1).section('=', 0, 0);
        result.erase(std::remove_if(result.begin(), result.end(),
                                    [&](const QString& earlier) { return earlier.section('=', 0, 0) == name; }),
                     result.end());
    }
    return result;
}

TThing readThing(const QString& line, const THeading& heading)
{
    const QStringList columns = line.split('|');
    bool isNumber = false;
    TThing thing{heading.kind, columns[0].trimmed().toInt(&isNumber), columns.value(1).trimmed(),
                 columns.value(2).trimmed(), withoutTakenBack(heading.properties + wordsOf(columns.value(3)))};
    if (!isNumber || columns.size() < 3 || columns.size() > 4 || thing.name.isEmpty() || thing.kind.isEmpty())
        throw std::runtime_error("a line is: id | name | pictures | properties");
    return thing;
}

TThing corpseOf(const TThing& race)
{
    QString pictures = race.value("remains");
    if (pictures.isEmpty())
        pictures = race.pictures() + (race.has("upright") ? ":turn:dead" : ":dead");
    return {"object",
            FirstCorpse + race.id,
            "dead " + race.name.toLower(),
            pictures,
            {"container", "corpse", "default_action=open"}};
}

}

QString TThing::value(const QString& key) const
{
    for (const QString& property : properties) {
        if (property.startsWith(key + '='))
            return property.mid(key.size() + 1);
    }
    return {};
}

QString TThing::manner() const
{
    const auto* const manner = mannerOf(content);
    return manner ? manner->word : "";
}

int TThing::objectCount() const
{
    const auto* const manner = mannerOf(content);
    return manner ? manner->objectCount : 1;
}

TThingTable::TThingTable(const QString& folder)
{
    const QDir directory(folder);
    for (const QString& file : directory.entryList({"*.txt"}, QDir::Files, QDir::Name))
        readFile(directory.filePath(file));
}

void TThingTable::readFile(const QString& fileName)
{
    QFile file(fileName);
    if (!file.open(QIODevice::ReadOnly | QIODevice::Text))
        throw std::runtime_error("Not readable: " + fileName.toStdString());

    QTextStream stream(&file);
    stream.setCodec("UTF-8");
    THeading heading;
    for (int number = 1; !stream.atEnd(); ++number) {
        const QString line = stream.readLine().trimmed();
        try {
            if (line.startsWith('['))
                heading = readHeading(line);
            else if (!line.isEmpty() && !line.startsWith('#'))
                add(withGroundPicture(readThing(line, heading)));
        } catch (const std::exception& error) {
            throw std::runtime_error(QStringLiteral("%1:%2: ").arg(fileName).arg(number).toStdString() + error.what());
        }
    }
}

/// Edges name their ground, which looks like them.
TThing TThingTable::withGroundPicture(TThing thing) const
{
    if (thing.isEdges())
        thing.content = "edges " + object(thing.content.section(' ', 1)).content;
    return thing;
}

void TThingTable::add(const TThing& thing)
{
    for (int id = thing.id; id < thing.id + thing.objectCount(); ++id) {
        if (!ids.insert({thing.kind, id}).second)
            throw std::runtime_error("the id " + std::to_string(id) + " is taken");
    }
    auto& sameKind = things[thing.kind];
    if (!indices.insert({{thing.kind, thing.name}, sameKind.size()}).second)
        throw std::runtime_error("the name is taken");
    sameKind.push_back(thing);
    if (thing.has("race"))
        add(corpseOf(thing));
}

const std::vector<TThing>& TThingTable::all(const QString& kind) const
{
    static const std::vector<TThing> None;
    const auto found = things.find(kind);
    return found == things.end() ? None : found->second;
}

const TThing& TThingTable::find(const QString& kind, const QString& name) const
{
    if (const TThing* const thing = findOrNull(kind, name))
        return *thing;
    throw std::out_of_range("The tables have no " + (kind + ' ' + name).toStdString());
}

const TThing* TThingTable::findOrNull(const QString& kind, const QString& name) const
{
    const auto found = indices.find({kind, name});
    return found == indices.end() ? nullptr : &things.at(kind)[found->second];
}

}
