#pragma once

#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sessiondialog.h"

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

/// Asks the player for his "Yes" to something whose terms may change while he reads, such as a price. Its owner says
/// how the question is made from the data:
///
///     question.ask([=, this] { return TQuestionText{caption, textId.arg(storage->priceOf(town))}; },
///                  [=, this] { handler->buy(town); });
///
/// The player gets what he has read: a "Yes" does nothing when price, partner or date have changed meanwhile. What may
/// change, as the balance does with every coin that he finds, is no part of the terms:
///
///     return TQuestionText{caption, textId.arg(price, balance), price};
///
/// A function that finds its subject gone returns {}. Each question is answered at most once, and another one takes its
/// place.
class TLiveQuestion : public TSessionDialog<TSelfClosingMessageDialog> {
    Q_OBJECT

public:
    TLiveQuestion(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent = nullptr);

    void ask(std::function<TQuestionText()> describe, std::function<void()> onYes);
    void close() override;

private:
    void onAccepted();

    std::function<TQuestionText()> describe;
    std::function<void()> onYes;
    TQuestionText asked;
};

}
