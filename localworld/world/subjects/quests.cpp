#include "world/subjects/quests.h"

#include "world/subjects/belongings.h"
#include "world/subjects/condition.h"
#include "world/subjects/inhabitants.h"
#include "world/subjects/newcomers.h"
#include "world/subjects/questbook.h"
#include "world/subjects/vocations.h"
#include "world/subjects/walking.h"
#include "world/view.h"

namespace localworld {

namespace {

constexpr int MostTracked = 25;
/// Nobody speaks of a quest for more than so many times the player's level.
constexpr int Daring = 3;

/// How far a player is with a quest. Only a begun one stands in his log.
struct TProgress {
    bool isBegun = false;
    size_t finishedSteps = 0;
    /// Of the present step.
    int count = 0;
    std::set<quint32> countedCreatures = {};
};

struct TQuestNotes {
    explicit TQuestNotes(const TPlayer& player)
    {
        for (const TQuest& quest : allQuests()) {
            TProgress& progress = quests[quest.id];
            if (quest.finishedBy.contains(player.name))
                progress = {true, quest.steps.size()};
            if (!quest.begunBy.contains(player.name))
                continue;
            progress.isBegun = true;
            tracked.insert(quest.steps.front().id);
        }
    }

    std::map<int, TProgress> quests;
    /// Steps.
    std::set<int> tracked;
    /// The quest of the last instruction.
    int latest = 0;
    /// The client's next wish is what it remembers of earlier games.
    bool isReturning = true;
};

TQuestNotes& notesOf(TPlayer& player)
{
    return player.record<TQuestNotes>();
}

/// Null when there is nothing to do any more, or not yet.
const TQuestStep* presentStep(TPlayer& player, const TQuest& quest)
{
    const TProgress& progress = notesOf(player).quests[quest.id];
    const bool isTooEarly = !progress.isBegun && quest.level > Daring * player.level;
    if (isTooEarly || hasFinishedQuest(player, quest.id) ||
        (quest.predecessor != 0 && !hasFinishedQuest(player, quest.predecessor)))
        return nullptr;
    return &quest.steps[progress.finishedSteps];
}

/// Null when there is nothing to do now.
const TQuest* easiestOpenQuest(TPlayer& player)
{
    const auto open =
        std::ranges::find_if(allQuests(), [&](const TQuest& quest) { return presentStep(player, quest); });
    return open == allQuests().end() ? nullptr : &*open;
}

QString instructionOf(TPlayer& player, const TQuest& quest, const TQuestStep& step)
{
    return QString(step.instruction).replace("%1", QString::number(notesOf(player).quests[quest.id].count));
}

/// Also as a text, for who has closed the tracker.
void instruct(TPlayer& player, const TQuest& quest, const TQuestStep& step)
{
    notesOf(player).latest = quest.id;
    player.tell(ETextMode::Status, instructionOf(player, quest, step));
}

/// What the person first asked the player about. Of several answers that the quest may want later, none is a subject.
QString subjectOf(const TQuest& quest, const QString& person)
{
    const auto first = std::ranges::find(quest.steps, person, [](const TQuestStep& step) { return step.goal.person; });
    return first->goal.answers.begin()->first;
}

std::map<QString, TPlayer::TErrand> errandsOf(TPlayer& player)
{
    std::map<QString, TPlayer::TErrand> errands;
    for (const TQuest& quest : allQuests()) {
        const TQuestStep* const step = presentStep(player, quest);
        const bool isBegun = notesOf(player).quests[quest.id].isBegun;
        if (step && !step->goal.person.isEmpty())
            errands[step->goal.person] = {isBegun ? ESpeechMark::WaitsForPlayer : ESpeechMark::HasQuest,
                                          subjectOf(quest, step->goal.person)};
    }
    if (mayChooseVocation(player))
        errands[VocationTeacher] = {ESpeechMark::HasQuest, "vocation"};
    return errands;
}

/// Each player has his own signs over the heads of who has something for him to do.
void markPersons(TWorld& world, TPlayer& player)
{
    const auto errands = errandsOf(player);
    if (errands == player.errands)
        return;
    const auto before = std::exchange(player.errands, errands);
    for (const TCreature* person : world.creatures()) {
        if (before.contains(person->name) || errands.contains(person->name))
            TView(world, player).showMarks(*person);
    }
}

class TQuests {
public:
    explicit TQuests(TWorld& world) : world(world)
    {
        world.on(EFromClient::GetQuestLog, [](TRequest& request) { showLog(request.player); });
        world.on(EFromClient::GetQuestLine, [](TRequest& request) { showQuest(request); });
        world.on(EFromClient::TrackQuestflags, [](TRequest& request) { track(request); });
        world.entered.push_back([](TWorld&, TPlayer& player) { showTracked(player); });
        world.loggedOut.push_back([](TWorld&, TPlayer& player) { notesOf(player).isReturning = true; });
        world.reports.push_back(markPersons);
        world.topics.push_back([this](TPlayer& player, const TCreature& person, const QString& word) {
            return answer(player, person, word);
        });
        world.killed.push_back([this](const TKill& kill) { noteKill(kill); });
        world.visited.push_back([this](TWorld&, TPlayer& player) { lookAround(player); });
        world.moved.push_back([this](const TCreature& creature) {
            for (TPlayer* player : this->world.players())
                lookAt(*player, creature);
        });
        world.uses.insert(world.uses.begin(), [this](TRequest& request, TObject& object) {
            // What he carries, such as a light, he uses where he stands.
            return use(request.player, object, object.field.value_or(request.player.position));
        });
        world.usesOn.insert(world.usesOn.begin(), [this](TRequest& request, TObject& object, const TPosition& field) {
            return use(request.player, object, field);
        });
    }

private:
    // The log.

