#pragma once

#include "news/newsdata.h"

#include <memory>
#include <QObject>
#include <QThreadPool>

namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::news {

/// Keeps the news in the cache folder, on a thread of its own, so that they cost neither the start nor the game
/// anything. A damaged file is dropped: the news are fetched again. Other clients may use the same file, so the newer
/// edition of the news stays in it, equal ones are joined, and what was read anywhere stays read.
class TNewsDiskIO : public QObject {
    Q_OBJECT

public:
    explicit TNewsDiskIO(std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper);
    ~TNewsDiskIO() override { waitForDone(); }

    void loadNewsDataAsync();
    void saveNewsDataAsync(const TNewsData& data);
    /// What was begun is on the disk afterwards.
    void waitForDone() { pool.waitForDone(); }

signals:
    void loadingNewsDataSucceeded(const velmo::news::TNewsData& data);

private:
    TNewsData read() const;

    const std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    /// Of one thread: what is saved first is written first.
    QThreadPool pool;
};

}
