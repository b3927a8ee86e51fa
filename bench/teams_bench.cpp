// modules: gamewindow_teamfinder

#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "gamewindow/teamfinder/teamslistmodel.h"
#include "teamfinder/teamactivitynames.h"

#include <benchmark/benchmark.h>

using namespace velmo::teamfinder;

namespace {

/// A letter more in the filter by name.
void filterBy(benchmark::State& state)
{
    std::vector<TTeamData> teams;
    for (quint16 id = 1; id <= 500; ++id) {
        const TTeamParameters parameters{.startTime = TTeamParameters::StartsAtOnce, .activity = TBossActivity{id}};
        teams.push_back({id, QString("Leader %1").arg(id), parameters, TeamFinderStatusNotInTeam});
    }
    velmo::gamewindow::TTeamsListSortProxyModel list;
    list.setTeams(teams, TTeamfinderActivityNameResolver(nullptr));
    const QString name = "leader 4";
    int letters = 0;
    for (auto _ : state)
        list.setNameFilter(name.left(++letters % name.size() + 1));
}

}

BENCHMARK(filterBy)->Name("filter500Teams")->Unit(benchmark::kMillisecond);
