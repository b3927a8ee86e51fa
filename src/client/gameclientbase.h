#pragma once

#include <memory>
#include <QObject>

class QQmlEngine;
class QQuickWindow;

// clang-format off
namespace velmo::shared { class IClockService; }
namespace systemsurvey { class TSlidingFPSCounter; }
namespace velmo::appearances { class TAppearanceInstanceGenericStoragesManager; }
namespace velmo::assets { class TAssetServices; }
namespace velmo::chat { class TChatModeManager; class TWhiteBlacklist; }
namespace velmo::config { class TClientOptions; class TVelmoConfig; }
namespace velmo::cyclopedia { class TCyclopediaMapStaticDataStorage; class TItemPriceStorage; }
namespace velmo::game { class IGameSession; class TGameActionRouter; class TPremiumTimeStorage; }
namespace velmo::gamewindow { class TStoreAndResourceBalanceHelperController; class TTextCopyController; }
namespace velmo::input { class TClipboardGameActionHandler; class TMouseInputToGameActionMapper; class TOpenWebsiteGameActionHandler; }
namespace velmo::keyboard { class TEventFilterManager; class TKeyboardInputToGameActionConverter; class TKeyboardShortcutHandler; class TKeyboardStatusStorage; }
namespace velmo::minimap { class TMinimapServices; }
namespace velmo::renderer { class TSpriteTextureProvider; }
namespace velmo::shared { class TVelmoClipboardHelper; class TVelmoFileSystemHelper; class TVelmoUrlTools; }
// clang-format on

namespace velmo::client {

/// The services that outlive every game, such as assets, input, the clock and the router of game actions. Those that it
/// makes itself exist from initialize on, spriteTextureProvider from setMainWindow on.
class TGameClientBase : public QObject {
    Q_OBJECT

public:
    TGameClientBase(QQmlEngine* engine, std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                    std::shared_ptr<config::TClientOptions> clientOptions,
                    std::shared_ptr<config::TVelmoConfig> config);
    ~TGameClientBase() override;

    /// Makes what the window draws sprites with.
    void setMainWindow(QQuickWindow* window);
    QQuickWindow* mainWindow() const { return window; }

    /// Once a frame, with the time at which it will be seen.
    void onUpdateWithTimestamp(qint64 timestamp);

    QQmlEngine* const engine;
    const std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    const std::shared_ptr<config::TClientOptions> clientOptions;
    const std::shared_ptr<config::TVelmoConfig> config;

    std::shared_ptr<shared::IClockService> clock;
    std::shared_ptr<game::TGameActionRouter> gameActionRouter;
    std::shared_ptr<systemsurvey::TSlidingFPSCounter> slidingFpsCounter;

    std::shared_ptr<assets::TAssetServices> assets;
    std::shared_ptr<minimap::TMinimapServices> minimapServices;
    std::shared_ptr<cyclopedia::TCyclopediaMapStaticDataStorage> cyclopediaMapStaticDataStorage;

    std::shared_ptr<shared::TVelmoUrlTools> urlTools;
    std::shared_ptr<shared::TVelmoClipboardHelper> clipboardHelper;
    std::shared_ptr<input::TClipboardGameActionHandler> clipboardGameActionHandler;
    std::shared_ptr<input::TOpenWebsiteGameActionHandler> openWebsiteGameActionHandler;
    std::shared_ptr<gamewindow::TTextCopyController> textCopyController;
    /// The engine owns it.
    gamewindow::TStoreAndResourceBalanceHelperController* balances = nullptr;

    std::shared_ptr<input::TMouseInputToGameActionMapper> mouseInputMapper;
    std::shared_ptr<chat::TChatModeManager> chatModeManager;
    std::shared_ptr<keyboard::TKeyboardStatusStorage> keyboardStatusStorage;
    std::shared_ptr<keyboard::TKeyboardShortcutHandler> keyboardShortcutHandler;
    std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager;
    std::shared_ptr<keyboard::TKeyboardInputToGameActionConverter> keyboardInputConverter;

    std::shared_ptr<chat::TWhiteBlacklist> whiteBlacklist;
    std::shared_ptr<game::TPremiumTimeStorage> premiumTimeStorage;
    std::shared_ptr<cyclopedia::TItemPriceStorage> itemPriceStorage;

    std::shared_ptr<appearances::TAppearanceInstanceGenericStoragesManager> appearanceInstanceGenericStoragesManager;
    std::shared_ptr<renderer::TSpriteTextureProvider> spriteTextureProvider;

signals:
    void initialized();
    void mainWindowInitialized();

protected:
    void initialize();

    /// A session has the use of some services while it is the current one.
    void lendServices(game::IGameSession& session) const;
    static void takeServicesBack(game::IGameSession& session);

private:
    void createServices();
    void createAssetServices();
    void createClientServices();
    void createInputServices();
    void createMinimapServices();
    void createCyclopediaMap();
    void mirrorOptions();

    void onControlOrLootSchemeOptionsChanged();
    void onKeyboardStatusStorageChanged();

    QQuickWindow* window = nullptr;
};

}
