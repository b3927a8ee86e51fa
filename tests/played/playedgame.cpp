#include "played/playedgame.h"

#include "assets/assetsloading.h"
#include "config/clientoptions.h"
#include "creatures/creaturestorage.h"
#include "cyclopedia/itempricestorage.h"
#include "eventually.h"
#include "game/gamesessionmetainfo.h"
#include "server/messagetypes.h"
#include "session/gameservergamesession.h"
#include "shared/clipboardhelper.h"
#include "shared/web/velmourltools.h"
#include "world/worldserver.h"

#include <gtest/gtest.h>
#include <QSettings>

using namespace velmo;
using localworld::EFromClient;
using localworld::EToClient;
using localworld::TGameServer;
using network::EConnectionType;

assets::TAssetServices& TPlayedGame::assets()
{
    static TAssetsLoading* const loaded = [] {
        auto* loading = new TAssetsLoading(std::make_shared<velmo::shared::TVelmoFileSystemHelper>(
            QDir(project::buildPath()), std::make_shared<shared::TFileSystemHelper>()));
        EXPECT_EQ(loading->run().toStdString(), "");
        qAddPostRoutine([] { delete loaded; });
        return loading;
    }();
    return *loaded;
}

TPlayedGame::TPlayedGame(std::shared_ptr<config::TClientOptions> options)
    : options(options ? std::move(options) : std::make_shared<config::TClientOptions>())
{
    server.listen(EConnectionType::Protected);
    server.listen(EConnectionType::Unprotected);
    QObject::connect(&server, &TGameServer::protocolError,
                     [](const QString& description) { ADD_FAILURE() << description.toStdString(); });
    QObject::connect(&server, &TGameServer::messageReceived, [this](const QByteArray& message) {
        const EFromClient type{quint8(message.at(0))};
        if (type == EFromClient::PingBack)
            ++answeredPings;
        else if (type != EFromClient::Ping && type != EFromClient::EnterWorld)
            sent.push_back(message);
    });
    QObject::connect(&tick, &QTimer::timeout, [this] { session->serviceConnections(); });

    bool isLoggedIn = false;
    const QObject context;
    QObject::connect(&server, &TGameServer::loggedIn, &context, [&] { isLoggedIn = true; });
    createSession(server, "Ritter");
    tick.start(10);
    EXPECT_TRUE(eventually([&] { return isLoggedIn; }));

    auto success = message(EToClient::LoginSuccess).u32(PlayerId).u16(50);
    // The constants of the speed of steps.
    success.decimal(2, 40025).decimal(2, 5050).decimal(2, -175075);
    success.u8(0).u8(1).u8(0).string("http://127.0.0.1/").u16(20).u8(0).u8(0);
    serverSends(success.u8(EToClient::PendingStateEntered));
    takeSent();
}

TPlayedGame::~TPlayedGame()
{
    session->quit();
    session.reset();
    // A session outlives its callers until the event loop is back.
    tick.stop();
    QCoreApplication::processEvents();
}

void TPlayedGame::createSession(const TGameServer& gate, const QString& characterName)
{
    const auto metaInfo = std::make_shared<game::TGameserverGameSessionMetaInfo>();
    metaInfo->loginRequestData.credentials.sessionKey = "session key";
    metaInfo->loginRequestData.credentials.password = Password;
    metaInfo->loginRequestData.character = {characterName,
                                            "127.0.0.1",
                                            "127.0.0.1",
                                            gate.port(EConnectionType::Unprotected),
                                            gate.port(EConnectionType::Protected),
                                            "Mirefall",
                                            false,
                                            true};
    metaInfo->gameserverPublicKey =
        config::TVelmoConfig(std::make_shared<QSettings>(":/conf/config.ini", QSettings::IniFormat))
            .getGameserverPublicKey();
    metaInfo->maximumNumberOfEffects = 200;
    metaInfo->maxChatBacklogLength = 1000;

    const auto urlTools = std::make_shared<velmo::shared::TVelmoUrlTools>();
    const auto clipboard =
        std::make_shared<velmo::shared::TVelmoClipboardHelper>(std::make_shared<shared::TClipboardHelper>(), urlTools);
    const auto itemPrices = std::make_shared<cyclopedia::TItemPriceStorage>(assets().appearancesManager, nullptr);
    const auto live = std::make_shared<game::TGameserverGameSession>(installation.files, assets().appearancesManager,
                                                                     assets().appearanceInstanceFactory, options,
                                                                     clipboard, urlTools, clock, itemPrices);
    session = live;
    live->initialize(metaInfo);
    live->setMinimapStorages(minimap.tileStorage, minimap.markerStorage);
    live->connectToGameserver();
}

void TPlayedGame::enterWorld()
{
    auto map = message(EToClient::WorldEntered).u8(EToClient::FullMap).u16(32000).u16(32000).u8(7);
    // 118 fields are empty, then comes the player's, then the other 1897.
    map.u16(0xFF75).u16(97).u32(0).u32(PlayerId).u8(0).string("Ritter").u8(100).u8(2);
    map.u16(110).u8(10).u8(20).u8(30).u8(40).u8(0).u16(0).u8(0).u8(0).u16(220);
    map.u8(0).u8(0).u8(0).u8(0).u8(0).u8(1).u8(0).u8(255).u8(0).u8(1);
    for (int i = 0; i < 7; ++i)
        map.u16(0xFFFF);
    serverSends(map.u16(0xFF69));
    takeSent();
}

void TPlayedGame::playIn(localworld::TWorldServer& world, const QString& characterName)
{
    session->quit();
    createSession(world.gate, characterName);
    const auto creatures = session->getCreatureStorage();
    EXPECT_TRUE(eventually([&] { return creatures->getPlayerCreature() != nullptr; }));
}

void TPlayedGame::serverSends(const QByteArray& messages)
{
    if (!messages.isEmpty())
        server.send(messages);
    // The client answers a ping at once, and in order with all other messages.
    const int expected = answeredPings + 1;
    server.send(message(EToClient::Ping));
    EXPECT_TRUE(eventually([&] { return answeredPings >= expected; }));
}

std::vector<QByteArray> TPlayedGame::takeSent()
{
    serverSends({});
    return std::exchange(sent, {});
}
