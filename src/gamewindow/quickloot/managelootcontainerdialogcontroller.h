#pragma once

#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/objectlists/appearancetypelistmodelsortfilterproxy.h"
#include "gamewindow/sessiondialog.h"
#include "input/targetwish.h"

namespace velmo::game {
class TPremiumTimeStorage;
}
namespace velmo::quickloot {
class TQuickLootBlackWhitelistStorage;
class TQuickLootStorage;
}

namespace velmo::gamewindow {

class TLootContainerQMLInfo;

/// The settings of quick loot: a container for each category, and the list of what is left behind or of the only things
/// taken. The dialog steps aside while the player picks a container with the cross-hair.
class TManageLootContainerDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(bool isPremium READ isPremium NOTIFY premiumStatusChanged)
    Q_PROPERTY(QList<QObject*> lootContainers READ lootContainers CONSTANT)
    Q_PROPERTY(int blackWhiteListType READ blackWhiteListType NOTIFY lootBlackWhitelistChanged)
    Q_PROPERTY(bool isListEmpty READ isListEmpty NOTIFY lootBlackWhitelistChanged)
    Q_PROPERTY(QObject* listItems READ listItems CONSTANT)
    Q_PROPERTY(bool useMainBackpackAsFallback READ useMainBackpackAsFallback WRITE setUseMainBackpackAsFallback NOTIFY
                   useMainBackpackAsFallbackChanged)
    Q_PROPERTY(QString filterString READ filterString WRITE setFilterString NOTIFY filterStringChanged)

public:
    TManageLootContainerDialogController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                                         QQuickItem* parentItem);
    ~TManageLootContainerDialogController() override;

    void setPremiumTimeStorage(std::shared_ptr<game::TPremiumTimeStorage> storage);

    bool isPremium() const;
    QList<QObject*> lootContainers() const;
    int blackWhiteListType() const;
    /// Types that the assets lack count, too, though listItems doesn't show them.
    bool isListEmpty() const;
    QObject* listItems() { return &listedTypes; }
    bool useMainBackpackAsFallback() const;
    /// Only asks the server.
    void setUseMainBackpackAsFallback(bool use);
    QString filterString() const { return filter; }
    void setFilterString(const QString& text);

    void ensureItemCreated() override;
    void close() override;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void showDialog();
    void getPremiumClicked();
    void requestClearItemBlackWhitelist();
    void requestLootBlackWhitelistSwitch(int listType);
    /// Leads to the encyclopedia, where the player puts objects on the list.
    void requestAddItemBlackWhitelist();
    void removeItemFromList(int typeId);
    void showItemDetails(int typeId);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void premiumStatusChanged();
    void useMainBackpackAsFallbackChanged();
    void lootBlackWhitelistChanged();
    void scrollDown();
    void filterStringChanged();

private:
    void onGameSessionChanged() override;
    void onRequestSelectLootContainer(appearances::EObjectCategory category);
    void onRequestClearLootContainer(appearances::EObjectCategory category);
    void onRequestOpenLootContainer(appearances::EObjectCategory category);
    void onTargetSelected(const input::payload::TObject& target);
    bool canTakeLoot(const input::payload::TObject& target) const;

    void onLootContainersUpdated();
    void onLootBlackWhitelisteChanged();
    void onClearItemBlackWhitelistConfirmed();

    TSelfClosingMessageDialog invalidContainerDialog;
    TSelfClosingMessageDialog confirmClearingDialog;
    /// Children of this controller.
    std::vector<TLootContainerQMLInfo*> rows;
    TAppearanceTypeListModelSortFilterProxy listedTypes;
    QString filter;
    /// For the container that the player is choosing.
    input::TTargetWish<appearances::EObjectCategory> categoryToAssign;

    std::shared_ptr<quickloot::TQuickLootStorage> quickLootStorage;
    std::shared_ptr<quickloot::TQuickLootBlackWhitelistStorage> lootList;
    std::shared_ptr<game::TPremiumTimeStorage> premiumTime;
};

}
