#include "shared/files/velmofilesystemhelper.h"

#include "shared/coordinate.h"

#include <QCoreApplication>
#include <QDebug>
#include <QDesktopServices>
#include <QImage>
#include <QJsonDocument>
#include <QJsonObject>
#include <QSettings>
#include <QUrl>
#include <stdexcept>

namespace velmo::shared {

namespace {
enum class ERoot { Base, User, Program, Tutorial };

struct TFolder {
    const char* name;
    ERoot root;
};

/// In the order of EFolderType.
constexpr TFolder Folders[] = {
    {"assets", ERoot::Base},
    {"minimap", ERoot::Base},
    {"tempminimap", ERoot::Base},
    {"cache", ERoot::Base},
    {"conf", ERoot::User},
    {"log", ERoot::Base},
    {"crashdump", ERoot::Base},
    {"storeimages", ERoot::Base},
    {"3rdpartylicences", ERoot::Base},
    {"angle_v1", ERoot::Program},
    {"angle_current", ERoot::Program},
    {"characterdata", ERoot::User},
    {"screenshots", ERoot::Base},
    {"", ERoot::Tutorial},
};

constexpr char ConfigTemplateFolder[] = ":/conf/";
constexpr char TutorialCatalogFileName[] = "tutorial-catalog.json";
constexpr char ImageFormat[] = "PNG";

/// Null for a type outside the table.
const TFolder* findFolder(EFolderType type)
{
    const auto index = std::size_t(type);
    return index < std::size(Folders) ? &Folders[index] : nullptr;
}

QString tileFileName(const char* pattern, const TCoordinate& tile)
{
    return QString::fromLatin1(pattern).arg(tile.x).arg(tile.y).arg(tile.z);
}

QDir programFolder()
{
    return QDir(QCoreApplication::applicationDirPath());
}
}

QDir applicationBaseDirectory()
{
    QDir folder = programFolder();
    folder.cdUp();
    return folder;
}

QDir angleDirectory(bool firstVersion)
{
    QDir folder = programFolder();
    if (!folder.cd(Folders[int(firstVersion ? EFolderType::AngleV1 : EFolderType::AngleCurrent)].name))
        qWarning() << "Could not find Google ANGLE subdirectory in:" << folder.canonicalPath();
    return folder;
}

TVelmoFileSystemHelper::TVelmoFileSystemHelper(const QDir& baseFolder, std::shared_ptr<TFileSystemHelper> fileSystem)
    : baseFolder(baseFolder), userFolder(baseFolder), fileSystem(std::move(fileSystem))
{
    TVelmoFileSystemHelper::checkBaseFolder();
}

void TVelmoFileSystemHelper::checkBaseFolder() const
{
    if (!fileSystem->folderExists(baseFolder.path())) {
        const QString text = QStringLiteral("base directory '%1' does not exist").arg(baseFolder.path());
        throw std::invalid_argument(text.toStdString());
    }
}

void TVelmoFileSystemHelper::setUserFolder(const QDir& folder)
{
    userFolder = folder == QDir(QString()) ? baseFolder : folder;
}

QString TVelmoFileSystemHelper::folderName(EFolderType type) const
{
    const TFolder* folder = findFolder(type);
    return folder ? QString::fromLatin1(folder->name) : QString();
}

QString TVelmoFileSystemHelper::folderRoot(EFolderType type) const
{
    const TFolder* folder = findFolder(type);
    if (!folder)
        return {};
    switch (folder->root) {
    case ERoot::Base:
        return baseFolder.path();
    case ERoot::User:
        return userFolder.path();
    case ERoot::Program:
        return applicationFolderPath();
    case ERoot::Tutorial:
        return TutorialResourceFolder;
    }
    return {};
}

QDir TVelmoFileSystemHelper::folder(EFolderType type) const
{
    return fileSystem->makeFolder(folderPath(type));
}

QString TVelmoFileSystemHelper::folderPath(EFolderType type) const
{
    const QString name = folderName(type);
    return name.isEmpty() ? folderRoot(type) : fileSystem->joinPath({folderRoot(type), name});
}

QString TVelmoFileSystemHelper::filePath(EFolderType type, const QString& fileName) const
{
    return fileSystem->joinPath({folderPath(type), fileName});
}

QString TVelmoFileSystemHelper::filePathInCreatedFolder(EFolderType type, const QString& fileName) const
{
    return fileSystem->joinPath({folder(type).path(), fileName});
}

QDir TVelmoFileSystemHelper::assetsFolder() const
{
    return folder(EFolderType::Assets);
}

QDir TVelmoFileSystemHelper::logFolder() const
{
    return folder(EFolderType::Log);
}

QDir TVelmoFileSystemHelper::minimapFolder() const
{
    return folder(EFolderType::Minimap);
}

QDir TVelmoFileSystemHelper::cacheFolder() const
{
    return folder(EFolderType::Cache);
}

QDir TVelmoFileSystemHelper::screenshotsFolder() const
{
    return folder(EFolderType::Screenshots);
}

QDir TVelmoFileSystemHelper::crashDumpFolder() const
{
    return folder(EFolderType::CrashDump);
}

QDir TVelmoFileSystemHelper::licencesFolder() const
{
    return folder(EFolderType::Licences);
}

QDir TVelmoFileSystemHelper::storeImagesFolder() const
{
    return folder(EFolderType::StoreImages);
}

QDir TVelmoFileSystemHelper::characterDataFolder(const QString& name) const
{
    return fileSystem->subFolder(folder(EFolderType::CharacterData).path(), name);
}

void TVelmoFileSystemHelper::removeFiles(EFolderType type, const QStringList& patterns) const
{
    QDir folder = this->folder(type);
    for (const QString& name : folder.entryList(patterns, QDir::Files))
        folder.remove(name);
}

void TVelmoFileSystemHelper::deleteCrashDumps() const
{
    removeFiles(EFolderType::CrashDump, {QStringLiteral("*.dmp"), QStringLiteral("*.dmp.json")});
}

void TVelmoFileSystemHelper::clearTemporaryMinimapFolder() const
{
    removeFiles(EFolderType::TempMinimap, {QStringLiteral("*.png"), QStringLiteral("*.bin")});
}

QString TVelmoFileSystemHelper::firstCrashDumpPath() const
{
    const QDir folder = crashDumpFolder();
    const auto dumps = folder.entryList({QStringLiteral("*.dmp")}, QDir::Files, QDir::Name | QDir::IgnoreCase);
    return dumps.isEmpty() ? QString() : fileSystem->joinPath({folder.absolutePath(), dumps.first()});
}

QByteArray TVelmoFileSystemHelper::readFileIfPresent(const QString& path) const
{
    return fileSystem->readFileIfPresent(path);
}

QByteArray TVelmoFileSystemHelper::readCrashDumpMetadata(const QString& dumpPath) const
{
    const QString fileName = QFileInfo(dumpPath).fileName() + QStringLiteral(".json");
    return readFileIfPresent(filePathInCreatedFolder(EFolderType::CrashDump, fileName));
}

QString TVelmoFileSystemHelper::configFilePath(const QString& fileName) const
{
    return filePathInFolder(QDir(folderPath(EFolderType::Conf)), fileName);
}

QString TVelmoFileSystemHelper::filePathInFolder(const QDir& folder, const QString& fileName) const
{
    try {
        fileSystem->makeFolder(folder.path());
    } catch (const std::runtime_error&) {
        // Reading falls back to defaults then, and writing tells.
    }
    return fileSystem->joinPath({folder.path(), fileName});
}

std::shared_ptr<QSettings> TVelmoFileSystemHelper::openConfigIni() const
{
    const QString path = configFilePath(ConfigIniFileName);
    if (fileSystem->fileExists(path))
        return fileSystem->openSettings(path);
    return fileSystem->openSettings(QLatin1String(ConfigTemplateFolder) + QLatin1String(ConfigIniFileName));
}

QJsonDocument TVelmoFileSystemHelper::readJsonFileOrThrow(const QString& path) const
{
    bool parseError = false;
    const QJsonDocument document = fileSystem->readJsonFileAsQJsonDocument(path, parseError);
    if (parseError) {
        const QString text = QStringLiteral("Unable to load '%1', file might be corrupted").arg(path);
        throw std::runtime_error(text.toStdString());
    }
    return document;
}

QJsonDocument TVelmoFileSystemHelper::readJsonFileOrEmptyObject(const QString& path) const
{
    bool parseError = false;
    const QJsonDocument document = fileSystem->readJsonFileAsQJsonDocument(path, parseError);
    return parseError ? QJsonDocument(QJsonObject()) : document;
}

void TVelmoFileSystemHelper::writeJsonFile(const QString& path, const QJsonDocument& document) const
{
    fileSystem->writeFile(path, document.toJson(QJsonDocument::Indented));
}

QJsonDocument TVelmoFileSystemHelper::readClientOptions() const
{
    return readJsonFileOrThrow(configFilePath(ClientOptionsFileName));
}

QJsonDocument TVelmoFileSystemHelper::readTutorialClientOptions() const
{
    return readJsonFileOrThrow(filePath(EFolderType::Tutorial, ClientOptionsFileName));
}

void TVelmoFileSystemHelper::writeClientOptions(const QJsonDocument& document) const
{
    writeJsonFile(configFilePath(ClientOptionsFileName), document);
}

std::shared_ptr<QImage> TVelmoFileSystemHelper::readMinimapColourTile(const TCoordinate& tile) const
{
    return fileSystem->readImage(minimapColourTilePath(tile), ImageFormat);
}

std::shared_ptr<QImage> TVelmoFileSystemHelper::readMinimapWaypointCostTile(const TCoordinate& tile) const
{
    return fileSystem->readImage(minimapWaypointCostTilePath(tile), ImageFormat);
}

void TVelmoFileSystemHelper::writeMinimapColourTile(const TCoordinate& tile, const QImage& image) const
{
    fileSystem->writeImage(image, minimapColourTilePath(tile), ImageFormat);
}

void TVelmoFileSystemHelper::writeMinimapWaypointCostTile(const TCoordinate& tile, const QImage& image) const
{
    fileSystem->writeImage(image, minimapWaypointCostTilePath(tile), ImageFormat);
}

QByteArray TVelmoFileSystemHelper::readMinimapMarkers() const
{
    return readFileIfPresent(minimapMarkersPath());
}

void TVelmoFileSystemHelper::writeMinimapMarkers(const QByteArray& bytes) const
{
    fileSystem->writeFile(minimapMarkersPath(), bytes);
}

QString TVelmoFileSystemHelper::appendToTextLog(const QString& name, const QString& text) const
{
    const QString path = textLogPath(name);
    return fileSystem->appendTextFile(path, text) ? path : QString();
}

QJsonDocument TVelmoFileSystemHelper::readCompendium() const
{
    return readJsonFileOrEmptyObject(compendiumPath());
}

QJsonDocument TVelmoFileSystemHelper::readEventSchedule() const
{
    return readJsonFileOrEmptyObject(eventSchedulePath());
}

void TVelmoFileSystemHelper::writeCompendium(const QJsonDocument& document) const
{
    writeJsonFile(compendiumPath(), document);
}

void TVelmoFileSystemHelper::writeEventSchedule(const QJsonDocument& document) const
{
    writeJsonFile(eventSchedulePath(), document);
}

QJsonDocument TVelmoFileSystemHelper::readTutorialCatalog() const
{
    return readJsonFileOrEmptyObject(filePath(EFolderType::Tutorial, TutorialCatalogFileName));
}

void TVelmoFileSystemHelper::writeSystemSurvey(const QString& text) const
{
    fileSystem->writeTextFile(fileSystem->joinPath({logFolder().absolutePath(), SystemSurveyFileName}), text);
}

QString TVelmoFileSystemHelper::readLicenceTexts() const
{
    QStringList texts;
    fileSystem->forEachFile(licencesFolder().path(), [&](const TLocalFileInfo& file) {
        texts.append(QString::fromUtf8(readFileIfPresent(file.path)));
    });
    return texts.join(QStringLiteral("\n\n"));
}

QString TVelmoFileSystemHelper::applicationFolderPath() const
{
    return programFolder().path();
}

QString TVelmoFileSystemHelper::translationFileName() const
{
    return TranslationFileName;
}

std::shared_ptr<TFileSystemHelper> TVelmoFileSystemHelper::fileSystemHelper() const
{
    return fileSystem;
}

void TVelmoFileSystemHelper::writeScreenshot(const QString& fileName, const QImage& image) const
{
    fileSystem->writeImage(image, screenshotPath(fileName), ImageFormat);
}

void TVelmoFileSystemHelper::openFolderInFileBrowser(const QDir& folder) const
{
    QDesktopServices::openUrl(QUrl::fromLocalFile(folder.path()));
}

QString TVelmoFileSystemHelper::minimapColourTilePath(const TCoordinate& tile) const
{
    return filePathInCreatedFolder(EFolderType::Minimap, tileFileName("Minimap_Color_%1_%2_%3.png", tile));
}

QString TVelmoFileSystemHelper::minimapWaypointCostTilePath(const TCoordinate& tile) const
{
    return filePathInCreatedFolder(EFolderType::Minimap, tileFileName("Minimap_WaypointCost_%1_%2_%3.png", tile));
}

QString TVelmoFileSystemHelper::minimapMarkersPath() const
{
    return filePathInCreatedFolder(EFolderType::Minimap, MinimapMarkersFileName);
}

QString TVelmoFileSystemHelper::textLogPath(const QString& name) const
{
    return filePathInCreatedFolder(EFolderType::Log, fileNameComponent(name) + QStringLiteral(".txt"));
}

QString TVelmoFileSystemHelper::compendiumPath() const
{
    return filePathInCreatedFolder(EFolderType::Cache, CompendiumFileName);
}

QString TVelmoFileSystemHelper::eventSchedulePath() const
{
    return filePathInCreatedFolder(EFolderType::Cache, EventScheduleFileName);
}

QString TVelmoFileSystemHelper::screenshotPath(const QString& fileName) const
{
    return filePathInCreatedFolder(EFolderType::Screenshots, fileName);
}

}
