#pragma once

#include "cyclopedia/characterinforecords.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

#include <QColor>
#include <QSortFilterProxyModel>

namespace velmo::gamewindow {

struct TOutfitMountSummonSkin {
    enum EKind { Outfit, Mount, SummonSkin };

    EKind kind = Outfit;
    cyclopedia::TCharacterInfoPlayerOutfitData data;
};

/// All that a character can wear, ride and summon: "OutfitsMountsSummonSkinsModel".
class TOutfitsMountsSummonSkinsModel : public shared::TSimpleVectorAbstractListModel<TOutfitMountSummonSkin> {
    Q_OBJECT

public:
    enum EOutfitMountSummonSkinSource { Standard, Quest, Store };
    Q_ENUM(EOutfitMountSummonSkinSource)

    enum ERole {
        OutfitID = Qt::UserRole + 1,
        Name,
        Source,
        OfferID,
        HasFirstAddon,
        HasSecondAddon,
        IsOutfit,
        IsMount,
        IsSummonSkin
    };

    const std::vector<TOutfitMountSummonSkin>& getEntries() const { return entries; }
    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const TOutfitMountSummonSkin& entry, int role) const override;
};

/// Shows one kind, from one source or all: "OutfitMountSummonSkinsListDataModelSortFilterProxy". Rows keep their order.
class TOutfitMountSummonSkinsListDataModelSortFilterProxy : public QSortFilterProxyModel {
    Q_OBJECT
    Q_PROPERTY(EQmlOutfitMountTypeFilter typeFilter MEMBER typeFilter WRITE setTypeFilter NOTIFY typeFilterChanged)
    Q_PROPERTY(
        EQmlOutfitMountSourceFilter sourceFilter MEMBER sourceFilter WRITE setSourceFilter NOTIFY sourceFilterChanged)
    Q_PROPERTY(QColor headColor READ headColor NOTIFY headColorIndexChanged)
    Q_PROPERTY(QColor torsoColor READ torsoColor NOTIFY torsoColorIndexChanged)
    Q_PROPERTY(QColor legsColor READ legsColor NOTIFY legsColorIndexChanged)
    Q_PROPERTY(QColor detailColor READ detailColor NOTIFY detailColorIndexChanged)

public:
    enum EQmlOutfitMountTypeFilter { Outfits, Mounts, SummonSkins };
    Q_ENUM(EQmlOutfitMountTypeFilter)
    enum EQmlOutfitMountSourceFilter { All, Standard, Quest, Store };
    Q_ENUM(EQmlOutfitMountSourceFilter)

    TOutfitMountSummonSkinsListDataModelSortFilterProxy() { setSourceModel(&source); }

    void setEntries(const cyclopedia::TOutfitsMountsSummonSkinsStorage& storage);

    void setTypeFilter(EQmlOutfitMountTypeFilter type);
    /// No mount is standard, and no summon skin is sold: these two change nothing.
    void setSourceFilter(EQmlOutfitMountSourceFilter source);

    const appearances::TOutfitConfiguration& getOutfitColors() const { return outfitColors; }
    const appearances::TOutfitConfiguration& getMountColors() const { return mountColors; }
    // Those of the shown kind; summons are black.
    QColor headColor() const { return colorOf(&appearances::TOutfitConfiguration::headColor); }
    QColor torsoColor() const { return colorOf(&appearances::TOutfitConfiguration::torsoColor); }
    QColor legsColor() const { return colorOf(&appearances::TOutfitConfiguration::legsColor); }
    QColor detailColor() const { return colorOf(&appearances::TOutfitConfiguration::detailColor); }

signals:
    void typeFilterChanged();
    void sourceFilterChanged();
    void headColorIndexChanged();
    void torsoColorIndexChanged();
    void legsColorIndexChanged();
    void detailColorIndexChanged();

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;

private:
    QColor colorOf(quint8 appearances::TOutfitConfiguration::*part) const;
    void announceColors();

    TOutfitsMountsSummonSkinsModel source;
    EQmlOutfitMountTypeFilter typeFilter = Outfits;
    EQmlOutfitMountSourceFilter sourceFilter = All;
    appearances::TOutfitConfiguration outfitColors;
    appearances::TOutfitConfiguration mountColors;
};

}
