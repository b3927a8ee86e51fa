import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The details of an item at the left, at the right how it has been traded.
GridLayout {
    id: texts

    property string details
    property string statistics

    columns: 2
    columnSpacing: VelmoStyle.marginWide

    Repeater {
        model: [qsTrId("market_details"), qsTrId("market_statistics")]

        VelmoText {
            Layout.fillWidth: true
            Layout.preferredWidth: 100
            styleType: "Section"
            text: modelData
        }
    }

    Repeater {
        model: [texts.details, texts.statistics]

        VelmoScrollView {
            id: column

            Layout.fillWidth: true
            Layout.fillHeight: true
            Layout.preferredWidth: 100

            VelmoParagraph {
                width: column.contentWidth
                text: modelData
            }
        }
    }
}
