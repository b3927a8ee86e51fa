#pragma once

#include "game/blessings.h"
#include "game/blessingsprotocolmessagehandler.h"
#include "game/premiumtimestorage.h"

#include <QStringList>

namespace velmo::game {

class TQmlBlessingWithCharges : public QObject {
    Q_OBJECT
    Q_PROPERTY(int blessingId MEMBER blessing CONSTANT)
    Q_PROPERTY(QString blessingName READ name CONSTANT)
    Q_PROPERTY(QString blessingImage READ image CONSTANT)
    Q_PROPERTY(int blessingCharges MEMBER charges CONSTANT)
    Q_PROPERTY(int blessingChargesFromStore MEMBER chargesFromStore CONSTANT)

public:
    TQmlBlessingWithCharges(const TBlessingsDialogInfo::TCharges& count, QObject* parent)
        : QObject(parent), blessing(count.blessing), charges(count.charges), chargesFromStore(count.chargesFromStore)
    {
    }

    QString name() const { return blessingName(blessing); }
    QString image() const;

private:
    const int blessing;
    const int charges;
    const int chargesFromStore;
};

class TQmlBlessingHistoryEntry : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString timestamp READ timestamp CONSTANT)
    Q_PROPERTY(bool blessingWasGained READ blessingWasGained CONSTANT)
    Q_PROPERTY(QString description READ description CONSTANT)

public:
    TQmlBlessingHistoryEntry(TBlessingsDialogInfo::THistoryEntry entry, QObject* parent)
        : QObject(parent), entry(std::move(entry))
    {
    }

    /// In local time.
    QString timestamp() const;
    bool blessingWasGained() const { return entry.wasGained; }
    QString description() const { return entry.description; }

private:
    const TBlessingsDialogInfo::THistoryEntry entry;
};

/// One answer of the server, put into the rows and sentences of the blessings dialog. It owns the rows.
class TQmlBlessingDialogData : public QObject {
    Q_OBJECT
    /// Without the adventurer's blessing, which has a sentence in deathPenaltyText.
    Q_PROPERTY(QList<QObject*> blessingsWithCharges MEMBER blessingsWithCharges CONSTANT)
    Q_PROPERTY(QList<QObject*> blessingHistory MEMBER blessingHistory CONSTANT)
    /// With it the character needs no other.
    Q_PROPERTY(bool hasAdventurersBlessing READ hasAdventurersBlessing CONSTANT)
    Q_PROPERTY(bool isPremium READ isPremium NOTIFY premiumStatusChanged)
    Q_PROPERTY(QString promotionLossReductionText READ promotionLossReductionText NOTIFY premiumStatusChanged)
    Q_PROPERTY(QStringList deathPenaltyText READ deathPenaltyText CONSTANT)

public:
    TQmlBlessingDialogData(const TBlessingsDialogInfo& info, std::shared_ptr<const TPremiumTimeStorage> premiumTime);

    bool isPremium() const { return premiumTime->isPremium(); }
    QString promotionLossReductionText() const;
    QStringList deathPenaltyText() const;
    bool hasAdventurersBlessing() const;

signals:
    void premiumStatusChanged();

private:
    const TBlessingsDialogInfo info;
    QList<QObject*> blessingsWithCharges;
    QList<QObject*> blessingHistory;
    const std::shared_ptr<const TPremiumTimeStorage> premiumTime;
};

}
