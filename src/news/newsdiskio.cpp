#include "news/newsdiskio.h"

#include "shared/files/velmofilesystemhelper.h"

#include <QJsonDocument>
#include <QtConcurrent>

namespace velmo::news {

TNewsDiskIO::TNewsDiskIO(std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper)
    : fileSystemHelper(std::move(fileSystemHelper))
{
    pool.setMaxThreadCount(1);
}

void TNewsDiskIO::loadNewsDataAsync()
{
    QtConcurrent::run(&pool, [this] {
        try {
            const TNewsData data = readNewsData(fileSystemHelper->readCompendium().object());
            QMetaObject::invokeMethod(
                this, [this, data] { emit loadingNewsDataSucceeded(data); }, Qt::QueuedConnection);
        } catch (const std::exception& error) {
            qDebug() << "Did not load compendium from disk due to:" << error.what();
        }
    });
}

void TNewsDiskIO::saveNewsDataAsync(const TNewsData& data)
{
    QtConcurrent::run(&pool, [this, data] {
        try {
            fileSystemHelper->writeCompendium(QJsonDocument(writeNewsData(data)));
        } catch (const std::exception& error) {
            qWarning() << "Failed to write compendium to disk due to:" << error.what();
        }
    });
}

}
