#include "gamewindow/options/optionentry.h"

#include "config/renderer.h"
#include "input/mousecontrolschemes.h"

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

struct TScale {
    EClientOption option{};
    double step = 1;
    const char* unit = nullptr;
};

constexpr TScale Scales[] = {
    {KeyboardDelayMs, 10, "%1 ms"},
    {FrameRateLimit, 5, "%1 fps"},
    {LightAmbientLevel, 0.01, "%1%"},
    {LightLevelSeparatorLevel, 0.01, "%1%"},
    {LightAttenuationCloudsIndoor, 0.01, "%1%"},
};

const TScale& scaleOf(EClientOption option)
{
    static constexpr TScale None{};
    const auto scale = std::ranges::find(Scales, option, &TScale::option);
    return scale == std::end(Scales) ? None : *scale;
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

TOptionEntry::TOptionEntry(const TOptionRow& row, std::shared_ptr<TClientOptions> clientOptions, QObject* parent,
                           const char* group)
    : QObject(parent), row(row), group(group), clientOptions(std::move(clientOptions))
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

QString TOptionEntry::getFoundText() const
{
    return group ? qtTrId("options_found_in_group").arg(qtTrId(group), getText()) : getText();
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
    return !row.needs || clientOptions->getOption(row.needs->option).toInt() == row.needs->value;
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

QString TOptionEntry::getImposed() const
{
    if (row.option != LootSchemeIndex || isActive())
        return {};
    const auto lootScheme = input::lootSchemeOf(quint8(clientOptions->getIntOption(ControlSchemeIndex)));
    return lootScheme ? getChoices().at(*lootScheme) : qtTrId("options_loot_menu");
}

double TOptionEntry::getFrom() const
{
    return TClientOptions::limits(row.option).lowest;
}

double TOptionEntry::getTo() const
{
    return TClientOptions::limits(row.option).highest;
}

double TOptionEntry::getStep() const
{
    return scaleOf(row.option).step;
}

QString TOptionEntry::getValueText() const
{
    const TScale& scale = scaleOf(row.option);
    if (!scale.unit)
        return {};
    return QString(scale.unit).arg(qRound(read().toDouble() * (scale.step < 1 ? 100 : 1)));
}

void TOptionEntry::search(const TOptionSearch& search, const QString& captions)
{
    if (searchedText.isEmpty())
        searchedText = (QStringList{getLead(), getText(), getTooltip()} + getChoices()).join(' ');
    const bool matches = search.finds(captions + searchedText);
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
        auto shown = std::ranges::find(values, value.toInt());
        // It may have been chosen on another computer.
        if (shown == values.end() && row.option == RendererIndex)
            shown = std::ranges::find(values, int(automaticRenderer()));
        return shown == values.end() ? -1 : int(shown - values.begin());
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

void TOptionEntry::write(const QVariant& value)
{
    clientOptions->setOption(row.option, value);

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
