import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// A way to bind an imbuement: how often it succeeds, what it costs, and the button that does it.
VelmoPanelWithCaption {
    id: attempt

    property bool hasSources: false
    property alias success: success.text
    property alias price: price.gold
    property alias priceText: price.text
    property alias action: button.text
    property alias buttonName: button.objectName
    property alias primary: button.primary
    readonly property bool mayTry: hasSources && price.payable

    signal chosen()

    GridLayout {
        columns: 3
        columnSpacing: VelmoStyle.marginWide
        rowSpacing: VelmoStyle.marginSmall

        VelmoText {
            styleType: "Label"
            text: qsTrId("imbuing_success")
        }

        VelmoText { id: success }

        VelmoButton {
            id: button

            Layout.rowSpan: 2
            Layout.alignment: Qt.AlignRight
            minimumWidth: 118
            enabled: attempt.mayTry
            onClicked: attempt.chosen()
        }

        VelmoText {
            styleType: "Label"
            text: qsTrId("imbuing_price")
        }

        ImbuingPrice {
            id: price

            Layout.fillWidth: true
        }
    }
}
