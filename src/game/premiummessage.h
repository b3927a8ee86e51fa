#pragma once

#include <map>
#include <memory>
#include <QObject>

namespace velmo::game {

/// What a premium message can be about, numbered as the game server does.
enum class EPremiumFeature : quint8 {
    Areas,
    OfflineTraining,
    Spells,
    TravelByBoat,
    Mounts,
    Outfits,
    XpBoost,
    DeathPenalty,
    Market,
    House,
    LargeVipList,
    Depot,
    PrivateChat,
    Promotion,
    RenewPremium,
    Arena,
    PreySlots,
    Imbuing,
    DailyReward,
    Analysers,
    AllQuests,
    NoLoginQueue,
    PowerfulSummons,
    GuildManagement,
    OutfitAddons,
    PremiumOnlyWorlds,
    RegenerateFaster,
    LoyaltySystem,
    TrackMoreItems,
    MoreSoulPoints,
    MoreVipGroups,
    TrackMoreQuests,
    RefinedQuickLoot,
    MoreCharms,
    Stash,
    Tournament,
    PartyList,
    SecondaryBattleLists,
    PreyHuntingTaskSlots,
    TeamFinder,
};
inline constexpr int PremiumFeatureCount = int(EPremiumFeature::TeamFinder) + 1;

/// Advertises one feature of premium with a sentence and a picture.
class TPremiumMessage : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString message READ getMessage NOTIFY messageChanged)
    Q_PROPERTY(QString imageUrl READ getImageUrl CONSTANT)

public:
    TPremiumMessage(EPremiumFeature type, bool largeIcons) : type(type), largeIcons(largeIcons) {}

    EPremiumFeature getType() const { return type; }
    virtual QString getMessage() const;
    QString getImageUrl() const;

signals:
    void messageChanged();

private:
    const EPremiumFeature type;
    const bool largeIcons;
};

/// Reminds the player that premium is about to end.
class TPremiumMessageRenewPremium : public TPremiumMessage {
public:
    TPremiumMessageRenewPremium() : TPremiumMessage(EPremiumFeature::RenewPremium, false) {}

    QString getMessage() const override;

    void setDays(int newDays);

private:
    int days = 0;
};

using TPremiumMessageMap = std::map<EPremiumFeature, std::shared_ptr<TPremiumMessage>>;

/// All features, without the reminder to renew.
TPremiumMessageMap createPremiumMessageList(bool largeIcons);

}
