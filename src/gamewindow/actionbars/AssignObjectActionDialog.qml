import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Asks how a button or a key uses its object.
AssignActionDialog {
    id: dialog

    property int useType: controller.useObjectType

    component Choice: VelmoRadioButton {
        property int useType

        checked: dialog.useType === useType
        focus: dialog.controller.useObjectType === useType
        onToggled: dialog.useType = useType
    }

    longCaption: qsTrId("actionbar_assign_object_dialog_caption")
    shortCaption: qsTrId("actionbar_assign_object_dialog_caption_short")
    onAccepted: controller.onOkClicked(useType, smartMode.enabled && smartMode.checked)
    onApplied: controller.onApplyClicked(useType, smartMode.enabled && smartMode.checked)

    Column {
        Row {
            bottomPadding: VelmoStyle.marginWide
            spacing: VelmoStyle.marginWide

            ContainerSlot {
                mouseAreaEnabled: false
                look: dialog.controller.look
            }

            VelmoButton {
                objectName: "selectObject"
                anchors.top: parent.top
                anchors.topMargin: VelmoStyle.marginNormal
                imageSource: "qrc:/images/ui/sign-crosshair.png"
                text: qsTrId("hotkeys_select_object")
                onClicked: dialog.controller.startTargetSelection()
            }
        }

        Choice {
            useType: HotkeyUse.UseOnYourself
            text: qsTrId("hotkeys_use_on_yourself")
            enabled: dialog.controller.canBeMultiUsed
        }

        Choice {
            useType: HotkeyUse.UseOnTarget
            text: qsTrId("hotkeys_use_on_target")
            enabled: dialog.controller.canBeMultiUsed
        }

        Choice {
            useType: HotkeyUse.SelectUseTarget
            text: qsTrId("hotkeys_with_crosshair")
            enabled: dialog.controller.canBeMultiUsed
        }

        Choice {
            id: equip

            useType: HotkeyUse.Equip
            text: qsTrId("hotkeys_equip_object")
            enabled: dialog.controller.canBeEquiped
        }

        VelmoCheckBox {
            id: smartMode

            x: VelmoStyle.rowHeight
            text: qsTrId("hotkeys_equip_smart_mode")
            tooltipText: qsTrId("hotkeys_equip_smart_mode_toolitp")
            visible: dialog.controller.canHaveSmartMode
            enabled: equip.checked && dialog.controller.canHaveSmartMode
            checked: dialog.controller.smartModeEnabled
        }

        Choice {
            useType: HotkeyUse.Use
            text: qsTrId("hotkeys_use_object")
        }
    }
}
