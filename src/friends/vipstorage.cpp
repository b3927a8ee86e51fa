#include "friends/vipstorage.h"

#include "input/gameactions.h"
#include "shared/chatmessagemode.h"

#include <ranges>

namespace velmo::creatures {

namespace {

template <typename Key, typename Record>
std::vector<Record> valuesOf(const std::map<Key, Record>& records)
{
    const auto values = std::views::values(records);
    return {values.begin(), values.end()};
}

template <typename Key, typename Record>
Record findByName(const std::map<Key, Record>& records, const QString& name)
{
    for (const auto& [id, record] : records) {
        if (record.name == name)
            return record;
    }
    return {};
}

}

TVipData TVipStorage::getVipData(quint32 id) const
{
    const auto found = vips.find(id);
    return found == vips.end() ? TVipData() : found->second;
}

TVipData TVipStorage::getVipDataByName(const QString& name) const
{
    return findByName(vips, name);
}

std::vector<TVipData> TVipStorage::getAllVipData() const
{
    return valuesOf(vips);
}

void TVipStorage::setVipData(TVipData vip)
{
    if (vip.icon >= TVipData::IconCount)
        vip.icon = 0;
    vips[vip.id] = vip;
    emit vipDataChangedOrAdded(vip);
}

void TVipStorage::setVipState(quint32 id, EVipState state)
{
    const auto found = vips.find(id);
    if (found == vips.end())
        return;

    TVipData& vip = found->second;
    const EVipState previous = std::exchange(vip.state, state);
    if (vip.notifyOnLogin && previous == EVipState::Offline && state == EVipState::Online)
        announceLogin(vip.name);
    emit vipStateChanged(id, state);
}

void TVipStorage::removeVip(quint32 id)
{
    if (vips.erase(id) > 0)
        emit vipDataRemoved(id);
}

void TVipStorage::setVipGroups(const std::vector<TVipGroupData>& newGroups, int remainingSlots)
{
    groups.clear();
    for (const TVipGroupData& group : newGroups)
        groups[group.groupId] = group;
    remainingGroupSlots = remainingSlots;
    emit vipGroupDataChanged();
}

std::vector<TVipGroupData> TVipStorage::getVipGroups() const
{
    return valuesOf(groups);
}

TVipGroupData TVipStorage::getVipGroup(quint8 groupId) const
{
    return groups.contains(groupId) ? groups.at(groupId) : TVipGroupData();
}

TVipGroupData TVipStorage::getVipGroupByName(const QString& name) const
{
    return findByName(groups, name);
}

void TVipStorage::announceLogin(const QString& name)
{
    using namespace input;
    const QString text = qtTrId("speech_volume_vip_has_logged_in").arg(name);
    emit publishGameAction(makeGameAction<TGameActionSetStatusLine>(text));
    emit publishGameAction(makeGameAction<TGameActionAddTextMessage>(
        EGameActionType::AddServerLogMessage, text,
        chat::chatChannelColorForMessageMode(chat::EChatmessageMode::Status)));
}

}
