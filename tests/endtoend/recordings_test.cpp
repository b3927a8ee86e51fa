#include "client/gameclient.h"
#include "creatures/creature.h"
#include "endtoend/play.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "sessiondump/sessiondumpasyncloader.h"
#include "sessiondump/sessiondumpcatalog.h"

#include <QDirIterator>
#include <QScopedValueRollback>
#include <QSignalSpy>

using namespace velmo;
using input::makeGameAction;

namespace {

class Recordings : public Play {
protected:
    void publish(const std::shared_ptr<input::IGameAction>& action) const
    {
        client->client().gameActionRouter->handleGameAction(action);
    }
    void publish(int type) const { publish(makeGameAction<input::TGameActionSimple>(type)); }

    void replay(const QString& fileName) const { replay(QUrl(local.web.recordingsUrl().toString() + '/' + fileName)); }
    void replay(const QUrl& url) const
    {
        publish(makeGameAction<sessiondump::TGameActionSessiondumpStart>(
            sessiondump::TSessiondumpCatalogEntry{.url = url}));
    }

    worldmap::TWorldMapCoordinate position() const
    {
        const auto player = client->session().getPlayerCreature().lock();
        return player ? player->getPosition() : worldmap::TWorldMapCoordinate();
    }

    std::map<QString, QByteArray> charactersFiles() const
    {
        std::map<QString, QByteArray> files;
        const QDir folder(installation.folder.path());
        for (QDirIterator file(installation.files->characterDataFolder(".").path(), QDir::Files,
                               QDirIterator::Subdirectories);
             file.hasNext();) {
            const QString path = folder.relativeFilePath(file.next());
            files[path] = installation.read(path);
        }
        return files;
    }
};

}

TEST_F(Recordings, PlayAsIfTheyWereLive)
{
    const auto recording = local.server().record(aldric());
    local.web.recordings["session.dmp"] = [&] { return recording->file(); };
    enterWorld();
    const worldmap::TWorldMapCoordinate start = position();
    // However slow the replay is, it will not have come further when it is paused.
    constexpr qint64 LongPause = 600'000;
    world().advance(LongPause);
    client->press(Qt::Key_Right);
    ASSERT_TRUE(waitFor([&] { return position() != start; }));
    say("Is this recorded?");
    client->findText("Is this recorded?", client->find("chatOutput"));
    const worldmap::TWorldMapCoordinate end = position();
    client->picture("recording-live");
    client->logOut();

    const auto files = charactersFiles();
    EXPECT_FALSE(files.empty());
    int logins = 0;
    const QObject untilTheEnd;
    QObject::connect(&local.server().gate, &localworld::TGameServer::linked, &untilTheEnd, [&] { ++logins; });
    const QSignalSpy messages(&local.server().gate, &localworld::TGameServer::messageReceived);
    replay("session.dmp");
    ASSERT_TRUE(waitFor([&] { return client->isInGame() && position() == start; }));
    publish(input::EGameActionType::SessiondumpPause);
    client->waitForFrames(10);
    EXPECT_EQ(position(), start);
    EXPECT_FALSE(client->showsText("Is this recorded?"));

    publish(makeGameAction<input::TGameActionSessiondumpSkipTo>(LongPause));
    publish(input::EGameActionType::SessiondumpResume);
    client->findText("Is this recorded?", client->find("chatOutput"));
    EXPECT_EQ(position(), end);
    client->picture("recording-replayed");
    client->press(Qt::Key_Left);
    say("Nobody hears me.");

    client->logOut();
    EXPECT_EQ(logins, 0);
    EXPECT_EQ(messages.count(), 0);
    EXPECT_EQ(charactersFiles(), files);

    client->play("Aldric");
    EXPECT_EQ(position(), end);
}

TEST_F(Recordings, SurviveTheImpatientAndBadLines)
{
    const auto recording = local.server().record(aldric());
    enterWorld();
    say(QString(200, 'x'));
    client->findText("xxx", client->find("chatOutput"));
    client->logOut();

    // However slowly the player gets on.
    const QScopedValueRollback patience(sessiondump::TSessiondumpAsyncLoader::longestSilence,
                                        std::chrono::milliseconds(std::chrono::hours(1)));
    localworld::THttpServer line([&](const localworld::THttpServer::TRequest&) { return recording->file(); });
    const int allButTheEnd = recording->file().size();
    const auto replayAnew = [&] {
        const game::IGameSession* previous = client->isInGame() ? &client->session() : nullptr;
        replay(line.url("/session.dmp"));
        return waitFor([&] { return client->isInGame() && &client->session() != previous && position().x > 0; });
    };
    line.holdAnswers(allButTheEnd);
    ASSERT_TRUE(replayAnew());
    client->logOut();
    ASSERT_TRUE(replayAnew());
    ASSERT_TRUE(replayAnew());
    line.cutAnswers(allButTheEnd);
    replay(line.url("/session.dmp"));
    client->findText(qtTrId("connection_lost_caption"));
    client->press(Qt::Key_Return);
    client->play("Aldric");
    EXPECT_TRUE(aldric().isInWorld);
}

TEST_F(Recordings, OneThatIsMissingLeadsBackToTheCharacters)
{
    enterWorld();
    replay("nothing.dmp");
    client->findText(qtTrId("connection_lost_caption"));
    client->press(Qt::Key_Return);
    client->find("characters");
}

TEST_F(Recordings, ATutorialThatCannotBeLoadedKeepsNobodyFromTheGame)
{
    local.web.recordings.erase("tutorial.dmp");
    client->signIn("new@velmo.example");
    const auto isWickInWorld = [this] { return client->isInGame() && world().character("Wick")->isInWorld; };
    ASSERT_TRUE(waitFor(isWickInWorld));
    EXPECT_FALSE(client->showsText(qtTrId("connection_failed_caption")));
    client->logOut();

    expectWarning("The tutorial has no hints");
    local.web.recordings.erase("tutorial-hints.json");
    client->play("Wick");
    EXPECT_TRUE(isWickInWorld());
    client->click(client->pointOf(world().character("Wick")->position), Qt::RightButton, Qt::ControlModifier);
    client->findText("Set outfit");
}
