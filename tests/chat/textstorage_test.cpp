#include "chat/textstorage.h"
#include "manualclock.h"

#include <gtest/gtest.h>

using namespace velmo::chat;

namespace {

class TextStorage : public testing::Test {
protected:
    void pass(qint64 milliseconds) { texts.updateTexts(clock->milliseconds += milliseconds); }
    QString shown(EScreenMessage place)
    {
        return texts.screenMessage(place).visible ? texts.screenMessage(place).text : "";
    }
    void say(const QString& speaker, const QString& text, int x = 0)
    {
        texts.addSpeechBubbleText(speaker, ESpeechVolume::Sound, text, Qt::yellow, {x, 0, 7});
    }
    QString bubbles()
    {
        QStringList all;
        for (const auto& bubble : texts.speechBubbles())
            all.append(bubble.displayText());
        return all.join('|');
    }

    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    TTextStorage texts{clock, 2, 2};
};

}

TEST_F(TextStorage, QueuedMessagesTakeTurnsAndTheOldestWaitingOneGivesWay)
{
    for (const char* text : {"0123456789", "dropped", "b", "c"})
        texts.addBeneathMiddleMessage(text, Qt::white);

    const std::pair<int, const char*> steps[] = {{6999, "0123456789"}, {1, "b"}, {3049, "b"}, {1, "c"}, {3050, ""}};
    for (const auto& [time, text] : steps) {
        pass(time);
        EXPECT_EQ(shown(EScreenMessage::BeneathMiddle), text);
    }
}

TEST_F(TextStorage, LinesStackUpAndGoInTheirOrder)
{
    say("Wolf", "a long growl");
    say("Wolf", "yip");
    say("Wolf", "elsewhere", 1);
    pass(3449);
    EXPECT_EQ(bubbles(), "a long growl\nyip|elsewhere");

    say("Rat", "eek");
    EXPECT_EQ(bubbles(), "a long growl\nyip|eek");
    pass(151);
    EXPECT_EQ(bubbles(), "eek");
}

TEST_F(TextStorage, AnNpcSpeaksPartAfterPartAndNeverInMarkup)
{
    texts.addNpcSpeechBubbleText("Hadrik", "nobody began");
    texts.startNpcSpeechBubble("Hadrik", Qt::cyan, {});
    texts.addNpcSpeechBubbleText("Hadrik", "<b>Ask for {trade}");
    texts.addNpcSpeechBubbleText("Hadrik", "Well?");

    pass(4280);
    EXPECT_EQ(texts.npcSpeechBubbles().at(0).current.text, "&lt;b&gt;Ask for <font color=\"#20a0ff\">trade</font>");
    pass(1);
    EXPECT_EQ(texts.npcSpeechBubbles().at(0).current.text, "Well?");
}

TEST_F(TextStorage, ThePlayerClearsTheOldestTextButNeverTheStatusLine)
{
    texts.setStatusLine("status", Qt::white);
    pass(1);
    say("Wolf", "growl");
    pass(1);
    texts.setMiddleMessage("middle", Qt::white);

    texts.clearOldestMessage();
    pass(1);
    EXPECT_EQ(bubbles() + shown(EScreenMessage::Middle), "middle");
    texts.clearOldestMessage();
    texts.clearOldestMessage();
    EXPECT_EQ(shown(EScreenMessage::Middle) + shown(EScreenMessage::StatusLine), "status");
}
