import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A table of characters or teams. Return opens the chosen row, as a double click does.
VelmoTableView {
    striped: true
    returnActivates: true
}
