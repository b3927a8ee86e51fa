#pragma once

#include "game/iplayerdataprovider.h"
#include "velmoprotobuf/protocol/characterinfo.pb.h"

#include <algorithm>

namespace velmo::cyclopedia {

/// What any character's statistics have in common: a value that the server doesn't tell is 0.
class TPlayerStatisticsProvider : public game::IPlayerDataProvider {
public:
    quint16 hitPoints() const override { return 0; }
    quint16 maxHitPoints() const override { return 0; }
    quint16 mana() const override { return 0; }
    quint16 maxMana() const override { return 0; }
    quint8 soulPoints() const override { return 0; }
    game::TSkillValue speed() const override { return {}; }
    qint64 experience() const override { return 0; }
    quint16 level() const override { return 0; }
    quint8 levelPercent() const override { return 0; }
    const game::TExperienceGainFactors& experienceGainFactors() const override { return gainFactors; }
    qint32 freeCapacity() const override { return 0; }
    qint32 capacity() const override { return 0; }
    qint32 baseCapacity() const override { return 0; }
    /// All zero for a row that this page doesn't have.
    game::TSkillValue skill(game::ESkillType) const override { return {}; }
    std::chrono::minutes stamina() const override { return {}; }
    std::chrono::seconds food() const override { return {}; }
    std::chrono::minutes offlineTraining() const override { return {}; }
    game::ETournamentPlaytimeType tournamentPlaytimeType() const override { return {}; }
    std::chrono::seconds dailyRemainingTournamentPlaytime() const override { return {}; }
    std::chrono::seconds entireRemainingTournamentPlaytime() const override { return {}; }
    void setTournamentPlaytime(game::ETournamentPlaytimeType, std::chrono::seconds, std::chrono::seconds) override {}
    std::chrono::seconds storeXpBoostRemaining() const override { return {}; }
    bool storeXpBoostButtonVisible() const override { return false; }

protected:
    game::TExperienceGainFactors gainFactors{0, 0, 0, 0, 0};
};

/// Lets the page of general statistics show any character with the rows of the skills widget.
class TGeneralPlayerStatisticsProvider : public TPlayerStatisticsProvider {
public:
    using TMessage = protobuf::protocol::CharacterInfoGeneralStatistics;

    explicit TGeneralPlayerStatisticsProvider(const TMessage& message);

    quint16 hitPoints() const override { return quint16(message.hit_points()); }
    quint16 maxHitPoints() const override { return quint16(message.max_hit_points()); }
    quint16 mana() const override { return quint16(message.mana()); }
    quint16 maxMana() const override { return quint16(message.max_mana()); }
    quint8 soulPoints() const override { return quint8(message.soul_points()); }
    game::TSkillValue speed() const override;
    qint64 experience() const override { return qint64(message.experience()); }
    quint16 level() const override { return quint16(message.level()); }
    quint8 levelPercent() const override { return quint8(std::min(message.level_percent(), 100u)); }
    qint32 freeCapacity() const override { return qint32(message.free_capacity()); }
    qint32 capacity() const override { return qint32(message.capacity().value()); }
    qint32 baseCapacity() const override { return qint32(message.capacity().base_value()); }
    game::TSkillValue skill(game::ESkillType type) const override;
    std::chrono::minutes stamina() const override { return std::chrono::minutes(message.stamina()); }
    std::chrono::seconds food() const override { return std::chrono::seconds(message.food()); }
    std::chrono::minutes offlineTraining() const override { return std::chrono::minutes(message.offline_training()); }
    std::chrono::seconds storeXpBoostRemaining() const override
    {
        return std::chrono::seconds(message.store_xp_boost_remaining());
    }
    bool storeXpBoostButtonVisible() const override { return message.store_xp_boost_button_visible(); }

private:
    const TMessage message;
};

/// The same for critical hits and leeching; the page of combat statistics reads the rest from the message.
class TCombatPlayerStatisticsProvider : public TPlayerStatisticsProvider {
public:
    using TMessage = protobuf::protocol::CharacterInfoCombatStatistics;

    explicit TCombatPlayerStatisticsProvider(const TMessage& message) : message(message) {}

    const TMessage& getMessage() const { return message; }
    game::TSkillValue skill(game::ESkillType type) const override;

private:
    const TMessage message;
};

}
