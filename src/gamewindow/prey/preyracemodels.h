#pragma once

#include "prey/preyhuntingtaskstorage.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

#include <QSortFilterProxyModel>

namespace velmo::gamewindow {

struct TBestiarySelectionInfo {
    quint16 id = 0;
    QString name;
    bool isHuntingTaskSelected = false;
};

/// The races that can become a prey.
class TPreyBestiarySelectionModel : public shared::TSimpleVectorAbstractListModel<TBestiarySelectionInfo> {
public:
    using TSimpleVectorAbstractListModel::TSimpleVectorAbstractListModel;

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const TBestiarySelectionInfo& race, int role) const override;
};

/// The races that can be hunted in a task. Rewards go from one star to five.
class TPreyHuntingTaskRaceInfoModel : public shared::TSimpleVectorAbstractListModel<prey::TPreyHuntingTaskRaceInfo> {
public:
    using TSimpleVectorAbstractListModel::TSimpleVectorAbstractListModel;

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const prey::TPreyHuntingTaskRaceInfo& race, int role) const override;
};

/// Sorts the races by name, those first that the other feature hunts as well, and leaves out what the player doesn't
/// look for. Works for both models.
class TPreyRaceSortProxyModel : public QSortFilterProxyModel {
    Q_OBJECT

public:
    explicit TPreyRaceSortProxyModel(QAbstractItemModel& races);

    void setNameFilter(const QString& text);

protected:
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;

private:
    const int nameRole;
    const int markRole;
    QString nameFilter;
};

}
