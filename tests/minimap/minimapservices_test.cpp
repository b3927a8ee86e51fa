// The minimap's storages together with real files.

#include "config/installation.h"
#include "eventually.h"
#include "fulldisk.h"
#include "input/gameactions.h"
#include "minimap/minimapdiskio.h"
#include "minimap/minimapmarkerstorage.h"
#include "minimap/minimapservices.h"
#include "minimap/minimaptilemanager.h"
#include "minimap/minimaptilestorage.h"
#include "sprites/spriteresolver.h"

#include <gmock/gmock.h>
#include <QCoreApplication>
#include <QJsonDocument>
#include <QTest>

using namespace velmo;
using namespace minimap;
using worldmap::TWorldMapCoordinate;

namespace {

const TMinimapTileID Id(1024, 768, 7);
const TWorldMapCoordinate Field(1026, 769, 7), Other(1100, 900, 7);
const QString ColorFile = "minimap/Minimap_Color_1024_768_7.png";
const QString MarkersFile = "minimap/minimapmarkers.bin";
constexpr int FieldCount = 256 * 256;

class Minimap : public testing::Test {
protected:
    Minimap() { start(); }

    void start()
    {
        minimap.emplace(installation.files);
        minimap->tileStorage->ensureTile(Id);
        hearFromDisk();
    }

    void restart()
    {
        minimap->saveAndWait();
        start();
    }

    void hearFromDisk()
    {
        minimap->diskIO->waitForDone();
        QCoreApplication::processEvents();
    }

    void see(const TWorldMapCoordinate& field, const QColor& color)
    {
        minimap->tileStorage->setFieldData(field, color, 120, false, false);
    }

    QColor color(const TWorldMapCoordinate& field) const { return minimap->tileStorage->findTile(Id)->getColor(field); }
    int cost(const TWorldMapCoordinate& field) const
    {
        return minimap->tileStorage->getWaypointCostTiles().getWaypointCostFromTiles(field);
    }

    std::vector<QString> markerTexts() const
    {
        std::vector<QString> texts;
        for (const auto& marker : minimap->markerStorage->getAllMarkers())
            texts.push_back(marker->description);
        return texts;
    }

    TInstallation installation;
    std::optional<TMinimapServices> minimap;
};

QByteArray withByte(int index, int value)
{
    QByteArray bytes(FieldCount, '\0');
    bytes[index] = char(value);
    return bytes;
}

QString packed(const QByteArray& bytes)
{
    // Qt puts the length before the zlib stream.
    return qCompress(bytes).mid(4).toBase64();
}

}

TEST_F(Minimap, AddsUpWhatWasSeenInSeveralRuns)
{
    see(Field, Qt::red);
    minimap->saveAndWait();
    // This run ends before the tile's file has answered.
    minimap.emplace(installation.files);
    see(Other, Qt::blue);
    restart();

    EXPECT_EQ(color(Field), QColor(Qt::red));
    EXPECT_EQ(color(Other), QColor(Qt::blue));
    EXPECT_EQ(cost(Field), 120);
    EXPECT_EQ(QImage(installation.path(ColorFile)).pixelIndex(2, 1), 180);
}

TEST_F(Minimap, WritesNoFileForATileWithoutNews)
{
    restart();
    EXPECT_TRUE(QDir(installation.path("minimap")).isEmpty());
}

TEST_F(Minimap, BeginsADamagedTileAnew)
{
    const std::function<void(const QString&)> damages[] = {
        [](const QString& file) { QFile::resize(file, 900); },
        [](const QString& file) { QImage(file).copy(0, 0, 16, 16).save(file); },
        [](const QString& file) { QImage(file).convertToFormat(QImage::Format_RGB32).save(file); },
    };
    for (const auto& damage : damages) {
        see(Field, Qt::red);
        minimap->saveAndWait();
        damage(installation.path(ColorFile));
        start();
        EXPECT_EQ(color(Field), QColor(Qt::black));

        see(Other, Qt::blue);
        restart();
        EXPECT_EQ(color(Other), QColor(Qt::blue));
    }
}

TEST_F(Minimap, TakesEachPictureForItselfAndKeepsADamagedOne)
{
    const QString costFile = "minimap/Minimap_WaypointCost_1024_768_7.png";
    see(Field, Qt::red);
    minimap->saveAndWait();
    installation.write(costFile, "damaged");
    start();
    EXPECT_EQ(color(Field), QColor(Qt::red));

    see(Other, Qt::blue);
    restart();
    EXPECT_EQ(color(Field), QColor(Qt::red));
    EXPECT_EQ(cost(Other), 120);
    EXPECT_EQ(installation.read(costFile + ".damaged"), "damaged");
}

