#include "gamewindow/store/storepurchaseflow.h"

#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "input/gameactions.h"
#include "shared/clientconstants.h"
#include "store/storeprotocolmessagehandler.h"
#include "store/storestorage.h"

#include <algorithm>

namespace velmo::gamewindow {

using namespace input;
using namespace store;
using config::EClientOption;
using T = TStorePurchaseFlow;
using THandler = TStoreProtocolMessageHandler;

TStorePurchaseFlow::TStorePurchaseFlow(std::shared_ptr<TDynamicallyLoadedImageManager> imageManager,
                                       std::shared_ptr<TStoreDescriptionManager> descriptions,
                                       std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                                       QQuickItem* parentItem)
    : descriptions(std::move(descriptions))
    , clientOptions(std::move(clientOptions))
    , confirmationDialog(std::move(imageManager), qmlEngine, parentItem)
    , characterNameDialog(qtTrId("enter_text_new_character_caption"), qtTrId("enter_text_new_character_description"),
                          shared::MaximumCharacterNameLength, qmlEngine, parentItem)
    , worldTransferDialog(qmlEngine, parentItem)
    , mainCharacterDialog(qmlEngine, parentItem)
    , hirelingDialog(qmlEngine, parentItem)
    , transferDialog(qmlEngine, parentItem)
    , progressDialog(qmlEngine, parentItem)
    , informationDialog(qmlEngine, parentItem)
    , successDialog(qmlEngine, parentItem)
{
    progressDialog.textCentered = informationDialog.textCentered = true;

    connect(&confirmationDialog, &TStorePurchaseConfirmationDialogController::confirmPurchase, this,
            &T::onPurchaseConfirmed);
    connect(&characterNameDialog, &TGenericEnterTextDialogController::textEntered, this, [this](const QString& name) {
        confirmConfigured(offerForNewName,
                          [name](THandler& handler, TOfferID offer) { handler.buyCharacterNameChange(offer, name); });
    });
    connect(&worldTransferDialog, &TCharacterWorldTransferDialogController::targetWorldConfirmed, this,
            [this](TOfferID offerId, const QString& world) {
                confirmConfigured(offerId, [world](THandler& handler, TOfferID offer) {
                    handler.buyCharacterWorldTransfer(offer, world);
                });
            });
    connect(&mainCharacterDialog, &TMainCharacterChangeDialogController::mainCharChangeConfirmed, this,
            [this](TOfferID offerId, const QString& name) {
                confirmConfigured(offerId, [name](THandler& handler, TOfferID offer) {
                    handler.buyMainCharacterChange(offer, name);
                });
            });
    connect(&hirelingDialog, &THirelingConfigurationDialogController::hirelingConfigurationDone, this,
            [this](TOfferID offerId, const QString& name, int sex) {
                confirmConfigured(
                    offerId,
                    [name, sex](THandler& handler, TOfferID offer) {
                        handler.buyHirelingNameOrSexChange(offer, name, sex);
                    },
                    sex);
            });
    connect(&transferDialog, &TTransferCreditsDialogController::transferRequested, this,
            [this](const QString& recipient, TStoreCredits amount) {
                if (gameSession)
                    gameSession->getStoreProtocolMessageHandler()->transferCurrency(recipient, amount);
            });
}

TStorePurchaseFlow::~TStorePurchaseFlow() = default;

void TStorePurchaseFlow::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    closeDialogs();
    connections.disconnectAll();
    // Without a store the session is of no use here.
    gameSession = session && session->getStoreProtocolMessageHandler() ? session : nullptr;
    if (gameSession)
        followHandler(*gameSession->getStoreProtocolMessageHandler());
}

void TStorePurchaseFlow::followHandler(const THandler& handler)
{
    connections.follow(&handler, &THandler::requestCharacterNameChangeInputDialog, this,
                       &T::onNewCharacterNameRequested);
    connections.follow(&handler, &THandler::requestCharacterWorldChangeInputDialog, this,
                       &T::onCharacterWorldTransferWorldRequested);
    connections.follow(&handler, &THandler::requestMainCharacterChangeInputDialog, this, &T::onMainCharChangeRequested);
    connections.follow(&handler, &THandler::requestHirelingInputDialog, this, &T::onHirelingConfigurationRequested);
    connections.follow(&handler, &THandler::requestPurchaseSuccessNotification, this,
                       &T::onPurchaseSuccessNotification);
    connections.follow(&handler, &THandler::requestPurchaseErrorNotification, this, &T::onPurchaseErrorNotification);
    connections.follow(&handler, &THandler::requestTransferSuccessNotification, this,
                       &T::onTransferSuccessNotification);
    connections.follow(&handler, &THandler::requestTransferErrorNotification, this, &T::onTransferErrorNotification);
    connections.follow(&handler, &THandler::requestInformationNotification, this, &T::onInformationNotification);
}

void TStorePurchaseFlow::buyOffer(TOfferID offerId)
{
    if (!gameSession)
        return;
    if (awaitsAnswer)
        return beginWaiting(qtTrId("store_processing_order_caption"), qtTrId("store_processing_order"));
    const TStoreOffer* const offer = gameSession->getStoreStorage()->findOfferContaining(offerId);
    if (!offer)
        return;

    request = &THandler::buyStoreOffer;
    if (offer->needsUserConfiguration) {
        beginWaiting(qtTrId("store_configuring_order_caption"), qtTrId("store_configuring_order"));
        request(*gameSession->getStoreProtocolMessageHandler(), offerId);
    } else if (clientOptions->getBoolOption(EClientOption::StoreAskBeforeBuyingProducts)) {
        showConfirmation(*offer, offerId, true);
    } else {
        send(offerId);
    }
}

