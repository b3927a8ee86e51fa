import QtQuick 2.15
import QtGraphicalEffects 1.15
import com.morvane.qmlcomponents 1.0

/// Letters of which the colour runs from the top to the foot. Without OpenGL they have the colour of the top.
Item {
    property alias text: letters.text
    property alias styleType: letters.styleType
    property alias font: letters.font

    implicitWidth: letters.implicitWidth
    implicitHeight: letters.implicitHeight

    VelmoText {
        id: letters

        styleType: "Title"
        font.preferShaping: true
        color: VelmoStyle.strong
        visible: GlobalConstants.isSoftwareRenderer
    }

    Loader {
        anchors.fill: letters
        active: !GlobalConstants.isSoftwareRenderer
        sourceComponent: LinearGradient {
            source: letters
            gradient: Gradient {
                GradientStop { position: 0.2; color: VelmoStyle.strong }
                GradientStop { position: 0.9; color: VelmoStyle.bronze }
            }
        }
    }
}
