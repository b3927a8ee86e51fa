#include "gamewindow/unjustifiedpoints/unjustifiedpointswidgetcontroller.h"

#include "config/sidebaroptions.h"
#include "creatures/creature.h"
#include "game/igamesession.h"
#include "shared/qmlsupport/imageurls.h"

namespace velmo::gamewindow {

namespace {

using T = TUnjustifiedPointsWidgetController;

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
    : TSidebarWidgetControllerBase(gameWindowItem, engine)
{
    createWidgetItem("qrc:/qml/unjustifiedpointswidget.qml");
}

void TUnjustifiedPointsWidgetController::onGameSessionChanged()
{
    storage = gameSession ? gameSession->getUnjustifiedPointsStorage() : nullptr;
    follow(storage, &game::TUnjustifiedPointsStorage::unjustifiedPointsDataChanged, this, &T::displayDataChanged);
    follow(gameSession, &game::IGameSession::playerCreatureAddedToCreatureStorage, this, &T::followPlayerCreature);
    follow(sidebarOptions, &config::TSidebarOptions::unjustifiedPointsWidgetOptionsChanged, this,
           &T::onWidgetOptionsChanged);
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

void TUnjustifiedPointsWidgetController::saveWidgetOptions()
{
    // The document fixes the height.
    if (sidebarOptions)
        sidebarOptions->setUnjustifiedPointsWidgetOptions({0, isMaximized()});
}

void TUnjustifiedPointsWidgetController::onWidgetOptionsChanged()
{
    setMaximized(sidebarOptions->getUnjustifiedPointsWidgetOptions().contentMaximized);
}

}
