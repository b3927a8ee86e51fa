#pragma once

#include "game/premiummessage.h"
#include "gamewindow/sidebar/sidebarpanelcontrollerbase.h"
#include "shared/qtconnectionmanager.h"

#include <QTimer>

namespace velmo::game {
class IGameSession;
class TPremiumTimeStorage;
}
namespace velmo::input {
class IGameAction;
}
namespace velmo::store {
struct TStoreOpenParameters;
}

namespace velmo::gamewindow {

/// Lists the features of premium that the server names. It shows by itself for accounts that never had premium and for
/// those whose premium is about to end. While it is folded, news make its button call for a while.
class TPremiumPanelController : public TSidebarPanelControllerBase {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> premiumMessages READ getPremiumMessages NOTIFY premiumMessagesChanged FINAL)
    Q_PROPERTY(bool isMaximized READ getIsMaximized NOTIFY maximziedChanged FINAL)
    Q_PROPERTY(bool highlightMaximizeButton READ isHighlighted NOTIFY highlightMaximizeButtonChanged FINAL)

public:
    TPremiumPanelController();
    ~TPremiumPanelController() override;

    void setPanelQuickItem(QQuickItem* item) override;
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    void setPremiumTimeStorage(std::shared_ptr<game::TPremiumTimeStorage> storage);
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);

    void onNewPremiumFeatureList(const std::vector<game::EPremiumFeature>& features);
    void onStoreDeeplinkChanged(const store::TStoreOpenParameters& deeplink);

    QList<QObject*> getPremiumMessages() const { return premiumMessages; }
    bool getIsMaximized() const { return isMaximized; }
    bool isHighlighted() const { return highlighted; }

    Q_INVOKABLE void maximizePanel() { setMaximized(true); }
    Q_INVOKABLE void minimizePanel() { setMaximized(false); }

signals:
    void premiumMessagesChanged();
    void maximziedChanged();
    void highlightMaximizeButtonChanged();
    void isVisibleChanged(bool Visible);

private:
    bool shouldShowPanel() const;
    void showFolded();
    void toggle();
    void setMaximized(bool maximized);
    /// Never shortens a highlight that runs.
    void startHighlight(std::chrono::milliseconds duration);
    void stopHighlight();
    void onPremiumTimeChanged();

    const std::shared_ptr<game::TPremiumMessageRenewPremium> renewMessage =
        std::make_shared<game::TPremiumMessageRenewPremium>();
    game::TPremiumMessageMap premiumMessagesByFeature = game::createPremiumMessageList(false);
    QList<QObject*> premiumMessages;
    std::shared_ptr<game::TPremiumTimeStorage> premiumTimeStorage;
    shared::TQtConnectionManager sessionConnections;
    bool isMaximized = false;
    bool highlighted = false;
    QTimer highlightTimer;
};

}
