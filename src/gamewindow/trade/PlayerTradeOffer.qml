import QtQuick 2.15
import "qrc:/qmlcomponents"

/// One side of a trade between players: a name above two rows of slots, which scroll when there are more objects.
Column {
    id: side

    property string name
    /// A list of TPlayerTradeObject.
    property var objects: []
    property bool hasAccepted: false
    readonly property int columns: 4
    readonly property int rows: 2
    readonly property int cellSize: VelmoStyle.containerSlotSize + VelmoStyle.containerSlotsMargin

    signal lookRequested(int slotID)
    signal menuRequested(int slotID)

    VelmoLine {
        x: VelmoStyle.marginSmall
        width: side.width - 2 * x
        rightPadding: tick.visible ? tick.width + VelmoStyle.marginNarrow : 0
        height: VelmoStyle.valueRowHeight + VelmoStyle.marginNarrow
        verticalAlignment: Text.AlignVCenter
        styleType: "Section"
        text: side.name

        Image {
            id: tick

            anchors.right: parent.right
            anchors.verticalCenter: parent.verticalCenter
            source: "/images/icon-yes.png"
            visible: side.hasAccepted
        }
    }

    VelmoScrollArea {
        width: side.width
        height: side.rows * side.cellSize
        flickable: grid
        frame: ""
        barWhenNeeded: true
        wheelStep: side.cellSize

        GridView {
            id: grid

            x: Math.ceil((parent.width - width + VelmoStyle.containerSlotsMargin) / 2)
            width: side.columns * cellWidth
            height: parent.height
            cellWidth: side.cellSize
            cellHeight: side.cellSize
            enabled: side.objects.length > 0
            currentIndex: -1
            model: Math.max(side.objects.length, side.rows * side.columns)

            delegate: ContainerSlot {
                readonly property QtObject object: side.objects[index] || null

                slotID: object ? object.slotID : index
                slotText: object && object.look.count > 1 ? object.look.count : ""
                slotTooltip: containsMouse
                             ? AppearanceTypeHelper.getObjectAppearanceTypeNameForID(objectAppearanceInstanceTypeId)
                             : ""
                mouseAreaEnabled: object !== null
                look: object ? object.look : null
                onClicked: MouseButton === Qt.RightButton ? side.menuRequested(SlotID) : side.lookRequested(SlotID)
            }
        }
    }
}
