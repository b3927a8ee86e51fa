#include "gamewindow/analysers/impactwidgetcontroller.h"

#include "config/characterconfigurationmanager.h"
#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "shared/numbers.h"

namespace velmo::gamewindow {

using namespace cyclopedia;
using shared::formatAbbreviatedNumberAlternatives;
using T = TImpactWidgetController;

namespace {

constexpr TWidgetSizeRecord SizeRecord{&config::TSidebarOptions::getImpactAnalyserWidgetOptions,
                                       &config::TSidebarOptions::setImpactAnalyserWidgetOptions,
                                       &config::TSidebarOptions::impactAnalyserWidgetOptionsChanged};

}

const T::TMenuPart T::DamageMenu{
    QT_TRID_NOOP("impact_dps_target_input_caption"), QT_TRID_NOOP("impact_dps_target_input_description"),
    QT_TRID_NOOP("impact_set_dps_target"),           QT_TRID_NOOP("impact_show_dps_gauge"),
    QT_TRID_NOOP("impact_show_dps_graph"),           &TImpactOptions::dpsGaugeTargetValue,
    &TImpactOptions::desiredDpsGaugeVisible,         &TImpactOptions::desiredDpsGraphVisible};
const T::TMenuPart T::HealingMenu{
    QT_TRID_NOOP("impact_hps_target_input_caption"), QT_TRID_NOOP("impact_hps_target_input_description"),
    QT_TRID_NOOP("impact_set_hps_target"),           QT_TRID_NOOP("impact_show_hps_gauge"),
    QT_TRID_NOOP("impact_show_hps_graph"),           &TImpactOptions::hpsGaugeTargetValue,
    &TImpactOptions::desiredHpsGaugeVisible,         &TImpactOptions::desiredHpsGraphVisible};

TImpactWidgetController::TImpactWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TAnalyserWidgetControllerBase(gameWindowItem, engine, SizeRecord)
{
    connect(this, &TAnalyserWidgetControllerBase::premiumTimeChanged, this, &T::optionsChanged);
    createWidgetItem("qrc:/qml/ImpactWidget.qml");
}

void TImpactWidgetController::onGameSessionChanged()
{
    TAnalyserWidgetControllerBase::onGameSessionChanged();
    storage = gameSession ? gameSession->getImpactStorage() : nullptr;
    if (storage) {
        follow(storage, &TImpactStorage::damageDataChanged, this, &T::onDamageValuesChanged);
        follow(storage, &TImpactStorage::healingDataChanged, this, &T::healingValuesChanged);
        follow(storage, &TImpactStorage::sessionLengthChanged, this, &T::sessionLengthChanged);
        follow(storage, &TImpactStorage::graphValuesChanged, this, &T::onGraphValuesChanged);
        follow(storage, &TImpactStorage::allTimeMaxChanged, this, &T::allTimeValuesChanged);
        follow(storage, &TImpactStorage::configurationChangedFromUserInput, this, &T::optionsChanged);
        follow(gameSession->getCharacterConfigurationManager(),
               &config::TCharacterConfigurationManager::configurationLoadedForCharacter, this, [this] {
                   emit optionsChanged();
                   emit allTimeValuesChanged();
               });
    }
    onDamageValuesChanged();
    emit healingValuesChanged();
    emit sessionLengthChanged();
    emit optionsChanged();
    emit allTimeValuesChanged();
    onGraphValuesChanged();
}

const TImpactOptions& TImpactWidgetController::options() const
{
    static const TImpactOptions none{.desiredDamageTypesVisible = false};
    return storage ? storage->getOptions() : none;
}

QString TImpactWidgetController::damageSumString() const
{
    return formatAbbreviatedNumberAlternatives(storage ? storage->sessionDamageSum() : 0);
}

QString TImpactWidgetController::maxDpsString() const
{
    if (!storage)
        return rateText(0);
    return rateText(showSessionValues() ? storage->sessionMaxDamagePerSecond() : storage->recentMaxDamagePerSecond());
}

double TImpactWidgetController::damagePerSecond() const
{
    if (!storage)
        return 0;
    return showSessionValues() ? storage->sessionDamagePerSecond() : storage->recentDamagePerSecond();
}

QString TImpactWidgetController::damageAllTimeMaxString() const
{
    return formatAbbreviatedNumberAlternatives(storage ? storage->damageAllTimeMax() : 0);
}

QString TImpactWidgetController::healingSumString() const
{
    return formatAbbreviatedNumberAlternatives(storage ? storage->sessionHealingSum() : 0);
}

QString TImpactWidgetController::maxHpsString() const
{
    if (!storage)
        return rateText(0);
    return rateText(showSessionValues() ? storage->sessionMaxHealingPerSecond() : storage->recentMaxHealingPerSecond());
}

double TImpactWidgetController::healingPerSecond() const
{
    if (!storage)
        return 0;
    return showSessionValues() ? storage->sessionHealingPerSecond() : storage->recentHealingPerSecond();
}

QString TImpactWidgetController::healingAllTimeMaxString() const
{
    return formatAbbreviatedNumberAlternatives(storage ? storage->healingAllTimeMax() : 0);
}

void TImpactWidgetController::onDamageValuesChanged()
{
    std::vector<TDamageWithType> entries;
    if (storage) {
        const bool session = showSessionValues();
        const auto& sums = session ? storage->sessionDamageByType() : storage->recentDamageByType();
        const double total = session ? storage->sessionDamageSum() : storage->recentDamageSum();
        for (int type = 0; type < TImpactStorage::DamageTypes; ++type) {
            if (sums[type] != 0)
                entries.push_back({type, sums[type], sums[type] / total});
        }
    }
    damageTypes.setEntries(std::move(entries));
    emit damageValuesChanged();
}

void TImpactWidgetController::onGraphValuesChanged()
{
    const int minutes = showSessionValues() ? 60 : 4;
    const auto show = [&](const TGraphValues& values, QVariantList& graph, double& maximum) {
        graph = graphPoints(values, minutes);
        maximum = shared::adjustChartMaximum(maximum, *std::ranges::max_element(values));
    };
    show(storage ? storage->damageGraphValues() : TGraphValues(), dpsGraph, dpsGraphMaximum);
    show(storage ? storage->healingGraphValues() : TGraphValues(), hpsGraph, hpsGraphMaximum);
    emit graphValuesChanged();
}

void TImpactWidgetController::addGaugeEntries(const TMenuPart& part)
{
    if (isPremium()) {
        addMenuAction(qtTrId(part.setTarget), [this, &part] {
            askForNumber(qtTrId(part.targetCaption), qtTrId(part.targetDescription), options().*part.target,
                         [this, &part](int target) { storage->setOption(part.target, double(target)); });
        });
    }
    addPremiumMenuSwitch(qtTrId(part.showGauge), options().*part.gaugeVisible,
                         [this, &part](bool shown) { storage->setOption(part.gaugeVisible, shown); });
}

void TImpactWidgetController::addGraphEntry(const TMenuPart& part)
{
    addPremiumMenuSwitch(qtTrId(part.showGraph), options().*part.graphVisible,
                         [this, &part](bool shown) { storage->setOption(part.graphVisible, shown); });
}

void TImpactWidgetController::onShowContextMenu()
{
    if (!storage)
        return;
    beginMenu();
    addMenuAction(qtTrId("impact_reset"), [this] {
        dpsGraphMaximum = hpsGraphMaximum = 1;
        storage->reset();
    });
    addMenuAction(qtTrId("impact_reset_all_time"), [this] { storage->resetAllTimeMaxima(); });
    const bool session = showSessionValues();
    addMenuAction(session ? qtTrId("impact_show_recent_values") : qtTrId("impact_show_session_values"),
                  [this, session] { storage->setShowSessionValues(!session); });
    addMenuSeparator();
    addGaugeEntries(DamageMenu);
    addGraphEntry(DamageMenu);
    addMenuSeparator();
    addMenuSwitch(qtTrId("impact_show_damage_types"), isDamageTypesVisible(),
                  [this](bool shown) { storage->setOption(&TImpactOptions::desiredDamageTypesVisible, shown); });
    addMenuSeparator();
    addGaugeEntries(HealingMenu);
    addGraphEntry(HealingMenu);
    showMenu();
}

void TImpactWidgetController::showGaugeMenu(const TMenuPart& part)
{
    if (!storage)
        return;
    beginMenu();
    addGaugeEntries(part);
    showMenu();
}

void TImpactWidgetController::showGraphMenu(const TMenuPart& part)
{
    if (!storage)
        return;
    beginMenu();
    addGraphEntry(part);
    showMenu();
}

void TImpactWidgetController::onShowDpsGaugeContextMenu()
{
    showGaugeMenu(DamageMenu);
}

void TImpactWidgetController::onShowDpsGraphContextMenu()
{
    showGraphMenu(DamageMenu);
}

void TImpactWidgetController::onShowHpsGaugeContextMenu()
{
    showGaugeMenu(HealingMenu);
}

void TImpactWidgetController::onShowHpsGraphContextMenu()
{
    showGraphMenu(HealingMenu);
}

}
