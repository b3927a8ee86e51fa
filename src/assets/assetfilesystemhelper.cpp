#include "assets/assetfilesystemhelper.h"

#include "assets/asset.h"
#include "shared/files/velmofilesystemhelper.h"

#include <QFileInfo>

namespace velmo::assets {

TAssetFileSystemHelper::TAssetFileSystemHelper(std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystem)
    : files(std::move(fileSystem)), folderPath(files->assetsFolder().absolutePath())
{
}

QDir TAssetFileSystemHelper::assetsDirectory() const
{
    return files->assetsFolder();
}

QString TAssetFileSystemHelper::pathOf(const QString& fileName) const
{
    return files->fileSystemHelper()->confinedPath(QDir(folderPath), fileName);
}

QString TAssetFileSystemHelper::assetFilePath(const TAsset& asset) const
{
    return pathOf(asset.file);
}

std::shared_ptr<shared::TReadOnlyMemoryBlob> TAssetFileSystemHelper::readAssetBlob(const TAsset& asset) const
{
    return files->fileSystemHelper()->readBlob(assetFilePath(asset));
}

QByteArray TAssetFileSystemHelper::readAssetBytes(const TAsset& asset) const
{
    return files->fileSystemHelper()->readFile(assetFilePath(asset));
}

QString TAssetFileSystemHelper::writeAsset(const TAsset& asset, const QByteArray& bytes) const
{
    const QString path = assetFilePath(asset);
    files->fileSystemHelper()->writeFile(path, bytes);
    return path;
}

void TAssetFileSystemHelper::removeAsset(const TAsset& asset) const
{
    removeAssetFile(asset.file);
}

void TAssetFileSystemHelper::removeAssetFile(const QString& fileName) const
{
    files->fileSystemHelper()->removeFile(pathOf(fileName));
}

void TAssetFileSystemHelper::removeAssetFilesExcept(const std::function<bool(const QString&)>& isKept) const
{
    files->fileSystemHelper()->forEachFile(folderPath, [&](const shared::TLocalFileInfo& file) {
        const QString name = QFileInfo(file.path).fileName();
        if (!isKept(name))
            removeAssetFile(name);
    });
}

}
