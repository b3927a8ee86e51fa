#pragma once

#include "config/icharacterconfigurationbase.h"

#include <set>

namespace velmo::quickloot {

/// The character's two lists of object types for quick loot: what it skips, and what alone it takes. One of them is
/// active and can be changed; the other keeps what it holds.
class TQuickLootBlackWhitelistStorage : public config::ICharacterConfigurationBase {
    Q_OBJECT

public:
    enum class EListType { Blacklist, Whitelist };
    Q_ENUM(EListType)

    using TObjectTypes = std::set<quint16>;

    static constexpr std::size_t MaximumListSize = 500;

    QString configurationKey() const override { return "lootBlackWhitelist"; }
    QJsonObject toJson() const override;
    void fromJson(const QJsonObject& object) override;

    EListType getListType() const { return listType; }
    void setListType(EListType type);
    bool isWhitelist() const { return listType == EListType::Whitelist; }
    const TObjectTypes& getActiveList() const { return listType == EListType::Blacklist ? blacklist : whitelist; }

    /// False when the list is full or has the type already.
    bool addObjectType(quint16 typeId);
    bool containsObjectType(quint16 typeId) const { return getActiveList().contains(typeId); }
    void removeObjectType(quint16 typeId);
    void clearActiveList();

private:
    TObjectTypes& activeList() { return listType == EListType::Blacklist ? blacklist : whitelist; }

    EListType listType = EListType::Blacklist;
    TObjectTypes blacklist;
    TObjectTypes whitelist;
};

}
