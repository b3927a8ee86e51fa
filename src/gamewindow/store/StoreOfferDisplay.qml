import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// An offer at a glance: its picture, name and price, and whether it is new, cheaper, soon gone or not to be had.
Item {
    id: display

    /// A TQmlStoreOffer.
    property QtObject offer
    property QtObject imageManager
    property bool smoothFiltering: false
    property bool selected: false
    /// On the cards of the start page the price stands at the foot.
    property bool priceAtFoot: false

    readonly property QtObject quantity: offer.quantities.length > 0 ? offer.quantities[0] : null
    readonly property int state: quantity !== null ? quantity.highlightState : TOffer.STATE_NONE
    readonly property bool isSale: quantity !== null && quantity.isOnSale
    readonly property string stateText: quantity === null ? ""
        : !offer.canBeBought && quantity.disabledReasons.length > 0 ? quantity.disabledReasons[0]
        : isSale ? quantity.saleStringShort
        : state === TOffer.STATE_TIMED ? qsTrId("store_offer_ends_soon")
        : state === TOffer.STATE_NEW ? qsTrId("store_offer_new")
        : quantity.quantity > 1 ? qsTrId("store_offer_pieces", quantity.quantity).arg(quantity.quantity) : ""

    implicitHeight: 68

    VelmoFigure {
        id: figure

        x: 1
        y: Math.floor((display.height - height) / 2)
        width: 66
        height: 66
        enabled: display.offer.canBeBought

        StoreOfferVisualisation {
            visualisation: display.offer.visualisation
            imageManager: display.imageManager
            smoothFiltering: display.smoothFiltering
        }
    }

    Column {
        id: texts

        x: figure.width + 8
        y: display.priceAtFoot ? figure.y + 2 : Math.floor((display.height - height) / 2)
        width: display.width - x - VelmoStyle.marginSmall
        spacing: VelmoStyle.marginNarrow

        VelmoLine {
            width: parent.width
            wrapMode: Text.Wrap
            maximumLineCount: 2
            color: display.offer.canBeBought || display.selected ? VelmoStyle.ivory : VelmoStyle.ash
            text: display.offer.name
        }

        VelmoLine {
            width: parent.width
            styleType: "Label"
            color: display.selected ? VelmoStyle.ivory
                 : !display.offer.canBeBought ? VelmoStyle.ash
                 : display.isSale ? VelmoStyle.positive
                 : display.state === TOffer.STATE_TIMED ? VelmoStyle.marked : VelmoStyle.sand
            text: display.stateText
            visible: text !== ""
        }

        Loader {
            active: display.quantity !== null && !display.priceAtFoot
            sourceComponent: price
        }
    }

    Loader {
        x: texts.x
        y: figure.y + figure.height - height - 1
        active: display.quantity !== null && display.priceAtFoot
        sourceComponent: price
    }

    Component {
        id: price

        StorePrice {
            quantity: display.quantity
            dim: !display.offer.canBeBought
            selected: display.selected
        }
    }
}
