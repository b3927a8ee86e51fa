#include "endtoend/play.h"
#include "endtoend/reading.h"
#include "gamewindow/panels/buttonbarcontroller.h"

namespace {

using TButtons = velmo::gamewindow::TButtonBarController;

class Reading : public Play {
protected:
    void clickButton(TButtons::EButtons button) { click("controlButton" + QString::number(button)); }
};

}

TEST_F(Reading, WorksInAllDialogsWhateverTheNamesAre)
{
    const struct {
        TButtons::EButtons button;
        std::vector<const char*> tabs;
    } dialogs[] = {
        {TButtons::CYCLOPEDIA_DIALOG,
         {"iteminfo", "monsterinfo", "monsterbonusinfo", "map", "houses", "characterinfo"}},
        {TButtons::SOCIAL_DIALOG,
         {"findpartygroup", "createpartygroup", "friends-friendlist", "friends-invites", "friends-badges"}},
        {TButtons::QUEST_DIALOG, {}},
        {TButtons::PREY_DIALOG, {}},
        {TButtons::HIGHSCORES_DIALOG, {}},
        {TButtons::DAILY_REWARD_DIALOG, {}},
    };
    enterWorld();
    for (const auto& [button, tabs] : dialogs) {
        clickButton(button);
        client->findText("Close");
        EXPECT_EQ(lostTexts(*client).join(", ").toStdString(), "") << button;
        for (const char* tab : tabs) {
            click(QString("tab ") + tab);
            client->waitForFrames();
            EXPECT_EQ(lostTexts(*client).join(", ").toStdString(), "") << tab;
        }
        client->press(Qt::Key_Escape);
    }
}
