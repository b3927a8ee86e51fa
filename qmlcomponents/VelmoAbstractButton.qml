import QtQuick 2.15
import QtQuick.Templates 2.15 as T

/// What everything that is clicked is made of. Qt's own button keeps silent about the second of two quick clicks; here
/// every click counts.
T.AbstractButton {
    /// Off for what is meant once, however often an impatient hand clicks: "Buy", and whatever a second click undoes.
    property bool countsQuickClicks: true
    property bool isSecondClick: false

    hoverEnabled: true
    onDoubleClicked: isSecondClick = true
    onCanceled: isSecondClick = false
    onReleased: {
        if (!isSecondClick)
            return;
        isSecondClick = false;
        if (countsQuickClicks)
            clicked();
        else if (checkable)
            toggle();
    }
}
