#include "session/gameservergamesession.h"

#include "appearances/appearancesmanager.h"
#include "authentication/gameserverloginprocesscontroller.h"
#include "authentication/loginprotocolmessagehandler.h"
#include "config/characterconfigurationmanager.h"
#include "creatures/creaturestorage.h"
#include "game/gamesessionmetainfo.h"
#include "network/gameserverdualconnection.h"
#include "network/gameservernetworkpacketrawdataprocessor.h"
#include "network/gameservernetworkpacketsequenceflowprocessor.h"
#include "network/networkqualityprotocolmessagehandler.h"
#include "network/unencryptedrawmessagestream.h"
#include "protocol/protobufclientmessagetranslator.h"
#include "protocol/protobufservermessagetranslator.h"
#include "protocol/protocolclientmessageprocessor.h"
#include "protocol/protocolservermessageprocessor.h"
#include "protocol/protocolserverpacketprocessor.h"
#include "shared/crypto/hashhelper.h"
#include "shared/crypto/rsahelper.h"
#include "shared/files/compressionhelper.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"

namespace velmo::game {

using namespace authentication;
using namespace network;
using namespace protocol;

namespace {

bool refusesLogin(const TGameserverNetworkPacket& packet)
{
    using namespace protobuf::protocol;
    const int type = packet.payload.isEmpty() ? 0 : quint8(packet.payload[0]);
    return type == GameserverMessageLoginError::kExtensionFieldNumber ||
           type == GameserverMessageLoginWait::kExtensionFieldNumber;
}

}

TGameserverGameSession::~TGameserverGameSession() = default;

void TGameserverGameSession::initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo)
{
    TGameSessionBase::initialize(metaInfo);
    const auto gameserverMetaInfo = std::dynamic_pointer_cast<TGameserverGameSessionMetaInfo>(metaInfo);
    if (!gameserverMetaInfo)
        throw std::invalid_argument("wrong type of TGameSessionMetaInfo submitted");

    createStorages(*metaInfo);
    connect(creatureStorage.get(), &creatures::TCreatureStorage::playerAdded, this,
            [this] { characterConfigurationManager->onPlayerCreatureLoaded(creatureStorage->getPlayerId()); });
    createProtocolMessageHandlers();
    createRenderProviders();
    createGameActionHandlers();
    createConnections();
    createServerMessageProcessors();
    createClientMessageProcessor(gameserverMetaInfo->gameserverPublicKey);
    connectNetworkPipeline();

    loginRequestData = gameserverMetaInfo->loginRequestData;
    loginProcessController = std::make_shared<TGameserverLoginProcessController>(
        dualConnection, authenticationAndEncryptionInfo, std::make_shared<shared::THashHelper>());
    connectProtocolMessageHandlers();
    connectGameActionHandlers();
    setUpWalking(*metaInfo);
    setUpActionButtons();
}

void TGameserverGameSession::createProtocolMessageHandlers()
{
    TGameSessionBase::createProtocolMessageHandlers();
    loginProtocolMessageHandler = std::make_shared<TLoginProtocolMessageHandler>(authenticationAndEncryptionInfo);
    networkQualityProtocolMessageHandler = std::make_shared<TNetworkQualityProtocolMessageHandler>(clock);

    const auto* login = loginProtocolMessageHandler.get();
    connect(login, &TLoginProtocolMessageHandler::gameLoginErrorMessage, this, &IGameSession::gameLoginErrorMessage);
    connect(login, &TLoginProtocolMessageHandler::gameLoginAdviceMessage, this, &IGameSession::gameLoginAdviceMessage);
    connect(login, &TLoginProtocolMessageHandler::gameLoginWaitMessage, this, &IGameSession::gameLoginWaitMessage);
    connect(login, &TLoginProtocolMessageHandler::gameLoginChallengeMessage, this,
            &IGameSession::gameLoginChallengeMessage);
    connect(login, &TLoginProtocolMessageHandler::gameReadyForSecondaryConnection, this,
            &TGameserverGameSession::onGameReadyForSecondaryConnection);
    // The server may leave it to the client to go.
    const auto leave = [this] { dualConnection->quit(); };
    connect(login, &TLoginProtocolMessageHandler::gameLoginErrorMessage, this, leave);
    connect(login, &TLoginProtocolMessageHandler::gameLoginWaitMessage, this, leave);

    const auto* quality = networkQualityProtocolMessageHandler.get();
    connect(quality, &TNetworkQualityProtocolMessageHandler::pingTimeoutOccurred, this, &IGameSession::pingTimeout);
    connect(quality, &TNetworkQualityProtocolMessageHandler::pingTimeoutRecovered, this,
            &IGameSession::pingTimeoutRecovered);
}