TEST_F(Minimap, SharesItsFilesWithAnotherClient)
{
    const TWorldMapCoordinate both(1050, 800, 7);
    see(both, Qt::red);
    minimap->markerStorage->setMarker({Field, 1, "removed by one"});
    minimap->markerStorage->setMarker({both, 1, "old"});
    minimap->saveAndWait();

    start();
    TMinimapServices second(installation.files);
    second.tileStorage->ensureTile(Id);
    second.diskIO->waitForDone();
    QCoreApplication::processEvents();

    see(Field, Qt::red);
    see(both, Qt::blue);
    minimap->markerStorage->removeMarker(Field);
    minimap->markerStorage->setMarker({both, 2, "changed by one"});
    minimap->saveAndWait();
    second.tileStorage->setFieldData(Other, Qt::blue, 120, false, false);
    second.markerStorage->setMarker({Other, 3, "set by the other"});
    second.saveAndWait();

    start();
    EXPECT_EQ(color(Field), QColor(Qt::red));
    EXPECT_EQ(color(Other), QColor(Qt::blue));
    EXPECT_EQ(color(both), QColor(Qt::blue)) << "the other client only knew how it was before";
    EXPECT_THAT(markerTexts(), testing::ElementsAre("changed by one", "set by the other"));
}

TEST_F(Minimap, SavesWhatIsNewWhileThePlayerStays)
{
    see(Field, Qt::red);
    minimap->tileStorage->saveChangedTiles();
    minimap->diskIO->waitForDone();
    EXPECT_EQ(QImage(installation.path(ColorFile)).pixelIndex(2, 1), 180);

    QFile::remove(installation.path(ColorFile));
    minimap->tileStorage->saveChangedTiles();
    minimap->diskIO->waitForDone();
    EXPECT_FALSE(QFile::exists(installation.path(ColorFile))) << "there was nothing new";
}

TEST_F(Minimap, KeepsItsFilesWhenTheDiskIsFull)
{
    see(Field, Qt::red);
    minimap->markerStorage->setMarker({Field, 1, "old"});
    restart();

    see(Field, Qt::blue);
    minimap->markerStorage->setMarker({Field, 1, "a text that is longer than what the disk still takes"});
    {
        const TFullDisk fullDisk(16);
        minimap->saveAndWait();
    }
    start();
    EXPECT_EQ(color(Field), QColor(Qt::red));
    EXPECT_THAT(markerTexts(), testing::ElementsAre("old"));
}

TEST_F(Minimap, MakesUpForASaveThatFailed)
{
    const TWorldMapCoordinate later(1200, 800, 7);
    see(later, Qt::red);
    minimap->markerStorage->setMarker({later, 1, "old"});
    restart();

    see(Field, Qt::red);
    minimap->markerStorage->setMarker({Field, 1, "unwritten"});
    {
        const TFullDisk fullDisk(16);
        minimap->saveAndWait();
        see(later, Qt::blue);
        minimap->tileStorage->saveAllTilesToDisk();
        minimap->tileStorage->ensureTile(Id);
        hearFromDisk();
        EXPECT_EQ(color(Field), QColor(Qt::red)) << "came back without having been written";
        EXPECT_EQ(color(later), QColor(Qt::blue));
        see(Other, Qt::green);
        minimap->saveAndWait();
    }
    restart();
    EXPECT_EQ(color(Field), QColor(Qt::red));
    EXPECT_EQ(color(later), QColor(Qt::blue));
    EXPECT_EQ(color(Other), QColor(Qt::green));
    EXPECT_THAT(markerTexts(), testing::ElementsAre("unwritten", "old"));
}

TEST_F(Minimap, KeepsWhatIsAroundThePlayerWhenItIsSaved)
{
    see(Field, Qt::red);
    minimap->saveAndWait();
    EXPECT_EQ(cost(Field), 120);
    EXPECT_EQ(color(Field), QColor(Qt::red));
}

