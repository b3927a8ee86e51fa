#include "gamewindow/dailyreward/dailyrewardpickitemsdialogcontroller.h"

#include "game/playerdata.h"
#include "shared/numbers.h"

#include <numeric>

namespace velmo::gamewindow {

using namespace dailyreward;

QString TQmlObjectToPick::getSingleWeight() const
{
    return shared::formatWeight(object.weight);
}

void TQmlObjectToPick::setAmount(int Amount)
{
    const int inside = std::clamp(Amount, 0, 99);
    if (std::exchange(amount, inside) != inside)
        emit amountChanged();
}

TDailyRewardPickItemsDialogController::~TDailyRewardPickItemsDialogController()
{
    destroyItems();
}

void TDailyRewardPickItemsDialogController::showDialog(const TDailyReward& reward,
                                                       std::shared_ptr<const game::TPlayerData> player)
{
    if (!closeAndSurvive())
        return;
    playerData = std::move(player);
    pickCount = reward.pickCount;
    for (const TDailyRewardObject& object : reward.objects) {
        const auto& row = objects.emplace_back(std::make_unique<TQmlObjectToPick>(object));
        connect(row.get(), &TQmlObjectToPick::amountChanged, this,
                &TDailyRewardPickItemsDialogController::selectionChanged);
    }
    ensureItemCreated();
    show();
}

void TDailyRewardPickItemsDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/DailyRewardPickItemsDialog.qml");
}

void TDailyRewardPickItemsDialogController::close()
{
    destroyItems();
    releaseLater(std::exchange(objects, {}));
    pickCount = 0;
    playerData = nullptr;
    TDialogControllerBase::close();
}

int TDailyRewardPickItemsDialogController::getCurrentPickCount() const
{
    return std::accumulate(objects.begin(), objects.end(), 0,
                           [](int sum, const auto& object) { return sum + object->getAmount(); });
}

quint32 TDailyRewardPickItemsDialogController::totalWeight() const
{
    return std::accumulate(objects.begin(), objects.end(), 0u,
                           [](quint32 sum, const auto& object) { return sum + object->getWeight(); });
}

qint32 TDailyRewardPickItemsDialogController::freeCapacity() const
{
    return playerData ? playerData->freeCapacity() : 0;
}

QString TDailyRewardPickItemsDialogController::getCapacity() const
{
    return shared::formatWeight(freeCapacity());
}

QString TDailyRewardPickItemsDialogController::getCurrentTotalWeight() const
{
    return shared::formatWeight(totalWeight());
}

bool TDailyRewardPickItemsDialogController::isTooHeavy() const
{
    return playerData && qint64(totalWeight()) > freeCapacity();
}

void TDailyRewardPickItemsDialogController::okButtonClicked()
{
    if (!contentItem)
        return;
    TDailyRewardItemWithCountList picked;
    for (const auto& object : objects) {
        if (object->getAmount() > 0)
            picked.push_back({quint16(object->getObjectId()), quint8(object->getAmount())});
    }
    closeAndAnswer([&] { emit itemsPicked(picked); });
}

}
