#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "input/gameaction.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::game {
class IGameSession;
class TPremiumTimeStorage;
class TQmlBlessingDialogData;
struct TBlessingsDialogInfo;
}
namespace velmo::store {
struct TStoreOpenParameters;
}

namespace velmo::gamewindow {

/// Shows the character's blessings whenever the server sends them, and leads to their offers in the store.
class TBlessingsDialogController : public TDialogControllerBase {
    Q_OBJECT
    /// A TQmlBlessingDialogData while the dialog is open.
    Q_PROPERTY(QObject* blessingsData READ getBlessingsData CONSTANT)

public:
    TBlessingsDialogController(std::shared_ptr<game::TPremiumTimeStorage> premium, QQmlEngine* qmlEngine,
                               QQuickItem* parentItem);
    ~TBlessingsDialogController() override;

    /// Closes the dialog.
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    void showDialog(const game::TBlessingsDialogInfo& info);
    void close() override;
    void ensureItemCreated() override;
    QObject* getBlessingsData() const;

    Q_INVOKABLE void requestOpenStoreWithPremiumCategory();
    /// Does nothing for a blessing that can't be bought.
    Q_INVOKABLE void requestOpenStoreWithBlessingOffer(int blessingId);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    void onPremiumStatusChanged();
    void openStore(const store::TStoreOpenParameters& place);

    const std::shared_ptr<game::TPremiumTimeStorage> premium;
    shared::TQtConnectionManager connections;
    std::unique_ptr<game::TQmlBlessingDialogData> blessingsData;
};

}
