import QtQuick 2.15
import QtQuick.Templates 2.15 as T
import QtQuick.Window 2.15

/// One choice out of a list that opens on a click or with Space; Up and Down choose without it. textRole names the role
/// to show, as in any combo box; without one the model's entries are texts. While the list is closed, Return is left
/// to what the box stands in, such as a dialog.
T.ComboBox {
    id: combo

    property string tooltipText
    property bool lit: hovered
    property bool showsFocus: activeFocus

    // Qt's combo box chooses by itself when its model is replaced or runs empty. That is taken back, so that only the
    // document and the user change currentIndex. Tell the controller in onActivated.
    property int chosenIndex: -1
    property int knownCount: 0
    property bool modelIsReplaced: false

    function restoreChoice() {
        knownCount = count;
        if (!modelIsReplaced && currentIndex !== chosenIndex)
            writer.write(chosenIndex);
    }

    /// To the nearest item around it that answers to Return, mostly the dialog. Qt's combo box would use the key up.
    function handOn(event, signal) {
        let around = popup.visible ? null : parent;
        while (around !== null && typeof around.returnPressed !== "function")
            around = around.parent;
        event.accepted = around !== null;
        if (around !== null)
            around.Keys[signal](event);
    }

    implicitWidth: VelmoStyle.textFieldMinWidth
    implicitHeight: VelmoStyle.controlHeight
    font: VelmoStyle.normalFont
    hoverEnabled: true
    onDelegateModelChanged: modelIsReplaced = true
    onCountChanged: restoreChoice()
    onModelChanged: {
        modelIsReplaced = false;
        restoreChoice();
    }
    onCurrentIndexChanged: {
        const ranEmpty = count === 0 && knownCount > 0;
        if (!modelIsReplaced && !ranEmpty)
            chosenIndex = currentIndex;
    }

    Keys.onReturnPressed: handOn(event, "returnPressed")
    Keys.onEnterPressed: handOn(event, "enterPressed")

    PropertyWriter {
        id: writer

        target: combo
        property: "currentIndex"
    }

    background: VelmoFrame {
        name: !combo.enabled ? "field-disabled" : combo.lit ? "field-hover" : "field"
    }

    indicator: VelmoFrame {
        x: combo.width - width - 1
        y: 1
        width: 20
        height: combo.height - 2
        name: !combo.enabled ? "button-disabled"
            : combo.down ? "button-down"
            : combo.lit ? "button-hover" : "button"
        ring: 3

        VelmoArrow {
            x: 6
            y: Math.floor((parent.height - height) / 2)
            direction: "down"
            lit: combo.lit
        }
    }

    contentItem: VelmoText {
        leftPadding: VelmoStyle.marginNormal
        rightPadding: 24
        verticalAlignment: Text.AlignVCenter
        styleType: "Normal"
        color: combo.enabled ? VelmoStyle.ivory : VelmoStyle.ash
        elide: Text.ElideRight
        text: combo.displayText
    }

    delegate: T.ItemDelegate {
        id: row

        width: ListView.view.width
        height: VelmoStyle.menuRowHeight
        text: combo.textAt(index)
        highlighted: combo.highlightedIndex === index
        hoverEnabled: true

        background: Rectangle {
            color: row.highlighted ? VelmoStyle.select : "transparent"
        }

        contentItem: VelmoText {
            leftPadding: VelmoStyle.marginNormal
            rightPadding: VelmoStyle.marginNormal
            verticalAlignment: Text.AlignVCenter
            styleType: combo.currentIndex === index ? "Section" : "Normal"
            elide: Text.ElideRight
            text: row.text
        }
    }

    // What Qt places the list beside: the box as it is seen, for the list isn't shrunk with a dialog.
    Item {
        id: place

        width: combo.width / scale
        height: combo.height / scale
        transformOrigin: Item.TopLeft
    }

    popup: T.Popup {
        parent: place
        y: place.height + 4
        width: combo.width
        // In the lowest window, too, it has room above or below the box.
        height: Math.min(entries.contentHeight, 12 * VelmoStyle.menuRowHeight,
                         combo.Window.height / 2 - VelmoStyle.controlHeight) + topPadding + bottomPadding
        // The rows touch the frame at their sides.
        verticalPadding: 3
        horizontalPadding: 2
        onAboutToShow: place.scale = 1 / combo.mapToItem(null, 0, 0, 1, 1).width

        background: VelmoPanel {
            VelmoFrame {
                anchors.fill: parent
                name: "frame-bronze"
            }
        }

        contentItem: VelmoScrollArea {
            frame: ""
            barWhenNeeded: true
            flickable: entries

            ListView {
                id: entries

                anchors.fill: parent
                model: combo.delegateModel
                currentIndex: combo.highlightedIndex
                highlightMoveDuration: 0
            }
        }
    }

    VelmoFocusRing {
        square: true
        visible: combo.showsFocus
    }

    VelmoTooltip {
        text: combo.tooltipText
        elided: combo.contentItem
    }
}
