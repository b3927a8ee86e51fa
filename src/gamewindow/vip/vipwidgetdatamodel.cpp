#include "gamewindow/vip/vipwidgetdatamodel.h"

namespace velmo::gamewindow {

using namespace creatures;
using namespace std::chrono_literals;

namespace {

constexpr auto HighlightDuration = 1000ms;

bool isPlaying(const TVipData& vip)
{
    return vip.state == EVipState::Online || vip.state == EVipState::ExerciseWeaponTraining;
}

/// Those without a group come last.
int compareGroups(const QString& left, const QString& right)
{
    return left.isEmpty() != right.isEmpty() ? left.isEmpty() - right.isEmpty()
                                             : left.compare(right, Qt::CaseInsensitive);
}

int compareBy(EVipSortCriterion criterion, const TVipData& left, const TVipData& right)
{
    switch (criterion) {
    case EVipSortCriterion::Name:
        return left.name.compare(right.name, Qt::CaseInsensitive);
    case EVipSortCriterion::Icon:
        return left.icon - right.icon;
    case EVipSortCriterion::State:
        return isPlaying(right) - isPlaying(left);
    }
    return 0;
}

}

TVipWidgetDataModel::TVipWidgetDataModel()
{
    rebuildTimer.setSingleShot(true);
    connect(&rebuildTimer, &QTimer::timeout, this, &TVipWidgetDataModel::rebuild);
}

void TVipWidgetDataModel::setVipStorage(std::shared_ptr<TVipStorage> newStorage)
{
    if (storage)
        storage->disconnect(this);
    storage = std::move(newStorage);
    highlights.clear();
    rebuild();
    if (!storage)
        return;

    const auto rebuildSoon = [this] { rebuildTimer.start(); };
    connect(storage.get(), &TVipStorage::vipDataChangedOrAdded, this, rebuildSoon);
    connect(storage.get(), &TVipStorage::vipDataRemoved, this, rebuildSoon);
    connect(storage.get(), &TVipStorage::vipGroupDataChanged, this, rebuildSoon);
    connect(storage.get(), &TVipStorage::vipStateChanged, this, &TVipWidgetDataModel::onVipStateChanged);
}

QVariant TVipWidgetDataModel::dataForEntry(const TVipRenderInfo& row, int role) const
{
    switch (role) {
    case NameRole:
        return row.vip.name;
    case StateRole:
        return int(row.vip.state);
    case HighlightedRole:
        return row.highlighted;
    case IconRole:
        return int(row.vip.icon);
    case GroupNameRole:
        return row.groupName.isEmpty() ? qtTrId("vip_ungrouped_group_name") : row.groupName;
    case DescriptionRole:
        return row.vip.description;
    }
    return {};
}

QHash<int, QByteArray> TVipWidgetDataModel::roleNames() const
{
    return {{NameRole, "vipName"},   {StateRole, "vipState"},      {HighlightedRole, "vipHighlighted"},
            {IconRole, "vipIconId"}, {GroupNameRole, "groupName"}, {DescriptionRole, "vipDescription"}};
}

void TVipWidgetDataModel::onVipStateChanged(quint32 id, EVipState state)
{
    const bool wasOffline = std::ranges::any_of(
        entries, [id](const TVipRenderInfo& row) { return row.vip.id == id && row.vip.state == EVipState::Offline; });
    if (wasOffline && state == EVipState::Online) {
        highlights[id] = QDeadlineTimer(HighlightDuration);
        // Never early: a highlight that has not expired would stay.
        QTimer::singleShot(HighlightDuration + 1ms, Qt::PreciseTimer, this, &TVipWidgetDataModel::rebuild);
    }
    rebuildTimer.start();
}

void TVipWidgetDataModel::rebuild()
{
    std::erase_if(highlights, [](const auto& highlight) { return highlight.second.hasExpired(); });

    std::vector<TVipRenderInfo> rows;
    for (const TVipData& vip : storage ? storage->getAllVipData() : std::vector<TVipData>()) {
        const bool highlighted = highlights.contains(vip.id);
        if (vip.groupIds.empty())
            rows.push_back({vip, {}, true, highlighted});
        for (std::size_t i = 0; i < vip.groupIds.size(); ++i)
            rows.push_back({vip, storage->getVipGroup(vip.groupIds[i]).name, i == 0, highlighted});
    }
    setEntries(std::move(rows));
}

TVipWidgetDataModelSortFilterProxy::TVipWidgetDataModelSortFilterProxy(TVipWidgetDataModel& model) : model(model)
{
    setSourceModel(&model);
    sort(0);
}

void TVipWidgetDataModelSortFilterProxy::setView(const TView& newView)
{
    if (std::exchange(view, newView) == newView)
        return;
    invalidate();
    emit viewChanged();
}

bool TVipWidgetDataModelSortFilterProxy::filterAcceptsRow(int sourceRow, const QModelIndex& /*sourceParent*/) const
{
    const TVipRenderInfo& row = model.rowAt(sourceRow);
    return (!view.hideOfflineVips || row.vip.state != EVipState::Offline) && (view.showGroups || row.isPrimaryRow);
}

bool TVipWidgetDataModelSortFilterProxy::lessThan(const QModelIndex& leftIndex, const QModelIndex& rightIndex) const
{
    const TVipRenderInfo& left = model.rowAt(leftIndex.row());
    const TVipRenderInfo& right = model.rowAt(rightIndex.row());
    int order = view.showGroups ? compareGroups(left.groupName, right.groupName) : 0;
    for (const int criterion : view.sortOrder) {
        if (order == 0)
            order = compareBy(EVipSortCriterion(criterion), left.vip, right.vip);
    }
    return order != 0 ? order < 0 : leftIndex.row() < rightIndex.row();
}

}
