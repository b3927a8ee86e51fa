#include "gamewindow/options/optionsmenudialogcontroller.h"

#include "chat/chatmodemanager.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/files/velmofilesystemhelper.h"
#include "shared/guardedcall.h"
#include "systemsurvey/slidingfpscounter.h"

namespace velmo::gamewindow {

using namespace input;
using T = TOptionsMenuDialogController;

namespace {

using TEntries = std::vector<TOptionEntry*>;

/// What stands side by side, line by line.
QVariantList arrangeInLines(const TEntries& entries, int columns)
{
    std::vector<QList<QObject*>> lines;
    if (columns == 1) {
        for (TOptionEntry* entry : entries) {
            if (!entry->isBeside() || lines.empty())
                lines.emplace_back();
            lines.back() += entry;
        }
    } else {
        // The check box that the others need has a line of its own.
        const auto first = std::ranges::find_if(entries, &TOptionEntry::isIndented);
        const bool hasHead = first != entries.end() && first != entries.begin();
        const std::size_t start = hasHead ? std::size_t(first - entries.begin()) : 0;
        lines.resize((entries.size() - start + columns - 1) / columns);
        for (std::size_t i = start; i < entries.size(); ++i)
            lines[(i - start) % lines.size()] += entries[i];
        if (hasHead)
            lines.insert(lines.begin(), QList<QObject*>(entries.begin(), first));
    }

    QVariantList arranged;
    for (const QList<QObject*>& line : lines)
        arranged.append(QVariant::fromValue(line));
    return arranged;
}

constexpr char FoundHotkeys[] = "OptionsFoundHotkeys.qml";

QString textsOf(const std::vector<const char*>& keys)
{
    QString texts;
    for (const char* key : keys)
        texts += qtTrId(key) + ' ';
    return texts;
}

}

TOptionsMenuDialogController::TOptionsMenuDialogController(
    std::shared_ptr<config::TClientOptions> options, std::shared_ptr<systemsurvey::TSlidingFPSCounter> frameRateCounter,
    std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
    std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager,
    std::shared_ptr<chat::TChatModeManager> chatModeManager, std::shared_ptr<minimap::TMinimapServices> minimapServices,
    QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TDialogControllerBase(qmlEngine, parentItem)
    , clientOptions(std::move(options))
    , frameRateCounter(std::move(frameRateCounter))
    , fileSystemHelper(fileSystemHelper)
    , chatModeManager(std::move(chatModeManager))
    , hotkeys(clientOptions, std::move(eventFilterManager), qmlEngine, parentItem, nullptr)
    , backup(clientOptions, std::move(fileSystemHelper), std::move(minimapServices), qmlEngine, parentItem)
    , buttonBar(clientOptions)
    , questionDialog(qmlEngine, parentItem)
{
    for (const TOptionPage& page : optionPages()) {
        entries.emplace_back();
        for (const TOptionGroup& group : page.groups)
            for (const TOptionRow& row : group.rows)
                entries.back().push_back(
                    new TOptionEntry(row, clientOptions, this, group.explainsRows ? group.caption : nullptr));
    }
    connect(clientOptions.get(), &config::TClientOptions::optionChanged, this, &T::onOptionChanged);
    connect(&hotkeys, &THotkeysPage::publishGameAction, this, &T::publishGameAction);
    connect(&backup, &TBackupPage::optionsLoaded, this, &T::onBackupLoaded);
    connect(&backup, &TBackupPage::aboutToSave, this, &T::aboutToSaveBackup);
    connect(&backup, &TBackupPage::standAloneClientMinimapImportRequest, this,
            &T::standAloneClientMinimapImportRequest);
    connect(&backup, &TBackupPage::flashClientMinimapImportRequest, this, &T::flashClientMinimapImportRequest);
    connect(&questionDialog, &TMessageDialogController::acceptClicked, this, &T::resetCurrentPage);
}

TOptionsMenuDialogController::~TOptionsMenuDialogController()
{
    destroyItems();
}

void TOptionsMenuDialogController::open(int page)
{
    if (!contentItem) {
        keepAll();
        // A key that is set there works as soon as the dialog is closed.
        hotkeys.setForChatOn(chatModeManager->isOn());
    }
    ensureItemCreated();
    setCurrentPage(page);
    show();
}

void TOptionsMenuDialogController::close()
{
    hotkeys.close();
    backup.close();
    buttonBar.close();
    questionDialog.destroyItems();
    TDialogControllerBase::close();
}

void TOptionsMenuDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/OptionsMenuDialog.qml");
}

void TOptionsMenuDialogController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    // A game begins or ends, or the client does.
    if (contentItem)
        onCancelClicked();
    hotkeys.setGameSession(session);
    backup.setGameSession(session);
}

