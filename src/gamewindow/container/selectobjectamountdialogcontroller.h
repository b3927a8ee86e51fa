#pragma once

#include "container/qmlitemslotdata.h"
#include "gamewindow/sessiondialog.h"

#include <functional>
#include <memory>

namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

/// A question for a number of objects.
struct TAmountQuestion {
    QString caption;
    QString message;
    quint16 typeId = 0;
    quint32 maximum = 0;
    /// What the player finds there.
    quint32 amount = maximum;
    std::function<void(quint32 amount)> onChosen;
    /// It ends when the player leaves the stash.
    bool isAboutStash = false;
};

/// Asks how many objects are meant. Of the game actions that move, stow or retrieve some, it publishes the waiting one
/// with the chosen count. A new question replaces the one that is open.
class TSelectObjectAmountDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QString caption READ caption CONSTANT)
    Q_PROPERTY(QString message READ message CONSTANT)
    Q_PROPERTY(uint maxAmount READ maxAmount CONSTANT)
    Q_PROPERTY(uint firstAmount READ firstAmount CONSTANT)
    Q_PROPERTY(QObject* slotData READ getSlotData CONSTANT)

public:
    TSelectObjectAmountDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent = nullptr);
    ~TSelectObjectAmountDialogController() override;

    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);
    void ask(TAmountQuestion question);
    void ensureItemCreated() override;
    void close() override;

    const QString& caption() const { return asked.caption; }
    const QString& message() const { return asked.message; }
    uint maxAmount() const { return asked.maximum; }
    uint firstAmount() const { return asked.amount; }
    /// Its count is the chosen amount.
    QObject* getSlotData() const { return slotData.get(); }

public slots:
    void setCurrentAmount(uint amount);
    void okButtonClicked();
    void cancelButtonClicked() { close(); }

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    void onGameSessionChanged() override;
    void askFor(const std::shared_ptr<input::IGameAction>& action, quint16 typeId, quint32 count);
    void onStashNoLongerAvailable();

    TAmountQuestion asked;
    std::unique_ptr<container::TQMLItemSlotData> slotData;
};

}
