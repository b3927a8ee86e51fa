#include "gamewindow/livequestion.h"

namespace velmo::gamewindow {

namespace {

TMessageDialogButtons buttonsOf(const TQuestionText& question)
{
    return question.isPossible ? createYesNoMessageDialogButtons() : createCancelMessageDialogButtons();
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

void TLiveQuestion::onAccepted()
{
    const auto answer = std::exchange(onYes, nullptr);
    const auto describeSubject = std::exchange(describe, nullptr);
    if (answer && haveSameTerms(asked, describeSubject()))
        answer();
}

void TLiveQuestion::close()
{
    describe = nullptr;
    onYes = nullptr;
    TMessageDialogController::close();
}

}
