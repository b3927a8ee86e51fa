#include "appearanceswriter.h"
#include "classpictures.h"
#include "contactsheets.h"
#include "encyclopedia.h"
#include "exploredmap.h"
#include "hintpictures.h"
#include "storebanners.h"
#include "villagepictures.h"

#include <QGuiApplication>
#include <QTextStream>

using namespace localworld;

namespace {

void makeAssets(const QString& path, const TThingTable& things, const TLocalMap& map, const TAppearancesWriter& looks)
{
    TAssetsFolder folder(path);
    const QByteArray appearances = QByteArray::fromStdString(looks.appearances().SerializeAsString());
    folder.add("appearances", "appearances.dat", appearances, {{"version", 1}});
    for (const TSpriteSheet& sheet : looks.spriteSheets()) {
        folder.add("sprite", QStringLiteral("sprites-%1.png").arg(sheet.firstSpriteId), pngOf(sheet.picture),
                   {{"spritetype", sheet.spriteType},
                    {"firstspriteid", sheet.firstSpriteId},
                    {"lastspriteid", sheet.lastSpriteId}});
    }
    addStaticData(folder, things, map);
    addStaticMapData(folder, map, looks);
    addMap(folder, things, map, looks);
    folder.writeCatalog();
}

}

/// makeassets <assets folder> [folder for pictures] [--all]
int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QGuiApplication application(argc, argv);
    const QStringList arguments = application.arguments();
    if (arguments.size() < 2) {
        QTextStream(stderr) << "Usage: makeassets <assets folder> [folder for pictures] [--all]\n";
        return 1;
    }
    try {
        const TThingTable things;
        const TLocalMap map(things);
        const TAppearancesWriter looks(things);
        makeAssets(arguments[1], things, map, looks);
        if (arguments.size() > 2) {
            drawVillagePictures(arguments[2], things, map, looks);
            drawClassPictures(arguments[2], things);
            drawHintPictures(arguments[2], things, map, looks);
            drawStoreBanners(arguments[2], things, map, looks);
            writeExploredMap(arguments[2] + "/explored", map, looks);
        }
        if (arguments.value(3) == QLatin1String("--all"))
            drawContactSheets(arguments[2], things, map, looks);
    } catch (const std::exception& error) {
        QTextStream(stderr) << error.what() << '\n';
        return 1;
    }
    return 0;
}
