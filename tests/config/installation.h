#pragma once

#include "shared/files/velmofilesystemhelper.h"

#include <QFile>
#include <QTemporaryDir>

/// An empty installation in a temporary folder whose path begins with this name.
struct TInstallation {
    explicit TInstallation(const QString& name = QDir::tempPath() + "/installation") : folder(name) {}

    QTemporaryDir folder;
    std::shared_ptr<velmo::shared::TVelmoFileSystemHelper> files =
        std::make_shared<velmo::shared::TVelmoFileSystemHelper>(folder.path(),
                                                                std::make_shared<velmo::shared::TFileSystemHelper>());

    QString path(const QString& file) const { return folder.filePath(file); }

    QByteArray read(const QString& file) const
    {
        QFile opened(path(file));
        return opened.open(QIODevice::ReadOnly) ? opened.readAll() : QByteArray();
    }

    void write(const QString& file, const QByteArray& bytes) const
    {
        QFileInfo(path(file)).dir().mkpath(".");
        QFile opened(path(file));
        opened.open(QIODevice::WriteOnly);
        opened.write(bytes);
    }
};
