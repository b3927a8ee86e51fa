#pragma once

#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/objectlists/appearancetypelistmodel.h"
#include "gamewindow/sessiondialog.h"

#include <memory>
#include <set>
#include <vector>

namespace velmo::appearances {
class TAppearancesManager;
}
namespace velmo::config {
class TClientOptions;
}
namespace velmo::container {
class TStashStorage;
}
namespace velmo::game {
class TTraderStorage;
}
namespace velmo::input {
class IGameAction;
class TMouseInputToGameActionMapper;
}

namespace velmo::gamewindow {

class TQmlObjectCategory;

/// The dialog of the supply stash: a slot for each type in it, filtered by category, by who buys it and by name. The
/// server opens it. The types are forgotten when the dialog closes, and with them the chosen category; the other
/// filters last for the session.
class TStashDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(uint freeSlots READ freeSlots NOTIFY freeSlotsChanged)
    Q_PROPERTY(bool hasUnlimitedSize READ hasUnlimitedSize NOTIFY freeSlotsChanged)
    Q_PROPERTY(QObject* stashContent READ getStashContent CONSTANT)
    Q_PROPERTY(bool isStashEmpty READ isStashEmpty NOTIFY displaydStashContentChanged)
    Q_PROPERTY(QStringList categoryFilterModel READ categoryFilterModel NOTIFY categoryFilterModelChanged)
    Q_PROPERTY(QStringList traderFilterModel READ traderFilterModel NOTIFY traderFilterModelChanged)
    Q_PROPERTY(QString nameFilter MEMBER nameFilter NOTIFY nameFilterChanged)
    Q_PROPERTY(int categoryFilterIndex MEMBER categoryFilterIndex NOTIFY categoryFilterIndexChanged)
    Q_PROPERTY(int traderFilterIndex MEMBER traderFilterIndex NOTIFY traderFilterIndexChanged)

public:
    TStashDialogController(std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper,
                           std::shared_ptr<const appearances::TAppearancesManager> appearancesManager,
                           std::shared_ptr<const game::TTraderStorage> traderStorage,
                           std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                           QQuickItem* parentItem);
    ~TStashDialogController() override;

    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);

    void ensureItemCreated() override;
    void close() override;

    TAppearanceTypeListModel* getStashContent() { return &stashContent; }
    uint freeSlots() const;
    bool hasUnlimitedSize() const;
    /// Whatever the filters.
    bool isStashEmpty() const;
    // The first entry of each lets everything through.
    QStringList categoryFilterModel() const;
    QStringList traderFilterModel() const;

public slots:
    void showDialog();
    void slotClicked(int typeId, int mouseButton, int keyboardModifiers);
    void requestOpenManageQuickLootDialog();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void freeSlotsChanged();
    void displaydStashContentChanged();
    void categoryFilterModelChanged();
    void traderFilterModelChanged();
    void nameFilterChanged();
    void categoryFilterIndexChanged();
    void traderFilterIndexChanged();

private:
    void onGameSessionChanged() override;
    void followSession();
    void onRequestShowStashMessageDialog(const QString& message);
    void onStashContentChanged();
    void rebuildCategories();
    void showContent();

    /// Without those that this client's assets don't know.
    std::vector<const appearances::TAppearanceType*> stashedTypes() const;
    appearances::EObjectCategory selectedCategory() const;
    bool passesFilters(const appearances::TAppearanceType& type) const;

    const std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper;
    const std::shared_ptr<const appearances::TAppearancesManager> appearancesManager;
    const std::shared_ptr<const game::TTraderStorage> traderStorage;
    const std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<container::TStashStorage> stashStorage;
    TSelfClosingMessageDialog messageDialog;

    /// What passes the filters, by name. It follows counts and prices by itself.
    TAppearanceTypeListModel stashContent;
    std::set<appearances::EObjectCategory> presentCategories;
    std::vector<std::shared_ptr<TQmlObjectCategory>> categories;
    /// The filter's entries from its second on.
    QStringList traderNames;
    QString nameFilter;
    int categoryFilterIndex = 0;
    int traderFilterIndex = 0;
};

}
