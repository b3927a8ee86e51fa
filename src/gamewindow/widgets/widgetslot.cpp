#include "gamewindow/widgets/widgetslot.h"

#include "game/igamesession.h"
#include "gamewindow/sidebar/sidebarmanager.h"

namespace velmo::gamewindow {

TWidgetSlot::TWidgetSlot(TCreateWidget create, const TWidgetServices& services)
    : create(std::move(create)), services(services)
{
}

void TWidgetSlot::open(const std::shared_ptr<game::IGameSession>& session, TSidebarID sidebar)
{
    controller = create(services);
    // With the widget as receiver, a request that is under way goes with it and doesn't close its successor.
    connect(
        widget(), &TSidebarWidgetControllerBase::widgetClosed, widget(), [this] { emit closeRequested(); },
        Qt::QueuedConnection);
    connect(widget(), &TSidebarWidgetControllerBase::publishGameAction, this, &TWidgetSlot::publishGameAction);

    controller->setGameSession(session);
    // What opens during the game is meant to be seen; what comes back at the login may stay folded.
    if (session && session->isLoginRampUpFinished())
        controller->maximize();
    services.sidebarManager->addWidget(sidebar, widget());
}

void TWidgetSlot::close(bool saveOptions)
{
    if (controller && saveOptions)
        controller->saveWidgetOptions();
    controller.reset();
}

}
