#include "gamewindow/battlelist/battlelistdatamodel.h"

#include "appearances/appearanceinstancespriteinfowrapper.h"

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
    role<&TEntry::tutorialMarkerID>("tutorialMarkerID"),
};
constexpr int RoleCount = std::size(Roles);

}

QVariant TBattleListDataModel::data(const QModelIndex& index, int role) const
{
    if (!index.isValid() || index.row() >= rowCount() || role < FirstRole || role >= FirstRole + RoleCount)
        return {};
    return Roles[role - FirstRole].read(drawCommands[index.row()]);
}

QHash<int, QByteArray> TBattleListDataModel::roleNames() const
{
    QHash<int, QByteArray> names = QAbstractListModel::roleNames();
    for (int i = 0; i < RoleCount; ++i)
        names[FirstRole + i] = Roles[i].name;
    return names;
}

void TBattleListDataModel::updateDrawCommands(const creatures::TBattleListDrawCommands& entries)
{
    int row = 0;
    for (const TEntry& entry : entries) {
        while (row < rowCount() && drawCommands[row].creatureID < entry.creatureID)
            removeEntries(row, 1);

        if (row == rowCount() || drawCommands[row].creatureID != entry.creatureID)
            insertEntry(row, entry);
        else if (drawCommands[row] != entry)
            replaceEntry(row, entry);
        ++row;
    }
    removeEntries(row, rowCount() - row);
}

void TBattleListDataModel::insertEntry(int row, const TEntry& entry)
{
    beginInsertRows({}, row, row);
    drawCommands.insert(drawCommands.begin() + row, entry);
    endInsertRows();
}

void TBattleListDataModel::removeEntries(int firstRow, int count)
{
    if (count <= 0)
        return;
    beginRemoveRows({}, firstRow, firstRow + count - 1);
    drawCommands.erase(drawCommands.begin() + firstRow, drawCommands.begin() + firstRow + count);
    endRemoveRows();
}

void TBattleListDataModel::replaceEntry(int row, const TEntry& entry)
{
    QVector<int> changedRoles;
    for (int i = 0; i < RoleCount; ++i) {
        if (Roles[i].differs(drawCommands[row], entry))
            changedRoles.append(FirstRole + i);
    }
    drawCommands[row] = entry;
    if (!changedRoles.isEmpty())
        emit dataChanged(index(row), index(row), changedRoles);
}

}
