import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// One blessing with its charges, and the button to its offer in the store.
RowLayout {
    id: row

    /// A TQmlBlessingWithCharges.
    property QtObject blessing
    /// False while the adventurer's blessing protects the character.
    property bool needed: true
    readonly property int charges: blessing.blessingCharges
    readonly property int bought: blessing.blessingChargesFromStore
    readonly property string chargesText: qsTrId("blessings_dialog_charges", charges).arg(charges)

    signal offerRequested()

    spacing: VelmoStyle.marginNormal

    Image {
        source: row.blessing.blessingImage
        opacity: row.charges > 0 ? 1 : 0.45
    }

    Column {
        Layout.fillWidth: true
        spacing: VelmoStyle.marginNarrow

        VelmoLine {
            width: parent.width
            color: row.charges > 0 ? VelmoStyle.ivory : VelmoStyle.ash
            text: row.blessing.blessingName
        }

        VelmoLine {
            width: parent.width
            styleType: "Label"
            color: row.charges > 0 || !row.needed ? look.color : VelmoStyle.danger
            text: row.charges === 0 ? qsTrId(row.needed ? "blessings_dialog_missing" : "blessings_dialog_not_needed")
                : row.bought === 0 ? row.chargesText
                : qsTrId("blessings_dialog_charges_from_store").arg(row.chargesText).arg(row.bought)
        }
    }

    VelmoButton {
        objectName: "buyBlessing" + row.blessing.blessingId
        color: "blue"
        imageSource: "qrc:/images/ui/sign-store.png"
        tooltipText: qsTrId("blessings_dialog_buy_tooltip")
        onClicked: row.offerRequested()
    }
}
