#pragma once

#include "input/mouseinputtogameactionmapper.h"

#include <QObject>

namespace velmo::creatures {
class TBattleListGameActionProvider;
}

namespace velmo::gamewindow {

/// Turns what the mouse does on the entries of one battle list into game actions, menus, the cursor and the mark on a
/// creature. It takes cursor and mark back when it goes.
class TBattleListEntryInput : public QObject {
    Q_OBJECT

public:
    explicit TBattleListEntryInput(std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper);
    ~TBattleListEntryInput() override;

    /// The document has the signals currentlyHoveredCreatureChanged, creatureClicked and creatureTargetSelected.
    void listenTo(const QObject* document);
    /// Without one the entries offer nothing.
    void setProvider(std::shared_ptr<const creatures::TBattleListGameActionProvider> newProvider);
    void setContext(input::EInputContext newContext) { context = newContext; }
    /// Lets the cursor follow the modifier keys; cheap enough for each frame.
    void updateMouseCursor();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private slots:
    /// 0 when the mouse has left the entries.
    void onCurrentlyHoveredCreatureChanged(int creatureID);
    void onCreatureClicked(int creatureID, int mouseButton, int keyboardModifiers);
    void onCreatureTargetSelected(int creatureID);

private:
    void onContextMenuClosed();
    input::TGameActionList actionsFor(quint32 creatureID) const;
    void publishFirstOfType(int type, quint32 creatureID);
    /// That of the open menu, or else the one under the mouse.
    quint32 markedCreatureID() const { return contextMenuCreatureID ? contextMenuCreatureID : hoveredCreatureID; }
    void markCreature();
    void chooseCursor();

    const std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper;
    std::shared_ptr<const creatures::TBattleListGameActionProvider> provider;
    input::EInputContext context = input::EInputContext::BattleList;
    quint32 contextMenuCreatureID = 0;
    quint32 hoveredCreatureID = 0;
    /// For which the cursor was chosen.
    Qt::KeyboardModifiers cursorModifiers;
};

}
