#pragma once

#include "gamewindow/imbuing/imbuingqmldata.h"
#include "gamewindow/livequestion.h"
#include "input/gameaction.h"

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class TPremiumTimeStorage;
}
namespace velmo::imbuing {
class TImbuingProtocolMessageHandler;
}

namespace velmo::gamewindow {

/// Binds imbuements to the slots of an object, or clears them, each after a question. The server opens it, and sends
/// the object anew after each change.
class TImbuingDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(velmo::qmlcomponents::TObjectLook imbuedItem READ getImbuedItem NOTIFY imbuingQmlDataChanged)
    /// Three, each a TQmlImbuementSlots.
    Q_PROPERTY(QList<QObject*> imbuementSlots READ getImbuementSlots NOTIFY imbuingQmlDataChanged)
    Q_PROPERTY(QStringList imbuementCategories MEMBER categories NOTIFY imbuingQmlDataChanged)
    Q_PROPERTY(int categoryIndex READ getCategoryIndex NOTIFY imbuingQmlDataChanged)
    Q_PROPERTY(QStringList imbuementNamesForCategory READ getImbuementNamesForCategory NOTIFY imbuingQmlDataChanged)
    Q_PROPERTY(int imbuementIndex READ getImbuementIndex NOTIFY imbuingQmlDataChanged)
    /// A TQmlImbuementData; there is one as long as the dialog is open.
    Q_PROPERTY(QObject* currentImbuementData READ getCurrentImbuementData NOTIFY imbuingQmlDataChanged)
    /// A TQmlExistingImbuement, or null for an empty slot.
    Q_PROPERTY(QObject* existingImbuement READ getExistingImbuement NOTIFY imbuingQmlDataChanged)
    Q_PROPERTY(bool isPremium READ isPremium NOTIFY premiumStatusChanged)
    Q_PROPERTY(bool clientSettingSmoothFiltering READ isSmoothFilteringEnabled CONSTANT)

public:
    TImbuingDialogController(std::shared_ptr<config::TClientOptions> clientOptions,
                             std::shared_ptr<game::TPremiumTimeStorage> premium, QQmlEngine* qmlEngine,
                             QQuickItem* parentItem);
    ~TImbuingDialogController() override;

    void close() override;
    void ensureItemCreated() override;

    qmlcomponents::TObjectLook getImbuedItem() const;
    QList<QObject*> getImbuementSlots() const;
    int getCategoryIndex() const { return categories.indexOf(current.category); }
    QStringList getImbuementNamesForCategory() const;
    int getImbuementIndex() const;
    QObject* getCurrentImbuementData() const { return currentData.get(); }
    QObject* getExistingImbuement() const { return existingData.get(); }
    bool isPremium() const;
    bool isSmoothFilteringEnabled() const;

public slots:
    void showDialog();
    void requestSelectImbuementSlot(int Slot);
    void requestSelectImbuementCategory(int CategoryIndex);
    void requestSelectImbuement(int ImbuementIndex);
    void requestImbue(bool UseProtectionCharm);
    void requestClearImbuement();
    void requestOpenStoreWithPremiumCategory();

signals:
    void imbuingQmlDataChanged();
    void premiumStatusChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void onGameSessionChanged() override;
    void onImbuingStorageDataChanged();
    void onDisplayResultMessage(const QString& ResultMessage);
    TQuestionText describeImbuing(bool useProtectionCharm) const;
    TQuestionText describeClearing() const;

    /// Null when the object doesn't have the selected slot.
    const imbuing::TImbuingSlot* shownSlot() const;
    void chooseFromOffer();
    void rebuildQmlData();

    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<game::TPremiumTimeStorage> premium;
    std::shared_ptr<imbuing::TImbuingStorage> storage;
    std::shared_ptr<imbuing::TImbuingProtocolMessageHandler> handler;
    TSelfClosingMessageDialog resultBox;
    TLiveQuestion question;

    int selectedSlot = 0;
    QStringList categories;
    /// What the list of imbuements offers.
    std::vector<imbuing::TImbuement> shownImbuements;
    imbuing::TImbuement current;

    TQmlRows<TQmlImbuementSlots> slotData;
    std::unique_ptr<TQmlImbuementData> currentData;
    std::unique_ptr<TQmlExistingImbuement> existingData;
};

}
