#include "whole/layouts.h"

#include "tutorial/tutorialplay.h"
#include "world/subjects/characters.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace localworld {

namespace {

/// Holds four sidebars beside a map in its full size; the rest of a full HD screen is for the desktop's own bars.
constexpr QSize LargeWindow(1800, 960);

QJsonObject readJson(const QString& sourceFile)
{
    QFile file(velmo::project::sourcePath(sourceFile));
    if (!file.open(QIODevice::ReadOnly))
        throw std::runtime_error("Not readable: " + file.fileName().toStdString());
    return QJsonDocument::fromJson(file.readAll()).object();
}

/// Its normal size, in the middle, is also for a desktop that maximizes no windows.
QJsonObject maximizedWindow(const QRect& screen)
{
    QRect normal({}, LargeWindow);
    normal.moveCenter(screen.center());
    return {{"clientWindowPositionX", normal.x()},
            {"clientWindowPositionY", normal.y()},
            {"clientWindowWidth", normal.width()},
            {"clientWindowHeight", normal.height()},
            {"clientWindowIsMaximized", true}};
}

void writeUnlessThere(const QString& fileName, const QJsonObject& content)
{
    QDir().mkpath(QFileInfo(fileName).path());
    QFile file(fileName);
    if (!file.exists() && (!file.open(QIODevice::WriteOnly) || file.write(QJsonDocument(content).toJson()) < 0))
        throw std::runtime_error("Not written: " + fileName.toStdString());
}

/// "rope: SelectUseTarget" uses a thing, anything else is said.
QJsonObject actionOf(const QString& entry, const TThingTable& things)
{
    const QStringList parts = entry.split(": ");
    if (parts.size() == 1)
        return {{"chatText", entry}, {"sendAutomatically", true}};
    return {{"useObject", things.object(parts[0]).id}, {"useType", parts[1]}};
}

QJsonObject actionBarOf(const QJsonArray& entries, const TThingTable& things)
{
    QJsonArray mappings;
    for (const QJsonValue& entry : entries)
        mappings.append(QJsonObject{{"actionBar", 1},
                                    {"actionButton", mappings.size() + 1},
                                    {"actionsetting", actionOf(entry.toString(), things)}});
    return {{"mappings", mappings}};
}

/// The client's own presets with fuller action bars, and one for each newcomer, which the client chooses by his name.
QJsonObject hotkeySets(const QJsonObject& layouts, const std::vector<const TPlayer*>& characters)
{
    QJsonObject sets = readJson("conf/hotkeys.json")["hotkeySets"].toObject();
    const QJsonObject shared = sets.take("GlobalShortcuts").toObject();
    const auto add = [&](const QString& name, const QJsonValue& actionBar) {
        sets[name] = QJsonObject{{"chatOn", shared["chatOn"]},
                                 {"chatOff", shared["chatOff"]},
                                 {"actionBarOptions", actionBarOf(actionBar.toArray(), TScenery::instance().things)}};
    };
    const QJsonObject vocations = layouts["vocations"].toObject();
    for (const QString& vocation : vocations.keys())
        add(vocation, vocations[vocation]["actionBar"]);
    add(NameInTutorial, layouts["actionBarOfNewcomers"]);
    for (const TPlayer* character : characters)
        if (character->vocation == EVocation::None)
            add(character->name, layouts["actionBarOfNewcomers"]);
    return sets;
}

void exploreVillage(const QDir& clientFolder)
{
    const QString minimap = clientFolder.filePath("minimap");
    if (QDir(minimap).exists())
        return;
    clientFolder.mkpath("minimap");
    for (const QFileInfo& tile : QDir(velmo::project::buildPath("worldpictures/explored")).entryInfoList(QDir::Files))
        QFile::copy(tile.filePath(), minimap + '/' + tile.fileName());
}

QJsonObject statusBarOf(const QJsonArray& shownSkills)
{
    QJsonObject statusBar{{"position", "top"}, {"style", "default"}};
    for (const QJsonValue& skill : shownSkills)
        statusBar[skill.toString()] = true;
    return statusBar;
}

void writeLayoutOf(const TPlayer& player, const QDir& folder, const QJsonObject& layouts, bool isLarge)
{
    const char* const sidebars = player.vocation == EVocation::None ? "sidebarsOfNewcomers"
                                 : isLarge                          ? "sidebarsOfLargeWindow"
                                                                    : "sidebars";
    writeUnlessThere(folder.filePath("sidebars.json"), layouts[sidebars].toObject());
    const QJsonValue own = layouts["vocations"][player.vocationName().section(' ', -1)];
    writeUnlessThere(folder.filePath("statusBarData.json"), statusBarOf(own["statusBar"].toArray()));
}

/// Who isn't in the tables is made now, so that he gets the same number each time the world starts.
std::vector<const TPlayer*> charactersOfAccounts(TLocalWorld& world)
{
    std::vector<const TPlayer*> result;
    for (const TAccount& account : world.web.login.accounts->all) {
        if (account.email.isEmpty())
            continue;
        for (const TAccount::TCharacter& character : account.characters)
            result.push_back(&characterNamed(world.server(character.world).world, character.name));
    }
    return result;
}

}

void writeLayouts(const QDir& clientFolder, TLocalWorld& world, const QRect& screen)
{
    const QJsonObject layouts = readJson("localworld/whole/layouts.json");
    const bool isLarge = screen.width() >= LargeWindow.width() && screen.height() >= LargeWindow.height();
    const std::vector<const TPlayer*> characters = charactersOfAccounts(world);
    for (const TPlayer* player : characters) {
        const QDir folder = clientFolder.filePath("characterdata/" + QString::number(player->id));
        if (!folder.exists())
            writeLayoutOf(*player, folder, layouts, isLarge);
    }
    exploreVillage(clientFolder);

    QJsonObject options{
        {"chatOptions", QJsonObject{{"channelsToReopen", layouts["channelsToReopen"]}}},
        {"hotkeyOptions", QJsonObject{{"hotkeySets", hotkeySets(layouts, characters)}}},
    };
    if (isLarge)
        options["clientWindowOptions"] = maximizedWindow(screen);
    writeUnlessThere(clientFolder.filePath("conf/clientoptions.json"), options);
}

}
