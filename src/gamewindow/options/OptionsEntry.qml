import QtQuick 2.15
import "qrc:/qmlcomponents"

/// One option, a TOptionEntry, with the control that suits it.
Loader {
    id: holder

    property QtObject entry
    /// Where a search has found it, it stands without its group.
    property bool namesGroup: false
    /// Of the labels, so that the controls stand below each other.
    readonly property int labelWidth: 120
    /// The check box beside a slider names it as well.
    readonly property int sliderLabelWidth: entry.isBeside ? 0 : 170
    readonly property bool fillsLine: entry.control !== 0

    enabled: entry.isActive
    sourceComponent: [checkBox, choice, slider, lootPictures][entry.control]

    Component {
        id: checkBox

        Row {
            leftPadding: holder.entry.isIndented ? VelmoStyle.rowHeight : 0
            spacing: VelmoStyle.marginWide

            VelmoText {
                height: VelmoStyle.rowHeight
                verticalAlignment: Text.AlignVCenter
                styleType: "Label"
                text: holder.entry.lead
                visible: text !== ""
            }

            VelmoCheckBox {
                text: holder.namesGroup ? holder.entry.foundText : holder.entry.text
                tooltipText: holder.entry.tooltip
                checked: holder.entry.value
                onToggled: holder.entry.value = checked
            }

            VelmoText {
                height: VelmoStyle.rowHeight
                verticalAlignment: Text.AlignVCenter
                styleType: "Hint"
                text: holder.entry.hint
                visible: text !== ""
            }
        }
    }

    Component {
        id: choice

        Row {
            height: Math.max(combo.height, hint.height) + VelmoStyle.marginNormal
            spacing: VelmoStyle.marginWide

            VelmoText {
                width: holder.labelWidth - parent.spacing
                height: combo.height
                verticalAlignment: Text.AlignVCenter
                styleType: holder.enabled ? "Label" : "Hint"
                text: holder.entry.text
            }

            VelmoComboBox {
                id: combo

                width: 170
                tooltipText: holder.entry.tooltip
                model: holder.entry.choices
                currentIndex: holder.entry.value
                displayText: holder.entry.imposed || currentText
                onActivated: holder.entry.value = index
            }

            VelmoText {
                id: hint

                // Of several lines, the first one stands beside the choice.
                topPadding: Math.round((combo.height - line.height) / 2)
                styleType: "Hint"
                text: holder.entry.hint

                FontMetrics {
                    id: line
                    font: hint.font
                }
            }
        }
    }

    Component {
        id: slider

        Row {
            height: control.height + VelmoStyle.marginNarrow

            VelmoText {
                width: holder.sliderLabelWidth
                height: control.height
                verticalAlignment: Text.AlignVCenter
                styleType: holder.enabled ? "Label" : "Hint"
                text: holder.entry.text
                visible: width > 0
            }

            VelmoSlider {
                id: control

                width: holder.width - holder.sliderLabelWidth
                height: VelmoStyle.controlHeight
                from: holder.entry.from
                to: holder.entry.to
                stepSize: holder.entry.step
                value: holder.entry.value
                valueText: holder.entry.valueText
                valueWidth: 56
                tooltipText: holder.entry.tooltip
                onMoved: holder.entry.value = value
            }
        }
    }

    Component {
        id: lootPictures

        Column {
            VelmoText {
                height: VelmoStyle.rowHeight
                styleType: "Label"
                text: holder.entry.text
                visible: holder.namesGroup
            }

            Row {
                id: styles

                readonly property int pictureWidth: VelmoStyle.containerSlotSize + VelmoStyle.marginWide

                leftPadding: pictureWidth
                spacing: pictureWidth + VelmoStyle.marginWide

                Repeater {
                    model: holder.entry.choices

                    VelmoRadioButton {
                        height: VelmoStyle.containerSlotSize
                        text: modelData
                        checked: holder.entry.value === index
                        onToggled: holder.entry.value = index

                        Image {
                            x: -styles.pictureWidth
                            source: "qrc:/images/containerslot.png"
                            smooth: false

                            Image {
                                anchors.centerIn: parent
                                // It lies on the glow, but beneath the corners.
                                z: index === 1 ? 1 : 0
                                source: "qrc:/images/options/sample-loot.png"
                                smooth: false
                            }

                            Image {
                                anchors.centerIn: parent
                                source: ["", "image://containerslot-glowingborders/4",
                                         "image://containerslot-coloredges/4"][index]
                                smooth: false
                            }
                        }
                    }
                }
            }
        }
    }
}
