#include "tutorial/tutorialplay.h"

#include "world/subjects/belongings.h"
#include "world/subjects/containers.h"
#include "world/subjects/death.h"
#include "world/subjects/entering.h"
#include "world/subjects/fight.h"
#include "world/subjects/honours.h"
#include "world/subjects/inhabitants.h"
#include "world/subjects/quests.h"
#include "world/subjects/talk.h"
#include "world/subjects/using.h"
#include "world/subjects/walking.h"

#include <numeric>

namespace localworld {

namespace {

/// What people answer only here, instead of their usual words.
constexpr struct {
    const char* person;
    const char* word;
    const char* answer;
} Answers[] = {
    {"Old Tam", "hi", "Ahoy! Nobody told me that you were coming, so you must be new. The {village} is that way."},
    {"Old Tam", "village", "West, along the planks. It hasn't moved since I came here."},
    {"Brunhild", "hi", "Sit down! There is food to {trade}."},
    {"Brunhild", "trade", "Four gold for a loaf? Say {yes}."},
    {"Brunhild", "yes", "There you are. Mind the crust."},
    {"Brunhild", "rope", "A rope! Good. Do you also do {rats}?"},
    {"Brunhild", "rats",
     "Rats, in my cellar. Five gone, and you get 60 gold. First come to my awning: I have something "
     "for your head. Are you {coming}?"},
    {"Brunhild", "coming", "Good."},
};

TByteWriter request(EFromClient type)
{
    return TByteWriter().u8(type);
}

/// In seconds since 1970.
constexpr qint64 Noon = 12 * 60 * 60;

constexpr int BagWindow = 0;
constexpr int CorpseWindow = 1;

}

TTutorialPlay::TTutorialPlay(double shareOfPauses)
    : shareOfPauses(shareOfPauses)
    , newt(*world.character("Newt"))
    , tam(*world.creature("Old Tam"))
    , brunhild(*world.creature("Brunhild"))
    , pip(*world.creature("Pip"))
    , beginning(world.now())
    , recording("Emberlake", newt.name, Noon)
{
    world.isStill = true;
    world.setTimeOfDay(12);
    // Over his head the client writes the player's own name.
    newt.name = NameInTutorial;
    // People would wear the signs of their quests, and Brunhild not the coin of who trades.
    finishAllQuests(newt);
    // The player's own character wouldn't have what is announced here.
    findAllAchievements(world, newt);
    newt.speed = int(newt.speed / shareOfPauses);
    world.topics.insert(world.topics.begin(), [](TPlayer&, const TCreature& person, const QString& word) {
        const auto answer = std::ranges::find_if(
            Answers, [&](const auto& row) { return person.name == row.person && word == row.word; });
        return answer == std::end(Answers) ? QString() : QString(answer->answer);
    });
    // The client puts the player's own looks over the recorded ones whenever it is told of him. With another floor the
    // recorded ones come back.
    world.visited.push_back([floor = newt.position.z](TWorld& world, TPlayer& player) mutable {
        if (std::exchange(floor, player.position.z) == player.position.z)
            return;
        player.client.lastReports.erase({EToClient::PlayerDataBasic, 0});
        world.sendReports();
    });
    newt.recorder = [this](auto direction, const QByteArray& message) { recording.add(now(), direction, message); };
}

TTutorial TTutorialPlay::play()
{
    land();
    meetTam();
    beatTheRat();
    lootTheRat();
    buyABread();
    followPip();
    climbOut();
    return {recording.file(), hints.document()};
}

void TTutorialPlay::land()
{
    newt.position = at(76, 53);
    bag().content.clear();
    bag().put(TObject::make(world.scenery.type("apple"), 3));
    // He heals only once he eats one.
    newt.foodSeconds = 0;
    logIn(newt);
    world.receive(newt, request(EFromClient::EnterWorld));
    openContainer(newt, bag(), BagWindow);
    // Until he needs her, the rat has the battle list almost to itself.
    world.lift(brunhild);
    // Clients bring the tab of a new conversation to the front only when they have played for two seconds.
    pass(2500);
}

void TTutorialPlay::meetTam()
{
    hints.askToWalk(pause(), tam.position, {"rightCenter", "tutorial_greet"});
    walk(tam.position);
    hints.askToSay(pause(), "village", {"topLeft", "tutorial_word"});
    talk("village");
    newt.client.listener = nullptr;
}

void TTutorialPlay::beatTheRat()
{
    constexpr int Blows = 6, PauseBetweenBlows = 2000;

    const TPosition field = at(71, 53);
    hints.askToWalk(pause(), field, {"topRight", "tutorial_walk"});
    walk(field);
    TCreature& rat = spawn(world, "Giant Rat", at(70, 52));
    say(world, rat, ETextMode::Sound, "Squeak!");
    hints.askToAttack(pause(), rat, {"leftCenter", "tutorial_attack", "tutorial_attack_2", "leftCenter"});
    for (int blow = 1; blow <= Blows; ++blow) {
        if (blow % 2 == 0)
            hurt(world, newt, 15, &rat);
        // The last one leaves it barely alive, since chance decides what the killed leave behind.
        hurt(world, rat, std::min(rat.maxHealth / Blows, rat.health - 1), &newt);
        rest(PauseBetweenBlows);
    }
    kill(world, rat);
    corpse = world.fields[rat.position].find("dead giant rat");
    const TObjectType& gold = world.scenery.type("gold coin");
    const TObjectType& bread = world.scenery.type("bread");
    corpse->content.clear();
    corpse->put(TObject::make(bread));
    corpse->put(TObject::make(gold, 4));
    newt.tell(ETextMode::Loot, QString("You find on a giant rat: {%1|4 gold coins}, {%2|a loaf of bread}.")
                                   .arg(QString::number(gold.id), QString::number(bread.id)));
}

void TTutorialPlay::lootTheRat()
{
    hints.askToOpen(pause(), placeOf(*corpse), *corpse->type, {"topRight", "tutorial_open"});
    openContainer(newt, *corpse, CorpseWindow);

    const TObjectPointer gold = corpse->content.front();
    hints.askToMove(pause(), placeOf(*gold), *gold->type, gold->amount, freePlaceInBag(),
                    {"leftCenter", "tutorial_drag", "tutorial_drag_2"});
    putInto(world, bag(), world.take(*gold));

    const TObjectPointer apple = thingInBag("apple");
    hints.askToUse(pause(), placeOf(*apple), *apple->type, {"leftCenter", "tutorial_eat"});
    eat(world, newt, *apple);
}

void TTutorialPlay::buyABread()
{
    world.place(brunhild, brunhild.home);
    hints.askToWalk(pause(), brunhild.position, {"rightCenter", "tutorial_trader"});
    walk(brunhild.position);
    hints.askToSay(pause(), "trade", {"topLeft", "tutorial_trade"});
    talk("trade");

    // The window with her wares stays closed: no hint could point into it.
    hints.askToSay(pause(), "yes", {"topLeft", "tutorial_yes"});
    talk("yes");
    world.take(*thingInBag("gold coin"));
    putInto(world, bag(), TObject::make(world.scenery.type("bread")));
    rest(1000);
    newt.client.listener = nullptr;
}

void TTutorialPlay::followPip()
{
    say(world, pip, ETextMode::Yell, "Come! I have found a hole!");
    walkTowards(world, pip, at(57, 57));
    walkOn(world, pip);
    rest(3000);

    // Newt meets nobody in the den beneath the hole.
    for (TCreature* const creature : world.creatures()) {
        if (creature->position.isNear(at(55, 58, 8), 8))
            world.lift(*creature);
    }
    const TPosition beforeTheHole = at(58, 58);
    hints.askToWalk(pause(), pip.position, {"rightCenter", "tutorial_pip"});
    walk(beforeTheHole);
    say(world, pip, ETextMode::Say, "Do you know about the hole?");
    rest(500);
    walk(at(55, 58));
    // He has fallen onto the spot of light, and gets out of it.
    walk(at(56, 58, 8));
}

void TTutorialPlay::climbOut()
{
    const TPosition spot = at(55, 58, 8);
    const TObjectPointer rope = world.fields[spot].find("rope");
    hints.askToMove(pause(), placeOf(*rope), *rope->type, 1, freePlaceInBag(),
                    {"leftCenter", "tutorial_rope", "tutorial_rope_2"});
    putInto(world, bag(), world.take(*rope));

    const TObjectPointer ropeSpot = world.fields[spot].find("rope spot");
    hints.askToUseWith(pause(), placeOf(*rope), *rope->type, placeOf(*ropeSpot), *ropeSpot->type,
                       {"leftCenter", "tutorial_climb"});
    teleport(world, brunhild, at(59, 57));
    localworld::climbOut(world, newt, spot);
    walkTowards(world, brunhild, newt.position);
    walkOn(world, brunhild);
    rest(1500);
    newt.client.listener = &brunhild;
    talk("rope");
    hints.askToSay(pause(), "rats", {"topLeft", "tutorial_goal"});
    talk("rats");
    // What she wants stands there until he has read it.
    hints.askToSay(pause(), "coming", {"topLeft", "tutorial_end"});
    talk("coming");
    rest(1000);
    hints.reportProgress(pause(), "TutorialEnd");
    // Without anything more the recording would end before the report.
    say(world, brunhild, ETextMode::Say, "This way!");
    rest(500);
}

TPosition TTutorialPlay::at(int x, int y, int floor) const
{
    const QPoint corner = world.scenery.map.area().topLeft();
    return {corner.x() + x, corner.y() + y, floor};
}

void TTutorialPlay::pass(qint64 milliseconds)
{
    world.advance(milliseconds);
    newt.outbox.clear();
}

void TTutorialPlay::rest(qint64 milliseconds)
{
    pass(std::max<qint64>(TWorld::Beat, qint64(double(milliseconds) * shareOfPauses)));
}

qint64 TTutorialPlay::pause()
{
    // What is told at this very moment would come too late.
    pass(TWorld::Beat + 1);
    return now();
}

void TTutorialPlay::walk(const TPosition& goal)
{
    if (!walkTowards(world, newt, goal))
        throw std::runtime_error("The tutorial has no way for Newt.");
    const TPosition beside = std::accumulate(newt.path.begin(), newt.path.end(), newt.position);
    newt.path.push_back(goal - beside);
    while (!newt.path.empty()) {
        walkOn(world, newt);
        pass(TWorld::Beat);
    }
    pass(std::max<qint64>(0, newt.nextStepTime - world.now()));
}

void TTutorialPlay::talk(const char* word)
{
    world.receive(newt, request(EFromClient::Talk).u8(ETextMode::SpeechToNpc).text(word));
}

TObject& TTutorialPlay::bag() const
{
    return *newt.worn(ESlot::Back);
}

TObjectPointer TTutorialPlay::thingInBag(const char* name) const
{
    return firstOfType(bag().content, world.scenery.type(name).id);
}

QJsonObject TTutorialPlay::placeOf(const TObject& thing)
{
    if (thing.field)
        return THintsWriter::placeOf(*thing.field, world.fields[*thing.field].stackPosition(thing));
    const TObjects& neighbours = thing.container->content;
    const auto place = std::ranges::find(neighbours, &thing, &TObjectPointer::get);
    return THintsWriter::placeOf(
        TWindowSlot{thing.container == &bag() ? BagWindow : CorpseWindow, int(place - neighbours.begin())});
}

QJsonObject TTutorialPlay::freePlaceInBag() const
{
    return THintsWriter::placeOf(TWindowSlot{BagWindow, int(bag().content.size())});
}

const TTutorial& tutorial()
{
    static const TTutorial played = TTutorialPlay().play();
    return played;
}

}
