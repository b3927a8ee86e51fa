#include "gamewindow/store/storebuttoncontroller.h"

#include "game/igamesession.h"
#include "input/gameactions.h"
#include "store/storeprotocolmessagehandler.h"

namespace velmo::gamewindow {

namespace {

constexpr int HighlightMilliseconds = 10 * 60 * 1000;

}

TStoreButtonController::TStoreButtonController() : highlightTimer(HighlightMilliseconds)
{
    using shared::THighlightTimer;
    connect(&highlightTimer, &THighlightTimer::changed, this, &TStoreButtonController::changed);
    connect(&highlightTimer, &THighlightTimer::timeout, this, &TStoreButtonController::onHighlightStoreButtonEnds);
}

void TStoreButtonController::connectToGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    using T = TStoreButtonController;
    using THandler = store::TStoreProtocolMessageHandler;

    connections.disconnectAll();
    const auto handler = session ? session->getStoreProtocolMessageHandler() : nullptr;
    if (!handler)
        return;
    connections.follow(handler, &THandler::storeButtonDeeplinkChanged, this, &T::onStoreDeeplinkChanged);
    connections.follow(handler, &THandler::requestOpenStoreDialog, this, &T::onRequestOpenStoreDialog);
    connections.follow(handler, &THandler::storeButtonIndicatorsChanged, this, &T::onStoreButtonIndicatorsChanged);
}

void TStoreButtonController::onOpenStoreButtonClicked()
{
    emit publishGameAction(input::makeGameAction<input::TGameActionOpenStore>(storeDeeplink));
}

void TStoreButtonController::onStoreDeeplinkChanged(const store::TStoreOpenParameters& StoreDeeplink)
{
    storeDeeplink = StoreDeeplink;
    if (storeDeeplink.kind == shared::EStoreTarget::HomePage)
        onHighlightStoreButtonEnds(false);
    else
        highlightTimer.startHighlight(false);
}

void TStoreButtonController::onStoreButtonIndicatorsChanged(bool SaleFlag, bool NewFlag)
{
    setFlag(saleFlag, SaleFlag);
    setFlag(newFlag, NewFlag);
}

void TStoreButtonController::setFlag(bool& flag, bool value)
{
    if (std::exchange(flag, value) != value)
        emit changed();
    if (value)
        highlightTimer.startHighlight(true);
}

void TStoreButtonController::onHighlightStoreButtonEnds(bool Protected)
{
    highlightTimer.stopHighlight(Protected);
    storeDeeplink = {};
}

}
