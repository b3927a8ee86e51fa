#pragma once

#include "input/gameaction.h"

#include <map>
#include <QObject>
#include <vector>

namespace velmo::creatures {

/// The numbers are those of the protocol.
enum class EVipState { Offline, Online, Pending, ExerciseWeaponTraining };

/// A character on the player's VIP list.
struct TVipData {
    static constexpr int IconCount = 11;

    quint32 id = 0;
    QString name = {};
    /// The player's own note.
    QString description = {};
    quint8 icon = 0;
    bool notifyOnLogin = false;
    EVipState state = EVipState::Offline;
    std::vector<quint8> groupIds = {};

    /// What a search gives that finds nobody.
    bool isEmpty() const { return id == 0 && name.isEmpty(); }
    bool operator==(const TVipData&) const = default;
};

struct TVipGroupData {
    static constexpr quint8 NoGroup = 255;

    quint8 groupId = NoGroup;
    QString name;
    /// The player made it, and may rename or remove it.
    bool isEditable = false;
};

/// The client's copy of the VIP list and its groups, which the server owns. Lists come in the order of their ids, names
/// must match exactly, and a search that finds nothing gives the empty record.
class TVipStorage : public QObject {
    Q_OBJECT

public:
    int getVipCount() const { return int(vips.size()); }
    TVipData getVipData(quint32 id) const;
    TVipData getVipDataByName(const QString& name) const;
    std::vector<TVipData> getAllVipData() const;

    /// An unknown icon becomes the first.
    void setVipData(TVipData vip);
    /// Announces a login where the player asked for that.
    void setVipState(quint32 id, EVipState state);
    void removeVip(quint32 id);

    void setVipGroups(const std::vector<TVipGroupData>& newGroups, int remainingSlots);
    std::vector<TVipGroupData> getVipGroups() const;
    TVipGroupData getVipGroup(quint8 groupId) const;
    TVipGroupData getVipGroupByName(const QString& name) const;
    /// How many more groups the player may make.
    int getRemainingGroupSlots() const { return remainingGroupSlots; }

signals:
    void vipDataChangedOrAdded(const velmo::creatures::TVipData& vip);
    void vipStateChanged(quint32 id, velmo::creatures::EVipState state);
    void vipDataRemoved(quint32 id);
    void vipGroupDataChanged();
    void publishGameAction(std::shared_ptr<velmo::input::IGameAction> action);

private:
    void announceLogin(const QString& name);

    std::map<quint32, TVipData> vips;
    std::map<quint8, TVipGroupData> groups;
    int remainingGroupSlots = 0;
};

}

Q_DECLARE_METATYPE(velmo::creatures::TVipData)
Q_DECLARE_METATYPE(velmo::creatures::EVipState)
