#include "gamewindow/news/newsdialogcontroller.h"

#include "game/igamesession.h"
#include "gamewindow/mousecursorcontroller.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "news/newsprotocolmessagehandler.h"
#include "shared/qmlsupport/pictureaccess.h"

#include <algorithm>
#include <QFile>

namespace velmo::gamewindow {

using namespace input;
using namespace news;
using T = TNewsDialogController;

namespace {

struct TCategory {
    ENewsCategory category;
    const char* name;
    const char* description;
    const char* image;
};

/// In the order of the tabs.
constexpr TCategory Categories[] = {
    {ENewsCategory::GameContents, QT_TRID_NOOP("news_category_gamecontents"),
     QT_TRID_NOOP("news_category_gamecontents_tooltip"), "/images/news/icon-news-game-content.png"},
    {ENewsCategory::ClientFeatures, QT_TRID_NOOP("news_category_clientfeatures"),
     QT_TRID_NOOP("news_category_clientfeatures_tooltip"), "/images/news/icon-news-client-features.png"},
    {ENewsCategory::UsefulInfo, QT_TRID_NOOP("news_category_usefulinfo"),
     QT_TRID_NOOP("news_category_usefulinfo_tooltip"), "/images/news/icon-news-useful-info.png"},
    {ENewsCategory::MajorUpdates, QT_TRID_NOOP("news_category_majorupdates"),
     QT_TRID_NOOP("news_category_majorupdates_tooltip"), "/images/news/icon-news-major-updates.png"},
    {ENewsCategory::Support, QT_TRID_NOOP("news_category_support"), QT_TRID_NOOP("news_category_support_tooltip"),
     "/images/news/icon-news-support.png"},
};

int indexOf(ENewsCategory category)
{
    return int(std::ranges::find(Categories, category, &TCategory::category) - Categories);
}

std::shared_ptr<shared::TJsonDocumentHttpPostSender> newSender()
{
    return std::make_shared<shared::TJsonDocumentHttpPostSender>();
}

}

TNewsDialogController::TNewsDialogController(QQmlEngine* engine, QQuickItem* parentItem, const QUrl& serviceUrl,
                                             std::shared_ptr<TNewsStorage> storage)
    : TSessionDialog(engine, parentItem)
    , storage(std::move(storage))
    , requestUploader(serviceUrl, this->storage, newSender())
    , viewsUploader(serviceUrl, newSender())
{
    // News may show pictures from there.
    shared::TPictureAccess::permitHostOf(serviceUrl);
    constexpr int RefreshDelay = 1000;
    refreshTimer.setSingleShot(true);
    refreshTimer.setInterval(RefreshDelay);
    connect(&refreshTimer, &QTimer::timeout, this, &T::querySummary);
    connect(this->storage.get(), &TNewsStorage::contentsChanged, this, &T::onNewsStorageContentsChanged);
    connect(&requestUploader, &TNewsRequestUploader::newsQueryFailed, this, &T::onNewsQueryFailed);
    // The storage comes first, so that the dialog finds the new entries there.
    connect(&requestUploader, &TNewsRequestUploader::receivedNewsEntries, this->storage.get(),
            &TNewsStorage::applyNewsDataFromServer);
    connect(&requestUploader, &TNewsRequestUploader::receivedNewsEntries, this, &T::onReceivedNewsEntries);
    onNewsStorageContentsChanged();
}

void TNewsDialogController::onGameSessionChanged()
{
    handler = gameSession ? gameSession->getNewsProtocolMessageHandler() : nullptr;
    if (!handler)
        return;
    handler->setNewsStorage(storage);
    follow(this, &T::markGameNewsAsRead, handler.get(), &TNewsProtocolMessageHandler::markGameNewsAsRead);
    refreshTimer.start();
}

void TNewsDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/NewsDialog.qml");
}

QVariantList TNewsDialogController::categoryList()
{
    QVariantList list;
    for (const TCategory& category : Categories)
        list.append(QVariantMap{{"name", qtTrId(category.name)},
                                {"description", qtTrId(category.description)},
                                {"imageUrl", category.image}});
    return list;
}

ENewsCategory TNewsDialogController::selectedCategory() const
{
    return Categories[selectedCategoryIndex].category;
}

int TNewsDialogController::maxEntryCount() const
{
    return storage->categoryCount(selectedCategory());
}

int TNewsDialogController::queriedEntriesEnd() const
{
    return std::min(maxEntryCount(), firstEntry + EntriesPerPage);
}

QString TNewsDialogController::stylesheet()
{
    static const QString Sheet = [] {
        QFile file(":/css/news.css");
        file.open(QIODevice::ReadOnly);
        return "<style type=\"text/css\">\n" + QString::fromUtf8(file.readAll()) + "\n</style>\n";
    }();
    return Sheet;
}

void TNewsDialogController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    act(
        action, this, [this](const TGameActionOpenNewsDialog& opening) { openNewsOfType(ENewsType(opening.newsType)); },
        [this](const TGameActionOpenNewsDialogWithCategory& opening) {
            showDialog();
            selectMainCategory(indexOf(ENewsCategory(opening.category)));
        },
        on(EGameActionType::RefreshCompendiumNews, &TNewsDialogController::querySummary));
}

