#include "appearances/appearancesmanager.h"
#include "assets/assetasyncloader.h"
#include "assets/assethandler.h"
#include "assetsfolder.h"
#include "assetsloading.h"
#include "cyclopedia/staticdata.h"
#include "sprites/spritesheetmanager.h"
#include "velmoprotobuf/staticdata.pb.h"

#include <gmock/gmock.h>
#include <QTest>

using namespace velmo::assets;
using velmo::appearances::EAppearanceCategory;

namespace {

std::vector<std::pair<int, int>> stepsOf(const QSignalSpy& progress)
{
    std::vector<std::pair<int, int>> steps;
    for (const auto& step : progress) {
        const auto value = step.front().value<velmo::shared::NormalizedProgress>();
        steps.emplace_back(value.done, value.total);
    }
    return steps;
}

}

TEST(AssetManager, LoadsEverythingThatTheCatalogLists)
{
    TAssetsFolder folder;
    velmo::protobuf::staticdata::StaticData data;
    data.add_monsters()->set_name("Rat");
    folder.add("staticdata", "staticdata.dat", QByteArray::fromStdString(data.SerializeAsString()));

    TAssetsLoading loading(folder.files());
    ASSERT_EQ(loading.run(), QString());
    EXPECT_EQ(loading.assetManager->getState(), TAssetManager::EState::Complete);
    EXPECT_TRUE(loading.appearancesManager->hasAppearanceType(EAppearanceCategory::Effects, 13));
    EXPECT_EQ(velmo::cyclopedia::staticMonsters().front().name, "Rat");
    EXPECT_EQ(loading.spritesheetManager->getSpritesheet("sprites.png")->pixelColor(9, 9), QColor(Qt::red));
    EXPECT_THAT(stepsOf(loading.progress), testing::ElementsAre(std::pair(0, 1), std::pair(0, 3), std::pair(1, 3),
                                                                std::pair(2, 3), std::pair(3, 3)));

    loading.assetManager->onNewAdditionalAssetToLoad({EAssetType::MapImage, "late.png"}, false);
    EXPECT_EQ(loading.errors.front().front(), "Could not add asset 'late.png' to queue: Loader is already terminated");
    EXPECT_THROW(loading.assetManager->startLoading(), std::runtime_error);
}

TEST(AssetManager, TellsOfFilesThatCannotBeUsed)
{
    const struct {
        const char* name;
        void (*spoil)(TAssetsFolder&);
        const char* error;
        bool canBePlayed = false;
    } cases[] = {
        {"no catalog", [](TAssetsFolder& f) { QFile::remove(f.path("catalog-content.json")); },
         "Failed to load asset 'catalog-content.json': I/O error on file 'catalog-content.json': File does not exist"},
        {"cut catalog", [](TAssetsFolder& f) { f.write("catalog-content.json", "[{"); },
         "Failed to decode data from 'catalog-content.json': unterminated object"},
        {"empty catalog", [](TAssetsFolder& f) { f.write("catalog-content.json", "[]"); },
         "Failed to decode data from 'catalog-content.json': Invalid catalog data."},
        {"sheet listed twice",
         [](TAssetsFolder& f) {
             const QJsonObject sheet{
                 {"type", "sprite"}, {"file", "a"}, {"spritetype", 0}, {"firstspriteid", 1}, {"lastspriteid", 2}};
             f.write("catalog-content.json", QJsonDocument(QJsonArray{sheet, sheet}).toJson());
         },
         "Failed to decode data from 'catalog-content.json': Spritesheet already stored"},
        {"missing sheet", [](TAssetsFolder& f) { QFile::remove(f.path("sprites.png")); },
         "Failed to load asset 'sprites.png': I/O error on file 'sprites.png': File does not exist", true},
        {"damaged appearances", [](TAssetsFolder& f) { f.write("appearances.dat", "\x0a\x7f"); },
         "Failed to load asset 'appearances.dat': The appearances file is damaged."},
        {"empty appearances", [](TAssetsFolder& f) { f.write("appearances.dat", {}); },
         "Failed to load asset 'appearances.dat': The TAppearanceType::ID 13 does not exist in EFFECTS!"},
    };
    for (const auto& c : cases) {
        TAssetsFolder folder;
        c.spoil(folder);
        TAssetsLoading loading(folder.files());
        EXPECT_EQ(loading.run().remove(folder.path("")), c.error) << c.name;
        EXPECT_EQ(loading.endsWithTheOthers(), c.canBePlayed) << c.name;
        if (c.canBePlayed)
            EXPECT_FALSE(loading.spritesheetManager->getSpritesheet("sprites.png")->isNull()) << c.name;
    }
}

TEST(AssetManager, IsSilentAfterItWasStopped)
{
    TAssetsFolder folder;
    for (const char* const name : {"a.png", "b.png"}) {
        folder.list("sprite", name);
        QFile::remove(folder.path(name));
    }
    TAssetsLoading loading(folder.files());
    QObject::connect(loading.assetManager.get(), &TAssetManager::error, loading.assetManager.get(),
                     &TAssetManager::stopLoading);
    loading.run();
    QTest::qWait(100);
    EXPECT_EQ(loading.errors.count(), 1);
}

TEST(AssetManager, FinishesWithoutFilesThatNobodyNeeds)
{
    TAssetsFolder folder;
    folder.list("client", "appearances.dat"); // a name twice
    TAssetsLoading loading(folder.files());
    QObject::connect(loading.assetManager.get(), &TAssetManager::assetDataAccessible, loading.assetManager.get(),
                     [&](const TAsset& asset) {
                         if (asset.type != EAssetType::Sprite)
                             return;
                         TAsset picture(EAssetType::MapImage, "missing.png");
                         picture.reportErrors = false;
                         emit loading.assetHandler->newAssetDataToLoad(picture, false);
                     });
    EXPECT_EQ(loading.run(), QString());
}

TEST(AssetAsyncLoader, TakesPrioritisedAssetsFirst)
{
    TAssetAsyncLoaderWorkQueue queue;
    for (const char* const name : {"a", "b", "c"})
        queue.enqueue({EAssetType::Sprite, name}, false);
    queue.enqueue({EAssetType::Appearances, "first"}, true);
    queue.prioritize("b");
    queue.prioritize("unknown");
    EXPECT_EQ(queue.takeNext()->asset.file, "first");
    EXPECT_EQ(queue.takeNext()->asset.file, "b");
    EXPECT_FALSE(queue.takeNext()->prioritized);
    queue.stop();
    EXPECT_FALSE(queue.takeNext());
}

TEST(AssetAsyncLoader, UsesUpToFourThreads)
{
    const std::pair<int, int> cases[] = {{-1, 4}, {0, 1}, {1, 1}, {3, 3}, {8, 4}};
    for (const auto& [ideal, threads] : cases)
        EXPECT_EQ(TAssetAsyncLoader::threadCountFor(ideal), threads) << ideal;
}
