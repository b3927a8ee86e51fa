#pragma once

#include <QStringList>

class TRunningClient;

/// What nobody could read if all names and numbers of the world were as long as they may be: texts that end in dots and
/// that no tooltip shows whole, and all cut numbers. Looks at the topmost dialog, or at the whole game.
QStringList lostTexts(const TRunningClient& client);

/// What nobody can read in the window as it is: texts that lie on each other, and cut numbers. Those of the map move,
/// and names may cover each other there.
QStringList spoiltTexts(const TRunningClient& client);

/// The lens helps that something else covers. To be called while the lens help is on.
QStringList coveredHelps(const TRunningClient& client);
