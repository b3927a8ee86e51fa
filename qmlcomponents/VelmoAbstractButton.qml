import QtQuick 2.15
import QtQuick.Templates 2.15 as T

/// What buttons and check boxes are made of. Qt's own button keeps silent about the second of two quick clicks; here it
/// can count as well.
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
        // Qt has changed the mark already, and told so by toggled(): documents of such buttons listen to clicked().
        else if (checkable)
            toggle();
    }
}
