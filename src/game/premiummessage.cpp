#include "game/premiummessage.h"

namespace velmo::game {

namespace {

/// By EPremiumFeature.
constexpr const char* TextKeys[] = {
    QT_TRID_NOOP("premium_feature_areas"),
    QT_TRID_NOOP("premium_feature_offlinetraining"),
    QT_TRID_NOOP("premium_feature_spells"),
    QT_TRID_NOOP("premium_feature_travel_by_boat"),
    QT_TRID_NOOP("premium_feature_mounts"),
    QT_TRID_NOOP("premium_feature_outfits"),
    QT_TRID_NOOP("premium_feature_xp_boost"),
    QT_TRID_NOOP("premium_feature_death_penalty"),
    QT_TRID_NOOP("premium_feature_market"),
    QT_TRID_NOOP("premium_feature_house"),
    QT_TRID_NOOP("premium_feature_large_vip_list"),
    QT_TRID_NOOP("premium_feature_depot"),
    QT_TRID_NOOP("premium_feature_private_chat"),
    QT_TRID_NOOP("premium_feature_promotion"),
    QT_TRID_NOOP("dummy_unknown"),
    QT_TRID_NOOP("premium_feature_arena"),
    QT_TRID_NOOP("premium_feature_prey_slots"),
    QT_TRID_NOOP("premium_feature_imbuing"),
    QT_TRID_NOOP("premium_feature_daily_reward"),
    QT_TRID_NOOP("premium_feature_analysers"),
    QT_TRID_NOOP("premium_all_quests"),
    QT_TRID_NOOP("premium_no_login_queue"),
    QT_TRID_NOOP("premium_powerful_summons"),
    QT_TRID_NOOP("premium_guild_management"),
    QT_TRID_NOOP("premium_outfit_addons"),
    QT_TRID_NOOP("premium_premium_only_worlds"),
    QT_TRID_NOOP("premium_regenerate_faster"),
    QT_TRID_NOOP("premium_loyalty_system"),
    QT_TRID_NOOP("premium_track_more_items"),
    QT_TRID_NOOP("premium_more_soul_points"),
    QT_TRID_NOOP("premium_more_vip_groups"),
    QT_TRID_NOOP("premium_track_more_quests"),
    QT_TRID_NOOP("premium_refined_quick_loot"),
    QT_TRID_NOOP("premium_more_charms"),
    QT_TRID_NOOP("premium_stash"),
    QT_TRID_NOOP("premium_tournament"),
    QT_TRID_NOOP("premium_party_list"),
    QT_TRID_NOOP("premium_secondary_battle_lists"),
    QT_TRID_NOOP("premium_prey_hunting_task_slots"),
    QT_TRID_NOOP("premium_use_team_finder"),
};
static_assert(std::size(TextKeys) == PremiumFeatureCount);

}

QString TPremiumMessage::getMessage() const
{
    return int(type) < PremiumFeatureCount ? qtTrId(TextKeys[int(type)]) : QString();
}

QString TPremiumMessage::getImageUrl() const
{
    return QStringLiteral("image://%1/%2")
        .arg(largeIcons ? "premium-icons-32x32" : "premium-icons-20x20")
        .arg(int(type));
}

QString TPremiumMessageRenewPremium::getMessage() const
{
    return (days == 1 ? qtTrId("premium_time_expires") : qtTrId("premium_time_expires_plural")).arg(days);
}

void TPremiumMessageRenewPremium::setDays(int newDays)
{
    if (std::exchange(days, newDays) != newDays)
        emit messageChanged();
}

TPremiumMessageMap createPremiumMessageList(bool largeIcons)
{
    TPremiumMessageMap messages;
    for (int number = 0; number < PremiumFeatureCount; ++number)
        if (const auto feature = EPremiumFeature(number); feature != EPremiumFeature::RenewPremium)
            messages[feature] = std::make_shared<TPremiumMessage>(feature, largeIcons);
    return messages;
}

}
