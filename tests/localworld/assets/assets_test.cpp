#include "appearances/appearancesmanager.h"
#include "appearances/appearancetypespritesinfo.h"
#include "assets/assetfilesystemhelper.h"
#include "assets/assethandler.h"
#include "assets/contentcatalog.h"
#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "cyclopedia/staticdata.h"
#include "game/traderstorage.h"
#include "map/localmap.h"
#include "minimap/minimapmarkerstorage.h"
#include "project/projectfolders.h"
#include "shared/files/readonlymemoryblob.h"
#include "shared/files/velmofilesystemhelper.h"
#include "sprites/spritefromspritesheetinfo.h"
#include "sprites/spritesheetcache.h"
#include "sprites/spritesheetdecompressor.h"
#include "sprites/spritesheetmanager.h"
#include "sprites/spritesheetsmetadatamanager.h"
#include "velmoprotobuf/map.pb.h"
#include "velmoprotobuf/protocol/common.pb.h"

#include <gmock/gmock.h>
#include <QJsonDocument>

using namespace velmo;
using appearances::EAppearanceCategory;
using appearances::EFrameGroup;
using assets::EAssetType;
using assets::TAsset;

namespace {

/// The assets that lie beside the client, read by the client's own classes.
class TWorldAssets {
public:
    assets::TAssetFileSystemHelper files{std::make_shared<velmo::shared::TVelmoFileSystemHelper>(
        QDir(velmo::project::buildPath()), std::make_shared<shared::TFileSystemHelper>())};
    assets::TContentCatalog catalog;
    std::shared_ptr<sprites::TSpritesheetManager> sheets =
        std::make_shared<sprites::TSpritesheetManager>(std::make_shared<sprites::TSpritesheetDecompressorSynchronous>(),
                                                       std::make_shared<sprites::TSpritesheetCache>(1000));
    std::shared_ptr<appearances::TAppearancesManager> appearances =
        std::make_shared<appearances::TAppearancesManager>();
    cyclopedia::TStaticContentInformation staticData;
    cyclopedia::TStaticMapData staticMapData;

    static TWorldAssets& instance()
    {
        static TWorldAssets loaded;
        return loaded;
    }

    QImage picture(const sprites::TSpriteFromSpritesheetInfo& sprite) const
    {
        const auto sheet = sheets->getSpritesheet(sprite.spritesheetId);
        return sheet ? sheet->copy(sprite.rect) : QImage();
    }

    /// Of the encyclopedia.
    QByteArray mapFile() const
    {
        for (const TAsset& asset : catalog.assets()) {
            if (asset.type == EAssetType::Map)
                return files.readAssetBlob(asset)->data();
        }
        throw std::runtime_error("the catalog has no map");
    }

private:
    TWorldAssets()
    {
        const QByteArray list = files.readAssetBytes({EAssetType::Catalog, assets::ContentCatalogFileName});
        if (!catalog.parse(QJsonDocument::fromJson(list)))
            throw std::runtime_error("the catalog is not valid");

        assets::TAssetHandler handler(
            sheets, appearances, std::make_shared<game::TTraderStorage>(),
            [this](cyclopedia::TStaticContentInformation data) { staticData = std::move(data); },
            [this](cyclopedia::TStaticMapData data) { staticMapData = std::move(data); });
        handler.handleSpritesheetMetadata(catalog.spritesheetsMetadataManager());
        for (const TAsset& asset : catalog.assets())
            handler.handleAssetData(asset, files.readAssetBlob(asset));
    }
};

bool isVisible(const QImage& picture)
{
    for (int y = 0; y < picture.height(); ++y) {
        for (int x = 0; x < picture.width(); ++x) {
            if (qAlpha(picture.pixel(x, y)) > 0)
                return true;
        }
    }
    return false;
}

}

TEST(WorldAssets, HavePicturesForEveryLineOfTheTables)
{
    auto& world = TWorldAssets::instance();
    const struct {
        const char* kind;
        EAppearanceCategory category;
        std::size_t fewest;
    } kinds[] = {
        {"object", EAppearanceCategory::Objects, 300},
        {"outfit", EAppearanceCategory::Outfits, 50},
        {"effect", EAppearanceCategory::Effects, 30},
        {"missile", EAppearanceCategory::Missiles, 10},
    };
    const localworld::TThingTable things;
    for (const auto& kind : kinds) {
        EXPECT_GE(things.all(kind.kind).size(), kind.fewest);
        for (const auto& thing : things.all(kind.kind)) {
            int visibleForms = 0;
            for (int id = thing.id; id < thing.id + thing.objectCount(); ++id) {
                ASSERT_TRUE(world.appearances->hasAppearanceType(kind.category, quint16(id))) << id;
                const auto& type = world.appearances->getAppearanceType(kind.category, quint16(id));
                const auto& sprites = type.getFrameGroupSpritesInfo(EFrameGroup::ObjectInitial)->sprites;
                visibleForms += std::any_of(sprites.begin(), sprites.end(),
                                            [&](const auto& sprite) { return isVisible(world.picture(*sprite)); });
            }
            // A wall that joins nothing has no face.
            const int blankForms = thing.isJoined() || thing.content == "drawn@nothing" ? 1 : 0;
            EXPECT_EQ(visibleForms, thing.objectCount() - blankForms) << kind.kind << ' ' << qPrintable(thing.name);
        }
    }
}

