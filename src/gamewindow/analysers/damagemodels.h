#pragma once

#include "shared/qmlsupport/partialupdatevectorabstractlistmodel.h"

#include <algorithm>
#include <QSortFilterProxyModel>

/// The lists of damage in the analysers, by type and by who deals it.
namespace velmo::gamewindow {

struct TDamageWithType {
    /// See damageTypeText.
    int typeIdentifier = 0;
    quint32 damageValue = 0;
    double fractionOfTotal = 0;
    int wholePercentage = 0;

    int identifier() const { return typeIdentifier; }
    QString name() const;
    bool operator==(const TDamageWithType&) const = default;

    static QHash<int, QByteArray> roleNames();
    QVariant data(int role) const;
};

struct TDamageWithSource {
    QString sourceName;
    quint32 damageValue = 0;
    double fractionOfTotal = 0;
    int wholePercentage = 0;

    const QString& identifier() const { return sourceName; }
    const QString& name() const { return sourceName; }
    bool operator==(const TDamageWithSource&) const = default;

    static QHash<int, QByteArray> roleNames();
    QVariant data(int role) const;
};

/// Together they are as much as the fractions: of three thirds, one has 34%.
std::vector<int> wholePercentages(std::vector<double> fractions);

/// Shows the greatest damage first, and fills in the whole percentages.
template <typename Record>
class TSortedDamageModel : public QSortFilterProxyModel {
public:
    TSortedDamageModel()
    {
        setSourceModel(&damages);
        sort(0);
    }

    void setEntries(std::vector<Record> entries)
    {
        std::vector<double> fractions;
        std::ranges::transform(entries, std::back_inserter(fractions), &Record::fractionOfTotal);
        const std::vector<int> percentages = wholePercentages(fractions);
        for (std::size_t i = 0; i < entries.size(); ++i)
            entries[i].wholePercentage = percentages[i];
        damages.setEntries(std::move(entries));
    }
    const Record& entryAt(int row) const { return damages.entryAt(mapToSource(index(row, 0)).row()); }

protected:
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override
    {
        const Record& a = damages.entryAt(left.row());
        const Record& b = damages.entryAt(right.row());
        return a.damageValue != b.damageValue ? a.damageValue > b.damageValue : a.identifier() < b.identifier();
    }

private:
    struct TDamages : shared::TPartialUpdateVectorAbstractListModel<Record> {
        QHash<int, QByteArray> roleNames() const override { return Record::roleNames(); }
        QVariant dataForEntry(const Record& entry, int role) const override { return entry.data(role); }
        const Record& entryAt(int row) const { return this->entries[row]; }
    };

    TDamages damages;
};

using TSortedDamageTypedModel = TSortedDamageModel<TDamageWithType>;
using TSortedDamageSourceModel = TSortedDamageModel<TDamageWithSource>;

}
