#pragma once

#include "gamewindow/barbuttoncontroller.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sidebar/sidebarpanelcontrollerbase.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"
#include "shared/qtconnectionmanager.h"
#include "shared/sidebartypes.h"

#include <map>
#include <set>

namespace velmo::config {
class TClientOptions;
class TSidebarOptions;
}
namespace velmo::game {
class IGameSession;
class TPremiumTimeStorage;
}

namespace velmo::gamewindow {

/// "image", "open", "close" and "help": the picture and the texts of one of TButtonBarController::EButtons. None for an
/// unknown button.
QVariantMap describeBarButton(int button);
/// The keys of all the texts "open".
std::vector<const char*> barButtonTexts();

/// The buttons of the grid in the player's order, by TButtonBarController::EButtons.
class TButtonBarModel : public shared::TSimpleVectorAbstractListModel<int> {
public:
    enum ERole { ButtonId = Qt::UserRole + 1 };

    using TSimpleVectorAbstractListModel::TSimpleVectorAbstractListModel;

    QHash<int, QByteArray> roleNames() const override { return {{ButtonId, "buttonId"}}; }
    QVariant dataForEntry(const int& button, int role) const override { return role == ButtonId ? button : QVariant(); }
};

/// The panel with the buttons for store, options and logout, above a grid of others. The table of
/// buttonbarcontroller.cpp says of those in the grid how they look and, unless their feature drives them, what they do.
///
/// Of the buttons that the player wants, those show whose feature exists. Those of widgets come with addWidgetButtons;
/// for the others the client calls addButton with one of EButtons, and with a TBarButtonController if the feature
/// drives the button.
class TButtonBarController : public TSidebarPanelControllerBase {
    Q_OBJECT
    Q_PROPERTY(QObject* buttonsModel READ getButtonsModel CONSTANT)
    Q_PROPERTY(QVariantList buttonsDown READ getButtonsDown NOTIFY buttonDownChanged)
    Q_PROPERTY(QVariantList callingButtons READ getCallingButtons NOTIFY callingButtonsChanged)
    Q_PROPERTY(QObject* storeButtonController READ getStoreButtonController NOTIFY storeButtonControllerChanged)
    Q_PROPERTY(bool hasPremiumStatus READ hasPremiumStatus NOTIFY premiumTimeChanged)
    Q_PROPERTY(bool controlButtonsVisible READ getControlButtonsVisible WRITE setControlButtonsVisible NOTIFY
                   controlButtonsVisibleChanged)
    Q_PROPERTY(bool highlightRewardWallButton MEMBER highlightRewardWallButton NOTIFY highlightRewardWallButtonChanged)
    Q_PROPERTY(bool highlightTournamentButton MEMBER highlightTournamentButton NOTIFY highlightTournamentButtonChanged)
    Q_PROPERTY(bool isLeaderboardWidgetEnabled MEMBER isLeaderboardWidgetEnabled NOTIFY leaderboardButtonEnabledChanged)

public:
    /// As the client options keep them.
    enum EButtons {
        SKILLS_WIDGET,
        BATTLE_WIDGET,
        PARTY_WIDGET,
        VIP_WIDGET,
        SPELLS_WIDGET,
        QUEST_DIALOG,
        QUEST_TRACKER_WIDGET,
        UNJUSTIFIED_WIDGET,
        PREY_DIALOG,
        PREY_WIDGET,
        DAILY_REWARD_DIALOG,
        ANALYTICS_WIDGET,
        COMPENDIUM_DIALOG,
        CYCLOPEDIA_DIALOG,
        BESTIARY_TRACKER_WIDGET,
        SOCIAL_DIALOG,
        TOURNAMENT_LEADERBOARD_WIDGET,
        TOURNAMENT_DIALOG,
        LENSHELP,
        HIGHSCORES_DIALOG
    };
    Q_ENUM(EButtons)

    TButtonBarController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                         QQuickItem* dialogPlaceholder);
    ~TButtonBarController() override;

    void addButton(EButtons button, std::shared_ptr<TBarButtonController> controller = nullptr);
    /// Adds those whose widget can be opened.
    void addWidgetButtons(const std::function<bool(shared::EWidgetType)>& canOpen);
    /// The store's button is not part of the grid. It rests without a controller.
    void setStoreButton(std::shared_ptr<TBarButtonController> controller);

    void connectToGameSession(const std::shared_ptr<game::IGameSession>& session);
    void connectToPremiumTimeStorage(std::shared_ptr<game::TPremiumTimeStorage> storage);
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);
    void onWidgetVisible(shared::EWidgetType type);
    void onWidgetHidden(shared::EWidgetType type);

    QObject* getButtonsModel() const { return buttonsModel; }
    /// Those whose widget is open.
    QVariantList getButtonsDown() const;
    /// Those behind which something waits for the player.
    QVariantList getCallingButtons() const;
    QObject* getStoreButtonController() const { return storeButton.get(); }
    Q_INVOKABLE QVariantMap describeButton(int button) const { return describeBarButton(button); }
    bool hasPremiumStatus() const;
    bool getControlButtonsVisible() const { return controlButtonsVisible; }
    /// The character remembers it.
    void setControlButtonsVisible(bool visible);

public slots:
    /// One of EButtons.
    void onControlButtonClicked(int Button);
    void onStoreButtonClicked();
    void onDropdownButtonClicked() { setControlButtonsVisible(!controlButtonsVisible); }
    void onOptionsButtonClicked();
    void onLogoutButtonClicked();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void buttonDownChanged();
    void callingButtonsChanged();
    void storeButtonControllerChanged();
    void premiumTimeChanged();
    void controlButtonsVisibleChanged();
    void highlightRewardWallButtonChanged();
    void highlightTournamentButtonChanged();
    void leaderboardButtonEnabledChanged();

private:
    void onButtonOptionsChanged();
    void adopt(const TBarButtonController* controller);
    void onLogoutConfirmed();
    void applyControlButtonsVisibleFromOptions();
    void setLeaderboardWidgetEnabled(bool enabled);
    void setRewardWallHighlighted(bool highlighted);
    void setTournamentHighlighted(bool highlighted);

    const std::shared_ptr<config::TClientOptions> clientOptions;
    /// Empty without a session.
    std::shared_ptr<config::TSidebarOptions> sidebarOptions;
    std::shared_ptr<game::TPremiumTimeStorage> premiumTimeStorage;
    shared::TQtConnectionManager sessionConnections;
    TSelfClosingMessageDialog logoutDialog;
    TButtonBarModel* const buttonsModel = new TButtonBarModel(this);
    /// What exists, with the controllers of those that have one.
    std::map<int, std::shared_ptr<TBarButtonController>> buttons;
    std::shared_ptr<TBarButtonController> storeButton;
    std::set<shared::EWidgetType> openWidgets;
    bool controlButtonsVisible = false;
    bool highlightRewardWallButton = false;
    bool highlightTournamentButton = false;
    bool isLeaderboardWidgetEnabled = false;
};

}
