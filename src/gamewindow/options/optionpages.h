#pragma once

#include "config/clientoptions.h"

namespace velmo::gamewindow {

/// How the options dialog shows one option.
struct TOptionRow {
    enum EControl { CheckBox, Choice, Slider, LootPictures };

    /// The option rests while another one has a different value.
    struct TNeed {
        config::EClientOption option{};
        int value = true;

        bool operator==(const TNeed&) const = default;
    };

    config::EClientOption option{};
    const char* text = "";
    EControl control = CheckBox;
    std::optional<TNeed> needs = {};
    /// Stands in the line of the row before.
    bool isBeside = false;
    /// Ticked while the option is off.
    bool isInverted = false;
    /// The software renderer ignores it.
    bool needsShaders = false;
    /// What stands before the check box, for the first of several in a line.
    const char* lead = nullptr;
    const char* tooltip = nullptr;
    /// What stands behind the control, such as when a change begins to count.
    const char* hint = nullptr;
};

struct TOptionGroup {
    const char* caption = "";
    std::vector<TOptionRow> rows = {};
    /// Rows such as "Health" say little without the caption: the search shows both.
    bool explainsRows = false;
    /// Shares its line with the group before or after it.
    bool isHalf = false;
    /// The check boxes fill so many columns, each from top to bottom.
    int columns = 1;
    /// The document in "qrc:/qml/" with what the group has besides options.
    const char* document = nullptr;
    /// The texts by which the search finds that document.
    std::vector<const char*> documentTexts = {};
};

struct TOptionPage {
    /// Its picture in "/images/options/".
    const char* sign = "";
    const char* caption = "";
    std::vector<TOptionGroup> groups;
    /// Arranges the groups, which then are only for the search.
    const char* document = nullptr;
};

/// In the order of TOptionsMenuDialogController::EPage.
const std::vector<TOptionPage>& optionPages();

/// Those that are set where they act, and have no place in the dialog.
inline constexpr config::EClientOption OptionsSetElsewhere[] = {
    config::CharacterSelectionShowHidden,
    config::CharacterSelectionShowOutfits,
    config::CharacterSelectionSortAscendingOrder,
    config::CharacterSelectionSortColumn,
    config::MapWindowHeight,
    config::CharTradePaymentRemindAgain,
    config::LoginEmailAddress,
    config::EmergencyDialogVersion,
    config::RememberLoginEmail,
    config::ShowEMailAsPlainText,
    config::SessionRemainLoggedIn,
    config::MarketShowLockerOnly,
    config::TournamentButtonLastHighlightDateTime,
};

}
