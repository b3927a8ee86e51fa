#pragma once

#include "gamewindow/cyclopedia/cyclopediadialogcontext.h"
#include "gamewindow/idialogtabpage.h"
#include "input/gameaction.h"

namespace velmo::game {
class TPremiumTimeStorage;
}
namespace velmo::input::payload {
struct TCyclopediaPage;
}

namespace velmo::gamewindow {

/// A tab of the encyclopedia. Only the shown one is asked for its context, and gets one back.
class ICyclopediaDialogTab : public IDialogTabPage {
    Q_OBJECT

public:
    using IDialogTabPage::IDialogTabPage;

    virtual TCyclopediaDialogContext captureContext() const = 0;

    // What only some tabs need.
    /// Goes to what somebody wants to see: a thing, a creature, a place. It names nothing when only the tab is meant.
    virtual void showEntry(const input::payload::TCyclopediaPage&) {}
    /// May be empty.
    virtual void setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>&) {}
    /// Every game action comes here, also while the tab is hidden.
    virtual void handleGameAction(const std::shared_ptr<input::IGameAction>&) {}

public slots:
    /// Throws std::invalid_argument for the context of another tab.
    virtual void restoreContext(const velmo::gamewindow::TCyclopediaDialogContext& CyclopediaContext) = 0;

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    /// The player wants to read about a thing.
    void itemInfoDialogRequested(quint16 AppearanceTypeID);
};

}
