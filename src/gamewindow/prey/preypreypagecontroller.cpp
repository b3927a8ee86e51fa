#include "gamewindow/prey/preypreypagecontroller.h"

#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/prey/preyquestions.h"
#include "input/gameactions.h"
#include "shared/numbers.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

using namespace input;
using T = TPreyPreyPageController;
using prey::EPreyAutomaticExtendType;
using prey::TPreyId;
using prey::TPreyStorage;
using shared::formatNumberWithSeparators;

TPreyPreyPageController::TPreyPreyPageController(std::shared_ptr<config::TClientOptions> clientOptions,
                                                 QQmlEngine* engine, QQuickItem* placeholder)
    : clientOptions(std::move(clientOptions)), question(engine, placeholder)
{
    freeListTimer.setInterval(FreeListInterval);
    connect(&freeListTimer, &QTimer::timeout, this, &T::onAdvanceTimeUntilFreeListReroll);
}

void TPreyPreyPageController::setGameSession(const std::shared_ptr<game::IGameSession>& newSession)
{
    question.close();
    connections.disconnectAll();
    session = newSession;
    storage = session ? session->getPreyStorage() : nullptr;
    // Those of a new session are made when the tab shows them.
    if (!storage)
        rebuildPreyList();
}

void TPreyPreyPageController::showDialogTab()
{
    question.close();
    rebuildPreyList();
    followPrices();
    freeListTimer.start();
}

void TPreyPreyPageController::hideDialogTab()
{
    question.close();
    freeListTimer.stop();
}

void TPreyPreyPageController::rebuildPreyList()
{
    TQmlRows<TPreyRenderInfo> infos;
    if (storage) {
        for (const auto& data : storage->getPreyData()) {
            const auto* const info = infos.emplace_back(std::make_unique<TPreyRenderInfo>(data)).get();
            connect(info, &TPreyRenderInfo::publishGameAction, this, &T::publishGameAction);
            connect(info, &TPreyRenderInfo::requestBonusReroll, this, &T::onRequestBonusReroll);
            connect(info, &TPreyRenderInfo::requestListReroll, this, &T::onRequestListReroll);
            connect(info, &TPreyRenderInfo::requestChoosePrey, this, &T::onRequestChoosePrey);
            connect(info, &TPreyRenderInfo::requestChangeAutoExtendType, this, &T::onRequestChangeAutoExtendType);
        }
    }
    showRows(preys, std::move(infos), this, &T::preyListChanged);
}

void TPreyPreyPageController::followPrices()
{
    connections.disconnectAll();
    if (storage) {
        connections.follow(storage, &TPreyStorage::preyWildcardAmountChanged, this, &T::preyWildcardAmountChanged);
        connections.follow(storage, &TPreyStorage::listRerollPriceChanged, this, &T::listRerollPriceChanged);
        connections.follow(storage, &TPreyStorage::listRerollPriceChanged, this, &T::listRerollTooExpensiveChanged);
        connections.follow(storage, &TPreyStorage::bonusRerollPriceChanged, this, &T::bonusRerollPriceChanged);
        connections.follow(storage, &TPreyStorage::bonusRerollPossibleChanged, this,
                           &T::bonusRerollTooExpensiveChanged);
        connections.follow(storage, &TPreyStorage::choosePreyPriceChanged, this, &T::choosePreyPriceChanged);
        connections.follow(storage, &TPreyStorage::choosePreyPossibleChanged, this, &T::choosePreyTooExpensiveChanged);
        connections.follow(session->getPlayerData(), &game::TPlayerData::playerDataChanged, this,
                           &T::listRerollTooExpensiveChanged);
    }
    for (const auto changed :
         {&T::preyWildcardAmountChanged, &T::listRerollPriceChanged, &T::listRerollTooExpensiveChanged,
          &T::bonusRerollPriceChanged, &T::bonusRerollTooExpensiveChanged, &T::choosePreyPriceChanged,
          &T::choosePreyTooExpensiveChanged})
        emit(this->*changed)();
}

QString TPreyPreyPageController::preyWildcards() const
{
    return storage ? formatNumberWithSeparators(storage->getPreyWildcardAmount()) : qtTrId("dummy_unknown");
}

QString TPreyPreyPageController::listRerollPrice() const
{
    return storage ? shared::formatAbbreviatedNumberAlternatives(storage->getListRerollPrice())
                   : qtTrId("dummy_unknown");
}

