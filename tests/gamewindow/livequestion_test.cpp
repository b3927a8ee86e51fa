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

TEST_F(LiveQuestions, TakeNoYesForWhatNobodyHasRead)
{
    const std::function<void()> changes[] = {[this] { price = 31; }, [this] { gold = 0; },
                                             [this] { isOnOffer = false; }};
    for (const auto& change : changes) {
        ask();
        ASSERT_TRUE(question.isShown());
        change();
        window.press(Qt::Key_Return);
        EXPECT_FALSE(question.isShown());
        EXPECT_EQ(paid, std::vector<int>());
        price = 30;
        gold = 100;
        isOnOffer = true;
    }

    ask();
    gold = 101;
    window.press(Qt::Key_Return);
    EXPECT_EQ(paid, std::vector<int>({30})) << "for the same price";

    isOnOffer = false;
    ask();
    EXPECT_FALSE(question.isShown()) << "there is nothing to ask";
}

TEST_F(LiveQuestions, SayWhatCanNotBeDone)
{
    gold = 0;
    ask();
    EXPECT_EQ(text(), "It costs 30");
    EXPECT_EQ(focusedText(), "Cancel");
    window.press(Qt::Key_Return);
    EXPECT_FALSE(question.isShown());
    EXPECT_EQ(paid, std::vector<int>());
}
