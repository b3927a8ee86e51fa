import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Who lives in some places of the encyclopedia's map, grouped by occurrence. A click leads to the creature's page.
VelmoListView {
    id: list

    property QtObject controller
    property var places: []
    property bool namesPlaces: false

    function entriesOf(place) {
        const groups = [
            [qsTrId("cyclopedia_map_creature_occurrence_common"), place.commonCreatures],
            [qsTrId("cyclopedia_map_creature_occurrence_rare"), place.rareCreatures],
            [qsTrId("cyclopedia_map_creature_occurrence_dynamic"), place.dynamicCreatures]
        ];
        const entries = namesPlaces ? [{ heading: true, text: place.subAreaName }] : [];
        for (const [name, creatures] of groups) {
            if (creatures.length === 0)
                continue;
            entries.push({ heading: true, text: name });
            for (const creature of creatures)
                entries.push({ heading: false, text: creature.raceName, raceID: creature.raceID,
                               isUnknown: creature.isUnknown });
        }
        return entries;
    }

    objectName: "creatures"
    headingRole: "heading"
    opensByClick: true
    model: [].concat(...places.map(entriesOf))
    onActivated: controller.onCreatureClicked(model[index].raceID)

    delegate: VelmoPictureRow {
        objectName: "creature " + modelData.text
        implicitHeight: heading ? VelmoStyle.headingRowHeight : VelmoStyle.battleRowHeight
        text: modelData.text
        dim: modelData.isUnknown === true
        onClicked: if (!heading) list.activated(index)

        picture: RaceFace { raceID: heading || modelData.isUnknown ? 0 : modelData.raceID }
    }
}
