#include "config/installation.h"
#include "fulldisk.h"
#include "shared/files/jointreplacement.h"

#include <csignal>
#include <gtest/gtest.h>
#include <QDeadlineTimer>
#include <QDirIterator>
#include <sched.h>
#include <sys/mount.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace velmo::shared;

namespace {

using TContents = std::map<QString, QByteArray>;

class JointReplacement : public testing::Test {
protected:
    TContents filesBelow(const QString& path) const
    {
        TContents files;
        const auto options = QDirIterator::Subdirectories | QDirIterator::FollowSymlinks;
        for (QDirIterator found(path, QDir::Files | QDir::Hidden, options); found.hasNext();) {
            QFile file(found.next());
            // An interrupted replacement leaves these behind.
            if (file.fileName().endsWith(ReplacementEnding))
                continue;
            EXPECT_TRUE(file.open(QIODevice::ReadOnly));
            files[QDir(path).relativeFilePath(file.fileName())] = file.readAll();
        }
        return files;
    }
    TContents files() const { return filesBelow(folder.path()); }

    TInstallation installation;
    const QDir folder{installation.folder.path()};
};

}

TEST_F(JointReplacement, ReachesPartsOfTheFolderOnAnotherDisk)
{
    const QTemporaryDir otherDisk("/dev/shm/XXXXXX");
    if (!otherDisk.isValid())
        GTEST_SKIP() << "There is no other disk.";
    ASSERT_TRUE(QFile::link(otherDisk.path(), folder.filePath("map")));
    installation.write("map/tile.png", "old");
    const TContents contents{{"conf/options.json", "new"}, {"map/more/tile.png", "new"}, {"map/tile.png", "new"}};
    EXPECT_EQ(replaceTogether(folder, contents), "");
    EXPECT_EQ(files(), contents);
}

TEST_F(JointReplacement, ChangesNothingWhenOneFileCannotBeWritten)
{
    installation.write("a.json", "old");
    installation.write("file", "");
    installation.write("taken.png/inside", "");
    const TContents before = files();
    const TContents contents{{"a.json", "new"}, {"b/c.json", "new"}};
    for (const char* impossible : {"file/x.json", "taken.png"}) {
        TContents more = contents;
        more[impossible] = "new";
        EXPECT_EQ(replaceTogether(folder, more), folder.filePath(impossible));
        EXPECT_EQ(files(), before);
    }
    EXPECT_EQ(replaceTogether(folder, {{"both", "new"}, {"both/inside", "new"}}), folder.filePath("both"));
    EXPECT_EQ(files(), before);
    {
        const TFullDisk fullDisk(1000);
        TContents more = contents;
        more["large.png"] = QByteArray(2000, 'x');
        EXPECT_EQ(replaceTogether(folder, more), folder.filePath("large.png"));
        EXPECT_EQ(files(), before);
    }
}

TEST_F(JointReplacement, ChangesNothingWhenOneFileIsAMountOfItsOwn)
{
    installation.write("a.json", "old");
    installation.write("mount.json", "old");
    const TContents before = files();
    const QString place = folder.filePath("mount.json");
    constexpr int NotAllowed = 2;

    // Only the child sees the mount.
    const pid_t loader = fork();
    if (loader == 0) {
        const QByteArray path = place.toLocal8Bit();
        if (unshare(CLONE_NEWUSER | CLONE_NEWNS) != 0 || mount(path, path, nullptr, MS_BIND, nullptr) != 0)
            _exit(NotAllowed);
        _exit(replaceTogether(folder, {{"a.json", "new"}, {"mount.json", "new"}}) == place ? 0 : 1);
    }
    int status = -1;
    waitpid(loader, &status, 0);
    if (WIFEXITED(status) && WEXITSTATUS(status) == NotAllowed)
        GTEST_SKIP() << "Nobody may mount anything here.";
    EXPECT_EQ(status, 0);
    EXPECT_EQ(files(), before);
}

TEST_F(JointReplacement, IsWholeOrNeverBegunAfterAKill)
{
    TContents before, after;
    for (int i = 0; i < 60; ++i) {
        before[QString("map/%1.png").arg(i)] = "old";
        after[QString("map/%1.png").arg(i + 20)] = "new";
    }
    before["map/mine.png.backup"] = "stays";
    TContents whole = before;
    for (const auto& [path, content] : after)
        whole[path] = content;

    // In microseconds, from the start and from the moment when all new files are there.
    for (int i = 0; i < 24; ++i) {
        const int patience = 50 << (i / 2);
        QDir(folder.filePath("map")).removeRecursively();
        for (const auto& [path, content] : before)
            installation.write(path.toLatin1(), content);

        const pid_t loader = fork();
        if (loader == 0) {
            replaceTogether(folder, after);
            pause();
        }
        // To kill nobody would kill everybody.
        ASSERT_GT(loader, 0);
        const QDeadlineTimer start(std::chrono::seconds(30));
        while (i % 2 == 1 && !start.hasExpired() && !folder.exists("replacing-files.json") &&
               !folder.exists("map/79.png"))
            continue;
        usleep(useconds_t(patience));
        kill(loader, SIGKILL);
        waitpid(loader, nullptr, 0);

        finishInterruptedReplacement(folder);
        const TContents left = files();
        EXPECT_TRUE(left == before || left == whole) << patience;
    }
}
