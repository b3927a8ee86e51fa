#include "eventually.h"
#include "minimap/iminimapfieldsource.h"
#include "minimap/minimapdataofonefield.h"
#include "minimap/minimaptilestorage.h"

#include <gmock/gmock.h>
#include <QTest>

using namespace velmo::minimap;
using namespace velmo::worldmap;
using testing::ElementsAre;

namespace {

struct TFields : IMinimapFieldSource {
    const TWorldMapCuboid& getStoredVolume() const override { return volume; }
    bool hasField(const TWorldMapCoordinate& field) const override { return fields.contains(field); }
    TMinimapDataOfOneField getMinimapDataOfField(const TWorldMapCoordinate& field) const override
    {
        return fields.at(field);
    }
    std::map<TWorldMapCoordinate, TMinimapDataOfOneField> getMinimapDataOfFloor(int floor) const override
    {
        auto some = fields;
        std::erase_if(some, [floor](const auto& entry) { return entry.first.z != floor; });
        return some;
    }

    TWorldMapCuboid volume{{1100, 1100, 5}, {4, 3, 3}};
    std::map<TWorldMapCoordinate, TMinimapDataOfOneField> fields;
};

class MinimapTileStorage : public testing::Test {
protected:
    MinimapTileStorage()
    {
        storage.setWorldMapStorage(world);
        QObject::connect(&storage, &TMinimapTileStorage::startSavingMinimapTileToDisk,
                         [this](const auto& tile) { saved.push_back(tile->getTileID()); });
    }

    std::vector<TMinimapTileID> held() const
    {
        std::vector<TMinimapTileID> ids;
        for (const auto& [id, tile] : storage.getTiles())
            ids.push_back(id);
        return ids;
    }

    void findNoFiles()
    {
        for (const TMinimapTileID& id : held())
            storage.loadingMinimapTileFailed(id);
    }

    int cost(const TWorldMapCoordinate& field) const
    {
        return storage.getWaypointCostTiles().getWaypointCostFromTiles(field);
    }

    std::shared_ptr<TFields> world = std::make_shared<TFields>();
    TMinimapTileStorage storage;
    std::vector<TMinimapTileID> saved;
};

}

TEST_F(MinimapTileStorage, FollowsThePlayersFloorOnly)
{
    world->fields[{1098, 1098, 7}] = {Qt::green, 150, false, false};
    world->fields[{1099, 1098, 7}] = {Qt::red, 100, true, false};
    world->fields[{1099, 1099, 6}] = {Qt::blue, 100, false, false};
    storage.setCurrentFloor(7);
    storage.markFieldsMissingFromWorldMap();
    storage.updateFieldIfOnCurrentFloor({1099, 1099, 6});

    EXPECT_THAT(held(), ElementsAre(TMinimapTileID(1024, 1024, 7)));
    EXPECT_EQ(cost({1098, 1098, 7}), 150);
    // Floor 7 lies two below the volume's highest, and so two fields further north-west.
    EXPECT_EQ(cost({1101, 1100, 7}), TWaypointCostMap::NotWalkable);
    EXPECT_EQ(cost({1102, 1100, 7}), TWaypointCostMap::Unknown);
    EXPECT_THAT(storage.getObstacleFields(), ElementsAre(TWorldMapCoordinate(1099, 1098, 7)));

    world->volume = {{1110, 1100, 5}, {4, 3, 3}};
    storage.pruneObstacleFields();
    EXPECT_TRUE(storage.getObstacleFields().empty());
}

TEST_F(MinimapTileStorage, AnnouncesATileOnceATurn)
{
    int count = 0;
    QObject::connect(&storage, &TMinimapTileStorage::minimapTileChanged, [&] { ++count; });
    storage.setFieldData({1, 1, 7}, Qt::red, 100, false, false);
    storage.setFieldData({2, 1, 7}, Qt::red, 100, false, false);
    EXPECT_EQ(count, 0);
    ASSERT_TRUE(eventually([&] { return count > 0; }));
    QCoreApplication::processEvents();
    EXPECT_EQ(count, 1);
}

TEST_F(MinimapTileStorage, SavesWhatIsFarButKeepsThePlayersSurroundings)
{
    storage.setCurrentFloor(7);
    storage.setFieldData({1100, 1100, 7}, Qt::red, 100, false, false);
    storage.loadTilesForArea({1000, 1000, 7}, {100, 50, 1});
    ASSERT_EQ(held().size(), 4u);
    findNoFiles();
    storage.ensureTile({0, 0, 3});

    storage.loadTilesForArea({5200, 5200, 8}, {100, 50, 1});
    EXPECT_THAT(saved,
                ElementsAre(TMinimapTileID(768, 768, 7), TMinimapTileID(768, 1024, 7), TMinimapTileID(1024, 768, 7)));
    EXPECT_EQ(cost({1100, 1100, 7}), 100);

    storage.saveAllTilesToDisk();
    EXPECT_THAT(held(), ElementsAre(TMinimapTileID(0, 0, 3), TMinimapTileID(5120, 5120, 8))) << "still loading";
    EXPECT_EQ(cost({1100, 1100, 7}), TWaypointCostMap::Unknown);
}

TEST_F(MinimapTileStorage, ForgetsWhatARecordingShows)
{
    const TWorldMapCoordinate field(5000, 5000, 7), fieldStillLoading(100, 100, 7);
    storage.setFieldData(field, Qt::red, 100, false, false);
    findNoFiles();
    storage.setIsOfRecording(true);
    EXPECT_THAT(std::exchange(saved, {}), ElementsAre(TMinimapTileID(4864, 4864, 7))) << "the player's own";

    storage.setFieldData(field, Qt::green, 150, false, true);
    findNoFiles();
    storage.setFieldData(fieldStillLoading, Qt::green, 150, false, false);
    EXPECT_EQ(cost(field), 150);
    storage.saveChangedTiles();
    storage.loadTilesForArea({0, 0, 7}, {300, 300, 1});
    storage.setIsOfRecording(false);
    findNoFiles();
    storage.saveAllTilesToDisk();
    EXPECT_TRUE(saved.empty());
    EXPECT_TRUE(held().empty());
    EXPECT_EQ(cost(fieldStillLoading), TWaypointCostMap::Unknown);
}

TEST_F(MinimapTileStorage, ReloadsWithoutSavingAndIgnoresLateAnswers)
{
    storage.setFieldData({5000, 5000, 7}, Qt::red, 100, false, false);
    findNoFiles();
    storage.reloadTilesInArea({300, 300, 7}, {700, 700, 7});
    storage.loadingMinimapTileSucceeded(TMinimapTile({4864, 4864, 7}));
    storage.loadingMinimapTileFailed({4864, 4864, 7});

    EXPECT_EQ(held().size(), 9u);
    EXPECT_EQ(held().back(), TMinimapTileID(768, 768, 7));
    EXPECT_TRUE(saved.empty());
}
