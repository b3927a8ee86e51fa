#pragma once

#include "analysers/analyserstorages.h"
#include "game/igamesession.h"

#include <QPointer>

namespace velmo::config {
class TClientOptions;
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

/// What live and replayed sessions have in common: they hold the objects of sessionobjects.h and make most of them.
/// Each step of the set-up has a file of its own (storages.cpp, messages.cpp, drawing.cpp, actions.cpp, handover.cpp),
/// where a feature adds the line that makes its object and its name to the lists.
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

    EWorldType getWorldType() const override { return worldType; }
    EWorldTournamentType getWorldTournamentType() const override { return worldTournamentType; }
    bool isLoginRampUpFinished() const override { return rampUpFinished; }
    bool canChangePvPFrameSetting() const override { return mayChangePvPFrameSetting; }
    std::shared_ptr<shared::IClockService> getClockService() const override { return clock; }
    std::weak_ptr<creatures::TCreature> getPlayerCreature() const override { return playerCreature; }
    quint32 getFrameCounter() const override { return frameCounter; }

    void setMinimapStorages(const std::shared_ptr<minimap::TMinimapTileStorage>& tiles,
                            const std::shared_ptr<minimap::TMinimapMarkerStorage>& markers) override;
    void setWhiteBlacklist(const std::shared_ptr<chat::TWhiteBlacklist>& list) override;
    void setPremiumTimeStorage(const std::shared_ptr<TPremiumTimeStorage>& storage) override;
    void onPrepareNextFrameToRender(qint64 nextFramePredictedTimestamp) override;

#define VELMO_GETTER(module, Name, member) std::shared_ptr<module::T##Name> get##Name() const override;
    VELMO_SESSION_OBJECTS(VELMO_GETTER)
#undef VELMO_GETTER

protected:
    void createStorages(const TGameSessionMetaInfo& metaInfo);
    cyclopedia::TAnalyserStorages analysers() const;
    virtual void createProtocolMessageHandlers();
    void createRenderProviders();
    void createGameActionHandlers();

    /// What every kind of session receives, and the game actions that follow from it. Needs nothing of the last two
    /// steps above.
    virtual void connectProtocolMessageHandlers();
    /// What only a game on a server needs: the receiveLiveFrom and the sendTo of the handlers.
    void connectLiveMessages();
    virtual void connectGameActionHandlers();

    /// Keeps the session until the event loop is back. For everything that comes from a socket or a timer: whoever
    /// hears of it may drop the session while they are still on the stack.
    void outliveCallers();

    void onPlayerCreatureAddedToCreatureStorage(const std::weak_ptr<creatures::TCreature>& player);
    void onSettingHintsFromServerChanged(bool canChangePvPFrameSetting);
    void onCanReportBugsSettingReceived(bool canReportBugs);
    void onWorldTypeReceived(EWorldType type);
    void onWorldTournamentTypeReceived(EWorldTournamentType type);

    std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<shared::TVelmoClipboardHelper> clipboardHelper;
    std::shared_ptr<shared::TVelmoUrlTools> urlTools;
    /// The client's. Of what a replay has as well, only houses and tournaments take it; the rest takes getClockService,
    /// which answers with the recording's there.
    std::shared_ptr<shared::IClockService> clock;
    std::shared_ptr<network::TProtocolMessageQueue> protocolMessageQueue;

#define VELMO_MEMBER(module, Name, member) std::shared_ptr<module::T##Name> member;
    VELMO_SESSION_OBJECTS(VELMO_MEMBER)
    VELMO_INNER_SESSION_OBJECTS(VELMO_MEMBER)
#undef VELMO_MEMBER

private:
    // The parts of createStorages
    void createWorldStorages(const game::TGameSessionMetaInfo& metaInfo);
    void createChatStorages(quint32 longestBacklog);
    void createTradeStorages();
    void createPlayerStorages();
    void createAnalyserStorages();
    void createEncyclopediaStorages();
    void createCharacterConfiguration();

    // The parts of createProtocolMessageHandlers
    void createWorldHandlers();
    void createChatHandlers();
    void createPlayerHandlers();
    void createEncyclopediaHandlers();
    void createTradeHandlers();
    void createDialogHandlers();

    void listenToGameProtocolMessageHandler();
    void feedMinimap(minimap::TMinimapTileStorage& tiles) const;
    void sendGameActionsTo(const network::TProtocolMessageQueue& queue) const;
    template <typename TVisit>
    void visitMessageHandlers(const TVisit& visit) const;
    template <typename TVisit>
    void visitActionParticipants(const TVisit& visit) const;
    void onMessageAtEndOfLoginRampUpReceived();

    std::weak_ptr<creatures::TCreature> playerCreature;
    std::shared_ptr<minimap::TMinimapTileStorage> minimapTileStorage;
    EWorldType worldType = EWorldType::Unknown;
    EWorldTournamentType worldTournamentType = EWorldTournamentType::None;
    quint32 frameCounter = 0;
    bool rampUpFinished = false;
    bool mayChangePvPFrameSetting = true;
    /// One for all callers.
    QPointer<QObject> keeper;
};

}
