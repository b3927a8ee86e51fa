#include "gamewindow/inventory/playerstateicons.h"

#include "shared/qmlsupport/imageurls.h"

namespace velmo::gamewindow {

using game::EPlayerState;
using enum game::EPlayerState;

namespace {

struct TStateText {
    EPlayerState state;
    const char* key;
};

/// In the order in which they are shown.
constexpr TStateText States[] = {
    {Poisoned, QT_TRID_NOOP("playerstatus_poisoned")},
    {Burning, QT_TRID_NOOP("playerstatus_burning")},
    {Electrified, QT_TRID_NOOP("playerstatus_electrified")},
    {Rooted, QT_TRID_NOOP("playerstatus_rooted")},
    {Feared, QT_TRID_NOOP("playerstatus_feared")},
    {Drunk, QT_TRID_NOOP("playerstatus_drunk")},
    {ManaShield, QT_TRID_NOOP("playerstatus_manashield")},
    {Paralysed, QT_TRID_NOOP("playerstatus_paralysed")},
    {Hasted, QT_TRID_NOOP("playerstatus_hasted")},
    {Fighting, QT_TRID_NOOP("playerstatus_fighting")},
    {Drowning, QT_TRID_NOOP("playerstatus_drowning")},
    {Freezing, QT_TRID_NOOP("playerstatus_freezing")},
    {Dazzled, QT_TRID_NOOP("playerstatus_dazzled")},
    {Cursed, QT_TRID_NOOP("playerstatus_cursed")},
    {Strengthened, QT_TRID_NOOP("playerstatus_strengthened")},
    {ProtectionZoneBlock, QT_TRID_NOOP("playerstatus_pzblock")},
    {ProtectionZone, QT_TRID_NOOP("playerstatus_pz")},
    {Bleeding, QT_TRID_NOOP("playerstatus_bleeding")},
    {LesserHex, QT_TRID_NOOP("playerstatus_hex_lesser")},
    {IntenseHex, QT_TRID_NOOP("playerstatus_hex_intense")},
    {GreaterHex, QT_TRID_NOOP("playerstatus_hex_greater")},
    {TaintOfTeleports, QT_TRID_NOOP("playerstatus_hrmonsterteleport")},
    {TaintOfSpawns, QT_TRID_NOOP("playerstatus_hrspawnoffurthermonsters")},
    {TaintOfDamage, QT_TRID_NOOP("playerstatus_hrdamageincrease")},
    {TaintOfResurrection, QT_TRID_NOOP("playerstatus_hrmonsterresurrection")},
    {TaintOfDrain, QT_TRID_NOOP("playerstatus_hrhpandmanaloss")},
    {LimitedManaShield, QT_TRID_NOOP("playerstatus_manashield")},
};

enum EDisplayOrder { PlayerKillerOrder = 100, GuildWarOrder, HungerOrder, UnknownStateOrder };

/// From flag 1 on.
constexpr const char* PlayerKillerTexts[] = {
    QT_TRID_NOOP("playerstatus_pkflag_attacker"),
    QT_TRID_NOOP("playerstatus_pkflag_partymode"),
    QT_TRID_NOOP("playerstatus_pkflag_aggressor"),
    QT_TRID_NOOP("playerstatus_pkflag_playerkiller"),
    QT_TRID_NOOP("playerstatus_pkflag_excessive_playerkiller"),
    QT_TRID_NOOP("playerstatus_pkflag_revenge"),
};

int displayOrderOf(EPlayerState state)
{
    const auto* row = std::ranges::find(States, state, &TStateText::state);
    return row == std::end(States) ? UnknownStateOrder : int(row - States);
}

/// Of a stage and the stages before it; none for a state without stages.
QStringList effectsUpTo(EPlayerState state)
{
    if (state >= LesserHex && state <= GreaterHex) {
        const QStringList effects{qtTrId("playerstatus_hex_lesser_effect"), qtTrId("playerstatus_hex_intense_effect"),
                                  qtTrId("playerstatus_hex_greater_effect")};
        return effects.mid(0, int(state) - int(LesserHex) + 1);
    }
    if (state >= TaintOfTeleports && state <= TaintOfDrain) {
        const QStringList effects{qtTrId("playerstatus_hrmonsterteleport_effect").arg(10),
                                  qtTrId("playerstatus_hrspawnoffurthermonsters_effect").arg(0.5),
                                  qtTrId("playerstatus_hrdamageincrease_effect").arg(15),
                                  qtTrId("playerstatus_hrmonsterresurrection_effect").arg(10),
                                  qtTrId("playerstatus_hrhpandmanaloss_effect").arg(10).arg(10)};
        return effects.mid(0, int(state) - int(TaintOfTeleports) + 1);
    }
    return {};
}

TStateQMLInfo signOf(EPlayerState state, const QString& tooltip, int displayOrder)
{
    return {shared::playerStateFlagImageUrl(int(state)), tooltip, displayOrder};
}

}

QString playerStateTooltip(EPlayerState state)
{
    if (state == Hungry)
        return qtTrId("playerstatus_hungry");
    const int order = displayOrderOf(state);
    if (order == UnknownStateOrder)
        return {};

    QString tooltip = qtTrId(States[order].key);
    for (const QString& effect : effectsUpTo(state))
        tooltip = tooltip.arg(effect);
    return tooltip;
}

QVariantList createPlayerStateInfos(const TPlayerCondition& condition)
{
    std::vector<TStateQMLInfo> signs;
    if (condition.inRestingArea) {
        signs.push_back(signOf(condition.restingAreaHasBonus ? RestingWithBonus : Resting, condition.restingAreaText,
                               displayOrderOf(ProtectionZone)));
    }
    // Who is kept out of protection zones has been fighting; one sign tells both.
    const bool isBlocked = std::ranges::count(condition.states, ProtectionZoneBlock) != 0;
    for (const EPlayerState state : condition.states) {
        if (state != Fighting || !isBlocked)
            signs.push_back(signOf(state, playerStateTooltip(state), displayOrderOf(state)));
    }
    if (const quint8 flag = condition.playerKillerFlag) {
        signs.push_back({shared::imageStripIconUrl("playerstate-playerkiller-flags", flag),
                         flag <= std::size(PlayerKillerTexts) ? qtTrId(PlayerKillerTexts[flag - 1]) : QString(),
                         PlayerKillerOrder});
    }
    if (condition.hasGuildWarFlag) {
        signs.push_back(
            {shared::imageStripUrl("playerstate-guildwar-flag", 0), qtTrId("playerstatus_guildwar"), GuildWarOrder});
    }
    if (condition.isHungry)
        signs.push_back(signOf(Hungry, playerStateTooltip(Hungry), HungerOrder));

    std::ranges::stable_sort(signs, {}, &TStateQMLInfo::displayOrder);
    QVariantList infos;
    for (const TStateQMLInfo& sign : signs)
        infos.append(QVariant::fromValue(sign));
    return infos;
}

}
