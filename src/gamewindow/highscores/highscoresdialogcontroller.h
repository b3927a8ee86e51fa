#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "highscores/highscoresprotocolmessagehandler.h"
#include "highscores/highscoresstorage.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"
#include "shared/qtconnectionmanager.h"

#include <QTimer>
#include <set>

namespace velmo::shared {
class IClockService;
}
namespace velmo::game {
class IGameSession;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

class THighscoresEntriesModel : public shared::TSimpleVectorAbstractListModel<highscores::THighscoreEntry> {
public:
    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const highscores::THighscoreEntry& entry, int role) const override;
};

/// Shows the highscores page by page. The player's filters wait until he asks for a page; each page that arrives sets
/// them to its own.
class THighscoresDialogController : public TDialogControllerBase {
    Q_OBJECT
    /// Until the server sends the page, or tells that there is none.
    Q_PROPERTY(bool showLoadingComponent MEMBER isLoading NOTIFY showLoadingComponentChanged)
    Q_PROPERTY(bool dataAvailable MEMBER hasData NOTIFY dataAvailableChanged)
    Q_PROPERTY(QStringList availableWorlds READ availableWorlds NOTIFY dataChanged)
    Q_PROPERTY(QStringList availableProtectionTypes READ availableProtectionTypes CONSTANT)
    Q_PROPERTY(QStringList availableVocations READ availableVocations NOTIFY dataChanged)
    Q_PROPERTY(QStringList availableCategories READ availableCategories NOTIFY dataChanged)
    Q_PROPERTY(int indexOfSelectedWorld MEMBER worldIndex NOTIFY indexOfSelectedWorldChanged)
    Q_PROPERTY(int indexOfSelectedProtectionType MEMBER protectionIndex NOTIFY indexOfSelectedProtectionTypeChanged)
    Q_PROPERTY(int indexOfSelectedVocation MEMBER vocationIndex NOTIFY indexOfSelectedVocationChanged)
    Q_PROPERTY(int indexOfSelectedCategory MEMBER categoryIndex NOTIFY indexOfSelectedCategoryChanged)
    /// By world type.
    Q_PROPERTY(QStringList worldTypeNames READ worldTypeNames CONSTANT)
    Q_PROPERTY(QList<int> selectedWorldTypes READ getSelectedWorldTypes NOTIFY selectedWorldTypesChanged)
    Q_PROPERTY(int selectedPage READ selectedPage NOTIFY dataChanged)
    Q_PROPERTY(int totalPages READ totalPages NOTIFY dataChanged)
    /// The row of the player's own character.
    Q_PROPERTY(int selectedIndex READ selectedIndex NOTIFY dataChanged)
    Q_PROPERTY(QObject* highscoreEntryModel READ highscoreEntryModel CONSTANT)
    Q_PROPERTY(bool showLoyaltyTitle READ showLoyaltyTitle NOTIFY dataChanged)
    /// Otherwise the scores are levels of a skill.
    Q_PROPERTY(bool showsPoints READ showsPoints NOTIFY dataChanged)
    Q_PROPERTY(QString dataActualisationText READ dataActualisationText NOTIFY dataAgeChanged)

public:
    THighscoresDialogController(std::shared_ptr<shared::IClockService> clock, QQmlEngine* qmlEngine,
                                QQuickItem* parentItem);
    ~THighscoresDialogController() override;

    /// Closes the dialog.
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    void ensureItemCreated() override;

    QStringList availableWorlds() const;
    QStringList availableProtectionTypes() const;
    QStringList availableVocations() const;
    QStringList availableCategories() const;
    QStringList worldTypeNames() const;
    QList<int> getSelectedWorldTypes() const { return {selectedWorldTypes.begin(), selectedWorldTypes.end()}; }
    int selectedPage() const { return page().page; }
    int totalPages() const { return page().totalPages; }
    int selectedIndex() const { return page().selectedIndex; }
    QObject* highscoreEntryModel() { return &entries; }
    bool showLoyaltyTitle() const { return page().showLoyaltyTitle; }
    bool showsPoints() const { return page().valueType == highscores::EHighscoreValue::Points; }
    QString dataActualisationText() const;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    /// Does nothing for a page that there isn't.
    void showPage(int number);
    void onClickedShowMyPlaceButton();
    void toggleSelectedWorldType(int WorldType);
    void applyFilters();

signals:
    void showLoadingComponentChanged();
    void dataAvailableChanged();
    void dataChanged();
    /// Also every second while the dialog is open.
    void dataAgeChanged();
    void indexOfSelectedWorldChanged();
    void indexOfSelectedProtectionTypeChanged();
    void indexOfSelectedVocationChanged();
    void indexOfSelectedCategoryChanged();
    void selectedWorldTypesChanged();

private:
    void showDialog();
    void onHighScoresUpdated();
    void onHighScoresError();
    /// An empty one without a session.
    const highscores::THighscoresPage& page() const;
    highscores::THighscoresRequest filteredRequest(int pageNumber) const;
    void request(const highscores::THighscoresRequest& wanted);
    void setState(bool loading, bool available);

    const std::shared_ptr<shared::IClockService> clock;
    std::shared_ptr<game::IGameSession> gameSession;
    shared::TQtConnectionManager connections;
    THighscoresEntriesModel entries;
    QTimer secondTimer;
    bool isLoading = true;
    bool hasData = true;

    // The filters. Index 0 is for all worlds and for any protection.
    int worldIndex = -1;
    int protectionIndex = -1;
    int vocationIndex = -1;
    int categoryIndex = -1;
    std::set<int> selectedWorldTypes;
};

}
