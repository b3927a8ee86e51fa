#include "gamewindow/livequestion.h"

#include "game/igamesession.h"

namespace velmo::gamewindow {

namespace {

TMessageDialogButtons buttonsOf(const TQuestionText& question)
{
    using TButton = TMessageDialogButton;
    if (question.isPossible)
        return createYesNoMessageDialogButtons();
    // With Return, too: unlike in a dialog that waits, nothing is cancelled by a key too many.
    return {{ButtonCancel, qtTrId("cancel"), TButton::ReturnKeys | TButton::EscapeKey}};
}

bool haveSameTerms(const TQuestionText& a, const TQuestionText& b)
{
    const auto termsOf = [](const TQuestionText& question) {
        return question.terms.isEmpty() ? question.text : question.terms;
    };
    return a.caption == b.caption && termsOf(a) == termsOf(b) && a.isPossible == b.isPossible;
}

}

TLiveQuestion::TLiveQuestion(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent)
    : TSessionDialog(qmlEngine, parentItem, parent)
{
    closeOnButtonClick = true;
    connect(this, &TMessageDialogController::acceptClicked, this, &TLiveQuestion::onAccepted);
}

void TLiveQuestion::ask(std::function<TQuestionText()> newDescribe, std::function<void()> newOnYes)
{
    asked = newDescribe();
    if (asked.text.isEmpty())
        return close();
    describe = std::move(newDescribe);
    onYes = std::move(newOnYes);
    showMessage(asked.caption, asked.text, buttonsOf(asked));
}

void TLiveQuestion::update()
{
    if (!describe)
        return;
    const TQuestionText current = describe();
    if (haveSameTerms(asked, current)) {
        contentItem->setProperty("message", current.text);
        return;
    }
    closeUnasked();
}

void TLiveQuestion::onAccepted()
{
    const auto answer = std::exchange(onYes, nullptr);
    const auto describeSubject = std::exchange(describe, nullptr);
    if (!answer || !haveSameTerms(asked, describeSubject()))
        return;
    answers.ask();
    answer();
}

void TLiveQuestion::close()
{
    describe = nullptr;
    onYes = nullptr;
    TMessageDialogController::close();
}

void TLiveQuestion::onGameSessionChanged()
{
    answers.forget();
    follow(gameSession, &game::IGameSession::somethingRefused, this, &TLiveQuestion::receiveAnswer);
}

}
