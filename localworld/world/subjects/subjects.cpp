#include "world/subjects/subjects.h"

namespace localworld {

// Each has a file of its name.
void addCharacters(TWorld&);
void addEntering(TWorld&);
void addDaylight(TWorld&);
void addCondition(TWorld&);
void addWalking(TWorld&);
void addInhabitants(TWorld&);
void addBelongings(TWorld&);
void addDepot(TWorld&);
void addContainers(TWorld&);
void addMoving(TWorld&);
void addLooking(TWorld&);
void addInspection(TWorld&);
void addUsing(TWorld&);
void addFurniture(TWorld&);
void addFight(TWorld&);
void addSpells(TWorld&);
void addLoot(TWorld&);
void addTreasures(TWorld&);
void addTalk(TWorld&);
void addChannels(TWorld&);
void addPeople(TWorld&);
void addShops(TWorld&);
void addPlayerTrade(TWorld&);
void addCharacterTrade(TWorld&);
void addParty(TWorld&);
void addBuddies(TWorld&);
void addOutfits(TWorld&);
void addBlessings(TWorld&);
void addBestiary(TWorld&);
void addCharacterPages(TWorld&);
void addHonours(TWorld&);
void addFriends(TWorld&);
void addCoins(TWorld&);
void addStore(TWorld&);
void addTournament(TWorld&);
void addSearchOptions(TWorld&);
void addComplaints(TWorld&);
void addAnalysers(TWorld&);
void addHighscores(TWorld&);
void addTeams(TWorld&);
void addCompanion(TWorld&);
void addMarket(TWorld&);
void addImbuing(TWorld&);
void addDailyReward(TWorld&);
void addPrey(TWorld&);
void addHuntingTasks(TWorld&);
void addVocations(TWorld&);
void addNewcomers(TWorld&);
void addQuests(TWorld&);
void addFerry(TWorld&);
void addExploring(TWorld&);
void addHouses(TWorld&);
void addVisitors(TWorld&);
void addSummons(TWorld&);

void addSubjects(TWorld& world)
{
    addCharacters(world);
    addEntering(world);
    addDaylight(world);
    addCondition(world);
    addWalking(world);
    addInhabitants(world);
    addBelongings(world);
    addDepot(world);
    addContainers(world);
    addMoving(world);
    addLooking(world);
    addInspection(world);
    addUsing(world);
    addFurniture(world);
    addFight(world);
    addSpells(world);
    addLoot(world);
    addTreasures(world);
    addTalk(world);
    addChannels(world);
    addPeople(world);
    addShops(world);
    addPlayerTrade(world);
    addCharacterTrade(world);
    addParty(world);
    addBuddies(world);
    addOutfits(world);
    addBlessings(world);
    addBestiary(world);
    addCharacterPages(world);
    addHonours(world);
    addFriends(world);
    addCoins(world);
    addStore(world);
    addTournament(world);
    addSearchOptions(world);
    addComplaints(world);
    addAnalysers(world);
    addHighscores(world);
    addPrey(world);
    addHuntingTasks(world);
    addVocations(world);
    addNewcomers(world);
    addQuests(world);
    addFerry(world);
    addTeams(world);
    addCompanion(world);
    addMarket(world);
    addImbuing(world);
    addDailyReward(world);
    addExploring(world);
    addHouses(world);
    addVisitors(world);
    addSummons(world);
}

}
