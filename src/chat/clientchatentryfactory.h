#pragma once

#include "chat/chatentry.h"

#include <memory>

namespace velmo::shared {
class IClockService;
}

namespace velmo::chat {

/// Makes the introductions and the last lines that the client itself writes into the server's channels, stamped with
/// the session's time.
class TClientChatEntryFactory {
public:
    explicit TClientChatEntryFactory(std::shared_ptr<shared::IClockService> clock) : clock(std::move(clock)) {}

    TChatEntry makeChannelClosedEntry() const;
    TChatEntry makeTeamFinderChannelClosedEntry() const;
    TChatEntry makeHelpChannelIntroductionEntry() const;
    TChatEntry makeAdvertisingChannelIntroductionEntry() const;

private:
    TChatEntry makeEntry(const QString& text, QRgb color) const;

    std::shared_ptr<shared::IClockService> clock;
};

}
