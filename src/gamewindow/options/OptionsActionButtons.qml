import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Three buttons of an action bar as the options beside them make them look.
Item {
    id: preview

    required property QtObject controller
    readonly property QtObject shown: controller.actionBars
    readonly property var samples: [
        { sign: "qrc:/images/options/sample-spell.png", hotkey: "F2", cooldown: 2400 },
        { sign: "qrc:/images/options/sample-potion.png", hotkey: "F9", amount: 87 },
        { sign: "qrc:/images/options/sample-healing.png", hotkey: "F4" }
    ]

    // The column leaves out what has no height.
    implicitHeight: 1

    Row {
        x: preview.width - width
        y: -height - VelmoStyle.marginWide
        spacing: VelmoStyle.marginNarrow

        Repeater {
            model: preview.samples

            VelmoActionSlot {
                id: face

                hoverEnabled: false

                Image {
                    x: face.pictureOffset
                    y: face.pictureOffset
                    source: modelData.sign
                    smooth: false
                }

                labels: [
                    CooldownOverlay {
                        anchors.fill: parent
                        anchors.margins: 1
                        font: hotkey.font
                        color: hotkey.color
                        percent: preview.shown.showCooldown && modelData.cooldown ? 60 : 0
                        milliseconds: preview.shown.showCooldownNumber && modelData.cooldown ? modelData.cooldown : 0
                    },
                    VelmoText {
                        id: hotkey

                        width: face.width - 2
                        horizontalAlignment: Text.AlignRight
                        styleType: "ActionButtonOverlay"
                        style: Text.Outline
                        text: preview.shown.showHotkey ? modelData.hotkey : ""
                    },
                    VelmoText {
                        y: face.height - height - 1
                        width: face.width - 2
                        horizontalAlignment: Text.AlignRight
                        styleType: "ActionButtonOverlay"
                        style: Text.Outline
                        text: preview.shown.showAmount && modelData.amount ? modelData.amount : ""
                    }
                ]
            }
        }
    }
}
