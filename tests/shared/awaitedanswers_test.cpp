#include "eventually.h"
#include "shared/awaitedanswers.h"

#include <gtest/gtest.h>
#include <QString>

using velmo::shared::TAwaitedAnswers;

TEST(AwaitedAnswers, AreUnwantedOnceTheirDialogWasClosed)
{
    TAwaitedAnswers<> answers;
    EXPECT_TRUE(answers.receive()) << "what the server opens by itself";

    answers.ask();
    answers.ask();
    EXPECT_TRUE(answers.receive());
    EXPECT_TRUE(answers.areOnTheWay());
    answers.giveUp();
    EXPECT_FALSE(answers.receive()) << "the second answer";
    EXPECT_FALSE(answers.areOnTheWay());
    EXPECT_TRUE(answers.receive()) << "what the server opens by itself";
}

TEST(AwaitedAnswers, AreAllWelcomeAgainAfterANewQuestion)
{
    TAwaitedAnswers<> answers;
    answers.ask();
    answers.giveUp();
    answers.ask();
    EXPECT_TRUE(answers.receive()) << "the first one may never come";
    EXPECT_TRUE(answers.receive());

    answers.ask();
    answers.giveUp();
    answers.welcome();
    EXPECT_TRUE(answers.areWelcome());
    answers.giveUp();
    answers.forget();
    EXPECT_TRUE(answers.receive()) << "of another session";
}

TEST(AwaitedAnswers, BelongToTheirKeys)
{
    TAwaitedAnswers<int> answers;
    answers.ask(1);
    answers.giveUp();
    EXPECT_FALSE(answers.lastWanted());
    answers.ask(2);
    EXPECT_EQ(answers.lastWanted(), 2);
    EXPECT_FALSE(answers.areWelcome(1));
    EXPECT_TRUE(answers.receive(3));
    EXPECT_TRUE(answers.receive(2));
    EXPECT_FALSE(answers.areOnTheWay(2));
    EXPECT_TRUE(answers.areOnTheWay(1));
    EXPECT_FALSE(answers.receive(1));

    answers.ask(1);
    answers.ask(2);
    answers.giveUp(1);
    EXPECT_FALSE(answers.receive(1));
    EXPECT_TRUE(answers.receive(2));
}

TEST(AwaitedAnswers, LeadThePlayerOnlyAfterHisLastAct)
{
    TAwaitedAnswers<QString> answers;
    EXPECT_FALSE(answers.receiveWanted("swords")) << "unasked";

    answers.ask("swords");
    EXPECT_TRUE(answers.receiveWanted("swords"));
    EXPECT_FALSE(answers.receiveWanted("swords")) << "only refreshed";

    answers.ask("swords");
    answers.ask("axes");
    EXPECT_FALSE(answers.receiveWanted("swords")) << "he has asked for axes since";
    answers.ask("swords");
    answers.ask("axes");
    EXPECT_TRUE(answers.receiveWanted("axes"));
    EXPECT_FALSE(answers.receiveWanted("swords")) << "later than the answer to a newer question";

    answers.forget();
    answers.ask("axes");
    answers.giveUp();
    EXPECT_FALSE(answers.receiveWanted("axes")) << "he has chosen something else in the view";
}

TEST(AwaitedAnswers, MayBeRefused)
{
    TAwaitedAnswers<> answers;
    answers.fail();
    EXPECT_FALSE(answers.haveNotCome()) << "a refusal of something else";

    answers.ask();
    answers.ask();
    answers.fail();
    EXPECT_FALSE(answers.haveNotCome());
    EXPECT_TRUE(answers.areOnTheWay()) << "the second question";
    answers.fail();
    EXPECT_TRUE(answers.haveNotCome());
    EXPECT_FALSE(answers.areOnTheWay());
    answers.ask();
    EXPECT_FALSE(answers.haveNotCome());
}

TEST(AwaitedAnswers, AreMissingOnlyWhereThePlayerWaits)
{
    TAwaitedAnswers<QString> answers;
    answers.ask("swords");
    answers.ask("axes");
    answers.receive("axes");
    answers.fail("swords");
    EXPECT_FALSE(answers.haveNotCome()) << "he looks at axes";
    EXPECT_FALSE(answers.isLastOnTheWay());

    answers.ask("swords");
    answers.ask("axes");
    EXPECT_EQ(answers.oldest([](const QString& words) { return words.contains("e"); }), "axes");
    EXPECT_EQ(answers.oldest([](const QString& words) { return words.contains("s"); }), "swords");
    EXPECT_TRUE(answers.isLastOnTheWay());
    answers.fail("axes");
    EXPECT_TRUE(answers.haveNotCome());
    answers.receive("swords");
    EXPECT_TRUE(answers.haveNotCome()) << "the answer to an older question";
    answers.receive("axes");
    EXPECT_FALSE(answers.haveNotCome()) << "late, but there";
}

TEST(AwaitedAnswers, MayNameTheirKeyInAnotherWay)
{
    const auto differOnlyInCase = [](const QString& asked, const QString& answered) {
        return asked.compare(answered, Qt::CaseInsensitive) == 0;
    };
    TAwaitedAnswers<QString, decltype(differOnlyInCase)> answers;
    answers.ask("corvin");
    EXPECT_FALSE(answers.areOnTheWay("Brenna"));
    answers.receive("Corvin");
    EXPECT_FALSE(answers.areOnTheWay("corvin"));
}

TEST(AwaitedAnswers, AnnounceEachChangeAndEndByThemselves)
{
    int changes = 0;
    TAwaitedAnswers<int> answers([&] { ++changes; }, std::chrono::milliseconds(1));
    answers.ask(1);
    answers.ask(2);
    answers.receive(3);
    EXPECT_EQ(changes, 2);
    answers.receive(1);
    EXPECT_EQ(changes, 3);

    answers.giveUp();
    EXPECT_FALSE(answers.haveNotCome());
    EXPECT_TRUE(eventually([&] { return changes == 4; }));
    EXPECT_FALSE(answers.areOnTheWay(2));
    EXPECT_TRUE(answers.haveNotCome());
    EXPECT_TRUE(answers.receive(2)) << "what the server opens by itself";

    answers.ask(1);
    EXPECT_FALSE(answers.haveNotCome());
    EXPECT_TRUE(eventually([&] { return answers.haveNotCome(); })) << "the next one, too";
    EXPECT_EQ(changes, 7);
    answers.forget();
    EXPECT_EQ(changes, 8) << "none is missing any more";
    answers.forget();
    EXPECT_EQ(changes, 8) << "nothing was left to forget";

    answers.ask(1);
    answers.ask(2);
    answers.receive(2);
    answers.forget();
    EXPECT_EQ(changes, 12) << "the first one was still on the way";
}
