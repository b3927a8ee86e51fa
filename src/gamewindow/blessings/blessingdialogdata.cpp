#include "gamewindow/blessings/blessingdialogdata.h"

#include "shared/text/timetexts.h"

namespace velmo::game {

/// Two equal numbers are told as one.
static QString sentence(int first, int second, const QString& forOne, const QString& forTwo)
{
    return first == second ? forOne.arg(first) : forTwo.arg(first).arg(second);
}

QString TQmlBlessingWithCharges::image() const
{
    return QStringLiteral("image://blessings-icons/%1").arg(blessingIconIndex(blessing));
}

QString TQmlBlessingHistoryEntry::timestamp() const
{
    return shared::formatDateTime(entry.timestamp, true);
}

TQmlBlessingDialogData::TQmlBlessingDialogData(const TBlessingsDialogInfo& info,
                                               std::shared_ptr<const TPremiumTimeStorage> premiumTime)
    : info(info), premiumTime(std::move(premiumTime))
{
    connect(this->premiumTime.get(), &TPremiumTimeStorage::premiumTimeChanged, this,
            &TQmlBlessingDialogData::premiumStatusChanged);
    for (const auto& count : info.blessings)
        if (count.blessing != AdventurersBlessing)
            blessingsWithCharges.append(new TQmlBlessingWithCharges(count, this));
    for (const auto& entry : info.history)
        blessingHistory.append(new TQmlBlessingHistoryEntry(entry, this));
}

QString TQmlBlessingDialogData::promotionLossReductionText() const
{
    /// By premium, then by promotion.
    constexpr const char* Texts[2][2] = {
        {QT_TRID_NOOP("blessings_dialog_nopremium_unpromoted"), QT_TRID_NOOP("blessings_dialog_nopremium_promoted")},
        {QT_TRID_NOOP("blessings_dialog_premium_unpromoted"), QT_TRID_NOOP("blessings_dialog_premium_promoted")},
    };
    return qtTrId(Texts[isPremium()][info.promoted]).arg(info.promotionLossReduction);
}

QStringList TQmlBlessingDialogData::deathPenaltyText() const
{
    QStringList lines = {
        sentence(info.lowestPvpChance, info.highestPvpChance, qtTrId("blessings_dialog_pvp_death_single_chance"),
                 qtTrId("blessings_dialog_pvp_death_range_chance")),
        qtTrId("blessings_dialog_pve_death").arg(info.pveLoss),
        sentence(info.backpackLossPvp, info.backpackLossPve, qtTrId("blessings_dialog_backpack_loss"),
                 qtTrId("blessings_dialog_backpack_loss_pvp_pve")),
        sentence(info.itemsLossPvp, info.itemsLossPve, qtTrId("blessings_dialog_items_loss"),
                 qtTrId("blessings_dialog_items_loss_pvp_pve")),
    };
    if (hasAdventurersBlessing())
        lines << qtTrId("blessings_dialog_adventurers_blessing");
    if (info.wearsAmuletOfLoss)
        lines << (info.hasSkull ? qtTrId("blessings_dialog_amulet_of_loss_disabled_by_skull")
                                : qtTrId("blessings_dialog_amulet_of_loss"));
    if (info.hasSkull)
        lines << qtTrId("blessings_dialog_has_skull");
    return lines;
}

bool TQmlBlessingDialogData::hasAdventurersBlessing() const
{
    return std::ranges::any_of(
        info.blessings, [](const auto& count) { return count.blessing == AdventurersBlessing && count.charges > 0; });
}

}
