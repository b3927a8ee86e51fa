#pragma once

#include "container/containertypes.h"
#include "gamewindow/qmlrows.h"
#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"
#include "qmlcomponents/objectlook.h"

#include <array>

namespace velmo::trade {

/// An offered object as its slot shows it.
class TPlayerTradeObject : public QObject {
    Q_OBJECT
    Q_PROPERTY(uint slotID MEMBER slotID CONSTANT)
    Q_PROPERTY(velmo::qmlcomponents::TObjectLook look MEMBER look CONSTANT)

public:
    TPlayerTradeObject(uint slotID, const container::TObjectPointer& object) : slotID(slotID), look(object) {}

private:
    const uint slotID;
    const qmlcomponents::TObjectLook look;
};

}

namespace velmo::gamewindow {

/// The widget that shows both offers of a trade with another player. Who closes it rejects the trade.
class TPlayerTradeController : public TSidebarWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString ownName READ ownName NOTIFY ownOfferChanged)
    Q_PROPERTY(QString tradePartnerName READ tradePartnerName NOTIFY counterOfferChanged)
    Q_PROPERTY(QList<QObject*> ownOffer READ ownOffer NOTIFY ownOfferChanged)
    Q_PROPERTY(QList<QObject*> counterOffer READ counterOffer NOTIFY counterOfferChanged)

public:
    TPlayerTradeController(QQuickItem* gameWindowQuickItem, QQmlEngine* engine);
    ~TPlayerTradeController() override;

    QString ownName() const;
    QString tradePartnerName() const;
    QList<QObject*> ownOffer() const;
    QList<QObject*> counterOffer() const;

    Q_INVOKABLE void acceptTrade();
    Q_INVOKABLE void rejectTrade();
    Q_INVOKABLE void lookOwnTradeSide(int index);
    Q_INVOKABLE void lookCounterOfferTradeSide(int index);
    Q_INVOKABLE void showContextMenuOwnTradeSide(int index);
    Q_INVOKABLE void showContextMenuCounterOfferTradeSide(int index);

    /// A trade has nothing to remember.
    void saveWidgetOptions() override {}
    void onRequestClose() override { rejectTrade(); }

signals:
    void ownOfferChanged();
    void counterOfferChanged();

private:
    void onGameSessionChanged() override;
    void onWidgetOptionsChanged() override {}
    void onOwnOfferChanged();
    void onCounterOfferChanged();

    void showOffer(int side, const container::TObjects& objects);
    bool isOffered(int index, int side) const;
    void look(int index, int side);
    void inspect(int index, int side);
    void showContextMenu(int index, int side);

    /// By ETradeSide.
    std::array<TQmlRows<trade::TPlayerTradeObject>, 2> offers;
};

}
