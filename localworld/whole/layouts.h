#pragma once

#include "world/world.h"

#include <QDir>

namespace localworld {

/// Gives the characters who have played before what their players would have set up by now: sidebars, status bar and
/// action bars, as layouts.json tells, the village explored, and on a large screen a window that fills it. The folder
/// is that of the client's own files; what is there already stays.
void writeLayouts(const QDir& clientFolder, TWorld& world, const QRect& screen);

}
