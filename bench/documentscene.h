#pragma once

#include "appearances/appearanceinstancegenericstorage.h"
#include "renderer/scene.h"
#include "renderer/spritetextureprovider.h"
#include "shared/qmlsupport/imageproviders.h"
#include "testsession.h"
#include "windowbenchmarks.h"

#include <QQmlContext>
#include <QQmlEngine>

/// An empty window for documents, with the pictures that they ask for, and a session for their controllers.
class TDocumentScene {
public:
    explicit TDocumentScene(QSize size = {1280, 800})
    {
        velmo::shared::registerImageProviders(engine);
        engine.rootContext()->setContextProperty(textures.ContextProperty, &textures);
        engine.rootContext()->setContextProperty(instances.ContextProperty, &instances);
        window.resize(size);
        window.contentItem()->setSize(size);
    }

    TSceneAssets assets;
    QQmlEngine engine;
    QQuickWindow window;
    velmo::renderer::TSpriteTextureProvider textures{&window, assets.resolver};
    velmo::appearances::TAppearanceInstanceGenericStoragesManager instances{assets.factory};
    std::shared_ptr<TTestSession> session = std::make_shared<TTestSession>();
};
