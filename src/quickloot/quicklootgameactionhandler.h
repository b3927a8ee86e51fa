#pragma once

#include "input/gameactions.h"

#include <QObject>

namespace velmo::config {
class TClientOptions;
}

namespace velmo::quickloot {

class TQuickLootBlackWhitelistStorage;
class TQuickLootProtocolMessageHandler;

/// Carries out the game actions of quick loot. A loot container changes only with the server's answer; the loot list
/// changes at once.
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
    void loot(const input::payload::TObject& corpse);
    void selectContainer(const input::TGameActionSelectLootContainer& action);
    void clearContainer(const input::payload::TLootCategory& kind);
    void openContainer(const input::payload::TLootCategory& kind);
    void setFallback(const input::payload::TEnabled& fallback);
    void removeFromLootList(const input::payload::TObjectType& type);
    void addToLootList(const input::payload::TObjectType& type);

    const std::shared_ptr<TQuickLootProtocolMessageHandler> messages;
    const std::shared_ptr<TQuickLootBlackWhitelistStorage> lootList;
    const std::shared_ptr<const config::TClientOptions> clientOptions;
};

}
