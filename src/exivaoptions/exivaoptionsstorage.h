#pragma once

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

/// Who may find the character with the search spell. It is a copy of what the server keeps: the player's changes go
/// there by game actions, and arrive here with the answer. Only real changes are announced.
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

signals:
    void allowEveryoneChanged();
    void allowedGroupsChanged();
    void characterWhitelistChanged();
    void guildWhitelistChanged();

private:
    bool allowEveryone = false;
    TAllowedGroups allowedGroups;
    TNames characterWhitelist;
    TNames guildWhitelist;
};

}
