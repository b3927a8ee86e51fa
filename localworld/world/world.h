#pragma once

#include "world/fields.h"
#include "world/player.h"

#include <functional>
#include <random>

namespace localworld {

class TWorld;
struct TElement;

/// Thrown where a player can't have his way. He reads the text, if there is one.
struct TRefusal {
    QString text;
};

inline void refuseUnless(bool isPossible, const QString& text = "That is not possible.")
{
    if (!isPossible)
        throw TRefusal{text};
}

/// A message of a client while it is being answered.
struct TRequest {
    TWorld& world;
    TPlayer& player;
    const QByteArray message;
    /// Stands behind the type.
    TByteReader in;
    /// The container of the window that something is dropped into, also when the player has to walk there first.
    TObjectPointer receiver = nullptr;
};

/// Damage that somebody does, or poison and burns without an attacker.
struct TBlow {
    TCreature& victim;
    TCreature* attacker;
    int damage;
    const TElement& element;
};

/// The end of a creature that is neither a player nor a summon. The loot lies in its corpse already.
struct TKill {
    TCreature& victim;
    /// Null when nobody has done it.
    TPlayer* killer;
    const TObjects& loot;
};

/// Words of a player that have reached somebody: nearby, in private or in a channel.
struct THeard {
    TPlayer& speaker;
    TCreature& listener;
    QString text;
    ETextMode mode = ETextMode::Say;
    int channel = 0;
};

double product(const auto& factors, const auto&... arguments)
{
    double result = 1;
    for (const auto& factor : factors)
        result *= factor(arguments...);
    return result;
}

/// Whether one of the hooks has taken the arguments.
bool isDealtWith(const auto& hooks, auto&&... arguments)
{
    return std::ranges::any_of(hooks, [&](const auto& hook) { return hook(arguments...); });
}

/// The living world, without a network: messages go in through `receive` and come out in the players' outboxes. Time
/// passes only by `advance`, and chance comes from the seed: the same calls give the same messages, but for the end of
/// premium and the order of some lists.
///
/// The world itself only keeps creatures and objects, and shows their changes to all who see them. The rules are in
/// subjects/, which hook themselves in here.
class TWorld {
public:
    /// Steps last whole beats, in milliseconds.
    static constexpr int Beat = 50;

    explicit TWorld(unsigned seed = 1, std::shared_ptr<TAccounts> accounts = std::make_shared<TAccounts>(),
                    qint64 startDate = 0);
    TWorld(const TWorld&) = delete;

    const TScenery& scenery = TScenery::instance();
    TFields fields{scenery};

    // What tests may set at any time.

    /// Refuses every so-manyth step of a player, but for those of an errand; 0 for none.
    int refusedStep = 0;
    /// Nobody strolls about, and monsters don't attack. Summons still serve their masters.
    bool isStill = false;
    /// Much happens by itself: people call out, bosses and raids come, newcomers are helped. Most tests do without.
    bool isLively = false;
    /// Players can't attack each other. A client learns it at its login, and then offers the search options.
    bool hasOptionalPvp = false;
    /// The tournament takes place here. A client learns it at its login, too.
    bool hostsTournament = false;
    /// Where clients find the pictures of the store.
    QString storePicturesUrl = "http://127.0.0.1/";
    void setTimeOfDay(int hour, int minute = 0);

    // Hooks.

