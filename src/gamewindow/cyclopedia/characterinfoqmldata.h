#pragma once

#include "cyclopedia/characterinfostorage.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

#include <QColor>
#include <QUrl>

/// What the pages of a character show, as documents read it. New data make new objects.
namespace velmo::gamewindow {

class TCharacterBaseQmlInfo : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(QString title READ title CONSTANT)
    Q_PROPERTY(QString vocation READ vocation CONSTANT)
    Q_PROPERTY(int level READ level CONSTANT)
    Q_PROPERTY(int outfitID READ outfitID CONSTANT)
    Q_PROPERTY(QColor headColor READ headColor CONSTANT)
    Q_PROPERTY(QColor torsoColor READ torsoColor CONSTANT)
    Q_PROPERTY(QColor legsColor READ legsColor CONSTANT)
    Q_PROPERTY(QColor detailColor READ detailColor CONSTANT)
    Q_PROPERTY(bool firstAddon READ firstAddon CONSTANT)
    Q_PROPERTY(bool secondAddon READ secondAddon CONSTANT)
    Q_PROPERTY(bool isTournamentCharacter READ isTournamentCharacter CONSTANT)
    Q_PROPERTY(bool isOwnCharacter READ isOwnCharacter CONSTANT)

public:
    explicit TCharacterBaseQmlInfo(const cyclopedia::TCharacterInfoBaseData& data) : data(data) {}

    QString name() const { return data.name; }
    QString title() const { return data.title; }
    QString vocation() const { return data.vocation; }
    int level() const { return data.level; }
    int outfitID() const { return data.lookType; }
    QColor headColor() const;
    QColor torsoColor() const;
    QColor legsColor() const;
    QColor detailColor() const;
    bool firstAddon() const { return data.outfit.firstAddOn; }
    bool secondAddon() const { return data.outfit.secondAddOn; }
    bool isTournamentCharacter() const { return data.isTournamentCharacter; }
    bool isOwnCharacter() const { return data.isOwnCharacter; }

private:
    const cyclopedia::TCharacterInfoBaseData data;
};

class TAccountBadgesModel : public shared::TSimpleVectorAbstractListModel<friends::TAccountBadge> {
public:
    enum ERole { BadgeId = Qt::UserRole + 1, BadgeName, BadgeIcon };

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const friends::TAccountBadge& badge, int role) const override;
};

class TAccountInfoQmlData : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool canShowAccountInfos READ canShowAccountInfos CONSTANT)
    Q_PROPERTY(bool isOnline READ isOnline CONSTANT)
    Q_PROPERTY(bool isPremium READ isPremium CONSTANT)
    Q_PROPERTY(QString loyaltyTitle READ loyaltyTitle CONSTANT)
    Q_PROPERTY(QObject* accountBadges READ accountBadges CONSTANT)

public:
    explicit TAccountInfoQmlData(const std::shared_ptr<const cyclopedia::TAccountInfosStorage>& data) : data(data)
    {
        badges.setEntries(data->badges);
    }

    bool canShowAccountInfos() const { return data->canShowAccountInfos; }
    bool isOnline() const { return data->isOnline; }
    bool isPremium() const { return data->isPremium; }
    QString loyaltyTitle() const { return data->loyaltyTitle; }
    QObject* accountBadges() { return &badges; }

private:
    const std::shared_ptr<const cyclopedia::TAccountInfosStorage> data;
    TAccountBadgesModel badges;
};

/// By how much the equipment changes the damage of one type.
class TDamageReductionQmlData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString damageTypeName READ damageTypeName CONSTANT)
    Q_PROPERTY(int reductionPercent READ reductionPercent CONSTANT)
    Q_PROPERTY(QString reductionPercentString READ reductionPercentString CONSTANT)
    Q_PROPERTY(QUrl iconSource READ iconSource CONSTANT)

public:
    TDamageReductionQmlData(int damageType, int percent) : damageType(damageType), percent(percent) {}

    QString damageTypeName() const;
    int reductionPercent() const { return percent; }
    QString reductionPercentString() const;
    QUrl iconSource() const;

private:
    const int damageType;
    const int percent;
};

class TCombatStatsQmlData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString attackValueString READ attackValueString CONSTANT)
    Q_PROPERTY(QUrl attackTypeImageSource READ attackTypeImageSource CONSTANT)
    Q_PROPERTY(QString attackTypeName READ attackTypeName CONSTANT)
    Q_PROPERTY(bool hasSpecialAttackConversion READ hasSpecialAttackConversion CONSTANT)
    Q_PROPERTY(QString specialAttackConversionString READ specialAttackConversionString CONSTANT)
    Q_PROPERTY(QString specialAttackTypeName READ specialAttackTypeName CONSTANT)
    Q_PROPERTY(QUrl specialAttackTypeImageSource READ specialAttackTypeImageSource CONSTANT)
    Q_PROPERTY(QString defenseValueString READ defenseValueString CONSTANT)
    Q_PROPERTY(QString armorValueString READ armorValueString CONSTANT)
    Q_PROPERTY(int currentBlessings READ currentBlessings CONSTANT)
    Q_PROPERTY(int maxBlessings READ maxBlessings CONSTANT)
    Q_PROPERTY(QString blessingButtonColor READ blessingButtonColor CONSTANT)
    Q_PROPERTY(QList<QObject*> damageReductions READ damageReductions CONSTANT)

