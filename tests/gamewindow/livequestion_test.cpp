#include "dialogwindow.h"
#include "gamewindow/livequestion.h"

using namespace velmo::gamewindow;

namespace {

/// A question about a thing that somebody sells.
class LiveQuestions : public DialogWindow {
protected:
    LiveQuestions() { ask(); }

    void ask()
    {
        question.ask(
            [this] {
                const QString priceText = QString::number(price), goldText = QString::number(gold);
                if (!isOnOffer)
                    return TQuestionText();
                if (gold < price)
                    return TQuestionText{"Buy", "It costs " + priceText, priceText, false};
                return TQuestionText{"Buy", "It costs " + priceText + " of your " + goldText, priceText};
            },
            [this] { paid.push_back(price); });
    }
    QVariant text() const { return visibleContent() ? visibleContent()->property("message") : QVariant(); }

    int price = 30;
    int gold = 100;
    bool isOnOffer = true;
    std::vector<int> paid;
    TLiveQuestion question{view.engine(), window.root()};
};

}

TEST_F(LiveQuestions, FollowTheBalanceAndCloseWithOtherTerms)
{
    gold = 101;
    question.update();
    EXPECT_EQ(text(), "It costs 30 of your 101");

    const std::function<void()> changes[] = {[this] { price = 31; }, [this] { gold = 0; },
                                             [this] { isOnOffer = false; }};
    for (const auto& change : changes) {
        ask();
        ASSERT_TRUE(question.isShown());
        change();
        question.update();
        EXPECT_FALSE(question.isShown());
    }
    ask();
    EXPECT_FALSE(question.isShown()) << "there is nothing to ask";
    EXPECT_EQ(paid, std::vector<int>());
}

TEST_F(LiveQuestions, TakeNoYesForWhatNobodyHasRead)
{
    price = 90;
    window.press(Qt::Key_Return);
    EXPECT_FALSE(question.isShown());
    EXPECT_FALSE(question.isAnswerAwaited());
    EXPECT_EQ(paid, std::vector<int>());

    ask();
    window.press(Qt::Key_Return);
    EXPECT_EQ(paid, std::vector<int>({90}));
}

TEST_F(LiveQuestions, AwaitTheAnswerAfterAYesOnly)
{
    int changes = 0;
    QObject::connect(&question, &TLiveQuestion::answerAwaitedChanged, [&] { ++changes; });
    window.press(Qt::Key_Escape);
    EXPECT_FALSE(question.isAnswerAwaited());
    ask();
    window.press(Qt::Key_Return);
    EXPECT_TRUE(question.isAnswerAwaited());
    EXPECT_EQ(changes, 1);
    question.receiveAnswer();
    EXPECT_FALSE(question.isAnswerAwaited());
    EXPECT_EQ(changes, 2);
}

TEST_F(LiveQuestions, SayWhatCanNotBeDone)
{
    gold = 0;
    ask();
    EXPECT_EQ(text(), "It costs 30");
    EXPECT_EQ(focusedText(), "Cancel");
    gold = 5;
    question.update();
    EXPECT_TRUE(question.isShown());
    window.press(Qt::Key_Return);
    EXPECT_FALSE(question.isShown());
    EXPECT_EQ(paid, std::vector<int>());
}