TEST_F(Minimap, SavesTheMarkersOfOneTurnOnce)
{
    int saves = 0;
    QObject::connect(minimap->markerStorage.get(), &TMinimapMarkerStorage::startSavingMinimapMarkerFileContentToDisk,
                     [&] { ++saves; });
    minimap->markerStorage->setMarker({{1000, 2000, 7}, 9, "replaced"});
    minimap->markerStorage->setMarker({{1000, 2000, 7}, 3, "abc"});
    minimap->markerStorage->setMarker({Other, 3, "removed"});
    minimap->markerStorage->removeMarker(Other);
    ASSERT_TRUE(eventually([&] { return saves > 0; }));
    hearFromDisk();

    EXPECT_EQ(saves, 1);
    EXPECT_EQ(installation.read(MarkersFile).toHex(), "0a130a0808e80710d00f180710031a036162632000");
}

TEST_F(Minimap, KeepsTheMarkersOfAFileThatItHasNotReadYet)
{
    minimap->markerStorage->setMarker({Field, 1, "old"});
    minimap->saveAndWait();
    minimap.emplace(installation.files);
    minimap->markerStorage->setMarker({Other, 2, "new"});
    minimap->markerStorage->onDelayedCallback();

    hearFromDisk();
    EXPECT_THAT(markerTexts(), testing::ElementsAre("old", "new"));
    restart();
    EXPECT_THAT(markerTexts(), testing::ElementsAre("old", "new"));
}

TEST_F(Minimap, ReadsWhatItCanOfDamagedMarkersAndKeepsTheirFile)
{
    minimap->markerStorage->setMarker({Field, 1, "first"});
    minimap->markerStorage->setMarker({Other, 2, "caf\u00e9s"});
    minimap->saveAndWait();
    const QByteArray whole = installation.read(MarkersFile);
    QByteArray damaged;
    for (const auto& [text, end] : {std::pair("caf\u00e9", "s"), {"caf", "\xa9s"}, {"c", "af\u00e9s"}}) {
        damaged = whole.left(whole.indexOf(end, whole.indexOf("caf")));
        installation.write(MarkersFile, damaged);
        start();
        EXPECT_THAT(markerTexts(), testing::UnorderedElementsAre("first", text));
    }

    minimap->markerStorage->removeMarker(Field);
    minimap->saveAndWait();
    EXPECT_EQ(installation.read(MarkersFile + ".damaged"), damaged);
}

TEST_F(Minimap, ServesTilesAsSpritesAndWithdrawsThemWhenTheyChange)
{
    using namespace sprites;
    TSpriteResolver resolver(nullptr);
    resolver.setMinimapTileImages(minimap->tileManager);
    const auto pixel = [&](EMinimapTileImage image) {
        return resolver.resolve(TMinimapTileSpritesheetIdentifier(Id, image, 1))->image().pixelColor(2, 1);
    };
    int removals = 0;
    QObject::connect(minimap->tileManager.get(), &TMinimapTileManager::publishGameAction, [&](const auto& action) {
        ++removals;
        minimap->tileManager->handleGameAction(action);
    });

    see(Field, Qt::red);
    minimap->tileStorage->saveAllTilesToDisk();
    minimap->diskIO->waitForDone();
    EXPECT_EQ(pixel(EMinimapTileImage::Color), QColor(Qt::black)) << "it is only on the disk";
    ASSERT_TRUE(eventually([&] { return removals == 2; }));
    EXPECT_EQ(pixel(EMinimapTileImage::Color), QColor(Qt::red));
    EXPECT_EQ(pixel(EMinimapTileImage::UnexploredMask).alpha(), 0);

    see(Field, Qt::blue);
    EXPECT_EQ(pixel(EMinimapTileImage::Color), QColor(Qt::red)) << "a copy doesn't change";
    hearFromDisk();
    ASSERT_TRUE(eventually([&] { return pixel(EMinimapTileImage::Color) == Qt::blue; }));

    hearFromDisk();
    pixel(EMinimapTileImage::Color);
    removals = 0;
    see(Field, Qt::blue);
    hearFromDisk();
    EXPECT_EQ(removals, 0);

    for (int step = 0; step < 3; ++step) {
        see(Field, Qt::green);
        hearFromDisk();
    }
    EXPECT_EQ(removals, 2) << "also while nobody draws the tile";
}

