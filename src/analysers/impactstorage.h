#pragma once

#include "analysers/averages.h"
#include "config/icharacterconfigurationbase.h"
#include "config/jsonfields.h"

#include <memory>

namespace velmo::input {
class IGameAction;
}

namespace velmo::cyclopedia {

/// What the player has set in the impact analyser. Targets are by the second.
struct TImpactOptions {
    bool showSessionValues = false;
    bool desiredDpsGaugeVisible = true;
    double dpsGaugeTargetValue = 0;
    bool desiredHpsGaugeVisible = true;
    double hpsGaugeTargetValue = 0;
    bool desiredDpsGraphVisible = true;
    bool desiredHpsGraphVisible = true;
    bool desiredDamageTypesVisible = true;

    static constexpr std::tuple fields{
        config::TJsonField{"showSessionValues", &TImpactOptions::showSessionValues},
        config::TJsonField{"desiredDpsGaugeVisible", &TImpactOptions::desiredDpsGaugeVisible},
        config::TJsonField{"dpsGaugeTargetValue", &TImpactOptions::dpsGaugeTargetValue},
        config::TJsonField{"desiredHpsGaugeVisible", &TImpactOptions::desiredHpsGaugeVisible},
        config::TJsonField{"hpsGaugeTargetValue", &TImpactOptions::hpsGaugeTargetValue},
        config::TJsonField{"desiredDpsGraphVisible", &TImpactOptions::desiredDpsGraphVisible},
        config::TJsonField{"desiredHpsGraphVisible", &TImpactOptions::desiredHpsGraphVisible},
        config::TJsonField{"desiredDamageTypesVisible", &TImpactOptions::desiredDamageTypesVisible},
    };
};

/// The damage that the character deals and the healing it does. Of both there are the figures of the session, which
/// lasts until the next reset, and the recent ones: sums over an hour, rates over 15 seconds. Each blow counts at once,
/// but the figures are announced with the time ticks, some times a second, however many blows fall. A new highest value
/// is announced at once and asks for a screenshot. All times are milliseconds of the session's clock.
class TImpactStorage : public config::ICharacterConfigurationBase {
    Q_OBJECT

public:
    static constexpr int DamageTypes = 11;
    using TSumsByType = std::array<quint32, DamageTypes>;

    QString configurationKey() const override { return "impactanalyser"; }
    QJsonObject toJson() const override;
    void fromJson(const QJsonObject& object) override;

    /// Something was added since the last reset. Nothing changes with time before that.
    bool isActive() const { return active; }
    void onTimeTick(qint64 now);
    /// Options and all-time maxima stay.
    void reset();
    void resetAllTimeMaxima();

    /// A type that isn't known is left out of the sums by type.
    void addDamage(quint32 value, int damageType, qint64 now);
    void addHealing(quint32 value, qint64 now);

    quint32 recentDamageSum() const { return damage.recent.sum; }
    quint32 sessionDamageSum() const { return damage.session.sum; }
    quint32 damageAllTimeMax() const { return damage.allTimeMaximum; }
    const TSumsByType& recentDamageByType() const { return damage.recent.sumsByType; }
    const TSumsByType& sessionDamageByType() const { return damage.session.sumsByType; }
    double recentDamagePerSecond() const { return damage.recent.perSecond; }
    double sessionDamagePerSecond() const { return damage.session.perSecond; }
    double recentMaxDamagePerSecond() const { return damage.recent.maximumPerSecond; }
    double sessionMaxDamagePerSecond() const { return damage.session.maximumPerSecond; }
    const TGraphValues& damageGraphValues() const { return damage.graph; }

    quint32 recentHealingSum() const { return healing.recent.sum; }
    quint32 sessionHealingSum() const { return healing.session.sum; }
    quint32 healingAllTimeMax() const { return healing.allTimeMaximum; }
    double recentHealingPerSecond() const { return healing.recent.perSecond; }
    double sessionHealingPerSecond() const { return healing.session.perSecond; }
    double recentMaxHealingPerSecond() const { return healing.recent.maximumPerSecond; }
    double sessionMaxHealingPerSecond() const { return healing.session.maximumPerSecond; }
    const TGraphValues& healingGraphValues() const { return healing.graph; }

    /// A second at least.
    qint64 sessionLength() const { return std::max<qint64>(lastUpdate - sessionStart, 1000); }

    const TImpactOptions& getOptions() const { return options; }
    template <typename Value>
    void setOption(Value TImpactOptions::*option, Value value)
    {
        if (std::exchange(options.*option, value) != value)
            emit configurationChangedFromUserInput();
    }
    /// The graphs are empty until the next time tick.
    void setShowSessionValues(bool show);

public slots:
    // Bring the figures or the graphs up to date, due or not.
    void onTriggerUpdateImpactData(const qint64& now);
    void onTriggerUpdateImpactGraphsValues(const qint64& now);

signals:
    void damageDataChanged();
    void healingDataChanged();
    void allTimeMaxChanged();
    void sessionLengthChanged();
    void graphValuesChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    struct TSecond {
        quint32 sum = 0;
        TSumsByType sumsByType{};
    };
    struct TFigures {
        quint32 sum = 0;
        TSumsByType sumsByType{};
        double perSecond = 0;
        double maximumPerSecond = 0;
    };
    struct TKind {
        TSecondsHistory<TSecond> seconds{TGraphRange::HistorySeconds};
        TFigures session;
        TFigures recent;
        TGraphValues graph{};
        quint32 allTimeMaximum = 0;
        /// Since it was last told.
        bool changed = false;
    };

    void add(TKind& kind, quint32 value, int type, qint64 now);
    void noteMaximum(TKind& kind, quint32 value, int screenshotEvent);
    void advanceTo(qint64 now);
    static void sumUpLastHour(TKind& kind);
    void updateRates(TKind& kind);

    TKind damage;
    TKind healing;
    bool active = false;
    qint64 sessionStart = 0;
    qint64 lastUpdate = 0;
    qint64 lastTold = 0;
    qint64 lastGraphUpdate = 0;
    TImpactOptions options;
};

}
