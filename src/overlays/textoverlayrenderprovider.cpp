#include "overlays/textoverlayrenderprovider.h"

namespace velmo::chat {

using namespace worldmap;

namespace {

TWorldMapSubfieldCoordinate above(const TWorldMapCoordinate& field)
{
    return {field.x * SubfieldsPerField + SubfieldsPerField / 2, field.y * SubfieldsPerField, field.z};
}

}

const std::vector<TTextOverlayEntry>& TTextOverlayRenderProvider::getVisibleTexts()
{
    using enum EScreenMessage;
    entries.clear();
    for (const EScreenMessage place : {StatusLine, Middle, BeneathMiddle, Private}) {
        if (const TTimedText& message = texts->screenMessage(place); message.visible)
            entries.push_back({message.text, message.color, message.richText, place});
    }
    for (const TNpcSpeechBubble& bubble : texts->npcSpeechBubbles()) {
        if (bubble.current.visible)
            entries.push_back({.text = bubble.displayText(),
                               .color = bubble.color,
                               .isRichText = true,
                               .position = above(bubble.position)});
    }
    for (const TPersonalizedSpeechBubble& bubble : texts->speechBubbles())
        entries.push_back({.text = bubble.displayText(), .color = bubble.color, .position = above(bubble.position)});
    return entries;
}

}
