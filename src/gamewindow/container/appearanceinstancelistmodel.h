#pragma once

#include "container/containertypes.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::config {
class TClientOptions;
}
namespace velmo::cyclopedia {
class TItemPriceStorage;
}

namespace velmo::gamewindow {

enum class ELootStyle;

/// The slots of a container or of a search result: one row for each object, then free ones up to a least number. New
/// entries change only the rows whose object is another one.
class TAppearanceInstanceListModel : public shared::TSimpleVectorAbstractListModel<container::TObjectPointer> {
    Q_OBJECT

public:
    enum ERole { Look = Qt::UserRole + 1, LootvalueImageUnderItem, LootvalueImageOverItem, LootContainerTooltip };

    TAppearanceInstanceListModel(std::shared_ptr<config::TClientOptions> clientOptions, int minimumRowCount);

    /// Without prices no slot tells what its object is worth.
    void setDataSources(std::shared_ptr<cyclopedia::TItemPriceStorage> prices);
    void setMinimumRowCount(int count);
    void setEntries(container::TObjects objects) override;

    int rowCount(const QModelIndex& parent = {}) const override;
    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const container::TObjectPointer& object, int role) const override;
    QVariant dataForInvalidIndex(int role) const override { return dataForEntry(nullptr, role); }

private:
    void change(container::TObjects objects, int minimum);
    QString imageOfWorth(const container::TObjectPointer& object, ELootStyle style) const;
    void onItemPriceVisualizationChanged();

    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<cyclopedia::TItemPriceStorage> itemPrices;
    shared::TQtConnectionManager priceConnections;
    int minimumRowCount;
};

}
