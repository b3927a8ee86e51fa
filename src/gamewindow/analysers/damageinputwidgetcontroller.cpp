#include "gamewindow/analysers/damageinputwidgetcontroller.h"

#include "config/characterconfigurationmanager.h"
#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "shared/numbers.h"

namespace velmo::gamewindow {

using namespace cyclopedia;
using T = TDamageInputWidgetController;

namespace {

constexpr TWidgetSizeRecord SizeRecord{&config::TSidebarOptions::getDamageInputAnalyserWidgetOptions,
                                       &config::TSidebarOptions::setDamageInputAnalyserWidgetOptions,
                                       &config::TSidebarOptions::damageInputAnalyserWidgetOptionsChanged};

QString shownName(const TDamageSource& source)
{
    return source.name.isEmpty() ? qtTrId("damageinput_other_damage_source") : source.name;
}

/// Blows may do no damage at all.
double fractionOf(quint32 total, quint32 amount)
{
    return total == 0 ? 0 : double(amount) / total;
}

std::vector<TDamageWithType> shares(const TDamageByType& damage, quint32 total)
{
    std::vector<TDamageWithType> entries;
    for (const auto& [type, amount] : damage)
        entries.push_back({type, amount, fractionOf(total, amount)});
    return entries;
}

/// In the order in which the widget shows them.
template <typename Record>
QStringList linesOf(const TSortedDamageModel<Record>& model)
{
    QStringList lines;
    for (int row = 0; row < model.rowCount(); ++row) {
        const Record& damage = model.entryAt(row);
        lines << QStringLiteral("  %1 %2 (%3%)")
                     .arg(damage.name(), shared::formatNumberWithSeparators(damage.damageValue),
                          percentText(damage.fractionOfTotal));
    }
    return lines;
}

}

TDamageInputWidgetController::TDamageInputWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine)
    : TAnalyserWidgetControllerBase(gameWindowItem, engine, SizeRecord)
{
    createWidgetItem("qrc:/qml/DamageInputWidget.qml");
}

void TDamageInputWidgetController::onGameSessionChanged()
{
    TAnalyserWidgetControllerBase::onGameSessionChanged();
    storage = gameSession ? gameSession->getDamageInputStorage() : nullptr;
    if (storage) {
        follow(storage, &TDamageInputStorage::configurationChangedFromUserInput, this, &T::widgetConfigurationChanged);
        follow(gameSession->getCharacterConfigurationManager(),
               &config::TCharacterConfigurationManager::configurationLoadedForCharacter, this,
               &T::widgetConfigurationChanged);
        follow(storage, &TDamageInputStorage::damageTakenDataChanged, this, &T::onDamageTakenDataChanged);
        follow(storage, &TDamageInputStorage::damageTakenGraphChanged, this, &T::onDamageTakenGraphChanged);
        onDamageTakenDataChanged();
        onDamageTakenGraphChanged();
    }
    emit widgetConfigurationChanged();
}

QString TDamageInputWidgetController::totalDamageString() const
{
    return storage ? shared::formatNumberWithSeparators(storage->shownFigures().total) : qtTrId("dummy_unknown");
}

QString TDamageInputWidgetController::maxDpsTakenString() const
{
    return storage ? shared::formatNumberWithSeparators(storage->highestDamagePerSecond()) : qtTrId("dummy_unknown");
}

void TDamageInputWidgetController::onDamageTakenDataChanged()
{
    const auto& figures = storage->shownFigures();
    types.setEntries(shares(figures.byType, figures.total));
    std::vector<TDamageWithSource> attackers;
    for (const TDamageSource& source : figures.topSources)
        attackers.push_back({shownName(source), source.total, fractionOf(figures.total, source.total)});
    sources.setEntries(std::move(attackers));
    refreshDetailedDamageSource();
    emit damageTakenValuesChanged();
}

void TDamageInputWidgetController::refreshDetailedDamageSource()
{
    const auto& topSources = storage->shownFigures().topSources;
    const auto source = std::ranges::find(topSources, detailedSource, shownName);
    if (source != topSources.end())
        return typesOfSource.setEntries(shares(source->byType, source->total));

    typesOfSource.setEntries({});
    if (!std::exchange(detailedSource, QString()).isEmpty())
        emit detailedDamageSourceChanged();
}

void TDamageInputWidgetController::onDamageSourceDetailsRequested(const QString& DamageSourceName)
{
    if (!storage)
        return;
    detailedSource = DamageSourceName == detailedSource ? QString() : DamageSourceName;
    refreshDetailedDamageSource();
    emit detailedDamageSourceChanged();
}

void TDamageInputWidgetController::onDamageTakenGraphChanged()
{
    const TGraphValues& values = storage->graphValues();
    graph = graphPoints(values, showSessionValues() ? 60 : 4);
    graphMaximum = shared::adjustChartMaximum(graphMaximum, *std::ranges::max_element(values));
    emit damageTakenGraphChanged();
}

void TDamageInputWidgetController::onShowContextMenu()
{
    if (!storage)
        return;
    const auto addOption = [this](const QString& text, bool TDamageInputOptions::*option) {
        addMenuSwitch(text, storage->getOptions().*option,
                      [this, option](bool shown) { storage->setOption(option, shown); });
    };

    beginMenu();
    addMenuAction(qtTrId("damageinput_reset"), [this] { storage->reset(); });
    const bool session = showSessionValues();
    addMenuAction(session ? qtTrId("damageinput_show_recent_values") : qtTrId("damageinput_show_session_values"),
                  [this, session] { storage->setShowSessionValues(!session); });
    addMenuSeparator();
    addOption(qtTrId("damageinput_show_graph"), &TDamageInputOptions::showDamageGraph);
    addOption(qtTrId("damageinput_show_types_list"), &TDamageInputOptions::showDamageTypes);
    addOption(qtTrId("damageinput_show_sources_list"), &TDamageInputOptions::showDamageSources);
    addMenuSeparator();
    addMenuAction(qtTrId("damageinput_copy_data"), [this] { copyToClipboard(clipboardLines()); });
    showMenu();
}

QStringList TDamageInputWidgetController::clipboardLines() const
{
    const auto orNoData = [](const QStringList& lines) {
        return lines.isEmpty() ? QStringList(qtTrId("damageinput_nodata")) : lines;
    };
    QStringList lines = {
        qtTrId("damageinput_summary_caption"),
        QStringLiteral("%1 %2").arg(qtTrId("damageinput_total"), totalDamageString()),
        QStringLiteral("%1 %2").arg(qtTrId("damageinput_maximum"), maxDpsTakenString()),
        qtTrId("damageinput_damagetype_caption"),
    };
    lines << orNoData(linesOf(types));
    lines << qtTrId("damageinput_damagesource_caption");
    lines << orNoData(linesOf(sources));
    if (typesOfSource.rowCount() > 0)
        lines << detailedSource << linesOf(typesOfSource);
    return lines;
}

}
