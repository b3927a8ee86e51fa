import QtQuick 2.15

/// How it stands with the answer that fills a page: in the middle of an empty one that it is loading, that no answer
/// came, or why there is nothing. Over what is older it is a strip that only tells of a missing answer; it moves nothing
/// and leaves the mouse to what lies below.
///
///     VelmoAnswerNotice {
///         loadingText: page.controller.loadingText
///         isAlone: page.cards.length === 0
///         emptyText: qsTrId("monsters_nothing_found")
///     }
Item {
    id: notice

    /// The id of a text while the answer is on its way.
    property string loadingText
    /// For an answer that has brought nothing.
    property string emptyText
    /// The page shows nothing else.
    property bool isAlone: true

    readonly property bool isFailure: loadingText === "data_not_received"
    readonly property string text: loadingText !== "" && (isAlone || isFailure) ? qsTrId(loadingText)
                                 : isAlone ? emptyText : ""

    anchors.fill: parent
    z: 1

    Loader {
        y: Math.floor((notice.height - height) / (notice.isAlone ? 2 : 1))
        width: notice.width
        active: notice.text !== ""
        sourceComponent: Rectangle {
            implicitHeight: sentence.height
            color: notice.isAlone ? "transparent" : VelmoStyle.tooltipGround

            VelmoParagraph {
                id: sentence

                width: parent.width
                padding: notice.isAlone ? VelmoStyle.marginWide : VelmoStyle.marginSmall
                horizontalAlignment: Text.AlignHCenter
                styleType: "Hint"
                color: notice.isAlone ? look.color : VelmoStyle.marked
                text: notice.text
            }
        }
    }
}
