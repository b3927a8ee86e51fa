#include "world/worldserver.h"

#include "world/subjects/entering.h"

#include <QDateTime>
#include <QUuid>

namespace localworld {

namespace {

constexpr TGameServer::EConnectionType ConnectionTypes[] = {TGameServer::EConnectionType::Protected,
                                                            TGameServer::EConnectionType::Unprotected};
constexpr int TickMilliseconds = 10;
/// After a longer standstill of the program the world doesn't catch up.
constexpr qint64 LongestLeap = 1000;

void turnAway(TClientLink& link, const QByteArray& message)
{
    link.send(message);
    link.close();
}

}

TWorldServer::TWorldServer(unsigned seed, std::shared_ptr<TAccounts> accounts)
    : world(seed, std::move(accounts), QDateTime::currentSecsSinceEpoch())
{
    gate.closesOnQuit = false;
    connect(&gate, &TGameServer::linked, this, &TWorldServer::admit);
    connect(&timer, &QTimer::timeout, this, [this] {
        keepTime();
        flush();
    });
    timer.setTimerType(Qt::PreciseTimer);
    timer.start(TickMilliseconds);
    clock.start();
}

std::shared_ptr<const TSessionRecording> TWorldServer::record(TPlayer& player, const QString& worldName)
{
    const auto recording = std::make_shared<TSessionRecording>(worldName, player.name, world.date());
    player.recorder = [this, recording, beginning = std::optional<qint64>()](auto direction,
                                                                             const QByteArray& message) mutable {
        if (!beginning && EToClient(message[0]) == EToClient::LoginSuccess)
            beginning = world.now();
        if (beginning)
            recording->add(world.now() - *beginning, direction, message);
    };
    return recording;
}

void TWorldServer::delayAnswers(int milliseconds)
{
    for (const EConnectionType type : ConnectionTypes)
        gate.faults(type).delay = milliseconds;
}

void TWorldServer::setHeld(bool isHeld)
{
    for (const EConnectionType type : ConnectionTypes)
        gate.faults(type).isHeld = isHeld;
}

void TWorldServer::goDown()
{
    for (const EConnectionType type : ConnectionTypes)
        lastPorts[size_t(type)] = port(type);
    gate.closeAll();
}

bool TWorldServer::comeBack()
{
    return std::ranges::all_of(ConnectionTypes, [this](auto type) { return listen(type, lastPorts[size_t(type)]); });
}

void TWorldServer::admit(const std::shared_ptr<TClientLink>& link)
{
    const QString name = QString::fromLatin1(link->login.characterName);
    if (name.isEmpty() || (admits && !admits(QString::fromLatin1(link->login.sessionKey), name)))
        return turnAway(
            *link,
            message(EToClient::LoginError).text("This session may not play that character. Please sign in again."));
    if (waitingQueue > 0) {
        const QString text = QString("The world is full.\nYou are number %1 in the queue.").arg(waitingQueue--);
        return turnAway(*link, message(EToClient::LoginWait).text(text).u8(1));
    }

    TPlayer& player = characterNamed(world, name);
    // Whoever logs in takes the character over.
    if (const auto old = links.find(&player); old != links.end())
        old->second->send(message(EToClient::LoginError).text(name + " has been logged in from somewhere else."));
    logOut(world, player);
    // Closes the old connection before the new one takes its place.
    flush();
    attach(player, link);
    logIn(player, world.hasOptionalPvp, world.hostsTournament, world.storePicturesUrl);
    flush();
    link->offerSecondConnection(QUuid::createUuid().toByteArray(QUuid::Id128));
}

void TWorldServer::attach(TPlayer& player, const std::shared_ptr<TClientLink>& link)
{
    links[&player] = link;
    connect(link.get(), &TClientLink::messageReceived, this, [this, &player](const QByteArray& message) {
        keepTime();
        world.receive(player, message);
        flush();
    });
    connect(link.get(), &TClientLink::lost, this, [this, &player] { logOut(world, player); });
}

void TWorldServer::keepTime()
{
    const qint64 before = std::exchange(keptTime, clock.elapsed());
    world.advance(std::min(keptTime - before, LongestLeap));
    // Rounding alone makes a difference of a second.
    const qint64 lag = QDateTime::currentSecsSinceEpoch() - world.date();
    if (std::abs(lag) > 1)
        world.startDate += lag;
}

void TWorldServer::flush()
{
    for (TPlayer& player : world.characters()) {
        const QByteArray messages = std::exchange(player.outbox, {});
        const auto link = links.find(&player);
        if (link == links.end())
            continue;
        if (!messages.isEmpty())
            link->second->send(messages);
        if (!player.isLoggedIn) {
            link->second->disconnect(this);
            link->second->close();
            links.erase(link);
        }
    }
}

}
