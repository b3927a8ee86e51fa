#include "shared/files/filesystemhelper.h"

#include "shared/decodedpicture.h"
#include "shared/files/readonlymemoryblob.h"

#include <fcntl.h>
#include <QBuffer>
#include <QDebug>
#include <QImage>
#include <QJsonDocument>
#include <QRegularExpression>
#include <QSaveFile>
#include <QSettings>
#include <QTextStream>
#include <stdexcept>

namespace velmo::shared {

namespace {
const QLatin1String PackedSuffix(".lzma");

[[noreturn]] void throwIoError(const QString& path, const QString& reason)
{
    throw std::runtime_error(ioErrorText(path, reason));
}

void throwOnError(const QFileDevice& file)
{
    if (file.error() != QFileDevice::NoError)
        throwIoError(file.fileName(), file.errorString());
}

/// For a file beside which no other can be made. The room is taken first, so that a full disk leaves the old content.
void overwriteInPlace(const QString& path, const QByteArray& bytes)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadWrite | QIODevice::ExistingOnly | QIODevice::Unbuffered))
        throwIoError(path, QStringLiteral("Could not open file."));

    const qint64 oldSize = file.size();
    if (!bytes.isEmpty() && posix_fallocate(file.handle(), 0, bytes.size()) != 0) {
        file.resize(oldSize);
        throwIoError(path, QStringLiteral("Could not write all data to disk."));
    }
    if (file.write(bytes) != bytes.size() || !file.resize(bytes.size()))
        throwIoError(path, file.errorString());
}

QByteArray readOpened(QFile& file)
{
    throwOnError(file);
    const QByteArray content = file.readAll();
    throwOnError(file);
    file.close();
    throwOnError(file);
    return content;
}

bool writeText(const QString& path, const QString& text, QIODevice::OpenMode mode)
{
    QFile file(path);
    if (!file.open(mode | QIODevice::WriteOnly | QIODevice::Text))
        return false;
    QTextStream stream(&file);
    stream.setCodec("UTF-8");
    stream << text;
    stream.flush();
    return stream.status() == QTextStream::Ok;
}
}

std::string ioErrorText(const QString& path, const QString& reason)
{
    return QStringLiteral("I/O error on file '%1': %2").arg(path, reason).toStdString();
}

QString fileNameComponent(const QString& name)
{
    static const QRegularExpression unsafe(QStringLiteral(R"(^\.|[/\\:*?"<>|\x00-\x1f\x7f-\x9f])"));
    return QString(name).replace(unsafe, QStringLiteral("_"));
}

std::shared_ptr<TReadOnlyMemoryBlob> TFileSystemHelper::readBlob(const QString& path) const
{
    const bool exists = fileExists(path);
    if (exists && path.endsWith(PackedSuffix))
        return std::make_shared<TLZMACompressedReadOnlyMemoryBlob>(path);
    if (!exists && fileExists(path + PackedSuffix))
        return std::make_shared<TLZMACompressedReadOnlyMemoryBlob>(path + PackedSuffix);
    return std::make_shared<TReadOnlyMemoryBlob>(path);
}

QByteArray TFileSystemHelper::readFile(const QString& path) const
{
    QFile file(path);
    file.open(QIODevice::ReadOnly);
    return readOpened(file);
}

QByteArray TFileSystemHelper::readFileIfPresent(const QString& path) const
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly) && file.error() == QFileDevice::OpenError)
        return {};
    return readOpened(file);
}

void TFileSystemHelper::writeFile(const QString& path, const QByteArray& bytes) const
{
    QSaveFile file(path);
    // A buffer would be emptied only by commit(), which overlooks a disk that is full by then.
    if (!file.open(QIODevice::WriteOnly | QIODevice::Unbuffered)) {
        overwriteInPlace(path, bytes);
        return;
    }

    const qint64 written = file.write(bytes);
    throwOnError(file);
    if (written != bytes.size())
        throwIoError(path, QStringLiteral("Could not write all data to disk."));
    if (!file.commit())
        throwIoError(path, file.errorString());
}

