#pragma once

#include "analysers/impactstorage.h"
#include "gamewindow/analysers/analyserwidgetcontrollerbase.h"
#include "gamewindow/analysers/damagemodels.h"

namespace velmo::gamewindow {

/// The damage that the character deals and the healing it does, beside what the player aims at. The two sums are those
/// of the session, the rates and the kinds of damage as the player has chosen. Numbers come in several lengths.
class TImpactWidgetController : public TAnalyserWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString damageSumString READ damageSumString NOTIFY damageValuesChanged)
    Q_PROPERTY(QString maxDpsString READ maxDpsString NOTIFY damageValuesChanged)
    Q_PROPERTY(double damagePerSecond READ damagePerSecond NOTIFY sessionLengthChanged)
    Q_PROPERTY(QString dpsString READ dpsString NOTIFY sessionLengthChanged)
    Q_PROPERTY(bool isDpsGaugeVisible READ isDpsGaugeVisible NOTIFY optionsChanged)
    Q_PROPERTY(double dpsTargetValue READ dpsTargetValue NOTIFY optionsChanged)
    Q_PROPERTY(QString dpsTargetValueString READ dpsTargetValueString NOTIFY optionsChanged)
    Q_PROPERTY(bool isDpsGraphVisible READ isDpsGraphVisible NOTIFY optionsChanged)
    Q_PROPERTY(double dpsGraphMaxY MEMBER dpsGraphMaximum NOTIFY graphValuesChanged)
    Q_PROPERTY(QVariantList dpsGraphData MEMBER dpsGraph NOTIFY graphValuesChanged)
    Q_PROPERTY(QString damageAllTimeMaxString READ damageAllTimeMaxString NOTIFY allTimeValuesChanged)
    Q_PROPERTY(bool isDamageTypesVisible READ isDamageTypesVisible NOTIFY optionsChanged)
    Q_PROPERTY(QString healingSumString READ healingSumString NOTIFY healingValuesChanged)
    Q_PROPERTY(QString maxHpsString READ maxHpsString NOTIFY healingValuesChanged)
    Q_PROPERTY(double healingPerSecond READ healingPerSecond NOTIFY sessionLengthChanged)
    Q_PROPERTY(QString hpsString READ hpsString NOTIFY sessionLengthChanged)
    Q_PROPERTY(bool isHpsGaugeVisible READ isHpsGaugeVisible NOTIFY optionsChanged)
    Q_PROPERTY(double hpsTargetValue READ hpsTargetValue NOTIFY optionsChanged)
    Q_PROPERTY(QString hpsTargetValueString READ hpsTargetValueString NOTIFY optionsChanged)
    Q_PROPERTY(bool isHpsGraphVisible READ isHpsGraphVisible NOTIFY optionsChanged)
    Q_PROPERTY(double hpsGraphMaxY MEMBER hpsGraphMaximum NOTIFY graphValuesChanged)
    Q_PROPERTY(QVariantList hpsGraphData MEMBER hpsGraph NOTIFY graphValuesChanged)
    Q_PROPERTY(QString healingAllTimeMaxString READ healingAllTimeMaxString NOTIFY allTimeValuesChanged)
    Q_PROPERTY(QObject* typedDamageModel READ typedDamageModel CONSTANT)
    Q_PROPERTY(bool showSessionValues READ showSessionValues NOTIFY optionsChanged)

public:
    TImpactWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TImpactWidgetController() override { destroyWidgetItem(); }

    QString damageSumString() const;
    QString maxDpsString() const;
    double damagePerSecond() const;
    QString dpsString() const { return rateText(damagePerSecond()); }
    bool isDpsGaugeVisible() const { return isPremium() && options().desiredDpsGaugeVisible; }
    double dpsTargetValue() const { return options().dpsGaugeTargetValue; }
    QString dpsTargetValueString() const { return rateText(dpsTargetValue()); }
    bool isDpsGraphVisible() const { return isPremium() && options().desiredDpsGraphVisible; }
    QString damageAllTimeMaxString() const;
    bool isDamageTypesVisible() const { return options().desiredDamageTypesVisible; }

    QString healingSumString() const;
    QString maxHpsString() const;
    double healingPerSecond() const;
    QString hpsString() const { return rateText(healingPerSecond()); }
    bool isHpsGaugeVisible() const { return isPremium() && options().desiredHpsGaugeVisible; }
    double hpsTargetValue() const { return options().hpsGaugeTargetValue; }
    QString hpsTargetValueString() const { return rateText(hpsTargetValue()); }
    bool isHpsGraphVisible() const { return isPremium() && options().desiredHpsGraphVisible; }
    QString healingAllTimeMaxString() const;

    QObject* typedDamageModel() { return &damageTypes; }
    bool showSessionValues() const { return options().showSessionValues; }

public slots:
    void onShowContextMenu();
    void onShowDpsGaugeContextMenu();
    void onShowDpsGraphContextMenu();
    void onShowHpsGaugeContextMenu();
    void onShowHpsGraphContextMenu();

signals:
    void damageValuesChanged();
    void healingValuesChanged();
    void allTimeValuesChanged();
    void graphValuesChanged();
    void sessionLengthChanged();
    void optionsChanged();

private:
    void onGameSessionChanged() override;
    void onDamageValuesChanged();
    void onGraphValuesChanged();

    /// Without a session the default ones, but with the kinds of damage hidden.
    const cyclopedia::TImpactOptions& options() const;
    /// Damage or healing, in the menus.
    struct TMenuPart {
        const char* targetCaption;
        const char* targetDescription;
        const char* setTarget;
        const char* showGauge;
        const char* showGraph;
        double cyclopedia::TImpactOptions::*target;
        bool cyclopedia::TImpactOptions::*gaugeVisible;
        bool cyclopedia::TImpactOptions::*graphVisible;
    };
    static const TMenuPart DamageMenu;
    static const TMenuPart HealingMenu;
    void addGaugeEntries(const TMenuPart& part);
    void addGraphEntry(const TMenuPart& part);
    void showGaugeMenu(const TMenuPart& part);
    void showGraphMenu(const TMenuPart& part);

    std::shared_ptr<cyclopedia::TImpactStorage> storage;
    TSortedDamageTypedModel damageTypes;
    double dpsGraphMaximum = 1;
    QVariantList dpsGraph;
    double hpsGraphMaximum = 1;
    QVariantList hpsGraph;
};

}
