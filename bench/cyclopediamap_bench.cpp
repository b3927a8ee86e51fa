// modules: gamewindow_cyclopediamap qml qmltypes
#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "cyclopedia/cyclopediamapstorage.h"
#include "gamewindow/cyclopediamap/minimaprendererquickitem.h"
#include "minimap/minimapmarkerstorage.h"
#include "velmoprotobuf/map.pb.h"
#include "windowbenchmarks.h"

#include <QQmlContext>
#include <QQmlEngine>

// Dragging and zooming the encyclopedia's map prepares a frame in at most 2 ms as a median, and 4 ms in 99 of 100.
// Needs a display with OpenGL, such as xvfb-run's, and the image bundle.

namespace {

using namespace velmo;
using protobuf::map::Map;

constexpr int WorldSize = 2560, AreaSize = 640, SubAreaSize = 160, Ground = 7;

void place(protobuf::shared::Coordinate* coordinate, int x, int y, int z)
{
    coordinate->set_x(uint(x));
    coordinate->set_y(uint(y));
    coordinate->set_z(uint(z));
}

void addPictures(Map& map, int size, double scale)
{
    for (int floor = 0; floor <= 15; ++floor) {
        for (int x = 0; x < WorldSize; x += size) {
            for (int y = 0; y < WorldSize; y += size) {
                auto& picture = *map.add_resource_files();
                picture.set_file_type(protobuf::map::MAP_FILE_TYPE_SATELLITE);
                picture.set_file_name(std::to_string(map.resource_files_size()));
                picture.set_scale_factor(scale);
                picture.set_fields_width(uint(size));
                picture.set_fields_height(uint(size));
                place(picture.mutable_top_left_coordinate(), x, y, floor);
            }
        }
    }
}

/// 16 areas with 16 sub-areas each, 1,000 people, and pictures of every floor in three sizes.
QByteArray largeWorld()
{
    Map map;
    place(map.mutable_top_left_tile_coordinate(), 0, 0, 0);
    place(map.mutable_bottom_right_tile_coordinate(), WorldSize, WorldSize, 15);
    for (int id = 1; id <= 16; ++id) {
        auto& area = *map.add_areas();
        area.set_area_id(uint(1000 + id));
        area.set_name("Area " + std::to_string(id));
        area.set_area_type(protobuf::map::AREA_TYPE_AREA);
        const int x = id % 4 * AreaSize, y = (id - 1) / 4 * AreaSize;
        for (int part = 0; part < 16; ++part) {
            const uint subAreaId = uint(16 * id + part);
            area.add_subarea_ids(subAreaId);
            auto& subArea = *map.add_areas();
            subArea.set_area_id(subAreaId);
            subArea.set_name("Place " + std::to_string(subAreaId));
            subArea.set_area_type(protobuf::map::AREA_TYPE_SUBAREA);
            auto& mask = *map.add_resource_files();
            mask.set_file_type(protobuf::map::MAP_FILE_TYPE_SUBAREA);
            mask.set_area_id(subAreaId);
            mask.set_fields_width(SubAreaSize);
            mask.set_fields_height(SubAreaSize);
            place(mask.mutable_top_left_coordinate(), x + part % 4 * SubAreaSize, y + part / 4 * SubAreaSize, Ground);
        }
    }
    for (int i = 0; i < 1000; ++i) {
        auto& person = *map.add_npcs();
        person.set_name("Person");
        place(person.mutable_tile_coordinate(), i * 7919 % WorldSize, i * 104729 % WorldSize, Ground);
    }
    addPictures(map, 256, 2);
    addPictures(map, 512, 1);
    addPictures(map, 1280, 0.25);
    return QByteArray::fromStdString(map.SerializeAsString());
}

void BM_MoveMap(benchmark::State& state, bool isZooming)
{
    const auto land = std::make_shared<cyclopedia::TCyclopediaMapStaticDataStorage>(
        std::make_shared<minimap::TMinimapMarkerStorage>());
    land->loadMapData(largeWorld());
    const auto known = std::make_shared<cyclopedia::TCyclopediaMapStorage>();
    known->setStaticMapData(land);

    QQmlEngine engine;
    QQuickWindow window;
    window.resize(1920, 1080);
    qmlcomponents::TMinimapRendererQuickItem map(window.contentItem());
    QQmlEngine::setContextForObject(&map, engine.rootContext());
    map.setSize(window.size());
    map.componentComplete();
    minimap::TMinimapRenderInfoStorage& infos = map.getRenderInfos();
    infos.setStaticMapData(land);
    infos.setCyclopediaMapStorage(known);
    infos.setShownMarks({.npcs = true, .passages = true, .houses = true});
    renderer::TWorldMapCamera& camera = *infos.getCamera();
    camera.setReferencePoint({960, 540});
    camera.setScaleFactor(1.0f / 16);

    int frame = 0;
    worldmap::TWorldMapSubfieldCoordinate middle(worldmap::TWorldMapCoordinate(500, 500, Ground));
    measureFrames(state, window, [&] {
        ++frame;
        const int direction = frame / 200 % 2 ? -1 : 1;
        middle.x += 32 * 8 * direction;
        camera.moveSubfieldCoordinateToPoint(middle, {960, 540});
        if (isZooming)
            camera.setScaleFactor(camera.getScaleFactor() * (direction > 0 ? 0.99f : 1 / 0.99f));
    });
}
BENCHMARK_CAPTURE(BM_MoveMap, drag, false)->UseManualTime()->Iterations(1000)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BM_MoveMap, zoom, true)->UseManualTime()->Iterations(1000)->Unit(benchmark::kMillisecond);

}

int main(int argc, char** argv)
{
    return runWindowBenchmarks(argc, argv);
}
