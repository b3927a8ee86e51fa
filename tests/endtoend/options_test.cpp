#include "client/clientcontrollers.h"
#include "config/clientoptions.h"
#include "creatures/creaturemarks.h"
#include "endtoend/play.h"
#include "gamewindow/actionbars/actionbarcontroller.h"
#include "gamewindow/actionbars/actionbarmanager.h"

#include <QApplication>
#include <QFileDialog>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QLineEdit>
#include <QQuickItem>
#include <QTemporaryDir>
#include <QTimer>

using namespace velmo;

namespace {

class Options : public Play {
protected:
    void openPage(const char* name) const { client->click(client->findText(name, client->find("optionsPages"))); }

    /// Clicks a button that asks for a file or a folder, and chooses it.
    void clickAndChoose(const char* button, const QString& path) const
    {
        QTimer timer;
        QObject::connect(&timer, &QTimer::timeout, &timer, [&] {
            auto* const dialog = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
            if (!dialog)
                return;
            timer.stop();
            EXPECT_EQ(dialog->windowHandle()->transientParent(), client->window.get()) << "stays before the client";
            EXPECT_EQ(dialog->testOption(QFileDialog::ShowDirsOnly), QFileInfo(path).isDir()) << button;
            dialog->findChild<QLineEdit*>("fileNameEdit")->setText(path);
            QMetaObject::invokeMethod(dialog, "accept");
        });
        timer.start(50);
        client->clickText(button);
        ASSERT_TRUE(waitFor([&] { return !timer.isActive(); }));
    }
};

}

TEST_F(Options, AreFoundAndSetByKeyboardAlone)
{
    client->clickText("Options");
    for (const char* page : {"Hotkeys", "Action Bars", "Interface", "Names and Bars", "Messages", "Graphics",
                             "Screenshots", "Safety", "Backup"}) {
        openPage(page);
        client->picture("options-" + QString(page).toLower().replace(' ', '-'));
    }
    const bool before = client->options->getBoolOption(config::AutoChaseEnabled);
    client->press(Qt::Key_F, Qt::ControlModifier);
    client->type("screenshot");
    client->findText("These keys belong to the preset");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("chasing after");
    client->press(Qt::Key_Return);
    client->findText("Keep chasing after a step of my own");
    client->picture("options-search");
    client->press(Qt::Key_Tab);
    client->press(Qt::Key_Tab);
    client->press(Qt::Key_Space);
    EXPECT_NE(client->options->getBoolOption(config::AutoChaseEnabled), before);
    client->press(Qt::Key_Escape);
    EXPECT_TRUE(waitFor([this] { return !client->shows("optionsPages"); }));
    EXPECT_EQ(client->options->getBoolOption(config::AutoChaseEnabled), before) << "taken back";
}

TEST_F(Options, ChangeAtOnceWhatStandsAroundTheMap)
{
    using namespace config;
    enterWorld();
    say("A fine evening");
    client->findText("A fine evening", client->find("chatOutput"));
    // The server tells the amounts on the buttons a moment after the login.
    const auto* const firstButton = client->controllers().actionBars->findActionBar(1)->findButton(1);
    ASSERT_TRUE(waitFor([&] { return firstButton->getObjectCount() > 0; }));
    const struct {
        EClientOption option;
        const char* item;
    } cases[] = {
        {ActionBarShowAction2, "horizontalActionBars"},
        {ActionBarLocked, "horizontalActionBars"},
        {ActionButtonShowHotkey, "horizontalActionBars"},
        {ActionButtonShowAmount, "horizontalActionBars"},
        {ConsoleShowTimestamps, "chatOutput"},
        {ConsoleShowLevels, "chatOutput"},
        {CooldownBarEnabled, "cooldownBar"},
    };
    for (const auto& c : cases) {
        const QQuickItem* const item = client->find(c.item);
        const QRect area = item->mapRectToScene(item->boundingRect()).toRect();
        const auto look = [&] { return client->window->grabWindow().copy(area); };
        const QImage before = look();
        const bool value = client->options->getBoolOption(c.option);
        client->options->setBoolOption(c.option, !value);
        EXPECT_TRUE(waitFor([&] { return look() != before; })) << c.option;
        client->options->setBoolOption(c.option, value);
        EXPECT_TRUE(waitFor([&] { return look() == before; })) << c.option;
    }

    // Every creature reads these in each frame.
    const auto& marks = creatures::creatureMarkOptions;
    for (const auto& [option, copy] : {std::pair(CombatShowFrames, &marks.showFrames),
                                       {CombatShowPvpFrames, &marks.showPvpFrames},
                                       {MouseHighlightTarget, &marks.highlightTarget}}) {
        client->options->setBoolOption(option, false);
        EXPECT_FALSE(*copy) << option;
        client->options->setBoolOption(option, true);
        EXPECT_TRUE(*copy) << option;
    }
}

