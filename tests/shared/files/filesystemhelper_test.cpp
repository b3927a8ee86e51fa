#include "fulldisk.h"
#include "shared/files/filesystemhelper.h"
#include "shared/files/readonlymemoryblob.h"
#include "shared/thrown.h"

#include <gtest/gtest.h>
#include <QImage>
#include <QJsonDocument>
#include <QScopeGuard>
#include <QTemporaryDir>
#include <sys/stat.h>
#include <unistd.h>

using namespace velmo::shared;

class FileSystemHelper : public testing::Test {
protected:
    QString path(const QString& name) const { return folder.filePath(name); }

    QTemporaryDir folder;
    TFileSystemHelper files;
};

TEST_F(FileSystemHelper, ReadsWhatItWroteAndReplacesItWhole)
{
    files.writeFile(path("a"), QByteArray(100'000, 'x'));
    files.writeFile(path("a"), "short");
    EXPECT_EQ(files.readFile(path("a")), "short");
    EXPECT_EQ(files.listFiles(folder.path()).size(), 1) << "no temporary file stays";
}

TEST_F(FileSystemHelper, TellsWhichFileFailedAndWhy)
{
    const std::string missing = path("missing/a").toStdString();
    EXPECT_EQ(thrownText([&] { files.readFile(path("missing/a")); }),
              "I/O error on file '" + missing + "': No such file or directory");
    EXPECT_EQ(thrownText([&] { files.writeFile(path("missing/a"), "x"); }),
              "I/O error on file '" + missing + "': Could not open file.");
    EXPECT_EQ(thrownText([&] { files.removeFile(path("missing/a")); }), "Failed to delete file " + missing);
    EXPECT_EQ(thrownText([&] { files.subFolder(path("missing"), "a"); }), "Directory doesn't exist");
    EXPECT_EQ(files.readFileIfPresent(path("missing/a")), QByteArray());
    EXPECT_FALSE(files.appendTextFile(path("missing/a"), "x"));

    files.writeFile(path("file"), "x");
    EXPECT_EQ(thrownText([&] { files.makeFolder(path("file/a")); }),
              "Failed to create folder: '" + path("file/a").toStdString() + "'.");
    EXPECT_EQ(thrownText([&] { files.subFolder(folder.path(), "file"); }), "Failed to create subdirectory.");
}

TEST_F(FileSystemHelper, KeepsTheOldFileWhenTheDiskIsFull)
{
    EXPECT_FALSE(files.appendTextFile("/dev/full", "x"));

    const QString name = path("a");
    const auto writeOnFullDisk = [&] {
        files.writeFile(name, "older");
        files.writeFile(name, "old");
        for (const int size : {200, 100'000}) {
            const std::string error = thrownText([&] {
                const TFullDisk fullDisk(100);
                files.writeFile(name, QByteArray(size, 'x'));
            });
            EXPECT_EQ(error, "I/O error on file '" + name.toStdString() + "': Could not write all data to disk.");
        }
        EXPECT_EQ(files.readFile(name), "old");
    };
    writeOnFullDisk();

    // Now in a folder that takes no new file. That holds for everybody but root.
    constexpr uid_t Nobody = 65534;
    const uid_t user = geteuid();
    chmod(qPrintable(name), 0666);
    chmod(qPrintable(folder.path()), 0555);
    const auto restore = qScopeGuard([&] {
        EXPECT_EQ(seteuid(user), 0);
        chmod(qPrintable(folder.path()), 0700);
    });
    ASSERT_EQ(seteuid(user == 0 ? Nobody : user), 0);
    writeOnFullDisk();
    EXPECT_EQ(files.listFiles(folder.path()).size(), 1) << "no temporary file stays";
}

TEST_F(FileSystemHelper, AppendsTextAsUtf8)
{
    files.appendTextFile(path("log"), "caf\u00e9\n");
    files.appendTextFile(path("log"), "\u20ac");
    EXPECT_EQ(files.readFile(path("log")), "caf\xc3\xa9\n\xe2\x82\xac");
    files.writeTextFile(path("log"), "new");
    EXPECT_EQ(files.readFile(path("log")), "new");
}

TEST_F(FileSystemHelper, TakesThePackedFileOnlyWithoutThePlainOne)
{
    const QByteArray stored("\x00\x00p\x00\x03\x03"
                            "abc",
                            9);
    files.writeFile(path("appearances.lzma"), stored);
    EXPECT_EQ(files.readBlob(path("appearances"))->data(), "abc");
    EXPECT_EQ(files.readBlob(path("appearances.lzma"))->data(), "abc");

    files.writeFile(path("appearances"), "plain");
    EXPECT_EQ(files.readBlob(path("appearances"))->data(), "plain");
}

TEST_F(FileSystemHelper, ListsFilesByNameWithoutFolders)
{
    for (const char* name : {"b.txt", "A.txt", ".hidden"})
        files.writeFile(path(name), "123");
    files.makeFolder(path("deep/er"));
    EXPECT_TRUE(files.folderExists(path("deep/er")));

    QStringList paths;
    files.forEachFile(folder.path(), [&](const TLocalFileInfo& file) {
        paths.append(file.path);
        EXPECT_EQ(file.size, 3);
    });
    EXPECT_EQ(paths, QStringList({path("A.txt"), path("b.txt")}));
    EXPECT_THROW(files.forEachFile(folder.path(), {}), std::bad_function_call);
}

TEST_F(FileSystemHelper, KeepsPathsFromOutsideInTheirFolder)
{
    const struct {
        const char* relative;
        const char* expected;
    } cases[] = {
        {"sub/y.txt", "/data/sub/y.txt"},
        {"../../x.txt", "/data/x.txt"},
        {"../data2/x", "/data/x"},
        {"a/../../b/", "/data/b"},
        {"../..", "/data"},
        {"", "/data"},
        {"/etc/passwd", "/data/etc/passwd"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(files.confinedPath(QDir("/data"), c.relative).toStdString(), c.expected) << c.relative;
}

TEST_F(FileSystemHelper, MakesOneFileNameOfAnyName)
{
    const struct {
        const char* name;
        const char* expected;
    } cases[] = {
        {"Local Chat", "Local Chat"}, {"a/b\\c", "a_b_c"},  {"../x", "_._x"},   {"..", "_."},
        {"tab\there", "tab_here"},    {"J. Doe", "J. Doe"}, {"what?", "what_"}, {"caf\u00e9", "caf\u00e9"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(fileNameComponent(c.name).toStdString(), c.expected);
}

TEST_F(FileSystemHelper, TellsDamagedJsonFromMissingJson)
{
    bool parseError = true;
    EXPECT_TRUE(files.readJsonFileAsQJsonDocument(path("missing"), parseError).isNull());
    EXPECT_FALSE(parseError);

    files.writeFile(path("damaged"), "{");
    EXPECT_TRUE(files.readJsonFileAsQJsonDocument(path("damaged"), parseError).isNull());
    EXPECT_TRUE(parseError);
}

TEST_F(FileSystemHelper, GivesNoImageForOtherFiles)
{
    QImage image(3, 2, QImage::Format_ARGB32);
    image.fill(Qt::green);
    files.writeImage(image, path("image"), "PNG");
    EXPECT_EQ(*files.readImage(path("image"), "PNG"), image);

    files.writeFile(path("text"), "no image");
    EXPECT_EQ(files.readImage(path("text"), "PNG"), nullptr);
    EXPECT_EQ(files.readImage(path("missing"), "PNG"), nullptr);
}
