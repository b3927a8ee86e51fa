#pragma once

#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sessiondialog.h"
#include "gamewindow/trade/charactertrademodels.h"
#include "gamewindow/trade/charactertradevalues.h"

namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

/// Leads through putting the character up for auction: the conditions, the configuration, the server's check. The
/// document knows which step is shown. It closes when the auction is to start; if the server refuses that, it comes
/// back with the reasons and with what was filled in, unless the player has begun anew.
class TCharacterTradeDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QObject* characterData READ characterData CONSTANT)
    Q_PROPERTY(QObject* auctionConfiguration READ auctionConfiguration CONSTANT)
    Q_PROPERTY(QObject* conditionsModel READ conditionsModel CONSTANT)
    Q_PROPERTY(QObject* confirmationsModel READ confirmationsModel CONSTANT)
    Q_PROPERTY(QObject* highlightsModel READ highlightsModel CONSTANT)
    Q_PROPERTY(QObject* itemsModel READ itemsModel CONSTANT)
    Q_PROPERTY(QObject* characterOverviewHighlightsModel READ characterOverviewHighlightsModel CONSTANT)
    Q_PROPERTY(QObject* characterOverviewItemsModel READ characterOverviewItemsModel CONSTANT)
    Q_PROPERTY(bool hasUnfulfilledConditions READ hasUnfulfilledConditions NOTIFY hasUnfulfilledConditionsChanged)
    Q_PROPERTY(bool hasConfirmationError READ hasConfirmationError NOTIFY hasConfirmationErrorChanged)
    /// The dialog has come back, and begins with the last step.
    Q_PROPERTY(bool isAuctionRefused MEMBER isAuctionRefused NOTIFY hasConfirmationErrorChanged)

public:
    TCharacterTradeDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem);
    ~TCharacterTradeDialogController() override;

    void ensureItemCreated() override;

    TQMLCharacterData* characterData() { return &character; }
    TCharacterAuctionConfiguration* auctionConfiguration() { return &configuration; }
    QAbstractItemModel* conditionsModel() { return &conditions; }
    QAbstractItemModel* confirmationsModel() { return &confirmations; }
    /// What is left to choose from.
    THighlightsSortProxyModel* highlightsModel() { return &freeHighlights; }
    THighlightsSortProxyModel* itemsModel() { return &freeItems; }
    /// What has been chosen.
    THighlightsSortProxyModel* characterOverviewHighlightsModel() { return &chosenHighlights; }
    THighlightsSortProxyModel* characterOverviewItemsModel() { return &chosenItems; }
    /// Both are also true while the server's answer is awaited.
    bool hasUnfulfilledConditions() const { return isUnfulfilled; }
    bool hasConfirmationError() const { return isFaulty; }

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    /// Begins anew, also when the dialog is open.
    void showDialog();
    void requestClose() { close(); }

    void addHighlight(int id) { configuration.selectHighlight(id, true); }
    void removeHighlight(int id) { configuration.selectHighlight(id, false); }
    void addItem(int typeId) { configuration.selectItem(typeId, true); }
    void removeItem(int typeId) { configuration.selectItem(typeId, false); }

    void requestConditions();
    void requestCheckConfiguration();
    void requestConfirmConfiguration();

signals:
    void hasUnfulfilledConditionsChanged();
    void hasConfirmationErrorChanged();

private:
    void onGameSessionChanged() override;
    void onInfoUpdated(trade::ECharacterTradeDataType type);
    void showBaseInfo(const trade::TCharacterTradeBaseInfo& info);
    void showItems(const trade::TCharacterTradeItems& items);
    void showHighlights(const trade::TCharacterTradeStorage& storage);
    void showSummary(const trade::TCharacterTradeSummaryInfo& summary);
    TItemHighlight describe(const trade::TCharacterTradeItemInfo& item) const;
    void setUnfulfilled(bool value);
    void setFaulty(bool value);
    void showRefusedAuction(const std::vector<QString>& reasons);

    TQMLCharacterData character{this};
    TCharacterAuctionConfiguration configuration{this};
    TCharacterTradeNotificationsAbstractListModel conditions{this};
    TCharacterTradeNotificationsAbstractListModel confirmations{this};
    TTextualHighlightsSortProxyModel freeHighlights{THighlightsSortProxyModel::NotChosen,
                                                    configuration.selectedHighlights(), this};
    TTextualHighlightsSortProxyModel chosenHighlights{THighlightsSortProxyModel::Chosen,
                                                      configuration.selectedHighlights(), this};
    TItemHighlightsSortProxyModel freeItems{THighlightsSortProxyModel::NotChosen, configuration.selectedItems(), this};
    TItemHighlightsSortProxyModel chosenItems{THighlightsSortProxyModel::Chosen, configuration.selectedItems(), this};
    bool isUnfulfilled = false;
    bool isFaulty = false;
    /// The auction was to start, and the server has not refused it so far.
    bool isAuctionAwaited = false;
    bool isAuctionRefused = false;
    /// For who has begun anew.
    TSelfClosingMessageDialog refusal;
};

}
