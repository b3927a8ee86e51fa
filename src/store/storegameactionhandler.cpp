#include "store/storegameactionhandler.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "store/storeprotocolmessagehandler.h"

namespace velmo::store {

using namespace input;
using THandler = TStoreProtocolMessageHandler;

void TStoreGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    act(action, messageHandler.get(), on(EGameActionType::OpenStore, &THandler::requestStoreOffers),
        on(EGameActionType::BuyHirelingNameOrSexChange, &THandler::requestStoreOffers),
        on(EGameActionType::RequestTransactionDetailsFromServer, [this](const payload::TTransaction& transaction) {
            messageHandler->requestTransactionDetails(transaction.transactionId);
        }));
}

}
