#include "gamewindow/unjustifiedpoints/unjustifiedpointswidgetcontroller.h"

#include "config/sidebaroptions.h"
#include "creatures/creature.h"
#include "game/igamesession.h"
#include "shared/qmlsupport/imageurls.h"

namespace velmo::gamewindow {

namespace {

using T = TUnjustifiedPointsWidgetController;

constexpr TWidgetSizeRecord SizeRecord{.get = &config::TSidebarOptions::getUnjustifiedPointsWidgetOptions,
                                       .set = &config::TSidebarOptions::setUnjustifiedPointsWidgetOptions,
                                       .changed = &config::TSidebarOptions::unjustifiedPointsWidgetOptionsChanged,
                                       .hasFixedHeight = true};

enum ESkull : quint8 { PlayerKiller = 4, ExcessivePlayerKiller = 5 };

std::shared_ptr<creatures::TCreature> playerOf(const std::shared_ptr<game::IGameSession>& session)
{
    return session ? session->getPlayerCreature().lock() : nullptr;
}

bool hasSkull(const creatures::TCreature& player)
{
    return player.getPlayerKillerMark() == PlayerKiller || player.getPlayerKillerMark() == ExcessivePlayerKiller;
}

QString skullSource(quint8 mark)
{
    return shared::imageStripIconUrl("creaturestateflags-playerkiller", mark);
}

}

TUnjustifiedPointsWidgetController::TUnjustifiedPointsWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TSizedWidgetControllerBase(gameWindowItem, engine, SizeRecord)
{
    createWidgetItem("qrc:/qml/unjustifiedpointswidget.qml");
}

void TUnjustifiedPointsWidgetController::onGameSessionChanged()
{
    TSizedWidgetControllerBase::onGameSessionChanged();
    storage = gameSession ? gameSession->getUnjustifiedPointsStorage() : nullptr;
    follow(storage, &game::TUnjustifiedPointsStorage::unjustifiedPointsDataChanged, this, &T::displayDataChanged);
    follow(gameSession, &game::IGameSession::playerCreatureAddedToCreatureStorage, this, &T::followPlayerCreature);
    followPlayerCreature();
}

void TUnjustifiedPointsWidgetController::followPlayerCreature()
{
    follow(playerOf(gameSession), &creatures::TCreature::playerKillerMarkChanged, this, &T::displayDataChanged);
    emit displayDataChanged();
}

game::TUnjustifiedPoints TUnjustifiedPointsWidgetController::points() const
{
    return storage ? storage->getUnjustifiedPoints() : game::TUnjustifiedPoints();
}

QString TUnjustifiedPointsWidgetController::currentSkullSource() const
{
    const auto player = playerOf(gameSession);
    return player && hasSkull(*player) ? skullSource(player->getPlayerKillerMark()) : QString();
}

QString TUnjustifiedPointsWidgetController::nextSkullSource() const
{
    const auto player = playerOf(gameSession);
    return player ? skullSource(hasSkull(*player) ? ExcessivePlayerKiller : PlayerKiller) : QString();
}

}
