import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A table of characters or teams. Return does what a double click does.
VelmoTableView {
    striped: true
    returnActivates: true
}
