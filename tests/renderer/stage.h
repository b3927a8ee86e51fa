#pragma once

#include "appearances/appearanceinstancegenericstorage.h"
#include "renderer/map/worldmapquickitem.h"
#include "renderer/spritetextureprovider.h"

#include <gtest/gtest.h>
#include <QQmlComponent>
#include <QQmlContext>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>

/// A black window in which documents can draw the sprites of loaded assets.
class TStage {
public:
    static constexpr QSize MapSize{480, 352};

    QQmlEngine engine;
    QQuickWindow window;
    velmo::renderer::TSpriteTextureProvider textures;
    velmo::appearances::TAppearanceInstanceGenericStoragesManager storages;
    std::unique_ptr<QQuickItem> item;

    TStage(std::shared_ptr<velmo::sprites::TSpriteResolver> resolver,
           std::shared_ptr<velmo::appearances::TAppearanceInstanceFactory> factory, QSize size)
        : textures(&window, std::move(resolver)), storages(std::move(factory))
    {
        engine.rootContext()->setContextProperty(textures.ContextProperty, &textures);
        engine.rootContext()->setContextProperty(storages.ContextProperty, &storages);
        window.setColor(Qt::black);
        window.resize(size);
        window.show();
        EXPECT_TRUE(QTest::qWaitForWindowExposed(&window, 60'000));
    }

    QQuickItem* show(const QByteArray& document)
    {
        QQmlComponent component(&engine);
        component.setData("import QtQuick 2.15; import com.morvane.qmlcomponents 1.0; import 'qrc:/qmlcomponents'; "
                          "import 'qrc:/qml';" +
                              document,
                          QUrl());
        item.reset(qobject_cast<QQuickItem*>(component.create()));
        if (!item)
            throw std::runtime_error(component.errorString().toStdString());
        item->setParentItem(window.contentItem());
        return item.get();
    }

    /// The provider's last frame, as the map window draws it without scaling.
    QImage pictureOfMap(const std::shared_ptr<velmo::worldmap::TWorldMapRenderProvider>& provider,
                        const std::shared_ptr<velmo::worldmap::TWorldMapViewport>& viewport, bool lit = true)
    {
        auto* const view = show("LitWorldMap {}");
        view->setProperty("useLightMap", lit);
        view->findChild<velmo::worldmap::TWorldMapQuickItem*>()->setProviderAndViewport(provider, viewport);
        auto* const light = view->findChild<velmo::worldmap::TLightmapPaintedItem*>();
        light->setProviderAndViewport(provider, viewport);
        light->updateFrame();
        return picture();
    }

    QImage picture() { return window.grabWindow().convertToFormat(QImage::Format_RGB32); }

    /// Around all pixels of this colour.
    QRect areaOf(const QColor& color)
    {
        const QImage image = picture();
        QRect area;
        for (int y = 0; y < image.height(); ++y)
            for (int x = 0; x < image.width(); ++x)
                if (image.pixel(x, y) == color.rgb())
                    area |= QRect(x, y, 1, 1);
        return area;
    }
};

inline void PrintTo(const QRect& rect, std::ostream* stream)
{
    *stream << rect.x() << ',' << rect.y() << ' ' << rect.width() << 'x' << rect.height();
}
