#pragma once

#include "dailyreward/dailyrewardrecords.h"
#include "gamewindow/dialogcontrollerbase.h"
#include "gamewindow/qmlrows.h"

namespace velmo::game {
class TPlayerData;
}

namespace velmo::gamewindow {

/// An object of the reward, and how many of it the player takes. Documents get weights as texts in ounces.
class TQmlObjectToPick : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString name READ getName CONSTANT)
    Q_PROPERTY(QString singleWeight READ getSingleWeight CONSTANT)
    Q_PROPERTY(int objectID READ getObjectId CONSTANT)
    Q_PROPERTY(int amount READ getAmount NOTIFY amountChanged)

public:
    explicit TQmlObjectToPick(dailyreward::TDailyRewardObject object) : object(std::move(object)) {}

    QString getName() const { return object.name; }
    QString getSingleWeight() const;
    int getObjectId() const { return object.typeId; }
    int getAmount() const { return amount; }
    quint32 getWeight() const { return quint32(amount) * object.weight; }

    /// At most two digits.
    Q_INVOKABLE void setAmount(int Amount);

signals:
    void amountChanged();

private:
    const dailyreward::TDailyRewardObject object;
    int amount = 0;
};

/// Lets the player choose what a reward consists of.
class TDailyRewardPickItemsDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> objectToPickModel READ getObjectToPickModel CONSTANT)
    Q_PROPERTY(int totalPickCount READ getTotalPickCount CONSTANT)
    Q_PROPERTY(int pickCountLeft READ getPickCountLeft NOTIFY selectionChanged)
    Q_PROPERTY(int currentPickCount READ getCurrentPickCount NOTIFY selectionChanged)
    Q_PROPERTY(QString capacity READ getCapacity NOTIFY selectionChanged)
    Q_PROPERTY(QString currentTotalWeight READ getCurrentTotalWeight NOTIFY selectionChanged)
    Q_PROPERTY(bool isTooHeavy READ isTooHeavy NOTIFY selectionChanged)

public:
    using TDialogControllerBase::TDialogControllerBase;
    ~TDailyRewardPickItemsDialogController() override;

    void showDialog(const dailyreward::TDailyReward& reward, std::shared_ptr<const game::TPlayerData> player);
    void close() override;
    void ensureItemCreated() override;

    QList<QObject*> getObjectToPickModel() const { return listOf(objects); }
    int getTotalPickCount() const { return pickCount; }
    int getPickCountLeft() const { return std::max(0, pickCount - getCurrentPickCount()); }
    int getCurrentPickCount() const;
    QString getCapacity() const;
    QString getCurrentTotalWeight() const;
    bool isTooHeavy() const;

    Q_INVOKABLE void okButtonClicked();

signals:
    void itemsPicked(const velmo::dailyreward::TDailyRewardItemWithCountList& PickedItems);
    void selectionChanged();

private:
    quint32 totalWeight() const;
    qint32 freeCapacity() const;

    std::shared_ptr<const game::TPlayerData> playerData;
    int pickCount = 0;
    TQmlRows<TQmlObjectToPick> objects;
};

}
