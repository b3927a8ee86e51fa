#pragma once

#include "config/sidebaroptionrecords.h"
#include "gamewindow/battlelist/battlelistdatamodel.h"
#include "gamewindow/sidebar/sidebarwidgetgroup.h"

#include <optional>

namespace velmo::game {
class TPremiumTimeStorage;
}
namespace velmo::input {
class TMouseInputToGameActionMapper;
}

namespace velmo::gamewindow {

class TBattleListController;
class TSidebarManager;

/// Owns the open battle lists and the one model that they all show. The primary list is free; the party list and
/// secondary ones need premium. A list's number is also that of its record in the character's options.
class TBattleListControllerStorage : public TSidebarWidgetGroup {
    Q_OBJECT

public:
    static constexpr int MostLists = 20;

    TBattleListControllerStorage(std::shared_ptr<TSidebarManager> sidebarManager,
                                 std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper,
                                 std::shared_ptr<const game::TPremiumTimeStorage> premiumTimeStorage,
                                 QQuickItem* gameWindowItem, QQuickItem* dialogParent);
    ~TBattleListControllerStorage() override;

    void setGameSession(std::shared_ptr<game::IGameSession> session) override;
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action) override;
    void triggerUpdate() override;
    bool canToggle(EWidgetType type) const override
    {
        return type == EWidgetType::BattleList || type == EWidgetType::PartyList;
    }
    std::vector<TOpenWidget> openWidgets() const override;
    void beginRestore() override { closeAllBattleLists(); }

private:
    using TBattleListID = config::TBattleListID;

    /// The open primary or party list, or null.
    TBattleListController* findList(EWidgetType type) const;
    void toggleBattleList(EWidgetType type, TSidebarID sidebar);
    /// Without a type, the record under the requested number tells what kind of list it is.
    void openBattleList(TSidebarID sidebar, TBattleListID requestedID, std::optional<EWidgetType> type);
    TBattleListID chooseNumber(TBattleListID requestedID) const;
    void putSpecialRecordAside(TBattleListID id);
    void addList(TBattleListID id, std::unique_ptr<TBattleListController> list, TSidebarID sidebar);
    void onBattleListClosed(TBattleListID id);
    void closeAllBattleLists();
    void makeBattleListPrimary(TBattleListID id);
    void onLoginRampUpFinished();

    const std::shared_ptr<TSidebarManager> sidebarManager;
    const std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper;
    const std::shared_ptr<const game::TPremiumTimeStorage> premiumTimeStorage;
    QQuickItem* const gameWindowItem;
    QQuickItem* const dialogParent;
    std::shared_ptr<game::IGameSession> gameSession;
    std::shared_ptr<config::TSidebarOptions> sidebarOptions;
    shared::TQtConnectionManager sessionConnections;
    TBattleListDataModel battleListModel;
    std::map<TBattleListID, std::unique_ptr<TBattleListController>> battleLists;
};

}
