#pragma once

#include "gamewindow/qmlrows.h"
#include "imbuing/imbuingstorage.h"
#include "qmlcomponents/objectlook.h"

namespace velmo::gamewindow {

/// One of the three places for an imbuement that the dialog shows, whether the object has it or not.
class TQmlImbuementSlots : public QObject {
    Q_OBJECT
    Q_PROPERTY(int slotId MEMBER slotId CONSTANT)
    Q_PROPERTY(bool isActiveInUi MEMBER isActiveInUi CONSTANT)
    Q_PROPERTY(bool isAvailableForImbuement MEMBER isAvailableForImbuement CONSTANT)
    Q_PROPERTY(QString imageSource MEMBER imageSource CONSTANT)

public:
    int slotId = 0;
    bool isActiveInUi = false;
    bool isAvailableForImbuement = false;
    QString imageSource;
};

class TQmlAstralSource : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(velmo::qmlcomponents::TObjectLook look MEMBER look CONSTANT)
    /// What the player has of what is needed.
    Q_PROPERTY(QString resourceString MEMBER resourceString CONSTANT)
    Q_PROPERTY(bool hasEnoughToImbue MEMBER hasEnoughToImbue CONSTANT)

public:
    QString name;
    qmlcomponents::TObjectLook look;
    QString resourceString;
    bool hasEnoughToImbue = true;
};

/// An imbuement with its price and what the player has of its sources.
class TQmlImbuementData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(QString description READ description CONSTANT)
    Q_PROPERTY(QString imageSource READ imageSource CONSTANT)
    Q_PROPERTY(QString totalDuration READ totalDuration CONSTANT)
    Q_PROPERTY(bool premiumOnly READ premiumOnly CONSTANT)
    Q_PROPERTY(QString successRateString READ successRateString CONSTANT)
    Q_PROPERTY(double goldCost READ goldCost CONSTANT)
    Q_PROPERTY(QString goldCostString READ goldCostString CONSTANT)
    Q_PROPERTY(double goldPlusProtectionGoldCost READ goldPlusProtectionGoldCost CONSTANT)
    Q_PROPERTY(QString goldPlusProtectionGoldCostString READ goldPlusProtectionGoldCostString CONSTANT)
    /// Always three; the unused ones have no name.
    Q_PROPERTY(QList<QObject*> astralSources READ astralSources CONSTANT)
    Q_PROPERTY(bool enoughAstralSourcesForImbuement READ enoughAstralSourcesForImbuement CONSTANT)
    /// There is nothing to choose.
    Q_PROPERTY(bool isDummyWhenNoImbuementAvailable READ isDummyWhenNoImbuementAvailable CONSTANT)

public:
    static constexpr int ShownSources = 3;

    TQmlImbuementData(imbuing::TImbuement imbuement, const imbuing::TImbuingStorage& storage);

    QString name() const { return imbuement.name; }
    QString description() const { return imbuement.description; }
    QString imageSource() const;
    QString totalDuration() const;
    bool premiumOnly() const { return imbuement.premiumOnly; }
    QString successRateString() const { return QStringLiteral("%1%").arg(imbuement.successPercent); }
    // Whole numbers, of which some are larger than an int.
    double goldCost() const { return imbuement.goldCost; }
    QString goldCostString() const;
    double goldPlusProtectionGoldCost() const { return goldCost() + imbuement.protectionGoldCost; }
    QString goldPlusProtectionGoldCostString() const;
    QList<QObject*> astralSources() const { return listOf(sources); }
    bool enoughAstralSourcesForImbuement() const { return hasEnoughSources; }
    bool isDummyWhenNoImbuementAvailable() const { return imbuement.id == 0; }

private:
    const imbuing::TImbuement imbuement;
    TQmlRows<TQmlAstralSource> sources;
    bool hasEnoughSources = false;
};

/// What is left of an imbuement that an object has.
class TQmlExistingImbuement : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString remainingDuration READ remainingDuration CONSTANT)
    /// 1.0 is the whole time.
    Q_PROPERTY(double remainingDurationPercentage READ remainingDurationPercentage CONSTANT)
    Q_PROPERTY(double clearingGoldCost READ clearingGoldCost CONSTANT)
    Q_PROPERTY(QString clearingGoldCostString READ clearingGoldCostString CONSTANT)

public:
    explicit TQmlExistingImbuement(imbuing::TImbuingSlot slot) : slot(std::move(slot)) {}

    QString remainingDuration() const;
    double remainingDurationPercentage() const;
    double clearingGoldCost() const { return slot.clearingGoldCost; }
    QString clearingGoldCostString() const;

private:
    const imbuing::TImbuingSlot slot;
};

}