bool TPreyPreyPageController::listRerollTooExpensive() const
{
    return storage && session->getPlayerData()->totalGoldBalance() < storage->getListRerollPrice();
}

QString TPreyPreyPageController::bonusRerollPrice() const
{
    return storage ? formatNumberWithSeparators(storage->getBonusRerollPrice()) : qtTrId("dummy_unknown");
}

bool TPreyPreyPageController::bonusRerollTooExpensive() const
{
    return storage && !storage->isBonusRerollPossible();
}

QString TPreyPreyPageController::choosePreyPrice() const
{
    return storage ? formatNumberWithSeparators(storage->getChoosePreyPrice()) : qtTrId("dummy_unknown");
}

bool TPreyPreyPageController::choosePreyTooExpensive() const
{
    return storage && !storage->isChoosePreyPossible();
}

bool TPreyPreyPageController::clientSettingSmoothFiltering() const
{
    return clientOptions->isSmoothFilteringEnabled();
}

void TPreyPreyPageController::getMorePreyWildcardsClicked()
{
    constexpr int WildcardOffer = 1;
    emit publishGameAction(
        makeGameAction<TGameActionOpenStore>(store::TStoreOpenParameters::atOfferType(WildcardOffer)));
}

void TPreyPreyPageController::onAdvanceTimeUntilFreeListReroll()
{
    for (const auto& prey : preys)
        emit prey->timeUntilFreeListRerollChanged();
}

void TPreyPreyPageController::ask(TPreyId slot, std::function<TQuestionText()> describe, std::function<void()> onYes)
{
    const auto readState = [=, this] { return storage->getPreyData().at(slot)->getState(); };
    question.ask(whileInSameState(readState, std::move(describe)), std::move(onYes));
}

std::function<void()> TPreyPreyPageController::publisherOf(int actionType, TPreyId slot)
{
    return [=, this] { emit publishGameAction(makeGameAction<TGameActionPreySystem>(actionType, slot)); };
}

TQuestionText TPreyPreyPageController::questionForWildcards(int price) const
{
    return gamewindow::questionForWildcards(qtTrId("prey_confirm_using_prey_wildcard_caption"), price,
                                            storage->getPreyWildcardAmount());
}

void TPreyPreyPageController::onRequestBonusReroll(TPreyId slot)
{
    if (storage)
        ask(
            slot, [this] { return questionForWildcards(storage->getBonusRerollPrice()); },
            publisherOf(EGameActionType::RerollPreyBonus, slot));
}

void TPreyPreyPageController::onRequestChoosePrey(TPreyId slot)
{
    if (storage)
        ask(
            slot, [this] { return questionForWildcards(storage->getChoosePreyPrice()); },
            publisherOf(EGameActionType::ShowPreyBestiaryMonsters, slot));
}

void TPreyPreyPageController::onRequestListReroll(TPreyId slot)
{
    if (!storage)
        return;
    const auto describe = [=, this] {
        return questionForNewList(storage->getPreyData().at(slot)->isNextListFree(), storage->getListRerollPrice(),
                                  session->getPlayerData()->totalGoldBalance());
    };
    ask(slot, describe, [=, this] {
        storage->getPreyData().at(slot)->setListAwaited(true);
        publisherOf(EGameActionType::RerollPreyList, slot)();
    });
}

void TPreyPreyPageController::onRequestChangeAutoExtendType(TPreyId slot, int type)
{
    if (!storage || int(storage->getPreyData().at(slot)->getAutomaticExtendType()) == type)
        return;
    const auto change = [=, this] {
        emit publishGameAction(makeGameAction<TGameActionChangeAutoPreyExtendType>(slot, type));
    };
    if (type == int(EPreyAutomaticExtendType::NotExtending))
        return change();
    const bool isReroll = type == int(EPreyAutomaticExtendType::BonusReroll);
    const auto describe = [=, this]() -> TQuestionText {
        const int price = isReroll ? storage->getBonusRerollPrice() : storage->getChoosePreyPrice();
        return {qtTrId("prey_confirm_using_prey_wildcard_caption"),
                qtTrId("prey_confirm_enable_auto_prey_extension_description")
                    .arg(isReroll ? qtTrId("prey_auto_reroll") : qtTrId("prey_lock_prey"),
                         formatNumberWithSeparators(price), qtTrId("currency_view_preywildcard_tooltip"))};
    };
    ask(slot, describe, change);
}

}
