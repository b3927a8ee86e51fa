import QtQuick 2.15

/// Says in the middle of an empty page that its answer is on the way, or why there is nothing. It leaves the mouse to
/// what lies below.
///
///     VelmoAnswerNotice {
///         loadingText: page.controller.isLoading ? "data_loading_wait" : ""
///         isAlone: page.cards.length === 0
///         emptyText: qsTrId("monsters_nothing_found")
///     }
Item {
    id: notice

    /// The id of a text while the answer is on its way.
    property string loadingText
    /// Why there is nothing, while no answer is on its way.
    property string emptyText
    /// The page shows nothing else.
    property bool isAlone: true

    readonly property string text: !isAlone ? "" : loadingText !== "" ? qsTrId(loadingText) : emptyText

    anchors.fill: parent
    z: 1

    Loader {
        y: Math.floor((notice.height - height) / 2)
        width: notice.width
        active: notice.text !== ""
        sourceComponent: VelmoParagraph {
            padding: VelmoStyle.marginWide
            horizontalAlignment: Text.AlignHCenter
            styleType: "Hint"
            text: notice.text
        }
    }
}
