import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// A page about the chosen item: its picture and name, and below them what the page is for.
Item {
    id: page

    /// 0 while none is chosen.
    property int typeId: 0
    /// A line below the name.
    property string facts
    /// What stands at the right of the name.
    property alias besideName: heading.data
    property alias spacing: column.spacing
    default property alias content: column.data

    VelmoText {
        anchors.centerIn: parent
        visible: page.typeId === 0
        styleType: "Hint"
        text: qsTrId("market_choose_item")
    }

    ColumnLayout {
        id: column

        anchors.fill: parent
        visible: page.typeId !== 0
        spacing: VelmoStyle.marginWide

        RowLayout {
            id: heading

            spacing: VelmoStyle.marginWide

            ContainerSlot {
                mouseAreaEnabled: false
                objectAppearanceInstanceTypeId: page.typeId
            }

            ColumnLayout {
                spacing: VelmoStyle.marginSmall

                VelmoLine {
                    Layout.fillWidth: true
                    styleType: "Title"
                    text: TextHelper.capitalizeEachWordInString(
                        AppearanceTypeHelper.getObjectAppearanceTypeNameForID(page.typeId))
                }

                VelmoLine {
                    Layout.fillWidth: true
                    visible: text !== ""
                    styleType: "Label"
                    text: page.facts
                }
            }
        }
    }
}