TEST(WorldAssets, LetLargeCorpsesLieBeneathWhoStandsBesideThem)
{
    const localworld::TThingTable things;
    const auto liesBeneath = [&](const char* corpse) {
        const auto id = quint16(things.object(corpse).id);
        return TWorldAssets::instance().appearances->getAppearanceType(EAppearanceCategory::Objects, id).lyingObject;
    };
    EXPECT_TRUE(liesBeneath("dead dragon"));
    EXPECT_FALSE(liesBeneath("dead wolf"));
}

TEST(WorldAssets, PlayEffectsOnce)
{
    const localworld::TThingTable things;
    for (const auto& thing : things.all("effect")) {
        const auto& type =
            TWorldAssets::instance().appearances->getAppearanceType(EAppearanceCategory::Effects, quint16(thing.id));
        const auto& animation = type.getFrameGroupSpritesInfo(EFrameGroup::ObjectInitial)->animation;
        EXPECT_GT(animation.getPhases().size(), 1u) << qPrintable(thing.name);
        EXPECT_EQ(animation.loopType, animation::EAnimationLoopType::Counted) << qPrintable(thing.name);
    }
}

/// Else the client would draw the rooms beneath them in every frame, and those would show through.
TEST(WorldAssets, HaveOpaqueRoofsAndGrounds)
{
    const localworld::TThingTable things;
    for (const auto& thing : things.all("object")) {
        for (int form = 0; thing.has("fullbank") && form < thing.objectCount(); ++form) {
            const auto& type = TWorldAssets::instance().appearances->getAppearanceType(EAppearanceCategory::Objects,
                                                                                       quint16(thing.id + form));
            EXPECT_TRUE(type.allFramesOpaque) << qPrintable(thing.name) << ' ' << form;
        }
    }
}

TEST(WorldAssets, OfferSomethingInEveryCategoryOfTheMarket)
{
    std::map<appearances::EObjectCategory, int> counts;
    for (const auto& type : TWorldAssets::instance().appearances->marketAppearanceTypes())
        ++counts[type.objectCategory];
    int total = 0;
    for (int category = 1; category <= 25; ++category) {
        EXPECT_GT(counts[appearances::EObjectCategory(category)], 0) << category;
        total += counts[appearances::EObjectCategory(category)];
    }
    EXPECT_GE(total, 150);
}

TEST(WorldAssets, ShowTheHousesOfTheMap)
{
    const auto& world = TWorldAssets::instance();
    EXPECT_GE(world.staticData.monsters.size(), 40u);
    ASSERT_EQ(world.staticMapData.houseMapAreas.size(), world.staticData.houses.size());
    for (const auto& house : world.staticMapData.houseMapAreas) {
        protobuf::protocol::MapFields fields;
        ASSERT_TRUE(fields.ParseFromArray(house.mapFields.constData(), house.mapFields.size()));
        const auto extent = house.area.extent;
        EXPECT_EQ(fields.fields_size(), extent.x * extent.y * extent.z);
        const int middle = (extent.z - 1) * extent.x * extent.y + extent.x / 2 * extent.y + extent.y / 2;
        EXPECT_GT(fields.fields(middle).objects_size(), 0);
    }
}

TEST(WorldAssets, BringEveryPictureThatTheMapNames)
{
    auto& world = TWorldAssets::instance();
    protobuf::map::Map map;
    ASSERT_TRUE(map.ParseFromString(world.mapFile().toStdString()));
    EXPECT_GT(map.areas_size(), 5);
    EXPECT_GT(map.npcs_size(), 5);
    for (const auto& file : map.resource_files()) {
        const TAsset picture(EAssetType::MapImage, QString::fromStdString(file.file_name()));
        const QImage image = QImage::fromData(world.files.readAssetBlob(picture)->data());
        EXPECT_EQ(image.size(), QSize(file.fields_width(), file.fields_height()) * file.scale_factor())
            << file.file_name();
    }
}

TEST(WorldAssets, WriteNoNameOfTheMapOverAnother)
{
    // Where the map is smallest while the names of the districts show.
    constexpr int PixelsOfField = 2, PixelsOfLetter = 7, PixelsOfLine = 14;
    cyclopedia::TCyclopediaMapStaticDataStorage storage(std::make_shared<minimap::TMinimapMarkerStorage>());
    storage.loadMapData(TWorldAssets::instance().mapFile());
    const QRect area = localworld::TLocalMap(localworld::TThingTable()).area();
    const worldmap::TWorldMapCuboid surface({area.x(), area.y(), localworld::TLocalMap::GroundFloor}, area.width(),
                                            area.height());
    std::map<QString, QRect> names;
    for (const auto& label : storage.getAreaLabelsInExtent(surface)) {
        const auto* const district = label.as<worldmap::TSubAreaWorldMapAreaData>();
        if (!district)
            continue;
        const auto& field = label.area.highestTopLeftCoordinate;
        QRect place(0, 0, PixelsOfLetter * district->name.size(), PixelsOfLine);
        place.moveCenter(PixelsOfField * QPoint(field.x, field.y));
        for (const auto& [name, other] : names)
            EXPECT_FALSE(place.intersects(other)) << qPrintable(district->name) << " and " << qPrintable(name);
        names[district->name] = place;
    }
    EXPECT_EQ(names.size(), 10u);
}
