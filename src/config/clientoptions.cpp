#include "config/clientoptions.h"

#include "config/settingsfile.h"
#include "shared/files/velmofilesystemhelper.h"

#include <algorithm>
#include <array>
#include <functional>
#include <numeric>
#include <QJsonDocument>
#include <QTimer>

namespace velmo::config {
namespace {

using TGroup = void (TClientOptions::*)();

constexpr TGroup ActionBars = &TClientOptions::actionBarsOptionsChanged;
constexpr TGroup AppearanceLists = &TClientOptions::appearanceTypeListModelOptionsChanged;
constexpr TGroup CharacterSelection = &TClientOptions::characterSelectionControllerOptionsChanged;
constexpr TGroup ChatView = &TClientOptions::chatChannelControllerOptionsChanged;
constexpr TGroup ChatHandler = &TClientOptions::chatProtocolMessageHandlerOptionsChanged;
constexpr TGroup Containers = &TClientOptions::containerStorageControllerOptionsChanged;
constexpr TGroup Schemes = &TClientOptions::controlOrLootSchemeOptionsChanged;
constexpr TGroup CreatureHud = &TClientOptions::creatureHUDRenderProviderOptionsChanged;
constexpr TGroup CreatureMarks = &TClientOptions::creatureMarksOptionsChanged;
constexpr TGroup PlaytimeIndicator = &TClientOptions::dailyRemainingTournamentPlaytimeIndicatorControllerOptionsChanged;
constexpr TGroup GameWindow = &TClientOptions::gameWindowControllerOptionsChanged;
constexpr TGroup ItemTracking = &TClientOptions::itemTrackingStorageOptionsChanged;
constexpr TGroup MapWindow = &TClientOptions::mapWindowControllerOptionsChanged;
constexpr TGroup Market = &TClientOptions::marketOtpionsChanged;
constexpr TGroup MouseCursors = &TClientOptions::mouseCursorControllerOptionsChanged;
constexpr TGroup RotateKeys = &TClientOptions::rotateKeyOptionsChanged;
constexpr TGroup Screenshots = &TClientOptions::screenshotMangerOptionsChanged;
constexpr TGroup StatusBar = &TClientOptions::statusBarEnabledChanged;
constexpr TGroup StatusPanel = &TClientOptions::statusPanelEnabledChanged;

/// A numbered option. The type of the default is the option's type; std::monostate is a date that never was.
struct TOption {
    EClientOption number;
    const char* key;
    std::variant<bool, int, float, const char*, std::monostate> defaultValue;
    std::array<TGroup, 4> groups{};
    TOptionLimits limits{};
};

/// Players' files hold these keys, the misspelt ones, too.
constexpr TOption Options[] = {
    {EClientOption::ActionBarLocked, "actionBarLocked", false, {ActionBars}},
    {EClientOption::ActionBarShowAction1, "actionBarShowAction1", true, {ActionBars}},
    {EClientOption::ActionBarShowAction2, "actionBarShowAction2", false, {ActionBars}},
    {EClientOption::ActionButtonAllowTooltip, "actionButtonAllowTooltip", true, {ActionBars}},
    {EClientOption::ActionButtonShowAmount, "actionButtonShowAmount", true, {ActionBars}},
    {EClientOption::ActionButtonShowCooldownNumber, "actionButtonShowCooldownNumber", true, {ActionBars}},
    {EClientOption::ActionButtonShowGraphicalCooldown, "actionButtonShowGraphicalCooldown", true, {ActionBars}},
    {EClientOption::ActionButtonShowHotkey, "actionButtonShowHotkey", true, {ActionBars}},
    {EClientOption::ActionButtonShowSpellParameters, "actionButtonShowSpellParameters", true, {ActionBars}},
    {EClientOption::CharacterSelectionShowHidden, "characterSelectionShowHidden", false, {CharacterSelection}},
    {EClientOption::CharacterSelectionShowOutfits, "characterSelectionShowOutfits", true, {CharacterSelection}},
    {EClientOption::CharacterSelectionSortAscendingOrder,
     "characterSelectionSortAscendingOrder",
     true,
     {CharacterSelection}},
    {EClientOption::CharacterSelectionSortColumn, "characterSelectionSortColumn", 1, {CharacterSelection}, {0, 5}},
    {EClientOption::ConsoleShowJoinLeaveMessages, "consoleShowJoinLeaveMessages", true, {ChatHandler}},
    {EClientOption::ConsoleShowEventMessages, "consoleShowEventMessages", true, {ChatHandler}},
    {EClientOption::ConsoleShowInfoMessages, "consoleShowInfoMessages", true, {ChatHandler}},
    {EClientOption::ConsoleShowLevels, "consoleShowLevels", true, {ChatView}},
    {EClientOption::ConsoleShowStatusMessagesOfOthers, "consoleShowStatusMessagesOfOthers", true, {ChatHandler}},
    {EClientOption::ConsoleShowStatusMessagesOwn, "consoleShowStatusMessagesOwn", true, {ChatHandler}},
    {EClientOption::ConsoleShowTimestamps, "consoleShowTimestamps", true, {ChatView}},
    {EClientOption::ControlSchemeIndex, "controlSchemeIndex", 1, {Schemes}, {1, 3}},
    {EClientOption::DragAndDropDefaultActionIsMoveAll, "dragAndDropDefaultActionIsMoveAll", false},
    {EClientOption::KeyboardDelayMs, "keyboardDelayMs", 250, {}, {50, 1000}},
    {EClientOption::LootSchemeIndex, "lootSchemeIndex", 0, {Schemes}, {0, 2}},
    {EClientOption::RotateWithAlt, "rotateWithAlt", false, {RotateKeys}},
    {EClientOption::RotateWithCtrl, "rotateWithCtrl", true, {RotateKeys}},
    {EClientOption::RotateWithShift, "rotateWithShift", false, {RotateKeys}},
    {EClientOption::KeyboardDelayUseDefault, "keyboardDelayUseDefault", true},
    {EClientOption::LightAmbientLevel, "lightAmbientLevel", 0.25f, {}, {0, 1}},
    {EClientOption::LightLevelSeparatorLevel, "lightLevelSeparatorLevel", 0.8f, {}, {0, 1}},
    {EClientOption::LightAttenuationCloudsIndoor, "lightAttenuationCloudsIndoor", 0.75f, {}, {0, 1}},
    {EClientOption::LightEffectsEnabled, "lightEffectsEnabled", true, {MapWindow}},
    {EClientOption::MapWindowHeight, "mapWindowHeight", 0},
    {EClientOption::GameWindowScaleOnlyByEvenMultiples, "gameWindowScaleOnlyByEvenMultiples", false, {MapWindow}},
    {EClientOption::GameWindowShowBoostedCreatureMessages,
     "gameWindowShowBoostedCreatureMessages",
     true,
     {ChatHandler}},
    {EClientOption::CombatShowFrames, "combatShowFrames", true, {CreatureMarks}},
    {EClientOption::GameWindowShowHotkeyUsageMessages, "gameWindowShowHotkeyUsageMessages", true, {ChatHandler}},
    {EClientOption::GameWindowShowLootMessages, "gameWindowShowLootMessages", true, {ChatHandler}},
    {EClientOption::GameWindowShowMessages, "gameWindowShowMessages", true, {ChatHandler}},
    {EClientOption::GameWindowShowOfflineTrainingMessages,
     "gameWindowShowOfflineTrainingMessages",
     true,
     {ChatHandler}},
    {EClientOption::GameWindowShowOthersSpells, "gameWindowShowOthersSpells", true, {ChatHandler}},
    {EClientOption::GameWindowShowOwnSpells, "gameWindowShowOwnSpells", true, {ChatHandler}},
    {EClientOption::GameWindowShowPotionMessages, "gameWindowShowPotionMessages", true, {ChatHandler}},
    {EClientOption::GameWindowShowPrivateMessages, "gameWindowShowPrivateMessages", true, {ChatHandler}},
    {EClientOption::CombatShowPvpFrames, "combatShowPvpFrames", true, {CreatureMarks}},
    {EClientOption::GameWindowShowStoreMessages, "gameWindowShowStoreMessages", true, {ChatHandler}},
    {EClientOption::GameWindowShowTextualEffects, "gameWindowShowTextualEffects", true, {ChatHandler, MapWindow}},
    {EClientOption::InspectPlayerAllowAllEnabled, "inspectPlayerAllowAllEnabled", false},
    {EClientOption::AutoChaseEnabled, "autoChaseEnabled", false},
    {EClientOption::QuickLootAllCorpsesOnCoordinateEnabled, "quickLootAllCorpsesOnCoordinateEnabled", true},
    {EClientOption::StoreAskBeforeBuyingProducts, "storeAskBeforeBuyingProducts", true},
    {EClientOption::StashAskBeforeStowContainerContent, "stashAskBeforeStowContainerContent", true},
    {EClientOption::QuickLogin, "quickLogin", false},
    {EClientOption::ConnectionStabilityOptimizationEnabled, "connectionStabilityOptimizationEnabled", false},
    {EClientOption::LinkCopyWarningEnabled, "linkCopyWarningEnabled", true},
    {EClientOption::AntialiasingMode, "antialiasingMode", 2, {MapWindow, GameWindow}, {0, 2}},
    {EClientOption::FrameRateLimit, "frameRateLimit", 60, {}, {10, 250}},
    {EClientOption::FrameRateLimitEnabled, "frameRateLimitEnabled", false},
    {EClientOption::RendererIndex, "rendererIndex", 0},
    {EClientOption::VSyncEnabled, "vSyncEnabled", true},
    {EClientOption::CreatureHudEnabled, "creatureHudEnabled", true, {CreatureHud}},
    {EClientOption::CreatureShowHealth, "creatureShowHealth", true, {CreatureHud}},
    {EClientOption::CreatureShowMarks, "creatureShowMarks", true, {CreatureHud}},
    {EClientOption::CreatureShowName, "creatureShowName", true, {CreatureHud}},
    {EClientOption::CreatureShowNpcIcon, "creatueShowNpcIcon", true, {CreatureHud}},
    {EClientOption::PlayerHudBarStyle, "playerHudBarStyle", true, {CreatureHud}},
    {EClientOption::PlayerHudEnabled, "playerHudEnabled", true, {CreatureHud}},
    {EClientOption::PlayerShowHealth, "playerShowHealth", true, {CreatureHud}},
    {EClientOption::PlayerShowMana, "playerShowMana", true, {CreatureHud}},
    {EClientOption::PlayerShowMarks, "playerShowMarks", true, {CreatureHud}},
    {EClientOption::PlayerShowName, "playerShowName", true, {CreatureHud}},
    {EClientOption::StatusBarEnabled, "statusBarEnabled", true, {StatusBar}},
    {EClientOption::StatusPanelEnabled, "statusPanelEnabled", true, {StatusPanel}},
    {EClientOption::MouseAnimatedCursor, "mouseAnimatedCursor", true, {MouseCursors}},
    {EClientOption::MouseBigCursor, "mouseBigCursor", false, {MouseCursors}},
    {EClientOption::ColorizeLootStyle,
     "colorizeLootStyle",
     1,
     {AppearanceLists, ItemTracking, Containers, ChatHandler},
     {0, 2}},
    {EClientOption::MouseHighlightTarget, "mouseHighlightTarget", true},
    {EClientOption::CooldownBarEnabled, "cooldownBarEnabled", true, {GameWindow}},
    {EClientOption::MouseSystemCursor, "mouseSystemCursor", false, {MouseCursors}},
    {EClientOption::CharTradePaymentRemindAgain, "charTradePaymentRemindAgain", 0},
    {EClientOption::LoginEmailAddress, "loginEmailAddress", ""},
    {EClientOption::EmergencyDialogVersion, "emergencyDialogVersion", 0},
    {EClientOption::RememberLoginEmail, "rememberLoginEmail", true},
    {EClientOption::ShowEMailAsPlainText, "showEMailAsPlainText", true},
    {EClientOption::SessionRemainLoggedIn, "sessionRemainLoggedIn", false},
    {EClientOption::MarketShowLockerOnly, "marketShowLockerOnly", false, {Market}},
    {EClientOption::ScreenshotsAchievementEnabled, "screenshotsAchievementEnabled", true},
    {EClientOption::ScreenshotsAutoScreenshotsEnabled, "screenshotsAutoScreenshotsEnabled", false},
    {EClientOption::ScreenshotsBestiaryFullEnabled, "screenshotsBestiaryFullEnabled", true},
    {EClientOption::ScreenshotsBestiaryPartlyEnabled, "screenshotsBestiaryPartlyEnabled", true},
    {EClientOption::ScreenshotsBossKillEnabled, "screenshotsBossKillEnabled", true},
    {EClientOption::ScreenshotsDeathPvEEnabled, "screenshotsDeathPvEEnabled", true},
    {EClientOption::ScreenshotsDeathPvPEnabled, "screenshotsDeathPvPEnabled", true},
    {EClientOption::ScreenshotsLevelUpEnabled, "screenshotsLevelUpEnabled", true},
    {EClientOption::ScreenshotsLowHitPointsEnabled, "screenshotsLowHitPointsEnabled", false},
    {EClientOption::ScreenshotsNewMaxDamageEnabled, "screenshotsNewMaxDamageEnabled", true},
    {EClientOption::ScreenshotsNewMaxHealingEnabled, "screenshotsNewMaxHealingEnabled", true},
    {EClientOption::ScreenshotsOnlyGameWindow, "screnshotsOnlyGameWindow", false, {Screenshots}},
    {EClientOption::ScreenshotsPlayerKillAssistEnabled, "screenshotsPlayerKillAssistEnabled", true},
    {EClientOption::ScreenshotsPlayerKillFullEnabled, "screenshotsPlayerKillFullEnabled", true},
    {EClientOption::ScreenshotsPvPAttackEnabled, "screenshotsPvPAttackEnabled", true},
    {EClientOption::ScreenshotsRewardChestEnabled, "screenshotsRewardChestEnabled", true},
    {EClientOption::ScreenshotsSkillUpEnabled, "screenshotsSkillUpEnabled", true},
    {EClientOption::ScreenshotsTrackedLootEnabled, "screenshotsTrackedLootEnabled", true},
    {EClientOption::ScreenshotsUseBacklog, "screenshotsUseBacklog", false, {Screenshots}},
    {EClientOption::OpenCharacterTrackingChannelOnLogin, "openCharacterTrackingChannelOnLogin", false},
    {EClientOption::ShowDailyRemainingTournamentPlaytimeIndicator,
     "showDailyRemainingTournamentPlaytimeIndicator",
     true,
     {PlaytimeIndicator}},
    {EClientOption::TournamentButtonLastHighlightDateTime, "tournamentButtonLastHighlightDateTime", std::monostate()},
};

constexpr int NumberOfOptions = std::ranges::max(Options, {}, &TOption::number).number + 1;

/// The row of every option, by number; null for a free number.
constexpr auto Rows = [] {
    std::array<const TOption*, NumberOfOptions> rows{};
    for (const TOption& option : Options)
        rows[option.number] = &option;
    return rows;
}();

/// The nearest value that the option can have.
template <typename Value>
Value withinLimits(int option, const Value& value)
{
    if constexpr (std::is_arithmetic_v<Value>)
        return static_cast<Value>(std::clamp<double>(value, Rows[option]->limits.lowest, Rows[option]->limits.highest));
    else
        return value;
}

QJsonValue writePinned(const std::set<QByteArray>& characters)
{
    QJsonArray array;
    for (const QByteArray& character : characters)
        array.append(QString::fromLatin1(character.toHex()));
    return array;
}

std::set<QByteArray> readPinned(const QJsonArray& json)
{
    std::set<QByteArray> characters;
    for (const QJsonValue& character : json)
        characters.insert(QByteArray::fromHex(character.toString().toLatin1()));
    return characters;
}

/// Tells the entries of a list apart: a hotkey by its key, or by what it does if it has none, an action button by its
/// place, all others by themselves.
QString identityOf(const QJsonValue& entry)
{
    if (!entry.isObject())
        return entry.toVariant().toString();
    if (entry["keysequence"] == "")
        return QJsonDocument(actionSettingWrittenHere(entry["actionsetting"].toObject())).toJson();
    const QString key = entry["keysequence"].toString();
    const QString spelledHere = QKeySequence::fromString(key).toString();
    return QStringList{spelledHere.isEmpty() ? key : spelledHere, entry["actionBar"].toVariant().toString(),
                       entry["actionButton"].toVariant().toString()}
        .join(' ');
}

std::map<QString, QJsonValue> entriesOf(const QJsonArray& list)
{
    std::map<QString, QJsonValue> entries;
    for (const QJsonValue& entry : list)
        entries.emplace(identityOf(entry), entry);
    return entries;
}

/// The list in the order that it has now. The entries that weren't changed are as the file has them.
QJsonArray withChangedEntries(const QJsonArray& current, const QJsonArray& before, const QJsonArray& now)
{
    const auto inFile = entriesOf(current), old = entriesOf(before), own = entriesOf(now);
    QJsonArray merged;
    for (const QJsonValue& entry : now) {
        const QString identity = identityOf(entry);
        const auto oldEntry = old.find(identity);
        if (oldEntry == old.end() || oldEntry->second != entry)
            merged.append(entry);
        else if (const auto found = inFile.find(identity); found != inFile.end())
            merged.append(found->second);
    }
    for (const QJsonValue& entry : current)
        if (const QString identity = identityOf(entry); !old.contains(identity) && !own.contains(identity))
            merged.append(entry);
    return merged;
}

/// The current value with what has changed from "before" to "now". Whatever else it holds stays: another client may
/// have written it, also one that knows more than this.
QJsonValue withChanges(const QJsonValue& current, const QJsonValue& before, const QJsonValue& now)
{
    if (now == before)
        return current;
    if (now.isArray() && before.isArray() && current.isArray())
        return withChangedEntries(current.toArray(), before.toArray(), now.toArray());
    // What another client has removed comes back as a whole.
    if (!now.isObject() || !before.isObject() || !current.isObject())
        return now;

    QJsonObject object = current.toObject();
    for (const QString& key : before.toObject().keys() + now.toObject().keys())
        object.insert(key, withChanges(current[key], before[key], now[key]));
    return object;
}

}

TClientOptions::TClientOptions()
    : values(NumberOfOptions), hotkeyOptions(THotkeyOptions::defaults()), buttonBar(NumberOfBarButtons)
{
    const auto toValue = [](auto value) -> TOptionValue {
        if constexpr (std::is_same_v<decltype(value), const char*>)
            return QString::fromLatin1(value);
        else if constexpr (std::is_same_v<decltype(value), std::monostate>)
            return QDateTime();
        else
            return value;
    };
    for (const TOption& option : Options)
        values[option.number] = std::visit(toValue, option.defaultValue);
    std::iota(buttonBar.begin(), buttonBar.end(), 0);
}

TClientOptions::TClientOptions(std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper) : TClientOptions()
{
    this->fileSystemHelper = std::move(fileSystemHelper);
    try {
        fileDocument = settingsOf(this->fileSystemHelper->readClientOptions(), filePath());
    } catch (const std::exception& error) {
        errorText = *error.what() ? QString::fromUtf8(error.what()) : QStringLiteral("Unknown exception");
        qCritical().noquote() << errorText;
    }
    readJson(fileDocument);
    savedOptions = writeJson();
    gatheredSignals.clear();
}

TClientOptions::~TClientOptions() = default;

template <typename Value>
const Value& TClientOptions::value(int option) const
{
    if (option >= 0 && option < NumberOfOptions && Rows[option])
        if (const Value* value = std::get_if<Value>(&values[option]))
            return *value;
    throw std::out_of_range("No option of this type has the number " + std::to_string(option));
}

template <typename Value>
void TClientOptions::setValue(int option, const Value& value)
{
    const Value& held = this->value<Value>(option);
    const Value allowed = withinLimits(option, value);
    if (held == allowed)
        return;
    values[option] = allowed;
    announce(option);
}

template <typename Record>
void TClientOptions::setRecord(Record& stored, const Record& record, TSignal changed)
{
    if (stored == record)
        return;
    stored = record;
    emit std::invoke(changed, this);
}

void TClientOptions::announce(int option)
{
    if (gatheredSignals.empty())
        QTimer::singleShot(0, this, &TClientOptions::emitGathered);
    for (const TSignal group : Rows[option]->groups)
        if (group && std::ranges::find(gatheredSignals, group) == gatheredSignals.end())
            gatheredSignals.push_back(group);
    emit optionChanged(option);
}

void TClientOptions::emitGathered()
{
    for (const TSignal group : std::exchange(gatheredSignals, {}))
        emit std::invoke(group, this);
}

bool TClientOptions::getBoolOption(int option) const
{
    return value<bool>(option);
}

int TClientOptions::getIntOption(int option) const
{
    return value<int>(option);
}

float TClientOptions::getFloatOption(int option) const
{
    return value<float>(option);
}

QString TClientOptions::getStringOption(int option) const
{
    return value<QString>(option);
}

QDateTime TClientOptions::getDateTimeOption(int option) const
{
    return value<QDateTime>(option);
}

void TClientOptions::setBoolOption(int option, bool value)
{
    setValue(option, value);
}

void TClientOptions::setIntOption(int option, int value)
{
    setValue(option, value);
}

void TClientOptions::setFloatOption(int option, float value)
{
    setValue(option, value);
}

void TClientOptions::setStringOption(int option, const QString& value)
{
    setValue(option, value);
}

void TClientOptions::setDateTimeOption(int option, const QDateTime& value)
{
    setValue(option, value);
}

QVariant TClientOptions::getOption(int option) const
{
    return std::visit([](const auto& held) { return QVariant(held); }, values.at(option));
}

void TClientOptions::setOption(int option, const QVariant& value)
{
    std::visit([&]<typename Value>(const Value&) { setValue(option, value.value<Value>()); }, values.at(option));
}

TOptionLimits TClientOptions::limits(int option)
{
    return Rows[option]->limits;
}

void TClientOptions::setHotkeyOptions(const THotkeyOptions& options)
{
    setRecord(hotkeyOptions, options, &TClientOptions::hotkeyOptionsChanged);
}

const THotkeySet& TClientOptions::getCurrentHotkeySet() const
{
    static const THotkeySet NoSet;
    const auto set = hotkeyOptions.hotkeySets.find(hotkeyOptions.currentHotkeySetName);
    return set == hotkeyOptions.hotkeySets.end() ? NoSet : set->second;
}

void TClientOptions::storeCurrentHotkeySet(const THotkeySet& set)
{
    if (set == getCurrentHotkeySet())
        return;
    hotkeyOptions.hotkeySets[hotkeyOptions.currentHotkeySetName] = set;
    emit hotkeyOptionsChanged();
}

void TClientOptions::setClientWindowOptions(const TClientWindowOptions& options)
{
    setRecord(clientWindow, options, &TClientOptions::clientWindowOptionsChanged);
}

void TClientOptions::setChatOptions(const TChatOptions& options)
{
    setRecord(chat, options, &TClientOptions::chatOptionsChanged);
}

void TClientOptions::setWhiteBlacklistOptions(const TWhiteBlacklistOptions& options)
{
    setRecord(whiteBlacklist, options, &TClientOptions::whiteBlacklistOptionsChanged);
}

void TClientOptions::setSurveyInvitationOptions(const TSurveyInvitationOptions& options)
{
    setRecord(surveyInvitation, options, &TClientOptions::surveyInvitationOptionsChanged);
}

void TClientOptions::setButtonBarOptions(const std::vector<int>& buttons)
{
    setRecord(buttonBar, buttons, &TClientOptions::buttonBarOptionsChanged);
}

void TClientOptions::setPinnedCharacters(const std::set<QByteArray>& characters)
{
    setRecord(pinned, characters, &TClientOptions::characterSelectionControllerOptionsChanged);
}

QByteArray TClientOptions::toJson() const
{
    return QJsonDocument(mergedInto(fileDocument, playersOptions())).toJson();
}

void TClientOptions::readJson(const QJsonObject& document)
{
    const QJsonObject options = document["options"].toObject();
    for (const TOption& option : Options) {
        TOptionValue value = values[option.number];
        const auto read = [&](auto& held) {
            readValue(options[QLatin1String(option.key)], held);
            setValue(option.number, held);
        };
        std::visit(read, value);
    }

    THotkeyOptions hotkeys = hotkeyOptions;
    hotkeys.readJson(document["hotkeyOptions"].toObject());
    setHotkeyOptions(hotkeys);

    const auto readRecord = [&](const char* key, auto record, auto setter) {
        readValue(document[QLatin1String(key)], record);
        (this->*setter)(record);
    };
    readRecord("clientWindowOptions", clientWindow, &TClientOptions::setClientWindowOptions);
    readRecord("chatOptions", chat, &TClientOptions::setChatOptions);
    readRecord("whiteBlacklistOptions", whiteBlacklist, &TClientOptions::setWhiteBlacklistOptions);
    readRecord("survey", surveyInvitation, &TClientOptions::setSurveyInvitationOptions);
    if (std::vector<int> buttons; readValue(document["buttonBarOptions"], buttons)) {
        std::erase_if(buttons, [](int button) { return button < 0 || button >= NumberOfBarButtons; });
        setButtonBarOptions(buttons);
    }
    if (document["pinnedCharacters"].isArray())
        setPinnedCharacters(readPinned(document["pinnedCharacters"].toArray()));
    readValue(document["rendererChangeConfirmationRequired"], rendererChangeConfirmationRequired);
}

QJsonObject TClientOptions::writeJson() const
{
    QJsonObject options;
    for (const TOption& option : Options)
        options[QLatin1String(option.key)] =
            std::visit([](const auto& held) { return writeValue(held); }, values[option.number]);

    return {{"options", options},
            {"hotkeyOptions", hotkeyOptions.toJson()},
            {"clientWindowOptions", writeValue(clientWindow)},
            {"chatOptions", writeValue(chat)},
            {"whiteBlacklistOptions", writeValue(whiteBlacklist)},
            {"survey", writeValue(surveyInvitation)},
            {"buttonBarOptions", writeValue(buttonBar)},
            {"pinnedCharacters", writePinned(pinned)},
            {"rendererChangeConfirmationRequired", rendererChangeConfirmationRequired}};
}

QJsonObject TClientOptions::playersOptions() const
{
    if (!playersDocument)
        return writeJson();
    // The window was moved by the player, not by the tutorial.
    QJsonObject document = *playersDocument;
    document["clientWindowOptions"] = writeValue(clientWindow);
    return document;
}

QJsonObject TClientOptions::mergedInto(const QJsonObject& file, const QJsonObject& options) const
{
    return file.isEmpty() ? options : withChanges(file, savedOptions, options).toObject();
}

void TClientOptions::switchToTutorialOptions()
{
    if (playersDocument || !fileSystemHelper)
        return;
    const QJsonObject tutorial = fileSystemHelper->readTutorialClientOptions().object();
    playersDocument = writeJson();
    readJson(tutorial);
}

void TClientOptions::switchToPlayersOptions()
{
    if (!playersDocument)
        return;
    const QJsonObject document = playersOptions();
    playersDocument.reset();
    readJson(document);
}

void TClientOptions::reload()
{
    if (!fileSystemHelper)
        return;
    const TClientOptions loaded(fileSystemHelper);
    QJsonObject options = loaded.writeJson();
    options.remove("clientWindowOptions");
    readJson(options);
    fileDocument = loaded.fileDocument;
    savedOptions = loaded.savedOptions;
}

void TClientOptions::save()
{
    try {
        saveToJsonFile();
    } catch (const std::runtime_error& error) {
        const QString reason = *error.what() ? QString::fromUtf8(error.what()) : QStringLiteral("Unknown exception");
        emit failedToSaveClientOptions(QStringLiteral("Velmo could not save your configuration:\n%1").arg(reason));
    }
}

void TClientOptions::saveToJsonFile()
{
    if (!fileSystemHelper)
        return;

    const shared::TSharedFileLock lock(filePath());
    QJsonObject current;
    try {
        current = settingsOf(fileSystemHelper->readClientOptions(), filePath());
    } catch (const std::runtime_error&) {
        keepUnreadableFile(filePath());
    }

    const QJsonObject options = playersOptions();
    const QJsonObject merged = mergedInto(current, options);
    if (merged != current)
        fileSystemHelper->writeClientOptions(QJsonDocument(merged));
    fileDocument = merged;
    savedOptions = options;
}

QString TClientOptions::filePath() const
{
    return fileSystemHelper->configFilePath(shared::ClientOptionsFileName);
}

}
