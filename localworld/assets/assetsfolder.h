#pragma once

#include <QByteArray>
#include <QDir>
#include <QJsonArray>
#include <QJsonObject>

class QImage;

namespace localworld {

/// The folder that the client reads, written the way a launcher leaves it: packed files and a catalog that names them.
/// FORMATS.md describes both.
class TAssetsFolder {
public:
    /// Removes the assets that lay in the folder before.
    explicit TAssetsFolder(const QString& path);

    /// `properties` are further keys of the file's entry in the catalog. Throws std::runtime_error, like the others,
    /// when the file can't be written.
    void add(const QString& type, const QString& name, const QByteArray& content, QJsonObject properties = {});
    /// A file that another one names.
    void addUnlisted(const QString& name, const QByteArray& content) const;
    /// Comes last: who finds a catalog finds everything.
    void writeCatalog() const;

private:
    void write(const QString& name, const QByteArray& content) const;

    QDir folder;
    QJsonArray catalog;
};

QByteArray pngOf(const QImage& picture);

}
