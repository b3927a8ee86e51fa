#pragma once

#include "qmlcomponents/velmoenumsqmltype.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

#include <QSortFilterProxyModel>

namespace velmo::gamewindow {

/// An outfit, a mount or a summon to choose.
struct TCustomiseCharacterOutfitData {
    using EOutfitSource = qmlcomponents::TVelmoEnumsQmlType::EOutfitSource;
    using EOutfitType = qmlcomponents::TVelmoEnumsQmlType::EOutfitType;

    static constexpr quint8 FirstAddOn = 1;
    static constexpr quint8 SecondAddOn = 2;

    quint16 id = 0;
    QString name;
    quint8 addOns = 0;
    EOutfitSource outfitSource = EOutfitSource::OutfitSourceStandard;
    EOutfitType outfitType = EOutfitType::OutfitTypeOwned;
    /// The offer of the store that sells it.
    quint32 offerId = 0;
    bool canBeColorized = false;
    /// An EOutfitGender of TSelectOutfitDialogController.
    int outfitGender = 0;
    /// Its own id for an outfit that all wear alike.
    quint16 otherGenderOutfitId = 0;
};

class TCustomiseCharacterModel : public shared::TSimpleVectorAbstractListModel<TCustomiseCharacterOutfitData> {
public:
    enum ERole {
        OutfitID = Qt::UserRole + 1,
        OutfitName,
        OutfitSource,
        OutfitType,
        FirstAddOn,
        SecondAddOn,
        CanBeColorized,
        OfferID,
        OutfitGender,
        OtherGenderOutfitID
    };

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const TCustomiseCharacterOutfitData& entry, int role) const override;

    const std::vector<TCustomiseCharacterOutfitData>& getEntries() const { return entries; }
};

/// One list of the outfit dialog: first what the character owns, then what is not to be had, then what the store sells.
class TCustomizeCharacterSortProxyModel : public QSortFilterProxyModel {
    Q_OBJECT
    Q_PROPERTY(bool showOnlyOwnOutfits READ getShowOnlyOwnOutfits WRITE setShowOnlyOwnOutfits NOTIFY filterChanged)
    Q_PROPERTY(int numberOfOwnedOutfits READ getNumberOfOwnedOutfits CONSTANT)

public:
    explicit TCustomizeCharacterSortProxyModel(QObject* parent = nullptr);

    void setEntries(std::vector<TCustomiseCharacterOutfitData> entries);

    bool getShowOnlyOwnOutfits() const { return showOnlyOwnOutfits; }
    void setShowOnlyOwnOutfits(bool onlyOwn);
    int getNumberOfOwnedOutfits() const;

signals:
    void filterChanged();

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

private:
    TCustomiseCharacterModel model;
    bool showOnlyOwnOutfits = false;
};

}
