#include "network/gameserverdualconnection.h"

#include "config/clientoptions.h"
#include "shared/time/clockservice.h"

namespace velmo::network {

namespace {

constexpr qint64 FirstRest = 1000;
constexpr int MaximumDoublings = 4;
constexpr std::chrono::seconds PatienceBeforeOtherAddress{3};
/// An address that never asks for a login is no game server.
constexpr std::chrono::seconds LongestWaitForLogin{15};
/// A connection whose last news is so much older than the other's no longer works. Two that work differ a little, too.
constexpr std::chrono::milliseconds Silence{1000};

int flagOf(const TConnectionUrlRecord& record)
{
    return int(record.isProtected ? EConnectionsUsed::Protected : EConnectionsUsed::Unprotected);
}

}

TGameserverDualConnection::TGameserverDualConnection(std::shared_ptr<TDualConnectionInfo> info,
                                                     std::shared_ptr<shared::IClockService> clock,
                                                     std::shared_ptr<config::TClientOptions> clientOptions)
    : clock(std::move(clock)), clientOptions(std::move(clientOptions)), urls(std::make_shared<TDualConnectionUrlInfo>())
{
    for (const auto& connection : info->connections)
        links.push_back({connection, {}, {}});

    // The links stay where they are from here on.
    for (TLink& link : links) {
        TGameserverTCPConnection* tcpConnection = &link.connection->getTCPConnection();
        connect(tcpConnection, &TGameserverTCPConnection::connected, this, [this, &link] { onConnected(link); });
        connect(tcpConnection, &TGameserverTCPConnection::ended, this,
                [&link](const QString& reason) { link.endReason = reason; });
        connect(link.connection.get(), &TGameserverNetworkPacketConnection::packetReceived, this,
                [this, &link](const TGameserverNetworkPacket& packet) { onPacketReceived(link, packet); });
    }
    connect(this->clientOptions.get(), &config::TClientOptions::optionChanged, this,
            &TGameserverDualConnection::onOptionChanged);
}

void TGameserverDualConnection::setConnectionUrls(std::shared_ptr<TDualConnectionUrlInfo> newUrls,
                                                  const QString& newFirstLine)
{
    const bool wasConnected = getConnectionsUsed() != EConnectionsUsed::None;
    for (TLink& link : links) {
        link.connection->getTCPConnection().getSocket().abort();
        link.url.clear();
        link.endReason.reset();
    }
    urls = std::move(newUrls);
    firstLine = newFirstLine;
    isLoginAnswered = false;
    for (auto& [url, record] : *urls)
        record.nextAttempt = clock->nowMilliseconds() + (record.isProtected ? 0 : 1);
    if (wasConnected)
        announceConnections();
    requestNextConnection();
}

void TGameserverDualConnection::allowSecondaryConnection()
{
    secondaryAllowed = true;
    requestNextConnection();
}

bool TGameserverDualConnection::wantsConnection() const
{
    const auto used = std::count_if(links.begin(), links.end(), [](const TLink& link) { return !link.url.isEmpty(); });
    return used == 0 || (used == 1 && secondaryAllowed &&
                         clientOptions->getBoolOption(config::EClientOption::ConnectionStabilityOptimizationEnabled));
}

QUrl TGameserverDualConnection::nextDueUrl() const
{
    const auto isInUse = [this](const QUrl& url) {
        return std::any_of(links.begin(), links.end(), [&](const TLink& link) { return link.url == url; });
    };
    QUrl due;
    qint64 dueSince = clock->nowMilliseconds();
    for (const auto& [url, record] : *urls) {
        if (record.nextAttempt <= dueSince && !isInUse(url)) {
            due = url;
            dueSince = record.nextAttempt;
        }
    }
    return due;
}

void TGameserverDualConnection::requestNextConnection()
{
    const auto link = std::find_if(links.begin(), links.end(), [](const TLink& link) { return link.url.isEmpty(); });
    if (link == links.end())
        return;

    const QUrl url = nextDueUrl();
    if (url.isEmpty())
        return;
    // An address that has failed doesn't join a race again: a server that is only slow would never get its turn.
    const auto isSlow = [this](const TLink& other) {
        return !isLoginAnswered && !hasLoggedIn(other) && isOlderThan(other, PatienceBeforeOtherAddress);
    };
    if (!wantsConnection() && !(urls->at(url).failures == 0 && std::ranges::any_of(links, isSlow)))
        return;

    link->url = url;
    link->startTime = clock->nowMilliseconds();
    link->latestPacket = 0;
    link->lastNews = 0;
    link->connection->getTCPConnection().connectToServer(url, firstLine);
}

bool TGameserverDualConnection::isOlderThan(const TLink& link, std::chrono::milliseconds age) const
{
    return !link.url.isEmpty() && clock->nowMilliseconds() - link.startTime >= age.count();
}

void TGameserverDualConnection::giveUp(const QString& reason)
{
    for (TLink& link : links)
        giveUp(link, reason);
}

void TGameserverDualConnection::giveUp(EConnectionType type, const QString& reason)
{
    for (TLink& link : links) {
        if (!link.url.isEmpty() && urls->at(link.url).isProtected == (type == EConnectionType::Protected))
            giveUp(link, reason);
    }
}

void TGameserverDualConnection::giveUp(TLink& link, const QString& reason)
{
    if (link.url.isEmpty() || link.endReason)
        return;
    link.connection->getTCPConnection().getSocket().abort();
    link.endReason = reason;
}

void TGameserverDualConnection::withdraw(TLink& link)
{
    if (link.url.isEmpty() || link.endReason)
        return;
    link.connection->getTCPConnection().getSocket().abort();
    link.endReason.reset();
    const QUrl url = std::exchange(link.url, {});
    qInfo() << "Connection to gameserver" << url << "withdrawn: the other address has answered first";
    if (std::exchange((*urls)[url].connected, false))
        announceConnections();
}

void TGameserverDualConnection::onOptionChanged(int option)
{
    if (option != config::EClientOption::ConnectionStabilityOptimizationEnabled || clientOptions->getBoolOption(option))
        return;
    qint64 latestNews = 0;
    for (const TLink& link : links) {
        if (hasLoggedIn(link))
            latestNews = std::max(latestNews, link.lastNews);
    }
    const TLink* kept = nullptr;
    for (const TLink& link : links) {
        const bool works = hasLoggedIn(link) && latestNews - link.lastNews < Silence.count();
        if (works && (!kept || link.startTime < kept->startTime))
            kept = &link;
    }
    for (TLink& link : links) {
        if (kept && &link != kept)
            giveUp(link, "The player wants only one.");
    }
}

void TGameserverDualConnection::announceConnections()
{
    emit connectionsUsedChanged(getConnectionsUsed());
    emit connectionsLoggedInChanged(getConnectionsLoggedIn());
}

EConnectionsUsed TGameserverDualConnection::getConnectionsLoggedIn() const
{
    int loggedIn = 0;
    for (const TLink& link : links) {
        // Until its end is processed, a lost connection may still have packets to give.
        if (!link.url.isEmpty() && urls->at(link.url).connected && link.connection->isLoginSent())
            loggedIn |= flagOf(urls->at(link.url));
    }
    return EConnectionsUsed(loggedIn);
}

void TGameserverDualConnection::onConnected(TLink& link)
{
    const bool isFirst = getConnectionsUsed() == EConnectionsUsed::None;
    (*urls)[link.url].connected = true;
    emit connectionsUsedChanged(getConnectionsUsed());
    if (isFirst)
        emit connected(link.url);
    else
        emit secondaryConnected(link.url);
}

void TGameserverDualConnection::onPacketReceived(TLink& link, TGameserverNetworkPacket packet)
{
    TConnectionUrlRecord& record = (*urls)[link.url];
    link.latestPacket = ++receivedPackets;
    if (packet.cipherKind == ECipherKind::Enciphered) {
        // Without a number, it may refuse the login of a second connection.
        if (!isLoginAnswered || packet.sequenceNumber != 0)
            record.failures = 0;
        isLoginAnswered = true;
        link.lastNews = clock->nowMilliseconds();
    }
    packet.receiveTime = quint64(clock->nowMilliseconds());
    packet.connectionType = record.isProtected ? EConnectionType::Protected : EConnectionType::Unprotected;
    emit packetReceived(packet);
}

void TGameserverDualConnection::processBufferedData()
{
    for (TLink& link : links)
        link.connection->getPacketProcessor().onNewPacketDataAvailable();
}

void TGameserverDualConnection::processDisconnectEvents()
{
    for (TLink& link : links) {
        if (!hasLoggedIn(link) && isOlderThan(link, LongestWaitForLogin))
            giveUp(link, qtTrId("connection_no_answer"));
        if (link.endReason)
            processDisconnect(link);
    }
}

void TGameserverDualConnection::processDisconnect(TLink& link)
{
    const QString reason = *link.endReason;
    const EConnectionsUsed loggedInBefore = getConnectionsLoggedIn();
    const bool wasConnected = release(link);
    const EConnectionsUsed loggedIn = getConnectionsLoggedIn();
    if (isLoginAnswered && loggedIn != loggedInBefore) {
        if (loggedIn == EConnectionsUsed::None)
            endGame(reason);
        return;
    }

    const bool othersTry = std::ranges::any_of(links, [](const TLink& other) { return !other.url.isEmpty(); });
    const bool allFailed = std::ranges::all_of(*urls, [](const auto& entry) { return entry.second.failures > 0; });
    if (othersTry || !(quitting || allFailed))
        return;
    if (!quitting)
        emit error(reason);
    if (wasConnected)
        emit disconnected();
}

bool TGameserverDualConnection::release(TLink& link)
{
    const QString reason = *std::exchange(link.endReason, {});
    const QUrl url = std::exchange(link.url, {});
    TConnectionUrlRecord& record = (*urls)[url];
    const bool wasConnected = std::exchange(record.connected, false);
    const qint64 rest = FirstRest << std::min(record.failures++, MaximumDoublings);
    record.nextAttempt = clock->nowMilliseconds() + rest;
    qInfo() << "Connection to gameserver" << url << "ended:" << reason << "next attempt in" << rest << "ms";
    if (wasConnected)
        announceConnections();
    return wasConnected;
}

void TGameserverDualConnection::endGame(const QString& reason)
{
    // One that hasn't logged in can't carry the game on.
    for (TLink& link : links) {
        giveUp(link, reason);
        if (link.endReason)
            release(link);
    }
    if (!quitting)
        emit error(reason);
    emit disconnected();
}

void TGameserverDualConnection::quit()
{
    quitting = true;
    for (TLink& link : links) {
        TGameserverTCPConnection& tcpConnection = link.connection->getTCPConnection();
        // An attempt that is under way would first succeed.
        if (tcpConnection.isConnected())
            tcpConnection.getSocket().disconnectFromHost();
        else
            tcpConnection.getSocket().abort();
    }
}

EConnectionsUsed TGameserverDualConnection::getConnectionsUsed() const
{
    int used = 0;
    for (const auto& [url, record] : *urls) {
        if (record.connected)
            used |= flagOf(record);
    }
    return EConnectionsUsed(used);
}

ERouting TGameserverDualConnection::routingOf(const TLink& link) const
{
    return urls->at(link.url).isProtected ? ERouting::Protected : ERouting::Unprotected;
}

bool TGameserverDualConnection::hasLoggedIn(const TLink& link) const
{
    return link.connection->getTCPConnection().isConnected() && link.connection->isLoginSent();
}

bool TGameserverDualConnection::canSpare(EConnectionType type) const
{
    const auto carriesGameToo = [&](const TLink& link) {
        return hasLoggedIn(link) && urls->at(link.url).isProtected != (type == EConnectionType::Protected);
    };
    return isLoginAnswered && std::ranges::any_of(links, carriesGameToo);
}

void TGameserverDualConnection::routePacket(TGameserverNetworkPacket& packet)
{
    if (packet.cipherKind != ECipherKind::Enciphered) {
        const TLink* asking = nullptr;
        for (const TLink& link : links) {
            const bool canAsk = link.connection->getTCPConnection().isConnected() && !link.connection->isLoginSent();
            if (canAsk && link.latestPacket > (asking ? asking->latestPacket : 0))
                asking = &link;
        }
        if (asking)
            packet.routing = routingOf(*asking);
    }

    packet.sequenceNumber = 0;
    // What no connection can carry takes no number: the server would miss it.
    const auto canCarry = [this](const TLink& link) { return hasLoggedIn(link); };
    if (packet.routing == ERouting::All && std::any_of(links.begin(), links.end(), canCarry))
        packet.sequenceNumber = lastSequenceNumber = lastSequenceNumber % MaximumSequenceNumber + 1;
}

void TGameserverDualConnection::sendPacket(const TGameserverNetworkPacket& packet)
{
    for (TLink& link : links) {
        const bool mayCarry = packet.cipherKind == ECipherKind::Enciphered
                                  ? hasLoggedIn(link)
                                  : link.connection->getTCPConnection().isConnected();
        if (mayCarry && (packet.routing == ERouting::All || packet.routing == routingOf(link)))
            link.connection->sendPacket(packet);
    }
    if (packet.cipherKind != ECipherKind::Login)
        return;

    for (TLink& link : links) {
        if (!isLoginAnswered && !hasLoggedIn(link))
            withdraw(link);
    }
    emit connectionsLoggedInChanged(getConnectionsLoggedIn());
}

}
