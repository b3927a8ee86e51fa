import QtQuick 2.15

/// The frame rate and the latency, over the map.
Row {
    id: indicator

    /// Null before and after the controller's time.
    property QtObject controller: null
    readonly property var looks: ({
        "measuring": { image: "qrc:/images/hourglass-normal.png", color: VelmoStyle.ivory, text: qsTrId("latency_measuring") },
        "low": { image: "qrc:/images/latency/latency-low.png", color: VelmoStyle.positive, text: qsTrId("latency_low") },
        "medium": { image: "qrc:/images/latency/latency-medium.png", color: VelmoStyle.gold, text: qsTrId("latency_medium") },
        "high": { image: "qrc:/images/latency/latency-high.png", color: VelmoStyle.danger, text: qsTrId("latency_high") }
    })
    readonly property string latencyState: controller ? controller.currentLatencyState : "measuring"
    readonly property var look: looks[latencyState]

    visible: controller !== null && controller.visible
    spacing: VelmoStyle.marginSmall

    VelmoText {
        rightPadding: VelmoStyle.marginSmall
        style: Text.Outline
        text: indicator.visible && indicator.controller ? qsTrId("fps_text").arg(indicator.controller.currentFrameRate) : ""
    }

    Image { source: indicator.look.image }

    VelmoText {
        style: Text.Outline
        color: indicator.look.color
        text: !indicator.controller || indicator.latencyState === "measuring" ? indicator.look.text
            : qsTrId("latency_text").arg(indicator.controller.currentLatency)

        VelmoTooltip { text: indicator.look.text }
    }

    Image {
        visible: indicator.controller !== null && indicator.controller.optimizedConnectionStability
        source: "qrc:/images/latency/optimized-connection-stability.png"

        VelmoTooltip { text: qsTrId("latency_steady_connection") }
    }
}
