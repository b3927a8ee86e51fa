#pragma once

#include <memory>
#include <optional>
#include <QMetaType>
#include <QString>
#include <vector>

namespace velmo::chat {

enum class EChatChannelIdentifierType {
    Local,
    ServerLog,
    Npc,
    ChannelId,
    MessageTo,
    OwnPrivateChannelToOpen,
    Loot,
    CharacterTracking
};

/// Names a chat channel: two identifiers are equal when they mean the same one. They never change, and travel
/// in signals and game actions as shared pointers, so compare what these point at.
class TChatChannelIdentifierBase {
public:
    virtual ~TChatChannelIdentifierBase() = default;

    /// As the channel's tab shows it.
    virtual QString displayName() const { return name; }
    EChatChannelIdentifierType identifierType() const { return type; }
    /// Every session has these two, and they can't be closed.
    bool isDefaultChannel() const
    {
        return type == EChatChannelIdentifierType::Local || type == EChatChannelIdentifierType::ServerLog;
    }

    bool operator==(const TChatChannelIdentifierBase& other) const;

protected:
    explicit TChatChannelIdentifierBase(EChatChannelIdentifierType type, const QString& name = {})
        : type(type), name(name)
    {
    }

private:
    const EChatChannelIdentifierType type;
    const QString name;
};

using TChatChannelIdentifierPointer = std::shared_ptr<TChatChannelIdentifierBase>;
using TChatChannelIdentifierList = std::vector<TChatChannelIdentifierPointer>;

inline constexpr quint16 HelpChannelId = 7;

/// What the number of a server's channel says about it.
enum class EServerChannelKind { Other, Advertising, Help, Private, Guild, Team };

/// A channel of the server, known by its number.
class TChannelIDChatChannelIdentifier : public TChatChannelIdentifierBase {
public:
    TChannelIDChatChannelIdentifier(quint16 channelId, const QString& name)
        : TChatChannelIdentifierBase(EChatChannelIdentifierType::ChannelId, name), channelId(channelId)
    {
    }

    const quint16 channelId;
};

class THelpChannelIdentifier : public TChannelIDChatChannelIdentifier {
public:
    THelpChannelIdentifier() : TChannelIDChatChannelIdentifier(HelpChannelId, {}) {}
    QString displayName() const override;
};

/// The conversation with one other character.
class TMessageToChatChannelIdentifier : public TChatChannelIdentifierBase {
public:
    explicit TMessageToChatChannelIdentifier(const QString& characterName)
        : TChatChannelIdentifierBase(EChatChannelIdentifierType::MessageTo, characterName)
    {
    }
};

/// The player's own channel while it is only on offer; once open, it has a number.
class TOwnPrivateChannelToOpenIdentifier : public TChatChannelIdentifierBase {
public:
    explicit TOwnPrivateChannelToOpenIdentifier(const QString& name)
        : TChatChannelIdentifierBase(EChatChannelIdentifierType::OwnPrivateChannelToOpen, name)
    {
    }
};

/// These channels exist once, so their names are texts of the client.
class TLocalChatChannelIdentifier : public TChatChannelIdentifierBase {
public:
    TLocalChatChannelIdentifier() : TChatChannelIdentifierBase(EChatChannelIdentifierType::Local) {}
    QString displayName() const override;
};

class TServerLogChannelIdentifier : public TChatChannelIdentifierBase {
public:
    TServerLogChannelIdentifier() : TChatChannelIdentifierBase(EChatChannelIdentifierType::ServerLog) {}
    QString displayName() const override;
};

class TNpcChatChannelIdentifier : public TChatChannelIdentifierBase {
public:
    TNpcChatChannelIdentifier() : TChatChannelIdentifierBase(EChatChannelIdentifierType::Npc) {}
    QString displayName() const override;
};

class TLootChannelIdentifier : public TChatChannelIdentifierBase {
public:
    TLootChannelIdentifier() : TChatChannelIdentifierBase(EChatChannelIdentifierType::Loot) {}
    QString displayName() const override;
};

class TCharacterTrackingChannelIdentifier : public TChatChannelIdentifierBase {
public:
    TCharacterTrackingChannelIdentifier() : TChatChannelIdentifierBase(EChatChannelIdentifierType::CharacterTracking) {}
    QString displayName() const override;
};

/// Empty unless it is a channel of the server.
std::optional<quint16> channelIdOf(const TChatChannelIdentifierBase& identifier);
EServerChannelKind serverChannelKindOf(const TChatChannelIdentifierBase& identifier);

TChatChannelIdentifierPointer makeLocalChatChannelIdentifier();
TChatChannelIdentifierPointer makeServerLogChannelIdentifier();
TChatChannelIdentifierPointer makeNpcChatChannelIdentifier();
TChatChannelIdentifierPointer makeLootChannelIdentifier();
TChatChannelIdentifierPointer makeCharacterTrackingChannelIdentifier();
TChatChannelIdentifierPointer makeHelpChannelIdentifier();

}

Q_DECLARE_METATYPE(velmo::chat::TChatChannelIdentifierPointer)
Q_DECLARE_METATYPE(velmo::chat::TChatChannelIdentifierList)
