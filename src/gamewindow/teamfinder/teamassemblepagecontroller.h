#pragma once

#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/teamfinder/activitiesmodel.h"
#include "gamewindow/teamfinder/teammembersmodel.h"
#include "gamewindow/teamfinder/teampagecontrollerbase.h"
#include "teamfinder/teamsettings.h"

namespace velmo::gamewindow {

/// The player's own team: what it is for, whom it wants, its members and who has applied.
class TTeamAssemblePageController : public TTeamPageControllerBase {
    Q_OBJECT
    /// The team is published.
    Q_PROPERTY(bool assemblyStarted READ assemblyStarted NOTIFY assemblyStartedChanged)
    Q_PROPERTY(QString activityName READ activityName NOTIFY assemblyStartedChanged)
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

private:
    void onTeamParametersChanged();
    void onTeamMembersChanged();
    void onOwnTeamUpdateAvailable();
    void loadSettings();
    /// Tells the player what is wrong.
    bool areSettingsValid();

    teamfinder::TTeamSettings settings;
    /// That the settings were loaded from.
    teamfinder::TTeamParameters loadedParameters;
    TActivitiesSortProxyModel activities;
    TTeamMembersModel members;
    TSelfClosingMessageDialog messageDialog;
};

}
