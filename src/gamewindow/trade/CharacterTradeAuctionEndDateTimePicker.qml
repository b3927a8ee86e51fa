import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The day and the quarter of an hour at which an auction ends, by the server's clock.
ColumnLayout {
    id: picker

    /// A TCharacterAuctionConfiguration.
    property QtObject auction
    readonly property date end: auction.asServerClock(auction.auctionEndTimestamp)
    readonly property int minutesOfQuarter: 15

    function choose(day, hour, minute) {
        auction.auctionEndTimestamp = auction.calculateRoundedAndClampedTimestamp(day, hour, minute);
    }

    function twoDigits(count, step) {
        return Array.from({ length: count }, (unused, index) => String(index * step).padStart(2, "0"));
    }

    spacing: VelmoStyle.marginSmall
    Component.onCompleted: calendar.forceActiveFocus()

    VelmoText {
        styleType: "Section"
        text: qsTrId("charactertrade_change_auction_end_time")
    }

    RowLayout {
        Layout.fillHeight: true
        spacing: 2 * VelmoStyle.marginWide

        VelmoCalendar {
            id: calendar

            Layout.alignment: Qt.AlignTop
            date: picker.end
            minimumDate: auction.asServerClock(auction.minimumAuctionEndTimestamp)
            maximumDate: auction.asServerClock(auction.maximumAuctionEndTimestamp)
            onSelected: picker.choose(day, picker.end.getHours(), picker.end.getMinutes())
        }

        ColumnLayout {
            Layout.alignment: Qt.AlignTop
            spacing: VelmoStyle.marginWide

            RowLayout {
                spacing: VelmoStyle.marginNormal

                VelmoText {
                    styleType: "Label"
                    text: qsTrId("charactertrade_end_time")
                }

                VelmoComboBox {
                    Layout.preferredWidth: 60
                    model: picker.twoDigits(24, 1)
                    currentIndex: picker.end.getHours()
                    onActivated: {
                        picker.choose(picker.end, index, picker.end.getMinutes());
                        // A choice beyond the limits may leave the end where it was.
                        currentIndex = Qt.binding(() => picker.end.getHours());
                    }
                }

                VelmoText { text: ":" }

                VelmoComboBox {
                    readonly property int quarter: Math.floor(picker.end.getMinutes() / picker.minutesOfQuarter)

                    Layout.preferredWidth: 60
                    model: picker.twoDigits(4, picker.minutesOfQuarter)
                    currentIndex: quarter
                    // The latest end, which comes from the server, may lie between two quarters.
                    displayText: picker.twoDigits(60, 1)[picker.end.getMinutes()]
                    onActivated: {
                        picker.choose(picker.end, picker.end.getHours(), index * picker.minutesOfQuarter);
                        currentIndex = Qt.binding(() => quarter);
                    }
                }

                VelmoText {
                    styleType: "Label"
                    text: TextHelper.timeZoneBerlin(auction.auctionEndTimestamp)
                }
            }

            VelmoParagraph {
                color: VelmoStyle.sand
                text: qsTrId("charactertrade_end_limits")
                      .arg(TextHelper.formatDateTimeWithTimeZoneBerlin(auction.minimumAuctionEndTimestamp))
                      .arg(TextHelper.formatDateTimeWithTimeZoneBerlin(auction.maximumAuctionEndTimestamp))
            }
        }
    }
}
