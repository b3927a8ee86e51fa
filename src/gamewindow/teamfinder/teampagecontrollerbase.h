#pragma once

#include "gamewindow/idialogtabpage.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::cyclopedia {
class TCyclopediaMapStaticDataStorage;
}
namespace velmo::game {
class TPremiumTimeStorage;
}
namespace velmo::input {
class IGameAction;
}
namespace velmo::teamfinder {
class TTeamFinderProtocolMessageHandler;
class TTeamFinderStorage;
}

namespace velmo::gamewindow {

/// What the two pages about teams have in common. Teams are for premium accounts.
class TTeamPageControllerBase : public IDialogTabPage {
    Q_OBJECT
    Q_PROPERTY(bool hasPremium READ hasPremium NOTIFY premiumTimeChanged)
    /// The server was asked for what the page lists when it was opened, and hasn't answered yet.
    Q_PROPERTY(bool isLoading MEMBER isLoading NOTIFY isLoadingChanged)

public:
    void setGameSession(const std::shared_ptr<game::IGameSession>& session) override;
    void hideDialogTab() override { connections.disconnectAll(); }
    /// May be empty.
    void setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage);
    /// Tells where one can hunt. It belongs to the client.
    void setStaticMapData(std::shared_ptr<const cyclopedia::TCyclopediaMapStaticDataStorage> storage);

    bool hasPremium() const;
    Q_INVOKABLE void getPremiumClicked();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void premiumTimeChanged();
    void isLoadingChanged();

protected:
    /// Empty when there is no session; so are storage and messages.
    QString ownName() const;
    void setLoading(bool loading);

    std::shared_ptr<game::IGameSession> gameSession;
    std::shared_ptr<teamfinder::TTeamFinderStorage> storage;
    std::shared_ptr<teamfinder::TTeamFinderProtocolMessageHandler> messages;
    std::shared_ptr<const cyclopedia::TCyclopediaMapStaticDataStorage> staticMapData;
    /// While the page is shown.
    shared::TQtConnectionManager connections;

private:
    std::shared_ptr<game::TPremiumTimeStorage> premiumTimeStorage;
    bool isLoading = false;
};

}
