#pragma once

#include "input/gameaction.h"
#include "sprites/spriteidentifier.h"

namespace velmo::sprites {
class TSprite;
}

namespace velmo::input {

/// Drops the texture of a picture that has changed.
class TGameActionRemoveSpriteIdentifierFromCache : public TGameActionSimple {
public:
    static constexpr int Type = 269;

    explicit TGameActionRemoveSpriteIdentifierFromCache(std::unique_ptr<sprites::ISpriteIdentifier> identifier)
        : TGameActionSimple(Type), identifier(std::move(identifier))
    {
    }

    const std::unique_ptr<const sprites::ISpriteIdentifier> identifier;
};

/// Asks for a picture. TGameActionSpriteResolved answers, at once or when the picture's file has been decoded.
class TGameActionResolveSprite : public TGameActionSimple {
public:
    static constexpr int Type = 270;

    explicit TGameActionResolveSprite(std::unique_ptr<sprites::ISpriteIdentifier> identifier)
        : TGameActionSimple(Type), identifier(std::move(identifier))
    {
    }

    const std::unique_ptr<const sprites::ISpriteIdentifier> identifier;
};

class TGameActionSpriteResolved : public TGameActionSimple {
public:
    static constexpr int Type = 271;

    TGameActionSpriteResolved(std::unique_ptr<sprites::ISpriteIdentifier> identifier,
                              std::shared_ptr<const sprites::TSprite> sprite)
        : TGameActionSimple(Type), identifier(std::move(identifier)), sprite(std::move(sprite))
    {
    }

    const std::unique_ptr<const sprites::ISpriteIdentifier> identifier;
    const std::shared_ptr<const sprites::TSprite> sprite;
};

}
