import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// One of the HouseFacts.
VelmoValueRow {
    Layout.fillWidth: true
    Layout.preferredWidth: 1
}
