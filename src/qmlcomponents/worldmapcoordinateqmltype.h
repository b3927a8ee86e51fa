#pragma once

#include "worldmap/worldmapcuboid.h"

#include <QObject>

/// Places of the game world as QML documents read and write them. Two objects with the same place are not the same
/// object, but equals is true for them.
namespace velmo::qmlcomponents {

/// A field.
class TWorldMapCoordinateQmlType : public QObject {
    Q_OBJECT
    Q_PROPERTY(int x READ x WRITE setX NOTIFY coordinateChanged)
    Q_PROPERTY(int y READ y WRITE setY NOTIFY coordinateChanged)
    Q_PROPERTY(int z READ z WRITE setZ NOTIFY coordinateChanged)

public:
    using QObject::QObject;

    int x() const { return value.x; }
    void setX(int x) { change(value.x, x); }
    int y() const { return value.y; }
    void setY(int y) { change(value.y, y); }
    int z() const { return value.z; }
    void setZ(int z) { change(value.z, z); }

    const worldmap::TWorldMapCoordinate& coordinate() const { return value; }
    /// Announces the change of several numbers once.
    void setCoordinate(const worldmap::TWorldMapCoordinate& coordinate);

    Q_INVOKABLE bool equals(velmo::qmlcomponents::TWorldMapCoordinateQmlType* pOther) const;
    /// In whole fields, as the crow flies, whatever the floors.
    Q_INVOKABLE int distanceTo(velmo::qmlcomponents::TWorldMapCoordinateQmlType* pOther) const;

signals:
    void coordinateChanged();

private:
    void change(qint32& component, int newValue);

    worldmap::TWorldMapCoordinate value;
};

/// A point on a floor, in subfield units.
class TWorldMapSubfieldCoordinateQmlType : public QObject {
    Q_OBJECT
    Q_PROPERTY(int subfieldX READ subfieldX WRITE setSubfieldX NOTIFY coordinateChanged)
    Q_PROPERTY(int subfieldY READ subfieldY WRITE setSubfieldY NOTIFY coordinateChanged)
    Q_PROPERTY(int z READ z WRITE setZ NOTIFY coordinateChanged)

public:
    using QObject::QObject;

    int subfieldX() const { return value.x; }
    void setSubfieldX(int x) { change(value.x, x); }
    int subfieldY() const { return value.y; }
    void setSubfieldY(int y) { change(value.y, y); }
    int z() const { return value.z; }
    void setZ(int z) { change(value.z, z); }

    const worldmap::TWorldMapSubfieldCoordinate& coordinate() const { return value; }
    /// Announces the change of several numbers once.
    void setCoordinate(const worldmap::TWorldMapSubfieldCoordinate& coordinate);

    Q_INVOKABLE bool equals(velmo::qmlcomponents::TWorldMapSubfieldCoordinateQmlType* pOther) const;

signals:
    void coordinateChanged();

private:
    void change(qint32& component, int newValue);

    worldmap::TWorldMapSubfieldCoordinate value;
};

/// A box of fields that never changes.
class TWorldMapCuboidQmlType : public QObject {
    Q_OBJECT
    Q_PROPERTY(velmo::qmlcomponents::TWorldMapCoordinateQmlType* highestTopLeftCoordinate READ highestTopLeftCoordinate
                   CONSTANT)
    Q_PROPERTY(velmo::qmlcomponents::TWorldMapCoordinateQmlType* lowestBottomRightCoordinate READ
                   lowestBottomRightCoordinate CONSTANT)
    Q_PROPERTY(velmo::qmlcomponents::TWorldMapCoordinateQmlType* extent READ extent CONSTANT)

public:
    explicit TWorldMapCuboidQmlType(const worldmap::TWorldMapCuboid& cuboid) : cuboid(cuboid) {}

    TWorldMapCoordinateQmlType* highestTopLeftCoordinate() const;
    /// Exclusive in every axis.
    TWorldMapCoordinateQmlType* lowestBottomRightCoordinate() const;
    TWorldMapCoordinateQmlType* extent() const;

    Q_INVOKABLE velmo::qmlcomponents::TWorldMapCoordinateQmlType*
    calculateWorldMapCoordinateForIndexByColumnFirstAndSkyToGroundIncludingShearing(int index) const;

private:
    const worldmap::TWorldMapCuboid cuboid;
};

// Owned by the QML engine, which deletes them when no document holds them any more.
TWorldMapCoordinateQmlType* createWorldMapCoordinateQmlObject(const worldmap::TWorldMapCoordinate& coordinate);
TWorldMapSubfieldCoordinateQmlType*
createWorldMapSubfieldCoordinateQmlObject(const worldmap::TWorldMapSubfieldCoordinate& coordinate);

}