void TGameserverGameSession::createConnections()
{
    const auto info = std::make_shared<TDualConnectionInfo>();
    for (int i = 0; i < 2; ++i) {
        info->connections.push_back(std::make_shared<TGameserverNetworkPacketConnection>(
            std::make_shared<TGameserverTCPConnection>(std::make_shared<QTcpSocket>())));
    }
    dualConnection = std::make_shared<TGameserverDualConnection>(info, clock, clientOptions);
    sequenceFlowProcessor = std::make_shared<TGameserverNetworkPacketSequenceFlowProcessor>();
    rawDataProcessor = std::make_shared<TGameserverNetworkPacketRawDataProcessor>(
        authenticationAndEncryptionInfo->xteaHelper(), std::make_shared<shared::TCompressionHelper>());
}

void TGameserverGameSession::createServerMessageProcessors()
{
    const auto stream = std::make_shared<TUnencryptedRawMessageStream>();
    const auto reader =
        std::make_shared<TProtocolReader>(std::make_shared<shared::TIODeviceReader>(stream, QDataStream::LittleEndian));
    const auto& types = appearancesManager->specialAppearancesForProtocolParsing();
    const auto translator = std::make_shared<TProtobufServerMessageTranslator>(reader, types.getCumulative(),
                                                                               types.getLiquid(), types.getContainer());
    constexpr bool IsStrict = true;
    serverPacketProcessor = std::make_shared<TProtocolServerPacketProcessor>(
        stream, std::make_shared<TProtocolServerMessageProcessor>(translator, protocolMessageQueue, IsStrict));
}

void TGameserverGameSession::createClientMessageProcessor(const QString& gameserverPublicKey)
{
    const auto stream = std::make_shared<TUnencryptedRawMessageStream>();
    const auto writer =
        std::make_shared<TProtocolWriter>(std::make_shared<shared::TIODeviceWriter>(stream, QDataStream::LittleEndian));
    const auto rsaHelper = std::make_shared<shared::TRsaHelper>();
    rsaHelper->setPublicKey(QByteArray::fromHex(gameserverPublicKey.toLatin1()));
    const auto translator = std::make_shared<TProtobufClientMessageTranslator>(
        writer, rsaHelper, std::make_shared<TProtobufObjectPositionHelper>());
    clientMessageProcessor = std::make_shared<TProtocolClientMessageProcessor>(translator, stream);
}

void TGameserverGameSession::connectNetworkPipeline()
{
    const auto* connection = dualConnection.get();
    auto* flow = sequenceFlowProcessor.get();
    const auto* queue = protocolMessageQueue.get();

    connect(connection, &TGameserverDualConnection::packetReceived, flow,
            &TGameserverNetworkPacketSequenceFlowProcessor::handlePacket);
    connect(connection, &TGameserverDualConnection::connectionsLoggedInChanged, flow,
            &TGameserverNetworkPacketSequenceFlowProcessor::onConnectionsUsedChanged);
    pipelineConnections.follow(flow, &TGameserverNetworkPacketSequenceFlowProcessor::packetForwarded, this,
                               &TGameserverGameSession::receivePacket);
    connect(flow, &TGameserverNetworkPacketSequenceFlowProcessor::packetLost, this,
            &TGameserverGameSession::onPacketLost);
    connect(queue, &TProtocolMessageQueue::receivedMessage, flow,
            &TGameserverNetworkPacketSequenceFlowProcessor::handleAnyMessage);
    connect(flow, &TGameserverNetworkPacketSequenceFlowProcessor::sendConnectionPing,
            networkQualityProtocolMessageHandler.get(), &TNetworkQualityProtocolMessageHandler::answerConnectionPing);
    pipelineConnections.follow(queue, &TProtocolMessageQueue::clientMessageReadyToProcess, this,
                               &TGameserverGameSession::sendMessage);

    connect(connection, &TGameserverDualConnection::error, this, &IGameSession::connectionError);
    connect(connection, &TGameserverDualConnection::connected, this, &TGameserverGameSession::outliveCallers);
    connect(connection, &TGameserverDualConnection::connected, this, &IGameSession::connected);
    connect(connection, &TGameserverDualConnection::disconnected, this, &IGameSession::disconnected);
}

