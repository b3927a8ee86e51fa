#include "gamewindow/store/storepurchaseflow.h"

#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "input/gameactions.h"
#include "shared/clientconstants.h"
#include "shared/numbers.h"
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
    , giftQuestion(qmlEngine, parentItem)
    , progressDialog(qmlEngine, parentItem)
    , informationDialog(qmlEngine, parentItem)
    , successDialog(qmlEngine, parentItem)
{
    for (TMessageDialogController* dialog : {&progressDialog, &informationDialog}) {
        dialog->closeOnButtonClick = true;
        dialog->textCentered = true;
    }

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
    connect(&transferDialog, &TTransferCreditsDialogController::transferRequested, this, &T::askBeforeGift);
}

TStorePurchaseFlow::~TStorePurchaseFlow() = default;

void TStorePurchaseFlow::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    closeDialogs();
    connections.disconnectAll();
    // Without a store the session is of no use here.
    gameSession = session && session->getStoreProtocolMessageHandler() ? session : nullptr;
    if (!gameSession)
        return;
    followHandler(*gameSession->getStoreProtocolMessageHandler());
    const auto storage = gameSession->getStoreStorage();
    connections.follow(storage, &TStoreStorage::offersChanged, this, &T::onOffersChanged);
    connections.follow(storage, &TStoreStorage::searchResultsChanged, this, &T::onOffersChanged);
    connections.follow(storage, &TStoreStorage::homePageChanged, this, &T::onOffersChanged);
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
    if (verdicts.areOnTheWay())
        return showProgress();
    const TStoreOffer* const offer = gameSession->getStoreStorage()->findOfferContaining(offerId);
    if (!offer)
        return;

    request = &THandler::buyStoreOffer;
    if (offer->needsUserConfiguration) {
        verdicts.ask();
        progressDialog.showMessage(qtTrId("store_configuring_order_caption"), qtTrId("store_configuring_order"),
                                   createOkMessageDialogButtons());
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
        return showInformation(qtTrId("store_information"), qtTrId("store_offer_changed"));

    TStoreOffer offer = *found;
    if (hirelingSex)
        offer.visualisation.genderToShow = TStoreVisualisation::EGender(hirelingSex);
    request = newRequest;
    showConfirmation(offer, offerId, false);
}

void TStorePurchaseFlow::buyTournamentTicket(TOfferID offerId, const QString& region, int vocation,
                                             const QString& start)
{
    confirmConfigured(offerId, [=](THandler& handler, TOfferID offer) {
        handler.buyTournamentTicket(offer, region, vocation, start);
    });
}

void TStorePurchaseFlow::showConfirmation(const TStoreOffer& offer, TOfferID offerId, bool withAskAgainCheckbox)
{
    confirmationDialog.showDialog(offerId, offer, descriptions, clientOptions->isSmoothFilteringEnabled(),
                                  withAskAgainCheckbox);
}

void TStorePurchaseFlow::onOffersChanged()
{
    if (!confirmationDialog.isShown() || confirmationDialog.isAbout(*gameSession->getStoreStorage()))
        return;
    confirmationDialog.close();
    showInformation(qtTrId("store_information"), qtTrId("store_offer_changed"));
}

void TStorePurchaseFlow::onPurchaseConfirmed(TOfferID offerId, bool askAgain)
{
    // Only a plain purchase has offered the choice.
    if (confirmationDialog.hasAskAgainCheckbox())
        clientOptions->setBoolOption(EClientOption::StoreAskBeforeBuyingProducts, askAgain);
    if (gameSession && !verdicts.areOnTheWay())
        send(offerId);
}

void TStorePurchaseFlow::send(TOfferID offerId)
{
    beginWaiting();
    emit purchaseBegins(offerId);
    request(*gameSession->getStoreProtocolMessageHandler(), offerId);
    emit purchaseSent();
}

// What the server wants to know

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

void TStorePurchaseFlow::beginWaiting()
{
    verdicts.ask();
    showProgress();
}

void TStorePurchaseFlow::showProgress()
{
    progressDialog.showMessage(qtTrId("store_processing_order_caption"), qtTrId("store_processing_order"),
                               createOkMessageDialogButtons());
}

void TStorePurchaseFlow::endWaiting()
{
    verdicts.receive();
    progressDialog.close();
}

void TStorePurchaseFlow::onVerdictsChanged()
{
    if (!verdicts.haveNotCome())
        return;
    progressDialog.close();
    transferDialog.close();
    showInformation(qtTrId("store_information"), qtTrId("store_order_unanswered"));
}

// The server's verdict

void TStorePurchaseFlow::onPurchaseSuccessNotification(const QString& message)
{
    // Who has left the store meanwhile does something else now.
    successDialog.opensUnasked = !verdicts.areOnTheWay();
    endWaiting();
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
    showInformation(qtTrId("store_purchase_failed"), message);
}

void TStorePurchaseFlow::onTransferSuccessNotification(const QString& message)
{
    if (verdicts.areOnTheWay())
        transferDialog.close();
    endWaiting();
    showInformation(qtTrId("store_success_caption"), message);
}

void TStorePurchaseFlow::onTransferErrorNotification(const QString& message)
{
    endWaiting();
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

void TStorePurchaseFlow::giveCoinsAway()
{
    if (!gameSession)
        return;
    if (verdicts.areOnTheWay())
        return showProgress();
    const auto storage = gameSession->getStoreStorage();
    const auto packet = TStoreCredits(std::max(storage->getCoinPacketSize(), 1u));
    const TStoreCredits transferable = storage->getBalance().confirmedBalance;
    if (transferable < packet)
        showInformation(qtTrId("store_not_enough_coins_for_transfer_caption"),
                        qtTrId("store_not_enough_coins_for_transfer"));
    else
        transferDialog.showDialog(transferable, packet);
}

void TStorePurchaseFlow::askBeforeGift(const QString& recipient, TStoreCredits amount)
{
    const TQuestionText question{
        .caption = qtTrId("store_gift_coins_caption"),
        .text = qtTrId("store_gift_question").arg(shared::formatNumberWithSeparators(amount), recipient)};
    giftQuestion.ask([question] { return question; },
                     [=, this] {
                         if (!gameSession)
                             return;
                         if (verdicts.areOnTheWay())
                             return showProgress();
                         beginWaiting();
                         gameSession->getStoreProtocolMessageHandler()->transferCurrency(recipient, quint32(amount));
                     });
}

void TStorePurchaseFlow::showInformation(const QString& caption, const QString& message)
{
    informationDialog.showMessage(caption, message, createOkMessageDialogButtons());
}

void TStorePurchaseFlow::closeDialogs()
{
    verdicts.forget();
    for (TDialogControllerBase* dialog : std::initializer_list<TDialogControllerBase*>{
             &confirmationDialog, &characterNameDialog, &worldTransferDialog, &mainCharacterDialog, &hirelingDialog,
             &transferDialog, &giftQuestion, &progressDialog, &informationDialog, &successDialog})
        dialog->close();
}

}
