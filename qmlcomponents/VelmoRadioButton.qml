import QtQuick 2.15

/// One choice of several that share a parent. The arrow keys choose the next and the previous one.
VelmoCheckBox {
    id: radio

    function chooseNeighbour(step) {
        const group = Array.from(parent.children).filter(
            item => item.picture === "radio" && item.visible && item.enabled);
        const neighbour = group[(group.indexOf(radio) + step + group.length) % group.length];
        neighbour.forceActiveFocus(Qt.TabFocusReason);
        if (!neighbour.checked) {
            neighbour.toggle();
            neighbour.toggled();
            neighbour.clicked();
        }
    }

    picture: "radio"
    autoExclusive: true

    Keys.onUpPressed: chooseNeighbour(-1)
    Keys.onLeftPressed: chooseNeighbour(-1)
    Keys.onDownPressed: chooseNeighbour(1)
    Keys.onRightPressed: chooseNeighbour(1)
}
