#pragma once

#include "accounts/accounts.h"
#include "server/messagetypes.h"
#include "server/sessionrecording.h"
#include "world/creature.h"
#include "world/object.h"

#include <functional>
#include <set>

namespace localworld {

/// The numbers of these enumerations are the protocol's; the skills only have the order of its message.
enum class EVocation : quint8 { None, Knight, Paladin, Sorcerer, Druid };
enum class ESkill { Magic, Fist, Club, Sword, Axe, Distance, Shielding, Fishing };
enum class EStance : quint8 { Offensive = 1, Balanced, Defensive };
enum class EState {
    Poisoned = 0,
    Burning = 1,
    Electrified = 2,
    Drunk = 3,
    ManaShield = 4,
    Hasted = 6,
    Fighting = 7,
    Strengthened = 12,
    Outlawed = 13,
    Protected = 14
};

inline constexpr const char* SkillNames[] = {"magic",        "fist fighting",     "club fighting", "sword fighting",
                                             "axe fighting", "distance fighting", "shielding",     "fishing"};

/// What a client may take a screenshot of.
enum class EEvent : quint8 {
    Achievement = 1,
    BestiaryComplete = 2,
    BestiaryDetails,
    BossKilled,
    DeathByMonster,
    DeathByPlayer,
    LevelUp,
    PlayerKilled = 9,
    SkillUp = 12
};

/// The signs of persons who have something to say, as the protocol counts.
enum class ESpeechMark : quint8 { None, Talker, Trader, HasQuest, WaitsForPlayer = 6 };

/// The kinds of lines that players read and write.
enum class ETextMode : quint8 {
    Say = 1,
    Whisper = 2,
    Yell = 3,
    PrivateMessageReceived = 4,
    PrivateMessageSent = 5,
    ChannelInvitation = 6,
    ChannelStatement = 7,
    Spell = 9,
    NpcSpeechBegin = 10,
    NpcSpeechContinuation = 11,
    SpeechToNpc = 12,
    Login = 17,
    Warning = 18,
    Event = 19,
    Refusal = 21,
    Look = 22,
    DamageDealt = 23,
    DamageReceived = 24,
    Healing = 25,
    Experience = 26,
    DamageOfOthers = 27,
    HealingOfOthers = 28,
    Status = 30,
    Loot = 31,
    Trade = 32,
    Sound = 36,
    ReportConfirmation = 38,
    HotkeyUsage = 39,
    Mana = 43,
    CharacterTracking = 46,
    /// Not over the map, only in the server's log.
    LogText = 48,
    Potion = 52
};

/// A window of a client that shows a container, or the loose objects of a field.
struct TOpenContainer {
    std::weak_ptr<TObject> object;
    std::optional<TPosition> browsedField;
    int firstIndex = 0;
    /// What the client was told last: the head of the message, and how each object of the whole container looked.
    QByteArray head;
    QList<std::pair<TObjectPointer, QByteArray>> objects;
};

/// What a client knows and has open. It begins anew whenever its character enters the world.
struct TClientState {
    /// The middle of the map that it holds.
    TPosition centre;
    std::set<quint32> knownCreatures;
    std::map<std::pair<EToClient, quint32>, QByteArray> lastReports;
    std::map<int, TOpenContainer> containers;
    /// The message to carry out when the character has walked close enough.
    QByteArray errand;
    /// What it drops something into. By then, the window may show another container.
    std::weak_ptr<TObject> errandReceiver;
    /// To whom his way leads, however the other strolls about meanwhile.
    const TCreature* sought = nullptr;
    /// His path may be the beginning of a longer way, which he asks for at its end.
    bool mayLeadOn = false;
    /// That no way leads to whom he attacks.
    bool knowsThatNoWayLeads = false;
    /// That he stands his ground, until he chases his targets again.
    bool knowsThatHeStands = false;
    int stepCount = 0;
    /// What the text window shows.
    std::weak_ptr<TObject> editedObject;
    /// The person that the character talks to.
    TCreature* listener = nullptr;
    /// Until then, running into that person again is no new greeting: he may just hold the key.
    qint64 nextGreetingTime = 0;
    /// The wares of that person are shown.
    bool isShopping = false;
    bool isSearchingDepot = false;
    /// The type whose places the depot search shows, or 0.
    int searchedType = 0;
    /// What it shows of the depot and of the inbox.
    std::array<TObjects, 2> found;
};

struct TSkill {
    int level = 10;
    int percent = 0;
};

struct TTactics {
    EStance stance = EStance::Balanced;
    bool chases = false;
    bool sparesPlayers = true;
    quint8 pvpMode = 0;
};

/// What the members have done since they began to hunt together.
struct TPartyHunt;

struct TParty {
    /// Null outside of a party; a leader names himself.
    TPlayer* leader = nullptr;
    /// Of a leader.
    std::set<const TPlayer*> invited;
    bool sharesExperience = false;
    /// Of a leader. Who takes over the party goes on with it.
    std::shared_ptr<TPartyHunt> hunt = nullptr;
};

/// One side of a trade between two players.
struct TTradeSide {
    TPlayer* partner = nullptr;
    std::weak_ptr<TObject> offer;
    /// The offer as the partner has seen it.
    QByteArray shown;
    bool hasAccepted = false;
};

struct TInspection {
    bool isOpenToAll = false;
    std::set<const TPlayer*> allowed;
    std::set<const TPlayer*> asking;
};

/// A character. Plain data: what happens to it is the business of the subjects.
struct TPlayer : TCreature {
    EVocation vocation = EVocation::None;
    bool isFemale = false;
    /// Never null.
    TAccount* account = nullptr;
    /// From the login to the logout; the character may be dead meanwhile.
    bool isLoggedIn = false;