void TNewsDialogController::openNewsOfType(ENewsType type)
{
    pendingType = type;
    if (type == ENewsType::Regular || openEntryOfPendingType())
        showDialog();
}

bool TNewsDialogController::openEntryOfPendingType()
{
    const auto entry = storage->findEntryOfType(pendingType);
    if (!entry)
        return false;
    pendingType = ENewsType::Regular;
    selectedCategoryIndex = indexOf(entry->category);
    firstEntry = entry->index / EntriesPerPage * EntriesPerPage;
    autoOpenEntry = entry->id;
    emit selectedCategoryChanged();
    storage->markRead(entry->id);
    emit markGameNewsAsRead(entry->id, false);
    return true;
}

void TNewsDialogController::showDialog()
{
    hasPlayerNavigated = false;
    querySummary();
    onNewsStorageContentsChanged();
    ensurePage();
    if (isShown())
        return;
    ensureItemCreated();
    show();
    linkHoverChanged(false);
}

void TNewsDialogController::close()
{
    TSessionDialog::close();
    linkHoverChanged(false);
    firstEntry = 0;
    selectedCategoryIndex = 0;
    autoOpenEntry = 0;
}

void TNewsDialogController::requestClose()
{
    storage->markAllRead();
    close();
}

void TNewsDialogController::selectMainCategory(int index)
{
    if (index == selectedCategoryIndex || index < 0 || index >= int(std::size(Categories)))
        return;
    selectedCategoryIndex = index;
    emit selectedCategoryChanged();
    turnTo(0);
}

void TNewsDialogController::showNewsWithLowerIndex()
{
    turnTo(std::max(0, firstEntry - EntriesPerPage));
}

void TNewsDialogController::showNewsWithHigherIndex()
{
    turnTo(queriedEntriesEnd() < maxEntryCount() ? firstEntry + EntriesPerPage : firstEntry);
}

void TNewsDialogController::turnTo(int newFirstEntry)
{
    hasPlayerNavigated = true;
    firstEntry = newFirstEntry;
    ensurePage();
    rebuildEntryList();
}

void TNewsDialogController::openedNewsEntry(uint id)
{
    if (!storage->getEntries().contains(id))
        return;
    hasPlayerNavigated = true;
    storage->markRead(id);
    if (id != autoOpenEntry)
        emit markGameNewsAsRead(id, true);
    viewsUploader.reportViewed(id);
}

void TNewsDialogController::linkClicked(const QString& url)
{
    emit publishGameAction(makeGameAction<TGameActionOpenUrl>(url));
}

void TNewsDialogController::linkHoverChanged(bool isOverLink)
{
    if (const auto cursor = TMouseCursorController::instance)
        cursor->setPointingHand(isOverLink);
}

void TNewsDialogController::onReceivedNewsEntries(const TNewsData& data)
{
    isServiceDown = false;
    const bool hasUnread = std::ranges::any_of(data.news, [](const TNewsEntry& entry) { return !entry.isRead; });
    if (handler && hasUnread && !isShown())
        emit handler->showGameNewsMessage(ENewsType::Regular, true);
    if (pendingType != ENewsType::Regular && openEntryOfPendingType())
        showDialog();
    ensurePage();
    onNewsStorageContentsChanged();
}

void TNewsDialogController::onNewsQueryFailed(const QString& errorMessage)
{
    qWarning().noquote() << "News query failed:" << errorMessage;
    isServiceDown = true;
    emit publishGameAction(makeGameAction<TGameActionSetStatusLine>(qtTrId("news_error_text")));
    emit entryListChanged();
}

void TNewsDialogController::onNewsStorageContentsChanged()
{
    if (autoOpenEntry == 0 && !hasPlayerNavigated)
        followLatestNews();
    rebuildEntryList();
}

void TNewsDialogController::followLatestNews()
{
    const int index = indexOf(storage->categoryOfNewestUnreadOrNewestEntry());
    if (!storage->getEntries().empty() && std::exchange(selectedCategoryIndex, index) != index)
        emit selectedCategoryChanged();
}

void TNewsDialogController::querySummary()
{
    requestUploader.sendQuery({0, 0, storage->isReturner(), storage->showsRewardNews()});
}

void TNewsDialogController::ensurePage()
{
    const int count = queriedEntriesEnd() - firstEntry;
    if (int(storage->entriesOfCategoryInRange(selectedCategory(), firstEntry, count).size()) < count)
        requestUploader.sendQuery({firstEntry, count, storage->isReturner(), storage->showsRewardNews()});
}

void TNewsDialogController::rebuildEntryList()
{
    std::vector<TNewsEntry> entries =
        storage->entriesOfCategoryInRange(selectedCategory(), firstEntry, queriedEntriesEnd() - firstEntry);
    std::ranges::stable_sort(entries, std::ranges::greater(), &TNewsEntry::displayFrom);
    entryList.clear();
    for (const TNewsEntry& entry : entries)
        entryList.append(QVariant::fromValue(entry));
    emit entryListChanged();
}

}
