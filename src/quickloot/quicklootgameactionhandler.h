#pragma once

#include <memory>
#include <QObject>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::quickloot {

class TQuickLootBlackWhitelistStorage;
class TQuickLootProtocolMessageHandler;

/// Carries out what the player does about quick loot. A loot container changes only with the server's answer; the loot
/// list changes at once.
class TQuickLootGameActionHandler : public QObject {
    Q_OBJECT

public:
    TQuickLootGameActionHandler(std::shared_ptr<TQuickLootProtocolMessageHandler> messages,
                                std::shared_ptr<TQuickLootBlackWhitelistStorage> lootList,
                                std::shared_ptr<const config::TClientOptions> clientOptions);

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    void handleQuickLootAction(const input::IGameAction& action);
    void handleSelectLootContainerAction(const input::IGameAction& action);
    void handleAddToBlackWhitelistStatusAction(const input::IGameAction& action);

    const std::shared_ptr<TQuickLootProtocolMessageHandler> messages;
    const std::shared_ptr<TQuickLootBlackWhitelistStorage> lootList;
    const std::shared_ptr<const config::TClientOptions> clientOptions;
};

}
