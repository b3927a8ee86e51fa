#pragma once

#include "gamewindow/idialogtabpage.h"
#include "gamewindow/livequestion.h"
#include "gamewindow/prey/preyrenderinfo.h"
#include "shared/qtconnectionmanager.h"

#include <QTimer>

namespace velmo::config {
class TClientOptions;
}

namespace velmo::gamewindow {

/// The page of the three prey slots. Whatever costs something is asked about first.
class TPreyPreyPageController : public IDialogTabPage {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> preyList READ getPreyList NOTIFY preyListChanged)
    Q_PROPERTY(QString preyWildcards READ preyWildcards NOTIFY preyWildcardAmountChanged)
    Q_PROPERTY(QString listRerollPrice READ listRerollPrice NOTIFY listRerollPriceChanged)
    Q_PROPERTY(bool listRerollTooExpensive READ listRerollTooExpensive NOTIFY listRerollTooExpensiveChanged)
    Q_PROPERTY(QString bonusRerollPrice READ bonusRerollPrice NOTIFY bonusRerollPriceChanged)
    Q_PROPERTY(bool bonusRerollTooExpensive READ bonusRerollTooExpensive NOTIFY bonusRerollTooExpensiveChanged)
    Q_PROPERTY(QString choosePreyPrice READ choosePreyPrice NOTIFY choosePreyPriceChanged)
    Q_PROPERTY(bool choosePreyTooExpensive READ choosePreyTooExpensive NOTIFY choosePreyTooExpensiveChanged)
    Q_PROPERTY(bool clientSettingSmoothFiltering READ clientSettingSmoothFiltering CONSTANT)

public:
    TPreyPreyPageController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* engine,
                            QQuickItem* placeholder);

    void setGameSession(const std::shared_ptr<game::IGameSession>& newSession) override;
    void showDialogTab() override;
    void hideDialogTab() override;

    QList<QObject*> getPreyList() const { return listOf(preys); }
    QString preyWildcards() const;
    QString listRerollPrice() const;
    bool listRerollTooExpensive() const;
    QString bonusRerollPrice() const;
    bool bonusRerollTooExpensive() const;
    QString choosePreyPrice() const;
    bool choosePreyTooExpensive() const;
    bool clientSettingSmoothFiltering() const;

public slots:
    void getMorePreyWildcardsClicked();
    void onAdvanceTimeUntilFreeListReroll();

signals:
    void preyListChanged();
    void preyWildcardAmountChanged();
    void listRerollPriceChanged();
    void listRerollTooExpensiveChanged();
    void bonusRerollPriceChanged();
    void bonusRerollTooExpensiveChanged();
    void choosePreyPriceChanged();
    void choosePreyTooExpensiveChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    void onRequestBonusReroll(prey::TPreyId slot);
    void onRequestListReroll(prey::TPreyId slot);
    void onRequestChoosePrey(prey::TPreyId slot);
    void onRequestChangeAutoExtendType(prey::TPreyId slot, int type);
    /// Empties the list when there is no session.
    void rebuildPreyList();
    void followPrices();
    void ask(prey::TPreyId slot, std::function<TQuestionText()> describe, std::function<void()> onYes);
    std::function<void()> publisherOf(int actionType, prey::TPreyId slot);
    TQuestionText questionForWildcards(int price) const;

    const std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<game::IGameSession> session;
    std::shared_ptr<prey::TPreyStorage> storage;
    shared::TQtConnectionManager connections;
    TLiveQuestion question;
    TQmlRows<TPreyRenderInfo> preys;
    QTimer freeListTimer;
};

}
