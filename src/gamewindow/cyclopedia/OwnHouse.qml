import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The player has this house, and can hand it over or move out.
ColumnLayout {
    id: own

    property QtObject controller
    /// The roles of the house.
    property var house
    readonly property int houseId: house.houseId

    onHouseIdChanged: {
        date.currentIndex = 0;
        newOwner.clear();
        price.clear();
    }

    HouseFact {
        Layout.maximumWidth: 230
        label: qsTrId("houses_paid_until")
        value: own.house.paidUntilString
    }

    VelmoSeparator { Layout.fillWidth: true }

    GridLayout {
        columns: 5
        columnSpacing: VelmoStyle.marginNormal
        rowSpacing: VelmoStyle.marginNormal
        Keys.onReturnPressed: transferButton.press()
        Keys.onEnterPressed: transferButton.press()

        VelmoText {
            styleType: "Label"
            text: qsTrId("houses_date")
        }

        VelmoComboBox {
            id: date

            readonly property var days: own.controller.nextServerSaves
            readonly property date chosen: days[Math.max(0, currentIndex)]

            objectName: "actionDate"
            Layout.columnSpan: 4
            Layout.preferredWidth: 188
            model: days.map(day => TextHelper.formatDateTimeWithTimeZoneBerlin(day.getTime() / 1000))
            currentIndex: 0
        }

        VelmoText {
            styleType: "Label"
            text: qsTrId("houses_new_owner")
        }

        VelmoTextField {
            id: newOwner

            objectName: "newOwner"
            Layout.preferredWidth: 172
            placeholderText: qsTrId("houses_new_owner_placeholder")
        }

        VelmoText {
            styleType: "Label"
            text: qsTrId("houses_transfer_price")
        }

        VelmoNumberField {
            id: price

            objectName: "transferPrice"
            Layout.fillWidth: true
            buttonsVisible: false
            to: Number.MAX_SAFE_INTEGER
        }

        VelmoHouseActionButton {
            id: transferButton

            objectName: "transfer"
            text: qsTrId("houses_transfer_button")
            restingText: own.house.disableTransferReasonString
            onClicked: own.controller.onActionTransferClicked(date.chosen, newOwner.text.trim(),
                                                              price.showsValue ? price.value : 0)
        }
    }

    VelmoSeparator { Layout.fillWidth: true }

    HouseActions {
        VelmoHouseActionButton {
            objectName: "moveOut"
            text: qsTrId("houses_move_out_button")
            restingText: own.house.disableMoveOutReasonString
            onClicked: own.controller.onActionMoveOutClicked(date.chosen)
        }
    }
}
