#pragma once

#include <functional>
#include <memory>
#include <QDir>

namespace velmo::shared {
class TReadOnlyMemoryBlob;
}

namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::assets {

class TAsset;

/// Finds, reads, writes and removes the files of the assets folder; no name leads out of it. Failures throw
/// std::runtime_error. Any thread may use it.
class TAssetFileSystemHelper {
public:
    explicit TAssetFileSystemHelper(std::shared_ptr<shared::TVelmoFileSystemHelper> files);

    QDir assetsDirectory() const;
    QString assetFilePath(const TAsset& asset) const;

    /// The content is read when somebody asks the blob for it. Takes the packed file when there is no plain one.
    std::shared_ptr<shared::TReadOnlyMemoryBlob> readAssetBlob(const TAsset& asset) const;
    /// Only the file of exactly this name, and as it is.
    QByteArray readAssetBytes(const TAsset& asset) const;
    /// Returns the path.
    QString writeAsset(const TAsset& asset, const QByteArray& bytes) const;

    void removeAsset(const TAsset& asset) const;
    void removeAssetFile(const QString& fileName) const;
    void removeAssetFilesExcept(const std::function<bool(const QString& fileName)>& isKept) const;

private:
    QString pathOf(const QString& fileName) const;

    std::shared_ptr<shared::TVelmoFileSystemHelper> files;
    /// No QDir: that isn't safe for several threads.
    QString folderPath;
};

}
