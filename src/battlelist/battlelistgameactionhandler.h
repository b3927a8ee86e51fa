#pragma once

#include <memory>
#include <QObject>

namespace velmo::config {
class TSidebarOptions;
}
namespace velmo::input {
class IGameAction;
class TGameActionAddGUITutorialMarker;
}

namespace velmo::creatures {

class TBattleListRenderProvider;
class TCreatureStorage;

/// Attacks the next or the previous target in the order of the primary battle list, whether that is open or not, and
/// puts the tutorial's markers on entries.
class TBattleListGameActionHandler : public QObject {
    Q_OBJECT

public:
    TBattleListGameActionHandler(std::shared_ptr<const config::TSidebarOptions> sidebarOptions,
                                 std::shared_ptr<const TCreatureStorage> creatureStorage,
                                 std::shared_ptr<TBattleListRenderProvider> renderProvider);

    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    void attackNextOrPreviousTarget(bool previous);
    void handleAddGUITutorialMarkerAction(const input::TGameActionAddGUITutorialMarker& marker);

    const std::shared_ptr<const config::TSidebarOptions> sidebarOptions;
    const std::shared_ptr<const TCreatureStorage> creatureStorage;
    const std::shared_ptr<TBattleListRenderProvider> renderProvider;
};

}
