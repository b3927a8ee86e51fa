#pragma once

#include "game/death.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sessiondialog.h"

#include <optional>

namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

using game::EDeathType;
using game::TFairFightFactor;

/// Tells the player that the character has died, and offers to go on, to log out or to go on to the store.
class TDeathDialogController : public TSessionDialog<TSelfClosingMessageDialog> {
    Q_OBJECT

public:
    TDeathDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent = nullptr);

    /// To be called once per frame: the dialog comes some frames after the death, so that the map shows it first.
    void advanceCountdown();

public slots:
    void showDeadMessage(velmo::gamewindow::EDeathType DeathType, velmo::gamewindow::TFairFightFactor FairFightFactor,
                         bool ApplicableForSubsequentBlessing);
    void onRequestOpenDeathDialog(velmo::gamewindow::EDeathType DeathType,
                                  velmo::gamewindow::TFairFightFactor FairFightFactor,
                                  bool ApplicableForSubsequentBlessing);
    void onLogoutRequested();
    void onButtonClicked(velmo::gamewindow::EMessageDialogButtonIdentifier ButtonIdentifier);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void onGameSessionChanged() override;
    void openStoreIfRequested();

    struct TDeath {
        EDeathType type = EDeathType::Regular;
        TFairFightFactor fairFightFactor = 0;
        bool isApplicableForSubsequentBlessing = false;
    };

    /// In frames; only counts while a death is pending.
    int deathDialogCountdown = 0;
    std::optional<TDeath> pendingDeath;
    /// The store opens when a character enters a world next, whichever it is.
    bool storeRequested = false;
};

}