    static void showLog(TPlayer& player)
    {
        std::vector<const TQuest*> begun;
        for (const TQuest& quest : allQuests()) {
            if (notesOf(player).quests[quest.id].isBegun)
                begun.push_back(&quest);
        }
        auto out = message(EToClient::QuestLog).u16(begun.size());
        for (const TQuest* quest : begun)
            out.u16(quest->id).text(quest->name).u8(!presentStep(player, *quest));
        player.send(out);
    }

    static void showQuest(TRequest& request)
    {
        const auto quest = std::ranges::find(allQuests(), int(request.in.u16()), &TQuest::id);
        refuseUnless(quest != allQuests().end() && notesOf(request.player).quests[quest->id].isBegun);
        const size_t known = std::min(quest->steps.size(), notesOf(request.player).quests[quest->id].finishedSteps + 1);
        auto out = message(EToClient::QuestLine).u16(quest->id).u8(known);
        for (size_t i = 0; i < known; ++i)
            out.u16(quest->steps[i].id).text(quest->steps[i].name).text(quest->steps[i].description);
        request.player.send(out);
    }

    // The tracker.

    static void showTracked(TPlayer& player)
    {
        const std::set<int>& tracked = notesOf(player).tracked;
        auto out = message(EToClient::TrackQuestflags).u8(true).u8(MostTracked - tracked.size()).u8(tracked.size());
        for (const TQuest& quest : allQuests()) {
            for (const TQuestStep& step : quest.steps) {
                if (tracked.contains(step.id))
                    out.u16(step.id).text(quest.name).text(step.name).text(instructionOf(player, quest, step));
            }
        }
        player.send(out);
    }

    /// Who comes back after a while may ask for a step that he has yet to reach, or has done: he gets the present one.
    static void track(TRequest& request)
    {
        TPlayer& player = request.player;
        std::set<int>& tracked = notesOf(player).tracked;
        if (!std::exchange(notesOf(player).isReturning, false))
            tracked.clear();
        for (int count = request.in.u8(); count > 0; --count) {
            const int id = request.in.u16();
            for (const TQuest& quest : allQuests()) {
                const TQuestStep* const step = presentStep(player, quest);
                const bool isMeant = std::ranges::find(quest.steps, id, &TQuestStep::id) != quest.steps.end();
                if (isMeant && step && notesOf(player).quests[quest.id].isBegun && tracked.size() < MostTracked)
                    tracked.insert(step->id);
            }
        }
        if (player.isInWorld)
            showTracked(player);
    }

    // The quests themselves.

    QString answer(TPlayer& player, const TCreature& person, const QString& word)
    {
        if (word == "work")
            return rumourFor(player, person);
        for (const TQuest& quest : allQuests()) {
            const TQuestStep* const step = presentStep(player, quest);
            if (!step || step->goal.person != person.name || !step->goal.answers.contains(word) ||
                !takePrice(player, step->goal.price))
                continue;
            const bool isTooWeak = step == &quest.steps.front() && player.level < quest.level;
            const QString text = step->goal.answers.at(word);
            finish(player, quest, *step);
            return isTooWeak ? text + QString(" You look a little thin for this, %1. Level %2 would do.")
                                          .arg("%1", QString::number(quest.level))
                             : text;
        }
        return reminderFor(player, person, word);
    }

