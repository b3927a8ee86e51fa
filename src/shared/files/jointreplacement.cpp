#include "shared/files/jointreplacement.h"

#include <filesystem>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QLockFile>
#include <QRandomGenerator>
#include <unistd.h>

namespace velmo::shared {

namespace {

/// Names what is to be undone.
constexpr char OpenList[] = "replacing-files.json";
/// Names what is only to be cleared away.
constexpr char DoneList[] = "replaced-files.json";
constexpr char Lock[] = "replacing-files.lock";
/// In milliseconds.
constexpr int LongestWait = 5000;

bool exists(const QString& path)
{
    const QFileInfo file(path);
    return file.exists() || file.isSymLink();
}

/// Also over another file.
bool move(const QString& from, const QString& to)
{
    std::error_code error;
    std::filesystem::rename(from.toStdString(), to.toStdString(), error);
    return !error;
}

/// Not waiting for the disk each time, as replacing a single file does: there may be thousands.
bool writeFile(const QString& path, const QByteArray& content)
{
    QFile file(path);
    return file.open(QIODevice::WriteOnly | QIODevice::Unbuffered) && file.write(content) == content.size();
}

class TReplacement {
public:
    TReplacement(const QDir& folder, const std::map<QString, QByteArray>& contents)
        : folder(folder), mark(QString::number(QRandomGenerator::global()->generate64(), 36))
    {
        for (const auto& [path, content] : contents)
            (exists(folder.filePath(path)) ? replaced : added) += path;
    }

    /// Without paths when there is no such list.
    TReplacement(const QDir& folder, const char* list) : folder(folder)
    {
        QFile file(folder.filePath(list));
        if (!file.open(QIODevice::ReadOnly))
            return;
        const QJsonDocument written = QJsonDocument::fromJson(file.readAll());
        mark = written["mark"].toString();
        replaced = written["replaced"].toVariant().toStringList();
        added = written["added"].toVariant().toStringList();
    }

    bool writeList() const
    {
        QFile file(folder.filePath(OpenList));
        const QJsonObject list{{"mark", mark},
                               {"replaced", QJsonArray::fromStringList(replaced)},
                               {"added", QJsonArray::fromStringList(added)}};
        // On the disk before anything that it names. One that is cut off names nothing, and nothing has begun.
        return file.open(QIODevice::WriteOnly | QIODevice::Unbuffered) &&
               file.write(QJsonDocument(list).toJson()) > 0 && fsync(file.handle()) == 0;
    }

    /// What can't be written, or nothing.
    QString run(const std::map<QString, QByteArray>& contents) const
    {
        for (const auto& [path, content] : contents) {
            const bool isFolder = QFileInfo(folder.filePath(path)).isDir();
            if (isFolder || !folder.mkpath(QFileInfo(path).path()) || !writeFile(newName(path), content))
                return folder.filePath(path);
        }
        for (const auto& [path, content] : contents) {
            const QString place = folder.filePath(path);
            const bool isFree = !exists(place) || move(place, oldName(path));
            if (!isFree || !move(newName(path), place))
                return place;
        }
        return move(folder.filePath(OpenList), folder.filePath(DoneList)) ? QString() : folder.filePath(DoneList);
    }

    void undo() const
    {
        for (const QString& path : replaced) {
            if (exists(oldName(path)))
                move(oldName(path), folder.filePath(path));
            QFile::remove(newName(path));
        }
        for (const QString& path : added) {
            // Unless it is still on its way, it is in its place.
            if (!QFile::remove(newName(path)))
                QFile::remove(folder.filePath(path));
        }
        QFile::remove(folder.filePath(OpenList));
    }

    void clearUp() const
    {
        for (const QString& path : replaced)
            QFile::remove(oldName(path));
        QFile::remove(folder.filePath(DoneList));
    }

private:
    QString newName(const QString& path) const { return folder.filePath(path) + '.' + mark + "-new"; }
    QString oldName(const QString& path) const { return folder.filePath(path) + '.' + mark + "-old"; }

    QDir folder;
    /// Ends the names of all files on their way, so that no other file has them.
    QString mark;
    QStringList replaced;
    QStringList added;
};

void clearUpAfterOthers(const QDir& folder)
{
    if (folder.exists(OpenList))
        TReplacement(folder, OpenList).undo();
    if (folder.exists(DoneList))
        TReplacement(folder, DoneList).clearUp();
}

}

QString replaceTogether(const QDir& folder, const std::map<QString, QByteArray>& contents)
{
    QLockFile lock(folder.filePath(Lock));
    if (!lock.tryLock(LongestWait))
        return folder.path();
    clearUpAfterOthers(folder);

    const TReplacement replacement(folder, contents);
    if (!replacement.writeList()) {
        replacement.undo();
        return folder.path();
    }
    const QString unwritten = replacement.run(contents);
    if (unwritten.isEmpty())
        replacement.clearUp();
    else
        replacement.undo();
    return unwritten;
}

void undoInterruptedReplacement(const QDir& folder)
{
    if (!folder.exists(OpenList) && !folder.exists(DoneList) && !folder.exists(Lock))
        return;
    // Another client may be at work.
    QLockFile lock(folder.filePath(Lock));
    if (lock.tryLock(LongestWait))
        clearUpAfterOthers(folder);
}

}
