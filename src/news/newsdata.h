#pragma once

#include <map>
#include <QDateTime>
#include <QJsonObject>
#include <QMetaType>
#include <vector>

namespace velmo::news {

using TNewsEntryID = quint32;

enum class ENewsCategory { ClientFeatures, UsefulInfo, GameContents, MajorUpdates, Support };
enum class ENewsType { Regular, Tutorial, NewCustomer, Returner };

struct TNewsEntry {
    Q_GADGET
    Q_PROPERTY(quint32 id MEMBER id)
    Q_PROPERTY(QString headline MEMBER headline)
    Q_PROPERTY(QString text READ shownText)
    Q_PROPERTY(QDateTime displayFrom MEMBER displayFrom)
    Q_PROPERTY(bool isRead MEMBER isRead)

public:
    TNewsEntryID id = 0;
    /// Its place in the category, as the service numbers it.
    int index = 0;
    ENewsCategory category = ENewsCategory::UsefulInfo;
    ENewsType type = ENewsType::Regular;
    QString headline;
    /// As the service wrote it.
    QString text;
    QDateTime displayFrom = QDateTime::fromSecsSinceEpoch(0, Qt::UTC);
    int campaignId = 0;
    /// Never stored.
    bool isRead = false;

    /// Only what a document may show. It takes some milliseconds for a long text, so ask for those that are read.
    QString shownText() const;
};

/// What the web service answers, and what the cache holds.
struct TNewsData {
    /// Another number than before means that all news may have changed.
    quint32 maxEditDate = 0;
    TNewsEntryID idOfNewestReadEntry = 0;
    bool isReturner = false;
    bool showRewardNews = false;
    std::map<ENewsCategory, int> categoryCounts = {};
    std::vector<TNewsEntry> news = {};
};

/// Missing and unknown values become defaults. Keeps the newest few hundred entries, without those that have no id.
TNewsData readNewsData(const QJsonObject& document);
QJsonObject writeNewsData(const TNewsData& data);

}

Q_DECLARE_METATYPE(velmo::news::TNewsEntry)
