#pragma once

#include "analysers/averages.h"
#include "config/icharacterconfigurationbase.h"
#include "config/jsonfields.h"

#include <deque>
#include <map>

namespace velmo::cyclopedia {

struct TDamageInputOptions {
    bool showSessionValues = false;
    bool showDamageGraph = true;
    bool showDamageTypes = true;
    bool showDamageSources = true;

    static constexpr std::tuple fields{
        config::TJsonField{"showSessionValues", &TDamageInputOptions::showSessionValues},
        config::TJsonField{"showDamageGraph", &TDamageInputOptions::showDamageGraph},
        config::TJsonField{"showDamageTypes", &TDamageInputOptions::showDamageTypes},
        config::TJsonField{"showDamageSources", &TDamageInputOptions::showDamageSources},
    };
};

using TDamageByType = std::map<int, quint32>;

struct TDamageSource {
    /// Empty for damage that nobody has dealt.
    QString name;
    quint32 total = 0;
    TDamageByType byType;

    void add(int type, quint32 amount);
};

/// The damage that the character takes, by type and by who deals it: that of the whole session, until the next reset,
/// and that of the last five minutes. All times are milliseconds of the session's clock.
class TDamageInputStorage : public config::ICharacterConfigurationBase {
    Q_OBJECT

public:
    struct TFigures {
        quint32 total = 0;
        TDamageByType byType;
        /// Five at most. When there are more, the strongest, the strongest first.
        std::vector<TDamageSource> topSources;
    };

    QString configurationKey() const override { return "damageinputanalyser"; }
    QJsonObject toJson() const override { return config::writeValue(options).toObject(); }
    void fromJson(const QJsonObject& object) override;

    void onTimeTick(qint64 now);
    void addDamageInput(quint32 amount, int damageType, const QString& source, qint64 now);
    void reset();

    /// Those of the session or the recent ones, as the player has chosen.
    const TFigures& shownFigures() const { return options.showSessionValues ? session : recent; }
    /// The most in one second of the session.
    quint32 highestDamagePerSecond() const { return sessionPeak; }
    const TGraphValues& graphValues() const { return graph; }

    const TDamageInputOptions& getOptions() const { return options; }
    void setOption(bool TDamageInputOptions::*option, bool value);
    /// The graph is empty until the next time tick.
    void setShowSessionValues(bool show);

signals:
    void damageTakenDataChanged();
    void damageTakenGraphChanged();

private:
    struct TEvent {
        quint32 amount;
        int type;
        QString source;
        qint64 time;
    };

    void advanceTo(qint64 now);
    void updateFigures(qint64 now);

    TDamageInputOptions options;
    qint64 lastAdvance = 0;
    qint64 lastUpdate = 0;
    qint64 lastGraphUpdate = 0;
    quint32 sessionPeak = 0;
    TSecondsHistory<quint32> damageBySecond{TGraphRange::HistorySeconds};
    std::deque<TEvent> recentEvents;
    std::map<QString, TDamageSource> sessionSources;
    TFigures session;
    TFigures recent;
    TGraphValues graph{};
};

}
