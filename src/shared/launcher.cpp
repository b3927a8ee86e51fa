#include "shared/launcher.h"

#include "shared/files/velmofilesystemhelper.h"

#include <QCoreApplication>
#include <QProcess>

namespace velmo::shared {

bool startLauncher(ELauncherStartMode mode, const QString& argument)
{
    switch (mode) {
    case ELauncherStartMode::FirstLaunch:
        return startLauncherProcess({QStringLiteral("--first-launch")});
    case ELauncherStartMode::SkipSelfUpdate:
        return startLauncherProcess({QStringLiteral("--skip-selfupdate")});
    case ELauncherStartMode::ShowUi:
        return startLauncherProcess({QStringLiteral("--show-ui")});
    case ELauncherStartMode::Patch:
        return startLauncherProcess({QStringLiteral("--patch"), argument});
    }
    return startLauncherProcess({});
}

bool startLauncherProcess(const QStringList& arguments)
{
    QDir folder(QCoreApplication::applicationDirPath());
    while (!QFileInfo(folder, LauncherExecutableName).isFile()) {
        if (!folder.cdUp())
            return false;
    }
    const QFileInfo launcher(folder, LauncherExecutableName);
    return QProcess::startDetached(launcher.absoluteFilePath(), arguments, launcher.canonicalPath());
}

void createForcePatchMarker()
{
    QFile(applicationBaseDirectory().filePath(ForcePatchMarkerName)).open(QIODevice::WriteOnly);
}

}
