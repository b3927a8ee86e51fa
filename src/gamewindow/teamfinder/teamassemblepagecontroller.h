#pragma once

#include "gamewindow/loadingtext.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/teamfinder/activitiesmodel.h"
#include "gamewindow/teamfinder/teammembersmodel.h"
#include "gamewindow/teamfinder/teampagecontrollerbase.h"
#include "teamfinder/teamsettings.h"

namespace velmo::gamewindow {

/// The player's own team: what it is for, whom it wants, and who has applied.
class TTeamAssemblePageController : public TTeamPageControllerBase {
    Q_OBJECT
    /// The team is published.
    Q_PROPERTY(bool assemblyStarted READ assemblyStarted NOTIFY assemblyStartedChanged)
    Q_PROPERTY(QString activityName READ activityName NOTIFY assemblyStartedChanged)
    /// Until the server has told of the player's team, he may lead one already.
    Q_PROPERTY(QString loadingText READ getLoadingText NOTIFY loadingChanged)
    Q_PROPERTY(bool isInParty READ isInParty CONSTANT)
    Q_PROPERTY(QObject* teamSettings READ teamSettings CONSTANT)
    Q_PROPERTY(QObject* activityList READ activityList CONSTANT)
    Q_PROPERTY(QObject* teamMembers READ teamMembers CONSTANT)

public:
    TTeamAssemblePageController(QQmlEngine* qmlEngine, QQuickItem* dialogParent);

    void setGameSession(const std::shared_ptr<game::IGameSession>& session) override;
    void showDialogTab() override;
    void hideDialogTab() override;

    bool assemblyStarted() const;
    QString activityName() const;
    QString getLoadingText() const { return loadingText(answers); }
    bool isInParty() const;
    QObject* teamSettings() { return &settings; }
    QObject* activityList() { return &activities; }
    QObject* teamMembers() { return &members; }

public slots:
    /// Does nothing for a row that isn't in the list of activities.
    void onStartAssembleTeamClicked(int ActivityRowIndex);
    void onUpdateTeamSettingsClicked();
    void onUnlistTeamClicked();
    void onEditMemberStatusClicked(uint CharacterID, uint CurrentStatus);
    uint getLeaderlevel() const;

signals:
    void assemblyStartedChanged();
    void loadingChanged();

private:
    void onTeamParametersChanged();
    void onTeamMembersChanged();
    /// Whom the player has just accepted takes one of the free places, also before the server has said so.
    void leavePlaceForAccepted();
    void onOwnTeamUpdateAvailable();
    void loadSettings();
    teamfinder::TTeamParameters enteredParameters() const;
    /// Tells the player what is wrong.
    bool areSettingsValid();

    teamfinder::TTeamSettings settings;
    /// What the server has told last.
    teamfinder::TTeamParameters knownParameters;
    /// The same as settings, or what was sent since; all else that is entered the player has changed.
    teamfinder::TTeamParameters unchangedParameters = enteredParameters();
    /// The server may refuse the new team. Then the player still sees what he has entered.
    bool isTeamUnconfirmed = false;
    /// For when the page was opened.
    shared::TAwaitedAnswers<> answers{[this] { emit loadingChanged(); }};
    TActivitiesSortProxyModel activities;
    TTeamMembersModel members;
    TMessageDialogController messageDialog;
};

}
