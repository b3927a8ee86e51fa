#pragma once

#include "authentication/gameserverloginrequestdata.h"
#include "config/velmoconfig.h"
#include "network/protocolmessagequeue.h"

#include <QUrl>

namespace velmo::game {

enum class EGameSessionKind { Gameserver, Sessiondump, TutorialSessiondump };

/// The wish for a game session: tells which kind to create, and brings all that the session doesn't get from the
/// client's own services.
struct TGameSessionMetaInfo {
    virtual ~TGameSessionMetaInfo() = default;
    virtual EGameSessionKind getSessionKind() const = 0;

    /// Without one the queue delays nothing.
    std::shared_ptr<network::TProtocolMessageQueueConfiguration> protocolMessageQueueConfiguration;
    quint32 maximumNumberOfEffects = 0;
    qint64 millisecondsForAmbientLightChange = 0;
    quint32 maxChatBacklogLength = 0;
    std::shared_ptr<config::TPlayerMovementIntentHandlerConfiguration> playerMovementIntentHandlerConfiguration =
        std::make_shared<config::TPlayerMovementIntentHandlerConfiguration>();
};

/// Plays a character on a game server.
struct TGameserverGameSessionMetaInfo : TGameSessionMetaInfo {
    EGameSessionKind getSessionKind() const override { return EGameSessionKind::Gameserver; }

    authentication::TGameserverLoginRequestData loginRequestData;
    /// The modulus of the server's RSA key, 256 hexadecimal digits.
    QString gameserverPublicKey;
};

/// Replays a recorded session.
struct TSessiondumpGameSessionMetaInfo : TGameSessionMetaInfo {
    EGameSessionKind getSessionKind() const override { return EGameSessionKind::Sessiondump; }

    QUrl sessiondumpUrl;
    QUrl hintsUrl;
    quint32 filesize = 0;
    qint64 durationMilliseconds = 0;
    bool hasHints = false;
    /// Whose settings are used; 0 for nobody's.
    quint32 characterId = 0;
};

/// Replays the tutorial in the name of a new character.
struct TTutorialSessiondumpGameSessionMetaInfo : TSessiondumpGameSessionMetaInfo {
    EGameSessionKind getSessionKind() const override { return EGameSessionKind::TutorialSessiondump; }

    QString characterName;
    bool isMale = false;
    QUrl progressServiceUrl;
    QString clientSessionId;
};

}
