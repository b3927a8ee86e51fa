#include "gamewindow/teamfinder/activitiesmodel.h"

#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "cyclopedia/staticdata.h"
#include "shared/text/texts.h"
#include "teamfinder/teamactivitynames.h"

namespace velmo::gamewindow {

using namespace teamfinder;

namespace {

enum ERole { Type = Qt::UserRole + 1, TypeName, Name, Alias };

}

TActivity::TActivity(const TTeamActivity& activity, const TTeamfinderActivityNameResolver& names)
    : activity(activity)
    , typeName(teamFinderActivityTypeText(int(activity.index())) + ':')
    , name(names.activityName(activity))
    , alias(names.activityAlias(activity))
    , searchText(typeName + ' ' + name + ' ' + alias)
{
}

std::vector<TActivity>
allActivities(const std::shared_ptr<const cyclopedia::TCyclopediaMapStaticDataStorage>& staticMapData)
{
    std::vector<TActivity> activities;
    if (!staticMapData)
        return activities;
    const TTeamfinderActivityNameResolver names(staticMapData);
    const auto add = [&](const TTeamActivity& activity) { activities.emplace_back(activity, names); };
    add(THuntActivity());
    add(TBossActivity());
    add(TQuestActivity());
    add(TOtherActivity());
    for (const auto& [areaId, area] : staticMapData->getAreas()) {
        if (area.subAreaIds.size() > 1)
            add(THuntActivity{areaId});
        for (const quint16 subAreaId : area.subAreaIds)
            add(THuntActivity{areaId, subAreaId});
    }
    for (const quint16 raceId : cyclopedia::getStaticBossRaceIds())
        add(TBossActivity{raceId});
    for (const int questId : cyclopedia::getStaticQuestIds())
        add(TQuestActivity{quint32(questId)});
    return activities;
}

QHash<int, QByteArray> TActivitiesModel::roleNames() const
{
    return {{Type, "type"}, {TypeName, "typeName"}, {Name, "name"}, {Alias, "alias"}};
}

QVariant TActivitiesModel::dataForEntry(const TActivity& activity, int role) const
{
    switch (role) {
    case Type:
        return int(activity.activity.index());
    case TypeName:
        return activity.typeName;
    case Name:
        return activity.name;
    case Alias:
        return activity.alias;
    default:
        return {};
    }
}

TActivitiesSortProxyModel::TActivitiesSortProxyModel()
{
    setSourceModel(&model);
    sort(0);
}

const TActivity* TActivitiesSortProxyModel::activityAt(int row) const
{
    const QModelIndex source = mapToSource(index(row, 0));
    return source.isValid() ? &model.getActivities()[source.row()] : nullptr;
}

bool TActivitiesSortProxyModel::filterAcceptsRow(int row, const QModelIndex&) const
{
    const TActivity& activity = model.getActivities()[row];
    return shownTypes[activity.activity.index()] && shared::containsAllWords(activity.searchText, nameFilter);
}

bool TActivitiesSortProxyModel::lessThan(const QModelIndex& left, const QModelIndex& right) const
{
    const TActivity& a = model.getActivities()[left.row()];
    const TActivity& b = model.getActivities()[right.row()];
    return std::tie(a.typeName, a.name) < std::tie(b.typeName, b.name);
}

}
