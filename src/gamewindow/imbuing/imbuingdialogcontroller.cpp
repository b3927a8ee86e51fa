#include "gamewindow/imbuing/imbuingdialogcontroller.h"

#include "config/clientoptions.h"
#include "game/igamesession.h"
#include "game/premiumtimestorage.h"
#include "imbuing/imbuingprotocolmessagehandler.h"
#include "input/gameactions.h"
#include "shared/numbers.h"
#include "shared/qmlsupport/imageurls.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

using namespace imbuing;

namespace {

constexpr int ShownSlots = 3;

/// Stands for the imbuements where there are none.
TImbuement nothingAvailable()
{
    return {.name = "-", .description = qtTrId("imbuing_nothing_available"), .category = "-"};
}

}

TImbuingDialogController::TImbuingDialogController(std::shared_ptr<config::TClientOptions> clientOptions,
                                                   std::shared_ptr<game::TPremiumTimeStorage> premiumTime,
                                                   QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem)
    , clientOptions(std::move(clientOptions))
    , premium(std::move(premiumTime))
    , resultBox(qmlEngine, parentItem)
    , question(qmlEngine, parentItem)
{
    connect(premium.get(), &game::TPremiumTimeStorage::premiumTimeChanged, this,
            &TImbuingDialogController::premiumStatusChanged);
}

TImbuingDialogController::~TImbuingDialogController()
{
    destroyItems();
}

void TImbuingDialogController::onGameSessionChanged()
{
    storage = gameSession ? gameSession->getImbuingStorage() : nullptr;
    handler = gameSession ? gameSession->getImbuingProtocolMessageHandler() : nullptr;
    using T = TImbuingDialogController;
    follow(storage, &TImbuingStorage::imbuingDataChanged, this, &T::onImbuingStorageDataChanged);
    follow(handler, &TImbuingProtocolMessageHandler::requestShowOrRefreshImbuingDialog, this, &T::showDialog);
    follow(handler, &TImbuingProtocolMessageHandler::requestCloseImbuingDialog, this, &T::close);
    follow(handler, &TImbuingProtocolMessageHandler::requestShowResultDialog, this, &T::onDisplayResultMessage);
}

void TImbuingDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/ImbuingDialog.qml");
}

void TImbuingDialogController::showDialog()
{
    if (contentItem || !storage)
        return;
    onImbuingStorageDataChanged();
    ensureItemCreated();
    show();
}

void TImbuingDialogController::close()
{
    const bool wasOpen = contentItem != nullptr;
    resultBox.close();
    question.close();
    destroyItems();
    selectedSlot = 0;
    current = {};
    if (wasOpen && handler)
        handler->closeDialog();
    TSessionDialog::close();
}

// What is shown

const TImbuingSlot* TImbuingDialogController::shownSlot() const
{
    const auto& imbuingSlots = storage->getData().imbuingSlots;
    return selectedSlot < int(imbuingSlots.size()) ? &imbuingSlots[selectedSlot] : nullptr;
}

void TImbuingDialogController::onImbuingStorageDataChanged()
{
    if (!shownSlot())
        selectedSlot = 0;
    const TImbuingSlot* slot = shownSlot();
    if (slot && !slot->isEmpty()) {
        current = slot->imbuement;
        categories = QStringList(current.category);
        shownImbuements = {current};
    } else {
        chooseFromOffer();
    }
    rebuildQmlData();
}

/// Keeps the chosen imbuement while it is on offer.
void TImbuingDialogController::chooseFromOffer()
{
    categories = storage->getImbuementCategories();
    const TImbuement* const offered = storage->findImbuement(current.id);
    if (categories.isEmpty() || !shownSlot()) {
        current = nothingAvailable();
        categories = QStringList(current.category);
        shownImbuements = {current};
    } else if (offered) {
        current = *offered;
        shownImbuements = storage->getImbuementsForCategory(current.category);
    } else {
        shownImbuements = storage->getImbuementsForCategory(categories.first());
        current = shownImbuements.front();
    }
}

void TImbuingDialogController::rebuildQmlData()
{
    auto oldSlots = std::exchange(slotData, {});
    auto oldCurrent = std::exchange(currentData, std::make_unique<TQmlImbuementData>(current, *storage));
    const TImbuingSlot* const shown = shownSlot();
    auto oldExisting = std::exchange(
        existingData, shown && !shown->isEmpty() ? std::make_unique<TQmlExistingImbuement>(*shown) : nullptr);

    const auto& imbuingSlots = storage->getData().imbuingSlots;
    for (int i = 0; i < ShownSlots; ++i) {
        TQmlImbuementSlots& slot = *slotData.emplace_back(std::make_unique<TQmlImbuementSlots>());
        slot.slotId = i;
        slot.isActiveInUi = i == selectedSlot;
        slot.isAvailableForImbuement = i < int(imbuingSlots.size());
        slot.imageSource = !slot.isAvailableForImbuement ? QStringLiteral("/images/imbuing/imbuing-slot-locked.png")
                           : imbuingSlots[i].isEmpty()
                               ? QStringLiteral("/images/imbuing/imbuing-slot-empty.png")
                               : shared::imbuementIconImageUrl(int(imbuingSlots[i].imbuement.iconId));
    }
    emit imbuingQmlDataChanged();
    releaseLater(std::move(oldSlots));
    releaseLater(std::move(oldCurrent));
    releaseLater(std::move(oldExisting));
}