void TStorePurchaseFlow::confirmConfigured(TOfferID offerId, const TRequest& newRequest, int hirelingSex)
{
    const TStoreOffer* const found =
        gameSession ? gameSession->getStoreStorage()->findOfferContaining(offerId) : nullptr;
    if (!found)
        return;

    TStoreOffer offer = *found;
    if (hirelingSex)
        offer.visualisation.genderToShow = TStoreVisualisation::EGender(hirelingSex);
    request = newRequest;
    showConfirmation(offer, offerId, false);
}

void TStorePurchaseFlow::showConfirmation(const TStoreOffer& offer, TOfferID offerId, bool withAskAgainCheckbox)
{
    confirmationDialog.showDialog(offerId, offer, descriptions, clientOptions->isSmoothFilteringEnabled(),
                                  withAskAgainCheckbox);
}

void TStorePurchaseFlow::onPurchaseConfirmed(TOfferID offerId, bool askAgain)
{
    // Only a plain purchase has offered the choice.
    if (confirmationDialog.hasAskAgainCheckbox())
        clientOptions->setBoolOption(EClientOption::StoreAskBeforeBuyingProducts, askAgain);
    // He gets what he has read, or nothing.
    if (gameSession && !awaitsAnswer && confirmationDialog.isAbout(*gameSession->getStoreStorage()))
        send(offerId);
}

void TStorePurchaseFlow::send(TOfferID offerId)
{
    beginWaiting(qtTrId("store_processing_order_caption"), qtTrId("store_processing_order"));
    emit purchaseBegins(offerId);
    request(*gameSession->getStoreProtocolMessageHandler(), offerId);
    emit purchaseSent();
}

// The server's questions, and waiting for it

void TStorePurchaseFlow::onNewCharacterNameRequested(TOfferID offerId)
{
    endWaiting();
    offerForNewName = offerId;
    characterNameDialog.showDialog();
}

void TStorePurchaseFlow::onCharacterWorldTransferWorldRequested(TOfferID offerId,
                                                                const TWorldTransferInformation& information)
{
    endWaiting();
    const auto player = gameSession->getPlayerCreature().lock();
    worldTransferDialog.showDialog(offerId, player ? player->getName() : QString(), information);
}

void TStorePurchaseFlow::onMainCharChangeRequested(TOfferID offerId,
                                                   const std::vector<TPossibleMainCharacterInformation>& characters)
{
    endWaiting();
    mainCharacterDialog.showDialog(offerId, characters);
}

void TStorePurchaseFlow::onHirelingConfigurationRequested(TOfferID offerId)
{
    endWaiting();
    hirelingDialog.showDialog(offerId);
}

void TStorePurchaseFlow::beginWaiting(const QString& caption, const QString& message)
{
    awaitsAnswer = true;
    progressDialog.showMessage(caption, message, createOkMessageDialogButtons());
}

void TStorePurchaseFlow::endWaiting()
{
    awaitsAnswer = false;
    progressDialog.close();
}

// The server's verdict

void TStorePurchaseFlow::onPurchaseSuccessNotification(const QString& message)
{
    endWaiting();
    emit purchaseAnswered(true);
    const QString text = message.trimmed();
    if (!isFighting()) {
        successDialog.showDialog(text);
        return;
    }

    // A dialog would be in the way.
    if (clientOptions->getBoolOption(EClientOption::GameWindowShowStoreMessages))
        emit publishGameAction(
            makeGameAction<TGameActionAddTextMessage>(EGameActionType::AddBeneathMiddleMessage, text));
    emit publishGameAction(makeGameAction<TGameActionAddTextMessage>(EGameActionType::AddServerLogMessage, text));
}

void TStorePurchaseFlow::onPurchaseErrorNotification(const QString& message)
{
    endWaiting();
    emit purchaseAnswered(false);
    showInformation(qtTrId("store_purchase_failed"), message);
}

void TStorePurchaseFlow::onTransferSuccessNotification(const QString& message)
{
    showInformation(qtTrId("store_success_caption"), message);
}

void TStorePurchaseFlow::onTransferErrorNotification(const QString& message)
{
    showInformation(qtTrId("store_transfer_failed"), message);
}

void TStorePurchaseFlow::onInformationNotification(const QString& message)
{
    showInformation(qtTrId("store_information"), message);
}

bool TStorePurchaseFlow::isFighting() const
{
    return std::ranges::count(gameSession->getPlayerData()->playerStates(), game::EPlayerState::Fighting) > 0;
}

// Dialogs

void TStorePurchaseFlow::giveCoinsAway()
{
    if (!gameSession)
        return;
    const auto storage = gameSession->getStoreStorage();
    const auto packet = TStoreCredits(std::max(storage->getCoinPacketSize(), 1u));
    const TStoreCredits transferable = storage->getBalance().confirmedBalance;
    if (transferable < packet)
        showInformation(qtTrId("store_not_enough_coins_for_transfer_caption"),
                        qtTrId("store_not_enough_coins_for_transfer"));
    else
        transferDialog.showDialog(transferable, packet);
}

void TStorePurchaseFlow::showInformation(const QString& caption, const QString& message)
{
    informationDialog.showMessage(caption, message, createOkMessageDialogButtons());
}

void TStorePurchaseFlow::closeDialogs()
{
    awaitsAnswer = false;
    for (TDialogControllerBase* dialog : std::initializer_list<TDialogControllerBase*>{
             &confirmationDialog, &characterNameDialog, &worldTransferDialog, &mainCharacterDialog, &hirelingDialog,
             &transferDialog, &progressDialog, &informationDialog, &successDialog})
        dialog->close();
}

}
