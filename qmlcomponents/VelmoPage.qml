import QtQuick 2.15

/// The page below a VelmoTabBar.
VelmoPanel {
    texture: "background-light"
}
