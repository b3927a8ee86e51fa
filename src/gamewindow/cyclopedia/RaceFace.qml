import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The small picture of a creature of the bestiary, for rows of lists.
VelmoFace {
    property alias raceID: race.raceID

    VelmoRace { id: race }
}
