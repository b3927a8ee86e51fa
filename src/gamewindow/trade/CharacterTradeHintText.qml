import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Explains the configuration of an auction while nothing is being picked.
VelmoWell {
    VelmoParagraph {
        x: parent.padding
        y: parent.padding
        width: parent.width - 2 * x
        text: qsTrId("charactertrade_hint_text")
    }
}