    int level = 1;
    qint64 experience = 0;
    int mana = 0;
    int maxMana = 0;
    int soul = 100;
    int foodSeconds = 0;
    std::array<TSkill, 8> skills;
    /// With the time at which each ends.
    std::map<EState, qint64> states;
    TTactics tactics;
    /// A bit for each.
    quint16 blessings = 0;
    /// The look of the companion that he has chosen, or 0.
    quint16 summonLook = 0;
    int unjustifiedKills = 0;
    /// In the world's time.
    qint64 nextUseTime = 0;
    TLight magicLight;
    qint64 magicLightEnd = 0;

    std::map<ESlot, TObjectPointer> equipment;
    qint64 bankBalance = 0;
    /// It lies on no field; its `field` is that of the depot beside the player, if there is one.
    TObjectPointer locker;
    /// Pieces by type.
    std::map<int, int> stash;

    TParty party;
    TTradeSide trade;
    TInspection inspection;
    TClientState client;

    /// Who has a quest for him, or waits for him, and the word to say to them.
    struct TErrand {
        ESpeechMark mark = ESpeechMark::None;
        QString word;
        bool operator==(const TErrand&) const = default;
    };
    std::map<QString, TErrand> errands;

    /// The messages that have not left yet.
    QByteArray outbox;
    /// Gets each of them by itself, and each that comes from the client, when somebody wants to keep them.
    std::function<void(TSessionRecording::EDirection, const QByteArray&)> recorder;

    /// What a subject keeps of its own for this player, see TRecords.
    template <typename TRecord>
    TRecord& record()
    {
        return records.of<TRecord>(*this);
    }

    void send(const QByteArray& message)
    {
        outbox += message;
        if (recorder)
            recorder(TSessionRecording::Sent, message);
    }
    /// Sends a message only when it differs from the last of its type about the same subject.
    void report(const QByteArray& message, quint32 subject = 0);
    void tell(ETextMode mode, const QString& text) { send(message(EToClient::Text).u8(mode).text(text)); }
    /// In a dialog of its own, above all others.
    void tellInDialog(const QString& title, const QString& text);
    void announce(EEvent event) { send(message(EToClient::ScreenshotEvent).u8(event)); }

    TSkill& skill(ESkill which) { return skills[size_t(which)]; }
    /// With what magic adds to it.
    int levelOf(const TSkill& skill) const { return skill.level + (is(EState::Strengthened) ? 10 : 0); }
    bool is(EState state) const { return states.contains(state); }
    /// One character is, so that a single client has company.
    bool isPlayedByServer() const { return rule->has("companion"); }
    bool isPromoted() const { return level >= 50; }
    /// As messages tell it.
    int vocationNumber() const { return int(vocation) + (isPromoted() ? 10 : 0); }
    /// "High Knight".
    QString vocationName() const;
    int baseSpeed() const { return 150 + 2 * level; }
    /// In hundredths of an ounce.
    int capacity() const { return 100 * (380 + (vocation == EVocation::Knight ? 22 : 14) * level); }
    int freeCapacity() const;

    /// Null for an empty slot.
    TObjectPointer worn(ESlot slot) const;
    void wear(ESlot slot, const TObjectPointer& object);
    /// What is worn, then all that is in it; without the store inbox.
    TObjects carried() const;

    /// Also sets what grows with the level, and refills it.
    void setLevel(int newLevel);
    static qint64 experienceOfLevel(qint64 level);

private:
    TRecords records;
};

}
