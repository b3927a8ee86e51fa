#include "config/installation.h"
#include "project/projectfolders.h"

#include <gtest/gtest.h>
#include <QProcess>

TEST(LocalLauncher, RepairsOnlyItsOwnAssetsAndLetsTheClientStartAgain)
{
    const struct {
        const char* loginService;
        const char* calls;
    } cases[] = {
        {"http://127.0.0.1:4711/login", "./makeassets ../assets\n./localworld ./client --package-is-up-to-date\n"},
        {"https://www.velmo.example/login", "./localworld ./client --package-is-up-to-date\n"},
    };
    for (const auto& c : cases) {
        const TInstallation installation;
        installation.write("FORCE_PATCH", "");
        installation.write("conf/config.ini", QByteArray("[URLS]\nloginWebService=") + c.loginService);
        for (const char* program : {"bin/makeassets", "bin/localworld"}) {
            installation.write(program, "#!/bin/sh\necho $0 $* >> ../calls\n");
            QFile::setPermissions(installation.path(program), QFile::ReadOwner | QFile::ExeOwner);
        }
        const QString launcher = installation.path("bin/") + velmo::shared::LauncherExecutableName;
        QFile::copy(velmo::project::buildPath("bin/") + velmo::shared::LauncherExecutableName, launcher);

        const QString ownLocks = "XDG_RUNTIME_DIR=" + installation.folder.path();
        EXPECT_EQ(QProcess::execute("env", {ownLocks, launcher, "--patch", "client"}), 0);
        EXPECT_EQ(installation.read("calls").toStdString(), c.calls);
        EXPECT_FALSE(QFile::exists(installation.path("FORCE_PATCH")));
    }
}

TEST(LocalWorldProgram, EntersItsAddressesIntoTheInstallationInWhichItStands)
{
    const TInstallation installation;
    const QString program = installation.path("bin/localworld");
    QDir().mkpath(installation.path("bin"));
    ASSERT_TRUE(QFile::copy(velmo::project::buildPath("bin/localworld"), program));
    // A world needs no desktop.
    EXPECT_EQ(QProcess::execute("env", {"--unset=DISPLAY", program, "true"}), 0);
    // Nor does it keep anything of one, which can crash programs without windows.
    const char noPlugin[] = "! grep /platforms/ /proc/$PPID/maps";
    EXPECT_EQ(QProcess::execute("env", {"DISPLAY=:none", program, "sh", "-c", noPlugin}), 0);
    // It starts without standard files, and writes its messages into no other ones.
    const char withoutFiles[] = "exec env -u DISPLAY \"$0\" sh -c 'test /proc/$PPID/fd/2 -ef /dev/null' <&- >&- 2>&-";
    EXPECT_EQ(QProcess::execute("sh", {"-c", withoutFiles, program}), 0);
    EXPECT_TRUE(installation.read("conf/config.ini").contains("loginWebService=http://127.0.0.1"));
}
