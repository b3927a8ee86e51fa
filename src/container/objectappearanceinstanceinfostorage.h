#pragma once

#include "appearances/objectappearanceinstance.h"

#include <map>
#include <QTimer>
#include <set>

namespace velmo::container {

using TObjectKey = appearances::TObjectAppearanceInstanceKey;

/// Stacks of any size are the same thing; vessels with different liquids are not.
struct TCompareWithoutCount {
    bool operator()(const TObjectKey& a, const TObjectKey& b) const
    {
        return std::tie(a.typeId, a.liquidType) < std::tie(b.typeId, b.liquidType);
    }
};
using TObjectKeys = std::set<TObjectKey, TCompareWithoutCount>;

/// The liquid only counts for a type that holds one.
TObjectKey makeObjectKey(const appearances::TAppearanceType& type, quint8 liquidType);

struct TObjectInfo {
    /// Closed containers included.
    quint16 inventoryCount = 0;
    QString name;
    qint32 weight = 0;

    bool operator==(const TObjectInfo&) const = default;
};

/// What the server has told about kinds of objects. It asks for nothing itself: who misses a name calls
/// TContainerProtocolMessageHandler::requestGetObjectInfo.
class TObjectAppearanceInstanceInfoStorage : public QObject {
    Q_OBJECT

public:
    TObjectAppearanceInstanceInfoStorage();

    TObjectInfo getObjectInfo(const TObjectKey& key) const;
    quint16 getInventoryCount(const TObjectKey& key) const { return getObjectInfo(key).inventoryCount; }
    QString getName(const TObjectKey& key) const { return getObjectInfo(key).name; }
    qint32 getWeight(const TObjectKey& key) const { return getObjectInfo(key).weight; }

    void resetInventoryCounts();
    void setInventoryCount(const TObjectKey& key, quint16 count);
    void setName(const TObjectKey& key, const QString& name);
    void setWeight(const TObjectKey& key, qint32 weight);

signals:
    /// Once for all changes of one turn of the event loop. resetInventoryCounts alone doesn't cause it.
    void objectInfosChanged();

private:
    template <typename Value>
    void set(const TObjectKey& key, Value TObjectInfo::*member, const Value& value);

    QTimer changeTimer;
    std::map<TObjectKey, TObjectInfo, TCompareWithoutCount> infos;
};

}
