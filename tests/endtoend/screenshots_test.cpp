#include "client/clientcontrollers.h"
#include "client/gameclient.h"
#include "config/clientoptions.h"
#include "endtoend/play.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "screenshot/screenshotmanager.h"
#include "world/world.h"

#include <QQuickItem>
#include <QRegularExpression>

using namespace velmo::input;
using localworld::EEvent;
using velmo::config::EClientOption;

namespace {

class Screenshots : public Play {
protected:
    void publish(const std::shared_ptr<IGameAction>& action) const
    {
        client->session().getGameActionRouter()->handleGameAction(action);
    }
    void pressHotkey() const { publish(makeGameAction<TGameActionTakeManualScreenshot>()); }
    void askFor(velmo::shared::EScreenshotEvent event) const
    {
        publish(makeGameAction<TGameActionTakeAutomaticScreenshot>(int(event)));
    }
    void announce(EEvent event) { world().character("Aldric")->announce(event); }
    void switchOn(int option, bool on = true) const { client->options->setBoolOption(option, on); }
    velmo::screenshot::TScreenshotManager& manager() const { return *client->controllers().screenshots; }

    QFileInfoList files() const { return QDir(installation.path("screenshots")).entryInfoList({"*.png"}); }
    /// Without their times, once there are so many.
    QStringList names(int count) const
    {
        EXPECT_TRUE(waitFor([&] { return files().size() >= count; }));
        manager().waitForDiskIo();
        QStringList names;
        for (const QFileInfo& file : files())
            names += file.fileName().remove(QRegularExpression(R"(^\d{4}-\d\d-\d\d_\d{9}_)"));
        return names;
    }
};

}

TEST_F(Screenshots, TheHotkeySavesTheWindowOrOnlyTheMap)
{
    enterWorld();
    pressHotkey();
    ASSERT_EQ(names(1), QStringList{"Aldric_Hotkey.png"});
    const QImage whole(files()[0].filePath());
    EXPECT_EQ(whole.size(), client->window->size());
    EXPECT_EQ(whole.text("Software"), "Velmo Client");

    switchOn(EClientOption::ScreenshotsOnlyGameWindow);
    pressHotkey();
    ASSERT_EQ(names(2).size(), 2);
    const QImage map(files()[1].filePath());
    EXPECT_EQ(map.size(), client->find("mapWindow")->size().toSize());
    QSet<QRgb> colors;
    for (int x = 0; x < map.width(); ++x)
        colors += map.pixel(x, map.height() / 3);
    EXPECT_GT(colors.size(), 10) << "the world is in the picture";

    client->clickText("Server Log");
    client->findText("The screenshot");
}

TEST_F(Screenshots, AnEventNeedsItsOwnOptionAndTheGeneralOne)
{
    using enum velmo::shared::EScreenshotEvent;
    enterWorld();
    askFor(LevelUp);
    EXPECT_FALSE(manager().takeScreenshotIfEventIsWainting());
    switchOn(EClientOption::ScreenshotsAutoScreenshotsEnabled);
    switchOn(EClientOption::ScreenshotsSkillUpEnabled, false);
    askFor(SkillUp);
    EXPECT_FALSE(manager().takeScreenshotIfEventIsWainting());

    expectWarning("EScreenshotEventType 13 couldn't be converted");
    announce(EEvent(13));
    announce(EEvent::LevelUp);
    EXPECT_EQ(names(1), QStringList{"Aldric_LevelUp.png"});

    for (const auto event : {Achievement, BossDefeated, SkillUp, BacklogFrame})
        askFor(event);
    EXPECT_EQ(names(2).back(), "Aldric_BossDefeated.png");
}

TEST_F(Screenshots, TheBacklogHoldsTheLastFivePicturesOfThisGame)
{
    enterWorld();
    switchOn(EClientOption::ScreenshotsOnlyGameWindow);
    switchOn(EClientOption::ScreenshotsUseBacklog);
    for (int i = 0; i < 7; ++i) {
        askFor(velmo::shared::EScreenshotEvent::BacklogFrame);
        client->waitForFrames(3);
    }
    EXPECT_TRUE(files().isEmpty());
    pressHotkey();
    const QStringList series = names(6);
    ASSERT_EQ(series.size(), 6);
    EXPECT_EQ(series.front(), "Aldric_Hotkey_1.png");
    EXPECT_EQ(series.back(), "Aldric_Hotkey_6.png");

    manager().setGameSession(nullptr);
    pressHotkey();
    EXPECT_EQ(names(7).back(), "Hotkey.png");
}

TEST_F(Screenshots, APictureBelongsToTheCharacterOfItsEvent)
{
    enterWorld();
    const auto session = client->client().getCurrentGameSession();
    pressHotkey();
    // The window has yet to draw it when the game ends.
    EXPECT_TRUE(manager().takeScreenshotIfEventIsWainting());
    manager().setGameSession(nullptr);
    EXPECT_EQ(names(1), QStringList{"Aldric_Hotkey.png"});

    pressHotkey();
    manager().setGameSession(session);
    EXPECT_FALSE(manager().takeScreenshotIfEventIsWainting()) << "of the next game";
}

TEST_F(Screenshots, AFileThatCannotBeWrittenIsReported)
{
    installation.write("screenshots", "in the folder's way");
    expectWarning("Error while writing screenshot.");
    enterWorld();
    pressHotkey();
    client->clickText("Server Log");
    client->findText("Error while writing screenshot.");
}
