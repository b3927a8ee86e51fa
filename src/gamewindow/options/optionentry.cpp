#include "gamewindow/options/optionentry.h"

#include "config/renderer.h"
#include "shared/text/texts.h"

#include <QCoreApplication>

namespace velmo::gamewindow {

using namespace config;

namespace {

struct TChoice {
    EClientOption option;
    int value;
    const char* text;
    const char* hint = nullptr;
};

constexpr TChoice Choices[] = {
    {ControlSchemeIndex, 1, QT_TRID_NOOP("options_scheme_classic"), QT_TRID_NOOP("options_scheme_classic_hint")},
    {ControlSchemeIndex, 2, QT_TRID_NOOP("options_scheme_legacy"), QT_TRID_NOOP("options_scheme_legacy_hint")},
    {ControlSchemeIndex, 3, QT_TRID_NOOP("options_scheme_smart"), QT_TRID_NOOP("options_scheme_smart_hint")},
    {LootSchemeIndex, 0, QT_TRID_NOOP("options_loot_right")},
    {LootSchemeIndex, 1, QT_TRID_NOOP("options_loot_shift_right")},
    {LootSchemeIndex, 2, QT_TRID_NOOP("options_loot_left")},
    {AntialiasingMode, 0, QT_TRID_NOOP("options_antialiasing_none")},
    {AntialiasingMode, 1, QT_TRID_NOOP("options_antialiasing_smooth")},
    {AntialiasingMode, 2, QT_TRID_NOOP("options_antialiasing_retro")},
    {ColorizeLootStyle, 0, QT_TRID_NOOP("options_loot_value_none")},
    {ColorizeLootStyle, 1, QT_TRID_NOOP("options_loot_value_glow")},
    {ColorizeLootStyle, 2, QT_TRID_NOOP("options_loot_value_corners")},
};

struct TRange {
    EClientOption option;
    double from, to, step;
    const char* unit;
};

constexpr TRange Ranges[] = {
    {KeyboardDelayMs, 50, 1000, 10, "%1 ms"},
    {FrameRateLimit, 10, 250, 5, "%1 fps"},
    {LightAmbientLevel, 0, 1, 0.01, "%1%"},
    {LightLevelSeparatorLevel, 0, 1, 0.01, "%1%"},
    {LightAttenuationCloudsIndoor, 0, 1, 0.01, "%1%"},
};

const TRange& rangeOf(EClientOption option)
{
    static constexpr TRange None{};
    const auto range = std::ranges::find(Ranges, option, &TRange::option);
    return range == std::end(Ranges) ? None : *range;
}

std::vector<EQtRenderer> availableRenderers()
{
    std::vector<EQtRenderer> renderers;
    for (int renderer = 0; renderer <= int(EQtRenderer::AngleCurrent); ++renderer) {
        if (isRendererAvailable(EQtRenderer(renderer)))
            renderers.push_back(EQtRenderer(renderer));
    }
    return renderers;
}

/// The numbers behind the rows of a choice.
std::vector<int> valuesOf(EClientOption option)
{
    std::vector<int> values;
    if (option == RendererIndex) {
        for (const EQtRenderer renderer : availableRenderers())
            values.push_back(int(renderer));
    }
    for (const TChoice& choice : Choices) {
        if (choice.option == option)
            values.push_back(choice.value);
    }
    return values;
}

}

TOptionEntry::TOptionEntry(const TOptionRow& row, std::shared_ptr<TClientOptions> clientOptions, QObject* parent)
    : QObject(parent), row(row), clientOptions(std::move(clientOptions))
{
    keep();
}

// What it looks like

static QString textOf(const char* key)
{
    return key ? qtTrId(key) : QString();
}

QString TOptionEntry::getText() const
{
    return textOf(row.text);
}

QString TOptionEntry::getTooltip() const
{
    return textOf(row.tooltip);
}

QString TOptionEntry::getLead() const
{
    return textOf(row.lead);
}

QString TOptionEntry::getHint() const
{
    for (const TChoice& choice : Choices) {
        if (choice.option == row.option && choice.hint && choice.value == read().toInt())
            return qtTrId(choice.hint);
    }
    return textOf(row.hint);
}

bool TOptionEntry::isIndented() const
{
    return row.control == TOptionRow::CheckBox && row.needs && row.needs->value == int(true);
}

bool TOptionEntry::isActive() const
{
    if (row.needsShaders && isSoftwareRendererChosen())
        return false;
    if (!row.needs)
        return true;
    const int option = row.needs->option;
    const int value =
        option == ControlSchemeIndex ? clientOptions->controlScheme() : clientOptions->getBoolOption(option);
    return value == row.needs->value;
}

QStringList TOptionEntry::getChoices() const
{
    QStringList texts;
    if (row.option == RendererIndex) {
        for (const EQtRenderer renderer : availableRenderers())
            texts += rendererText(renderer);
    }
    for (const TChoice& choice : Choices) {
        if (choice.option == row.option)
            texts += qtTrId(choice.text);
    }
    return texts;
}

double TOptionEntry::getFrom() const
{
    return rangeOf(row.option).from;
}

double TOptionEntry::getTo() const
{
    return rangeOf(row.option).to;
}

double TOptionEntry::getStep() const
{
    return rangeOf(row.option).step;
}

QString TOptionEntry::getValueText() const
{
    const TRange& range = rangeOf(row.option);
    if (!range.unit)
        return {};
    const double value = read().toDouble();
    return QString(range.unit).arg(qRound(range.to == 1 ? 100 * value : value));
}

void TOptionEntry::search(const QString& words)
{
    if (searchedText.isEmpty())
        searchedText = (QStringList{getLead(), getText(), getTooltip()} + getChoices()).join(' ');
    const bool matches = ::shared::containsAllWords(searchedText, words);
    if (std::exchange(isFound, matches) != matches)
        emit foundChanged();
}

// What it is

QVariant TOptionEntry::getValue() const
{
    const QVariant value = read();
    switch (row.control) {
    case TOptionRow::CheckBox:
        return value.toBool() != row.isInverted;
    case TOptionRow::Slider:
        return value.toDouble();
    default:
        const std::vector<int> values = valuesOf(row.option);
        const auto found = std::ranges::find(values, value.toInt());
        return found == values.end() ? -1 : int(found - values.begin());
    }
}

void TOptionEntry::setValue(const QVariant& value)
{
    if (row.control == TOptionRow::CheckBox)
        return write(value.toBool() != row.isInverted);
    if (row.control == TOptionRow::Slider)
        return write(value);

    const std::vector<int> values = valuesOf(row.option);
    if (const int index = value.toInt(); index >= 0 && index < std::ssize(values))
        write(values[index]);
}

QVariant TOptionEntry::read(const TClientOptions& options) const
{
    switch (row.option) {
    case ControlSchemeIndex:
        return options.controlScheme();
    case LootSchemeIndex:
        return options.lootScheme();
    case LightAmbientLevel:
    case LightLevelSeparatorLevel:
    case LightAttenuationCloudsIndoor:
        return options.getFloatOption(row.option);
    default:
        break;
    }
    return row.control == TOptionRow::CheckBox ? QVariant(options.getBoolOption(row.option))
                                               : QVariant(options.getIntOption(row.option));
}

void TOptionEntry::write(const QVariant& value)
{
    if (row.control == TOptionRow::CheckBox)
        clientOptions->setBoolOption(row.option, value.toBool());
    else if (rangeOf(row.option).to == 1)
        clientOptions->setFloatOption(row.option, value.toFloat());
    else
        clientOptions->setIntOption(row.option, qRound(value.toDouble()));

    // The next start asks whether a new renderer shall stay; the automatic one always works.
    if (row.option == RendererIndex)
        clientOptions->setRendererChangeConfirmationRequired(value.toInt() != int(EQtRenderer::Auto) &&
                                                             value.toInt() != chosenRenderer());
}

void TOptionEntry::onOptionChanged(int option)
{
    if (option == row.option || (row.needs && option == row.needs->option))
        emit changed();
}

}
