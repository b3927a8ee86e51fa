import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// The time that is left to play in a tournament, over the map.
Item {
    id: indicator

    /// Null before and after the controller's time.
    property QtObject controller: null
    readonly property int limits: controller ? controller.tournamentPlaytimeType : 0
    readonly property int today: controller ? controller.remainingDailySeconds : 0
    readonly property int entire: controller ? controller.remainingEntireSeconds : 0
    /// The limit that is reached first.
    readonly property bool showsEntire: limits === VelmoEnums.TournamentPlaytimeTypeEntireOnly
        || (limits === VelmoEnums.TournamentPlaytimeTypeDailyAndEntire && entire < today)
    readonly property bool isShort: (showsEntire ? entire : today) < 15 * 60
    readonly property string todayText: qsTrId("tournament_playtime_today").arg(duration(today))
    readonly property string entireText: qsTrId("tournament_playtime_entire").arg(duration(entire))

    /// To the nearest minute, as in the skills.
    function duration(seconds) {
        return TextHelper.formatSecondsToHoursMinutes(seconds + 30);
    }

    visible: controller !== null && controller.visible
    implicitWidth: clock.width
    implicitHeight: clock.height

    Row {
        id: clock

        spacing: VelmoStyle.marginSmall

        Image { source: indicator.isShort ? "qrc:/images/hourglass-short.png" : "qrc:/images/hourglass-normal.png" }

        VelmoText {
            style: Text.Outline
            color: indicator.isShort ? VelmoStyle.danger : VelmoStyle.ivory
            text: indicator.showsEntire ? indicator.entireText : indicator.todayText
        }
    }

    VelmoTooltip {
        text: [
            qsTrId("tournament_playtime_tooltip"),
            indicator.limits !== VelmoEnums.TournamentPlaytimeTypeEntireOnly && indicator.todayText,
            indicator.limits !== VelmoEnums.TournamentPlaytimeTypeDailyOnly && indicator.entireText,
            indicator.controller && indicator.controller.playtimeReductionOnActiveBattleSign
                && qsTrId("tournament_playtime_only_fights")
        ].filter(line => line).join("\n")
    }
}
