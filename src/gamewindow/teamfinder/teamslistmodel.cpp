#include "gamewindow/teamfinder/teamslistmodel.h"

#include "shared/text/gametexts.h"
#include "shared/text/texts.h"
#include "shared/text/timetexts.h"
#include "teamfinder/teamactivitynames.h"

#include <QDateTime>
#include <QLocale>

namespace velmo::gamewindow {

using namespace teamfinder;

namespace {

enum ERole {
    TeamId = Qt::UserRole + 1,
    ActivityType,
    TypeName,
    Name,
    Alias,
    MinLevel,
    MaxLevel,
    LevelRange,
    TeamSize,
    TakenSlots,
    TeamSizeString,
    VocationMask,
    VocationString,
    StartTime,
    StartTimeString,
    StartTimeDetailString,
    LeaderName,
    Status,
    IsLeader
};

constexpr uint NoLimit = 99'999;

struct TVocation {
    EVocationBit bit;
    int number;
};
constexpr TVocation Vocations[] = {{Druids, 4}, {Knights, 1}, {Paladins, 2}, {Sorcerers, 3}};

QString levelRange(const TTeamParameters& team)
{
    if (team.minLevel != 0 && team.maxLevel != 0)
        return QStringLiteral("%1-%2").arg(team.minLevel).arg(team.maxLevel);
    if (team.minLevel != 0)
        return QStringLiteral("> %1").arg(team.minLevel);
    return team.maxLevel != 0 ? QStringLiteral("< %1").arg(team.maxLevel) : qtTrId("any");
}

QString teamSizeText(const TTeamParameters& team)
{
    const QString taken = QString::number(team.freeSlots);
    return team.teamSize == TTeamParameters::NotGiven ? taken : taken + '/' + QString::number(team.teamSize);
}

QString vocationsText(quint8 mask)
{
    if ((mask & AllVocations) == 0 || (mask & AllVocations) == AllVocations)
        return qtTrId("spelllist_all_vocations");
    QStringList names;
    for (const auto& [bit, number] : Vocations) {
        if (mask & bit)
            names << shared::vocationText(number, false);
    }
    return names.join(QStringLiteral(", "));
}

QString startTimeText(quint32 time)
{
    return time == TTeamParameters::StartsAtOnce
               ? qtTrId("teamfinder_start_time_immediately")
               : QLocale().toString(QDateTime::fromSecsSinceEpoch(time), QStringLiteral("ddd HH:mm"));
}

QString startTimeDetails(quint32 time)
{
    return time == TTeamParameters::StartsAtOnce
               ? QString()
               : qtTrId("teamfinder_date_time_local_sever")
                     .arg(shared::formatWeekdayDateTime(time), shared::formatServerTime(time));
}

}

TListedTeam::TListedTeam(const TTeamData& team, const TTeamfinderActivityNameResolver& names)
    : TTeamData(team)
    , typeName(teamFinderActivityTypeText(int(parameters.activity.index())) + ':')
    , name(names.activityName(parameters.activity))
    , alias(names.activityAlias(parameters.activity))
    , searchText(QStringList{typeName, name, alias, leaderName}.join(' '))
{
}

void TTeamsListModel::setOwnName(const QString& name)
{
    if (std::exchange(ownName, name) != name && !entries.empty())
        emit dataChanged(index(0), index(int(entries.size()) - 1), {IsLeader});
}

QHash<int, QByteArray> TTeamsListModel::roleNames() const
{
    return {{TeamId, "teamId"},
            {ActivityType, "activityType"},
            {TypeName, "typeName"},
            {Name, "name"},
            {Alias, "alias"},
            {MinLevel, "minLevel"},
            {MaxLevel, "maxLevel"},
            {LevelRange, "levelRange"},
            {TeamSize, "teamSize"},
            {TakenSlots, "takenSlots"},
            {TeamSizeString, "teamSizeString"},
            {VocationMask, "vocationMask"},
            {VocationString, "vocationString"},
            {StartTime, "startTime"},
            {StartTimeString, "startTimeString"},
            {StartTimeDetailString, "startTimeDetailString"},
            {LeaderName, "leaderName"},
            {Status, "status"},
            {IsLeader, "isLeader"}};
}

QVariant TTeamsListModel::dataForEntry(const TListedTeam& team, int role) const
{
    const TTeamParameters& parameters = team.parameters;
    switch (role) {
    case TeamId:
        return team.teamId;
    case ActivityType:
        return int(parameters.activity.index());
    case TypeName:
        return team.typeName;
    case Name:
        return team.name;
    case Alias:
        return team.alias;
    case MinLevel:
        return int(parameters.minLevel);
    case MaxLevel:
        return int(parameters.maxLevel);
    case LevelRange:
        return levelRange(parameters);
    case TeamSize:
        return int(parameters.teamSize);
    case TakenSlots:
        return int(parameters.freeSlots);
    case TeamSizeString:
        return teamSizeText(parameters);
    case VocationMask:
        return int(parameters.vocationMask);
    case VocationString:
        return vocationsText(parameters.vocationMask);
    case StartTime:
        return parameters.startTime;
    case StartTimeString:
        return startTimeText(parameters.startTime);
    case StartTimeDetailString:
        return startTimeDetails(parameters.startTime);
    case LeaderName:
        return team.leaderName;
    case Status:
        return int(team.status);
    case IsLeader:
        return !ownName.isEmpty() && team.leaderName == ownName;
    default:
        return {};
    }
}

TTeamsListSortProxyModel::TTeamsListSortProxyModel()
{
    setSourceModel(&source);
    sort(0);
    connect(&startTime, &TTeamStartTimeManager::timeChanged, this, &TTeamsListSortProxyModel::applyFilter);
}

void TTeamsListSortProxyModel::setTeams(const std::vector<TTeamData>& newTeams,
                                        const TTeamfinderActivityNameResolver& names)
{
    std::vector<TListedTeam> teams;
    for (const TTeamData& team : newTeams)
        teams.emplace_back(team, names);
    source.setEntries(std::move(teams));
    emit numberOfTeamsChagned();
}

void TTeamsListSortProxyModel::resetFilter()
{
    filter = {};
    isFilterSetUp = false;
    startTime.setStartTime(0);
    startTime.setStartImmediately(false);
    applyFilter();
}

void TTeamsListSortProxyModel::setFilterFromPlayer(const QString& name, int level, int vocation)
{
    if (std::exchange(isFilterSetUp, true))
        return;
    source.setOwnName(name);
    filter.level = uint(level);
    const auto own = std::ranges::find(Vocations, vocation, &TVocation::number);
    filter.vocations = own == std::end(Vocations) ? quint8(0) : quint8(own->bit);
    applyFilter();
}

void TTeamsListSortProxyModel::setVocationWanted(EVocationBit vocation, bool wanted)
{
    change(filter.vocations, quint8(wanted ? filter.vocations | vocation : filter.vocations & ~vocation));
}

bool TTeamsListSortProxyModel::filterAcceptsRow(int row, const QModelIndex&) const
{
    const TListedTeam& team = source.getTeams()[row];
    const TTeamParameters& parameters = team.parameters;
    const auto isUpTo = [](uint number, uint limit) { return number <= (limit == 0 ? NoLimit : limit); };
    const auto hasSize = [&](uint size) { return size >= filter.minTeamSize && isUpTo(size, filter.maxTeamSize); };

    return shared::containsAllWords(team.searchText, filter.name) &&
           (filter.level == 0 || (filter.level >= parameters.minLevel && isUpTo(filter.level, parameters.maxLevel))) &&
           (filter.vocations == 0 || parameters.vocationMask == 0 || (filter.vocations & parameters.vocationMask)) &&
           ((parameters.teamSize != TTeamParameters::NotGiven && hasSize(parameters.teamSize)) ||
            hasSize(parameters.freeSlots)) &&
           startsInTime(parameters.startTime) && filter.types[parameters.activity.index()];
}

bool TTeamsListSortProxyModel::startsInTime(quint32 teamStart) const
{
    const qint64 wanted = startTime.getStartTime();
    if (wanted == TTeamParameters::StartsAtOnce)
        return teamStart == TTeamParameters::StartsAtOnce;
    return wanted == 0 || (teamStart >= wanted && teamStart <= wanted + 60 * qint64(filter.jitterMinutes));
}

bool TTeamsListSortProxyModel::lessThan(const QModelIndex& left, const QModelIndex& right) const
{
    const auto key = [](const TListedTeam& team) {
        return std::tuple(rankOf(team.status), team.typeName, team.name, team.parameters.startTime, team.leaderName);
    };
    return key(source.getTeams()[left.row()]) < key(source.getTeams()[right.row()]);
}

}
