#include "gamewindow/options/namespreview.h"

namespace velmo::gamewindow {

using namespace creatures;
using namespace worldmap;

namespace {

struct TSample {
    const char* name;
    quint8 healthPercent;
    TCreatureHUDIcons icons;
    bool isOwnCharacter = false;
    bool isNpc = false;
};

}

void TNamesPreview::load(const config::TClientOptions& options)
{
    const TSample samples[CreatureCount] = {
        {QT_TRID_NOOP("options_sample_townsman"), 100, {.speechCategory = 1}, false, true},
        {QT_TRID_NOOP("options_sample_own"), 85, {.partyFlag = EPartyFlag::Leader}, true},
        {QT_TRID_NOOP("options_sample_monster"), 100, {}},
        {QT_TRID_NOOP("options_sample_summon"), 35, {.summonMark = ESummonMark::Foreign}},
    };
    for (int i = 0; i < CreatureCount; ++i) {
        const TSample& sample = samples[i];
        const auto switches = sample.isOwnCharacter ? TCreatureHUDSwitches::ofOwnCharacter(options)
                                                    : TCreatureHUDSwitches::ofOthers(options);
        TCreatureHUDData hud;
        hud.name = qtTrId(sample.name);
        hud.healthPercent = sample.healthPercent;
        hud.manaPercent = 60;
        hud.isOwnCharacter = sample.isOwnCharacter;
        if (switches.enabled) {
            switches.applyTo(hud, sample.isNpc);
            if (switches.showsIcons(sample.isNpc))
                hud.icons = sample.icons;
        }
        creatures[i].setData(hud, 1);
    }
}

QVariantList TNamesPreview::getCreatures()
{
    QVariantList all;
    for (auto& creature : creatures)
        all.append(QVariant::fromValue<QObject*>(&creature));
    return all;
}

}
