#pragma once

#include "gamewindow/cyclopedia/charmquestion.h"
#include "gamewindow/cyclopedia/icyclopediadialogtab.h"
#include "gamewindow/cyclopedia/qmlmonsters.h"
#include "gamewindow/qmlrows.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::gamewindow {

struct TCyclopediaServices;

/// A charm in the list. News of the server and a change of the player's purse replace it; only the creature moves.
class TQmlMonsterBonusEffect : public QObject {
    Q_OBJECT
    Q_PROPERTY(int id READ id CONSTANT)
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(QString description READ description CONSTANT)
    Q_PROPERTY(QString imageSource READ imageSource CONSTANT)
    Q_PROPERTY(QString resourceCostString READ resourceCostString CONSTANT)
    Q_PROPERTY(bool notEnoughResource READ notEnoughResource CONSTANT)
    Q_PROPERTY(bool unlocked READ unlocked CONSTANT)
    Q_PROPERTY(bool assigned READ assigned CONSTANT)
    Q_PROPERTY(int assignedMonsterRaceID READ assignedMonsterRaceID CONSTANT)
    Q_PROPERTY(bool hasAppearanceInstance READ hasAppearanceInstance NOTIFY monsterAppearanceInstanceChanged)
    Q_PROPERTY(
        QVariant monsterAppearanceInstance MEMBER monsterAppearanceInstance NOTIFY monsterAppearanceInstanceChanged)

public:
    /// What the player has to unlock charms and to take them off.
    struct TPurse {
        qint64 bonusPoints = 0;
        qint64 gold = 0;

        bool operator==(const TPurse&) const = default;
    };

    TQmlMonsterBonusEffect(cyclopedia::TMonsterBonusEffect effect, const TPurse& purse);

    const cyclopedia::TMonsterBonusEffect& getEffect() const { return effect; }
    void setSpriteInfo(const TQmlMonsterRace::TSpriteInfo& spriteInfo);

    int id() const { return effect.id; }
    QString name() const { return effect.name; }
    QString description() const { return effect.description; }
    QString imageSource() const;
    /// In bonus points until it is unlocked, then in gold. Several forms, of which a text shows the first that fits.
    QString resourceCostString() const;
    bool notEnoughResource() const { return !isAffordable; }
    bool unlocked() const { return effect.isUnlocked; }
    bool assigned() const { return effect.assignedRace != 0; }
    int assignedMonsterRaceID() const { return effect.assignedRace; }
    bool hasAppearanceInstance() const { return !monsterAppearanceInstance.isNull(); }

signals:
    void monsterAppearanceInstanceChanged();

private:
    const cyclopedia::TMonsterBonusEffect effect;
    const bool isAffordable;
    QVariant monsterAppearanceInstance;
};

/// A creature that a charm can be assigned to.
class TQmlMonsterInfo : public QObject {
    Q_OBJECT
    Q_PROPERTY(int id MEMBER id CONSTANT)
    Q_PROPERTY(QString name MEMBER name CONSTANT)

public:
    TQmlMonsterInfo(cyclopedia::TMonsterRaceID race, QString name) : id(race), name(std::move(name)) {}

    const int id;
    const QString name;
};

/// The charms: unlocks them, and assigns them to creatures that the player knows completely. Each change is confirmed
/// first, and shows once the server has answered.
class TMonsterBonusEffectsDialogController : public ICyclopediaDialogTab {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> monsterBonusEffects READ monsterBonusEffects NOTIFY qmlMonsterBonusEffectsChanged)
    Q_PROPERTY(QList<QObject*> monsterInfos READ monsterInfos NOTIFY qmlMonsterInfosChanged)
    Q_PROPERTY(int temporarySelectedMonsterRaceID READ temporarySelectedMonsterRaceID WRITE
                   setTemporarySelectedMonsterRaceID NOTIFY qmlTemporarySelectedMonsterOutfitChanged)
    Q_PROPERTY(QVariant temporarySelectedMonsterOutfit READ temporarySelectedMonsterOutfit NOTIFY
                   qmlTemporarySelectedMonsterOutfitChanged)
    Q_PROPERTY(int temporarySelectedMonsterIndex READ temporarySelectedMonsterIndex WRITE
                   setTemporarySelectedMonsterIndex NOTIFY qmlTemporarySelectedMonsterIndexChanged)
    Q_PROPERTY(bool canAssignMoreBonusEffects READ canAssignMoreBonusEffects NOTIFY qmlMonsterBonusEffectsChanged)
    Q_PROPERTY(QString unassignedMonstersNameFilter READ unassignedMonstersNameFilter WRITE
                   setUnassignedMonstersNameFilter NOTIFY qmlUnassignedMonstersNameFilterChanged)
    Q_PROPERTY(QString remainingAssignments READ remainingAssignments NOTIFY qmlStoreButtonTooltipChanged)
    Q_PROPERTY(QString storeButtonTooltip READ storeButtonTooltip NOTIFY qmlStoreButtonTooltipChanged)
    Q_PROPERTY(bool showStoreButtonTooltip READ showStoreButtonTooltip NOTIFY qmlStoreButtonTooltipChanged)
    Q_PROPERTY(int selectedBonusEffectId READ selectedBonusEffectId WRITE setSelectedBonusEffectId NOTIFY
                   qmlSelectedBonusEffectIdChanged)

