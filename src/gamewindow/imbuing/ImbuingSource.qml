import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// One of the things that an imbuement takes, and whether the player has enough of it.
VelmoWell {
    id: well

    /// A TQmlAstralSource. The place is empty when it has no name.
    property QtObject source
    readonly property bool isFilled: source.name !== ""

    ContainerSlot {
        x: VelmoStyle.marginSmall
        anchors.verticalCenter: parent.verticalCenter
        visible: well.isFilled
        mouseAreaEnabled: false
        look: well.source.look
    }

    Column {
        x: 44
        width: parent.width - x
        anchors.verticalCenter: parent.verticalCenter
        visible: well.isFilled

        VelmoLine {
            width: parent.width
            text: TextHelper.capitalizeEachWordInString(well.source.name)
        }

        Row {
            spacing: VelmoStyle.marginSmall

            Image {
                source: well.source.hasEnoughToImbue ? "qrc:/images/icon-yes.png" : "qrc:/images/icon-no.png"
                smooth: false
            }

            VelmoText {
                styleType: well.source.hasEnoughToImbue ? "Normal" : "ModifierNegative"
                text: well.source.resourceString
            }
        }
    }
}
