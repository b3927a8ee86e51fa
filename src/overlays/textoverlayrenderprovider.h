#pragma once

#include "chat/textstorage.h"

#include <optional>

namespace velmo::chat {

/// A text over the map.
struct TTextOverlayEntry {
    QString text;
    QColor color;
    bool isRichText = false;
    /// Empty for a speech bubble.
    std::optional<EScreenMessage> place = {};
    /// Of a speech bubble: the middle of its field's top edge.
    worldmap::TWorldMapSubfieldCoordinate position = {};
};

/// Gives the messages and the two kinds of speech bubbles of a TTextStorage one form.
class TTextOverlayRenderProvider {
public:
    explicit TTextOverlayRenderProvider(std::shared_ptr<TTextStorage> texts) : texts(std::move(texts)) {}

    /// The messages, what NPCs say to the player, all other speech. Valid until the next call.
    const std::vector<TTextOverlayEntry>& getVisibleTexts();

private:
    const std::shared_ptr<TTextStorage> texts;
    std::vector<TTextOverlayEntry> entries;
};

}
