#include "world/subjects/subjects.h"

namespace localworld {

// Each has a file of its name.
void addCharacters(TWorld&);
void addEntering(TWorld&);
void addDaylight(TWorld&);
void addCondition(TWorld&);
void addWalking(TWorld&);
void addInhabitants(TWorld&);

void addSubjects(TWorld& world)
{
    for (const auto add : {addCharacters, addEntering, addDaylight, addCondition, addWalking, addInhabitants})
        add(world);
}

}
