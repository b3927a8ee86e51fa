import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A character's face and name in a table; winners of tournaments stand out.
Item {
    id: cell

    property string name
    property bool isWinner: false
    property bool isMainCharacter: false
    property bool isSelected: false
    property int outfitID
    /// As in VelmoOutfit.
    property var colors
    property bool firstAddOn: false
    property bool secondAddOn: false

    signal detailsRequested()

    VelmoFace {
        x: 1
        y: 1
        isPerson: true

        VelmoOutfit {
            width: Math.max(VelmoStyle.mapWindowPixelPerField, completeBoundingRect.width)
            height: Math.max(VelmoStyle.mapWindowPixelPerField, completeBoundingRect.height)
            animated: false
            colors: cell.colors
            outfit {
                typeid: cell.outfitID
                firstAddOn: cell.firstAddOn
                secondAddOn: cell.secondAddOn
            }
        }
    }

    VelmoLine {
        id: caption

        x: VelmoStyle.battleRowHeight + VelmoStyle.marginSmall
        width: Math.min(implicitWidth, details.x - x - star.width - VelmoStyle.marginNormal)
        height: parent.height
        verticalAlignment: Text.AlignVCenter
        color: !cell.isWinner ? VelmoStyle.ivory : cell.isSelected ? VelmoStyle.bronzeLight : VelmoStyle.gold
        text: cell.name
    }

    Loader {
        id: star

        x: caption.x + caption.width + VelmoStyle.marginSmall
        anchors.verticalCenter: parent.verticalCenter
        active: cell.isMainCharacter
        sourceComponent: Image {
            source: "qrc:/images/maincharacter.png"

            VelmoTooltip { text: qsTrId("friends_account_search_tooltip_maincharacter") }
        }
    }

    RowButton {
        id: details

        objectName: "details " + cell.name
        imageSource: "qrc:/images/icon-displayresults.png"
        onClicked: cell.detailsRequested()
    }
}
