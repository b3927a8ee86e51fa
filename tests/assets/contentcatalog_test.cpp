#include "assets/contentcatalog.h"
#include "sprites/spritesheetsmetadatamanager.h"

#include <gmock/gmock.h>
#include <QJsonDocument>

using namespace velmo::assets;

namespace {

constexpr char Sheet[] =
    R"({"type": "sprite", "file": "a.png", "spritetype": 1, "firstspriteid": 5, "lastspriteid": 9})";

QJsonDocument listOf(const QByteArray& entries)
{
    return QJsonDocument::fromJson('[' + entries + ']');
}

}

TEST(ContentCatalog, KnowsFilesSheetsAndTheVersion)
{
    TContentCatalog catalog;
    ASSERT_TRUE(catalog.parse(listOf(QByteArray(Sheet) + R"(, {"type": "appearances", "file": "b", "version": 77})")));
    ASSERT_EQ(catalog.assets().size(), 2u);
    EXPECT_EQ(catalog.assets()[0].type, EAssetType::Sprite);
    EXPECT_EQ(catalog.assets()[1].file, "b");
    EXPECT_EQ(catalog.version(), 77);
    const auto sheet = catalog.spritesheetsMetadataManager()->getSpritesheetMetadataForSprite(6);
    EXPECT_EQ(sheet.id, "a.png");
    EXPECT_EQ(sheet.spriteType, 1);
    EXPECT_EQ(sheet.lastSpriteId, 9u);
}

TEST(ContentCatalog, RefusesWhatItDoesNotKnow)
{
    const struct {
        QJsonDocument document;
        std::size_t sheets;
    } cases[] = {
        {listOf(""), 0},
        {listOf("\"text\""), 0},
        {QJsonDocument::fromJson(Sheet), 0},
        {listOf(R"({"type": "Sprite", "file": "b"}, )" + QByteArray(Sheet)), 1},
        {listOf(QByteArray(Sheet) + R"(, {"type": "map"})"), 1},
    };
    for (const auto& c : cases) {
        TContentCatalog catalog;
        EXPECT_FALSE(catalog.parse(c.document)) << &c - cases;
        EXPECT_EQ(catalog.spritesheetsMetadataManager()->getSpritesheetIDs().size(), c.sheets) << &c - cases;
    }
}

TEST(ContentCatalog, PassesOverSheetsWithoutWholeNumbers)
{
    TContentCatalog catalog;
    EXPECT_TRUE(catalog.parse(listOf(R"({"type": "sprite", "file": "b", "spritetype": 0, "firstspriteid": 12.5,
                                         "lastspriteid": 20}, {"type": "sprite", "file": "c"})")));
    EXPECT_TRUE(catalog.spritesheetsMetadataManager()->getSpritesheetIDs().empty());
}