TEST_F(Minimap, WithdrawsSpritesThatARecordingOrAnImportHasMadeOld)
{
    const auto pixel = [&](const TMinimapTileID& id) {
        const QImage image = minimap->tileManager->getMinimapTileImage(id, sprites::EMinimapTileImage::Color);
        return image.isNull() ? QColor(Qt::black) : image.pixelColor(2, 1);
    };
    int removals = 0;
    QObject::connect(minimap->tileManager.get(), &TMinimapTileManager::publishGameAction, [&](const auto& action) {
        ++removals;
        minimap->tileManager->handleGameAction(action);
    });
    see(Field, Qt::red);
    minimap->saveAndWait();
    ASSERT_TRUE(eventually([&] { return pixel(Id) == Qt::red; }));
    minimap->tileStorage->setIsOfRecording(true);
    minimap->tileStorage->ensureTile(Id);
    see(Field, Qt::green);
    ASSERT_TRUE(eventually([&] { return pixel(Id) == Qt::green; }));
    minimap->tileStorage->setIsOfRecording(false);
    EXPECT_TRUE(eventually([&] { return pixel(Id) == Qt::red; }));

    const TMinimapTileID imported(1280, 768, 7);
    EXPECT_EQ(pixel(imported), QColor(Qt::black));
    installation.write("old/00500307.map", withByte(2 * 256 + 1, 180) + withByte(2 * 256 + 1, 100));
    removals = 0;
    minimap->convertStandaloneClientMinimap(installation.path("old"));
    EXPECT_GT(removals, 0) << "the caches have the black one";
    EXPECT_TRUE(eventually([&] { return pixel(imported) == Qt::red; }));
}

TEST_F(Minimap, ImportsAutomapFilesAndKeepsWhatTheyDoNotKnow)
{
    see(Other, Qt::blue);
    minimap->saveAndWait();
    const QByteArray fields = withByte(2 * 256 + 1, 180) + withByte(2 * 256 + 1, 253);
    const QByteArray markers = QByteArray::fromHex(
        "0a000000 02040000 01030000 2c010000 0200 6869 03040000 01030000 2c010000 0200 686f 01000000 0100");
    installation.write("old/00400307.map", fields + markers);
    installation.write("old/00400407.map", fields.left(100000));
    installation.write("old/holidays.jpg", fields + markers);

    int announcements = 0;
    QObject::connect(minimap->markerStorage.get(), &TMinimapMarkerStorage::markersChanged, [&] { ++announcements; });
    minimap->convertStandaloneClientMinimap(installation.path("old"));
    EXPECT_EQ(announcements, 1);
    restart();

    EXPECT_EQ(color(Field), QColor(Qt::red));
    EXPECT_EQ(cost(Field), 250);
    EXPECT_EQ(cost({1027, 769, 7}), TWaypointCostMap::Unknown) << "nobody has seen that";
    EXPECT_EQ(color(Other), QColor(Qt::blue));
    EXPECT_THAT(markerTexts(), testing::ElementsAre("hi", "ho"));
    EXPECT_EQ(minimap->markerStorage->getMarker(Field)->symbol, 44);
    EXPECT_EQ(QDir(installation.path("minimap")).entryList({"*.png"}).size(), 2);
}

TEST_F(Minimap, ImportsTheSoundLinesOfAnExport)
{
    const auto line = [](int x, const QString& colors, const QJsonValue& markers) {
        const QJsonObject tile{{"x", x},
                               {"y", 768},
                               {"z", 7},
                               {"colordata", colors},
                               {"waypoints", packed(withByte(256 + 2, 255))},
                               {"mapmarkers", markers}};
        return QJsonDocument(tile).toJson(QJsonDocument::Compact) + '\n';
    };
    const auto marker = [](int x, const char* text) {
        return QJsonArray{QJsonObject{{"x", x}, {"y", 1}, {"z", 7}, {"type", 1}, {"description", text}}};
    };
    QByteArray colors = withByte(256 + 2, 180);
    colors[0] = char(180);
    see(Id, Qt::blue);
    minimap->tileStorage->saveChangedTiles();
    installation.write("export", "no JSON\n" + line(1024, packed(colors), marker(1, "sound")) +
                                     line(0, packed(colors.chopped(1)), marker(2, "short")) +
                                     line(256, packed(QByteArray(1 << 24, 'x')), marker(3, "long")) +
                                     line(512, packed(colors).left(20), marker(4, "cut")) +
                                     line(768, packed(colors), 5));

    minimap->convertFlashClientMinimap(installation.path("export"));

    EXPECT_EQ(color(Field), QColor(Qt::red));
    EXPECT_EQ(cost(Field), 255);
    EXPECT_EQ(color(Id), QColor(Qt::blue)) << "what is in memory is newer";
    restart();
    EXPECT_EQ(color(Id), QColor(Qt::blue)) << "also after a restart";
    EXPECT_THAT(markerTexts(), testing::ElementsAre("sound", "short", "long", "cut"));
    EXPECT_EQ(QDir(installation.path("minimap")).entryList({"*.png"}).size(), 2);
}
