#pragma once

#include "shared/chatmessagemode.h"

#include <map>
#include <memory>
#include <QObject>
#include <vector>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class IGameSession;
}

namespace velmo::chat {

struct TWhiteBlacklistEntry {
    QString name;
    /// Otherwise it is forgotten when the client ends.
    bool permanently = false;

    bool operator==(const TWhiteBlacklistEntry&) const = default;
};

/// The ignore list: whom the player doesn't want to hear (the black list), and whom always (the white list). It
/// outlives game sessions. Names match whatever their letter case; only the permanent ones are saved, the switches
/// never.
class TWhiteBlacklist : public QObject {
    Q_OBJECT

public:
    /// Those that come from here are sorted by name.
    using TEntries = std::vector<TWhiteBlacklistEntry>;

    /// Without options nothing is saved.
    explicit TWhiteBlacklist(std::shared_ptr<config::TClientOptions> clientOptions);

    /// For its VIP list.
    void setGameSession(std::shared_ptr<game::IGameSession> session) { gameSession = std::move(session); }

    void addBlacklistEntry(const QString& name, bool permanently);
    void removeBlacklistEntry(const QString& name);
    TEntries blacklistEntries() const;
    void addWhitelistEntry(const QString& name, bool permanently);
    TEntries whitelistEntries() const;
    void setEntries(const TEntries& allowed, const TEntries& ignored);

    void loadFromClientOptions();
    void saveToClientOptions() const;

    // These emit messageFiltered when they say yes.
    bool isMessageFromNameFiltered(const QString& name) { return filterIf(isBlacklisted(name), name); }
    bool isYellFromNameFiltered(const QString& name) { return filterIf(ignoresYelling, name); }
    bool isPrivateMessageFromNameFiltered(const QString& name) { return filterIf(ignoresPrivateMessages, name); }

    /// Whatever the switches say.
    bool isBlacklisted(const QString& name) const { return blacklist.contains(name.toLower()); }
    /// As the switches say.
    bool isWhitelisted(const QString& name) const;
    static bool isModeExemptFromFiltering(EChatmessageMode mode);

    bool blacklistActive() const { return isBlacklistActive; }
    void setBlacklistActive(bool active) { isBlacklistActive = active; }
    bool whitelistActive() const { return isWhitelistActive; }
    void setWhitelistActive(bool active) { isWhitelistActive = active; }
    bool ignoreYelling() const { return ignoresYelling; }
    void setIgnoreYelling(bool ignore) { ignoresYelling = ignore; }
    bool ignorePrivateMessages() const { return ignoresPrivateMessages; }
    void setIgnorePrivateMessages(bool ignore) { ignoresPrivateMessages = ignore; }
    bool allowVips() const { return allowsVips; }
    void setAllowVips(bool allow) { allowsVips = allow; }

signals:
    void messageFiltered();

private:
    bool filterIf(bool isUnwanted, const QString& name);
    bool isVip(const QString& name) const;

    const std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<game::IGameSession> gameSession;
    /// By the name in lower case.
    std::map<QString, TWhiteBlacklistEntry> blacklist;
    std::map<QString, TWhiteBlacklistEntry> whitelist;
    bool isBlacklistActive = true;
    bool isWhitelistActive = true;
    bool ignoresYelling = false;
    bool ignoresPrivateMessages = false;
    bool allowsVips = false;
};

}
