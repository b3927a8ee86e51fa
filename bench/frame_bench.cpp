// modules: renderer_map
#include "measuredwindow.h"
#include "renderer/map/worldmapquickitem.h"
#include "renderer/scene.h"
#include "renderer/spritetextureprovider.h"

#include <QQmlContext>
#include <QQmlEngine>
#include <QSGGeometryNode>
#include <QSGTextureMaterial>

// All that the client does for a frame of the map before the graphics library draws it, in processor time: at most
// 2 ms as a median and 4 ms at the 99th percentile. Needs a display with OpenGL, such as xvfb-run's. With
// QSG_RENDERER_DEBUG=render, Qt tells the batches in which it draws.

namespace {

using namespace velmo;
using worldmap::ECreatureMoveDirection;

constexpr int Frames = 1000;
constexpr int FrameMilliseconds = 16;
constexpr int FramesPerStep = 25;

/// All 2,016 fields have ground that hides nothing and one or two things on it; 60 creatures carry torches among lamps.
void crowd(TScene& scene)
{
    const auto& volume = scene.storage->getStoredVolume();
    const auto clutter = [](unsigned number) {
        using enum TSceneAssets::EObject;
        return TSceneAssets::EObject(FirstClutter + number * 7919 % (LastClutter - FirstClutter));
    };
    for (unsigned i = 0; i < 2016; ++i) {
        const auto field = volume.calculateWorldMapCoordinateForIndexByColumnFirstAndSkyToGroundIncludingShearing(i);
        scene.put(field, {TSceneAssets::Lattice, i % 50 == 0 ? TSceneAssets::Lamp : clutter(i)});
        if (i % 3 != 0)
            scene.put(field, {clutter(i * i)});
    }
    for (int i = 0; i < 60; ++i)
        scene.addCreature(at(i % 12 - 6, i / 12 * 2 - 4)).setLight(6, Qt::yellow);
}

void BM_Frame(benchmark::State& state)
{
    startApplication();
    TMeasuredWindow measured;
    TScene scene(7, 80);
    crowd(scene);

    QQmlEngine engine;
    renderer::TSpriteTextureProvider textures(&measured.window, scene.assets.resolver);
    engine.rootContext()->setContextProperty(textures.ContextProperty, &textures);
    worldmap::TWorldMapQuickItem map(measured.window.contentItem());
    worldmap::TLightmapPaintedItem light(measured.window.contentItem());
    QQmlEngine::setContextForObject(&map, engine.rootContext());
    map.setProviderAndViewport(scene.provider, scene.viewport);
    light.setProviderAndViewport(scene.provider, scene.viewport);

    int frame = 0;
    for (auto _ : state) {
        if (frame % FramesPerStep == 0) {
            const auto direction =
                frame / FramesPerStep % 2 ? ECreatureMoveDirection::West : ECreatureMoveDirection::East;
            for (const auto& creature : scene.creatures)
                scene.step(*creature, direction, FramesPerStep * FrameMilliseconds);
        }
        ++frame;
        const qint64 now = scene.clock->milliseconds += FrameMilliseconds;

        measured.measure("advance", [&] { scene.storage->advanceAnimations(now); });
        measured.measure("list_and_light", [&] {
            scene.volume->update();
            scene.provider->update(now);
            light.updateFrame();
            map.update();
        });
        state.SetIterationTime(measured.drawFrame());
    }
    measured.report(state);
    state.counters["sprites"] = double(scene.provider->getDrawList().size());
}
BENCHMARK(BM_Frame)->UseManualTime()->Iterations(Frames)->Unit(benchmark::kMillisecond);

/// The least that so many moving sprites can cost: their quads written into one node.
class TFlatQuads : public QQuickItem {
public:
    static constexpr int Count = 5436;

    explicit TFlatQuads(QQuickItem* parent) : QQuickItem(parent) { setFlag(ItemHasContents); }

protected:
    struct TNode : QSGGeometryNode {
        QSGGeometry quads{QSGGeometry::defaultAttributes_TexturedPoint2D(), Count * 4};
        QSGTextureMaterial picture;
        std::unique_ptr<QSGTexture> texture;
    };

    QSGNode* updatePaintNode(QSGNode* oldNode, UpdatePaintNodeData*) override
    {
        auto* node = static_cast<TNode*>(oldNode);
        if (!node) {
            node = new TNode;
            node->texture.reset(window()->createTextureFromImage(QImage(32, 32, QImage::Format_RGB32)));
            node->picture.setTexture(node->texture.get());
            node->setGeometry(&node->quads);
            node->setMaterial(&node->picture);
        }
        ++shift;
        QSGGeometry::TexturedPoint2D* corner = node->quads.vertexDataAsTexturedPoint2D();
        for (int i = 0; i < Count; ++i)
            for (const auto& [u, v] : {std::pair{0, 0}, {0, 1}, {1, 0}, {1, 1}})
                corner++->set(float((i % 18 + u) * 32 + shift % 32), float((i / 18 % 14 + v) * 32), float(u), float(v));
        node->markDirty(QSGNode::DirtyGeometry);
        return node;
    }

private:
    int shift = 0;
};

void BM_YardstickOfFlatQuads(benchmark::State& state)
{
    startApplication();
    TMeasuredWindow measured;
    TFlatQuads quads(measured.window.contentItem());
    for (auto _ : state) {
        quads.update();
        state.SetIterationTime(measured.drawFrame());
    }
    measured.report(state);
    state.counters["sprites"] = TFlatQuads::Count;
}
BENCHMARK(BM_YardstickOfFlatQuads)->UseManualTime()->Iterations(Frames / 5)->Unit(benchmark::kMillisecond);

}
