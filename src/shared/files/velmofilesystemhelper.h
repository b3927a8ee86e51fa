#pragma once

#include "shared/files/filesystemhelper.h"
#include "shared/namespaces.h"

namespace shared {
class TCoordinate;
}

namespace velmo::shared {

inline constexpr char ConfigIniFileName[] = "config.ini";
inline constexpr char ClientOptionsFileName[] = "clientoptions.json";
inline constexpr char GpuBlacklistFileName[] = "gpublacklist.json";
inline constexpr char ClientLogFileName[] = "client.log";
inline constexpr char SystemSurveyFileName[] = "systemsurvey.txt";
inline constexpr char MinimapMarkersFileName[] = "minimapmarkers.bin";
inline constexpr char CompendiumFileName[] = "compendium.json";
inline constexpr char EventScheduleFileName[] = "eventschedule.json";
inline constexpr char TranslationFileName[] = "client.en";
inline constexpr char LauncherExecutableName[] = "Velmo.exe";
inline constexpr char ClientLauncherFileName[] = "client_launcher.exe";
inline constexpr char ForcePatchMarkerName[] = "FORCE_PATCH";
inline constexpr char TutorialResourceFolder[] = ":/tutorial";

enum class EFolderType {
    Assets,
    Minimap,
    TempMinimap,
    Cache,
    Conf,
    Log,
    CrashDump,
    StoreImages,
    Licences,
    AngleV1,
    AngleCurrent,
    CharacterData,
    Screenshots,
    Tutorial
};

/// Knows where each of the client's files lies, and reads and writes those that several modules share. Files
/// are touched through the TFileSystemHelper, whose exceptions pass. Any thread may use it while nobody calls
/// setUserFolder.
class TVelmoFileSystemHelper {
public:
    /// Throws std::invalid_argument when the base folder is missing.
    TVelmoFileSystemHelper(const QDir& baseFolder, std::shared_ptr<::shared::TFileSystemHelper> fileSystem);
    virtual ~TVelmoFileSystemHelper() = default;

    QString folderName(EFolderType type) const;
    QString folderRoot(EFolderType type) const;
    /// Creates the folder where it is missing, and so do all that return a QDir.
    QDir folder(EFolderType type) const;
    /// Creates nothing.
    QString folderPath(EFolderType type) const;
    QString filePath(EFolderType type, const QString& fileName) const;
    QString filePathInCreatedFolder(EFolderType type, const QString& fileName) const;

    QDir assetsFolder() const;
    QDir logFolder() const;
    QDir minimapFolder() const;
    QDir cacheFolder() const;
    QDir screenshotsFolder() const;
    QDir crashDumpFolder() const;
    QDir licencesFolder() const;
    QDir storeImagesFolder() const;
    QDir characterDataFolder(const QString& name) const;

    void deleteCrashDumps() const;
    /// Empty when there is none.
    QString firstCrashDumpPath() const;
    QByteArray readFileIfPresent(const QString& path) const;
    QByteArray readCrashDumpMetadata(const QString& dumpPath) const;

    /// Creates the folder if it can, and returns the path anyway.
    QString configFilePath(const QString& fileName) const;
    QString filePathInFolder(const QDir& folder, const QString& fileName) const;
    /// The template that is compiled in stands for a missing file.
    std::shared_ptr<QSettings> openConfigIni() const;

    QJsonDocument readClientOptions() const;
    /// Throws only when the file is damaged; a missing one gives a null document.
    QJsonDocument readJsonFileOrThrow(const QString& path) const;
    virtual QJsonDocument readTutorialClientOptions() const;
    void writeJsonFile(const QString& path, const QJsonDocument& document) const;
    void writeClientOptions(const QJsonDocument& document) const;

    std::shared_ptr<QImage> readMinimapColourTile(const ::shared::TCoordinate& tile) const;
    std::shared_ptr<QImage> readMinimapWaypointCostTile(const ::shared::TCoordinate& tile) const;
    void writeMinimapColourTile(const ::shared::TCoordinate& tile, const QImage& image) const;
    void writeMinimapWaypointCostTile(const ::shared::TCoordinate& tile, const QImage& image) const;
    QByteArray readMinimapMarkers() const;
    void writeMinimapMarkers(const QByteArray& bytes) const;

    /// Returns the path of the log, nothing when it can't be written.
    QString appendToTextLog(const QString& name, const QString& text) const;

    QJsonDocument readCompendium() const;
    QJsonDocument readEventSchedule() const;
    void writeCompendium(const QJsonDocument& document) const;
    void writeEventSchedule(const QJsonDocument& document) const;
    QJsonDocument readTutorialCatalog() const;
    void writeSystemSurvey(const QString& text) const;
    QString readLicenceTexts() const;

    QString applicationFolderPath() const;
    QString translationFileName() const;
    std::shared_ptr<::shared::TFileSystemHelper> fileSystemHelper() const;

    void writeScreenshot(const QString& fileName, const QImage& image) const;
    void openFolderInFileBrowser(const QDir& folder) const;
    void clearTemporaryMinimapFolder() const;
    /// Halves that a sudden end has left of files that were being written.
    void removeUnfinishedFiles() const;

    /// Moves the configuration and the character data; QDir() moves them back below the base folder.
    void setUserFolder(const QDir& folder);
    void checkBaseFolder() const;

    QString minimapColourTilePath(const ::shared::TCoordinate& tile) const;
    QString minimapWaypointCostTilePath(const ::shared::TCoordinate& tile) const;
    QString minimapMarkersPath() const;
    /// The name may come from the server or another player.
    QString textLogPath(const QString& name) const;
    QString compendiumPath() const;
    QString eventSchedulePath() const;
    QString screenshotPath(const QString& fileName) const;
    /// Takes a damaged file for an empty object.
    QJsonDocument readJsonFileOrEmptyObject(const QString& path) const;

private:
    void removeFiles(EFolderType type, const QStringList& patterns) const;

    QDir baseFolder;
    QDir userFolder;
    std::shared_ptr<::shared::TFileSystemHelper> fileSystem;
};

/// The installation: the parent of the folder that holds the program.
QDir applicationBaseDirectory();

/// Where the graphics libraries lie, the first version of them or the current one.
QDir angleDirectory(bool firstVersion);

}
