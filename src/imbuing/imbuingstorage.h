#pragma once

#include <QObject>
#include <vector>

namespace velmo::imbuing {

/// So many pieces of an object that imbuing consumes.
struct TAstralSourceAmount {
    quint16 objectTypeId = 0;
    qint32 count = 0;
    /// Empty for what the player has.
    QString name{};

    bool operator==(const TAstralSourceAmount&) const = default;
};

/// A bonus that can be bound to an object for a time.
struct TImbuement {
    /// 0 for none.
    quint32 id = 0;
    QString name{};
    QString description{};
    QString category{};
    quint32 iconId = 0;
    quint64 totalSeconds = 0;
    std::vector<TAstralSourceAmount> astralSources{};
    quint32 goldCost = 0;
    /// Added to the price for a protection charm, with which the attempt can't fail.
    quint32 protectionGoldCost = 0;
    int successPercent = 0;
    bool premiumOnly = false;
};

struct TImbuingSlot {
    bool isEmpty() const { return imbuement.id == 0; }

    TImbuement imbuement{};
    quint64 remainingSeconds = 0;
    quint32 clearingGoldCost = 0;
};

/// What the server told last of the object that is being imbued.
struct TImbuingData {
    quint16 objectTypeId = 0;
    std::vector<TImbuingSlot> imbuingSlots{};
    /// On offer for this object.
    std::vector<TImbuement> imbuements{};
    /// What the player has.
    std::vector<TAstralSourceAmount> astralSources{};
};

class TImbuingStorage : public QObject {
    Q_OBJECT

public:
    const TImbuingData& getData() const { return data; }
    void setData(TImbuingData newData);

    /// Null for an imbuement that isn't on offer.
    const TImbuement* findImbuement(quint32 id) const;
    /// By name, each once.
    QStringList getImbuementCategories() const;
    std::vector<TImbuement> getImbuementsForCategory(const QString& category) const;
    qint32 getAstralSourceCount(quint16 objectTypeId) const;
    bool hasEnoughAstralSources(const TImbuement& imbuement) const;

signals:
    void imbuingDataChanged();

private:
    TImbuingData data;
};

}
