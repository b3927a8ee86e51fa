import QtQuick 2.15

/// One choice of several that share a parent. The group is one stop of the Tab key; the arrow keys choose the next and
/// the previous one.
VelmoCheckBox {
    id: radio

    readonly property var group: parent === null ? [] : Array.from(parent.children).filter(
        item => item.picture === "radio" && item.visible && item.enabled)

    function chooseNeighbour(step) {
        const neighbour = group[(group.indexOf(radio) + step + group.length) % group.length];
        neighbour.forceActiveFocus(Qt.TabFocusReason);
        if (!neighbour.checked) {
            // toggle() sends neither of the signals.
            neighbour.toggle();
            neighbour.toggled();
            neighbour.clicked();
        }
    }

    picture: "radio"
    autoExclusive: true
    // Where none is chosen yet, or only a disabled one, Tab leads to the first.
    focusPolicy: activeFocus || radio === (group.find(item => item.checked) || group[0]) ? Qt.TabFocus : Qt.NoFocus

    Keys.onUpPressed: chooseNeighbour(-1)
    Keys.onLeftPressed: chooseNeighbour(-1)
    Keys.onDownPressed: chooseNeighbour(1)
    Keys.onRightPressed: chooseNeighbour(1)
}
