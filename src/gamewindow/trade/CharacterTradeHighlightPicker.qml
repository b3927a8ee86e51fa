import QtQuick 2.15
import "qrc:/qmlcomponents"

/// What can be said in the character's favour, by category, to choose what the auction shows.
CharacterTradePicker {
    id: picker

    readonly property int selectedHighlightID: list.currentItem ? list.currentItem.highlightID : 0
    readonly property int indent: 30

    signal highlightSelected()

    caption: qsTrId("charactertrade_choose_highlight")
    onAdded: highlightSelected()
    Component.onCompleted: {
        list.view.section.delegate = heading;
        list.view.section.property = "category";
    }

    delegate: VelmoListRow {
        readonly property int highlightID: model.highlightid

        VelmoLine {
            x: picker.indent
            width: parent.width - x
            anchors.verticalCenter: parent.verticalCenter
            styleType: "Normal"
            text: model.highlight
        }
    }

    Component {
        id: heading

        Rectangle {
            width: picker.list.view.width
            height: VelmoStyle.controlHeight
            color: VelmoStyle.tableHead

            Image {
                x: VelmoStyle.marginSmall
                anchors.verticalCenter: parent.verticalCenter
                source: picker.model.iconOfCategory(section)
            }

            VelmoText {
                x: picker.indent
                anchors.verticalCenter: parent.verticalCenter
                styleType: "Section"
                text: section
            }
        }
    }
}
