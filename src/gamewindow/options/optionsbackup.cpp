#include "gamewindow/options/optionsbackup.h"

#include "shared/files/velmofilesystemhelper.h"

#include <filesystem>
#include <map>
#include <private/qzipreader_p.h>
#include <private/qzipwriter_p.h>
#include <QBuffer>
#include <QCoreApplication>
#include <QDirIterator>
#include <QFileInfo>
#include <QJsonDocument>
#include <QSaveFile>
#include <QTemporaryDir>
#include <stdexcept>
#include <zlib.h>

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
    return isPlain && isInside && !isOfInstallation(path);
}

[[noreturn]] void fail(const char* text, const QString& file)
{
    throw std::runtime_error(qtTrId(text).arg(QDir::toNativeSeparators(file)).toStdString());
}

/// By their paths below the client's folder.
std::map<QString, QByteArray> readBackup(const QString& file)
{
    QZipReader archive(file);
    if (!archive.isReadable())
        fail(QT_TRID_NOOP("options_backup_unreadable"), file);

    std::map<QString, QByteArray> contents;
    qint64 size = 0;
    for (const QZipReader::FileInfo& entry : archive.fileInfoList()) {
        if (!entry.isFile || !isPlayersFile(entry.filePath))
            continue;
        size += entry.size;
        const QByteArray content = size <= LargestContent ? archive.fileData(entry.filePath) : QByteArray();
        const auto* bytes = reinterpret_cast<const Bytef*>(content.constData());
        const bool isWhole = content.size() == entry.size && crc32(0, bytes, uInt(content.size())) == entry.crc;
        // Unreadable options would become the standard ones.
        const bool isReadable = entry.filePath != OptionsFile || QJsonDocument::fromJson(content).isObject();
        if (!isWhole || !isReadable)
            fail(QT_TRID_NOOP("options_backup_damaged"), file);
        contents[entry.filePath] = content;
    }
    if (contents.empty())
        fail(QT_TRID_NOOP("options_backup_empty"), file);
    return contents;
}

void write(const QString& path, const QByteArray& content)
{
    QFile file(path);
    if (!file.open(QIODevice::WriteOnly | QIODevice::Unbuffered) || file.write(content) != content.size())
        fail(QT_TRID_NOOP("options_backup_not_written"), path);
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
            QFile content(files.next());
            const QString path = folder.relativeFilePath(content.fileName());
            if (isOfInstallation(path))
                continue;
            if (!content.open(QIODevice::ReadOnly))
                fail(QT_TRID_NOOP("options_backup_unreadable"), content.fileName());
            archive.addFile(path, content.readAll());
        }
    }
    archive.close();

    QSaveFile saved(file);
    if (!saved.open(QIODevice::WriteOnly) || saved.write(buffer.data()) != buffer.data().size() || !saved.commit())
        fail(QT_TRID_NOOP("options_backup_not_written"), file);
}

void loadBackup(const QString& file, const QDir& folder)
{
    const std::map<QString, QByteArray> contents = readBackup(file);

    // All are written aside first, so that a full disk changes nothing.
    const QTemporaryDir aside(folder.filePath("loading-XXXXXX"));
    const QDir asideFolder(aside.path());
    for (const auto& [path, content] : contents) {
        if (!aside.isValid() || !asideFolder.mkpath(QFileInfo(path).path()))
            fail(QT_TRID_NOOP("options_backup_not_written"), folder.path());
        write(asideFolder.filePath(path), content);
    }
    for (const auto& [path, content] : contents) {
        folder.mkpath(QFileInfo(path).path());
        std::filesystem::rename(asideFolder.filePath(path).toStdString(), folder.filePath(path).toStdString());
    }
}

}
