#include "client/gameclient.h"
#include "endtoend/play.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "input/gameactions.h"

#include <QQuickItem>

using namespace velmo::input;
using TButton = velmo::gamewindow::TButtonBarController;

namespace {

using TItems = QList<QQuickItem*>;

/// The visible ones inside another one.
TItems itemsIn(const QQuickItem* item)
{
    TItems found;
    for (QQuickItem* const child : item->childItems())
        if (child->isVisible())
            found << child << itemsIn(child);
    return found;
}

class Answers : public Play {
protected:
    /// With the shield around it. Null when none is open.
    QQuickItem* dialog() const
    {
        for (QQuickItem* const item : itemsIn(client->window->contentItem()))
            if (item->property("mouseShieldVisible").isValid())
                return item;
        return nullptr;
    }

    /// What the open dialog still waits for.
    QStringList openQuestions() const
    {
        // A list holds the name of the text, and what it shows is the text itself.
        const QStringList notices = {"data_loading_wait", qtTrId("data_loading_wait")};
        QStringList questions;
        for (const QQuickItem* const item : itemsIn(dialog()))
            for (const char* const property : {"text", "loadingText"})
                if (const QString text = item->property(property).toString(); notices.contains(text))
                    questions += item->objectName() + ": " + text;
        return questions;
    }

    void expectAnswers(const std::string& page) const
    {
        EXPECT_TRUE(waitFor([this] { return openQuestions().isEmpty(); }))
            << page << ' ' << openQuestions().join(", ").toStdString();
    }

    /// That lead to the dialog's pages.
    TItems tabs() const
    {
        TItems found = itemsIn(dialog());
        found.erase(std::remove_if(found.begin(), found.end(),
                                   [](const QQuickItem* item) {
                                       return !QByteArray(item->metaObject()->className()).startsWith("VelmoTab_") &&
                                              !item->objectName().startsWith("category ");
                                   }),
                    found.end());
        return found;
    }
};

}

TEST_F(Answers, EndTheirQuestionsAlsoWhenTheyTellNothingNew)
{
    enterWorld();
    const auto open = [this](TButton::EButtons button) {
        return [this, button] { click("controlButton" + QString::number(button)); };
    };
    const auto publish = [this](const std::shared_ptr<IGameAction>& action) {
        return [this, action] { emit client->client().publishGameAction(action); };
    };
    const std::pair<const char*, std::function<void()>> dialogs[] = {
        {"quests", open(TButton::QUEST_DIALOG)},
        {"prey", open(TButton::PREY_DIALOG)},
        {"rewards", open(TButton::DAILY_REWARD_DIALOG)},
        {"encyclopedia", open(TButton::CYCLOPEDIA_DIALOG)},
        {"social", open(TButton::SOCIAL_DIALOG)},
        {"tournament", open(TButton::TOURNAMENT_DIALOG)},
        {"highscores", open(TButton::HIGHSCORES_DIALOG)},
        {"store", [this] { click("storeButton"); }},
        {"character trade", publish(makeGameAction<TGameActionOpenTradeCharacterDialog>())},
    };
    int pageCount = 0;
    for (const char* const round : {"first", "second"}) {
        for (const auto& [name, openDialog] : dialogs) {
            openDialog();
            ASSERT_TRUE(waitFor([this] { return dialog(); })) << name;
            expectAnswers(std::string(round) + ' ' + name);
            for (int turn = 0; turn < 2; ++turn) {
                for (int tab = 0; tab < tabs().size(); ++tab) {
                    client->click(tabs()[tab]);
                    expectAnswers(std::string(round) + ' ' + name + " tab " + std::to_string(tab));
                    ++pageCount;
                }
            }
            client->press(Qt::Key_Escape);
            ASSERT_TRUE(waitFor([this] { return !dialog(); })) << name;
        }
    }
    EXPECT_GT(pageCount, 100);
}
