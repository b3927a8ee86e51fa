#pragma once

#include "game/igamesession.h"

namespace velmo::appearances {
class TAppearanceInstanceFactory;
class TAppearancesManager;
}

namespace velmo::config {
class TClientOptions;
}

namespace velmo::cyclopedia {
class TItemPriceStorage;
}

namespace velmo::network {
class TProtocolMessageQueue;
}

namespace velmo::shared {
class TVelmoClipboardHelper;
class TVelmoFileSystemHelper;
class TVelmoUrlTools;
}

namespace velmo::game {

/// What live and replayed sessions have in common.
class TGameSessionBase : public IGameSession {
    Q_OBJECT

public:
    /// All of these belong to the client and outlive the session.
    TGameSessionBase(std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                     std::shared_ptr<appearances::TAppearancesManager> appearancesManager,
                     std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory,
                     std::shared_ptr<config::TClientOptions> clientOptions,
                     std::shared_ptr<shared::TVelmoClipboardHelper> clipboardHelper,
                     std::shared_ptr<shared::TVelmoUrlTools> urlTools, std::shared_ptr<shared::IClockService> clock,
                     std::shared_ptr<cyclopedia::TItemPriceStorage> itemPriceStorage);
    ~TGameSessionBase() override;

    /// Creates the message queue.
    void initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo) override;

    bool isLoginRampUpFinished() const override { return rampUpFinished; }
    network::TConnectionStatus getConnectionStatus() const override { return {}; }
    network::EConnectionsUsed getConnectionsUsed() const override { return network::EConnectionsUsed::Unprotected; }
    std::shared_ptr<worldmap::TWorldMapViewport> getWorldMapViewport() const override { return worldMapViewport; }
    std::shared_ptr<shared::IClockService> getClockService() const override { return clock; }
    qint64 getCurrentTime() const override;
    std::shared_ptr<TEditTextProtocolMessageHandler> getEditTextProtocolMessageHandler() const override
    {
        return editTextProtocolMessageHandler;
    }
    std::shared_ptr<TServerModalDialogProtocolMessageHandler>
    getServerModalDialogProtocolMessageHandler() const override
    {
        return serverModalDialogProtocolMessageHandler;
    }

protected:
    virtual void createProtocolMessageHandlers();
    virtual void connectProtocolMessageHandlers();

    /// Keeps the session until the event loop is back. For everything that comes from a socket or a timer: whoever
    /// hears of it may drop the session while they are still on the stack.
    void outliveCallers();

    std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    std::shared_ptr<appearances::TAppearancesManager> appearancesManager;
    std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory;
    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<shared::TVelmoClipboardHelper> clipboardHelper;
    std::shared_ptr<shared::TVelmoUrlTools> urlTools;
    std::shared_ptr<shared::IClockService> clock;
    std::shared_ptr<cyclopedia::TItemPriceStorage> itemPriceStorage;
    std::shared_ptr<network::TProtocolMessageQueue> protocolMessageQueue;

private:
    void onMessageAtEndOfLoginRampUpReceived();

    std::shared_ptr<worldmap::TWorldMapViewport> worldMapViewport;
    std::shared_ptr<TEditTextProtocolMessageHandler> editTextProtocolMessageHandler;
    std::shared_ptr<TServerModalDialogProtocolMessageHandler> serverModalDialogProtocolMessageHandler;
    bool rampUpFinished = false;
    bool outlivesCallers = false;
};

}
