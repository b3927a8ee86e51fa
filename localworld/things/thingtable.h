#pragma once

#include "project/projectfolders.h"

#include <map>
#include <QString>
#include <QStringList>
#include <set>
#include <vector>

namespace localworld {

/// A line of the tables.
struct TThing {
    /// "object", "outfit", "effect", "missile" or a kind of the encyclopedia.
    QString kind;
    /// Of the first object when the line stands for several.
    int id = 0;
    QString name;
    /// What it looks like, as TThingArtist reads it; a text in the tables of the encyclopedia.
    QString content;
    /// Words such as "take" or "light=5,207".
    QStringList properties;

    bool has(const QString& property) const { return properties.contains(property); }
    /// What stands after "key=", empty when there is no such word.
    QString value(const QString& key) const;

    /// Walls and the like are 16 objects in a row, one for each way to join the neighbours: the first's id and the
    /// sum of 1 north, 2 east, 4 south, 8 west.
    bool isJoined() const { return content.startsWith(QLatin1String("joined ")); }
    /// The edges of a ground are 12 objects: it comes from the north, the north-east and so on clockwise, then from two
    /// sides at once, north and east, south and east, south and west, north and west.
    bool isEdges() const { return content.startsWith(QLatin1String("edges ")); }
    int objectCount() const { return isJoined() ? 16 : isEdges() ? 12 : 1; }
};

/// Everything there is in the local world, read from the text files in tables/: the assets are made of it, and
/// the game server finds the ids of things by their names.
class TThingTable {
public:
    /// Throws std::runtime_error for a line that isn't understood, and for an id or a name that is there twice.
    explicit TThingTable(const QString& folder = velmo::project::sourcePath("localworld/things/tables"));

    /// In the order of the tables, which are read by name.
    const std::vector<TThing>& all(const QString& kind) const;
    /// Throws std::out_of_range for an unknown name.
    const TThing& find(const QString& kind, const QString& name) const;
    const TThing* findOrNull(const QString& kind, const QString& name) const;
    const TThing& object(const QString& name) const { return find(QStringLiteral("object"), name); }

private:
    void readFile(const QString& fileName);
    TThing withGroundPicture(TThing thing) const;
    void add(const TThing& thing);

    std::map<QString, std::vector<TThing>> things;
    std::map<std::pair<QString, QString>, std::size_t> indices;
    std::set<std::pair<QString, int>> ids;
};

}
