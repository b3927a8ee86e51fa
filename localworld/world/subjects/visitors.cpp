#include "world/subjects/bestiary.h"
#include "world/subjects/inhabitants.h"

namespace localworld {

namespace {

/// The kinds of a map message, as the protocol counts.
enum class EMapNews : quint8 { Raid = 2, Omen = 4 };
enum class ERaidState : quint8 { Begins, Ends };

constexpr qint64 Minute = 60 * 1000;
constexpr qint64 Day = 60 * Minute;

struct TRaid {
    TPosition place;
    std::vector<TCreature*> creatures;
};

/// Bosses and raids, at the times of the table. Only a lively world has them.
class TVisitors {
public:
    explicit TVisitors(TWorld& world) : world(world)
    {
        schedule("boss", &TVisitors::letBossCome);
        schedule("omen", &TVisitors::warn);
        schedule("raid", &TVisitors::beginRaid);
        world.entered.push_back([this](TWorld&, TPlayer& player) { greet(player); });
        world.killed.push_back([this](const TKill& kill) { noteDeath(kill.victim); });
    }

private:
    using TVisit = void (TVisitors::*)(const TThing& line);

    void schedule(const QString& kind, TVisit visit)
    {
        for (const TThing& line : world.scenery.rules.all(kind)) {
            for (const QString& minute : listed(line, "minutes"))
                repeat(qint64(minute.toDouble() * Minute), line, visit);
        }
    }

    void repeat(qint64 delay, const TThing& line, TVisit visit)
    {
        world.after(delay, [=, this, &line] {
            if (world.isLively)
                (this->*visit)(line);
            repeat(Day, line, visit);
        });
    }

    TPosition placeOf(const TThing& line) const
    {
        const QStringList numbers = line.value("place").split(',');
        const QPoint corner = world.scenery.map.area().topLeft();
        return {corner.x() + numbers[0].toInt(), corner.y() + numbers[1].toInt(), numbers[2].toInt()};
    }

    TCreature& bring(const QString& race, const TPosition& place)
    {
        TCreature& creature = spawn(world, race, place);
        creature.isVisitor = true;
        world.showEffect(creature.position, "Summoning");
        return creature;
    }

    void letBossCome(const TThing& line)
    {
        if (!world.creature(line.name))
            bring(line.name, placeOf(line));
    }

    void tellAll(const QByteArray& news, const QString& text = {})
    {
        for (TPlayer* const player : world.players()) {
            player->send(news);
            if (!text.isEmpty())
                player->tell(ETextMode::Warning, text);
        }
    }

    static QByteArray omenNews(int district, int level)
    {
        return message(EToClient::CyclopediaMapData).u8(EMapNews::Omen).u16(quint16(district)).u8(quint8(level));
    }

    static QByteArray raidNews(const TRaid& raid, ERaidState state)
    {
        return message(EToClient::CyclopediaMapData).u8(EMapNews::Raid).position(raid.place).u8(state);
    }

    void warn(const TThing& line)
    {
        const int district = line.value("district").toInt();
        omens[district] = line.value("level").toInt();
        tellAll(omenNews(district, omens[district]), line.content);
    }

    void beginRaid(const TThing& line)
    {
        for (const auto& [district, level] : std::exchange(omens, {}))
            tellAll(omenNews(district, 0));

        TRaid& raid = raids[line.id];
        raid.place = placeOf(line);
        for (const QString& group : listed(line, "brings")) {
            for (int count = group.section(' ', 0, 0).toInt(); count > 0; --count) {
                TCreature& creature = bring(group.section(' ', 1), raid.place);
                creature.isPeaceful = line.has("peaceful");
                raid.creatures.push_back(&creature);
            }
        }
        tellAll(raidNews(raid, ERaidState::Begins), line.content);
        world.after(line.value("lasts").toInt() * Minute, [this, id = line.id] { endRaid(id); });
    }

    void endRaid(int id)
    {
        const auto raid = raids.find(id);
        if (raid == raids.end())
            return;
        for (TCreature* const creature : raid->second.creatures)
            world.lift(*creature);
        tellAll(raidNews(raid->second, ERaidState::Ends), "The raid is over. Whoever was left of it has gone.");
        raids.erase(raid);
    }

    void noteDeath(TCreature& victim)
    {
        for (auto& [id, raid] : raids) {
            if (std::erase(raid.creatures, &victim) > 0 && raid.creatures.empty())
                return endRaid(id);
        }
    }

    void greet(TPlayer& player)
    {
        for (const auto& [district, level] : omens)
            player.send(omenNews(district, level));
        for (const auto& [id, raid] : raids)
            player.send(raidNews(raid, ERaidState::Begins));
    }

    TWorld& world;
    /// The levels of the warnings, by district.
    std::map<int, int> omens;
    /// By the numbers of the table.
    std::map<int, TRaid> raids;
};

}

void addVisitors(TWorld& world)
{
    world.add<TVisitors>();
}

}
