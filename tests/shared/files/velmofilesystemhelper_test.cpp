#include "eventually.h"
#include "shared/coordinate.h"
#include "shared/files/velmofilesystemhelper.h"
#include "shared/launcher.h"
#include "shared/thrown.h"

#include <gmock/gmock.h>
#include <QCoreApplication>
#include <QImage>
#include <QJsonDocument>
#include <QJsonObject>
#include <QSettings>
#include <QTemporaryDir>
#include <QTest>

using namespace velmo::shared;

class VelmoFileSystemHelper : public testing::Test {
protected:
    QString path(const QString& name) const { return folder.filePath(name); }
    void write(const QString& name, const QByteArray& bytes)
    {
        QDir(folder.path()).mkpath(QFileInfo(name).path());
        helper.fileSystemHelper()->writeFile(path(name), bytes);
    }

    QTemporaryDir folder;
    TVelmoFileSystemHelper helper{QDir(folder.path()), std::make_shared<velmo::shared::TFileSystemHelper>()};
};

TEST_F(VelmoFileSystemHelper, PutsEveryFolderBelowItsRoot)
{
    QTemporaryDir user;
    helper.setUserFolder(QDir(user.path()));
    const QString program = QCoreApplication::applicationDirPath();
    const struct {
        EFolderType type;
        QString path;
    } cases[] = {
        {EFolderType::Assets, path("assets")},
        {EFolderType::Conf, user.filePath("conf")},
        {EFolderType::CharacterData, user.filePath("characterdata")},
        {EFolderType::AngleCurrent, program + "/angle_current"},
        {EFolderType::Screenshots, path("screenshots")},
        {EFolderType::Tutorial, ":/tutorial"},
        {EFolderType(99), ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(helper.folderPath(c.type), c.path);

    helper.setUserFolder(QDir());
    EXPECT_EQ(helper.folderPath(EFolderType::Conf), path("conf"));
}

TEST_F(VelmoFileSystemHelper, NeedsItsBaseFolder)
{
    const QString missing = path("missing");
    EXPECT_EQ(thrownText([&] { TVelmoFileSystemHelper(QDir(missing), helper.fileSystemHelper()); }),
              "base directory '" + missing.toStdString() + "' does not exist");
}

TEST_F(VelmoFileSystemHelper, KeepsTextLogsInTheLogFolder)
{
    EXPECT_EQ(helper.appendToTextLog("Local Chat", "one\n"), path("log/Local Chat.txt"));
    EXPECT_EQ(helper.appendToTextLog("Local Chat", "two"), path("log/Local Chat.txt"));
    EXPECT_EQ(helper.readFileIfPresent(path("log/Local Chat.txt")), "one\ntwo");
    EXPECT_EQ(helper.textLogPath("../conf/config"), path("log/_._conf_config.txt"));
}

TEST_F(VelmoFileSystemHelper, ReadsJsonFiles)
{
    EXPECT_TRUE(helper.readClientOptions().isNull());
    const QJsonDocument document(QJsonObject{{"key", 1}});
    helper.writeClientOptions(document);
    EXPECT_EQ(helper.readClientOptions(), document);

    write("conf/clientoptions.json", "{");
    write("cache/compendium.json", "{");
    EXPECT_EQ(thrownText([&] { helper.readClientOptions(); }),
              "Unable to load '" + path("conf/clientoptions.json").toStdString() + "', file might be corrupted");
    EXPECT_EQ(helper.readCompendium(), QJsonDocument(QJsonObject()));
}

TEST_F(VelmoFileSystemHelper, FindsAndDeletesCrashDumps)
{
    EXPECT_EQ(helper.firstCrashDumpPath(), "");
    write("crashdump/b.dmp", "");
    write("crashdump/A.dmp", "");
    write("crashdump/A.dmp.json", "{}");
    write("crashdump/note.txt", "");
    EXPECT_EQ(helper.firstCrashDumpPath(), path("crashdump/A.dmp"));
    EXPECT_EQ(helper.readCrashDumpMetadata(helper.firstCrashDumpPath()), "{}");

    helper.deleteCrashDumps();
    EXPECT_EQ(helper.crashDumpFolder().entryList(QDir::Files), QStringList("note.txt"));
}

TEST_F(VelmoFileSystemHelper, NamesMinimapTilesAfterTheirPlace)
{
    const velmo::shared::TCoordinate tile(32000, 31000, 7);
    EXPECT_EQ(helper.readMinimapColourTile(tile), nullptr);

    QImage image(2, 2, QImage::Format_RGB32);
    image.fill(Qt::blue);
    helper.writeMinimapColourTile(tile, image);
    EXPECT_TRUE(QFile::exists(path("minimap/Minimap_Color_32000_31000_7.png")));
    EXPECT_EQ(helper.readMinimapColourTile(tile)->pixelColor(1, 1), QColor(Qt::blue));
    EXPECT_EQ(helper.minimapWaypointCostTilePath(tile), path("minimap/Minimap_WaypointCost_32000_31000_7.png"));
}

TEST_F(VelmoFileSystemHelper, PrefersTheUsersConfiguration)
{
    EXPECT_EQ(helper.openConfigIni()->fileName(), ":/conf/config.ini");
    EXPECT_TRUE(QFile::exists(path("conf")));
    write("conf/config.ini", "[URLS]\nhintsUrl=here\n");
    EXPECT_EQ(helper.openConfigIni()->value("URLS/hintsUrl"), "here");
}

TEST_F(VelmoFileSystemHelper, JoinsLicenceTexts)
{
    write("3rdpartylicences/b", "B");
    write("3rdpartylicences/a", "\xc3\xa9");
    EXPECT_EQ(helper.readLicenceTexts(), "\u00e9\n\nB");
}

TEST(Launcher, StartsInItsOwnFolder)
{
    const QTemporaryDir installation;
    const QDir base(installation.path());
    base.mkdir("bin");
    const QDir programs(base.filePath("bin"));
    EXPECT_FALSE(startLauncher(ELauncherStartMode::ShowUi, {}, programs)) << "there is no launcher";

    // The launcher lies above the program: a script that writes down how it was called.
    const QString path = base.filePath(LauncherExecutableName);
    const QString report = base.filePath("report");
    velmo::shared::TFileSystemHelper files;
    files.writeFile(path, "#!/bin/sh\necho \"$PWD $*\" > report.part\nmv report.part report\n");
    QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    EXPECT_TRUE(startLauncher(ELauncherStartMode::Patch, "some program", programs));
    EXPECT_TRUE(eventually([&] { return QFile::exists(report); }));
    EXPECT_EQ(files.readFile(report), (base.canonicalPath() + " --patch some program\n").toUtf8());
}
