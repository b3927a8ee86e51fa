#include "world/subjects/using.h"

#include "shared/numbers.h"
#include "world/subjects/belongings.h"
#include "world/subjects/condition.h"
#include "world/subjects/fight.h"
#include "world/subjects/honours.h"
#include "world/subjects/looking.h"
#include "world/subjects/outfits.h"
#include "world/subjects/talk.h"
#include "world/subjects/walking.h"

#include <QDateTime>

namespace localworld {

namespace {

/// Each turns into the other when it is used; so do "closed" and "open" doors and gates.
constexpr std::pair<const char*, const char*> Switches[] = {
    {"torch", "burning torch"}, {"lantern", "lit lantern"}, {"lever", "thrown lever"}};

const TObjectType* switchedType(const TScenery& scenery, const QString& name)
{
    for (const auto& [one, other] : Switches) {
        if (name == one || name == other)
            return scenery.findType(name == one ? other : one);
    }
    const QString state = name.section(' ', 0, 0);
    if (state != "closed" && state != "open")
        return nullptr;
    return scenery.findType((state == "open" ? "closed " : "open ") + name.section(' ', 1));
}

bool flip(TRequest& request, TObject& object)
{
    const TObjectType* const switched = switchedType(request.world.scenery, object.type->name);
    if (!switched)
        return false;
    const bool isOccupied = object.field && !request.world.fields[*object.field].creatures.empty();
    refuseUnless(!isOccupied || !switched->blocksWay, "Somebody is in the way.");
    request.world.change(object, *switched);
    return true;
}

bool climb(TRequest& request, TObject& object)
{
    const auto end = otherEndOf(object);
    if (end)
        teleport(request.world, request.player, *end);
    return end.has_value();
}

bool eatFood(TRequest& request, TObject& object)
{
    if (object.type->category != "food")
        return false;
    eat(request.world, request.player, object);
    return true;
}

bool remember(TRequest& request, TObject& object)
{
    constexpr int ScrollsOfLevel = 20;
    if (object.type->name != "scroll of experience")
        return false;
    const int level = request.player.level;
    useUp(request.world, request.player, object);
    earnExperience(request.world, request.player,
                   int(TPlayer::experienceOfLevel(level + 1) - TPlayer::experienceOfLevel(level)) / ScrollsOfLevel);
    return true;
}

int writableLength(const TObject& object)
{
    const TThing& thing = *object.type->thing;
    return std::max(thing.value("write").toInt(), object.text.isEmpty() ? thing.value("write_once").toInt() : 0);
}

bool read(TRequest& request, TObject& object)
{
    constexpr bool WasTraded = false;
    const QString text = inscriptionOf(object);
    if (text.isEmpty() && writableLength(object) == 0)
        return false;
    request.player.client.editedObject = object.weak_from_this();
    auto out = message(EToClient::EditText).u32(object.type->id).raw(object.record());
    out.u16(std::max(writableLength(object), text.size())).text(text);
    request.player.send(out.text(object.author).u8(WasTraded).text(object.date));
    return true;
}

void write(TRequest& request)
{
    const TObjectPointer object = request.player.client.editedObject.lock();
    refuseUnless(object && int(request.in.u32()) == object->type->id && isWithinReach(request.player, *object),
                 "It is not there.");
    const QString text = request.in.text();
    if (text == inscriptionOf(*object))
        return;
    refuseUnless(text.size() <= writableLength(*object), "You can't write that on it.");
    object->text = text;
    object->author = request.player.name;
    object->date = QLocale::c().toString(QDateTime::fromSecsSinceEpoch(request.world.date()), "yyyy-MM-dd, HH:mm");
}

bool useRope(TRequest& request, TObject& object, const TPosition& field)
{
    if (object.type->name != "rope")
        return false;
    approach(request, field);
    // From above one climbs down along it.
    if (const TObjectPointer hole = request.world.fields[field].find("hole in the ground"))
        return climb(request, *hole);
    return climbOut(request.world, request.player, field);
}

bool fish(TRequest& request, TObject& object, const TPosition& field)
{
    TWorld& world = request.world;
    if (object.type->name != "fishing rod" || !world.fields[field].isWater())
        return false;
    world.showEffect(field, "Splash");
    practise(world, request.player, ESkill::Fishing);
    if (world.chance(20 + request.player.levelOf(request.player.skill(ESkill::Fishing)))) {
        give(world, request.player, world.scenery.type("fish"), 1);
        noteDeed(request.player, "catch a fish");
    }
    return true;
}

/// Wherever somebody could plant something.
bool dig(TRequest& request, TObject& object, const TPosition& field)
{
    constexpr int ChanceOfPotato = 10;
    static const QStringList Soft = {"grass", "dirt", "earth", "sand", "forest floor"};
    TWorld& world = request.world;
    const TObjectType* const ground = world.fields[field].ground();
    if (object.type->name != "shovel" || !ground || !Soft.contains(ground->name))
        return false;
    approach(request, field);
    const bool isLucky = world.chance(ChanceOfPotato);
    request.player.tell(ETextMode::Status, isLucky ? "You dig, and find a potato." : "You dig. Here is nothing.");
    if (isLucky)
        give(world, request.player, world.scenery.type("potato"), 1);
    return true;
}

bool drink(TRequest& request, TObject& object, const TPosition& field)
{
    TWorld& world = request.world;
    const TThing* const potion = world.scenery.rules.findOrNull("potion", object.type->name);
    if (!potion)
        return false;
    const auto& creatures = world.fields[field].creatures;
    TPlayer* const drinker = creatures.empty() ? nullptr : creatures.back()->asPlayer();
    refuseUnless(drinker && field.isNear(request.player.position), "Only a player beside you can drink it.");
    beginUseDelay(world, request.player);
    useUp(world, request.player, object);
    if (drinker != &request.player)
        noteDeed(request.player, "help others");

    const auto about = [&](const char* key) { return potion->value(key).toInt() * world.between(80, 120) / 100; };
    heal(world, *drinker, about("health"));
    restoreMana(*drinker, about("mana"));
    if (potion->has("cures"))
        drinker->states.erase(EState::Poisoned);
    if (potion->has("strengthens"))
        beginState(world, *drinker, EState::Strengthened, 60);
    if (potion->has("hides"))
        disguise(world, *drinker, 0, 30);
    world.showEffect(field, potion->content);
    say(world, *drinker, ETextMode::Potion, "Glug, glug.");
    return true;
}

/// Of what a hotkey uses up, the player reads how much he has left.
void useTool(TRequest& request, const TPlace& place, const std::function<void(TObject&)>& use)
{
    const TObjectPointer object = reachObject(request, place);
    const TObjectType& type = *object->type;
    use(*object);
    if (place.isAnywhere()) {
        const int count = countByType(request.player.carried())[type.id];
        const QString left =
            type.isCumulative ? QString(" (%1 left)").arg(velmo::shared::formatNumberWithSeparators(count)) : QString();
        request.player.tell(ETextMode::HotkeyUsage, QString("You use your %1%2.").arg(type.name, left));
    }
}

/// Who clicks a person names what that person stands on. Null for something to be used, and where nobody stands.
const TCreature* personMeantBy(TWorld& world, const TPlace& place)
{
    const TObjectType* const named = world.scenery.findType(place.typeId);
    const bool isUsable = named && (named->thing->has("usable") || named->thing->has("forceuse"));
    return place.isOnMap() && !isUsable ? world.fields[place.position].person() : nullptr;
}

/// Why nothing happens, with what he may have meant.
QString refusalToUse(const TPlayer& player, const TObject& object)
{
    // Who clicks beside a walking monster names bare ground, or the edge that other ground has there.
    const ELayer layer = object.type->layer;
    const bool isBareGround =
        layer == ELayer::Ground || (layer == ELayer::Edge && object.type->thing->has("ignore_look"));
    if (isBareGround && object.field != player.position)
        return {};
    const QString refusal = "You can't use that.";
    const bool isCarried = object.outermost().wearer == &player;
    if (object.type->isTakeable && !isCarried)
        return refusal + " Drag it into your bag.";
    if (object.container && object.type->slot != ESlot::None)
        return refusal + " Drag it onto its slot under the little map.";
    // Who clicks himself names the ground beneath him.
    return object.field == player.position
               ? refusal + " Hold Ctrl while you right-click yourself: the menu changes your outfit."
               : refusal;
}

void use(TRequest& request)
{
    const TPlace place = TPlace::read(request.in);
    if (const TCreature* const person = personMeantBy(request.world, place))
        return request.world.receive(request.player, TByteWriter().u8(EFromClient::Greet).u32(person->id));
    useTool(request, place, [&](TObject& object) {
        refuseUnless(isDealtWith(request.world.uses, request, object), refusalToUse(request.player, object));
    });
}

void useOnField(TRequest& request, TObject& object, const TPosition& field)
{
    const TPosition from = request.player.position;
    // A tool on the ground would be left behind.
    refuseUnless(field.isNear(from, object.outermost().wearer ? 8 : 1), "That is too far away.");
    refuseUnless(isDealtWith(request.world.usesOn, request, object, field), "Nothing happens.");
}

void useWith(TRequest& request)
{
    useTool(request, TPlace::read(request.in), [&](TObject& object) {
        const TPlace target = TPlace::read(request.in);
        refuseUnless(target.isOnMap(), "Nothing happens.");
        useOnField(request, object, target.position);
    });
}

void useOnCreature(TRequest& request)
{
    useTool(request, TPlace::read(request.in), [&](TObject& object) {
        const TCreature* const creature = request.world.creature(request.in.u32());
        refuseUnless(creature != nullptr, "Nobody is there.");
        useOnField(request, object, TPosition(creature->position));
    });
}

/// The brightest of what is worn, or the light of a spell.
void keepLight(TWorld& world, TPlayer& player)
{
    TLight light = world.now() < player.magicLightEnd ? player.magicLight : TLight();
    for (const auto& [slot, object] : player.equipment) {
        const QString value = object->type->thing->value("light");
        if (const int intensity = value.section(',', 0, 0).toInt(); intensity > light.intensity)
            light = {intensity, value.section(',', 1).toInt()};
    }
    if (std::exchange(player.light, light) != light)
        world.show(player.position,
                   message(EToClient::CreatureLight).u32(player.id).u8(light.intensity).u8(light.colour));
}

}

bool climbOut(TWorld& world, TPlayer& player, const TPosition& field)
{
    // Nothing shows from below where exactly the hole is, so a field beside it will do.
    for (const QPoint step :
         {QPoint(), Steps[0], Steps[1], Steps[2], Steps[3], Steps[4], Steps[5], Steps[6], Steps[7]}) {
        if (const TPosition above = field.above() + step; world.fields[above].find("hole in the ground")) {
            teleport(world, player, above);
            return true;
        }
    }
    return false;
}

void eat(TWorld& world, TPlayer& player, TObject& food)
{
    constexpr int SecondsOfMeal = 120, SecondsWhenFull = 1500;
    refuseUnless(player.foodSeconds + SecondsOfMeal <= SecondsWhenFull, "You can't eat another bite.");
    player.foodSeconds += SecondsOfMeal;
    useUp(world, player, food);
    say(world, player, ETextMode::Sound, "Nom nom.");
}

void beginUseDelay(TWorld& world, TPlayer& player)
{
    constexpr int Delay = 1000;
    refuseUnless(world.now() >= player.nextUseTime, "Not so fast.");
    player.nextUseTime = world.now() + Delay;
    player.send(message(EToClient::MultiUseDelay).u32(Delay));
}

void addUsing(TWorld& world)
{
    world.on(EFromClient::UseObject, use);
    world.on(EFromClient::UseTwoObjects, useWith);
    world.on(EFromClient::UseOnCreature, useOnCreature);
    world.on(EFromClient::EditText, write);
    world.uses.insert(world.uses.end(), {flip, climb, eatFood, remember, read});
    world.usesOn.insert(world.usesOn.end(), {useRope, fish, dig, drink});
    world.reports.push_back(keepLight);
}

}