    /// For who asks again about something that he has yet to do.
    static QString reminderFor(TPlayer& player, const TCreature& person, const QString& word)
    {
        for (const TQuest& quest : allQuests()) {
            const TQuestStep* const present = presentStep(player, quest);
            if (!present || !notesOf(player).quests[quest.id].isBegun)
                continue;
            const bool isMeant = std::any_of(quest.steps.data(), present + 1, [&](const TQuestStep& step) {
                return step.goal.person == person.name && step.goal.answers.contains(word);
            });
            if (!isMeant)
                continue;
            if (present->goal.person != person.name || present->goal.answers.contains(word))
                return "We aren't done yet. " + instructionOf(player, quest, *present);
            QStringList answers;
            for (const auto& [answer, reply] : present->goal.answers)
                answers += '{' + answer + '}';
            return QString("So which is it, %1?").arg(answers.join(" or "));
        }
        return {};
    }

    static QString rumourFor(TPlayer& player, const TCreature& person)
    {
        if (const auto errand = player.errands.find(person.name); errand != player.errands.end())
            return QString("Ask me about {%1}.").arg(errand->second.word);
        const TQuest* const open = easiestOpenQuest(player);
        if (open && open->steps.front().goal.person == person.name)
            return "We aren't done yet. " + instructionOf(player, *open, *presentStep(player, *open));
        if (open)
            return open->rumour;
        const auto isFinished = [&](const TQuest& quest) { return hasFinishedQuest(player, quest.id); };
        return std::ranges::all_of(allQuests(), isFinished) ? "Nothing to do? Then you have made it."
                                                            : "Nothing yet. Ask again when you have grown.";
    }

    /// False when he hasn't got it.
    bool takePrice(TPlayer& player, const QString& price)
    {
        const std::vector<TPortion> portions = world.scenery.portions(price);
        const std::map<int, int> carried = countByType(player.carried());
        if (std::ranges::any_of(portions, [&](const TPortion& portion) {
                const auto found = carried.find(portion.type->id);
                return found == carried.end() || found->second < portion.amount;
            }))
            return false;
        for (const TPortion& portion : portions)
            takePieces(world, player.carried(), *portion.type, portion.amount);
        return true;
    }

    /// Counts for each quest whose present step is met.
    void count(TPlayer& player, const std::function<bool(const TQuestGoal&, TProgress&)>& isMet)
    {
        for (const TQuest& quest : allQuests()) {
            const TQuestStep* const step = presentStep(player, quest);
            TProgress& progress = notesOf(player).quests[quest.id];
            if (!step || !progress.isBegun || !isMet(step->goal, progress))
                continue;
            if (++progress.count >= step->goal.count) {
                finish(player, quest, *step);
                continue;
            }
            instruct(player, quest, *step);
            if (notesOf(player).tracked.contains(step->id))
                player.send(message(EToClient::TrackQuestflags)
                                .u8(false)
                                .u16(step->id)
                                .text(step->name)
                                .text(instructionOf(player, quest, *step)));
        }
    }

    void noteKill(const TKill& kill)
    {
        const TPosition& place = kill.victim.position;
        const TMapDistrict* const district = world.scenery.map.districtAt({place.x, place.y, place.z});
        if (!kill.killer || !kill.victim.rule || !district)
            return;
        count(*kill.killer, [&](const TQuestGoal& goal, TProgress&) {
            const bool isWanted = goal.killed.contains(kill.victim.rule->name);
            const bool isInPlace = goal.district == district->name;
            if (isWanted && !isInPlace)
                kill.killer->tell(ETextMode::Event,
                                  QString("That one doesn't count. The right ones live here: %1.").arg(goal.district));
            return isWanted && isInPlace;
        });
    }

    void lookAround(TPlayer& player)
    {
        count(player, [&](const TQuestGoal& goal, TProgress&) {
            return goal.tool.isEmpty() && goal.place && player.position.isNear(*goal.place, 1);
        });
        for (const TCreature* creature : world.creatures())
            lookAt(player, *creature);
    }

    void lookAt(TPlayer& player, const TCreature& creature)
    {
        if (creature.position.isNear(player.position))
            count(player, [&](const TQuestGoal& goal, TProgress& progress) {
                return goal.visited.contains(creature.name) && progress.countedCreatures.insert(creature.id).second;
            });
    }

