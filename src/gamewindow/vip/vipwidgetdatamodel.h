#pragma once

#include "friends/vipstorage.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

#include <QDeadlineTimer>
#include <QSortFilterProxyModel>
#include <QTimer>

namespace velmo::gamewindow {

/// A VIP under one of its groups.
struct TVipRenderInfo {
    creatures::TVipData vip;
    /// Empty for those without a group.
    QString groupName;
    /// The first of its VIP, and the one that is shown while groups are hidden.
    bool isPrimaryRow = true;
    bool highlighted = false;
};

/// The VIP list, in which a VIP has a row for each of his groups. It follows the storage one turn of the event loop
/// later, so that the hundred messages of a login are one change. Who comes online is highlighted for a second.
class TVipWidgetDataModel : public shared::TSimpleVectorAbstractListModel<TVipRenderInfo> {
public:
    enum ERole { NameRole = Qt::UserRole + 1, StateRole, HighlightedRole, IconRole, GroupNameRole, DescriptionRole };

    TVipWidgetDataModel();

    void setVipStorage(std::shared_ptr<creatures::TVipStorage> newStorage);
    const TVipRenderInfo& rowAt(int row) const { return entries.at(row); }

    QVariant dataForEntry(const TVipRenderInfo& row, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    void onVipStateChanged(quint32 id, creatures::EVipState state);
    void rebuild();

    std::shared_ptr<creatures::TVipStorage> storage;
    /// By VIP.
    std::map<quint32, QDeadlineTimer> highlights;
    QTimer rebuildTimer;
};

/// The numbers are kept in the character's settings.
enum class EVipSortCriterion { Name, Icon, State };

/// The rows of a TVipWidgetDataModel that the player wants to see, in the order that the player chose.
class TVipWidgetDataModelSortFilterProxy : public QSortFilterProxyModel {
    Q_OBJECT
    Q_PROPERTY(bool showGroups READ showGroups NOTIFY viewChanged)

public:
    struct TView {
        /// Of EVipSortCriterion, the most significant first; other numbers are passed over.
        std::vector<int> sortOrder;
        bool hideOfflineVips = false;
        bool showGroups = false;

        bool operator==(const TView&) const = default;
    };

    explicit TVipWidgetDataModelSortFilterProxy(TVipWidgetDataModel& model);

    const TView& getView() const { return view; }
    void setView(const TView& newView);
    bool showGroups() const { return view.showGroups; }

signals:
    void viewChanged();

protected:
    bool filterAcceptsRow(int sourceRow, const QModelIndex& sourceParent) const override;
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

private:
    const TVipWidgetDataModel& model;
    TView view;
};

}
