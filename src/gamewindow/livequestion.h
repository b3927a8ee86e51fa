#pragma once

#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sessiondialog.h"
#include "shared/awaitedanswers.h"

namespace velmo::gamewindow {

/// What a TLiveQuestion says. Without a text there is nothing to ask.
struct TQuestionText {
    QString caption = {};
    QString text = {};
    /// What the player agrees to, such as the price, where the text also tells what he has. Left out, it is the text.
    QString terms = {};
    /// False where the text says why it can't be done: there is only "Cancel" then.
    bool isPossible = true;
};

/// Asks the player before something costs him gold, coins, points or things, and follows what it asks about. Its owner
/// says how the question is made from the data, and tells of their changes:
///
///     question.ask([=, this] { return TQuestionText{caption, textId.arg(storage->priceOf(town))}; },
///                  [=, this] { handler->buy(town); });
///     connect(storage, &TStorage::pricesChanged, &question, &TLiveQuestion::update);
///
/// The player gets what he has read. With another price, partner or date, the question closes, and a "Yes" to what has
/// changed untold does nothing. When only the balance has changed, as with every coin that he finds, the text follows:
///
///     return TQuestionText{caption, textId.arg(price, balance), .terms = price};
///
/// A function that finds its subject gone returns {}. Each question is answered at most once, and another one takes its
/// place.
///
/// From "Yes" on, the server's answer is awaited, which may be a refusal. The button that leads to the question rests
/// for so long:
///
///     Q_PROPERTY(bool isAnswerAwaited READ isAnswerAwaited NOTIFY answerAwaitedChanged)
///     connect(handler, &THandler::resultReceived, &question, &TLiveQuestion::receiveAnswer);
///     question.setGameSession(session);
class TLiveQuestion : public TSessionDialog<TMessageDialogController> {
    Q_OBJECT

public:
    TLiveQuestion(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent = nullptr);

    void ask(std::function<TQuestionText()> describe, std::function<void()> onYes);
    void close() override;

    /// Ends by itself when no answer comes.
    bool isAnswerAwaited() const { return answers.areOnTheWay(); }

public slots:
    void update();
    void receiveAnswer() { answers.receive(); }

signals:
    void answerAwaitedChanged();

protected:
    void onGameSessionChanged() override;

private:
    void onAccepted();

    std::function<TQuestionText()> describe;
    std::function<void()> onYes;
    TQuestionText asked;
    shared::TAwaitedAnswers<> answers{[this] { emit answerAwaitedChanged(); }};
};

}