    /// True when nothing else comes of it.
    bool use(TPlayer& player, TObject& object, const TPosition& field)
    {
        bool costsSomething = false;
        count(player, [&](const TQuestGoal& goal, TProgress&) {
            if (goal.tool.isEmpty() || !object.type->name.endsWith(goal.tool) ||
                !field.isNear(*goal.place, goal.radius))
                return false;
            // The tool itself may be the price, lit or not.
            const bool isSpent = goal.price == goal.tool;
            if (isSpent)
                world.take(object, 1);
            const bool isPaid = isSpent || takePrice(player, goal.price);
            costsSomething |= isPaid && !goal.price.isEmpty();
            return isPaid;
        });
        return costsSomething;
    }

    void finish(TPlayer& player, const TQuest& quest, const TQuestStep& step)
    {
        TQuestNotes& notes = notesOf(player);
        notes.quests[quest.id] = {true, notes.quests[quest.id].finishedSteps + 1};
        notes.tracked.erase(step.id);
        if (!step.goal.text.isEmpty())
            player.tell(ETextMode::Event, step.goal.text);
        give(world, player, world.scenery.portions(step.reward));
        if (step.experience > 0)
            earnExperience(world, player, step.experience);
        if (step.explainsControls)
            explainControls(world, player);

        if (const TQuestStep* const next = presentStep(player, quest)) {
            if (notes.tracked.size() < MostTracked)
                notes.tracked.insert(next->id);
            bringCreatures(*next);
            instruct(player, quest, *next);
        } else {
            player.tell(ETextMode::Event, QString("You have finished a quest: %1.").arg(quest.name));
            beginNext(player);
        }
        showTracked(player);
        // What the next step wants may stand beside him already.
        lookAround(player);
    }

    /// Who is too weak for the next quest only hears of it when he asks for work.
    static void beginNext(TPlayer& player)
    {
        const TQuest* const next = easiestOpenQuest(player);
        if (!next || next->level > player.level || notesOf(player).quests[next->id].isBegun)
            return;
        notesOf(player).quests[next->id].isBegun = true;
        notesOf(player).tracked.insert(next->steps.front().id);
        instruct(player, *next, next->steps.front());
    }

    void bringCreatures(const TQuestStep& step)
    {
        for (const auto& [race, home] : step.creatures) {
            if (std::ranges::none_of(brought, [&](const TCreature* creature) { return creature->home == home; }))
                brought.push_back(&spawn(world, race, home));
        }
    }

    TWorld& world;
    std::vector<const TCreature*> brought;
};

}

bool hasFinishedQuest(TPlayer& player, int quest)
{
    const auto found = std::ranges::find(allQuests(), quest, &TQuest::id);
    return found != allQuests().end() && notesOf(player).quests[quest].finishedSteps == found->steps.size();
}

void finishAllQuests(TPlayer& player)
{
    notesOf(player).tracked.clear();
    for (const TQuest& quest : allQuests())
        notesOf(player).quests[quest.id] = {true, quest.steps.size()};
}

const TQuestStep* currentStep(TPlayer& player)
{
    const TQuestStep* first = nullptr;
    for (const TQuest& quest : allQuests()) {
        const TQuestStep* const step = presentStep(player, quest);
        if (!step || !notesOf(player).quests[quest.id].isBegun)
            continue;
        if (quest.id == notesOf(player).latest)
            return step;
        first = first ? first : step;
    }
    return first;
}

const TCreature* nearestUncounted(TWorld& world, TPlayer& player)
{
    const TQuestStep* const step = currentStep(player);
    if (!step || step->goal.visited.isEmpty())
        return nullptr;
    std::vector<TCreature*> uncounted = world.creatures();
    std::erase_if(uncounted, [&](const TCreature* creature) {
        const auto hasCounted = [&](const auto& quest) { return quest.second.countedCreatures.contains(creature->id); };
        return creature->position.z != player.position.z || !step->goal.visited.contains(creature->name) ||
               std::ranges::any_of(notesOf(player).quests, hasCounted);
    });
    const auto distance = [&](const TCreature* other) { return (other->position - player.position).manhattanLength(); };
    const auto nearest = std::ranges::min_element(uncounted, {}, distance);
    return nearest == uncounted.end() ? nullptr : *nearest;
}

void addQuests(TWorld& world)
{
    world.add<TQuests>();
}

}
