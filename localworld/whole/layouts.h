#pragma once

#include "whole/localworld.h"

#include <QDir>

namespace localworld {

/// Gives the characters of all accounts what their players would have set up by now: sidebars, status bar and action
/// bars, as layouts.json tells, the village explored, and on a large screen a window that fills it. Newcomers get what
/// they want to see first. The folder is that of the client's own files; what is there already stays.
void writeLayouts(const QDir& clientFolder, TLocalWorld& world, const QRect& screen);

}
