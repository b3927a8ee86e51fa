#pragma once

#include "container/qmlitemslotdata.h"
#include "gamewindow/sessiondialog.h"

#include <memory>

namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

/// Asks how many objects are to be moved, stowed or taken from the stash, and publishes the waiting action with that
/// count. A single one needs no question; a new question replaces the one that is open.
class TSelectObjectAmountDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QString caption READ caption CONSTANT)
    Q_PROPERTY(QString message READ message CONSTANT)
    Q_PROPERTY(uint maxAmount MEMBER maxAmount CONSTANT)
    Q_PROPERTY(QObject* slotData READ getSlotData CONSTANT)

public:
    TSelectObjectAmountDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent = nullptr);
    ~TSelectObjectAmountDialogController() override;

    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);
    void ensureItemCreated() override;
    void close() override;

    QString caption() const;
    QString message() const;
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
    void ask(std::shared_ptr<input::IGameAction> action, quint16 typeId, quint32 count);
    void onStashNoLongerAvailable();
    int pendingType() const;

    std::shared_ptr<input::IGameAction> pendingGameAction;
    std::unique_ptr<container::TQMLItemSlotData> slotData;
    uint maxAmount = 0;
};

}
