import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

VelmoValueRow {
    Layout.fillWidth: true
    Layout.preferredWidth: 1
}
