import QtQuick 2.15
import QtQuick.Layouts 1.15

/// The pages below a VelmoTabBar. One is shown and fills it; the others are disabled, so that none keeps the keyboard.
/// Each is made when it is first shown, and keeps what was typed into it. What has `focus: true` there gets the
/// keyboard:
///
///     VelmoTabPages {
///         currentIndex: tabs.currentIndex
///         Component { OffersPage {} }
///         Component { HistoryPage {} }
///     }
Item {
    id: book

    default property list<Component> pages
    property int currentIndex: 0
    property int padding: VelmoStyle.marginWide
    property bool groundVisible: true

    Layout.fillWidth: true
    Layout.fillHeight: true

    VelmoPage {
        anchors.fill: parent
        visible: book.groundVisible
    }

    Repeater {
        model: book.pages.length

        Loader {
            readonly property bool shown: index === book.currentIndex

            anchors.fill: parent
            anchors.margins: book.padding
            active: shown
            enabled: shown
            focus: shown
            visible: shown
            sourceComponent: book.pages[index]
            // Ends the binding: a page that was made stays.
            onLoaded: active = true
        }
    }
}
