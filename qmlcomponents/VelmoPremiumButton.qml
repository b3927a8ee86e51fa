import QtQuick 2.15

/// Leads to the store's offers of premium time.
VelmoButton {
    color: "blue"
    imageSource: "qrc:/images/premium/icon-premium-small.png"
    text: qsTrId("get_premium")
}
