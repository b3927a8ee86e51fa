#include "world/world.h"

#include "world/subjects/subjects.h"
#include "world/view.h"

namespace localworld {

namespace {

constexpr int MinutesOfDay = 24 * 60;
constexpr int MillisecondsOfMinute = 2500;

/// The instructions of a message with effects.
enum EEffectInstruction : quint8 { End = 0, Effect = 3, MissileFromHere = 4 };

/// Clients join their channels as soon as the login has succeeded, and attack or track quests while they learn that
/// they are dead.
constexpr EFromClient MessagesAtTheDoor[] = {
    EFromClient::EnterWorld,      EFromClient::QuitGame, EFromClient::JoinChannel, EFromClient::SubscribeToUpdates,
    EFromClient::TrackQuestflags, EFromClient::Attack,   EFromClient::Follow};

/// The answer, with another way to tell what it refuses.
template <typename TTell>
TWorld::TAnswer refusing(const TWorld::TAnswer& answer, const TTell& tell)
{
    return [=](TRequest& request) {
        try {
            answer(request);
        } catch (const TRefusal& refusal) {
            tell(request.player, refusal.text);
        }
    };
}

}

TWorld::TWorld(unsigned seed, std::shared_ptr<TAccounts> accounts, qint64 startDate)
    : startDate(startDate), accounts(std::move(accounts)), random(seed)
{
    setTimeOfDay(9);
    addSubjects(*this);
    every(Beat, [this] { sendReports(); });
}

void TWorld::on(EFromClient type, int boxOfRefusals, const TAnswer& answer)
{
    answers[type] = refusing(answer, [=](TPlayer& player, const QString& text) {
        player.send(message(EToClient::MessageDialog).u8(boxOfRefusals).text(text));
    });
}

void TWorld::on(EFromClient type, const char* titleOfRefusals, const TAnswer& answer)
{
    answers[type] =
        refusing(answer, [=](TPlayer& player, const QString& text) { player.tellInDialog(titleOfRefusals, text); });
}

void TWorld::receive(TPlayer& player, const QByteArray& message, const TObjectPointer& receiver)
{
    if (player.recorder)
        player.recorder(TSessionRecording::Received, message);
    TRequest request{*this, player, message, TByteReader(message), receiver};
    const auto type = EFromClient(request.in.u8());
    const auto answer = answers.find(type);
    if (answer == answers.end() || !(player.isInWorld || std::ranges::count(MessagesAtTheDoor, type)))
        return;
    try {
        answer->second(request);
    } catch (const TRefusal& refusal) {
        if (!refusal.text.isEmpty())
            player.tell(ETextMode::Refusal, refusal.text);
    }
    sendReports();
}

void TWorld::sendReports()
{
    for (TPlayer* player : players()) {
        for (const TPlayerHook& report : reports)
            report(*this, *player);
    }
}

void TWorld::advance(qint64 milliseconds)
{
    const qint64 end = time + milliseconds;
    while (!events.empty() && events.begin()->first <= end) {
        const auto event = events.extract(events.begin());
        time = event.key();
        event.mapped()();
    }
    time = end;
}

void TWorld::every(qint64 milliseconds, const std::function<void()>& event)
{
    after(milliseconds, [=, this] {
        every(milliseconds, event);
        event();
    });
}

void TWorld::setTimeOfDay(int hour, int minute)
{
    midnight = time - (hour * 60 + minute) * MillisecondsOfMinute;
}

int TWorld::minuteOfDay() const
{
    return int((time - midnight) / MillisecondsOfMinute % MinutesOfDay);
}

TPlayer& TWorld::addCharacter(const QString& name)
{
    TPlayer& player = allCharacters.emplace_back();
    player.kind = ECreatureKind::Player;
    player.name = name;
    player.id = quint32(allCharacters.size());
    player.account = &accounts->ofCharacter(name);
    return player;
}

TCreature& TWorld::addCreature()
{
    return otherCreatures.emplace_back();
}

TPlayer* TWorld::character(const QString& name)
{
    const auto found = std::ranges::find_if(
        allCharacters, [&](const TPlayer& player) { return player.name.compare(name, Qt::CaseInsensitive) == 0; });
    return found == allCharacters.end() ? nullptr : &*found;
}

std::vector<TPlayer*> TWorld::players()
{
    std::vector<TPlayer*> result;
    for (TPlayer& player : allCharacters) {
        if (player.isInWorld)
            result.push_back(&player);
    }
    return result;
}

std::vector<TCreature*> TWorld::creatures()
{
    std::vector<TCreature*> result;
    for (const auto& [id, creature] : present)
        result.push_back(creature);
    return result;
}

TCreature* TWorld::creature(quint32 id)
{
    const auto found = present.find(id);
    return found == present.end() ? nullptr : found->second;
}

TCreature* TWorld::creature(const QString& name)
{
    const auto found = std::ranges::find_if(present, [&](const auto& entry) { return entry.second->name == name; });
    return found == present.end() ? nullptr : found->second;
}

TPlayer* TWorld::player(quint32 id)
{
    TCreature* const found = creature(id);
    return found ? found->asPlayer() : nullptr;
}

std::vector<TPlayer*> TWorld::spectators(const TPosition& field)
{
    std::vector<TPlayer*> result = players();
    std::erase_if(result, [&](TPlayer* player) { return !TView(*this, *player).sees(field); });
    return result;
}

void TWorld::place(TCreature& creature, const TPosition& field)
{
    const std::vector<TPlayer*> others = players();
    creature.isInWorld = true;
    creature.position = field;
    present[creature.id] = &creature;
    fields[field].creatures.push_back(&creature);
    for (TPlayer* player : others)
        TView(*this, *player).showAdded(creature);
}

void TWorld::lift(TCreature& creature)
{
    TField& field = fields[creature.position];
    const int stackPosition = field.stackPosition(creature);
    std::erase(field.creatures, &creature);
    for (TPlayer* player : players())
        TView(*this, *player).showRemoved(creature.position, stackPosition);
    present.erase(creature.id);
    creature.isInWorld = false;
    creature.path.clear();
    creature.target = creature.followed = nullptr;
}

void TWorld::move(TCreature& creature, TPosition to)
{
    const TPosition from = creature.position;
    if (to == from)
        return;
    const int stackPosition = fields[from].stackPosition(creature);
    std::erase(fields[from].creatures, &creature);
    fields[to].creatures.push_back(&creature);
    creature.position = to;
    if (!(to - from).isNull())
        creature.facing = facingAlong(to - from);
    for (TPlayer* player : players())
        TView(*this, *player).showMoved(creature, from, stackPosition);
    if (TPlayer* const player = creature.asPlayer())
        return visit(*player);
    for (const auto& hook : moved)
        hook(creature);
}

void TWorld::visit(TPlayer& player)
{
    for (const TPlayerHook& hook : visited)
        hook(*this, player);
}

void TWorld::turn(TCreature& creature, EFacing facing)
{
    if (std::exchange(creature.facing, facing) == facing)
        return;
    for (TPlayer* player : players())
        TView(*this, *player).showTurned(creature);
}

void TWorld::lay(const TObjectPointer& object, const TPosition& field)
{
    object->field = field;
    fields[field].insert(object);
    for (TPlayer* player : players())
        TView(*this, *player).showAdded(*object);
}

TObjectPointer TWorld::take(TObject& taken, int pieces)
{
    const TObjectPointer object = taken.shared_from_this();
    if (pieces < object->pieces()) {
        change(*object, *object->type, object->amount - pieces);
        return TObject::make(*object->type, pieces);
    }
    if (TObject* const container = std::exchange(object->container, nullptr))
        std::erase(container->content, object);
    if (TPlayer* const wearer = std::exchange(object->wearer, nullptr))
        std::erase_if(wearer->equipment, [&](const auto& entry) { return entry.second == object; });
    if (const auto field = std::exchange(object->field, std::nullopt)) {
        const int stackPosition = fields[*field].stackPosition(*object);
        std::erase(fields[*field].objects, object);
        for (TPlayer* player : players())
            TView(*this, *player).showRemoved(*field, stackPosition);
    }
    return object;
}

void TWorld::change(TObject& object, const TObjectType& type, int amount)
{
    object.type = &type;
    object.amount = amount;
    if (!object.field)
        return;
    for (TPlayer* player : players())
        TView(*this, *player).showChanged(object);
}

void TWorld::show(const TPosition& field, const QByteArray& message)
{
    for (TPlayer* player : spectators(field))
        player->send(message);
}

void TWorld::showHealth(const TCreature& creature)
{
    show(creature.position, message(EToClient::CreatureHealth).u32(creature.id).u8(creature.healthPercent()));
}

void TWorld::showLook(const TCreature& creature)
{
    show(creature.position, message(EToClient::CreatureOutfit).u32(creature.id).raw(creature.lookRecord()));
}

void TWorld::showEffect(const TPosition& field, const QString& effect)
{
    const int id = scenery.things.find("effect", effect).id;
    show(field, message(EToClient::GraphicalEffects).position(field).u8(Effect).u8(id).u8(End));
}

void TWorld::showMissile(const TPosition& from, const TPosition& to, const QString& missile)
{
    const int id = scenery.things.find("missile", missile).id;
    const QPoint way = to - from;
    if (way.isNull())
        return;
    auto out = message(EToClient::GraphicalEffects).position(from).u8(MissileFromHere);
    show(to, out.u8(id).u8(way.x()).u8(way.y()).u8(End));
}

}
