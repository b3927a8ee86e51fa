import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Hour and minute at which a team starts.
Row {
    id: row

    /// A TTeamStartTimeManager.
    property QtObject startTime
    /// What is typed stays as it stands while its time is taken over.
    property bool takes: false

    function shown(number) {
        return number < 0 ? "" : ("0" + number).slice(-2);
    }

    /// Half a time is none.
    function take() {
        const isWhole = hour.text !== "" && minute.text !== "";
        takes = true;
        startTime.setTime(isWhole ? Number(hour.text) : -1, isWhole ? Number(minute.text) : -1);
        takes = false;
    }

    component Part: VelmoTextField {
        property int number: -1

        width: 28
        selectedOnEntering: true
        onNumberChanged: {
            if (!row.takes)
                text = row.shown(number);
        }
        onTextEdited: row.take()
        onEditingFinished: text = row.shown(text === "" ? -1 : Number(text))
    }

    spacing: VelmoStyle.marginNormal
    // The time counts already; the dialog must not close as well.
    Keys.onReturnPressed: event.accepted = true
    Keys.onEnterPressed: event.accepted = true

    Part {
        id: hour

        objectName: "hour"
        number: row.startTime.hour
        validator: RegExpValidator { regExp: /([01]?[0-9]|2[0-3])?/ }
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
        validator: RegExpValidator { regExp: /([0-5]?[0-9])?/ }
    }
}
