#include "teamfinder/teamactivitynames.h"

#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "cyclopedia/staticdata.h"
#include "shared/text/texts.h"

namespace velmo::teamfinder {

namespace {

/// A member of the entry with this id, or an empty text.
template <typename Entries>
QString textOf(const Entries& entries, quint16 id, QString Entries::mapped_type::*text)
{
    const auto entry = entries.find(id);
    return entry == entries.end() ? QString() : (entry->second.*text).trimmed();
}

}

QString teamFinderActivityTypeText(int type)
{
    switch (type) {
    case Boss:
        return qtTrId("teamfinder_activty_boss");
    case Hunt:
        return qtTrId("teamfinder_activty_hunt");
    case Quest:
        return qtTrId("teamfinder_activty_quest");
    case Other:
        return qtTrId("teamfinder_activty_other");
    default:
        return qtTrId("dummy_unknown");
    }
}

QString TTeamfinderActivityNameResolver::activityName(const TTeamActivity& activity) const
{
    if (const auto* const boss = std::get_if<TBossActivity>(&activity); boss && boss->raceId != 0) {
        const auto* const record = cyclopedia::findStaticRaceRecord(boss->raceId, cyclopedia::staticBosses());
        return record ? shared::capitalizeWords(record->name).trimmed() : QString();
    }
    if (const auto* const quest = std::get_if<TQuestActivity>(&activity); quest && quest->questId != 0)
        return cyclopedia::getStaticQuestName(int(quest->questId)).trimmed();
    if (const auto* const hunt = std::get_if<THuntActivity>(&activity); hunt && hunt->areaId != 0) {
        return hunt->subAreaId != 0
                   ? textOf(staticMapData->getSubAreas(), hunt->subAreaId, &cyclopedia::TMapSubAreaInformation::name)
                   : textOf(staticMapData->getAreas(), hunt->areaId, &cyclopedia::TMapAreaInformation::name);
    }
    return activity.index() == None ? QString() : qtTrId("teamfinder_unspecified_activity");
}

QString TTeamfinderActivityNameResolver::activityAlias(const TTeamActivity& activity) const
{
    const auto* const hunt = std::get_if<THuntActivity>(&activity);
    if (!hunt)
        return {};
    return hunt->subAreaId != 0
               ? textOf(staticMapData->getSubAreas(), hunt->subAreaId, &cyclopedia::TMapSubAreaInformation::alias)
               : textOf(staticMapData->getAreas(), hunt->areaId, &cyclopedia::TMapAreaInformation::alias);
}

}
