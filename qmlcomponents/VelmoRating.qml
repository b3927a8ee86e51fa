import QtQuick 2.15

/// A row of stars or diamonds, of which some are lit: "star", "diamond".
Row {
    id: rating

    property string sign: "star"
    property int lit: 0
    property int count: 5
    property string tooltipText

    spacing: 1

    Repeater {
        model: rating.count

        Image {
            source: "qrc:/images/rating-" + rating.sign + (index < rating.lit ? "" : "-dim") + ".png"
            smooth: false
        }
    }

    // A row takes no children that fill it, and leaves those without a size at its left end.
    Item {
        VelmoTooltip {
            anchors.fill: undefined
            width: rating.width
            height: rating.height
            text: rating.tooltipText
        }
    }
}
