#pragma once

#include "appearances/objectcategory.h"

#include <map>
#include <QObject>

namespace velmo::quickloot {

/// Into which container quick loot puts each category of objects, as the server has last told it.
class TQuickLootStorage : public QObject {
    Q_OBJECT

public:
    /// The object type of the container; a category without one has no entry.
    using TLootContainers = std::map<appearances::EObjectCategory, quint16>;

    const TLootContainers& lootContainers() const { return containers; }
    void setLootContainers(const TLootContainers& newContainers);

    /// For loot that fits into no container of its own.
    bool useMainBackpackAsFallback() const { return usesFallback; }
    /// Also announces an unchanged value, which puts a check box back that the server has refused.
    void setUseMainBackpackAsFallback(bool use);

signals:
    void lootContainersUpdated();
    void useMainBackpackAsFallbackChanged();

private:
    TLootContainers containers;
    bool usesFallback = true;
};

}