public:
    explicit TCombatStatsQmlData(std::shared_ptr<const cyclopedia::TCombatPlayerStatisticsProvider> statistics);

    QString attackValueString() const { return number(message().attack_value()); }
    QUrl attackTypeImageSource() const;
    QString attackTypeName() const;
    bool hasSpecialAttackConversion() const { return message().special_attack_conversion() > 0; }
    QString specialAttackConversionString() const;
    QString specialAttackTypeName() const;
    QUrl specialAttackTypeImageSource() const;
    QString defenseValueString() const { return number(message().defense_value()); }
    QString armorValueString() const { return number(message().armor_value()); }
    int currentBlessings() const { return int(message().current_blessings()); }
    int maxBlessings() const { return int(message().max_blessings()); }
    /// A part of the name of the button's pictures.
    QString blessingButtonColor() const;
    QList<QObject*> damageReductions() const;

private:
    static QString number(quint32 value);
    const cyclopedia::TCombatPlayerStatisticsProvider::TMessage& message() const { return statistics->getMessage(); }

    const std::shared_ptr<const cyclopedia::TCombatPlayerStatisticsProvider> statistics;
    std::vector<std::unique_ptr<TDamageReductionQmlData>> reductions;
};

class TDeathQmlData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString timestamp READ timestamp CONSTANT)
    Q_PROPERTY(QString description READ description CONSTANT)

public:
    explicit TDeathQmlData(const cyclopedia::TCharacterInfoDeathData& death) : death(death) {}

    QString timestamp() const;
    QString description() const { return death.description; }

private:
    const cyclopedia::TCharacterInfoDeathData death;
};

class TKillQmlData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString timestamp READ timestamp CONSTANT)
    Q_PROPERTY(QString description READ description CONSTANT)
    Q_PROPERTY(QString unjustified READ unjustified CONSTANT)
    Q_PROPERTY(int unjustifiedCode READ unjustifiedCode CONSTANT)

public:
    explicit TKillQmlData(const cyclopedia::TCharacterInfoKillData& kill) : kill(kill) {}

    QString timestamp() const;
    QString description() const { return kill.description; }
    QString unjustified() const;
    int unjustifiedCode() const { return int(kill.kind); }

private:
    const cyclopedia::TCharacterInfoKillData kill;
};

class TSimpleNameAndCountModel : public shared::TSimpleVectorAbstractListModel<cyclopedia::TNameAndCount> {
public:
    enum ERole { Name = Qt::UserRole + 1, Count };

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const cyclopedia::TNameAndCount& entry, int role) const override;
};

class THouseItemModel : public shared::TSimpleVectorAbstractListModel<cyclopedia::THouseItem> {
public:
    enum ERole { AppearanceTypeID = Qt::UserRole + 1, Name, Count };

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const cyclopedia::THouseItem& item, int role) const override;
};

class TStorePurchasesQmlData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString remainingStoreXpBoost READ remainingStoreXpBoost CONSTANT)
    Q_PROPERTY(QString remainingDailyRewardXpBoost READ remainingDailyRewardXpBoost CONSTANT)
    Q_PROPERTY(QObject* storeBlessings READ storeBlessings CONSTANT)
    Q_PROPERTY(int preySlots READ preySlots CONSTANT)
    Q_PROPERTY(int preyWildcards READ preyWildcards CONSTANT)
    Q_PROPERTY(int collectionTokens READ collectionTokens CONSTANT)
    Q_PROPERTY(int hirelings READ hirelings CONSTANT)
    Q_PROPERTY(bool hasCharmExpansion READ hasCharmExpansion CONSTANT)
    Q_PROPERTY(QStringList hirelingJobs READ hirelingJobs CONSTANT)
    Q_PROPERTY(QObject* hirelingOutfits READ hirelingOutfits CONSTANT)
    Q_PROPERTY(QObject* houseItems READ houseItems CONSTANT)

public:
    explicit TStorePurchasesQmlData(const std::shared_ptr<const cyclopedia::TStorePurchasesStorage>& data);

    QString remainingStoreXpBoost() const;
    QString remainingDailyRewardXpBoost() const;
    QObject* storeBlessings() { return &blessingsModel; }
    int preySlots() const { return data->preySlots; }
    int preyWildcards() const { return data->preyWildcards; }
    int collectionTokens() const { return data->collectionTokens; }
    int hirelings() const { return data->hirelings; }
    bool hasCharmExpansion() const { return data->hasCharmExpansion; }
    QStringList hirelingJobs() const { return data->hirelingJobs; }
    QObject* hirelingOutfits() { return &hirelingOutfitsModel; }
    QObject* houseItems() { return &houseItemsModel; }

private:
    const std::shared_ptr<const cyclopedia::TStorePurchasesStorage> data;
    TSimpleNameAndCountModel blessingsModel;
    TSimpleNameAndCountModel hirelingOutfitsModel;
    THouseItemModel houseItemsModel;
};

}
