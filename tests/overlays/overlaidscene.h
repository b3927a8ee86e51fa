#pragma once

#include "creatures/creaturestorage.h"
#include "game/playerdata.h"
#include "overlays/creaturehudoverlaycontroller.h"
#include "overlays/numericaleffectoverlayquickitem.h"
#include "overlays/speechbubbleovelayquickitem.h"
#include "renderer/scene.h"
#include "renderer/worldmapcamera.h"
#include "shared/qmlsupport/imageproviders.h"
#include "testsession.h"

#include <QQmlEngine>
#include <QQuickWindow>

/// A world that is built by hand, with the three overlays over its 15 by 11 fields at twice their size. Items are made
/// at once, since the engine has nobody who gives it spare time.
class TOverlaidScene : public TScene {
public:
    explicit TOverlaidScene(quint8 daylight = 255) : TScene(7, daylight)
    {
        using namespace velmo;
        using std::make_shared;
        session->worldMapCamera = make_shared<renderer::TWorldMapCamera>();
        session->worldMapCamera->setScaleFactor(2);
        session->worldMapCamera->setTopLeftSubfieldCoordinate({at(-7, -5).x * 32, at(-7, -5).y * 32, 7});
        session->renderVolumeProvider = volume;
        session->creatureStorage = make_shared<creatures::TCreatureStorage>();
        session->playerData = make_shared<game::TPlayerData>();
        session->textStorage = make_shared<chat::TTextStorage>(clock);
        session->creatureHUDRenderProvider = make_shared<worldmap::TCreatureHUDRenderProvider>(
            storage, session->creatureStorage, viewport, provider, session->playerData, options);
        session->numericalEffectRenderProvider = make_shared<effects::TNumericalEffectRenderProvider>(effects, storage);
        session->textOverlayRenderProvider = make_shared<chat::TTextOverlayRenderProvider>(session->textStorage);

        velmo::shared::registerImageProviders(engine);
        window.resize(15 * 64, 11 * 64);
        for (QQuickItem* overlay : std::initializer_list<QQuickItem*>{&hudParent, &numbers, &bubbles}) {
            QQmlEngine::setContextForObject(overlay, engine.rootContext());
            overlay->setParentItem(window.contentItem());
            overlay->setSize(window.size());
        }
        huds.emplace(&hudParent);
        huds->initialize(session);
        numbers.initialize(session);
        bubbles.initialize(session);
    }

    void updateOverlays()
    {
        huds->refreshCreatureHUDs();
        numbers.updateEffectItems();
        bubbles.updateTextOverlays();
    }

    void advance(qint64 milliseconds)
    {
        clock->milliseconds += milliseconds;
        effects->update(clock->milliseconds);
        session->textStorage->updateTexts(clock->milliseconds);
        prepareFrame();
    }

    std::shared_ptr<TTestSession> session = std::make_shared<TTestSession>();
    QQmlEngine engine;
    QQuickWindow window;
    QQuickItem hudParent;
    std::optional<velmo::worldmap::TCreatureHUDOverlayController> huds;
    velmo::worldmap::TNumericalEffectOverlayQuickItem numbers;
    velmo::worldmap::TSpeechBubbleOvelayQuickItem bubbles;
};
