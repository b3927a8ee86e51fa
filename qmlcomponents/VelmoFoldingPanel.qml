import QtQuick 2.15
import QtQuick.Layouts 1.15

/// A plate of wood below a strap with its name and a button that folds it. Takes one item, which fills it and gives it
/// its height. It only asks to fold: unfolded changes when the document says so.
VelmoPanel {
    id: panel

    property string caption
    property bool unfolded: true
    default property alias content: area.data

    signal foldRequested()

    Layout.fillWidth: true
    implicitHeight: strap.height + (unfolded ? area.implicitHeight + 2 * VelmoStyle.marginWide : 0)

    VelmoStrap {
        id: strap

        width: panel.width
        height: 18

        VelmoLine {
            x: VelmoStyle.marginWide - 1
            width: fold.x - x
            height: parent.height
            verticalAlignment: Text.AlignVCenter
            styleType: "Section"
            text: panel.caption
        }

        VelmoHeaderButton {
            id: fold

            x: panel.width - width - 3
            y: 3
            sign: panel.unfolded ? "minimize" : "maximize"
            onClicked: panel.foldRequested()
        }
    }

    ContentArea {
        id: area

        x: VelmoStyle.marginWide
        y: strap.height + VelmoStyle.marginWide
        width: panel.width - 2 * x
        height: panel.height - y - VelmoStyle.marginWide
        visible: panel.unfolded
    }
}
