#pragma once

#include "cyclopedia/bestiarytracker.h"
#include "shared/qmlsupport/partialupdatevectorabstractlistmodel.h"

#include <QSortFilterProxyModel>

namespace velmo::gamewindow {

/// The tracked races with what the player needs to compare them.
class TBestiaryTrackerModel : public shared::TPartialUpdateVectorAbstractListModel<cyclopedia::TBestiaryTrackerEntry> {
    Q_OBJECT

public:
    enum ERole {
        RaceId = Qt::UserRole + 1,
        Name,
        CurrentKills,
        KillsForDetails1,
        KillsForDetails2,
        KillsForDetails3,
        /// From 0 on; 1 at the last unlock.
        CompletionPercent,
        RemainingKills,
        IsFullyUnlocked
    };

    const cyclopedia::TBestiaryTrackerEntry& entryAt(int row) const { return entries.at(size_t(row)); }

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const cyclopedia::TBestiaryTrackerEntry& entry, int role) const override;
};

/// The numbers are kept in the character's settings.
enum class EBestiaryTrackerSorting { Name, Completion, RemainingKills };

/// The tracked races in the order that the player chose. Equals follow their names.
class TBestiaryTrackerSortProxyModel : public QSortFilterProxyModel {
public:
    TBestiaryTrackerSortProxyModel();

    void setTrackedMonsters(std::vector<cyclopedia::TBestiaryTrackerEntry> monsters);

    EBestiaryTrackerSorting getSorting() const { return sorting; }
    void setSorting(EBestiaryTrackerSorting newSorting);
    bool isDescending() const { return descending; }
    void setDescending(bool isDescending);

protected:
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

private:
    TBestiaryTrackerModel model;
    EBestiaryTrackerSorting sorting = EBestiaryTrackerSorting::Name;
    bool descending = false;
};

}
