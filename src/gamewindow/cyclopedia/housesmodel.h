#pragma once

#include "cyclopedia/housesstorage.h"
#include "qmlcomponents/velmoenumsqmltype.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

#include <QCollator>
#include <QSortFilterProxyModel>

namespace velmo::gamewindow {

// Why something is not possible, or has failed; empty for the code 0.
QString getBidErrorText(int code, const cyclopedia::TCharacterHousesInformation& character,
                        const cyclopedia::THousesLimits& limits, bool isGuildHall);
QString getOwnHouseErrorText(int code);
QString getIncomingTransferErrorText(int code);
/// "1 house", "2 houses".
QString formatHouseAmount(int count);
/// In the time zone of the server.
QString formatHouseDate(quint32 time);

/// The houses as the encyclopedia's page reads them, mostly as texts.
class THousesModel : public shared::TSimpleVectorAbstractListModel<cyclopedia::THouseInformation> {
    Q_OBJECT

public:
    enum ERole {
        HouseId = Qt::UserRole + 1,
        Name,
        Size,
        MaxBeds,
        Rent,
        State,
        Town,
        Description,
        IsGuildHall,
        IsShop,
        IsRentable,
        ShortStatusString,
        HasBids,
        HighestBidderName,
        HighestBid,
        TimeUntilAuctionEnd,
        TimeUntilAuctionEndString,
        AuctionEndString,
        AuctionEndStringMulti,
        OwnLimitSet,
        OwnBidLimit,
        DisableBidReasonString,
        RenterName,
        PaidUntilString,
        PaidUntilStringMulti,
        IsOwnHouse,
        DisableMoveOutReasonString,
        DisableTransferReasonString,
        TransferTimestampString,
        TransferTimestampStringMulti,
        NewOwnerName,
        HasNewOwnerAccepted,
        TransferPrice,
        IsHouseOfferedToMe,
        DisableAcceptTransferReasonString,
        DisableRejectTransferReasonString,
        DisableCancelTransferReasonString,
        MoveOutTimestampString,
        MoveOutTimestampStringMulti,
        DisableCancelMoveOutReasonString
    };

    using TSimpleVectorAbstractListModel::TSimpleVectorAbstractListModel;

    const std::vector<cyclopedia::THouseInformation>& getHouses() const { return entries; }
    /// With the world's adjustment.
    quint32 rentOf(const cyclopedia::THouseInformation& house) const;
    void setRentAdjustmentFactor(double factor);

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const cyclopedia::THouseInformation& house, int role) const override;

    cyclopedia::TCharacterHousesInformation characterHouses;
    cyclopedia::THousesLimits limits;

private:
    double rentAdjustmentFactor = 1;
};

/// Filters the houses by town, state and kind, and sorts them.
class THousesSortProxyModel : public QSortFilterProxyModel {
    Q_OBJECT
    Q_PROPERTY(int houseIdEnumValue READ houseIdEnumValue CONSTANT)

public:
    using EHouseType = qmlcomponents::TVelmoEnumsQmlType::EHouseType;
    using EHousSortOrder = qmlcomponents::TVelmoEnumsQmlType::EHousSortOrder;

    explicit THousesSortProxyModel(QObject* parent);

    THousesModel& getHousesModel() { return model; }
    int houseIdEnumValue() const { return THousesModel::HouseId; }

    // The setters tell it only when something is new.
    /// Empty for all towns; the name of "my houses" lists what the character has, bids on or is offered.
    QString getTownFilter() const { return townFilter; }
    void setTownFilter(const QString& town);
    /// Auctioned, Rented or AllStates.
    cyclopedia::EHouseState getStateFilter() const { return stateFilter; }
    void setStateFilter(cyclopedia::EHouseState state);
    EHouseType getHouseTypeFilter() const { return houseTypeFilter; }
    void setHouseTypeFilter(EHouseType type);
    EHousSortOrder getSortOrder() const { return sortOrder; }
    void setSortOrder(EHousSortOrder order);

signals:
    void townFilterChanged();
    void stateFilterChanged();
    void houseTypeFilterChanged();
    void sortOrderChanged();

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

private:
    template <typename TValue>
    void set(TValue& member, const TValue& value, void (THousesSortProxyModel::*changed)());
    bool passesTown(const cyclopedia::THouseInformation& house) const;
    bool passesState(cyclopedia::EHouseState state) const;

    THousesModel model;
    QCollator collator;
    QString townFilter;
    cyclopedia::EHouseState stateFilter = cyclopedia::EHouseState::AllStates;
    EHouseType houseTypeFilter = EHouseType::HouseTypeHouseOrFlat;
    EHousSortOrder sortOrder = EHousSortOrder::HouseSortByName;
};

}
