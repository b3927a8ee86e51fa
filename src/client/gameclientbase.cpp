#include "client/gameclientbase.h"

#include "animation/displaydurations.h"
#include "appearances/appearanceinstancegenericstorage.h"
#include "assets/assethandler.h"
#include "assets/assetservices.h"
#include "chat/chatmodemanager.h"
#include "chat/whiteblacklist.h"
#include "config/clientoptions.h"
#include "config/velmoconfig.h"
#include "creatures/creaturemarks.h"
#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "cyclopedia/cyclopediamapstorage.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/itempricestorage.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/dialogstackcontroller.h"
#include "gamewindow/mousecursorcontroller.h"
#include "gamewindow/smalldialogs/textcopycontroller.h"
#include "gamewindow/store/storeandresourcebalancehelpercontroller.h"
#include "input/clipboardgameactionhandler.h"
#include "input/gameactions.h"
#include "input/mousecontrolschemes.h"
#include "input/openwebsitegameactionhandler.h"
#include "keyboard/eventfiltermanager.h"
#include "keyboard/keyboardinputtogameactionconverter.h"
#include "keyboard/keyboardshortcuthandler.h"
#include "keyboard/keyboardstatusstorage.h"
#include "keyboard/playermovementinputinterpreter.h"
#include "minimap/minimapmarkerhandlers.h"
#include "minimap/minimapservices.h"
#include "minimap/minimaptilemanager.h"
#include "overlays/speechbubbleovelayquickitem.h"
#include "qmlcomponents/appearancetypehelperqmlservice.h"
#include "renderer/resourcespritesmanager.h"
#include "renderer/spritenodes.h"
#include "renderer/spritetextureprovider.h"
#include "shared/clientconstants.h"
#include "shared/clipboardhelper.h"
#include "shared/time/clockservice.h"
#include "shared/web/velmourltools.h"
#include "sprites/spriteresolver.h"
#include "sprites/spritesheetcache.h"
#include "sprites/spritesheetdecompressor.h"
#include "systemsurvey/slidingfpscounter.h"
#include "systemsurvey/systemsurveyvalueretriever.h"

#include <QGuiApplication>

