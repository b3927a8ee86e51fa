import QtQuick 2.15

/// The ground on which a large figure stands.
Rectangle {
    gradient: Gradient {
        GradientStop { position: 0; color: VelmoStyle.oakRaised }
        GradientStop { position: 1; color: VelmoStyle.oakPressed }
    }
    border.color: VelmoStyle.edgeDark
}
