#include "gamewindow/smalldialogs/deathdialogcontroller.h"

#include "game/gameprotocolmessagehandler.h"
#include "game/igamesession.h"
#include "game/playerprotocolmessagehandler.h"
#include "input/gameactions.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

namespace {

constexpr int FramesUntilDialog = 5;
/// By the numbers of the store.
constexpr int AllBlessings = 11;

/// Empty for an unknown type.
QString deathMessage(EDeathType type, TFairFightFactor fairFightFactor, const QString& storeSentence)
{
    switch (type) {
    case EDeathType::Regular:
        return qtTrId("death_dialog_regular_death").arg(storeSentence);
    case EDeathType::Unfair:
        return qtTrId("death_dialog_unfair_death").arg(QString::number(100 - fairFightFactor), storeSentence);
    case EDeathType::AdventurersBlessing:
        return qtTrId("death_dialog_adventurers_blessing").arg(storeSentence);
    case EDeathType::NoPenalty:
        return qtTrId("death_dialog_no_penalty").arg(storeSentence);
    }
    return {};
}

}

TDeathDialogController::TDeathDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent)
    : TSessionDialog(qmlEngine, parentItem, parent)
{
    useStyledText = true;
    sign = QUrl("qrc:/images/icon-death.png");
    customButtonLeadsToStore = true;
    connect(this, &TMessageDialogController::discardClicked, this, &TDeathDialogController::onLogoutRequested);
    connect(this, &TMessageDialogController::buttonClicked, this, &TDeathDialogController::onButtonClicked);
}

void TDeathDialogController::onGameSessionChanged()
{
    pendingDeath.reset();
    const auto handler = gameSession ? gameSession->getGameProtocolMessageHandler() : nullptr;
    if (!handler)
        return;

    using THandler = game::TGameProtocolMessageHandler;
    follow(handler, &THandler::requestOpenDeathDialog, this, &TDeathDialogController::onRequestOpenDeathDialog);
    follow(gameSession->getPlayerProtocolMessageHandler(), &game::TPlayerProtocolMessageHandler::worldEntered, this,
           &TDeathDialogController::openStoreIfRequested);
    follow(this, &TMessageDialogController::acceptClicked, handler.get(), &THandler::emitSendEnterWorldMessage);
}

void TDeathDialogController::onRequestOpenDeathDialog(EDeathType DeathType, TFairFightFactor FairFightFactor,
                                                      bool ApplicableForSubsequentBlessing)
{
    pendingDeath = TDeath{DeathType, FairFightFactor, ApplicableForSubsequentBlessing};
    deathDialogCountdown = FramesUntilDialog;
}

void TDeathDialogController::advanceCountdown()
{
    if (!pendingDeath || --deathDialogCountdown > 0)
        return;
    const TDeath death = *pendingDeath;
    pendingDeath.reset();
    showDeadMessage(death.type, death.fairFightFactor, death.isApplicableForSubsequentBlessing);
}

void TDeathDialogController::showDeadMessage(EDeathType DeathType, TFairFightFactor FairFightFactor,
                                             bool ApplicableForSubsequentBlessing)
{
    const QString storeSentence = ApplicableForSubsequentBlessing
                                      ? qtTrId("death_dialog_store_button_subsequent_blessing")
                                  : DeathType == EDeathType::NoPenalty ? qtTrId("death_dialog_store_button_no_loss")
                                                                       : qtTrId("death_dialog_store_button");
    const QString message = deathMessage(DeathType, FairFightFactor, storeSentence);
    if (message.isEmpty())
        return;

    TMessageDialogButtons buttons = {{ButtonCustom, qtTrId("store")}};
    for (const TMessageDialogButton& button : createOkCancelMessageDialogButtons())
        buttons.push_back(button);
    showMessage(qtTrId("death_dialog_caption"), message, buttons);
}

void TDeathDialogController::onLogoutRequested()
{
    emit publishGameAction(std::make_shared<input::TGameActionQuitGame>(true));
}

void TDeathDialogController::onButtonClicked(EMessageDialogButtonIdentifier ButtonIdentifier)
{
    if (ButtonIdentifier != ButtonCustom)
        return;
    // The store is visited from the world.
    storeRequested = true;
    emit acceptClicked();
}

void TDeathDialogController::openStoreIfRequested()
{
    if (std::exchange(storeRequested, false))
        emit publishGameAction(
            input::makeGameAction<input::TGameActionOpenStore>(store::TStoreOpenParameters::atOfferType(AllBlessings)));
}

}
