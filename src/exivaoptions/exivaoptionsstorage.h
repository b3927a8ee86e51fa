#pragma once

#include "shared/lastchoice.h"

#include <QObject>
#include <set>

namespace velmo::exivaoptions {

/// Names that differ only in case are two names.
using TNames = std::set<QString>;

/// Who may search while not everyone may.
struct TAllowedGroups {
    bool guild = true;
    bool party = true;
    bool vips = false;
    bool characterWhitelist = false;
    bool guildWhitelist = false;

    bool operator==(const TAllowedGroups&) const = default;
};

struct TExivaOptions {
    bool allowEveryone = false;
    TAllowedGroups groups = {};
    TNames characterWhitelist = {};
    TNames guildWhitelist = {};

    bool operator==(const TExivaOptions&) const = default;
};

/// Who may find the character with the search spell. It is a copy of what the server keeps: the player's changes go
/// there by game actions, and arrive here with the answer. Only real changes are announced, and all values when the
/// server doesn't agree with the player's choice.
class TExivaOptionsStorage : public QObject {
    Q_OBJECT

public:
    bool getAllowEveryone() const { return allowEveryone; }
    void setAllowEveryone(bool allow);

    const TAllowedGroups& getAllowedGroups() const { return allowedGroups; }
    void setAllowedGroups(const TAllowedGroups& groups);

    const TNames& getCharacterWhitelist() const { return characterWhitelist; }
    void addToCharacterWhitelist(const TNames& names);
    void removeFromCharacterWhitelist(const TNames& names);

    const TNames& getGuildWhitelist() const { return guildWhitelist; }
    void addToGuildWhitelist(const TNames& names);
    void removeFromGuildWhitelist(const TNames& names);

    TExivaOptions getOptions() const { return {allowEveryone, allowedGroups, characterWhitelist, guildWhitelist}; }
    /// What the player changes next: his last choice while its answer is on the way, else what is in force.
    TExivaOptions getChosenOptions() const { return lastChoice.valueOr(getOptions()); }
    void choose(const TExivaOptions& options) { lastChoice.set(options); }
    /// Call it for each answer, when all its values are set.
    void endAnswer() { lastChoice.receive(getOptions()); }

signals:
    void allowEveryoneChanged();
    void allowedGroupsChanged();
    void characterWhitelistChanged();
    void guildWhitelistChanged();

private:
    void announceAll();

    bool allowEveryone = false;
    TAllowedGroups allowedGroups;
    TNames characterWhitelist;
    TNames guildWhitelist;
    shared::TLastChoice<TExivaOptions> lastChoice{[this] { announceAll(); }};
};

}
