#include "news/newestentries.h"

#include <algorithm>

namespace velmo::news {

QJsonArray newestEntries(const QJsonArray& list, const QString& dateKey)
{
    constexpr int MostEntries = 300;
    if (list.size() <= MostEntries)
        return list;

    std::vector<std::pair<double, int>> places;
    for (int i = 0; i < list.size(); ++i)
        places.emplace_back(list[i][dateKey].toDouble(), i);
    std::ranges::sort(places);

    QJsonArray newest;
    for (auto place = places.end() - MostEntries; place != places.end(); ++place)
        newest.append(list[place->second]);
    return newest;
}

}
