#include "gamewindow/store/characterworldtransferdialogcontroller.h"

#include "shared/text/gametexts.h"

#include <algorithm>

namespace velmo::gamewindow {

using store::TWorldTransferInformation;

namespace {

/// What keeps a character in its world, in the order of the dialog.
struct TObstacle {
    bool TWorldTransferInformation::*exists;
    const char* textWhileItExists;
    const char* textWithoutIt;
};

constexpr TObstacle Obstacles[] = {
    {&TWorldTransferInformation::hasRedSkull, QT_TRID_NOOP("characterworldtransfer_redskull"),
     QT_TRID_NOOP("characterworldtransfer_no_redskull")},
    {&TWorldTransferInformation::hasBlackSkull, QT_TRID_NOOP("characterworldtransfer_blackskull"),
     QT_TRID_NOOP("characterworldtransfer_no_blackskull")},
    {&TWorldTransferInformation::isGuildLeader, QT_TRID_NOOP("characterworldtransfer_guild_leader"),
     QT_TRID_NOOP("characterworldtransfer_not_guild_leader")},
    {&TWorldTransferInformation::isHouseOwner, QT_TRID_NOOP("characterworldtransfer_house_owner"),
     QT_TRID_NOOP("characterworldtransfer_not_house_owner")},
    {&TWorldTransferInformation::hasCoinOffers, QT_TRID_NOOP("characterworldtransfer_coin_offers"),
     QT_TRID_NOOP("characterworldtransfer_no_coin_offers")},
};

}

QString TQmlTargetWorld::detailedWorldName() const
{
    const QString kind = shared::worldPvpTypeText(world.worldType);
    if (!world.premiumOnly && !world.lockedForTransfer)
        return qtTrId("characterworldtransfer_world_name").arg(world.worldName, kind);

    const QString restriction = !world.premiumOnly        ? qtTrId("characterworldtransfer_world_locked")
                                : world.lockedForTransfer ? qtTrId("characterworldtransfer_world_premium_and_locked")
                                                          : qtTrId("characterworldtransfer_world_premium");
    return qtTrId("characterworldtransfer_world_name_detail").arg(world.worldName, kind, restriction);
}

void TCharacterWorldTransferDialogController::showDialog(store::TOfferID newOfferId, const QString& character,
                                                         const TWorldTransferInformation& newInformation)
{
    close();
    offerId = newOfferId;
    characterName = character;
    information = newInformation;
    for (const TObstacle& obstacle : Obstacles) {
        const bool exists = information.*obstacle.exists;
        conditions.push_back(std::make_unique<TQmlWorldTransferCondition>(
            !exists, qtTrId(exists ? obstacle.textWhileItExists : obstacle.textWithoutIt)));
    }
    for (const auto& world : information.targetWorlds)
        worlds.push_back(std::make_unique<TQmlTargetWorld>(world));
    ensureItemCreated();
    show();
}

void TCharacterWorldTransferDialogController::close()
{
    // They go when the document reads them no more.
    releaseLater(std::exchange(conditions, {}));
    releaseLater(std::exchange(worlds, {}));
    TDialogControllerBase::close();
}

bool TCharacterWorldTransferDialogController::canTransfer() const
{
    return std::ranges::none_of(Obstacles, [&](const TObstacle& obstacle) { return information.*obstacle.exists; });
}

void TCharacterWorldTransferDialogController::requestWorldTransfer(const QString& TargetWorld)
{
    const QString world = TargetWorld;
    if (contentItem && !world.isEmpty())
        closeAndAnswer([&] { emit targetWorldConfirmed(offerId, world); });
}

}