TEST_F(Options, TravelInAFileAndTakeOverAnOlderMap)
{
    const QTemporaryDir folder, olderClient;
    const QString backup = folder.filePath("mine.zip");
    client->clickText("Options");
    openPage("Backup");
    clickAndChoose("Save ...", backup);
    client->findText("Your options, hotkeys and maps are in");
    client->clickText("Ok");
    EXPECT_TRUE(QFile::exists(backup));
    clickAndChoose("Load ...", backup);
    client->clickText("Ok");

    const int fieldCount = 256 * 256;
    QFile map(olderClient.filePath("00400307.map"));
    ASSERT_TRUE(map.open(QIODevice::WriteOnly));
    map.write(QByteArray(fieldCount, char(24)) + QByteArray(fieldCount, char(100)) + QByteArray(4, '\0'));
    map.close();
    clickAndChoose("Map Folder ...", olderClient.path());
    EXPECT_TRUE(QFile::exists(installation.path("minimap/Minimap_Color_1024_768_7.png")));

    // Qt puts the length before the zlib stream.
    const auto packed = [](const QByteArray& fields) { return QString(qCompress(fields).mid(4).toBase64()); };
    const QJsonObject tile{{"x", 1024},
                           {"y", 512},
                           {"z", 7},
                           {"colordata", packed(QByteArray(fieldCount, char(24)))},
                           {"waypoints", packed(QByteArray(fieldCount, char(100)))},
                           {"mapmarkers", QJsonArray()}};
    QFile exported(olderClient.filePath("export"));
    ASSERT_TRUE(exported.open(QIODevice::WriteOnly));
    exported.write(QJsonDocument(tile).toJson(QJsonDocument::Compact));
    exported.close();
    clickAndChoose("Map File ...", exported.fileName());
    EXPECT_TRUE(QFile::exists(installation.path("minimap/Minimap_Color_1024_512_7.png")));
}

TEST_F(Options, StepAsideWhileAnObjectIsPickedForAHotkey)
{
    // A rope lies south of where players begin.
    localworld::TPlayer& dagny = *local.server("Silverfen").world.character("Dagny");
    dagny.position = dagny.position + QPoint(0, 5);
    enterWorld("Dagny");
    client->press(Qt::Key_K, Qt::ControlModifier);
    client->findText("New hotkey for");
    client->clickText("Object ...");
    client->findText("Choose a target.");
    EXPECT_FALSE(client->showsText("New hotkey for"));
    client->press(Qt::Key_Escape);
    client->findText("New hotkey for");

    client->clickText("Object ...");
    client->findText("Choose a target.");
    const QQuickItem* const map = client->find("mapWindowPane");
    client->click(client->middleOf(map) + QPoint(-2, 1) * (map->height() / 11));
    client->findText("Use with crosshairs");
    client->press(Qt::Key_Return);
    client->findText("Assign Hotkey");
    client->press(Qt::Key_F9, Qt::ControlModifier);
    click("ok");
    client->findText("Use rope with crosshairs");
    client->picture("options-own-hotkey");
    client->clickText("Ok");
    EXPECT_TRUE(waitFor([this] { return !client->showsText("New hotkey for"); }));
    client->press(Qt::Key_F9, Qt::ControlModifier);
    client->findText("Choose a target.");
}