    using TAnswer = std::function<void(TRequest&)>;
    using TPlayerHook = std::function<void(TWorld&, TPlayer&)>;
    void on(EFromClient type, TAnswer answer) { answers[type] = std::move(answer); }
    /// For a dialog that hides the place where refusals appear: they come in a message box of this kind.
    void on(EFromClient type, int boxOfRefusals, const TAnswer& answer);
    /// Likewise, for a dialog that has no such box: they come in one of the server's, with this title.
    void on(EFromClient type, const char* titleOfRefusals, const TAnswer& answer);
    /// The client has its map by then.
    std::vector<TPlayerHook> entered;
    /// At a logout or a death.
    std::vector<TPlayerHook> leaving;
    /// Also of who has died before.
    std::vector<TPlayerHook> loggedOut;
    /// Bring a client up to date, after each message and at each beat; see TPlayer::report.
    std::vector<TPlayerHook> reports;
    std::vector<std::function<void(const THeard&)>> heard;
    /// Whenever a player stands on another field than before, also after he has entered the world.
    std::vector<TPlayerHook> visited;
    /// Whenever anybody else has moved.
    std::vector<std::function<void(TCreature&)>> moved;
    /// After the damage, before the victim dies of it.
    std::vector<std::function<void(const TBlow&)>> hurt;
    std::vector<std::function<void(const TKill&)>> killed;
    std::vector<std::function<void(TCreature&, int points)>> healed;
    /// A player has eaten, drunk or spent one piece.
    std::vector<std::function<void(TPlayer&, const TObjectType&)>> usedUp;
    /// Pieces go from a corpse to what a player carries.
    std::vector<std::function<void(TPlayer&, const TObjectType&, int pieces)>> looted;
    /// These are multiplied with each other: with the damage of a blow, with the chance of each thing that a monster
    /// may leave, and with the experience that a player gets for it.
    std::vector<std::function<double(const TBlow&)>> damageFactors;
    using TSpoilsFactor = std::function<double(const TPlayer& killer, const TCreature& monster)>;
    std::vector<TSpoilsFactor> lootFactors;
    std::vector<TSpoilsFactor> experienceFactors;
    /// What a person answers to a word, or to "hi" instead of a greeting. Of these texts the first counts that isn't
    /// empty.
    std::vector<std::function<QString(TPlayer&, const TCreature& person, const QString& word)>> topics;
    /// Of each of these lists the first that returns true has dealt with it: an object that a player uses, or uses on
    /// a field, pieces that he drops onto another object, words that he says.
    std::vector<std::function<bool(TRequest&, TObject&)>> uses;
    std::vector<std::function<bool(TRequest&, TObject&, const TPosition&)>> usesOn;
    std::vector<std::function<bool(TRequest&, TObject&, int pieces, const TObject& onto)>> drops;
    std::vector<std::function<bool(TRequest&, const QString&)>> magicWords;
    /// Keeps a subject that has a state of its own.
    template <typename TSubject>
    void add()
    {
        subjects.push_back(std::make_shared<TSubject>(*this));
    }

    /// Throws std::runtime_error for a message that is too short; one that no subject answers is ignored. The receiver
    /// is that of an errand.
    void receive(TPlayer& player, const QByteArray& message, const TObjectPointer& receiver = nullptr);
    void sendReports();

    // Time, in milliseconds since the world began, and chance.

    qint64 now() const { return time; }
    void advance(qint64 milliseconds);
    void after(qint64 milliseconds, std::function<void()> event)
    {
        events.emplace(time + milliseconds, std::move(event));
    }
    void every(qint64 milliseconds, const std::function<void()>& event);
    /// A day lasts an hour.
    int minuteOfDay() const;
    /// When the world began, in seconds since 1970. After a standstill a server moves it, so that the date is right.
    qint64 startDate;
    qint64 date() const { return startDate + time / 1000; }

    int between(int least, int most) { return least + int(random() % unsigned(most - least + 1)); }
    bool chance(int percent) { return between(1, 100) <= percent; }

    // Creatures.

    /// The other world has the same.
    const std::shared_ptr<TAccounts> accounts;
    TPlayer& addCharacter(const QString& name);
    TCreature& addCreature();
    quint32 newCreatureId() { return ++lastCreatureId; }
    quint32 newStatementId() { return ++lastStatementId; }
    /// Logged in or not, in any case of the letters; null for an unknown name.
    TPlayer* character(const QString& name);
    std::deque<TPlayer>& characters() { return allCharacters; }
    /// These know only who is in the world.
    std::vector<TPlayer*> players();
    std::vector<TCreature*> creatures();
    TCreature* creature(quint32 id);
    TCreature* creature(const QString& name);
    TPlayer* player(quint32 id);
    std::vector<TPlayer*> spectators(const TPosition& field);

    void place(TCreature& creature, const TPosition& field);
    /// Takes it out of the world.
    void lift(TCreature& creature);
    /// Over any distance, whatever is there.
    void move(TCreature& creature, TPosition to);
    /// Tells the subjects where a player stands.
    void visit(TPlayer& player);
    void turn(TCreature& creature, EFacing facing);

    // Objects.

    void lay(const TObjectPointer& object, const TPosition& field);
    /// From wherever it is. Fewer pieces than a pile has come as a new object.
    TObjectPointer take(TObject& object, int pieces = TObject::LargestPile);
    /// The new type must lie in the same layer.
    void change(TObject& object, const TObjectType& type, int amount = 1);

    // What all see who are near.

    void show(const TPosition& field, const QByteArray& message);
    void showHealth(const TCreature& creature);
    void showLook(const TCreature& creature);
    void showEffect(const TPosition& field, const QString& effect);
    void showMissile(const TPosition& from, const TPosition& to, const QString& missile);

private:
    std::map<EFromClient, TAnswer> answers;
    std::vector<std::shared_ptr<void>> subjects;

    qint64 time = 0;
    qint64 midnight = 0;
    std::multimap<qint64, std::function<void()>> events;
    std::minstd_rand random;

    std::deque<TPlayer> allCharacters;
    std::deque<TCreature> otherCreatures;
    std::map<quint32, TCreature*> present;
    quint32 lastCreatureId = 1000;
    quint32 lastStatementId = 0;
};

}
