#pragma once

#include "analysers/averages.h"
#include "config/icharacterconfigurationbase.h"
#include "config/jsonfields.h"
#include "game/skills/experiencerates.h"

namespace velmo::cyclopedia {

/// The experience that the character has gained since the last reset, and how fast it gains more: the average over the
/// last 15 minutes, without the second that isn't over yet. Losses count as negative gains. All times are milliseconds
/// of the session's clock.
class TProgressStorage : public config::ICharacterConfigurationBase, public IExperiencePerHourProvider {
    Q_OBJECT

public:
    QString configurationKey() const override { return "xpanalyser"; }
    QJsonObject toJson() const override;
    void fromJson(const QJsonObject& object) override;

    void advanceTo(qint64 now);
    void reset();

    qint64 getAccumulatedExperience() const { return accumulatedExperience; }
    double getExperiencePerSecond() const { return experienceBySecond.average(LongWindowWeights, 1); }
    double getExperiencePerMinute() const override { return getExperiencePerSecond() * 60; }
    double getExperiencePerHour() const override { return getExperiencePerSecond() * 3600; }
    /// Experience per hour, by the minute. The maximum is that of the graph's axis, and follows.
    TGraphValues getExperienceGraph(double& maximum) const;

    // What the player has set in the analyser.
    bool desiredExperienceGaugeVisible() const { return options.gaugeVisible; }
    void setDesiredExperienceGaugeVisible(bool visible) { setOption(&TOptions::gaugeVisible, visible); }
    /// By the second.
    double experienceGaugeTargetValue() const { return options.gaugeTarget; }
    void setExperienceGaugeTargetValue(double target) { setOption(&TOptions::gaugeTarget, target); }
    bool desiredXPGraphVisible() const { return options.graphVisible; }
    void setDesiredXPGraphVisible(bool visible) { setOption(&TOptions::graphVisible, visible); }

public slots:
    void onExperienceGained(qint64 points, const qint64& now);

signals:
    /// With each frame, too: the rate changes with time.
    void experienceDataChanged();
    void experienceDataReset();
    void optionsChanged();

private:
    struct TOptions {
        bool gaugeVisible = true;
        double gaugeTarget = 0;
        bool graphVisible = true;

        static constexpr std::tuple fields{
            config::TJsonField{"desiredExperienceGaugeVisible", &TOptions::gaugeVisible},
            config::TJsonField{"experienceGaugeTargetValue", &TOptions::gaugeTarget},
            config::TJsonField{"desiredXPGraphVisible", &TOptions::graphVisible},
        };
    };

    template <typename Value>
    void setOption(Value TOptions::*option, Value value)
    {
        if (std::exchange(options.*option, value) != value) {
            emit optionsChanged();
            emit configurationChangedFromUserInput();
        }
    }

    qint64 accumulatedExperience = 0;
    /// With the current second, which no average counts.
    TSecondsHistory<double> experienceBySecond{TGraphRange::HistorySeconds + 1};
    qint64 lastAdvance = 0;
    TOptions options;
};

}
