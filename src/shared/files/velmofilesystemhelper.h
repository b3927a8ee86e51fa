#pragma once

#include "shared/files/filesystemhelper.h"

namespace velmo::shared {
class TCoordinate;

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

/// Knows where the client's files lie. What it reads and writes goes through the TFileSystemHelper, whose exceptions
/// pass. Any thread may use it while nobody calls setUserFolder.
class TVelmoFileSystemHelper {
public:
    /// Throws std::invalid_argument when the base folder is missing.
    TVelmoFileSystemHelper(const QDir& baseFolder, std::shared_ptr<TFileSystemHelper> fileSystem);
    virtual ~TVelmoFileSystemHelper() = default;

    virtual QString folderName(EFolderType type) const;
    virtual QString folderRoot(EFolderType type) const;
    /// Creates the folder where it is missing, and so do all that return a QDir.
    virtual QDir folder(EFolderType type) const;
    /// Creates nothing.
    virtual QString folderPath(EFolderType type) const;
    virtual QString filePath(EFolderType type, const QString& fileName) const;
    virtual QString filePathInCreatedFolder(EFolderType type, const QString& fileName) const;

    virtual QDir assetsFolder() const;
    virtual QDir logFolder() const;
    virtual QDir minimapFolder() const;
    virtual QDir cacheFolder() const;
    virtual QDir screenshotsFolder() const;
    virtual QDir crashDumpFolder() const;
    virtual QDir licencesFolder() const;
    virtual QDir storeImagesFolder() const;
    virtual QDir characterDataFolder(const QString& name) const;

    virtual void deleteCrashDumps() const;
    /// Empty when there is none.
    virtual QString firstCrashDumpPath() const;
    virtual QByteArray readFileIfPresent(const QString& path) const;
    virtual QByteArray readCrashDumpMetadata(const QString& dumpPath) const;

    /// Creates the folder if it can, and returns the path anyway.
    virtual QString configFilePath(const QString& fileName) const;
    virtual QString filePathInFolder(const QDir& folder, const QString& fileName) const;
    /// The template that is compiled in stands for a missing file.
    virtual std::shared_ptr<QSettings> openConfigIni() const;

    virtual QJsonDocument readClientOptions() const;
    /// Throws when the file is damaged; a missing one gives a null document.
    virtual QJsonDocument readJsonFileOrThrow(const QString& path) const;
    virtual QJsonDocument readTutorialClientOptions() const;
    virtual void writeJsonFile(const QString& path, const QJsonDocument& document) const;
    virtual void writeClientOptions(const QJsonDocument& document) const;

    virtual std::shared_ptr<QImage> readMinimapColourTile(const TCoordinate& tile) const;
    virtual std::shared_ptr<QImage> readMinimapWaypointCostTile(const TCoordinate& tile) const;
    virtual void writeMinimapColourTile(const TCoordinate& tile, const QImage& image) const;
    virtual void writeMinimapWaypointCostTile(const TCoordinate& tile, const QImage& image) const;
    virtual QByteArray readMinimapMarkers() const;
    virtual void writeMinimapMarkers(const QByteArray& bytes) const;

    /// Returns the path of the log, nothing when the file can't be written.
    virtual QString appendToTextLog(const QString& name, const QString& text) const;

    virtual QJsonDocument readCompendium() const;
    virtual QJsonDocument readEventSchedule() const;
    virtual void writeCompendium(const QJsonDocument& document) const;
    virtual void writeEventSchedule(const QJsonDocument& document) const;
    virtual QJsonDocument readTutorialCatalog() const;
    virtual void writeSystemSurvey(const QString& text) const;
    virtual QString readLicenceTexts() const;

    virtual QString applicationFolderPath() const;
    virtual QString translationFileName() const;
    virtual std::shared_ptr<TFileSystemHelper> fileSystemHelper() const;

    virtual void writeScreenshot(const QString& fileName, const QImage& image) const;
    virtual void openFolderInFileBrowser(const QDir& folder) const;
    virtual void clearTemporaryMinimapFolder() const;

    /// Where the configuration and the character data are looked for; QDir() stands for the base folder.
    virtual void setUserFolder(const QDir& folder);
    virtual void checkBaseFolder() const;

    virtual QString minimapColourTilePath(const TCoordinate& tile) const;
    virtual QString minimapWaypointCostTilePath(const TCoordinate& tile) const;
    virtual QString minimapMarkersPath() const;
    /// The name may come from the server or another player.
    virtual QString textLogPath(const QString& name) const;
    virtual QString compendiumPath() const;
    virtual QString eventSchedulePath() const;
    virtual QString screenshotPath(const QString& fileName) const;
    /// Takes a damaged file for an empty object.
    virtual QJsonDocument readJsonFileOrEmptyObject(const QString& path) const;

private:
    void removeFiles(EFolderType type, const QStringList& patterns) const;

    QDir baseFolder;
    QDir userFolder;
    std::shared_ptr<TFileSystemHelper> fileSystem;
};

/// The installation: the parent of the folder that holds the program.
QDir applicationBaseDirectory();

/// Where the graphics libraries lie, the first version of them or the current one.
QDir angleDirectory(bool firstVersion);

}
