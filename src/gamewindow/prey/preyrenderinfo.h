#pragma once

#include "gamewindow/prey/preyracemodels.h"
#include "gamewindow/qmlrows.h"
#include "input/gameaction.h"

#include <QVariant>

namespace velmo::gamewindow {

/// May be two variants of a text, the shorter one behind a separator.
QString preyRerollTimeText(qint64 seconds);
/// From 1 down to 0 when the free list comes.
double preyRerollProgress(qint64 seconds);
/// In milliseconds, how often open pages bring both up to date.
inline constexpr int FreeListInterval = 7000;

/// A creature that the player can choose as his prey.
class TListRerollEntryInfo : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString monsterName READ monsterName CONSTANT)
    Q_PROPERTY(QVariant monsterIcon READ monsterIcon NOTIFY monsterIconChanged)

public:
    explicit TListRerollEntryInfo(prey::TPreyMonsterInfo monster) : monster(std::move(monster)) {}

    QString monsterName() const { return monster.name; }
    QVariant monsterIcon() const;

signals:
    void monsterIconChanged();

private:
    const prey::TPreyMonsterInfo monster;
};

/// One prey slot as documents see it, in the dialog and in the widget. Where a click costs something it only asks; who
/// shows a question hears of it by a signal.
class TPreyRenderInfo : public QObject {
    Q_OBJECT
    Q_PROPERTY(int preyId READ preyId CONSTANT)
    /// A new list is on its way: a choice would be a place in that one, which the player hasn't seen. False for a list
    /// that was asked for before this was made: it may never come.
    Q_PROPERTY(bool awaitsList MEMBER awaitsList NOTIFY timeUntilFreeListRerollChanged)
    Q_PROPERTY(bool isLocked READ isLocked NOTIFY stateChanged)
    Q_PROPERTY(bool isInactive READ isInactive NOTIFY stateChanged)
    Q_PROPERTY(bool isActive READ isActive NOTIFY stateChanged)
    Q_PROPERTY(bool isSelecting READ isSelecting NOTIFY stateChanged)
    Q_PROPERTY(bool isGridSelecting READ isGridSelecting NOTIFY stateChanged)
    Q_PROPERTY(bool isBestiarySelecting READ isBestiarySelecting NOTIFY stateChanged)
    Q_PROPERTY(EQmlPreyUnlockOption unlockOption READ unlockOption NOTIFY unlockOptionChanged)
    Q_PROPERTY(QString timeLeft READ timeLeft NOTIFY timeLeftChanged)
    Q_PROPERTY(double timeLeftProgress READ timeLeftProgress NOTIFY timeLeftChanged)
    Q_PROPERTY(QString bonusIcon READ bonusIcon NOTIFY bonusChanged)
    Q_PROPERTY(QString bonusIconSmall READ bonusIconSmall NOTIFY bonusChanged)
    Q_PROPERTY(QString bonusValueText READ bonusValueText NOTIFY bonusChanged)
    Q_PROPERTY(int bonusGrade READ bonusGrade NOTIFY bonusChanged)
    Q_PROPERTY(int maximumBonusGrade MEMBER MaximumBonusGrade CONSTANT)
    Q_PROPERTY(QString bonusGradeText READ bonusGradeText NOTIFY bonusChanged)
    Q_PROPERTY(QString bonusTypeText READ bonusTypeText NOTIFY bonusChanged)
    Q_PROPERTY(QString preyDescription READ preyDescription NOTIFY bonusChanged)
    Q_PROPERTY(QString monsterName READ monsterName NOTIFY monsterChanged)
    Q_PROPERTY(QVariant monsterIcon READ monsterIcon NOTIFY monsterChanged)
    Q_PROPERTY(bool hasFreeListReroll READ hasFreeListReroll NOTIFY timeUntilFreeListRerollChanged)
    Q_PROPERTY(QString timeToFreeListReroll READ timeToFreeListReroll NOTIFY timeUntilFreeListRerollChanged)
    Q_PROPERTY(
        double timeToFreeListRerollProgress READ timeToFreeListRerollProgress NOTIFY timeUntilFreeListRerollChanged)
    Q_PROPERTY(QList<QObject*> listRerollData READ listRerollData NOTIFY listRerollDataChanged)
    Q_PROPERTY(EQMLPreyAutomaticExtendType automaticPreyExtendType READ automaticPreyExtendType NOTIFY
                   automaticExtendTypeChanged)
    Q_PROPERTY(QString automaticExtendTypeText READ automaticExtendTypeText NOTIFY automaticExtendTypeChanged)
    Q_PROPERTY(QAbstractItemModel* bestiarySelectionModel READ bestiarySelectionModel CONSTANT)

public:
    /// As prey::EPreyUnlockOption.
    enum EQmlPreyUnlockOption { UNLOCK_OPTION_PREMIUM_OR_STORE, UNLOCK_OPTION_STORE, UNLOCK_OPTION_NONE };
    Q_ENUM(EQmlPreyUnlockOption)
    /// As prey::EPreyAutomaticExtendType.
    enum EQMLPreyAutomaticExtendType { NOT_EXTENDING, BONUS_REROLL, LOCK_PREY };
    Q_ENUM(EQMLPreyAutomaticExtendType)