public:
    explicit TMonsterBonusEffectsDialogController(const TCyclopediaServices& services);

    void setGameSession(const std::shared_ptr<game::IGameSession>& newSession) override;
    void setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage) override;
    TCyclopediaDialogContext captureContext() const override;

    QList<QObject*> monsterBonusEffects() const { return listOf(effects); }
    QList<QObject*> monsterInfos() const { return listOf(monsters); }
    bool canAssignMoreBonusEffects() const;
    /// How many charms can still be assigned; empty without a limit, and before the server has told.
    QString remainingAssignments() const;

public slots:
    void showDialogTab() override;
    void hideDialogTab() override;
    void restoreContext(const velmo::gamewindow::TCyclopediaDialogContext& CyclopediaContext) override;

    int temporarySelectedMonsterRaceID() const { return selectedRace; }
    void setTemporarySelectedMonsterRaceID(int MonsterRaceID);
    QVariant temporarySelectedMonsterOutfit() const { return selectedOutfit; }
    int temporarySelectedMonsterIndex() const { return selectedMonsterIndex; }
    void setTemporarySelectedMonsterIndex(int Index);
    QString unassignedMonstersNameFilter() const { return nameFilter; }
    void setUnassignedMonstersNameFilter(const QString& Value);
    /// The remaining assignments, and what would allow more.
    QString storeButtonTooltip() const;
    bool showStoreButtonTooltip() const { return assignmentLimit() != ELimit::None; }
    /// These two speak of places in the list of charms.
    int selectedBonusEffectId() const;
    void setSelectedBonusEffectId(int BonusEffectID);

    void unlockBonusEffect(int BonusEffectID);
    void clearBonusEffect(int BonusEffectID);
    void assignBonusEffectToMonster(int BonusEffectID, int monsterRaceID);
    QString findMonsterNameByRaceID(int RaceID) const;
    void onStoreButtonClicked();

signals:
    void qmlMonsterBonusEffectsChanged();
    void qmlMonsterInfosChanged();
    void qmlTemporarySelectedMonsterOutfitChanged();
    void qmlTemporarySelectedMonsterIndexChanged();
    void qmlUnassignedMonstersNameFilterChanged();
    void qmlStoreButtonTooltipChanged();
    void qmlSelectedBonusEffectIdChanged();

private:
    /// Who pays for the game can assign more charms, and who has the expansion all of them.
    enum class ELimit { OfFreeAccount, OfPremium, None };

    void onMonsterBonusEffectsChanged();
    void onPurseChanged();
    void onRemainingNumberOfAssignableBonusEffectsChanged();
    void onFullyUnlockedMonsterRaceInformationChanged();
    void onMonsterAppearanceInstanceChanged(cyclopedia::TMonsterRaceID race,
                                            const TQmlMonsterRace::TSpriteInfo& spriteInfo);

    ELimit assignmentLimit() const;
    TQmlMonsterBonusEffect::TPurse purseOfPlayer() const;
    void showCreatureOf(TQmlMonsterBonusEffect& effect);
    void holdLooks();

    static constexpr quint8 NoBonusEffect = 255;

    std::shared_ptr<game::IGameSession> session;
    std::shared_ptr<game::TPremiumTimeStorage> premiumTime;
    shared::TQtConnectionManager sessionConnections;
    shared::TQtConnectionManager premiumConnections;

    TQmlRows<TQmlMonsterBonusEffect> effects;
    TQmlRows<TQmlMonsterInfo> monsters;
    /// Of the creatures that are seen: the storage only moves those that somebody holds.
    std::vector<std::shared_ptr<appearances::TOutfitAppearanceInstance>> shownLooks;
    TQmlMonsterBonusEffect::TPurse purse;

    cyclopedia::TMonsterRaceID selectedRace = 0;
    QVariant selectedOutfit;
    int selectedMonsterIndex = 0;
    quint8 selectedBonusEffect = NoBonusEffect;
    QString nameFilter;

    TCharmQuestion question;
};

}
