#pragma once

#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"

namespace velmo::game {
class TPremiumTimeStorage;
class TQmlBlessingDialogData;
struct TBlessingsDialogInfo;
}
namespace velmo::store {
struct TStoreOpenParameters;
}

namespace velmo::gamewindow {

/// Opens with the server's answer to a request for the character's blessings, and leads to their offers in the store.
class TBlessingsDialogController : public TSessionDialog<> {
    Q_OBJECT
    /// A TQmlBlessingDialogData while the dialog is open.
    Q_PROPERTY(QObject* blessingsData READ getBlessingsData CONSTANT)

public:
    TBlessingsDialogController(std::shared_ptr<game::TPremiumTimeStorage> premium, QQmlEngine* qmlEngine,
                               QQuickItem* parentItem);
    ~TBlessingsDialogController() override;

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
    void onGameSessionChanged() override;
    void openStore(const store::TStoreOpenParameters& place);

    const std::shared_ptr<game::TPremiumTimeStorage> premium;
    std::unique_ptr<game::TQmlBlessingDialogData> blessingsData;
};

}