void TOptionsMenuDialogController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    hotkeys.handleGameAction(action);
    act(action, this, [this](const TGameActionOpenOptionsMenuDialog& opening) {
        open(opening.page == EOptionsPage::Hotkeys ? HotkeysPage : ControlsPage);
    });
}

void TOptionsMenuDialogController::publish(int actionType)
{
    emit publishGameAction(makeGameAction<TGameActionSimple>(actionType));
}

void TOptionsMenuDialogController::onManualClicked()
{
    publish(EGameActionType::OpenManualUrl);
}

void TOptionsMenuDialogController::onQuestionsClicked()
{
    publish(EGameActionType::OpenFaqUrl);
}

void TOptionsMenuDialogController::openScreenshotFolder()
{
    shared::callGuarded(this,
                        [this] { fileSystemHelper->openFolderInFileBrowser(fileSystemHelper->screenshotsFolder()); });
}

void TOptionsMenuDialogController::updateFrameRate()
{
    const int current = isShown() ? qRound(frameRateCounter->currentFramesPerSecond()) : 0;
    if (std::exchange(frameRate, current) != current)
        emit frameRateChanged();
}

// The pages

QVariantList TOptionsMenuDialogController::getPages() const
{
    QVariantList pages;
    for (const TOptionPage& page : optionPages())
        pages.append(QVariantMap{{"sign", page.sign}, {"caption", qtTrId(page.caption)}, {"document", page.document}});
    return pages;
}

void TOptionsMenuDialogController::setCurrentPage(int page)
{
    currentPage = std::clamp(page, 0, int(entries.size()) - 1);
    emit currentPageChanged();
    search({});
}

QVariantList TOptionsMenuDialogController::getGroups() const
{
    const TOptionPage& page = optionPages()[currentPage];
    if (page.document)
        return {};

    QVariantList groups;
    auto entry = entries[currentPage].begin();
    for (const TOptionGroup& group : page.groups) {
        const TEntries ofGroup(entry, entry + std::ssize(group.rows));
        entry += std::ssize(group.rows);
        groups.append(QVariantMap{{"caption", qtTrId(group.caption)},
                                  {"isHalf", group.isHalf},
                                  {"columns", group.columns},
                                  {"documents", group.document ? QStringList(group.document) : QStringList()},
                                  {"lines", arrangeInLines(ofGroup, group.columns)}});
    }
    return groups;
}

QVariantList TOptionsMenuDialogController::getSearchedGroups() const
{
    QVariantList groups;
    for (int page = 0; page < std::ssize(entries); ++page) {
        QStringList documents;
        for (const TOptionGroup& group : optionPages()[page].groups)
            if (!group.documentTexts.empty())
                documents += group.document;
        if (page == HotkeysPage)
            documents.prepend(FoundHotkeys);
        groups.append(QVariantMap{{"caption", qtTrId(optionPages()[page].caption)},
                                  {"columns", 1},
                                  {"documents", documents},
                                  {"lines", arrangeInLines(entries[page], 1)}});
    }
    return groups;
}

QVariantList TOptionsMenuDialogController::getFindings() const
{
    QVariantList counts;
    for (int page = 0; page < std::ssize(entries); ++page) {
        const auto options = std::ranges::count_if(entries[page], &TOptionEntry::getIsFound);
        const auto documents = std::ranges::count_if(optionPages()[page].groups, [this](const TOptionGroup& group) {
            return foundDocuments.contains(group.document);
        });
        counts.append(int(options + documents) + (page == HotkeysPage ? hotkeys.countRows() : 0));
    }
    return counts;
}

