#pragma once

#include "config/clientoptionrecords.h"
#include "config/hotkeyoptions.h"

#include <limits>
#include <memory>
#include <optional>
#include <QDateTime>
#include <QJsonObject>
#include <QObject>
#include <QVariant>
#include <set>
#include <variant>
#include <vector>

namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::config {

/// The numbers of the client options; files hold their keys instead. Number 86 is free.
enum EClientOption : int {
    ActionBarLocked,
    ActionBarShowAction1,
    ActionBarShowAction2,
    ActionButtonAllowTooltip,
    ActionButtonShowAmount,
    ActionButtonShowCooldownNumber,
    ActionButtonShowGraphicalCooldown,
    ActionButtonShowHotkey,
    ActionButtonShowSpellParameters,
    CharacterSelectionShowHidden,
    CharacterSelectionShowOutfits,
    CharacterSelectionSortAscendingOrder,
    CharacterSelectionSortColumn,
    ConsoleShowJoinLeaveMessages,
    ConsoleShowEventMessages,
    ConsoleShowInfoMessages,
    ConsoleShowLevels,
    ConsoleShowStatusMessagesOfOthers,
    ConsoleShowStatusMessagesOwn,
    ConsoleShowTimestamps,
    ControlSchemeIndex,
    DragAndDropDefaultActionIsMoveAll,
    KeyboardDelayMs,
    LootSchemeIndex,
    RotateWithAlt,
    RotateWithCtrl,
    RotateWithShift,
    KeyboardDelayUseDefault,
    LightAmbientLevel,
    LightLevelSeparatorLevel,
    LightAttenuationCloudsIndoor,
    LightEffectsEnabled,
    MapWindowHeight,
    GameWindowScaleOnlyByEvenMultiples,
    GameWindowShowBoostedCreatureMessages,
    CombatShowFrames,
    GameWindowShowHotkeyUsageMessages,
    GameWindowShowLootMessages,
    GameWindowShowMessages,
    GameWindowShowOfflineTrainingMessages,
    GameWindowShowOthersSpells,
    GameWindowShowOwnSpells,
    GameWindowShowPotionMessages,
    GameWindowShowPrivateMessages,
    CombatShowPvpFrames,
    GameWindowShowStoreMessages,
    GameWindowShowTextualEffects,
    InspectPlayerAllowAllEnabled,
    AutoChaseEnabled,
    QuickLootAllCorpsesOnCoordinateEnabled,
    StoreAskBeforeBuyingProducts,
    StashAskBeforeStowContainerContent,
    QuickLogin,
    ConnectionStabilityOptimizationEnabled,
    LinkCopyWarningEnabled,
    AntialiasingMode,
    FrameRateLimit,
    FrameRateLimitEnabled,
    RendererIndex,
    VSyncEnabled,
    CreatureHudEnabled,
    CreatureShowHealth,
    CreatureShowMarks,
    CreatureShowName,
    CreatureShowNpcIcon,
    PlayerHudBarStyle,
    PlayerHudEnabled,
    PlayerShowHealth,
    PlayerShowMana,
    PlayerShowMarks,
    PlayerShowName,
    StatusBarEnabled,
    StatusPanelEnabled,
    MouseAnimatedCursor,
    MouseBigCursor,
    ColorizeLootStyle,
    MouseHighlightTarget,
    CooldownBarEnabled,
    MouseSystemCursor,
    CharTradePaymentRemindAgain,
    LoginEmailAddress,
    EmergencyDialogVersion,
    RememberLoginEmail,
    ShowEMailAsPlainText,
    SessionRemainLoggedIn,
    MarketShowLockerOnly,
    ScreenshotsAchievementEnabled = 87,
    ScreenshotsAutoScreenshotsEnabled,
    ScreenshotsBestiaryFullEnabled,
    ScreenshotsBestiaryPartlyEnabled,
    ScreenshotsBossKillEnabled,
    ScreenshotsDeathPvEEnabled,
    ScreenshotsDeathPvPEnabled,
    ScreenshotsLevelUpEnabled,
    ScreenshotsLowHitPointsEnabled,
    ScreenshotsNewMaxDamageEnabled,
    ScreenshotsNewMaxHealingEnabled,
    ScreenshotsOnlyGameWindow,
    ScreenshotsPlayerKillAssistEnabled,
    ScreenshotsPlayerKillFullEnabled,
    ScreenshotsPvPAttackEnabled,
    ScreenshotsRewardChestEnabled,
    ScreenshotsSkillUpEnabled,
    ScreenshotsTrackedLootEnabled,
    ScreenshotsUseBacklog,
    OpenCharacterTrackingChannelOnLogin,
    ShowDailyRemainingTournamentPlaytimeIndicator,
    TournamentButtonLastHighlightDateTime,
};

/// Numbered from 0, by TButtonBarController::EButtons. At first all are shown in this order.
inline constexpr int NumberOfBarButtons = 20;

/// The lowest and the highest value of an option that is a number.
struct TOptionLimits {
    double lowest = std::numeric_limits<double>::lowest();
    double highest = std::numeric_limits<double>::max();
};

/// What players choose for the whole client: the numbered options and a few records beside them, kept in
/// clientoptions.json. What belongs to one character is in TSidebarOptions and its like, what belongs to the
/// installation in TVelmoConfig.
///
/// Setters tell about real changes only, and at once. After numbered options the signals of their groups follow,
/// gathered, one turn of the event loop later.
class TClientOptions : public QObject {
    Q_OBJECT

public:
    /// Defaults that are never written anywhere.
    TClientOptions();
    /// Reads the player's options; a file that can't be read leaves the defaults, see isConfigurationInvalid.
    explicit TClientOptions(std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper);
    ~TClientOptions() override;

    // These throw std::out_of_range for a number that names no option of that type. A value beyond the option's limits
    // becomes the nearest one, also when it is read from the file.
    bool getBoolOption(int option) const;
    int getIntOption(int option) const;
    float getFloatOption(int option) const;
    QString getStringOption(int option) const;
    QDateTime getDateTimeOption(int option) const;
    void setBoolOption(int option, bool value);
    void setIntOption(int option, int value);
    void setFloatOption(int option, float value);
    void setStringOption(int option, const QString& value);
    void setDateTimeOption(int option, const QDateTime& value);
    /// For whoever knows only the number. The value has the option's own type; setOption converts to it.
    QVariant getOption(int option) const;
    void setOption(int option, const QVariant& value);
    static TOptionLimits limits(int option);

    int rendererOption() const { return getIntOption(EClientOption::RendererIndex); }
    void setRendererOption(int renderer) { setIntOption(EClientOption::RendererIndex, renderer); }
    /// Whether pictures are scaled smoothly.
    bool isSmoothFilteringEnabled() const { return getIntOption(EClientOption::AntialiasingMode) == 1; }

    const THotkeyOptions& getHotkeyOptions() const { return hotkeyOptions; }
    void setHotkeyOptions(const THotkeyOptions& options);
    /// Change a copy and store it back. Empty when the current name is no set's.
    const THotkeySet& getCurrentHotkeySet() const;
    void storeCurrentHotkeySet(const THotkeySet& set);

    const TClientWindowOptions& clientWindowOptions() const { return clientWindow; }
    void setClientWindowOptions(const TClientWindowOptions& options);
    const TChatOptions& chatOptions() const { return chat; }
    void setChatOptions(const TChatOptions& options);
    const TWhiteBlacklistOptions& whiteBlacklistOptions() const { return whiteBlacklist; }
    void setWhiteBlacklistOptions(const TWhiteBlacklistOptions& options);
    const TSurveyInvitationOptions& surveyInvitationOptions() const { return surveyInvitation; }
    void setSurveyInvitationOptions(const TSurveyInvitationOptions& options);
    /// The buttons of the button bar in their order, by TButtonBarController::EButtons.
    const std::vector<int>& buttonBarOptions() const { return buttonBar; }
    void setButtonBarOptions(const std::vector<int>& buttons);
    /// SHA-256 digests of the names in the local 8-bit encoding.
    const std::set<QByteArray>& pinnedCharacters() const { return pinned; }
    void setPinnedCharacters(const std::set<QByteArray>& characters);
    /// Whether the next start asks if a newly chosen renderer shall stay.
    bool isRendererChangeConfirmationRequired() const { return rendererChangeConfirmationRequired; }
    void setRendererChangeConfirmationRequired(bool required) { rendererChangeConfirmationRequired = required; }

    /// True when the file could not be read. It is kept beside the new one, with ".invalid" after its name.
    bool isConfigurationInvalid() const { return !errorText.isEmpty(); }
    QString configurationErrorText() const { return errorText; }

    /// The player's own options, also during the tutorial, as they go into the file.
    QByteArray toJson() const;

    /// Sets the few options that the tutorial needs. The player's own stay in the file and come back with
    /// switchToPlayersOptions.
    void switchToTutorialOptions();
    void switchToPlayersOptions();
    bool areTutorialOptionsInForce() const { return playersDocument.has_value(); }

    /// Takes over what the file holds by now, such as that of a backup, but for the place of the window. What was
    /// changed here since the last save is forgotten.
    void reload();

    /// Writes the file and tells failures by failedToSaveClientOptions.
    void save();

public slots:
    /// Writes only what has changed here, into what the file holds by then: another client may use it too. Throws
    /// std::runtime_error when the file can't be written; the old one is then untouched.
    void saveToJsonFile();

signals:
    void optionChanged(int option);
    void failedToSaveClientOptions(const QString& message);

    void hotkeyOptionsChanged();
    void clientWindowOptionsChanged();
    void chatOptionsChanged();
    void whiteBlacklistOptionsChanged();
    void surveyInvitationOptionsChanged();
    void buttonBarOptionsChanged();

    // For groups of numbered options.
    void actionBarsOptionsChanged();
    void appearanceTypeListModelOptionsChanged();
    void characterSelectionControllerOptionsChanged();
    void chatChannelControllerOptionsChanged();
    void chatProtocolMessageHandlerOptionsChanged();
    void containerStorageControllerOptionsChanged();
    void controlOrLootSchemeOptionsChanged();
    void creatureHUDRenderProviderOptionsChanged();
    void creatureMarksOptionsChanged();
    void dailyRemainingTournamentPlaytimeIndicatorControllerOptionsChanged();
    void gameWindowControllerOptionsChanged();
    void itemTrackingStorageOptionsChanged();
    void mapWindowControllerOptionsChanged();
    void marketOtpionsChanged();
    void mouseCursorControllerOptionsChanged();
    void rotateKeyOptionsChanged();
    void screenshotMangerOptionsChanged();
    void statusBarEnabledChanged();
    void statusPanelEnabledChanged();

private:
    using TOptionValue = std::variant<bool, int, float, QString, QDateTime>;
    using TSignal = void (TClientOptions::*)();

    template <typename Value>
    const Value& value(int option) const;
    template <typename Value>
    void setValue(int option, const Value& value);
    template <typename Record>
    void setRecord(Record& stored, const Record& record, TSignal changed);

    void announce(int option);
    void emitGathered();
    void readJson(const QJsonObject& document);
    /// All that this version knows.
    QJsonObject writeJson() const;
    /// What is to be saved.
    QJsonObject playersOptions() const;
    QJsonObject mergedInto(const QJsonObject& file, const QJsonObject& options) const;
    QString filePath() const;

    std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    /// By option number.
    std::vector<TOptionValue> values;
    THotkeyOptions hotkeyOptions;
    TClientWindowOptions clientWindow;
    TChatOptions chat;
    TWhiteBlacklistOptions whiteBlacklist;
    TSurveyInvitationOptions surveyInvitation;
    std::vector<int> buttonBar;
    std::set<QByteArray> pinned;
    bool rendererChangeConfirmationRequired = false;

    /// The file as this client last read or wrote it.
    QJsonObject fileDocument;
    /// What this version knew of it.
    QJsonObject savedOptions;
    /// The player's own while those of the tutorial are in force.
    std::optional<QJsonObject> playersDocument;
    QString errorText;
    std::vector<TSignal> gatheredSignals;
};

}
