import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A table of characters or teams. Return opens the chosen row, as a double click does.
VelmoTableView {
    function open(event) {
        if (view.currentItem !== null)
            activated(currentIndex);
        else
            event.accepted = false;
    }

    striped: true
    Keys.onReturnPressed: open(event)
    Keys.onEnterPressed: open(event)
}
