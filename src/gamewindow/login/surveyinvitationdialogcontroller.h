#pragma once

#include "gamewindow/dialogcontrollerbase.h"

#include <memory>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

/// Invites the player to a survey after the login. The client options remember the answer, so that nobody is asked
/// again who has answered.
class TSurveyInvitationDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString invitationText READ getInvitationText NOTIFY contentChanged)
    Q_PROPERTY(QString dateString READ getDateString NOTIFY contentChanged)
    Q_PROPERTY(bool showAskLater READ getShowAskLater NOTIFY contentChanged)

public:
    TSurveyInvitationDialogController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                                      QQuickItem* parentItem, QObject* parent = nullptr);
    ~TSurveyInvitationDialogController() override;

    /// Whether the player is asked at all. The date is the last one of the survey, in seconds since 1970.
    bool showSurveyInvitation(int newSurveyId, const QString& text, const QString& linkText, qint64 date);
    void ensureItemCreated() override;

    QString getInvitationText() const { return invitationText; }
    QString getDateString() const;
    bool getShowAskLater() const { return showAskLater; }

public slots:
    void onYesClicked();
    void onNoClicked();
    void onAskLaterClicked();

signals:
    void contentChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    /// As the client options keep it.
    enum EState { New = 0, AskAgain = 1, Answered = 2 };

    void setState(EState state);
    void keepAnswer(EState state);

    std::shared_ptr<config::TClientOptions> clientOptions;
    int surveyId = 0;
    QString invitationText;
    QString surveyLinkText;
    qint64 invitationDate = 0;
    bool showAskLater = true;
};

}
