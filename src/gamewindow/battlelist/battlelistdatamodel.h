#pragma once

#include "battlelist/battlelistdrawcommand.h"
#include "config/sidebaroptionrecords.h"

#include <QAbstractListModel>

namespace velmo::gamewindow {

/// Entries of a battle list as rows, with a role for each field of TBattleListDrawCommand that QML may read.
class TBattleListRows : public QAbstractListModel {
    Q_OBJECT

public:
    int rowCount(const QModelIndex& = {}) const override { return int(drawCommands.size()); }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

    const creatures::TBattleListDrawCommands& getDrawCommands() const { return drawCommands; }

protected:
    void insertEntry(int row, const creatures::TBattleListDrawCommand& entry);
    void removeEntries(int firstRow, int count);
    /// Tells nobody, but adds the roles that have changed to the list. False when there are none.
    bool replaceEntry(int row, const creatures::TBattleListDrawCommand& entry, QVector<int>& changedRoles);

private:
    creatures::TBattleListDrawCommands drawCommands;
};

/// All listed creatures by ascending id. There is one for all battle lists, which each look at it through a proxy.
class TBattleListDataModel : public TBattleListRows {
public:
    /// The entries come by ascending id. Announces only the rows and roles that differ.
    void updateDrawCommands(const creatures::TBattleListDrawCommands& entries);
};

/// What one battle list shows of the model: the party list its members, any other the creatures in view, less those
/// that its filters hide, in its order.
///
/// It is no QSortFilterProxyModel, which would sort again, and make the view read all its rows again, for every single
/// creature that has taken a step. This one sorts once for a frame, and its rows stay while creatures change places.
class TBattleListDataModelSortFilterProxy : public TBattleListRows {
public:
    /// The source outlives the proxy.
    explicit TBattleListDataModelSortFilterProxy(const TBattleListDataModel& source);

    void setOptions(const config::TBattleListWidgetOptions& newOptions);
    /// Catches up with the source; costs nothing when that hasn't changed.
    void refresh();

private:
    void showEntries(const std::vector<const creatures::TBattleListDrawCommand*>& entries);

    const TBattleListDataModel& source;
    config::TBattleListWidgetOptions options;
    bool isOutdated = true;
};

}
