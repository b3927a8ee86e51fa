#include "gamewindow/options/optionsbackup.h"

#include "shared/files/jointreplacement.h"
#include "shared/files/velmofilesystemhelper.h"
#include "shared/files/zipfile.h"

#include <map>
#include <private/qzipwriter_p.h>
#include <QBuffer>
#include <QCoreApplication>
#include <QDebug>
#include <QDirIterator>
#include <QFileInfo>
#include <QJsonDocument>
#include <stdexcept>

namespace velmo::gamewindow {

namespace {

constexpr const char* Folders[] = {"conf", "minimap", "characterdata"};
const QLatin1String OptionsFile("conf/clientoptions.json");
/// The largest explored map is far smaller.
constexpr qint64 LargestContent = 1 << 30;

/// The addresses and keys of an installation are not the player's.
bool isOfInstallation(const QString& path)
{
    return path.compare(QLatin1String("conf/") + shared::ConfigIniFileName, Qt::CaseInsensitive) == 0;
}

bool isPlayersFile(const QString& path)
{
    const bool isPlain = path == QDir::cleanPath(path) && !path.contains('\\') && !path.contains(':');
    const bool isInside =
        std::ranges::any_of(Folders, [&](const char* folder) { return path.startsWith(QString(folder) + '/'); });
    const bool isLeftOver = path.endsWith(shared::ReplacementEnding);
    return isPlain && isInside && !isLeftOver && !isOfInstallation(path);
}

[[noreturn]] void fail(const char* text, const QString& file)
{
    throw std::runtime_error(qtTrId(text).arg(QDir::toNativeSeparators(file)).toStdString());
}

/// By their paths below the client's folder.
std::map<QString, QByteArray> readBackup(const QString& file)
{
    QFile archive(file);
    if (!archive.open(QIODevice::ReadOnly))
        fail(QT_TRID_NOOP("options_backup_unreadable"), file);

    const auto contents = shared::readZipFile(archive, isPlayersFile, LargestContent);
    // Unreadable options would become the standard ones.
    if (!contents ||
        (contents->contains(OptionsFile) && !QJsonDocument::fromJson(contents->at(OptionsFile)).isObject()))
        fail(QT_TRID_NOOP("options_backup_damaged"), file);
    if (contents->empty())
        fail(QT_TRID_NOOP("options_backup_empty"), file);
    return *contents;
}

}

void saveBackup(const QString& file, const QDir& folder)
{
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    QZipWriter archive(&buffer);
    for (const char* name : Folders) {
        QDirIterator files(folder.filePath(name), QDir::Files | QDir::NoSymLinks, QDirIterator::Subdirectories);
        while (files.hasNext()) {
            QFile source(files.next());
            const QString path = folder.relativeFilePath(source.fileName());
            if (!isPlayersFile(path))
                continue;
            const QByteArray content = source.open(QIODevice::ReadOnly) ? source.readAll() : QByteArray();
            // The client goes on writing: what it writes has a passing name until it takes the place of the old file.
            if (!source.isOpen() && !source.exists())
                continue;
            if (source.error() != QFileDevice::NoError)
                fail(QT_TRID_NOOP("options_backup_unreadable"), source.fileName());
            archive.addFile(path, content);
        }
    }
    archive.close();
    try {
        shared::TFileSystemHelper().writeFile(file, buffer.data());
    } catch (const std::runtime_error& error) {
        qWarning() << error.what();
        fail(QT_TRID_NOOP("options_backup_not_written"), file);
    }
}

void loadBackup(const QString& file, const QDir& folder)
{
    const std::map<QString, QByteArray> contents = readBackup(file);
    const QString unwritten = shared::replaceTogether(folder, contents);
    if (!unwritten.isEmpty())
        fail(QT_TRID_NOOP("options_backup_not_loaded"), unwritten);
}

}
