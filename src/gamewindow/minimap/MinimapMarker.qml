import QtQuick 2.15

/// A marker on the minimap, with its text as tooltip. One that the server has just set blinks for a while. Clicks are
/// the map's, which asks the overlay what the pointer is on.
MouseArea {
    id: minimapMarkerItem

    property QtObject minimapMarkerInfo
    property Item overlay
    property int highlightShowDurationMillis: 15000

    readonly property date lastModified: minimapMarkerInfo.lastModifiedTimestamp

    function updateHighlight() {
        const rest = lastModified.getTime() + highlightShowDurationMillis - Date.now();
        hideHighlightTimer.stop();
        if (rest > 0) {
            hideHighlightTimer.interval = Math.min(rest, highlightShowDurationMillis);
            hideHighlightTimer.start();
        }
    }

    width: 12
    height: 12
    acceptedButtons: Qt.NoButton
    hoverEnabled: true
    onLastModifiedChanged: updateHighlight()
    onEntered: overlay.infoOfCurrentlyHoveredMinimapMarker = minimapMarkerInfo
    onExited: {
        if (overlay.infoOfCurrentlyHoveredMinimapMarker === minimapMarkerInfo)
            overlay.infoOfCurrentlyHoveredMinimapMarker = null;
    }

    Timer {
        id: hideHighlightTimer
    }

    Image {
        objectName: "highlight"
        x: -2
        y: -2
        source: "qrc:/images/minimap/background-for-highlighting-markers.png"
        visible: hideHighlightTimer.running && minimapMarkerItem.overlay.highlightsVisible
    }

    Image {
        x: 1
        y: 1
        source: minimapMarkerItem.minimapMarkerInfo.symbol
        smooth: false
    }

    VelmoTooltip {
        text: minimapMarkerItem.minimapMarkerInfo.tooltiptext
    }
}
