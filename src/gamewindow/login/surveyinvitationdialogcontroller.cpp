#include "gamewindow/login/surveyinvitationdialogcontroller.h"

#include "config/clientoptions.h"
#include "input/gameactions.h"
#include "shared/guardedcall.h"

#include <QDateTime>
#include <QLocale>

namespace velmo::gamewindow {

TSurveyInvitationDialogController::TSurveyInvitationDialogController(
    std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine, QQuickItem* parentItem,
    QObject* parent)
    : TDialogControllerBase(qmlEngine, parentItem, parent), clientOptions(std::move(clientOptions))
{
}

TSurveyInvitationDialogController::~TSurveyInvitationDialogController() = default;

bool TSurveyInvitationDialogController::showSurveyInvitation(int newSurveyId, const QString& text,
                                                             const QString& linkText, qint64 date)
{
    surveyId = newSurveyId;
    invitationText = text;
    surveyLinkText = linkText;
    invitationDate = date;

    if (clientOptions->surveyInvitationOptions().surveyId != surveyId)
        setState(New);
    const int state = clientOptions->surveyInvitationOptions().state;
    showAskLater = state == New;
    emit contentChanged();
    if (state == Answered)
        return false;

    setState(AskAgain);
    ensureItemCreated();
    show();
    return true;
}

void TSurveyInvitationDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/SurveyInvitatioDialog.qml");
}

QString TSurveyInvitationDialogController::getDateString() const
{
    return QLocale(QLocale::English).toString(QDateTime::fromSecsSinceEpoch(invitationDate), "MMMM d, yyyy");
}

void TSurveyInvitationDialogController::setState(EState state)
{
    clientOptions->setSurveyInvitationOptions({surveyId, state});
    emit contentChanged();
}

void TSurveyInvitationDialogController::onYesClicked()
{
    closeAndAnswer([this] {
        const QPointer<TSurveyInvitationDialogController> self(this);
        emit publishGameAction(std::make_shared<input::TGameActionOpenSurveyUrl>(surveyId, surveyLinkText));
        if (self)
            keepAnswer(Answered);
    });
}

void TSurveyInvitationDialogController::onNoClicked()
{
    closeAndAnswer([this] {
        const QPointer<TSurveyInvitationDialogController> self(this);
        keepAnswer(Answered);
        if (self)
            emit abort();
    });
}

void TSurveyInvitationDialogController::onAskLaterClicked()
{
    closeAndAnswer([this] { keepAnswer(AskAgain); });
}

void TSurveyInvitationDialogController::keepAnswer(EState state)
{
    setState(state);
    // Once more, now that the answer is kept; the login goes on with the first.
    shared::callGuarded(this, [this] { emit dialogClosed(); });
}

}
