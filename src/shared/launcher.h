#pragma once

#include <QStringList>

namespace velmo::shared {

enum class ELauncherStartMode { FirstLaunch = 1, SkipSelfUpdate = 2, ShowUi = 3, Patch = 4 };

/// Starts the launcher, which keeps the client up to date. The argument is for Patch only: the native path of
/// the program to start after patching. False when it couldn't be started.
bool startLauncher(ELauncherStartMode mode, const QString& argument = {});

/// Takes the launcher beside the program or in the nearest folder above it.
bool startLauncherProcess(const QStringList& arguments);

/// Makes the next start of the client hand over to the launcher.
void createForcePatchMarker();

}
