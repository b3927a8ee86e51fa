#pragma once

#include "battlelist/battlelistdrawcommand.h"

#include <QAbstractListModel>

namespace velmo::gamewindow {

/// All listed creatures by ascending id, with a role for each field of TBattleListDrawCommand that QML may read. There
/// is one for all battle lists, which each look at it through a proxy.
class TBattleListDataModel : public QAbstractListModel {
    Q_OBJECT

public:
    int rowCount(const QModelIndex& = {}) const override { return int(drawCommands.size()); }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

    const creatures::TBattleListDrawCommand& entryAt(int row) const { return drawCommands[row]; }
    /// The entries come by ascending id. Announces only the rows and roles that differ.
    void updateDrawCommands(const creatures::TBattleListDrawCommands& entries);

private:
    void insertEntry(int row, const creatures::TBattleListDrawCommand& entry);
    void removeEntries(int firstRow, int count);
    void replaceEntry(int row, const creatures::TBattleListDrawCommand& entry);

    creatures::TBattleListDrawCommands drawCommands;
};

}
