#pragma once

#include "shared/files/velmofilesystemhelper.h"
#include "velmoprotobuf/appearances.pb.h"

#include <QFile>
#include <QImage>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>

/// An installation whose folder of assets is empty at first.
class TEmptyAssetsFolder {
public:
    TEmptyAssetsFolder() { QDir(installation.path()).mkdir("assets"); }

    QString path(const QString& name) const { return installation.filePath("assets/" + name); }

    void write(const QString& name, const QByteArray& content) const
    {
        QFile file(path(name));
        file.open(QIODevice::WriteOnly);
        file.write(content);
    }

    std::shared_ptr<velmo::shared::TVelmoFileSystemHelper> files() const
    {
        return std::make_shared<velmo::shared::TVelmoFileSystemHelper>(
            QDir(installation.path()), std::make_shared<velmo::shared::TFileSystemHelper>());
    }

private:
    QTemporaryDir installation;
};

/// Complete after construction: a catalog that lists an appearances file and a sprite sheet.
class TAssetsFolder : public TEmptyAssetsFolder {
public:
    QJsonArray catalog;

    TAssetsFolder()
    {
        velmo::protobuf::appearances::Appearances appearances;
        appearances.add_effect()->set_id(13);
        add("appearances", "appearances.dat", QByteArray::fromStdString(appearances.SerializeAsString()));

        QImage sheet(384, 384, QImage::Format_ARGB32);
        sheet.fill(Qt::red);
        add("sprite", "sprites.png", {});
        sheet.save(path("sprites.png"));
    }

    /// Puts the file there and lists it.
    void add(const QString& type, const QString& name, const QByteArray& content)
    {
        write(name, content);
        list(type, name);
    }

    void list(const QString& type, const QString& name)
    {
        catalog.append(QJsonObject{{"type", type}, {"file", name}});
        write("catalog-content.json", QJsonDocument(catalog).toJson());
    }
};
