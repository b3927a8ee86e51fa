import QtQuick 2.15

/// An icon of the cooldown bar, over which a dark wedge runs out.
Image {
    id: icon

    property QtObject cooldown
    property int percent: 0

    function run() {
        countdown.stop();
        if (cooldown === null)
            return;
        source = cooldown.sourceURL;
        tooltip.text = cooldown.tooltip;
        const share = cooldown.remainingDurationMilliseconds / cooldown.totalDurationMilliseconds;
        percent = Math.min(100, Math.ceil(100 * share));
        countdown.duration = cooldown.remainingDurationMilliseconds;
        countdown.running = percent > 0;
    }

    width: VelmoStyle.cooldownIconSize
    height: VelmoStyle.cooldownIconSize
    smooth: false
    Component.onCompleted: run()
    onCooldownChanged: run()

    NumberAnimation {
        id: countdown

        target: icon
        property: "percent"
        to: 0
    }

    Image {
        anchors.fill: parent
        source: icon.percent > 0 ? "image://action-bar-cooldown/" + icon.percent : ""
    }

    VelmoTooltip { id: tooltip }
}