    /// Throws std::invalid_argument without data.
    explicit TPreyRenderInfo(std::shared_ptr<prey::TPreyData> data);

    int preyId() const { return data->slot; }
    bool isLocked() const { return data->getState() == prey::EPreySlotState::Locked; }
    /// Without a bonus, even while a creature is being chosen.
    bool isInactive() const;
    bool isActive() const { return data->getState() == prey::EPreySlotState::Active; }
    bool isSelecting() const { return isGridSelecting() || isBestiarySelecting(); }
    bool isGridSelecting() const;
    bool isBestiarySelecting() const;
    EQmlPreyUnlockOption unlockOption() const { return EQmlPreyUnlockOption(data->getUnlockOption()); }

    QString timeLeft() const;
    double timeLeftProgress() const;
    QString bonusIcon() const;
    QString bonusIconSmall() const;
    QString bonusValueText() const;
    int bonusGrade() const { return data->getBonus().grade; }
    QString bonusGradeText() const;
    QString bonusTypeText() const;
    QString preyDescription() const;
    QString monsterName() const { return data->getMonsterInformation().name; }
    QVariant monsterIcon() const;
    bool hasFreeListReroll() const { return data->isNextListFree(); }
    QString timeToFreeListReroll() const;
    double timeToFreeListRerollProgress() const;
    QList<QObject*> listRerollData() const { return listOf(listEntries); }
    EQMLPreyAutomaticExtendType automaticPreyExtendType() const
    {
        return EQMLPreyAutomaticExtendType(data->getAutomaticExtendType());
    }
    QString automaticExtendTypeText() const;
    QAbstractItemModel* bestiarySelectionModel() { return &races; }

public slots:
    void rerollPreyBonusClicked() { emit requestBonusReroll(data->slot); }
    void listRerollClicked() { emit requestListReroll(data->slot); }
    void choosePreyClicked() { emit requestChoosePrey(data->slot); }
    void confirmGridPreyCreatureClicked(int index);
    void confirmBestiaryPreyCreatureClicked(int MonsterRaceID);
    void unlockPermanentlyClicked();
    void unlockWithPermiumClicked();
    void autoExtendPreydClicked(int QMLAutoExtendType);
    void setMonsterRacesFilter(const QString& NameFilter) { races.setNameFilter(NameFilter); }

signals:
    void stateChanged();
    void unlockOptionChanged();
    void timeLeftChanged();
    void timeUntilFreeListRerollChanged();
    void automaticExtendTypeChanged();
    void bonusChanged();
    void monsterChanged();
    void listRerollDataChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void requestBonusReroll(velmo::prey::TPreyId slot);
    void requestListReroll(velmo::prey::TPreyId slot);
    void requestChoosePrey(velmo::prey::TPreyId slot);
    void requestChangeAutoExtendType(velmo::prey::TPreyId slot, int type);

private:
    void onMonsterListChanged();
    void onMonsterIconInListChanged(int index);
    void onMonsterRaceListChanged();

    static constexpr int MaximumBonusGrade = 10;

    const std::shared_ptr<prey::TPreyData> data;
    bool awaitsList = false;
    TQmlRows<TListRerollEntryInfo> listEntries;
    TPreyBestiarySelectionModel allRaces;
    TPreyRaceSortProxyModel races{allRaces};
};

}
