import QtQuick 2.15

/// Spells with their icons, names and words. Those that the character can't cast are dim, but can be chosen.
VelmoListView {
    id: list

    /// Where icons are carried on their way to an action bar; null where spells can't be dragged.
    property Item carriedIn: null
    /// The mana, or why the spell can't be cast, stands at the right.
    property bool showsNeeds: false

    searchRole: "name formulaRaw"

    delegate: VelmoPictureRow {
        id: row

        text: model.name
        detail: list.showsNeeds ? (model.formulaRaw + " " + model.parameterHints).trim() : model.formulaRaw
        dim: !model.castPossible

        picture: Item {
            width: VelmoStyle.actionBarSlotSize
            height: VelmoStyle.actionBarSlotSize

            Image {
                x: 1
                y: 1
                source: model.iconUrl
                smooth: false
            }

            Image {
                id: carriedIcon

                readonly property int enumId: model.enumId

                objectName: VelmoStyle.dragSourceSpellIcon
                source: model.iconUrl
                visible: handle.carrying
                smooth: false

                Drag.keys: [VelmoStyle.dragKeySpell]
            }

            VelmoCarryArea {
                id: handle

                // Players take a spell by its name, too.
                parent: row
                anchors.fill: parent
                enabled: list.carriedIn !== null
                carried: carriedIcon
                carriedIn: list.carriedIn
                onClicked: list.select(index)
            }
        }

        VelmoText {
            styleType: "Normal"
            color: row.dim && !row.selected ? VelmoStyle.danger : VelmoStyle.ivory
            text: !list.showsNeeds ? ""
                : row.dim ? model.castObstacle
                : model.manaCost > 0 ? qsTrId("spelllist_mana_cost").arg(model.manaCost) : ""
        }
    }
}
