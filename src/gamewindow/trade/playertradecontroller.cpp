#include "gamewindow/trade/playertradecontroller.h"

#include "appearances/objectappearanceinstance.h"
#include "game/igamesession.h"
#include "gamewindow/contextmenucontroller.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "trade/playertradehandlers.h"
#include "trade/playertradestorage.h"

namespace velmo::gamewindow {

using namespace trade;

TPlayerTradeController::TPlayerTradeController(QQuickItem* gameWindowQuickItem, QQmlEngine* engine)
    : TSidebarWidgetControllerBase(gameWindowQuickItem, engine)
{
    createWidgetItem(QStringLiteral("qrc:/qml/playertrade.qml"));
}

TPlayerTradeController::~TPlayerTradeController()
{
    destroyWidgetItem();
}

void TPlayerTradeController::onGameSessionChanged()
{
    using T = TPlayerTradeController;
    if (gameSession) {
        const auto storage = gameSession->getPlayerTradeStorage();
        follow(storage, &TPlayerTradeStorage::ownOfferChanged, this, &T::onOwnOfferChanged);
        follow(storage, &TPlayerTradeStorage::counterOfferChanged, this, &T::onCounterOfferChanged);
    }
    onOwnOfferChanged();
    onCounterOfferChanged();
}

void TPlayerTradeController::onOwnOfferChanged()
{
    showOffer(ETradeSide::Own, gameSession ? gameSession->getPlayerTradeStorage()->ownOffer() : container::TObjects());
}

void TPlayerTradeController::onCounterOfferChanged()
{
    showOffer(ETradeSide::Counter,
              gameSession ? gameSession->getPlayerTradeStorage()->counterOffer() : container::TObjects());
}

void TPlayerTradeController::showOffer(int side, const container::TObjects& objects)
{
    using T = TPlayerTradeController;
    TQmlRows<TPlayerTradeObject> offer;
    for (const container::TObjectPointer& object : objects)
        offer.push_back(std::make_unique<TPlayerTradeObject>(uint(offer.size()), object));
    showRows(offers[size_t(side)], std::move(offer), this,
             side == ETradeSide::Own ? &T::ownOfferChanged : &T::counterOfferChanged);
}

QString TPlayerTradeController::ownName() const
{
    return gameSession ? gameSession->getPlayerTradeStorage()->ownName() : qtTrId("dummy_unknown");
}

QString TPlayerTradeController::tradePartnerName() const
{
    return gameSession ? gameSession->getPlayerTradeStorage()->partnerName() : qtTrId("dummy_unknown");
}

QList<QObject*> TPlayerTradeController::ownOffer() const
{
    return listOf(offers[ETradeSide::Own]);
}

QList<QObject*> TPlayerTradeController::counterOffer() const
{
    return listOf(offers[ETradeSide::Counter]);
}

void TPlayerTradeController::acceptTrade()
{
    if (gameSession)
        gameSession->getPlayerTradeProtocolMessageHandler()->acceptTrade();
}

void TPlayerTradeController::rejectTrade()
{
    if (gameSession)
        gameSession->getPlayerTradeProtocolMessageHandler()->rejectTrade();
    emit widgetClosed();
}

void TPlayerTradeController::lookOwnTradeSide(int index)
{
    look(index, ETradeSide::Own);
}

void TPlayerTradeController::lookCounterOfferTradeSide(int index)
{
    look(index, ETradeSide::Counter);
}

void TPlayerTradeController::showContextMenuOwnTradeSide(int index)
{
    showContextMenu(index, ETradeSide::Own);
}

void TPlayerTradeController::showContextMenuCounterOfferTradeSide(int index)
{
    showContextMenu(index, ETradeSide::Counter);
}

bool TPlayerTradeController::isOffered(int index, int side) const
{
    return gameSession && index >= 0 && index < std::ssize(offers[size_t(side)]);
}

void TPlayerTradeController::look(int index, int side)
{
    if (isOffered(index, side))
        gameSession->getPlayerTradeProtocolMessageHandler()->lookAtTradeItem(index, side);
}

void TPlayerTradeController::inspect(int index, int side)
{
    using namespace input;
    if (isOffered(index, side))
        emit publishGameAction(makeGameAction<TGameActionInspectObject>(
            std::make_shared<TLocationPlayerTradeGameActionContext>(index, side)));
}

void TPlayerTradeController::showContextMenu(int index, int side)
{
    const auto menu = TContextMenuController::instance;
    if (!menu)
        return;
    menu->clearEntries();
    connect(menu->addEntry(qtTrId("context_look")), &TContextMenuEntryItem::triggered, this,
            [=, this] { look(index, side); });
    connect(menu->addEntry(qtTrId("context_inspect_object")), &TContextMenuEntryItem::triggered, this,
            [=, this] { inspect(index, side); });
    menu->showAtCursor();
}

}
