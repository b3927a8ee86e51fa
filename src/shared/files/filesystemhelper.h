#pragma once

#include <functional>
#include <memory>
#include <QDir>
#include <QList>
#include <QLockFile>

class QImage;
class QJsonDocument;
class QSettings;

namespace velmo::shared {

class TReadOnlyMemoryBlob;

struct TLocalFileInfo {
    /// Absolute.
    QString path;
    /// In bytes, the low 32 bits.
    qint32 size = 0;
};

/// Reads and writes most of the client's own files, so that paths are joined one way and failures read alike.
/// Whatever can't be read, written, made or removed throws std::runtime_error unless told otherwise. It has no state:
/// any thread may call it, but two writers of one file must be kept apart.
class TFileSystemHelper {
public:
    virtual ~TFileSystemHelper() = default;

    /// Name the plain file: when only a packed one with the suffix ".lzma" lies there, that one is taken.
    virtual std::shared_ptr<TReadOnlyMemoryBlob> readBlob(const QString& path) const;
    virtual QByteArray readFile(const QString& path) const;
    /// Empty when the file is missing or can't be opened; a failure to read it throws.
    virtual QByteArray readFileIfPresent(const QString& path) const;

    /// Replaces the file as a whole: after a failure the old content is still there. Where no other file can be made
    /// beside it, that holds for a full disk only.
    virtual void writeFile(const QString& path, const QByteArray& bytes) const;
    /// These two write UTF-8. They don't throw but return whether it worked.
    virtual bool writeTextFile(const QString& path, const QString& text) const;
    virtual bool appendTextFile(const QString& path, const QString& text) const;
    virtual bool removeFile(const QString& path) const;

    /// Creates the folder and its parents where they are missing.
    virtual QDir makeFolder(const QString& path) const;

    /// For paths from outside: the result lies in the base folder, whatever the path says.
    virtual QString confinedPath(const QDir& base, const QString& relativePath) const;

    /// Files only, no hidden ones, by name regardless of case; none where the folder is missing.
    virtual void forEachFile(const QString& path, const std::function<void(const TLocalFileInfo&)>& function) const;
    virtual QList<TLocalFileInfo> listFiles(const QString& path) const;
    virtual bool fileExists(const QString& path) const;
    virtual bool folderExists(const QString& path) const;

    /// With the platform's separators. The parts are neither cleaned nor tested.
    virtual QString joinPath(const QStringList& parts) const;
    /// Creates the sub-folder where it is missing; the base must exist.
    virtual QDir subFolder(const QString& basePath, const QString& name) const;

    virtual std::shared_ptr<QSettings> openSettings(const QString& path) const;
    /// A missing or empty file is no error and gives a null document.
    virtual QJsonDocument readJsonFileAsQJsonDocument(const QString& path, bool& parseError) const;

    /// Null when there is no such image.
    virtual std::shared_ptr<QImage> readImage(const QString& path, const char* format) const;
    virtual void writeImage(const QImage& image, const QString& path, const char* format) const;
};

/// Keeps other clients of the same folder out until it goes, as long as they take it, too: for whoever reads a file,
/// changes it and writes it back. Loading a backup doesn't take it. Where none can be had within five seconds it does
/// nothing.
class TSharedFileLock {
public:
    explicit TSharedFileLock(const QString& path) : lock(path + QLatin1String(".lock")) { lock.tryLock(5000); }

private:
    QLockFile lock;
};

/// The exception's text for a file that can't be read or written.
std::string ioErrorText(const QString& path, const QString& reason);

/// Makes one component of a path of a name from outside: what would lead elsewhere, hide the file or be refused
/// by some file system becomes "_".
QString fileNameComponent(const QString& name);

}