bool TFileSystemHelper::writeTextFile(const QString& path, const QString& text) const
{
    return writeText(path, text, QIODevice::Truncate);
}

bool TFileSystemHelper::appendTextFile(const QString& path, const QString& text) const
{
    return writeText(path, text, QIODevice::Append);
}

bool TFileSystemHelper::removeFile(const QString& path) const
{
    if (!QFile::remove(path))
        throw std::runtime_error("Failed to delete file " + path.toStdString());
    return true;
}

QDir TFileSystemHelper::makeFolder(const QString& path) const
{
    QDir folder(path);
    if (folder.exists())
        return folder;
    if (!folder.mkpath(QStringLiteral("."))) {
        const QString text =
            QStringLiteral("Failed to create folder: '%1'.").arg(QDir::toNativeSeparators(folder.path()));
        throw std::runtime_error(text.toStdString());
    }
    folder.refresh();
    return folder;
}

QString TFileSystemHelper::confinedPath(const QDir& base, const QString& relativePath) const
{
    const QString basePath = QDir::cleanPath(base.absolutePath());
    const QString insidePrefix = basePath.endsWith('/') ? basePath : basePath + '/';
    const auto below = [&](const QString& path) { return QDir::cleanPath(joinPath({basePath, path})); };

    const QString candidate = below(relativePath);
    if (candidate == basePath || candidate.startsWith(insidePrefix))
        return candidate;

    const QString lastName = relativePath.section('/', -1, -1, QString::SectionSkipEmpty);
    return lastName == QLatin1String("..") ? basePath : below(lastName);
}

void TFileSystemHelper::forEachFile(const QString& path,
                                    const std::function<void(const TLocalFileInfo&)>& function) const
{
    for (const auto& file : listFiles(path))
        function(file);
}

QList<TLocalFileInfo> TFileSystemHelper::listFiles(const QString& path) const
{
    QList<TLocalFileInfo> files;
    const auto entries = QDir(path).entryInfoList(QDir::Files, QDir::Name | QDir::IgnoreCase);
    for (const QFileInfo& entry : entries)
        files.append({entry.absoluteFilePath(), qint32(entry.size())});
    return files;
}

bool TFileSystemHelper::fileExists(const QString& path) const
{
    return QFileInfo::exists(path);
}

bool TFileSystemHelper::folderExists(const QString& path) const
{
    return QDir(path).exists();
}

QString TFileSystemHelper::joinPath(const QStringList& parts) const
{
    return QDir::toNativeSeparators(parts.join('/'));
}

QDir TFileSystemHelper::subFolder(const QString& basePath, const QString& name) const
{
    if (!folderExists(basePath))
        throw std::runtime_error("Directory doesn't exist");
    QDir folder(basePath);
    if (!folder.cd(name) && !(folder.mkdir(name) && folder.cd(name)))
        throw std::runtime_error("Failed to create subdirectory.");
    return folder;
}

std::shared_ptr<QSettings> TFileSystemHelper::openSettings(const QString& path) const
{
    return std::make_shared<QSettings>(path, QSettings::IniFormat);
}

QJsonDocument TFileSystemHelper::readJsonFileAsQJsonDocument(const QString& path, bool& parseError) const
{
    parseError = false;
    const QByteArray content = readFileIfPresent(path);
    if (content.isEmpty())
        return {};

    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(content, &error);
    parseError = error.error != QJsonParseError::NoError;
    if (parseError)
        qWarning() << "Json parse error in file" << path << ": " << error.errorString() << "at offset" << error.offset;
    return document;
}

std::shared_ptr<QImage> TFileSystemHelper::readImage(const QString& path, const char* format) const
{
    const QImage image = decodedPicture(readFileIfPresent(path), format);
    return image.isNull() ? nullptr : std::make_shared<QImage>(image);
}

void TFileSystemHelper::writeImage(const QImage& image, const QString& path, const char* format) const
{
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    image.save(&buffer, format);
    writeFile(path, buffer.data());
}

}
