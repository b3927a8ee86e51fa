#include "qmlcomponents/worldmapcoordinateqmltype.h"

#include <cmath>
#include <QQmlEngine>

namespace velmo::qmlcomponents {

void TWorldMapCoordinateQmlType::setCoordinate(const worldmap::TWorldMapCoordinate& coordinate)
{
    if (value == coordinate)
        return;
    value = coordinate;
    emit coordinateChanged();
}

bool TWorldMapCoordinateQmlType::equals(TWorldMapCoordinateQmlType* pOther) const
{
    return pOther && value == pOther->value;
}

int TWorldMapCoordinateQmlType::distanceTo(TWorldMapCoordinateQmlType* pOther) const
{
    return pOther ? int(std::hypot(double(value.x) - pOther->value.x, double(value.y) - pOther->value.y)) : 0;
}

void TWorldMapCoordinateQmlType::change(qint32& component, int newValue)
{
    if (component == newValue)
        return;
    component = newValue;
    emit coordinateChanged();
}

void TWorldMapSubfieldCoordinateQmlType::setCoordinate(const worldmap::TWorldMapSubfieldCoordinate& coordinate)
{
    if (value == coordinate)
        return;
    value = coordinate;
    emit coordinateChanged();
}

bool TWorldMapSubfieldCoordinateQmlType::equals(TWorldMapSubfieldCoordinateQmlType* pOther) const
{
    return pOther && value == pOther->value;
}

void TWorldMapSubfieldCoordinateQmlType::change(qint32& component, int newValue)
{
    if (component == newValue)
        return;
    component = newValue;
    emit coordinateChanged();
}

TWorldMapCoordinateQmlType* TWorldMapCuboidQmlType::highestTopLeftCoordinate() const
{
    return createWorldMapCoordinateQmlObject(cuboid.highestTopLeftCoordinate);
}

TWorldMapCoordinateQmlType* TWorldMapCuboidQmlType::lowestBottomRightCoordinate() const
{
    return createWorldMapCoordinateQmlObject(cuboid.lowestBottomRightCoordinate);
}

TWorldMapCoordinateQmlType* TWorldMapCuboidQmlType::extent() const
{
    return createWorldMapCoordinateQmlObject({cuboid.extent.x, cuboid.extent.y, cuboid.extent.z});
}

TWorldMapCoordinateQmlType*
TWorldMapCuboidQmlType::calculateWorldMapCoordinateForIndexByColumnFirstAndSkyToGroundIncludingShearing(int index) const
{
    // A viewport without fields has none to count.
    if (cuboid.extent.x <= 0 || cuboid.extent.y <= 0 || cuboid.extent.z <= 0)
        return highestTopLeftCoordinate();
    return createWorldMapCoordinateQmlObject(
        cuboid.calculateWorldMapCoordinateForIndexByColumnFirstAndSkyToGroundIncludingShearing(unsigned(index)));
}

TWorldMapCoordinateQmlType* createWorldMapCoordinateQmlObject(const worldmap::TWorldMapCoordinate& coordinate)
{
    auto* object = new TWorldMapCoordinateQmlType;
    QQmlEngine::setObjectOwnership(object, QQmlEngine::JavaScriptOwnership);
    object->setCoordinate(coordinate);
    return object;
}

TWorldMapSubfieldCoordinateQmlType*
createWorldMapSubfieldCoordinateQmlObject(const worldmap::TWorldMapSubfieldCoordinate& coordinate)
{
    auto* object = new TWorldMapSubfieldCoordinateQmlType;
    QQmlEngine::setObjectOwnership(object, QQmlEngine::JavaScriptOwnership);
    object->setCoordinate(coordinate);
    return object;
}

}
