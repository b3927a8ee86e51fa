#pragma once

namespace localworld {

class TWorld;

/// Hooks all rules of the game into a new world.
void addSubjects(TWorld& world);

}
