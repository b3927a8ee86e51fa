#pragma once

#include "gamewindow/cyclopedia/characterinfodialogcontroller.h"
#include "gamewindow/friends/friendspage.h"

namespace velmo::gamewindow {

class TAccountCharactersModel : public shared::TSimpleVectorAbstractListModel<friends::TAccountCharacterListEntry> {
public:
    enum ERole {
        CharacterID = Qt::UserRole + 1,
        CharacterName,
        IsTournamentWinner,
        IsMainCharacter,
        CharacterTitle,
        World,
        Profession,
        Level,
        OutfitID,
        HeadColor,
        TorsoColor,
        LegsColor,
        DetailColor,
        Addon1,
        Addon2,
        IsOnline
    };

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const friends::TAccountCharacterListEntry& character, int role) const override;
};

/// The characters of the found account.
class TAccountCharacterListData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QObject* accountCharactersModel READ getModel CONSTANT)

public:
    explicit TAccountCharacterListData(std::vector<friends::TAccountCharacterListEntry> characters = {})
    {
        model.setEntries(std::move(characters));
    }

    QObject* getModel() { return &model; }

private:
    TAccountCharactersModel model;
};

/// The badges of the found account.
class TAccountBadgeListData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QObject* accountBadgesModel READ getModel CONSTANT)

public:
    explicit TAccountBadgeListData(std::vector<friends::TAccountBadge> badges = {})
    {
        model.setEntries(std::move(badges));
    }

    QObject* getModel() { return &model; }

private:
    TAccountBadgesModel model;
};

/// Finds an account by one of its characters, and shows what its owner lets others see, also on the pages of its
/// characters.
class TFriendsAccountSearchPageController : public TFriendsPage {
    Q_OBJECT
    Q_PROPERTY(bool showAccountInfo READ showsAccountInfo NOTIFY dataChanged)
    Q_PROPERTY(bool isOnline READ isOnline NOTIFY dataChanged)
    Q_PROPERTY(bool isPremium READ isPremium NOTIFY dataChanged)
    Q_PROPERTY(bool isFriendOrInvited READ isFriendOrInvited NOTIFY dataChanged)
    Q_PROPERTY(bool isOnBlacklist READ isOnBlacklist NOTIFY dataChanged)
    Q_PROPERTY(bool hasMainCharacter READ hasMainCharacter NOTIFY dataChanged)
    Q_PROPERTY(QString loyaltyTitle READ loyaltyTitle NOTIFY dataChanged)
    Q_PROPERTY(QString lastGameLogin READ lastGameLogin NOTIFY dataChanged)
    Q_PROPERTY(QObject* accountBadgeList READ getAccountBadgeList NOTIFY dataChanged)
    Q_PROPERTY(QObject* accountCharacterList READ getAccountCharacterList NOTIFY dataChanged)
    Q_PROPERTY(bool showEmptyTab MEMBER showEmptyTab NOTIFY showEmptyTabChanged)
    Q_PROPERTY(bool showNoResultsFound MEMBER showNoResultsFound NOTIFY showNoResultsFoundChanged)
    Q_PROPERTY(bool showLoadingComponent MEMBER showLoadingComponent NOTIFY showLoadingComponentChanged)
    Q_PROPERTY(bool disableButtonsAfterClick MEMBER disableButtonsAfterClick NOTIFY disableButtonsAfterClickChanged)
    Q_PROPERTY(
        bool showCharacterInfo READ showsCharacterInfo WRITE setShowCharacterInfo NOTIFY showCharacterInfoChanged)
    Q_PROPERTY(QObject* characterInfoDialogController READ getCharacterInfo CONSTANT)

public:
    TFriendsAccountSearchPageController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                                        QQuickItem* parentItem);

    void setGameSession(const std::shared_ptr<game::IGameSession>& session) override;
    void showDialogTab() override;
    void hideDialogTab() override;

    bool showsAccountInfo() const { return result().showAccountInfo; }
    bool isOnline() const { return result().isOnline; }
    bool isPremium() const { return result().isPremium; }
    bool isFriendOrInvited() const { return result().isFriendOrInvited; }
    bool isOnBlacklist() const { return result().isOnBlacklist; }
    bool hasMainCharacter() const { return result().hasMainCharacter; }
    QString loyaltyTitle() const { return result().loyaltyTitle; }
    QString lastGameLogin() const;
    QObject* getAccountBadgeList() const { return badges.get(); }
    QObject* getAccountCharacterList() const { return characters.get(); }
    bool showsCharacterInfo() const { return showCharacterInfo; }
    void setShowCharacterInfo(bool show);
    TCharacterInfoDialogController* getCharacterInfo() { return &characterInfo; }

public slots:
    void onErrorLoadingCharacter() { setShowCharacterInfo(false); }
    void onNoPermissionToDisplayCharacterSummary() { setShowCharacterInfo(false); }
    /// The statistics may still be seen.
    void onNoPermissionToInspectCharacter();
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void onClickedSearchForCharacter(const QString& SearchString);
    void openCyclopediaCharacterInfo(int CharacterID);
    void refreshCurrentCharacterInfo();
    void onClickedInviteAsFriend();
    void onClickedSetOnBlacklist();
    void onBackButtonPressed() { setShowCharacterInfo(false); }

signals:
    void dataChanged();
    void showEmptyTabChanged();
    void showNoResultsFoundChanged();
    void showLoadingComponentChanged();
    void disableButtonsAfterClickChanged();
    void showCharacterInfoChanged();
    void showBackButton(bool Value);

private:
    using TChange = void (TFriendsAccountSearchPageController::*)();

    void setFlag(bool& flag, bool value, TChange changed);
    void setShowEmptyTab(bool show);
    void setShowNoResultsFound(bool show);
    void setShowLoadingComponent(bool show);
    void setDisableButtonsAfterClick(bool disable);
    void showNothing();
    void onResultsReceived();
    /// An empty one without a session.
    const friends::TAccountSearchResult& result() const;

    /// While the page is hidden, too.
    shared::TQtConnectionManager sessionConnections;
    std::unique_ptr<TAccountCharacterListData> characters = std::make_unique<TAccountCharacterListData>();
    std::unique_ptr<TAccountBadgeListData> badges = std::make_unique<TAccountBadgeListData>();
    TCharacterInfoDialogController characterInfo;
    bool showEmptyTab = true;
    bool showNoResultsFound = false;
    bool showLoadingComponent = false;
    bool disableButtonsAfterClick = false;
    bool showCharacterInfo = false;
};

}
