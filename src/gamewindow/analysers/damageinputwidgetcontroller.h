#pragma once

#include "analysers/damageinputstorage.h"
#include "gamewindow/analysers/analyserwidgetcontrollerbase.h"
#include "gamewindow/analysers/damagemodels.h"

namespace velmo::gamewindow {

/// The damage that the character takes: how much, of which kinds and from whom. A click on an attacker shows or hides
/// the kinds of its damage.
class TDamageInputWidgetController : public TAnalyserWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(bool showDamageGraph READ showDamageGraph NOTIFY widgetConfigurationChanged)
    Q_PROPERTY(bool showDamageTypeList READ showDamageTypeList NOTIFY widgetConfigurationChanged)
    Q_PROPERTY(bool showDamageSourceList READ showDamageSourceList NOTIFY widgetConfigurationChanged)
    Q_PROPERTY(QString totalDamageString READ totalDamageString NOTIFY damageTakenValuesChanged)
    Q_PROPERTY(QString maxDpsTakenString READ maxDpsTakenString NOTIFY damageTakenValuesChanged)
    Q_PROPERTY(QObject* damageSourcesModel READ damageSourcesModel CONSTANT)
    Q_PROPERTY(QObject* damageTypesModel READ damageTypesModel CONSTANT)
    Q_PROPERTY(QObject* damageTypesFromSourceModel READ damageTypesFromSourceModel CONSTANT)
    Q_PROPERTY(QVariantList damageGraphModel MEMBER graph NOTIFY damageTakenGraphChanged)
    Q_PROPERTY(double damageTakenGraphMaxY MEMBER graphMaximum NOTIFY damageTakenGraphChanged)
    Q_PROPERTY(QString detailedDamageSource MEMBER detailedSource NOTIFY detailedDamageSourceChanged)

public:
    TDamageInputWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TDamageInputWidgetController() override { destroyWidgetItem(); }

    bool showDamageGraph() const { return storage && storage->getOptions().showDamageGraph; }
    bool showDamageTypeList() const { return storage && storage->getOptions().showDamageTypes; }
    bool showDamageSourceList() const { return storage && storage->getOptions().showDamageSources; }
    QString totalDamageString() const;
    QString maxDpsTakenString() const;
    QObject* damageSourcesModel() { return &sources; }
    QObject* damageTypesModel() { return &types; }
    QObject* damageTypesFromSourceModel() { return &typesOfSource; }

    Q_INVOKABLE void onShowContextMenu();
    /// The same source again hides its damage.
    Q_INVOKABLE void onDamageSourceDetailsRequested(const QString& DamageSourceName);

signals:
    void widgetConfigurationChanged();
    void damageTakenValuesChanged();
    void damageTakenGraphChanged();
    void detailedDamageSourceChanged();

private:
    void onGameSessionChanged() override;
    bool showSessionValues() const { return storage && storage->getOptions().showSessionValues; }
    void onDamageTakenDataChanged();
    void onDamageTakenGraphChanged();
    void refreshDetailedDamageSource();
    QStringList clipboardLines() const;

    std::shared_ptr<cyclopedia::TDamageInputStorage> storage;
    TSortedDamageTypedModel types;
    TSortedDamageSourceModel sources;
    TSortedDamageTypedModel typesOfSource;
    QVariantList graph;
    double graphMaximum = 1;
    /// Empty while none is chosen.
    QString detailedSource;
};

}
