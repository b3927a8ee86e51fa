#pragma once

#include "appearances/appearanceinstancespriteinfo.h"
#include "shared/qmlsupport/orderedvectorabstractlistmodel.h"

#include <QUuid>

namespace velmo::cyclopedia {
class TItemPriceStorage;
class TItemTrackingStorage;
}

namespace velmo::gamewindow {

/// A thing that is tracked, or one of its drops, which follow it.
struct TTrackedLootRow {
    quint16 typeId = 0;
    /// None for the thing itself.
    QUuid killId{};
    /// Of the same type and kill.
    int number = 0;

    /// Of the thing, or of the creature that has dropped it.
    QString name{};
    quint32 count = 0;
    /// Since when the thing is tracked, or when it was dropped: in seconds since 1970.
    quint32 time = 0;
    quint32 value = 0;
    appearances::TSpriteInfoPointer monster{};

    bool isItem() const { return killId.isNull(); }
    auto identifier() const { return std::tie(typeId, killId, number); }
    bool operator==(const TTrackedLootRow&) const = default;
};

/// The list of the loot tracker. Each thing is followed by its recent drops, the latest first.
class TTrackedLootModel : public shared::TOrderedVectorAbstractListModel<TTrackedLootRow> {
public:
    void refresh(const cyclopedia::TItemTrackingStorage& tracking, cyclopedia::TItemPriceStorage& prices);
    void setMonsterSprite(const QString& monsterName, const appearances::TSpriteInfoPointer& sprite);

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const TTrackedLootRow& row, int role) const override;
};

}
