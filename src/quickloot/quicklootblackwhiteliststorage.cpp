#include "quickloot/quicklootblackwhiteliststorage.h"

#include <QJsonArray>
#include <utility>

namespace velmo::quickloot {

namespace {

using TObjectTypes = TQuickLootBlackWhitelistStorage::TObjectTypes;

constexpr char ListTypeKey[] = "listType";
constexpr char BlacklistKey[] = "blacklistTypes";
constexpr char WhitelistKey[] = "whitelistTypes";
constexpr char BlacklistName[] = "blacklist";
constexpr char WhitelistName[] = "whitelist";

bool add(TObjectTypes& list, quint16 typeId)
{
    return list.size() < TQuickLootBlackWhitelistStorage::MaximumListSize && list.insert(typeId).second;
}

void readList(const QJsonValue& json, TObjectTypes& list)
{
    for (const QJsonValue& entry : json.toArray()) {
        if (entry.isDouble())
            add(list, quint16(entry.toInt()));
    }
}

QJsonArray writeList(const TObjectTypes& list)
{
    QJsonArray array;
    for (const quint16 typeId : list)
        array.append(typeId);
    return array;
}

}

QJsonObject TQuickLootBlackWhitelistStorage::toJson() const
{
    return {{ListTypeKey, isWhitelist() ? WhitelistName : BlacklistName},
            {BlacklistKey, writeList(blacklist)},
            {WhitelistKey, writeList(whitelist)}};
}

void TQuickLootBlackWhitelistStorage::fromJson(const QJsonObject& object)
{
    if (object.contains(ListTypeKey))
        listType = object[ListTypeKey].toString() == WhitelistName ? EListType::Whitelist : EListType::Blacklist;
    activeList().clear();
    readList(object[BlacklistKey], blacklist);
    readList(object[WhitelistKey], whitelist);
    emit configurationChangedFromUserInput();
}

void TQuickLootBlackWhitelistStorage::setListType(EListType type)
{
    if (std::exchange(listType, type) != type)
        emit configurationChangedFromUserInput();
}

bool TQuickLootBlackWhitelistStorage::addObjectType(quint16 typeId)
{
    if (!add(activeList(), typeId))
        return false;
    emit configurationChangedFromUserInput();
    return true;
}

void TQuickLootBlackWhitelistStorage::removeObjectType(quint16 typeId)
{
    if (activeList().erase(typeId) != 0)
        emit configurationChangedFromUserInput();
}

void TQuickLootBlackWhitelistStorage::clearActiveList()
{
    activeList().clear();
    emit configurationChangedFromUserInput();
}

}
