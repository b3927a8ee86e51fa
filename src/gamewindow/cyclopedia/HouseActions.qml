import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The buttons below a house's tenancy or auction.
RowLayout {
    Layout.alignment: Qt.AlignRight | Qt.AlignBottom
    Layout.fillHeight: true
    spacing: VelmoStyle.marginNormal
}
