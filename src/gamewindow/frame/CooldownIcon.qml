import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// An icon of the cooldown bar, over which a dark wedge runs out.
Image {
    property QtObject cooldown

    function run() {
        countdown.stop();
        if (cooldown === null)
            return;
        source = cooldown.sourceURL;
        tooltip.text = cooldown.tooltip;
        const share = cooldown.remainingDurationMilliseconds / cooldown.totalDurationMilliseconds;
        wedge.percent = Math.min(100, Math.ceil(100 * share));
        countdown.duration = cooldown.remainingDurationMilliseconds;
        countdown.running = wedge.percent > 0;
    }

    width: VelmoStyle.cooldownIconSize
    height: VelmoStyle.cooldownIconSize
    smooth: false
    Component.onCompleted: run()
    onCooldownChanged: run()

    NumberAnimation {
        id: countdown

        target: wedge
        property: "percent"
        to: 0
    }

    CooldownOverlay {
        id: wedge

        anchors.fill: parent
    }

    VelmoTooltip { id: tooltip }
}
