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
    /// "object", "outfit", "effect", "missile", or a kind of the encyclopedia or of the rules.
    QString kind;
    /// Of the first object when the line stands for several.
    int id = 0;
    QString name;
    /// What it looks like, as TThingArtist reads it; in the encyclopedia and the rules a text or a list.
    QString content;
    /// Words such as "take" or "light=5,207".
    QStringList properties;

    bool has(const QString& property) const { return properties.contains(property); }
    /// Whether clients know it or not.
    bool blocksWay() const { return has("unpass") || has("shut"); }
    /// What stands after "key=", empty when there is no such word.
    QString value(const QString& key) const;

    /// The first word of the content, where it tells how the pictures are used: "joined", "varied", "walk" ...
    QString manner() const;
    /// The content without the manner.
    QString pictures() const { return content.mid(manner().size()).trimmed(); }

    /// A wall or rock: its form depends on its neighbours.
    bool isJoined() const { return content.startsWith(QLatin1String("joined ")); }
    bool isEdges() const { return content.startsWith(QLatin1String("edges ")); }
    /// More than 1 for the lines that have forms (thingforms.h).
    int objectCount() const;
};

/// The tables of a folder. By default these are the things, of which the assets are made and whose ids the game server
/// finds by their names; TScenery also reads the rules with it. Of each race, it makes the corpse, too.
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
