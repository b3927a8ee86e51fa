#include "news/newsdiskio.h"

#include "shared/files/velmofilesystemhelper.h"

#include <algorithm>
#include <QJsonDocument>
#include <QtConcurrent>

namespace velmo::news {

namespace {

/// With what another client has written since this one has read the file.
TNewsData merged(TNewsData own, const TNewsData& stored)
{
    const auto edition = [](const TNewsData& data) {
        return std::tie(data.maxEditDate, data.isReturner, data.showRewardNews, data.categoryCounts);
    };
    const TNewsEntryID newestRead = std::max(own.idOfNewestReadEntry, stored.idOfNewestReadEntry);
    if (own.maxEditDate < stored.maxEditDate) {
        own = stored;
    } else if (edition(own) == edition(stored)) {
        std::ranges::copy_if(stored.news, std::back_inserter(own.news), [&](const TNewsEntry& entry) {
            return std::ranges::find(own.news, entry.id, &TNewsEntry::id) == own.news.end();
        });
    }
    own.idOfNewestReadEntry = newestRead;
    return own;
}

}

TNewsDiskIO::TNewsDiskIO(std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper)
    : fileSystemHelper(std::move(fileSystemHelper))
{
    pool.setMaxThreadCount(1);
}

TNewsData TNewsDiskIO::read() const
{
    return readNewsData(fileSystemHelper->readCompendium().object());
}

void TNewsDiskIO::loadNewsDataAsync()
{
    QtConcurrent::run(&pool, [this] {
        try {
            QMetaObject::invokeMethod(
                this, [this, data = read()] { emit loadingNewsDataSucceeded(data); }, Qt::QueuedConnection);
        } catch (const std::exception& error) {
            qDebug() << "Did not load compendium from disk due to:" << error.what();
        }
    });
}

void TNewsDiskIO::saveNewsDataAsync(const TNewsData& data)
{
    QtConcurrent::run(&pool, [this, data] {
        try {
            const shared::TSharedFileLock lock(fileSystemHelper->compendiumPath());
            fileSystemHelper->writeCompendium(QJsonDocument(writeNewsData(merged(data, read()))));
        } catch (const std::exception& error) {
            qWarning() << "Failed to write compendium to disk due to:" << error.what();
        }
    });
}

}
