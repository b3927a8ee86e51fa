#include "shared/launcher.h"

#include "shared/files/velmofilesystemhelper.h"

#include <QProcess>

namespace velmo::shared {

namespace {

QStringList argumentsFor(ELauncherStartMode mode, const QString& argument)
{
    switch (mode) {
    case ELauncherStartMode::FirstLaunch:
        return {QStringLiteral("--first-launch")};
    case ELauncherStartMode::SkipSelfUpdate:
        return {QStringLiteral("--skip-selfupdate")};
    case ELauncherStartMode::ShowUi:
        return {QStringLiteral("--show-ui")};
    case ELauncherStartMode::Patch:
        return {QStringLiteral("--patch"), argument};
    }
    return {};
}

bool startLauncherProcess(const QStringList& arguments, QDir folder)
{
    while (!QFileInfo(folder, LauncherExecutableName).isFile()) {
        if (!folder.cdUp())
            return false;
    }
    const QFileInfo launcher(folder, LauncherExecutableName);
    return QProcess::startDetached(launcher.absoluteFilePath(), arguments, launcher.canonicalPath());
}

}

bool startLauncher(ELauncherStartMode mode, const QString& argument, const QDir& folder)
{
    return startLauncherProcess(argumentsFor(mode, argument), folder);
}

void createForcePatchMarker()
{
    QFile(applicationBaseDirectory().filePath(ForcePatchMarkerName)).open(QIODevice::WriteOnly);
}

}