namespace velmo::client {

using config::TClientOptions;
using std::make_shared;

TGameClientBase::TGameClientBase(QQmlEngine* engine, std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                                 std::shared_ptr<TClientOptions> clientOptions,
                                 std::shared_ptr<config::TVelmoConfig> config)
    : engine(engine)
    , fileSystemHelper(std::move(fileSystemHelper))
    , clientOptions(std::move(clientOptions))
    , config(std::move(config))
{
}

TGameClientBase::~TGameClientBase()
{
    gamewindow::TDialogStackController::instance.reset();
    gamewindow::TMouseCursorController::instance.reset();
}

void TGameClientBase::initialize()
{
    createServices();
    createAssetServices();
    createInputServices();
    createClientServices();
    createMinimapServices();
    createCyclopediaMap();
    mirrorOptions();
    connect(clientOptions.get(), &TClientOptions::optionChanged, this, &TGameClientBase::mirrorOptions);
    emit initialized();
}

void TGameClientBase::createServices()
{
    clock = make_shared<shared::TClockService>(QDateTime::currentMSecsSinceEpoch());
    gameActionRouter = make_shared<game::TGameActionRouter>();
    slidingFpsCounter = make_shared<systemsurvey::TSlidingFPSCounter>(clock);

    worldmap::TSpeechBubbleController::showBoundingRect = config->getShowSpeechBubbleBoundingRect();
    animation::displayDurations = {.temporaryMark = config->getTemporaryMarkDisplayDuration(),
                                   .numericalEffect = config->getNumericalEffectDisplayDuration(),
                                   .numericalEffectMerge = config->getNumericalEffectMergeDuration(),
                                   .missileFlyDelay = config->getMissileFlyDelay()};
}

void TGameClientBase::createAssetServices()
{
    const quint32 fitting =
        sprites::automaticSpritesheetCacheSize(systemsurvey::TSystemSurveyValueRetriever().totalPhysicalMemory());
    assets = make_shared<assets::TAssetServices>(
        fileSystemHelper, make_shared<sprites::TSpritesheetDecompressorThreadpool>(),
        config->getUIntAtLeast("GRAPHICS", "spritesheetCacheSize", fitting, 2));
    engine->rootContext()->setContextProperty(
        shared::ContextProperty::AppearanceTypeHelper,
        new qmlcomponents::TAppearanceTypeHelperQmlService(assets->appearancesManager, engine));

    using appearances::TAppearanceInstanceGenericStoragesManager;
    appearanceInstanceGenericStoragesManager =
        make_shared<TAppearanceInstanceGenericStoragesManager>(assets->appearanceInstanceFactory);
    engine->rootContext()->setContextProperty(TAppearanceInstanceGenericStoragesManager::ContextProperty,
                                              appearanceInstanceGenericStoragesManager.get());
}

void TGameClientBase::createInputServices()
{
    using namespace keyboard;

    mouseInputMapper = make_shared<input::TMouseInputToGameActionMapper>();
    for (const auto& [scheme, mappings] : input::mouseControlSchemes())
        mouseInputMapper->registerControlScheme(scheme, mappings);
    connect(clientOptions.get(), &TClientOptions::controlOrLootSchemeOptionsChanged, this,
            &TGameClientBase::onControlOrLootSchemeOptionsChanged);
    onControlOrLootSchemeOptionsChanged();

    chatModeManager = make_shared<chat::TChatModeManager>();
    keyboardStatusStorage = make_shared<TKeyboardStatusStorage>();
    keyboardShortcutHandler = make_shared<TKeyboardShortcutHandler>(clientOptions, chatModeManager, clock);
    eventFilterManager =
        make_shared<TEventFilterManager>(keyboardShortcutHandler, make_shared<TKeyEventHandler>(keyboardStatusStorage),
                                         make_shared<TRecordKeyboardShortcutHandler>());
    keyboardInputConverter = make_shared<TKeyboardInputToGameActionConverter>(
        make_shared<TPlayerMovementInputInterpreter>(keyboardStatusStorage, clientOptions, chatModeManager));

    const TKeyboardStatusStorage* keys = keyboardStatusStorage.get();
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, keys,
            &TKeyboardStatusStorage::onApplicationStateChanged);
    connect(keys, &TKeyboardStatusStorage::changed, this, &TGameClientBase::onKeyboardStatusStorageChanged);
    connect(keys, &TKeyboardStatusStorage::checkForChangeAfterDelay, this, [this](qint64 delay) {
        QTimer::singleShot(int(delay), this, &TGameClientBase::onKeyboardStatusStorageChanged);
    });
}

void TGameClientBase::createClientServices()
{
    using namespace gamewindow;

    TMouseCursorController::instance = make_shared<TMouseCursorController>(engine, clientOptions);
    TDialogStackController::instance = make_shared<TDialogStackController>(eventFilterManager);
    textCopyController = make_shared<TTextCopyController>();
    engine->rootContext()->setContextProperty(shared::ContextProperty::TextCopy, textCopyController.get());
    balances = new TStoreAndResourceBalanceHelperController(engine);
    engine->rootContext()->setContextProperty(shared::ContextProperty::StoreAndResourceBalance, balances);

    urlTools = make_shared<shared::TVelmoUrlTools>();
    clipboardHelper = make_shared<shared::TVelmoClipboardHelper>(make_shared<shared::TClipboardHelper>(), urlTools);
    clipboardGameActionHandler =
        make_shared<input::TClipboardGameActionHandler>(clipboardHelper, clientOptions, urlTools);
    openWebsiteGameActionHandler = make_shared<input::TOpenWebsiteGameActionHandler>(config);

    whiteBlacklist = make_shared<chat::TWhiteBlacklist>(clientOptions);
    premiumTimeStorage = make_shared<game::TPremiumTimeStorage>(clock);
    itemPriceStorage = make_shared<cyclopedia::TItemPriceStorage>(assets->appearancesManager, premiumTimeStorage);
}

void TGameClientBase::createMinimapServices()
{
    minimapServices = make_shared<minimap::TMinimapServices>(fileSystemHelper);
    assets->spriteResolver->setMinimapTileImages(minimapServices->tileManager);
    addPublishers(*gameActionRouter, minimapServices->tileManager);
    addHandlers(*gameActionRouter, minimapServices->tileManager, minimapServices->markerGameActionHandler);
}

