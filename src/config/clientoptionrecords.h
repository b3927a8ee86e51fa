#pragma once

#include "config/jsonfields.h"

#include <QRect>

namespace velmo::config {

/// Where the main window was left.
struct TClientWindowOptions {
    QString screenName;
    /// Without the frame. Without a size the system places the window.
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
    bool isMaximized = false;
    bool isBorderless = false;

    QRect geometry() const { return {x, y, width, height}; }
    void setGeometry(const QRect& geometry) { geometry.getRect(&x, &y, &width, &height); }

    bool operator==(const TClientWindowOptions&) const = default;

    static constexpr std::tuple fields{
        TJsonField{"clientWindowScreenName", &TClientWindowOptions::screenName},
        TJsonField{"clientWindowPositionX", &TClientWindowOptions::x},
        TJsonField{"clientWindowPositionY", &TClientWindowOptions::y},
        TJsonField{"clientWindowWidth", &TClientWindowOptions::width},
        TJsonField{"clientWindowHeight", &TClientWindowOptions::height},
        TJsonField{"clientWindowIsMaximized", &TClientWindowOptions::isMaximized},
        TJsonField{"clientWindowIsBorderless", &TClientWindowOptions::isBorderless},
    };
};

struct TChatOptions {
    std::vector<quint16> channelsToReopen;
    bool isChatModeOn = true;
    bool isLootChannelOpen = false;

    bool operator==(const TChatOptions&) const = default;

    static constexpr std::tuple fields{
        TJsonField{"channelsToReopen", &TChatOptions::channelsToReopen},
        TJsonField{"chatModeOn", &TChatOptions::isChatModeOn},
        TJsonField{"lootChannelOpen", &TChatOptions::isLootChannelOpen},
    };
};

/// The names that stay on the player's lists when the client ends.
struct TWhiteBlacklistOptions {
    QStringList blacklist;
    QStringList whitelist;

    bool operator==(const TWhiteBlacklistOptions&) const = default;

    static constexpr std::tuple fields{
        TJsonField{"blacklist", &TWhiteBlacklistOptions::blacklist},
        TJsonField{"whitelist", &TWhiteBlacklistOptions::whitelist},
    };
};

/// The survey that the player was last invited to.
struct TSurveyInvitationOptions {
    int surveyId = 0;
    /// 0 not shown yet, 1 to be asked again, 2 answered.
    int state = 0;

    bool operator==(const TSurveyInvitationOptions&) const = default;

    static constexpr std::tuple fields{
        TJsonField{"surveyId", &TSurveyInvitationOptions::surveyId},
        TJsonField{"state", &TSurveyInvitationOptions::state},
    };
};

}
