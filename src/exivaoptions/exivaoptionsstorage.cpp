#include "exivaoptions/exivaoptionsstorage.h"

#include <utility>

namespace velmo::exivaoptions {

namespace {

// Both tell whether the list has changed.

bool add(TNames& list, const TNames& names)
{
    const std::size_t before = list.size();
    list.insert(names.begin(), names.end());
    return list.size() != before;
}

bool remove(TNames& list, const TNames& names)
{
    return std::erase_if(list, [&](const QString& name) { return names.contains(name); }) > 0;
}

}

void TExivaOptionsStorage::setAllowEveryone(bool allow)
{
    if (std::exchange(allowEveryone, allow) != allow)
        emit allowEveryoneChanged();
}

void TExivaOptionsStorage::setAllowedGroups(const TAllowedGroups& groups)
{
    if (std::exchange(allowedGroups, groups) != groups)
        emit allowedGroupsChanged();
}

void TExivaOptionsStorage::addToCharacterWhitelist(const TNames& names)
{
    if (add(characterWhitelist, names))
        emit characterWhitelistChanged();
}

void TExivaOptionsStorage::removeFromCharacterWhitelist(const TNames& names)
{
    if (remove(characterWhitelist, names))
        emit characterWhitelistChanged();
}

void TExivaOptionsStorage::addToGuildWhitelist(const TNames& names)
{
    if (add(guildWhitelist, names))
        emit guildWhitelistChanged();
}

void TExivaOptionsStorage::removeFromGuildWhitelist(const TNames& names)
{
    if (remove(guildWhitelist, names))
        emit guildWhitelistChanged();
}

}
