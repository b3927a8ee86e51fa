import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Hour and minute at which a team starts.
Row {
    id: row

    /// A TTeamStartTimeManager.
    property QtObject startTime

    function shown(number) {
        return number < 0 ? "" : ("0" + number).slice(-2);
    }

    /// Half a time is none yet.
    function take() {
        if (hour.text !== "" && minute.text !== "")
            startTime.setTime(Number(hour.text), Number(minute.text));
        else if (hour.text === "" && minute.text === "")
            startTime.setTime(-1, -1);
    }

    component Part: VelmoTextField {
        property int number

        width: 28
        text: row.shown(number)
        onNumberChanged: text = row.shown(number)
        onTextEdited: delay.restart()
        onEditingFinished: row.take()
    }

    spacing: VelmoStyle.marginNormal

    Timer {
        id: delay

        interval: 2 * VelmoStyle.searchDelay
        onTriggered: row.take()
    }

    Part {
        id: hour

        objectName: "hour"
        number: row.startTime.hour
        validator: RegExpValidator { regExp: /([01]?\d|2[0-3])?/ }
    }

    VelmoText {
        anchors.verticalCenter: parent.verticalCenter
        styleType: "Label"
        text: ":"
    }

    Part {
        id: minute

        objectName: "minute"
        number: row.startTime.minute
        validator: RegExpValidator { regExp: /([0-5]?\d)?/ }
    }
}
