#pragma once

#include "qmlcomponents/outfitcolorqmltype.h"
#include "qmlcomponents/worldmapcoordinateqmltype.h"

namespace velmo::qmlcomponents {

/// Makes value objects for QML documents, which can't give values to a constructor.
class TVelmoObjectCreatorQmlService : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    Q_INVOKABLE velmo::qmlcomponents::TWorldMapSubfieldCoordinateQmlType*
    createWorldMapSubfieldCoordinate(int x = 0, int y = 0, int z = 0) const
    {
        return createWorldMapSubfieldCoordinateQmlObject({x, y, z});
    }

    Q_INVOKABLE velmo::qmlcomponents::TWorldMapCoordinateQmlType* createWorldMapCoordinate(int x = 0, int y = 0,
                                                                                           int z = 0) const
    {
        return createWorldMapCoordinateQmlObject({x, y, z});
    }

    Q_INVOKABLE velmo::qmlcomponents::TOutfitColorQmlType*
    createOutfitColor(int HeadIndex = 0, int TorsoIndex = 0, int LegsIndex = 0, int DetailIndex = 0) const
    {
        return createOutfitColorQmlObject(HeadIndex, TorsoIndex, LegsIndex, DetailIndex);
    }
};

}
