import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Reports a broken rule in three steps: the reason, the details, and a last look at both.
VelmoDialog {
    id: dialog

    readonly property int reasonStep: 1
    readonly property int detailsStep: 2
    readonly property int checkStep: 3
    property int step: reasonStep

    readonly property bool isStatement: controller.dialogType === "statement"
    readonly property bool isBot: controller.dialogType === "bot"
    readonly property string task: step === reasonStep ? qsTrId("select_violated_rule")
                                 : step === checkStep ? qsTrId("verify_report")
                                 : isStatement ? qsTrId("add_details_statement")
                                 : qsTrId("add_details_character").arg(controller.reportedCharacterName)

    function goTo(target) {
        step = target;
        if (step === reasonStep)
            reasons.forceActiveFocus(Qt.TabFocusReason);
        else if (step === detailsStep)
            (isStatement ? translation : comment).takeKeyboard();
        else
            onward.forceActiveFocus(Qt.TabFocusReason);
    }

    function goOn() {
        if (step !== checkStep)
            goTo(step + 1);
        else
            controller.submitReport(comment.text, translation.text);
    }

    /// Many line breaks would push the buttons out of the window.
    function inOneLine(text) {
        return text.trim().replace(/\s+/g, " ");
    }

    /// Like a VelmoFormRow, but its label stays beside the first line of the text.
    component CheckedRow: RowLayout {
        id: row

        property string label
        property string text
        readonly property int ownLabelWidth: Math.ceil(caption.implicitWidth)

        spacing: VelmoStyle.marginWide

        VelmoText {
            id: caption

            Layout.alignment: Qt.AlignTop
            Layout.preferredWidth: row.parent.labelWidth
            styleType: "Label"
            text: row.label
        }

        VelmoParagraph { text: dialog.inOneLine(row.text) || qsTrId("none") }
    }

    implicitWidth: 450
    caption: qsTrId("report_violation_caption")

    ColumnLayout {
        spacing: VelmoStyle.marginNormal

        VelmoLine {
            Layout.fillWidth: true
            styleType: "Section"
            text: qsTrId("step_x_of_3").arg(dialog.step).arg(dialog.task)
        }

        ColumnLayout {
            visible: dialog.step === dialog.reasonStep
            spacing: VelmoStyle.marginNormal

            VelmoListView {
                id: reasons

                Layout.fillWidth: true
                Layout.preferredHeight: 9 * VelmoStyle.rowHeight + 2
                focus: true
                searchRole: "modelData"
                model: controller.ruleViolationReasons
                delegate: VelmoListRow { text: modelData }
                onSelected: controller.selectReportReason(index)
                onActivated: dialog.goOn()
            }

            VelmoWell {
                Layout.preferredHeight: 48
                content: VelmoParagraph {
                    styleType: "Label"
                    text: controller.selectedReportReasonDescription || qsTrId("select_reason")
                }
            }
        }

        ColumnLayout {
            visible: dialog.step === dialog.detailsStep
            spacing: VelmoStyle.marginNormal

            VelmoText {
                visible: dialog.isStatement
                styleType: "Label"
                text: qsTrId("statement_caption")
            }

            VelmoWell {
                visible: dialog.isStatement
                content: VelmoParagraph {
                    text: qsTrId("report_violation_type_statement").arg(controller.reportedCharacterName)
                                                                   .arg(dialog.inOneLine(controller.reportedStatement))
                }
            }

            ReportTextArea {
                id: translation

                visible: dialog.isStatement
                label: qsTrId("give_translation_caption")
            }

            ReportTextArea {
                id: comment

                areaHeight: dialog.isStatement ? translation.areaHeight : 3 * translation.areaHeight
                label: dialog.isBot ? qsTrId("more_details_caption") : qsTrId("enter_comment")
            }
        }

        VelmoWell {
            visible: dialog.step === dialog.checkStep
            content: VelmoForm {
                spacing: VelmoStyle.marginNarrow

                CheckedRow {
                    label: qsTrId("name_caption")
                    text: dialog.isBot ? qsTrId("report_violation_type_bot").arg(controller.reportedCharacterName)
                                       : controller.reportedCharacterName
                }

                CheckedRow {
                    label: qsTrId("reason_caption")
                    text: controller.selectedReportReasonName
                }

                CheckedRow {
                    visible: dialog.isStatement
                    label: qsTrId("statement_caption")
                    text: controller.reportedStatement
                }

                CheckedRow {
                    visible: dialog.isStatement
                    label: qsTrId("translation_caption")
                    text: translation.text
                }

                CheckedRow {
                    label: qsTrId("comment_caption")
                    text: comment.text
                }
            }
        }

        VelmoParagraph {
            visible: dialog.step === dialog.checkStep
            styleType: "Label"
            text: qsTrId("report_violation_warning")
        }
    }

    buttons: [
        VelmoButton {
            text: qsTrId("previous")
            enabled: dialog.step !== dialog.reasonStep
            onClicked: dialog.goTo(dialog.step - 1)
        },
        VelmoButton {
            id: onward

            objectName: "onward"
            text: dialog.step === dialog.checkStep ? qsTrId("send") : qsTrId("next")
            primary: true
            enabled: controller.selectedReportReasonName !== ""
            onClicked: dialog.goOn()
        },
        VelmoCancelButton { onClicked: controller.cancelReport() }
    ]
}
