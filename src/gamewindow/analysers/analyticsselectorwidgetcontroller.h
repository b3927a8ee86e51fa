#pragma once

#include "gamewindow/analysers/analyserwidgetcontrollerbase.h"

#include <set>

namespace velmo::gamewindow {

/// A button for each hunting analyser, which opens and closes it.
class TAnalyticsSelectorWidgetController : public TAnalyserWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(bool isPremium READ isPremium NOTIFY premiumTimeChanged)
    Q_PROPERTY(bool lootTrackerVisible READ lootTrackerVisible NOTIFY widgetVisibilityChanged)
    Q_PROPERTY(bool lootAnalyserVisible READ lootAnalyserVisible NOTIFY widgetVisibilityChanged)
    Q_PROPERTY(bool wasteAnalyserVisible READ wasteAnalyserVisible NOTIFY widgetVisibilityChanged)
    Q_PROPERTY(bool impactAnalyserVisible READ impactAnalyserVisible NOTIFY widgetVisibilityChanged)
    Q_PROPERTY(bool damageInputAnalyserVisible READ damageInputAnalyserVisible NOTIFY widgetVisibilityChanged)
    Q_PROPERTY(bool progressAnalyserVisible READ progressAnalyserVisible NOTIFY widgetVisibilityChanged)
    Q_PROPERTY(bool huntingSessionAnalyserVisible READ huntingSessionAnalyserVisible NOTIFY widgetVisibilityChanged)
    Q_PROPERTY(bool partyHuntAnalyserVisible READ partyHuntAnalyserVisible NOTIFY widgetVisibilityChanged)

public:
    TAnalyticsSelectorWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TAnalyticsSelectorWidgetController() override { destroyWidgetItem(); }

    bool lootTrackerVisible() const { return openWidgets.contains(EWidgetType::LootTracker); }
    bool lootAnalyserVisible() const { return openWidgets.contains(EWidgetType::LootAnalyser); }
    bool wasteAnalyserVisible() const { return openWidgets.contains(EWidgetType::WasteAnalyser); }
    bool impactAnalyserVisible() const { return openWidgets.contains(EWidgetType::ImpactAnalyser); }
    bool damageInputAnalyserVisible() const { return openWidgets.contains(EWidgetType::DamageInputAnalyser); }
    bool progressAnalyserVisible() const { return openWidgets.contains(EWidgetType::ProgressAnalyser); }
    bool huntingSessionAnalyserVisible() const { return openWidgets.contains(EWidgetType::HuntingSessionAnalyser); }
    bool partyHuntAnalyserVisible() const { return openWidgets.contains(EWidgetType::PartyHuntAnalyser); }

    Q_INVOKABLE void lootTrackerButtonClicked() { toggle(EWidgetType::LootTracker); }
    Q_INVOKABLE void lootAnalyserButtonClicked() { toggle(EWidgetType::LootAnalyser); }
    Q_INVOKABLE void wasteAnalyserButtonClicked() { toggle(EWidgetType::WasteAnalyser); }
    Q_INVOKABLE void impactAnalyserButtonClicked() { toggle(EWidgetType::ImpactAnalyser); }
    Q_INVOKABLE void damageInputAnalyserButtonClicked() { toggle(EWidgetType::DamageInputAnalyser); }
    Q_INVOKABLE void progressAnalyserButtonClicked() { toggle(EWidgetType::ProgressAnalyser); }
    /// Leads to the store without premium.
    Q_INVOKABLE void huntingSessionAnalyserButtonClicked();
    Q_INVOKABLE void partyHuntAnalyserButtonClicked() { toggle(EWidgetType::PartyHuntAnalyser); }

    void onWidgetVisible(EWidgetType type) override;
    void onWidgetHidden(EWidgetType type) override;

signals:
    void widgetVisibilityChanged();

private:
    void toggle(EWidgetType type);

    std::set<EWidgetType> openWidgets;
};

}