void TOptionsMenuDialogController::search(const QString& text)
{
    const QString words = text.trimmed();
    if (std::exchange(searchText, words) == words)
        return;
    const TOptionSearch search(searchText);
    hotkeys.filter(searchText);
    foundDocuments = hotkeys.countRows() > 0 ? QStringList(FoundHotkeys) : QStringList();
    for (int page = 0; page < std::ssize(entries); ++page) {
        auto entry = entries[page].begin();
        for (const TOptionGroup& group : optionPages()[page].groups) {
            const QString captions = textsOf({optionPages()[page].caption, group.caption});
            for (int row = 0; row < std::ssize(group.rows); ++row)
                (*entry++)->search(search, captions);
            if (!group.documentTexts.empty() && search.finds(captions + textsOf(group.documentTexts)))
                foundDocuments += group.document;
            if (group.document == QLatin1String("OptionsButtonBar.qml"))
                buttonBar.search(search, captions);
        }
    }
    emit searched();
}

// What was chosen

void TOptionsMenuDialogController::onOptionChanged(int option)
{
    for (const TEntries& page : entries)
        for (TOptionEntry* entry : page)
            entry->onOptionChanged(option);
    if (!contentItem)
        return;
    actionBars.load(*clientOptions);
    namesPreview.load(*clientOptions);
}

void TOptionsMenuDialogController::keepAll()
{
    for (const TEntries& page : entries)
        for (TOptionEntry* entry : page)
            entry->keep();
    keptHotkeys = clientOptions->getHotkeyOptions();
    hotkeys.keepPreset();
    hasKeptTutorial = clientOptions->areTutorialOptionsInForce();
    buttonBar.keep();
    actionBars.untickClearing();
    actionBars.load(*clientOptions);
    namesPreview.load(*clientOptions);
}

void TOptionsMenuDialogController::onBackupLoaded()
{
    // Whether a renderer from another computer shall stay has to be asked.
    for (TOptionEntry* entry : entries[GraphicsPage])
        entry->resetTo(*clientOptions);
    keepAll();
}

void TOptionsMenuDialogController::onApplyClicked()
{
    emptyChosenActionBars();
    keepAll();
}

void TOptionsMenuDialogController::onOkClicked()
{
    onApplyClicked();
    close();
}

void TOptionsMenuDialogController::onCancelClicked()
{
    if (hasKeptTutorial == clientOptions->areTutorialOptionsInForce())
        takeAllBack();
    close();
}

void TOptionsMenuDialogController::takeAllBack()
{
    for (const TEntries& page : entries)
        for (TOptionEntry* entry : page)
            entry->takeBack();
    clientOptions->setHotkeyOptions(keptHotkeys);
    buttonBar.takeBack();
}

void TOptionsMenuDialogController::emptyChosenActionBars()
{
    config::THotkeySet preset = clientOptions->getCurrentHotkeySet();
    if (actionBars.clearActionBar1)
        preset.actionBars.erase(1);
    if (actionBars.clearActionBar2)
        preset.actionBars.erase(2);
    clientOptions->storeCurrentHotkeySet(preset);
}

void TOptionsMenuDialogController::onStandardValuesClicked()
{
    const QString question =
        currentPage == HotkeysPage
            ? hotkeys.questionForStandard()
            : qtTrId("options_standard_values_question").arg(qtTrId(optionPages()[currentPage].caption));
    questionDialog.showMessage(qtTrId("options_standard_values"), question, createYesNoMessageDialogButtons());
}

void TOptionsMenuDialogController::resetCurrentPage()
{
    const config::TClientOptions standard;
    for (TOptionEntry* entry : entries[currentPage])
        entry->resetTo(standard);
    if (currentPage == ActionBarsPage)
        actionBars.untickClearing();
    else if (currentPage == HotkeysPage)
        hotkeys.resetToStandard();
    else if (currentPage == InterfacePage)
        buttonBar.resetTo(standard);
}

}
