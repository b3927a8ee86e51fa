#pragma once

#include "config/sidebaroptionrecords.h"
#include "game/spells/spelltable.h"
#include "shared/qtconnectionmanager.h"

#include <memory>
#include <QSortFilterProxyModel>
#include <unordered_set>

namespace velmo::game {
class IGameSession;
class TPlayerData;
}

namespace velmo::gamewindow {

/// All spells by id, with everything that is shown of them as roles.
class TSpellListDataModel : public QAbstractListModel {
    Q_OBJECT

public:
    TSpellListDataModel();

    const game::TSpellInfo& spellAt(int row) const { return *spells.at(row); }

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    std::vector<const game::TSpellInfo*> spells;
};

/// The spells that pass the player's filters, by name. It follows the character, and answers two roles by what it can
/// do: "castPossible" and "castObstacle", which says why not.
class TSpellListDataModelSortFilterProxy : public QSortFilterProxyModel {
    Q_OBJECT

public:
    /// Only its flags count here.
    using TFilter = config::TSpellListWidgetOptions;

    TSpellListDataModelSortFilterProxy();

    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    const TFilter& getFilter() const { return filter; }
    void setFilter(const TFilter& newFilter);

    /// -1 for a spell that is not listed.
    int rowOf(game::ESpell spell) const;
    /// None outside the list.
    game::ESpell spellAt(int row) const;

    QVariant data(const QModelIndex& index, int role) const override;

public slots:
    /// As text; empty for an unknown role or row.
    QVariant getDataWithRoleName(int RowIndex, const QByteArray& RoleName) const;
    void onPlayerDataChanged();

signals:
    void configChanged();
    /// Spells may stand in other rows now.
    void refiltered();

protected:
    bool filterAcceptsRow(int sourceRow, const QModelIndex&) const override;
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

private:
    struct TCaster {
        creatures::EVocation vocation = creatures::EVocation::None;
        quint16 level = 0;
        std::unordered_set<quint8> learnedSpells;

        bool operator==(const TCaster&) const = default;
    };

    bool isLearned(const game::TSpellInfo& spell) const { return caster.learnedSpells.contains(quint8(spell.enumId)); }
    bool isShown(game::ESpellGroup group) const;
    /// Empty when there is none.
    QString obstacleTo(const game::TSpellInfo& spell) const;

    TSpellListDataModel spells;
    TFilter filter;
    TCaster caster;
    std::shared_ptr<game::TPlayerData> playerData;
    shared::TQtConnectionManager playerConnections;
};

}
