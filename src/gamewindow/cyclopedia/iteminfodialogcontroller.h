#pragma once

#include "game/inspectobjectdata.h"
#include "gamewindow/cyclopedia/icyclopediadialogtab.h"
#include "gamewindow/inspect/inspectobjectqmldata.h"
#include "gamewindow/objectlists/appearancetypelistmodelsortfilterproxy.h"
#include "shared/qtconnectionmanager.h"

#include <QElapsedTimer>
#include <QTimer>

namespace velmo::appearances {
class TAppearancesManager;
}

namespace velmo::gamewindow {

struct TCyclopediaServices;

/// The things of the market: what the server tells about one, who trades it, and what it is worth as loot.
class TItemInfoDialogController : public ICyclopediaDialogTab {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> categories READ categories CONSTANT)
    Q_PROPERTY(QVariant appearanceTypeListModel READ appearanceTypeListModel CONSTANT)
    Q_PROPERTY(int primaryLootValueSource READ primaryLootValueSource NOTIFY primaryLootValueSourceChanged)
    Q_PROPERTY(bool hasItemSelected READ hasItemSelected NOTIFY itemSelectedChanged)
    Q_PROPERTY(int selectedItem READ getSelectedItem NOTIFY itemSelectedChanged)
    Q_PROPERTY(QString selectedItemName READ selectedItemName NOTIFY itemSelectedChanged)
    Q_PROPERTY(bool isPremium READ isPremium NOTIFY premiumTimeChanged)
    Q_PROPERTY(QObject* inspectData READ getInspectData NOTIFY inspectDataChanged)
    Q_PROPERTY(QStringList npcSellData MEMBER npcSellData NOTIFY npcDataChanged)
    Q_PROPERTY(QStringList npcBuyData MEMBER npcBuyData NOTIFY npcDataChanged)
    Q_PROPERTY(QString userDefinedValueString READ userDefinedValueString NOTIFY lootValueChanged)
    Q_PROPERTY(QString marketValueString READ marketValueString NOTIFY lootValueChanged)
    Q_PROPERTY(QString lootValueString READ lootValueString NOTIFY lootValueChanged)
    Q_PROPERTY(QString lootValueBackgroundUrlSource READ lootValueBackgroundUrlSource NOTIFY lootValueChanged)
    Q_PROPERTY(bool isTracked READ isTracked NOTIFY trackingChanged)
    Q_PROPERTY(bool canTrackAdditionalItems READ canTrackAdditionalItems NOTIFY trackingChanged)
    Q_PROPERTY(QString dropListsText READ getDropListsText NOTIFY trackingChanged)
    Q_PROPERTY(bool isLootBlackWhitelisted READ isLootBlackWhitelisted NOTIFY lootBlackWhitelistChanged)
    Q_PROPERTY(
        bool canBlackWhitelistAdditionalItems READ canBlackWhitelistAdditionalItems NOTIFY lootBlackWhitelistChanged)
    Q_PROPERTY(int blackWhiteListType READ blackWhiteListType NOTIFY lootBlackWhitelistChanged)

public:
    explicit TItemInfoDialogController(const TCyclopediaServices& services);

    void setGameSession(const std::shared_ptr<game::IGameSession>& newSession) override;
    void setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage) override;
    TCyclopediaDialogContext captureContext() const override;
    void showEntry(const input::payload::TCyclopediaPage& page) override;
    void selectItemById(quint16 typeId);

    QList<QObject*> categories() const;
    QVariant appearanceTypeListModel() { return QVariant::fromValue<QObject*>(&items); }
    int primaryLootValueSource() const { return lootValueSource; }
    bool hasItemSelected() const { return selectedItem != 0; }
    int getSelectedItem() const { return selectedItem; }
    QString selectedItemName() const;
    bool isPremium() const;
    QObject* getInspectData() const { return inspectData.get(); }
    QString userDefinedValueString() const;
    QString marketValueString() const;
    QString lootValueString() const;
    QString lootValueBackgroundUrlSource() const;
    bool isTracked() const;
    bool canTrackAdditionalItems() const;
    /// How full the loot tracker and the list for looting are.
    QString getDropListsText() const;
    bool isLootBlackWhitelisted() const;
    bool canBlackWhitelistAdditionalItems() const;
    int blackWhiteListType() const;

public slots:
    void showDialogTab() override;
    void hideDialogTab() override;
    void restoreContext(const velmo::gamewindow::TCyclopediaDialogContext& CyclopediaContext) override;

    void requestCategorySelect(int CategoryIdentifier, bool FilterByLevel, bool FilterByVocation,
                               bool OnlyOneHandWeapons, bool OnlyTwoHandWeapons);
    void requestNameSelect(const QString& NameFilter, bool FilterByLevel, bool FilterByVocation,
                           bool OnlyOneHandWeapons, bool OnlyTwoHandWeapons);
    void requestItemSelect(int AppearanceTypeID);
    /// A TItemPriceStorage::EValueSource.
    void requestPrimaryLootValueSelect(int Source);
    void requestCustomSaleValue(const QString& Value);
    void requestOpenStoreWithPremiumTime();
    void requestItemTracking(bool Track);
    void requestItemBlackWhitelisting(bool Listed);

signals:
    void itemSelectedChanged();
    void premiumTimeChanged();
    void primaryLootValueSourceChanged();
    void inspectDataChanged();
    void npcDataChanged();
    void lootValueChanged();
    void trackingChanged();
    void lootBlackWhitelistChanged();

    // These ask the page to change its controls. It answers a category, a name and a row through the slots above.
    void disconnectFromControllerRequest();
    void categoryListSelectionRequest(int Index);
    void itemListSelectionRequest(int Index);
    void filterOptionsUpdateRequest(bool FilterByLevel, bool FilterByVocation, bool OnlyOneHandWeapons,
                                    bool OnlyTwoHandWeapons);
    void setNameFilterRequest(const QString& SearchString);

private:
    void onInspectObjectDataReceived(const std::vector<game::TInspectObjectData>& objects,
                                     game::EInspectionListWindow window);
    void onCharacterConfigurationChanged();
    void onInspectRequestTimeoutReached();

    void selectItem(quint16 typeId);
    void setSelectedItem(quint16 typeId);
    void resetDetails();
    void setInspectData(std::unique_ptr<TInspectObjectQMLData> data);
    void readLootValueSource();
    void listTraders(const std::vector<appearances::TNpcTradeData>& traders);
    void tellPartyOfPrice() const;

    const std::shared_ptr<appearances::TAppearancesManager> appearancesManager;
    const std::shared_ptr<config::TClientOptions> clientOptions;
    TAppearanceTypeListModelSortFilterProxy items;
    /// The filter that the list has, without the selected thing.
    TItemInfoCyclopediaContext shownFilter;
    std::shared_ptr<game::IGameSession> session;
    std::shared_ptr<game::TPremiumTimeStorage> premiumTime;
    /// While the tab is shown.
    shared::TQtConnectionManager connections;

    /// Wherever the player wanders in the list, only where he stays is asked for.
    QTimer inspectTimer;
    QElapsedTimer sinceInspectRequest;

    int lootValueSource = 0;
    quint16 selectedItem = 0;
    /// Empty when the server knows nothing about the thing.
    std::unique_ptr<TInspectObjectQMLData> inspectData;
    QStringList npcSellData;
    QStringList npcBuyData;
};

}
