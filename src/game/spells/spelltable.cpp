#include "game/spells/spelltable.h"

namespace velmo::game {

namespace {

using enum ESpellGroup;
using namespace ProfessionMask;

enum EAccount { Free, Premium };

constexpr char CreatureName[] = "\"Creature Name\"";
constexpr char PlayerName[] = "\"Player Name\"";
constexpr char UpOrDown[] = "up|down";
constexpr ESpellType Instant = InstantSpell, Rune = RuneSpell;

struct TRow {
    quint8 id;
    const char* words;
    ESpellType type;
    ESpellGroup group;
    /// Waits as long as the spell itself.
    ESpellGroup secondGroup;
    quint8 professions;
    EAccount account;
    quint16 level;
    quint16 mana;
    quint8 soulPoints;
    quint32 price;
    quint8 icon;
    int seconds;
    int groupSeconds;
    const char* parameterHints = "";
};

constexpr TRow Rows[] = {
    {1, "exura", Instant, Healing, None, Paladin | Mages, Free, 8, 20, 0, 0, 5, 1, 1},
    {2, "exura gran", Instant, Healing, None, Paladin | Mages, Free, 17, 35, 0, 520, 0, 1, 1},
    {3, "exura vita", Instant, Healing, None, Mages, Free, 34, 70, 0, 2000, 1, 1, 1},
    {4, "adura gran", Rune, Support, None, Druid, Free, 15, 120, 2, 600, 73, 2, 2},
    {5, "adura vita", Rune, Support, None, Druid, Free, 29, 205, 2, 1460, 2, 2, 2},
    {6, "utani hur", Instant, Support, None, Everybody, Premium, 11, 20, 0, 240, 6, 2, 2},
    {7, "adori min vis", Rune, Support, None, Mages, Free, 12, 85, 1, 270, 7, 2, 2},
    {8, "adori vis", Rune, Support, None, Mages, Free, 21, 145, 2, 780, 8, 2, 2},
    {9, "utevo res", Instant, Support, None, Mages, Free, 25, 0, 0, 2000, 117, 2, 2, CreatureName},
    {10, "utevo lux", Instant, Support, None, Everybody, Free, 3, 5, 0, 0, 9, 2, 2},
    {11, "utevo gran lux", Instant, Support, None, Everybody, Free, 16, 30, 0, 470, 10, 2, 2},
    {12, "adeta sio", Rune, Support, None, Druid, Free, 22, 155, 2, 850, 11, 2, 2},
    {13, "exevo vis hur", Instant, Attack, None, Sorcerer, Free, 38, 170, 0, 2500, 42, 8, 2},
    {14, "adevo ina", Rune, Support, None, Druid, Free, 31, 215, 3, 1660, 12, 2, 2},
    {15, "adori flam", Rune, Support, None, Sorcerer, Premium, 23, 160, 2, 930, 13, 2, 2},
    {16, "adori mas flam", Rune, Support, None, Sorcerer, Free, 36, 250, 3, 2230, 14, 2, 2},
    {17, "adevo mas flam", Rune, Support, None, Mages, Free, 32, 225, 3, 1770, 15, 2, 2},
    {18, "adevo mas hur", Rune, Support, None, Mages, Free, 38, 265, 3, 2480, 16, 2, 2},
    {19, "exevo flam hur", Instant, Attack, None, Sorcerer, Free, 15, 45, 0, 410, 17, 4, 2},
    {20, "exiva", Instant, Support, None, Everybody, Free, 8, 20, 0, 80, 113, 2, 2, PlayerName},
    {21, "adori gran mort", Rune, Support, None, Sorcerer, Free, 52, 365, 4, 4630, 18, 2, 2},
    {22, "exevo vis lux", Instant, Attack, None, Sorcerer, Free, 19, 55, 0, 640, 19, 4, 2},
    {23, "exevo gran vis lux", Instant, Attack, None, Sorcerer, Free, 33, 100, 0, 1880, 20, 6, 2},
    {24, "exevo gran mas flam", Instant, Attack, Focus, Sorcerer, Premium, 60, 1100, 0, 8000, 48, 40, 4},
    {25, "adevo grav flam", Rune, Support, None, Mages, Free, 13, 90, 1, 320, 21, 2, 2},
    {26, "adevo grav pox", Rune, Support, None, Mages, Free, 10, 70, 1, 200, 22, 2, 2},
    {27, "adevo grav vis", Rune, Support, None, Mages, Free, 20, 140, 2, 710, 24, 2, 2},
    {28, "adevo mas grav flam", Rune, Support, None, Mages, Free, 39, 275, 3, 2620, 25, 2, 2},
    {29, "exana pox", Instant, Healing, None, Everybody, Free, 6, 20, 0, 90, 26, 4, 1},
    {30, "adito grav", Rune, Support, None, Paladin | Mages, Free, 14, 100, 1, 360, 28, 2, 2},
    {31, "adana pox", Rune, Support, None, Druid, Free, 11, 75, 1, 240, 29, 2, 2},
    {32, "adevo mas grav pox", Rune, Support, None, Mages, Free, 34, 240, 3, 2000, 30, 2, 2},
    {33, "adevo mas grav vis", Rune, Support, None, Mages, Free, 46, 320, 4, 3630, 31, 2, 2},
    {36, "exura gran san", Instant, Healing, None, Paladin, Premium, 60, 210, 0, 8000, 59, 1, 1},
    {38, "utevo res ina", Instant, Support, None, Mages, Free, 28, 55, 0, 1360, 32, 2, 2, CreatureName},
    {39, "utani gran hur", Instant, Support, None, Mages, Premium, 26, 50, 0, 1180, 33, 2, 2},
    {42, "exevo pan", Instant, Support, None, Druid, Free, 9, 20, 1, 170, 34, 2, 2},
    {43, "exevo gran frigo hur", Instant, Attack, None, Druid, Premium, 47, 140, 0, 3790, 35, 10, 2},
    {44, "utamo vita", Instant, Support, None, Mages, Free, 14, 50, 0, 450, 123, 14, 2},
    {45, "utana vid", Instant, Support, None, Mages, Free, 42, 125, 0, 3030, 36, 4, 2},
    {49, "exevo con flam", Instant, Support, None, Paladin, Free, 31, 60, 3, 1660, 37, 2, 2},
    {50, "adevo res flam", Rune, Support, None, Mages, Premium, 35, 245, 3, 2110, 38, 2, 2},
    {51, "exevo con", Instant, Support, None, Paladin, Free, 9, 20, 1, 170, 39, 2, 2},
    {54, "adana ani", Rune, Support, None, Druid, Premium, 62, 435, 5, 6560, 40, 2, 2},
    {55, "adevo mas vis", Rune, Support, None, Sorcerer, Premium, 43, 300, 3, 3170, 41, 2, 2},
    {56, "exevo gran mas tera", Instant, Attack, Focus, Druid, Premium, 64, 575, 0, 6990, 43, 40, 4},
    {57, "exori gran con", Instant, Attack, None, Paladin, Premium, 75, 225, 0, 9590, 44, 10, 2},
    {59, "exori min", Instant, Attack, None, Knight, Premium, 58, 60, 0, 5750, 45, 8, 2},
    {61, "exori ico", Instant, Attack, None, Knight, Premium, 12, 10, 0, 270, 46, 4, 2},
    {62, "exori gran ico", Instant, Attack, None, Knight, Premium, 110, 300, 0, 20000, 23, 30, 4},
    {75, "utevo vis lux", Instant, Support, None, Mages, Premium, 37, 75, 0, 2360, 47, 2, 2},
    {76, "exani tera", Instant, Support, None, Everybody, Premium, 5, 10, 0, 70, 49, 2, 2},
    {77, "adori tera", Rune, Support, None, Mages, Free, 19, 135, 2, 640, 51, 2, 2},
    {78, "adito tera", Rune, Support, None, Paladin | Mages, Premium, 25, 175, 2, 1090, 52, 2, 2},
    {80, "exori", Instant, Attack, None, Knight, Premium, 30, 30, 0, 1560, 53, 6, 2},
    {81, "exani hur", Instant, Support, None, Everybody, Premium, 12, 50, 0, 500, 124, 2, 2, UpOrDown},
    {82, "exura gran mas res", Instant, Healing, None, Druid, Premium, 48, 145, 0, 3950, 54, 4, 1},
    {83, "adana mort", Rune, Support, None, Mages, Premium, 33, 230, 3, 1880, 55, 2, 2},
    {84, "exura sio", Instant, Healing, None, Druid, Premium, 22, 45, 0, 850, 56, 1, 1, PlayerName},
    {86, "adevo grav tera", Rune, Support, None, Sorcerer, Premium, 40, 280, 3, 2750, 57, 2, 2},
    {87, "exori mort", Instant, Attack, None, Sorcerer, Premium, 21, 40, 0, 780, 58, 2, 2},
    {88, "exori vis", Instant, Attack, None, Mages, Premium, 9, 20, 0, 170, 60, 2, 2},
    {89, "exori flam", Instant, Attack, None, Mages, Premium, 10, 20, 0, 200, 61, 2, 2},
    {90, "exana ina", Instant, Support, None, Paladin, Premium, 32, 65, 0, 1770, 62, 2, 2},
    {91, "adevo mas pox", Rune, Support, None, Druid, Premium, 30, 210, 3, 1560, 63, 2, 2},
    {92, "exevo gran mort", Instant, Support, None, Sorcerer, Premium, 41, 250, 0, 5000, 141, 1800, 2},
    {93, "exeta res", Instant, Support, None, Knight, Premium, 24, 25, 0, 1010, 64, 4, 2},
    {94, "adevo grav vita", Rune, Support, None, Druid, Premium, 35, 245, 3, 2110, 65, 2, 2},
    {105, "exori gran", Instant, Attack, None, Knight, Premium, 82, 80, 0, 11460, 66, 8, 2},
    {106, "exori mas", Instant, Attack, None, Knight, Premium, 41, 40, 0, 2890, 67, 10, 2},
    {107, "exori hur", Instant, Attack, None, Knight, Premium, 23, 25, 0, 930, 68, 8, 2},
    {110, "exeta con", Instant, Support, None, Paladin, Premium, 38, 75, 3, 2480, 69, 2, 2},
    {111, "exori con", Instant, Attack, None, Paladin, Premium, 18, 35, 0, 580, 70, 2, 2},
    {112, "exori frigo", Instant, Attack, None, Mages, Premium, 11, 20, 0, 240, 71, 2, 2},
    {113, "exori tera", Instant, Attack, None, Mages, Premium, 10, 20, 0, 200, 72, 2, 2},
    {114, "adori frigo", Rune, Support, None, Druid, Premium, 24, 170, 2, 1010, 74, 2, 2},
    {115, "adori mas frigo", Rune, Support, None, Druid, Free, 37, 260, 3, 2360, 75, 2, 2},
    {116, "adori mas tera", Rune, Support, None, Druid, Premium, 33, 230, 3, 1880, 76, 2, 2},
    {117, "adori mas vis", Rune, Support, None, Sorcerer, Premium, 34, 240, 3, 2000, 77, 2, 2},
    {118, "exevo gran mas frigo", Instant, Attack, Focus, Druid, Premium, 68, 610, 0, 7890, 78, 40, 4},
    {119, "exevo gran mas vis", Instant, Attack, Focus, Sorcerer, Premium, 66, 595, 0, 7440, 79, 40, 4},
    {120, "exevo tera hur", Instant, Attack, None, Druid, Free, 44, 130, 0, 3320, 80, 6, 2},
    {121, "exevo frigo hur", Instant, Attack, None, Druid, Free, 16, 50, 0, 470, 81, 4, 2},
    {122, "exori san", Instant, Attack, None, Paladin, Premium, 34, 70, 0, 2000, 82, 2, 2},
    {123, "exura ico", Instant, Healing, None, Knight, Free, 7, 5, 0, 110, 83, 1, 1},
    {124, "exevo mas san", Instant, Attack, None, Paladin, Premium, 57, 170, 0, 5550, 84, 6, 2},
    {125, "exura san", Instant, Healing, None, Paladin, Free, 28, 55, 0, 1360, 85, 1, 1},
    {126, "utito mas sio", Instant, Support, None, Knight, Premium, 40, 40, 0, 2750, 86, 4, 2},
    {127, "utamo mas sio", Instant, Support, None, Paladin, Premium, 41, 125, 0, 2890, 87, 4, 2},
    {128, "utura mas sio", Instant, Support, None, Druid, Premium, 42, 125, 0, 3030, 88, 4, 2},
    {129, "utori mas sio", Instant, Support, None, Sorcerer, Premium, 43, 130, 0, 3170, 89, 4, 2},
    {130, "adori san", Rune, Support, None, Paladin, Premium, 32, 225, 3, 1770, 90, 2, 2},
    {131, "utani tempo hur", Instant, Support, None, Knight, Premium, 30, 30, 0, 1560, 91, 6, 2},
    {132, "utamo tempo", Instant, Support, Focus, Knight, Premium, 55, 200, 0, 6000, 121, 2, 2},
    {133, "utito tempo", Instant, Support, Focus, Knight, Premium, 67, 65, 0, 7660, 92, 4, 2},
    {134, "utamo tempo san", Instant, Support, Focus, Paladin, Premium, 49, 145, 0, 4110, 93, 8, 2},
    {135, "utito tempo san", Instant, Support, Focus, Paladin, Premium, 70, 210, 0, 8360, 94, 8, 2},
    {138, "utori flam", Instant, Attack, None, Sorcerer, Premium, 31, 95, 0, 1660, 95, 16, 2},
    {139, "utori mort", Instant, Attack, None, Sorcerer, Premium, 65, 195, 0, 7210, 96, 16, 2},
    {140, "utori vis", Instant, Attack, None, Sorcerer, Premium, 39, 115, 0, 2620, 97, 16, 2},
    {141, "utori kor", Instant, Attack, None, Knight, Premium, 46, 45, 0, 3630, 98, 16, 2},
    {142, "utori pox", Instant, Attack, None, Druid, Premium, 44, 130, 0, 3320, 99, 16, 2},
    {143, "utori san", Instant, Attack, None, Paladin, Premium, 62, 185, 0, 6560, 100, 16, 2},
    {144, "exana kor", Instant, Healing, None, Knight | Druid, Premium, 36, 110, 0, 2230, 101, 4, 1},
    {145, "exana flam", Instant, Healing, None, Druid, Premium, 24, 70, 0, 1010, 102, 4, 1},
    {146, "exana vis", Instant, Healing, None, Druid, Premium, 27, 80, 0, 1270, 103, 4, 1},
    {147, "exana mort", Instant, Healing, None, Paladin, Premium, 68, 205, 0, 7890, 104, 4, 1},
    {148, "exori moe ico", Instant, Attack, None, Druid, Premium, 20, 40, 0, 710, 105, 2, 2},
    {149, "exori amp vis", Instant, Attack, Special, Sorcerer, Premium, 55, 60, 0, 5000, 50, 8, 2},
    {150, "exori gran flam", Instant, Attack, Special, Sorcerer, Premium, 63, 190, 0, 6780, 106, 10, 2},
    {151, "exori gran vis", Instant, Attack, Special, Sorcerer, Premium, 71, 215, 0, 8600, 107, 10, 2},
    {152, "exori gran frigo", Instant, Attack, Special, Druid, Premium, 72, 215, 0, 8840, 108, 10, 2},
    {153, "exori gran tera", Instant, Attack, Special, Druid, Premium, 64, 190, 0, 6990, 110, 10, 2},
    {154, "exori max flam", Instant, Attack, UltimateStrikes, Sorcerer, Premium, 90, 100, 0, 15000, 27, 30, 4},
    {155, "exori max vis", Instant, Attack, UltimateStrikes, Sorcerer, Premium, 112, 1010, 0, 21350, 111, 30, 4},
    {156, "exori max frigo", Instant, Attack, UltimateStrikes, Druid, Premium, 114, 1025, 0, 22120, 112, 30, 4},
    {157, "exori max tera", Instant, Attack, UltimateStrikes, Druid, Premium, 104, 935, 0, 18420, 114, 30, 4},
    {158, "exura gran ico", Instant, Healing, None, Knight, Premium, 80, 200, 0, 6000, 3, 600, 1},
    {159, "utura", Instant, Healing, None, Fighters, Premium, 43, 45, 0, 3170, 115, 30, 1},
    {160, "utura gran", Instant, Healing, None, Fighters, Premium, 85, 85, 0, 12310, 116, 30, 1},
    {166, "exura dis", Instant, Healing, None, Nobody, Free, 1, 5, 0, 0, 127, 1, 1},
    {167, "exevo dis flam hur", Instant, Attack, None, Nobody, Free, 2, 5, 0, 0, 118, 4, 2},
    {168, "adori dis min vis", Rune, Support, None, Nobody, Free, 1, 5, 0, 0, 129, 2, 2},
    {169, "exori min flam", Instant, Attack, None, Mages, Free, 4, 10, 0, 0, 119, 2, 2},
    {172, "exori infir tera", Instant, Attack, None, Druid, Free, 2, 5, 0, 0, 120, 2, 2},
    {173, "exevo infir frigo hur", Instant, Attack, None, Druid, Free, 3, 10, 0, 0, 122, 4, 2},
    {174, "exura infir", Instant, Healing, None, Paladin | Mages, Free, 2, 5, 0, 0, 125, 1, 1},
    {175, "exura infir ico", Instant, Healing, None, Knight, Free, 2, 5, 0, 0, 126, 1, 1},
    {176, "exevo infir con", Instant, Support, None, Paladin, Free, 2, 5, 1, 0, 128, 2, 2},
    {177, "exori infir vis", Instant, Attack, None, Sorcerer, Free, 2, 5, 0, 0, 130, 2, 2},
    {178, "exevo infir flam hur", Instant, Attack, None, Sorcerer, Free, 3, 10, 0, 0, 131, 4, 2},
    {194, "utevo gran res eq", Instant, Support, None, Knight, Premium, 160, 160, 0, 43550, 132, 600, 2},
    {195, "utevo gran res sac", Instant, Support, None, Paladin, Premium, 160, 480, 0, 43550, 133, 600, 2},
    {196, "utevo gran res ven", Instant, Support, None, Sorcerer, Premium, 160, 480, 0, 43550, 134, 600, 2},
    {197, "utevo gran res dru", Instant, Support, None, Druid, Premium, 160, 480, 0, 43550, 135, 600, 2},
    {237, "exeta amp res", Instant, Support, None, Knight, Premium, 130, 130, 0, 28760, 136, 4, 2},
    {238, "exana amp res", Instant, Support, None, Paladin, Premium, 190, 570, 0, 61400, 137, 12, 2},
    {239, "exura med ico", Instant, Healing, None, Knight, Premium, 300, 90, 0, 500000, 4, 1, 1},
    {240, "exevo gran flam hur", Instant, Attack, None, Sorcerer, Premium, 51, 155, 0, 4450, 138, 6, 2},
    {241, "exura max vita", Instant, Healing, None, Mages, Premium, 240, 720, 0, 97950, 139, 4, 1},
    {242, "exura gran sio", Instant, Healing, None, Druid, Premium, 210, 630, 0, 75000, 140, 30, 1, PlayerName},
    {243, "exori moe", Instant, Support, Crippling, Sorcerer, Premium, 275, 400, 0, 400000, 109, 12, 2},
    {244, "exori kor", Instant, Support, Crippling, Sorcerer, Premium, 220, 660, 0, 82310, 142, 14, 2},
    {245, "exana vita", Instant, Support, None, Mages, Premium, 18, 35, 0, 580, 143, 2, 2},
};

TSpellInfo spellOf(const TRow& row)
{
    const QByteArray nameKey = "spell_name_" + QByteArray(row.words).replace(' ', '_');
    const qint64 cooldown = row.seconds * 1000;
    return {{row.group, row.secondGroup, row.level, row.professions, row.mana, cooldown, row.groupSeconds * 1000,
             row.secondGroup == None ? 0 : cooldown},
            ESpell(row.id),
            qtTrId(nameKey),
            row.words,
            row.parameterHints,
            row.icon,
            row.price,
            row.type,
            row.account == Premium,
            row.soulPoints};
}

}

const std::map<ESpell, TSpellInfo>& getSpellTable()
{
    static const auto table = [] {
        std::map<ESpell, TSpellInfo> spells;
        for (const TRow& row : Rows)
            spells.emplace(ESpell(row.id), spellOf(row));
        return spells;
    }();
    return table;
}

const TSpellInfo* findSpell(ESpell spell)
{
    const auto found = getSpellTable().find(spell);
    return found == getSpellTable().end() ? nullptr : &found->second;
}

QString getSpellWords(ESpell spell, const QString& parameters)
{
    const TSpellInfo* info = findSpell(spell);
    if (!info)
        return {};
    return info->takesParameter() ? info->formulaRaw + ' ' + parameters.trimmed() : info->formulaRaw;
}

TSpellWordsMatch findSpellByWords(const QString& text)
{
    const QString trimmed = text.trimmed();
    TSpellWordsMatch best{trimmed};
    int bestLength = 0;
    for (const auto& [spell, info] : getSpellTable()) {
        const int length = info.formulaRaw.size();
        if (length <= bestLength || !trimmed.startsWith(info.formulaRaw, Qt::CaseInsensitive))
            continue;
        const QString rest = trimmed.mid(length).trimmed();
        if (info.takesParameter() || rest.isEmpty()) {
            best = {rest, spell};
            bestLength = length;
        }
    }
    return best;
}

std::set<creatures::EVocation> professionsFromMask(quint8 mask)
{
    using creatures::EVocation;
    std::set<EVocation> professions;
    for (const EVocation vocation : {EVocation::Knight, EVocation::Paladin, EVocation::Sorcerer, EVocation::Druid})
        if (mask & ProfessionMask::of(vocation))
            professions.insert(vocation);
    return professions;
}

}
