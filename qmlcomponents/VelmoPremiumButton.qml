import QtQuick 2.15

/// Looks like the way to premium time; the document says where a click leads.
VelmoButton {
    color: "blue"
    imageSource: "qrc:/images/premium/icon-premium-small.png"
    text: qsTrId("get_premium")
}
