#include "config/installation.h"
#include "fulldisk.h"
#include "gamewindow/options/optionsbackup.h"

#include <gtest/gtest.h>
#include <private/qzipwriter_p.h>
#include <QDirIterator>

using namespace velmo::gamewindow;

class OptionsBackup : public testing::Test {
protected:
    QString file() const { return elsewhere.filePath("backup.zip"); }
    QByteArray savedBytes() const
    {
        QFile saved(file());
        return saved.open(QIODevice::ReadOnly) ? saved.readAll() : QByteArray();
    }
    void damage(const QByteArray& bytes) const
    {
        QFile written(file());
        ASSERT_TRUE(written.open(QIODevice::WriteOnly));
        written.write(bytes);
    }
    static QStringList filesIn(const TInstallation& installation)
    {
        QStringList files;
        QDirIterator found(installation.folder.path(), QDir::Files, QDirIterator::Subdirectories);
        while (found.hasNext())
            files += QDir(installation.folder.path()).relativeFilePath(found.next());
        files.sort();
        return files;
    }

    QTemporaryDir elsewhere;
    TInstallation mine;
    TInstallation other{QDir::tempPath() + "/other"};
};

TEST_F(OptionsBackup, TakesThePlayersFilesToAnotherComputer)
{
    mine.write("conf/clientoptions.json", "{}");
    mine.write("conf/config.ini", "[URLS]");
    mine.write("minimap/markers.bin", QByteArray(100'000, 'm'));
    mine.write("characterdata/12/sidebars.json", "[1]");
    mine.write("characterdata/12/empty.json", "");
    mine.write("log/client.log", "secret");
    // Of a backup whose loading was interrupted.
    mine.write("conf/clientoptions.json.unfinished-replacement", "{");
    saveBackup(file(), mine.folder.path());

    other.write("conf/config.ini", "other addresses");
    other.write("conf/clientoptions.json", "old");
    other.write("characterdata/7/sidebars.json", "stays");
    loadBackup(file(), other.folder.path());
    EXPECT_EQ(filesIn(other), QStringList({"characterdata/12/empty.json", "characterdata/12/sidebars.json",
                                           "characterdata/7/sidebars.json", "conf/clientoptions.json",
                                           "conf/config.ini", "minimap/markers.bin"}));
    EXPECT_EQ(other.read("conf/clientoptions.json"), "{}");
    EXPECT_EQ(other.read("conf/config.ini"), "other addresses");
    EXPECT_EQ(other.read("minimap/markers.bin"), mine.read("minimap/markers.bin"));
}

TEST_F(OptionsBackup, WritesNothingOutsideItsFolders)
{
    for (const char* path : {"../conf/out", "conf/../../out", "bin/client", "conf", "minimap/../bin/client",
                             "confidential/out", "conf/CONFIG.INI"}) {
        {
            QZipWriter archive(file());
            archive.addFile(path, "content");
        }
        EXPECT_THROW(loadBackup(file(), mine.folder.path()), std::runtime_error) << path;
        EXPECT_EQ(filesIn(mine), QStringList()) << path;
    }
}

TEST_F(OptionsBackup, TellsInWordsWhenSomethingIsInItsWay)
{
    mine.write("conf/clientoptions.json", "{}");
    mine.write("minimap/tile.png", "new");
    saveBackup(file(), mine.folder.path());
    other.write("conf/clientoptions.json", "old");
    other.write("minimap/tile.png/a folder", "");
    const QStringList before = filesIn(other);
    try {
        loadBackup(file(), other.folder.path());
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_TRUE(QByteArray(error.what()).endsWith("tile.png\" can't be written. Nothing has been changed."))
            << error.what();
    }
    EXPECT_EQ(filesIn(other), before);
    EXPECT_EQ(other.read("conf/clientoptions.json"), "old");
}

TEST_F(OptionsBackup, KeepsTheOldOneWhenTheDiskIsFull)
{
    mine.write("minimap/markers.bin", "old");
    saveBackup(file(), mine.folder.path());
    const QByteArray old = savedBytes();

    mine.write("minimap/markers.bin", "new");
    {
        const TFullDisk fullDisk(16);
        EXPECT_THROW(saveBackup(file(), mine.folder.path()), std::runtime_error);
    }
    EXPECT_EQ(savedBytes(), old);
}

TEST_F(OptionsBackup, OneWrongByteBringsAllFilesOrNone)
{
    const QByteArray options = '{' + QByteArray(500, ' ') + '}';
    mine.write("conf/clientoptions.json", options);
    mine.write("minimap/tile.png", "picture");
    saveBackup(file(), mine.folder.path());
    const QByteArray sound = savedBytes();
    for (int i = 0; i < sound.size(); ++i) {
        QByteArray damaged = sound;
        damaged[i] = char(~damaged[i]);
        damage(damaged);
        const TInstallation loaded;
        try {
            loadBackup(file(), loaded.folder.path());
        } catch (const std::runtime_error&) {
            EXPECT_EQ(filesIn(loaded), QStringList()) << i;
        }
        if (filesIn(loaded).isEmpty())
            continue;
        EXPECT_EQ(filesIn(loaded), filesIn(mine)) << i;
        EXPECT_EQ(loaded.read("conf/clientoptions.json"), options) << i;
        EXPECT_EQ(loaded.read("minimap/tile.png"), "picture") << i;
    }
}

TEST_F(OptionsBackup, ADamagedFileChangesNothing)
{
    mine.write("conf/clientoptions.json", '{' + QByteArray(5000, ' ') + '}');
    mine.write("minimap/tile.png", "picture");
    saveBackup(file(), mine.folder.path());
    const QByteArray sound = savedBytes();
    QByteArray changedContent = sound;
    changedContent[sound.indexOf("tile.png") + 10] = 'X';
    for (const QByteArray& damaged : {changedContent, sound.left(sound.size() / 2), QByteArray(), QByteArray("text")}) {
        damage(damaged);
        EXPECT_THROW(loadBackup(file(), other.folder.path()), std::runtime_error);
        EXPECT_EQ(filesIn(other), QStringList());
    }

    mine.write("conf/clientoptions.json", "{");
    saveBackup(file(), mine.folder.path());
    EXPECT_THROW(loadBackup(file(), other.folder.path()), std::runtime_error) << "would reset all options";
    EXPECT_EQ(filesIn(other), QStringList());
}
