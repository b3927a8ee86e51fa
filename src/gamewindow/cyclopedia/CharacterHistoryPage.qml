import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The last deaths or kills of a character, the latest first.
ColumnLayout {
    id: history

    property QtObject controller
    property var entries
    property string descriptionTitle
    property bool areKills: false

    spacing: VelmoStyle.marginNormal

    VelmoTableView {
        id: table

        Layout.fillWidth: true
        Layout.fillHeight: true
        striped: true
        emptyText: history.areKills ? qsTrId("charinfo_no_kills") : qsTrId("charinfo_no_deaths")
        model: history.entries

        VelmoTableColumn { role: "timestamp"; title: qsTrId("charinfo_datetime_header"); width: 146 }
        VelmoTableColumn { role: "description"; title: history.descriptionTitle; stretches: true }
        VelmoTableColumn {
            role: "unjustified"
            title: history.areKills ? qsTrId("status") : ""
            width: history.areKills ? 120 : 0
            delegate: VelmoTableCell {
                color: record.unjustifiedCode === KillKind.Unjustified && !selected ? VelmoStyle.danger : look.color
            }
        }
    }

    VelmoPager {
        Layout.fillWidth: false
        Layout.alignment: Qt.AlignHCenter
        page: history.controller.currentPage
        pageCount: history.controller.numberOfPages
        text: qsTrId("charinfo_pagination_text").arg(page).arg(pageCount)
        previousTooltipText: qsTrId("charinfo_pagination_previous")
        nextTooltipText: qsTrId("charinfo_pagination_next")
        onPageRequested: page < history.controller.currentPage ? history.controller.previousPaginatedPage()
                                                               : history.controller.nextPaginatedPage()
    }
}
