import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Asks for the spell that a button or a key casts, and for its parameter.
AssignActionDialog {
    id: dialog

    longCaption: qsTrId("actionbar_assign_spell_dialog_caption")
    shortCaption: qsTrId("actionbar_assign_spell_dialog_caption_short")
    canApply: controller.spellName !== ""
    onAccepted: controller.onOkClicked(parameter.text)
    onApplied: controller.onApplyClicked(parameter.text)
    // Not bindings: who moves through the list keeps the keyboard there.
    Component.onCompleted: (controller.spellNeedsParameters ? parameter : list).focus = true

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        RowLayout {
            spacing: VelmoStyle.marginWide

            Image {
                source: "qrc:/images/slot-actionbar.png"
                smooth: false

                Image {
                    anchors.centerIn: parent
                    source: dialog.controller.spellIconUrl
                    smooth: false
                }

                ActionButtonHotkey { text: dialog.controller.hotkeyShort }
            }

            Column {
                spacing: VelmoStyle.marginNarrow

                VelmoText {
                    styleType: "Title"
                    text: dialog.controller.spellName || qsTrId("actionbar_assign_spell_dialog_no_spell_selected")
                }

                VelmoText {
                    styleType: "Label"
                    text: dialog.controller.spellFormula + " " + dialog.controller.spellParameterHints
                }
            }
        }

        SpellList {
            id: list

            Layout.fillWidth: true
            implicitHeight: 6 * VelmoStyle.pictureRowHeight + 2 * frameWidth
            showsNeeds: true
            emptyText: qsTrId("actionbar_assign_spell_dialog_no_spells")
            model: dialog.controller.spellListModel
            currentIndex: dialog.controller.spellListIndex
            onSelected: dialog.controller.spellSelected(model.getDataWithRoleName(index, "enumId"))
        }

        VelmoCheckBox {
            objectName: "onlyKnownSpells"
            text: qsTrId("actionbar_assign_spell_dialog_label_showonlyknownspells")
            checked: dialog.controller.showOnlyKnownSpells
            onToggled: dialog.controller.showOnlyKnownSpells = checked
        }

        VelmoFormRow {
            label: qsTrId("actionbar_assign_spell_dialog_label_parameters")
            enabled: dialog.controller.spellNeedsParameters

            VelmoTextField {
                id: parameter

                Layout.fillWidth: true
                placeholderText: dialog.controller.spellParameterHints
                text: dialog.controller.spellParameters
            }
        }
    }
}
