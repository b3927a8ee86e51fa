#include "assets/asset.h"
#include "assets/assetfilesystemhelper.h"
#include "assetsfolder.h"
#include "shared/files/readonlymemoryblob.h"

#include <gtest/gtest.h>

using namespace velmo::assets;

TEST(AssetFileSystemHelper, ReadsPlainAndPackedFiles)
{
    const TAssetsFolder folder;
    folder.write("plain", "content");
    folder.write("packed.lzma", QByteArray("p\0\3\3abc", 7));
    const TAssetFileSystemHelper files(folder.files());
    EXPECT_EQ(files.readAssetBlob({EAssetType::Sprite, "plain"})->data(), "content");
    EXPECT_EQ(files.readAssetBlob({EAssetType::Sprite, "packed"})->data(), "abc");
    EXPECT_EQ(files.readAssetBytes({EAssetType::Sprite, "packed.lzma"}).size(), 7);
    EXPECT_THROW(files.readAssetBlob({EAssetType::Sprite, "missing"}), std::runtime_error);
}

TEST(AssetFileSystemHelper, StaysInItsFolder)
{
    const TAssetsFolder folder;
    const TAssetFileSystemHelper files(folder.files());
    for (const char* const name : {"../outside", "/outside", "a/../../outside"})
        EXPECT_TRUE(files.assetFilePath({EAssetType::Sprite, name}).startsWith(folder.path(""))) << name;
}

TEST(AssetFileSystemHelper, RemovesWhatIsNotKept)
{
    const TAssetsFolder folder;
    const TAssetFileSystemHelper files(folder.files());
    files.removeAssetFilesExcept([](const QString& name) { return name != "sprites.png"; });
    EXPECT_FALSE(QFile::exists(folder.path("sprites.png")));
    EXPECT_TRUE(QFile::exists(folder.path("catalog-content.json")));

    files.removeAsset({EAssetType::Appearances, "appearances.dat"});
    EXPECT_THROW(files.removeAssetFile("appearances.dat"), std::runtime_error);
}
