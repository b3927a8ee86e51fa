#include "gamewindow/battlelist/battlelistdatamodel.h"

#include "appearances/appearanceinstancespriteinfowrapper.h"
#include "battlelist/battlelistselection.h"

namespace velmo::gamewindow {

namespace {

using TEntry = creatures::TBattleListDrawCommand;

struct TRole {
    const char* name;
    QVariant (*read)(const TEntry&);
    bool (*differs)(const TEntry&, const TEntry&);
};

template <auto Field>
constexpr TRole role(const char* name)
{
    const auto read = [](const TEntry& entry) {
        if constexpr (std::is_enum_v<std::remove_cvref_t<decltype(entry.*Field)>>)
            return QVariant(uint(entry.*Field));
        else
            return QVariant::fromValue(entry.*Field);
    };
    return {name, read, [](const TEntry& a, const TEntry& b) { return a.*Field != b.*Field; }};
}

constexpr int FirstRole = Qt::UserRole + 1;
constexpr TRole Roles[] = {
    role<&TEntry::creatureID>("creatureID"),
    role<&TEntry::creatureName>("creatureName"),
    role<&TEntry::healthProgressbarPercent>("healthProgressbarPercent"),
    role<&TEntry::healthProgressbarColor>("healthProgressbarColor"),
    role<&TEntry::manaProgressbarPercent>("manaProgressbarPercent"),
    role<&TEntry::showMana>("showMana"),
    role<&TEntry::frameColorsOuterToInner>("frameColorsOuterToInner"),
    role<&TEntry::statusIcons>("statusIcons"),
    role<&TEntry::creatureIcon>("creatureIcon"),
    {"isPerson",
     [](const TEntry& entry) {
         using enum creatures::ECreatureType;
         return QVariant(entry.creatureType == Player || entry.creatureType == Npc);
     },
     [](const TEntry& a, const TEntry& b) { return a.creatureType != b.creatureType; }},
    role<&TEntry::creatureBecomesVisibleOrder>("creatureBecomesVisibleOrder"),
    role<&TEntry::distanceToPlayer>("distanceToPlayer"),
    role<&TEntry::isTemporarySelected>("isTemporarySelected"),
    role<&TEntry::isInViewport>("isInViewport"),
    role<&TEntry::isInSharedXPDistance>("isInSharedXPDistance"),
    role<&TEntry::playerProfession>("playerProfession"),
};
constexpr int RoleCount = std::size(Roles);

}

// Rows

QVariant TBattleListRows::data(const QModelIndex& index, int role) const
{
    if (!index.isValid() || index.row() >= rowCount() || role < FirstRole || role >= FirstRole + RoleCount)
        return {};
    return Roles[role - FirstRole].read(drawCommands[index.row()]);
}

QHash<int, QByteArray> TBattleListRows::roleNames() const
{
    QHash<int, QByteArray> names = QAbstractListModel::roleNames();
    for (int i = 0; i < RoleCount; ++i)
        names[FirstRole + i] = Roles[i].name;
    return names;
}

void TBattleListRows::insertEntry(int row, const TEntry& entry)
{
    beginInsertRows({}, row, row);
    drawCommands.insert(drawCommands.begin() + row, entry);
    endInsertRows();
}

void TBattleListRows::removeEntries(int firstRow, int count)
{
    if (count <= 0)
        return;
    beginRemoveRows({}, firstRow, firstRow + count - 1);
    drawCommands.erase(drawCommands.begin() + firstRow, drawCommands.begin() + firstRow + count);
    endRemoveRows();
}

bool TBattleListRows::replaceEntry(int row, const TEntry& entry, QVector<int>& changedRoles)
{
    TEntry& stored = drawCommands[row];
    if (stored == entry)
        return false;

    bool hasChanged = false;
    for (int i = 0; i < RoleCount; ++i) {
        if (!Roles[i].differs(stored, entry))
            continue;
        hasChanged = true;
        if (!changedRoles.contains(FirstRole + i))
            changedRoles.append(FirstRole + i);
    }
    stored = entry;
    return hasChanged;
}

// The model

void TBattleListDataModel::updateDrawCommands(const creatures::TBattleListDrawCommands& entries)
{
    const creatures::TBattleListDrawCommands& stored = getDrawCommands();
    int row = 0;
    for (const TEntry& entry : entries) {
        while (row < rowCount() && stored[row].creatureID < entry.creatureID)
            removeEntries(row, 1);

        if (row == rowCount() || stored[row].creatureID != entry.creatureID)
            insertEntry(row, entry);
        else if (QVector<int> roles; replaceEntry(row, entry, roles))
            emit dataChanged(index(row), index(row), roles);
        ++row;
    }
    removeEntries(row, rowCount() - row);
}

// The proxy

TBattleListDataModelSortFilterProxy::TBattleListDataModelSortFilterProxy(const TBattleListDataModel& source)
    : source(source)
{
    const auto outdate = [this] { isOutdated = true; };
    connect(&source, &QAbstractItemModel::rowsInserted, this, outdate);
    connect(&source, &QAbstractItemModel::rowsRemoved, this, outdate);
    connect(&source, &QAbstractItemModel::dataChanged, this, outdate);
}

void TBattleListDataModelSortFilterProxy::setOptions(const config::TBattleListWidgetOptions& newOptions)
{
    options = newOptions;
    isOutdated = true;
    refresh();
}

void TBattleListDataModelSortFilterProxy::refresh()
{
    if (!std::exchange(isOutdated, false))
        return;

    auto entries = creatures::filterAndSortDrawCommands(source.getDrawCommands(), options);
    const auto belongs = options.isPartyView ? &TEntry::isPartyMember : &TEntry::isInViewport;
    std::erase_if(entries, [belongs](const TEntry* entry) { return !(entry->*belongs); });
    showEntries(entries);
}

void TBattleListDataModelSortFilterProxy::showEntries(const std::vector<const TEntry*>& entries)
{
    const int count = int(entries.size());
    removeEntries(count, rowCount() - count);

    // Rows that have changed side by side are announced together.
    for (int row = 0; row < rowCount(); ++row) {
        const int first = row;
        QVector<int> roles;
        while (row < rowCount() && replaceEntry(row, *entries[row], roles))
            ++row;
        if (row > first)
            emit dataChanged(index(first), index(row - 1), roles);
    }

    for (int row = rowCount(); row < count; ++row)
        insertEntry(row, *entries[row]);
}

}
