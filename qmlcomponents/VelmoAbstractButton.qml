import QtQuick 2.15
import QtQuick.Templates 2.15 as T
import QtQuick.Window 2.15

/// What everything that is clicked is made of. Qt's own button keeps silent about the second of two quick clicks; here
/// every click counts.
T.AbstractButton {
    property bool isSecondClick: false

    /// The keyboard stays where it is, but what is half typed there becomes whole: the button means what is shown.
    function endTyping() {
        if (Window.activeFocusItem instanceof T.TextField)
            Window.activeFocusItem.editingFinished();
    }

    hoverEnabled: true
    onPressed: endTyping()
    onDoubleClicked: isSecondClick = true
    onCanceled: isSecondClick = false
    onReleased: {
        if (!isSecondClick)
            return;
        isSecondClick = false;
        clicked();
    }
}