qmlcomponents::TObjectLook TImbuingDialogController::getImbuedItem() const
{
    qmlcomponents::TObjectLook look;
    look.typeId = storage ? storage->getData().objectTypeId : 0;
    return look;
}

QList<QObject*> TImbuingDialogController::getImbuementSlots() const
{
    return listOf(slotData);
}

QStringList TImbuingDialogController::getImbuementNamesForCategory() const
{
    QStringList names;
    for (const TImbuement& imbuement : shownImbuements)
        names += imbuement.name + (imbuement.premiumOnly ? qtTrId("imbuing_premium_mark") : QString());
    return names;
}

int TImbuingDialogController::getImbuementIndex() const
{
    return int(std::ranges::find(shownImbuements, current.id, &TImbuement::id) - shownImbuements.begin());
}

bool TImbuingDialogController::isPremium() const
{
    return premium->isPremium();
}

bool TImbuingDialogController::isSmoothFilteringEnabled() const
{
    return clientOptions->isSmoothFilteringEnabled();
}

// What the player does

void TImbuingDialogController::requestSelectImbuementSlot(int Slot)
{
    if (!storage || Slot == selectedSlot || Slot < 0 || Slot >= ShownSlots)
        return;
    selectedSlot = Slot;
    current = {};
    onImbuingStorageDataChanged();
}

void TImbuingDialogController::requestSelectImbuementCategory(int CategoryIndex)
{
    if (!storage)
        return;
    const auto imbuements = storage->getImbuementsForCategory(categories.value(CategoryIndex));
    if (imbuements.empty())
        return;
    shownImbuements = imbuements;
    current = imbuements.front();
    rebuildQmlData();
}

void TImbuingDialogController::requestSelectImbuement(int ImbuementIndex)
{
    if (!storage || ImbuementIndex < 0 || ImbuementIndex >= int(shownImbuements.size()))
        return;
    current = shownImbuements[ImbuementIndex];
    rebuildQmlData();
}

void TImbuingDialogController::requestImbue(bool UseProtectionCharm)
{
    if (!storage)
        return;
    question.ask([=, this] { return describeImbuing(UseProtectionCharm); },
                 [=, this] { handler->applyImbuement(selectedSlot, current.id, UseProtectionCharm); });
}

TQuestionText TImbuingDialogController::describeImbuing(bool useProtectionCharm) const
{
    const TImbuingSlot* const slot = shownSlot();
    if (!slot || !slot->isEmpty() || current.id == 0)
        return {};
    const int success = useProtectionCharm ? 100 : current.successPercent;
    const qint64 price = qint64(current.goldCost) + (useProtectionCharm ? current.protectionGoldCost : 0);
    return {qtTrId("imbuing_confirm_imbuing_title"),
            qtTrId("imbuing_confirm_imbuing_text")
                .arg(current.name, QString::number(success), shared::formatNumberWithSeparators(price)),
            QString("%1 %2 %3 %4").arg(selectedSlot).arg(current.id).arg(success).arg(price)};
}

void TImbuingDialogController::requestClearImbuement()
{
    if (!storage)
        return;
    question.ask([this] { return describeClearing(); }, [this] { handler->applyClearingCharm(selectedSlot); });
}

TQuestionText TImbuingDialogController::describeClearing() const
{
    if (!existingData)
        return {};
    return {qtTrId("imbuing_confirm_clearing_title"),
            qtTrId("imbuing_confirm_clearing_text").arg(existingData->clearingGoldCostString(), current.name),
            QString("%1 %2 %3").arg(selectedSlot).arg(current.id).arg(existingData->clearingGoldCostString())};
}

void TImbuingDialogController::requestOpenStoreWithPremiumCategory()
{
    const auto place = store::TStoreOpenParameters::atPremiumTime();
    emit publishGameAction(input::makeGameAction<input::TGameActionOpenStore>(place));
}

void TImbuingDialogController::onDisplayResultMessage(const QString& ResultMessage)
{
    resultBox.showMessage(qtTrId("info"), ResultMessage, createOkMessageDialogButtons());
}

}
