#include "appearances/appearancesmanager.h"
#include "assets/assetsfolder.h"
#include "assets/assetsloading.h"
#include "project/projectfolders.h"
#include "sprites/spritesheetmanager.h"

#include <gtest/gtest.h>

using namespace velmo;

namespace {

/// The assets that lie beside the client, in a folder of their own where they can be spoiled.
class TSpoiltAssets : public TEmptyAssetsFolder {
public:
    TSpoiltAssets()
    {
        const QDir world(velmo::project::buildPath("assets"));
        for (const QString& name : world.entryList(QDir::Files))
            QFile::link(world.filePath(name), path(name));
    }

    QByteArray read(const QString& name) const
    {
        QFile file(path(name));
        file.open(QIODevice::ReadOnly);
        return file.readAll();
    }

    void replace(const QString& name, const QByteArray& content) const
    {
        QFile::remove(path(name)); // the link, not the file it leads to
        write(name, content);
    }
};

/// The file cut at several places and, when it is packed, with a wrong byte: a plain text may stay valid then.
std::vector<QByteArray> spoiltVersions(const TSpoiltAssets& folder, const QString& name)
{
    const QByteArray content = folder.read(name);
    const int size = content.size();
    std::vector<QByteArray> versions;
    for (const int length : {1, 40, size / 2, size - 3})
        versions.push_back(content.left(length));
    if (name.endsWith(".lzma")) {
        for (const int position : {size / 4, size / 2, size - size / 8}) {
            versions.push_back(content);
            versions.back()[position] = char(content[position] ^ 0x10);
        }
    }
    return versions;
}

}

TEST(DamagedAssets, EndInAnErrorAndLeaveNoHalfTable)
{
    const struct {
        QString file;
        QString error;
        bool (*hasTable)(const TAssetsLoading&);
    } cases[] = {
        {"catalog-content.json", "Failed to decode data from 'catalog-content.json': ",
         [](const TAssetsLoading& loading) { return loading.assetManager->contentCatalog() != nullptr; }},
        {"appearances.dat.lzma", "Failed to load asset 'appearances.dat': The appearances file is damaged.",
         [](const TAssetsLoading& loading) {
             return loading.appearancesManager->hasAppearanceType(appearances::EAppearanceCategory::Effects, 13);
         }},
    };
    for (const auto& c : cases) {
        const TSpoiltAssets folder;
        for (const QByteArray& content : spoiltVersions(folder, c.file)) {
            folder.replace(c.file, content);
            TAssetsLoading loading(folder.files());
            const QString error = loading.run();
            EXPECT_TRUE(error.startsWith(c.error)) << qPrintable(c.file + ", " + error);
            EXPECT_FALSE(loading.endsWithTheOthers()) << qPrintable(c.file);
            EXPECT_FALSE(c.hasTable(loading)) << qPrintable(c.file);
        }
    }
}

TEST(DamagedAssets, OfTheEncyclopediaGiveWhatCanBeRead)
{
    const TSpoiltAssets folder;
    for (const QString& file : {QString("staticdata.dat.lzma"), QString("staticmapdata.dat.lzma")}) {
        for (const QByteArray& content : spoiltVersions(folder, file)) {
            folder.replace(file, content);
            TAssetsLoading loading(folder.files());
            EXPECT_EQ(loading.run(), QString()) << qPrintable(file);
        }
    }
}

TEST(DamagedAssets, MakeSheetsMagenta)
{
    const TSpoiltAssets folder;
    const QString sheet = "sprites-1.png.lzma";
    for (const QByteArray& content : spoiltVersions(folder, sheet)) {
        folder.replace(sheet, content);
        TAssetsLoading loading(folder.files());
        ASSERT_EQ(loading.run(), QString());
        QSignalSpy failed(loading.spritesheetManager.get(), &sprites::TSpritesheetManager::spritesheetUncompressFailed);
        EXPECT_EQ(loading.spritesheetManager->getSpritesheet("sprites-1.png")->pixelColor(0, 0), QColor(Qt::magenta));
        EXPECT_EQ(failed.count(), 1);
    }
}

TEST(DamagedAssets, AreMissedWhateverTheirKind)
{
    const std::pair<const char*, bool> cases[] = {
        {"catalog-content.json", false}, {"appearances.dat", false}, {"staticdata.dat", true},
        {"staticmapdata.dat", true},     {"map.dat", true},          {"sprites-1.png", true},
    };
    for (const auto& [name, canBePlayed] : cases) {
        const TSpoiltAssets folder;
        QFile::remove(folder.path(name));
        QFile::remove(folder.path(name) + ".lzma");
        TAssetsLoading loading(folder.files());
        EXPECT_TRUE(loading.run().startsWith(QStringLiteral("Failed to load asset '%1'").arg(name))) << name;
        EXPECT_EQ(loading.endsWithTheOthers(), canBePlayed) << name;
    }
}
