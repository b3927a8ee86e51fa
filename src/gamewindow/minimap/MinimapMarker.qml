import QtQuick 2.15

/// A marker on the minimap, with its text as tooltip. One that the server has just set blinks for a while. Clicks are
/// the map's, which asks the overlay what the pointer is on.
Item {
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
    onLastModifiedChanged: updateHighlight()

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

    // Without the symbol's rim, where the player means a field beside it.
    MouseArea {
        x: 2
        y: 2
        width: 9
        height: 9
        acceptedButtons: Qt.NoButton
        hoverEnabled: true
        onEntered: minimapMarkerItem.overlay.infoOfCurrentlyHoveredMinimapMarker = minimapMarkerItem.minimapMarkerInfo
        onExited: {
            const overlay = minimapMarkerItem.overlay;
            if (overlay.infoOfCurrentlyHoveredMinimapMarker === minimapMarkerItem.minimapMarkerInfo)
                overlay.infoOfCurrentlyHoveredMinimapMarker = null;
        }

        VelmoTooltip {
            text: minimapMarkerItem.minimapMarkerInfo.tooltiptext
        }
    }
}