void TGameClientBase::createCyclopediaMap()
{
    using assets::TAssetHandler;
    using TMap = cyclopedia::TCyclopediaMapStaticDataStorage;

    cyclopediaMapStaticDataStorage = make_shared<TMap>(minimapServices->markerStorage);
    TMap* const map = cyclopediaMapStaticDataStorage.get();
    connect(assets->assetHandler.get(), &TAssetHandler::mapFileLoaded, map, &TMap::loadMapData);
    connect(assets->assetManager.get(), &assets::TAssetManager::assetsComplete, map, &TMap::rebuildHouseMarkers);
    connect(map, &TMap::newAssetDataToLoad, assets->assetHandler.get(), [this](const QString& file, bool isMask) {
        assets::TAsset picture(assets::EAssetType::MapImage, file);
        picture.reportErrors = isMask;
        emit assets->assetHandler->newAssetDataToLoad(picture, isMask);
    });
    connect(this, &TGameClientBase::mainWindowInitialized, map, &TMap::onGameClientMainWindowInitialized);
    engine->rootContext()->setContextProperty(TMap::ContextProperty, map);
    addPublishers(*gameActionRouter, cyclopediaMapStaticDataStorage);
    addHandlers(*gameActionRouter, cyclopediaMapStaticDataStorage);
}

/// Some options are read for every creature in every frame, from copies.
void TGameClientBase::mirrorOptions()
{
    creatures::creatureMarkOptions = {.showFrames = clientOptions->getBoolOption(config::CombatShowFrames),
                                      .showPvpFrames = clientOptions->getBoolOption(config::CombatShowPvpFrames),
                                      .highlightTarget = clientOptions->getBoolOption(config::MouseHighlightTarget)};
}

void TGameClientBase::setMainWindow(QQuickWindow* mainWindow)
{
    window = mainWindow;
    if (!window)
        return;

    gamewindow::TMouseCursorController::instance->setWindow(window);
    spriteTextureProvider = make_shared<renderer::TSpriteTextureProvider>(window, assets->spriteResolver);
    engine->rootContext()->setContextProperty(renderer::TSpriteTextureProvider::ContextProperty,
                                              spriteTextureProvider.get());
    auto* const resourceSprites = new sprites::TResourceSpritesManager(engine);
    engine->rootContext()->setContextProperty(sprites::TResourceSpritesManager::ContextProperty, resourceSprites);
    addPublishers(*gameActionRouter, assets->spriteResolver);
    addHandlers(*gameActionRouter, spriteTextureProvider, assets->spriteResolver);
    emit mainWindowInitialized();
}

void TGameClientBase::onUpdateWithTimestamp(qint64 timestamp)
{
    appearanceInstanceGenericStoragesManager->advanceToTimestamp(timestamp);
    renderer::advanceHighlightToTimestamp(timestamp);
}

void TGameClientBase::lendServices(game::IGameSession& session) const
{
    session.setWhiteBlacklist(whiteBlacklist);
    session.setPremiumTimeStorage(premiumTimeStorage);
    session.setMinimapStorages(minimapServices->tileStorage, minimapServices->markerStorage);
    session.getCyclopediaMapStorage()->setStaticMapData(cyclopediaMapStaticDataStorage);
    session.getCyclopediaProtocolMessageHandler()->setCyclopediaMapStaticDataStorage(cyclopediaMapStaticDataStorage);
}

void TGameClientBase::takeServicesBack(game::IGameSession& session)
{
    if (const auto land = session.getCyclopediaMapStorage()->getStaticMapData())
        land->updateHouseMarkers(nullptr);
    session.getCyclopediaProtocolMessageHandler()->setCyclopediaMapStaticDataStorage(nullptr);
    session.getCyclopediaMapStorage()->setStaticMapData(nullptr);
    session.setMinimapStorages(nullptr, nullptr);
    session.setWhiteBlacklist(nullptr);
    session.setPremiumTimeStorage(nullptr);
}

void TGameClientBase::onControlOrLootSchemeOptionsChanged()
{
    mouseInputMapper->selectControlScheme(quint8(clientOptions->getIntOption(config::ControlSchemeIndex)));
    mouseInputMapper->applyLootScheme(clientOptions->getIntOption(config::LootSchemeIndex));
}

void TGameClientBase::onKeyboardStatusStorageChanged()
{
    if (const auto intent = keyboardInputConverter->nextChangedMovementIntent())
        gameActionRouter->handleGameAction(input::makeGameAction<input::TGameActionPlayerMovementIntent>(intent));
}

}
