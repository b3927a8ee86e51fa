#pragma once

#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"
#include "news/newsuploaders.h"

#include <QTimer>

namespace velmo::news {
class TNewsProtocolMessageHandler;
}

namespace velmo::gamewindow {

/// The compendium: the game's news in five categories, ten on a page. Pages that are missing are fetched from the web
/// service. Until the player turns to something himself or the server has an entry opened, the dialog follows the
/// latest news.
class TNewsDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QVariantList categoryList READ categoryList CONSTANT)
    Q_PROPERTY(int selectedCategoryIndex MEMBER selectedCategoryIndex NOTIFY selectedCategoryChanged)
    Q_PROPERTY(QVariantList entryList MEMBER entryList NOTIFY entryListChanged)
    Q_PROPERTY(int queriedEntriesBegin MEMBER firstEntry NOTIFY entryListChanged)
    Q_PROPERTY(int queriedEntriesEnd READ queriedEntriesEnd NOTIFY entryListChanged)
    Q_PROPERTY(int maxEntryCount READ maxEntryCount NOTIFY entryListChanged)
    Q_PROPERTY(int maxEntriesPerPage MEMBER EntriesPerPage CONSTANT)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY entryListChanged)
    Q_PROPERTY(bool isServiceDown MEMBER isServiceDown NOTIFY entryListChanged)
    Q_PROPERTY(uint autoOpenNewsEntryID MEMBER autoOpenEntry)
    Q_PROPERTY(QString stylesheet READ stylesheet CONSTANT)

public:
    enum EDialogTab { NoTabInitialState, ClientFeatures, UsefulInfo, GameContents, MajorUpdates, Support };
    Q_ENUM(EDialogTab)

    TNewsDialogController(QQmlEngine* engine, QQuickItem* parentItem, const QUrl& serviceUrl,
                          std::shared_ptr<news::TNewsStorage> storage);
    ~TNewsDialogController() override { destroyItems(); }

    void ensureItemCreated() override;
    void close() override;

    static QVariantList categoryList();
    int queriedEntriesEnd() const;
    int maxEntryCount() const;
    bool isLoading() const { return requestUploader.isWaiting(); }
    /// Goes before each text.
    static QString stylesheet();

    /// The button of the dialog: all counts as read.
    Q_INVOKABLE void requestClose();
    Q_INVOKABLE void selectMainCategory(int CategoryIndex);
    Q_INVOKABLE void showNewsWithLowerIndex();
    Q_INVOKABLE void showNewsWithHigherIndex();
    Q_INVOKABLE void openedNewsEntry(uint ID);
    Q_INVOKABLE void linkClicked(const QString& Url);
    Q_INVOKABLE void linkHoverChanged(bool IsOverLink);

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void showDialog();

signals:
    void selectedCategoryChanged();
    void entryListChanged();
    void markGameNewsAsRead(velmo::news::TNewsEntryID NewsEntryID, bool NewsSelectedActively);
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    void onGameSessionChanged() override;
    void openNewsOfType(news::ENewsType type);
    /// Whether it is known by now.
    bool openEntryOfPendingType();
    void onReceivedNewsEntries(const news::TNewsData& data);
    void onNewsQueryFailed(const QString& errorMessage);
    void onNewsStorageContentsChanged();
    void followLatestNews();
    void turnTo(int newFirstEntry);
    void ensurePage();
    void rebuildEntryList();
    void querySummary();
    news::ENewsCategory selectedCategory() const;

    static constexpr int EntriesPerPage = 10;

    const std::shared_ptr<news::TNewsStorage> storage;
    std::shared_ptr<news::TNewsProtocolMessageHandler> handler;
    news::TNewsRequestUploader requestUploader;
    news::TNewsViewsUploader viewsUploader;
    QTimer refreshTimer;
    QVariantList entryList;
    int firstEntry = 0;
    int selectedCategoryIndex = 0;
    /// The entry to which the server has pointed; 0 for none.
    news::TNewsEntryID autoOpenEntry = 0;
    bool hasPlayerNavigated = false;
    /// The last query has failed.
    bool isServiceDown = false;
    /// Asked for, but not fetched yet; Regular for none. The dialog opens when an answer brings such news.
    news::ENewsType pendingType = news::ENewsType::Regular;
};

}
