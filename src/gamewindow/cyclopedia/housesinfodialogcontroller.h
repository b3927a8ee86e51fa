#pragma once

#include "cyclopedia/cyclopediatypes.h"
#include "gamewindow/cyclopedia/housepreview.h"
#include "gamewindow/cyclopedia/housesmodel.h"
#include "gamewindow/cyclopedia/icyclopediadialogtab.h"
#include "gamewindow/livequestion.h"
#include "shared/qtconnectionmanager.h"

#include <QDateTime>
#include <QTimer>

namespace velmo::cyclopedia {
class TCyclopediaProtocolMessageHandler;
}
namespace velmo::worldmap {
class TAmbientLightStorage;
}

namespace velmo::gamewindow {

/// The tab with the houses: a list to choose from, a look at the chosen house, and what the player can do with it. The
/// server is asked for one town at a time; the states of the houses are forgotten when the tab is left.
class THousesInfoDialogController : public ICyclopediaDialogTab {
    Q_OBJECT
    Q_PROPERTY(QStringList townFilterModel MEMBER towns NOTIFY staticDataChanged)
    Q_PROPERTY(QStringList statesFitlerModel READ getStateFilters CONSTANT)
    Q_PROPERTY(QStringList sortOrderModel READ getSortOrders CONSTANT)
    Q_PROPERTY(QObject* housesModel READ getHousesModel CONSTANT)
    Q_PROPERTY(int townFilterCurrentIndex READ townFilterCurrentIndex NOTIFY townFilterChanged)
    Q_PROPERTY(int stateFilterCurrentIndex READ stateFilterCurrentIndex NOTIFY stateFilterChanged)
    Q_PROPERTY(int houseType READ getHouseType NOTIFY houseTypeFilterChanged)
    Q_PROPERTY(int sortOrderCurrentIndex READ sortOrderCurrentIndex NOTIFY sortOrderChanged)
    /// 0 for none.
    Q_PROPERTY(uint currentHouseId READ getCurrentHouseId NOTIFY currentHouseIdChanged)
    Q_PROPERTY(bool disableQmlSelect MEMBER disableQmlSelect NOTIFY disableQmlSelectChanged)
    /// A THousePreview.
    Q_PROPERTY(QObject* housePreview READ getHousePreview CONSTANT)
    Q_PROPERTY(double timeOfDayNormalized MEMBER timeOfDay NOTIFY timeOfDayChanged)
    Q_PROPERTY(QDateTime lastServerSave READ getLastServerSave CONSTANT)
    Q_PROPERTY(QDateTime in30DaysServerSave READ getIn30DaysServerSave CONSTANT)
    /// The days that a tenant can name, the last one included.
    Q_PROPERTY(QVariantList nextServerSaves READ getNextServerSaves CONSTANT)

public:
    THousesInfoDialogController(QQmlEngine* engine, QQuickItem* dialogParent);
    ~THousesInfoDialogController() override;

    void setGameSession(const std::shared_ptr<game::IGameSession>& newSession) override;
    TCyclopediaDialogContext captureContext() const override;
    void showEntry(const input::payload::TCyclopediaPage& page) override;

    QStringList getStateFilters() const;
    QStringList getSortOrders() const;
    QObject* getHousesModel() { return &houses; }
    QObject* getHousePreview() { return &preview; }
    int townFilterCurrentIndex() const;
    int stateFilterCurrentIndex() const;
    int getHouseType() const { return int(houses.getHouseTypeFilter()); }
    int sortOrderCurrentIndex() const { return int(houses.getSortOrder()); }
    uint getCurrentHouseId() const { return houses.rowCount() == 0 ? 0 : currentHouse; }
    static QDateTime getLastServerSave();
    static QDateTime getIn30DaysServerSave();
    static QVariantList getNextServerSaves();
    /// Whether this is the name of the player's character.
    Q_INVOKABLE bool isPlayer(const QString& name) const;

public slots:
    void showDialogTab() override;
    void hideDialogTab() override;
    void restoreContext(const velmo::gamewindow::TCyclopediaDialogContext& CyclopediaContext) override;

    void requestDynamicDataForTown() { townRequestTimer.start(); }
    void setTownFilter(const QString& Town);
    /// An index of statesFitlerModel.
    void setStateFilter(int Index);
    void setHouseTypeFilter(int HouseType);
    void setSortOrder(int SortOrder);
    /// Asks the server for the town anew.
    void refresh();

    // The chosen house
    void selectHouse(uint HouseId);
    void centerHouse() { preview.showHouse(currentHouse); }
    void showOnCyclopediaMap();

    // What the player can do; each asks first. A date stands for its server save.
    void onActionBidClicked(qint64 Limit);
    void onActionMoveOutClicked(const QDateTime& Date);
    void onActionTransferClicked(const QDateTime& Date, const QString& NewOwner, qint64 Price);
    void onActionCancelMoveOutClicked();
    void onActionCancelTransferClicked();
    void onActionAcceptTransferClicked();
    void onActionRejectTransferClicked();

signals:
    void staticDataChanged();
    void townFilterChanged();
    void stateFilterChanged();
    void houseTypeFilterChanged();
    void sortOrderChanged();
    void currentHouseIdChanged();
    void disableQmlSelectChanged();
    void timeOfDayChanged();
    void houseActionConfirmed();

private:
    using EHouseAction = cyclopedia::EHouseAction;
    using THouseID = cyclopedia::THouseID;

    void followSession();
    void updateTimeDisplay();
    void onHouseInformationChanged();
    void onCharacterHousesInfoChanged();
    void onHousesLimitsChanged();
    void onRentAdjustmentPercentChanged();
    void requestTown();

    cyclopedia::THouseInformation findCurrentHouse() const;
    /// About the current house.
    void ask(const std::function<TQuestionText(const cyclopedia::THouseInformation&)>& describe,
             const std::function<void(THouseID)>& onYes);
    void onRequestHouseActionResultDialog(THouseID house, EHouseAction action, cyclopedia::THouseActionErrorCode error,
                                          bool hasBeenOutbidden);

    TSelfClosingMessageDialog resultDialog;
    TLiveQuestion question;
    QTimer townRequestTimer;
    THousesSortProxyModel houses{this};
    THousePreview preview;

    std::shared_ptr<game::IGameSession> session;
    std::shared_ptr<cyclopedia::THousesStorage> storage;
    std::shared_ptr<cyclopedia::TCyclopediaProtocolMessageHandler> handler;
    std::shared_ptr<worldmap::TAmbientLightStorage> ambientLight;
    shared::TQtConnectionManager sessionConnections;

    QStringList towns;
    THouseID currentHouse = 0;
    bool disableQmlSelect = false;
    double timeOfDay = 0;
};

}
