import QtQuick 2.15
import QtQuick.Layouts 1.15
import QtQuick.Window 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The options on ten pages, and a search that shows the found ones themselves.
VelmoDialog {
    id: dialog

    readonly property bool searches: controller.searchText !== ""
    /// The place for what is found is made as soon as the player types, and stays.
    property bool hasSearched: false

    /// A click may have led to the page, or to another dialog, before what was typed has replaced the page.
    function keepKeyboard() {
        const item = Window.activeFocusItem;
        if (visible && (item === null || !item.visible))
            searchField.forceActiveFocus(Qt.OtherFocusReason);
    }

    function find(page) {
        searchField.clear();
        controller.currentPage = page;
    }

    width: 750
    height: 560
    caption: qsTrId("options")
    onSearchesChanged: {
        hasSearched = true;
        Qt.callLater(keepKeyboard);
    }
    onVisibleChanged: {
        // Completes the place for what is found, so that nothing half made is destroyed with the dialog.
        found.asynchronous = visible;
        Qt.callLater(keepKeyboard);
    }
    footer: [
        VelmoButton {
            text: qsTrId("options_standard_values")
            enabled: !dialog.searches && dialog.controller.currentPage !== OptionsMenuDialogController.BackupPage
            onClicked: dialog.controller.onStandardValuesClicked()
        },
        Row {
            height: VelmoStyle.controlHeight
            leftPadding: VelmoStyle.marginWide
            spacing: 2 * VelmoStyle.marginNormal

            VelmoLink {
                anchors.verticalCenter: parent.verticalCenter
                text: qsTrId("options_manual")
                onClicked: dialog.controller.onManualClicked()
            }

            VelmoLink {
                anchors.verticalCenter: parent.verticalCenter
                text: qsTrId("options_questions")
                onClicked: dialog.controller.onQuestionsClicked()
            }

            VelmoLink {
                anchors.verticalCenter: parent.verticalCenter
                text: qsTrId("options_about")
                onClicked: dialog.controller.aboutRequested()
            }
        }
    ]
    buttons: [
        VelmoButton { text: qsTrId("ok"); primary: true; onClicked: dialog.controller.onOkClicked() },
        VelmoButton { text: qsTrId("apply"); onClicked: dialog.controller.onApplyClicked() },
        VelmoCancelButton { onClicked: dialog.controller.onCancelClicked() }
    ]

    Keys.onPressed: {
        event.accepted = event.matches(StandardKey.Find);
        if (event.accepted) {
            searchField.forceActiveFocus(Qt.ShortcutFocusReason);
            searchField.selectAll();
        }
    }

    RowLayout {
        spacing: VelmoStyle.marginWide

        ColumnLayout {
            Layout.maximumWidth: 170
            spacing: VelmoStyle.marginNormal

            VelmoSearchField {
                id: searchField

                objectName: "optionsSearch"
                Layout.fillWidth: true
                focus: true
                placeholderText: qsTrId("options_search_placeholder")
                onTextEdited: dialog.hasSearched = true
                onSearchRequested: dialog.controller.searchText = text
            }

            VelmoListView {
                id: pages

                objectName: "optionsPages"
                barWhenNeeded: true
                Layout.fillWidth: true
                Layout.fillHeight: true
                model: dialog.controller.pages
                currentIndex: dialog.searches ? -1 : dialog.controller.currentPage
                onSelected: dialog.find(index)

                delegate: VelmoListRow {
                    id: row

                    readonly property int count: dialog.searches ? dialog.controller.findings[index] : 0
                    readonly property bool isDim: dialog.searches && count === 0

                    implicitHeight: VelmoStyle.battleRowHeight

                    Image {
                        x: VelmoStyle.marginNormal
                        y: Math.floor((row.height - height) / 2)
                        opacity: row.isDim ? 0.5 : 1
                        source: "qrc:/images/options/" + modelData.sign + ".png"
                        smooth: false
                    }

                    VelmoText {
                        x: 30
                        height: row.height
                        verticalAlignment: Text.AlignVCenter
                        styleType: row.isDim ? "Hint" : ""
                        text: modelData.caption
                    }

                    VelmoText {
                        x: row.width - width - VelmoStyle.marginWide
                        height: row.height
                        verticalAlignment: Text.AlignVCenter
                        styleType: "Label"
                        text: row.count
                        visible: row.count > 0
                    }
                }
            }
        }

        VelmoPage {
            Layout.fillWidth: true
            Layout.fillHeight: true

            Loader {
                readonly property string document: dialog.controller.pages[dialog.controller.currentPage].document

                anchors.fill: parent
                anchors.margins: VelmoStyle.marginWide
                active: !dialog.searches && Boolean(document)
                visible: active
                onDocumentChanged: setSource(document ? "qrc:/qml/" + document : "", { controller: dialog.controller })
            }

            VelmoScrollView {
                id: view

                objectName: "optionsPage"
                anchors.fill: parent
                anchors.margins: VelmoStyle.marginWide
                visible: !dialog.searches
                frame: ""
                barWhenNeeded: true

                Flow {
                    id: flow

                    /// Two groups that share a line are equally high.
                    readonly property int halfHeight: Math.max(0, ...Array.from(children).map(
                        item => item.group && item.group.isHalf ? item.implicitHeight : 0))

                    width: view.contentWidth
                    spacing: VelmoStyle.marginWide

                    Loader {
                        width: view.contentWidth
                        active: dialog.controller.currentPage === OptionsMenuDialogController.NamesPage
                        visible: active
                        sourceComponent: OptionsNamesPreview { controller: dialog.controller }
                    }

                    Repeater {
                        model: dialog.controller.groups

                        OptionsGroup {
                            width: modelData.isHalf ? Math.floor((view.contentWidth - VelmoStyle.marginWide) / 2)
                                                    : view.contentWidth
                            height: modelData.isHalf ? flow.halfHeight : implicitHeight
                            controller: dialog.controller
                            group: modelData
                        }
                    }
                }
            }

            Loader {
                id: found

                anchors.fill: parent
                anchors.margins: VelmoStyle.marginWide
                active: dialog.hasSearched
                asynchronous: true
                visible: dialog.searches
                sourceComponent: OptionsFound { controller: dialog.controller }
            }

            VelmoText {
                anchors.centerIn: parent
                styleType: "Hint"
                visible: dialog.searches && dialog.controller.findings.every(count => count === 0)
                text: qsTrId("noresults")
            }
        }
    }
}
