#include "qmlcomponents/worldmapcameraqmltypes.h"
#include "renderer/projection.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::qmlcomponents;
using namespace velmo::renderer;
using namespace velmo::worldmap;

TEST(WorldMapCamera, DrawsAHigherFloorOneFieldUpAndLeft)
{
    TWorldMapCamera camera;
    camera.setTopLeftSubfieldCoordinate({256, 192, 7});
    camera.setItemSize({480, 352});
    EXPECT_EQ(camera.getMatrix().map(toWorldPixel(TWorldMapCoordinate(9, 7, 6))), QPoint(0, 0));
    EXPECT_EQ(camera.getVisibleCuboid(), TWorldMapCuboid({8, 6, 7}, 15, 11));

    camera.setTopLeftSubfieldCoordinate({256, 192, 5});
    EXPECT_EQ(camera.getSurfaceCuboid(), TWorldMapCuboid({6, 4, 7}, 15, 11));
}

TEST(WorldMapCamera, ZoomsAndIsDraggedAroundTheReferencePoint)
{
    const auto camera = std::make_shared<TWorldMapCamera>();
    TWorldMapCameraQmlType steering(camera);
    camera->setTopLeftSubfieldCoordinate({1000, 2000, 7});
    steering.setReferencePoint({100, 60});
    QSignalSpy changed(&steering, &TWorldMapCameraQmlType::cameraViewportChanged);

    steering.setScaleFactor(1);
    EXPECT_EQ(changed.count(), 0);
    steering.setScaleFactor(2);
    EXPECT_EQ(camera->coordinateAtPoint({100, 60}), TWorldMapSubfieldCoordinate(1100, 2060, 7));

    for (int repeated = 0; repeated < 2; ++repeated) {
        steering.moveDistanceRelativeToReferencePoint({20, -10});
        EXPECT_EQ(camera->coordinateAtPoint({100, 60}), TWorldMapSubfieldCoordinate(1110, 2055, 7));
    }

    for (int repeated = 0; repeated < 2; ++repeated) {
        changed.clear();
        steering.changeLayerWithIsometricProjection(6);
        EXPECT_EQ(camera->coordinateAtPoint({100, 60}), TWorldMapSubfieldCoordinate(1142, 2087, 6));
        EXPECT_EQ(changed.count(), 1);
    }

    steering.topLeftSubfieldCoordinate()->setSubfieldX(64);
    EXPECT_EQ(camera->getTopLeftSubfieldCoordinate().x, 64);
}

TEST(WorldMapCamera, CentresWithTheSizeOfTheNextTurn)
{
    TWorldMapCamera camera;
    camera.centerOnSubfieldCoordinate({500, 500, 7});
    camera.setItemSize({101, 60});
    ASSERT_TRUE(QSignalSpy(&camera, &TWorldMapCamera::cameraViewportChanged).wait(60'000));
    EXPECT_EQ(camera.getTopLeftSubfieldCoordinate(), TWorldMapSubfieldCoordinate(449, 470, 7));
}

TEST(WorldMapCameraViewport, KeepsItsFloorsInOrder)
{
    const struct {
        int first, last, top, bottom, center;
    } cases[] = {{5, 3, 5, 5, 5}, {-4, 20, 0, 15, 12}, {0, 7, 0, 7, 7}};
    for (const auto& c : cases) {
        TWorldMapCameraViewport viewport;
        viewport.setCenterSubfieldCoordinate({0, 0, 12});
        viewport.setVisibleFloorRange(c.first, c.last);
        EXPECT_EQ(viewport.getTopFloor(), c.top);
        EXPECT_EQ(viewport.getBottomFloor(), c.bottom);
        EXPECT_EQ(viewport.getCenterSubfieldCoordinate().z, c.center);
    }
}

TEST(WorldMapCameraViewport, SeesEveryFieldThatItTouches)
{
    TWorldMapCameraViewport viewport;
    viewport.setItemSize({128, 64});
    viewport.setVisibleFloorRange(6, 7);
    viewport.setCenterSubfieldCoordinate({320, 320, 7});
    EXPECT_EQ(viewport.calculateVisibleCuboid(), TWorldMapCuboid({9, 10, 6}, {4, 2, 2}));

    viewport.setCenterSubfieldCoordinate({321, 320, 7});
    viewport.setAdditionalColumnsAndRows({0, 1, 0, 2});
    EXPECT_EQ(viewport.calculateVisibleCuboid(), TWorldMapCuboid({9, 9, 6}, {5, 5, 2}));
}

TEST(WorldMapCameraViewport, LaysItsFieldsOnWholePixels)
{
    TWorldMapCameraViewport viewport;
    viewport.setItemSize({473, 283});
    viewport.setCenterSubfieldCoordinate({1001, 640, 7});
    for (const float scale : {0.25f, 0.5f, 1.0f, 2.0f}) {
        viewport.setScaleFactor(scale);
        const QPointF corner = viewport.getTransformationMatrix().map(QPointF());
        EXPECT_EQ(corner, corner.toPoint()) << scale;
    }
}

TEST(WorldMapCameraViewport, ZoomKeepsThePlaceUnderThePoint)
{
    TWorldMapCameraViewportQmlType steering;
    const auto& viewport = *steering.getViewport();
    steering.setSize({200, 100});
    TWorldMapSubfieldCoordinateQmlType place;
    place.setCoordinate({3200, 6400, 7});
    steering.setCenterSubfieldCoordinate(&place);

    steering.moveWorldMapSubfieldCoordinateToStretchedPixelCoordinate(&place, {20, 30});
    steering.zoomAtPoint(2, {20, 30});
    EXPECT_EQ(viewport.convertToWorldMapSubfieldCoordinate({20, 30}), place.coordinate());
    EXPECT_EQ(steering.convertSubfieldCoordinateToStretchedPixelCoordinate(&place), QPoint(20, 30));
    EXPECT_EQ(steering.convertCoordinateToStretchedPixelCoordinate(nullptr), QPoint(-1, -1));
}
