import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The character's things, to choose those that the auction shows.
CharacterTradePicker {
    readonly property int selectedAppearanceTypeID: list.currentItem ? list.currentItem.typeID : 0

    signal itemSelected()

    caption: qsTrId("charactertrade_choose_item")
    onAdded: itemSelected()

    delegate: VelmoPictureRow {
        readonly property int typeID: model.id

        text: TextHelper.capitalizeEachWordInString(model.name)
        detail: model.description

        picture: ContainerSlot {
            mouseAreaEnabled: false
            slotText: model.amount > 1 ? TextHelper.formatNumberWithThousandSeparatorsShortestShortcut(model.amount) : ""
            objectAppearanceInstanceTypeId: model.id
            objectAppearanceInstanceCumulativeCount: Math.min(model.amount, 100)
        }
    }
}