void TGameserverGameSession::connectProtocolMessageHandlers()
{
    TGameSessionBase::connectProtocolMessageHandlers();

    loginProtocolMessageHandler->receiveFrom(*protocolMessageQueue);
    loginProtocolMessageHandler->sendTo(*protocolMessageQueue);
    networkQualityProtocolMessageHandler->receiveFrom(*protocolMessageQueue);
    networkQualityProtocolMessageHandler->sendTo(*protocolMessageQueue);
    connectLiveMessages();
}

void TGameserverGameSession::receivePacket(TGameserverNetworkPacket packet)
{
    // What has no number concerns its connection alone.
    const bool isSpare = packet.sequenceNumber == 0 && dualConnection->canSpare(packet.connectionType);
    bool isUsable = false;
    try {
        rawDataProcessor->transformIncoming(packet);
        isUsable = !(isSpare && refusesLogin(packet)) && serverPacketProcessor->processPacket(packet);
    } catch (const std::exception& error) {
        log.critical(QStringLiteral("Packet dropped: %1").arg(error.what()));
        // Each piece of the stream needs all before it.
        if (packet.compression == ECompression::Sync && !isSpare)
            onPacketLost();
    }
    // A second connection may be refused without the cipher.
    if (!isUsable && isSpare)
        dualConnection->giveUp(packet.connectionType, qtTrId("connection_no_answer"));
}

/// What the client knows of the world is no longer what the server thinks it knows. Only a new login mends that.
void TGameserverGameSession::onPacketLost()
{
    serverPacketProcessor->stop();
    dualConnection->giveUp(qtTrId("connection_data_lost"));
}

void TGameserverGameSession::sendMessage(const std::shared_ptr<protobuf::protocol::GameclientMessage>& message)
{
    if (getConnectionsUsed() == EConnectionsUsed::None)
        return;

    try {
        TGameserverNetworkPacket packet = clientMessageProcessor->processMessage(message);
        rawDataProcessor->transformOutgoing(packet);
        dualConnection->routePacket(packet);
        dualConnection->sendPacket(packet);
    } catch (const std::exception& error) {
        qCritical() << "Client message not sent:" << error.what();
        if (!loginProtocolMessageHandler->isLoggedIn())
            emit connectionError(QString::fromUtf8(error.what()));
    }
}

void TGameserverGameSession::onGameReadyForSecondaryConnection()
{
    dualConnection->allowSecondaryConnection();
}

void TGameserverGameSession::connectToGameserver()
{
    loginProcessController->connectToGameserver(loginRequestData);
}

void TGameserverGameSession::quit()
{
    characterConfigurationManager->save();
    dualConnection->quit();
    serverPacketProcessor->stop();
    pipelineConnections.disconnectAll();
}

TConnectionStatus TGameserverGameSession::getConnectionStatus() const
{
    return networkQualityProtocolMessageHandler->getConnectionStatus();
}

EConnectionsUsed TGameserverGameSession::getConnectionsUsed() const
{
    return dualConnection->getConnectionsUsed();
}

void TGameserverGameSession::serviceConnections()
{
    outliveCallers();
    dualConnection->processBufferedData();
    const bool wasConnected = getConnectionsUsed() != EConnectionsUsed::None;
    dualConnection->processDisconnectEvents();
    // Whoever has just heard of the end gets a turn to quit: a logout must not knock at the other address.
    const bool hasJustEnded = wasConnected && getConnectionsUsed() == EConnectionsUsed::None;
    if (!dualConnection->isQuitting() && !hasJustEnded)
        dualConnection->requestNextConnection();
    if (loginProtocolMessageHandler->isLoggedIn())
        networkQualityProtocolMessageHandler->sendPing();
}

}
