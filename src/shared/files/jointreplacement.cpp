#include "shared/files/jointreplacement.h"

#include <fcntl.h>
#include <filesystem>
#include <QJsonArray>
#include <QJsonDocument>
#include <sys/stat.h>

namespace velmo::shared {

namespace {

/// Names the files whose replacements are to take their places.
constexpr char List[] = "replacing-files.json";

QString replacementOf(const QString& place)
{
    return place + ReplacementEnding;
}

/// Not waiting for the disk each time, as replacing a single file does: there may be thousands.
bool writeFile(const QString& path, const QByteArray& content)
{
    QFile file(path);
    return file.open(QIODevice::WriteOnly | QIODevice::Unbuffered) && file.write(content) == content.size();
}

/// A file that is a mount of its own can't be replaced.
bool isMount(const QString& path)
{
    struct statx status = {};
    return statx(AT_FDCWD, QFile::encodeName(path), AT_SYMLINK_NOFOLLOW, 0, &status) == 0 &&
           (status.stx_attributes & STATX_ATTR_MOUNT_ROOT) != 0;
}

/// The place of what can't be written, or nothing.
QString writeReplacements(const QDir& folder, const std::map<QString, QByteArray>& contents)
{
    // All folders first: a file may have the name of one of them.
    for (const auto& [path, content] : contents) {
        if (!folder.mkpath(QFileInfo(path).path()))
            return folder.filePath(path);
    }
    for (const auto& [path, content] : contents) {
        const QFileInfo place(folder.filePath(path));
        const bool isTaken = place.exists() && !(place.isFile() && place.isWritable() && !isMount(place.filePath()));
        if (isTaken || !writeFile(replacementOf(place.filePath()), content))
            return place.filePath();
    }
    return {};
}

bool takePlace(const QString& place)
{
    std::error_code error;
    std::filesystem::rename(replacementOf(place).toStdString(), place.toStdString(), error);
    return !error;
}

bool writeList(const QDir& folder, const std::map<QString, QByteArray>& contents)
{
    QJsonArray paths;
    for (const auto& [path, content] : contents)
        paths.append(path);
    const QString list = folder.filePath(List);
    return writeFile(replacementOf(list), QJsonDocument(paths).toJson()) && takePlace(list);
}

}

QString replaceTogether(const QDir& folder, const std::map<QString, QByteArray>& contents)
{
    QString unwritten = writeReplacements(folder, contents);
    if (unwritten.isEmpty() && !writeList(folder, contents))
        unwritten = folder.filePath(List);
    if (unwritten.isEmpty())
        finishInterruptedReplacement(folder);
    for (const auto& [path, content] : contents) {
        // None is left when all have taken their places.
        const QString place = folder.filePath(path);
        if (QFile::remove(replacementOf(place)) && unwritten.isEmpty())
            unwritten = place;
    }
    return unwritten;
}

void finishInterruptedReplacement(const QDir& folder)
{
    QFile list(folder.filePath(List));
    if (!list.open(QIODevice::ReadOnly))
        return;
    // What isn't there any more has taken its place already.
    for (const QJsonValue path : QJsonDocument::fromJson(list.readAll()).array())
        takePlace(folder.filePath(path.toString()));
    list.remove();
}

}
