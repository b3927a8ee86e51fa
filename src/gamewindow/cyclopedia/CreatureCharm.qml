import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The charm that works against a creature, or the choice of one for a creature that is fully known.
ColumnLayout {
    id: charm

    property QtObject controller
    property QtObject race

    spacing: VelmoStyle.marginSmall

    RowLayout {
        visible: charm.race.bonusEffectAssigned
        spacing: VelmoStyle.marginNormal

        Image {
            Layout.alignment: Qt.AlignTop
            Layout.preferredWidth: 32
            Layout.preferredHeight: 32
            source: charm.race.bonusEffectIcon
        }

        ColumnLayout {
            spacing: 0

            VelmoLine {
                Layout.fillWidth: true
                text: charm.race.bonusEffectName
            }

            VelmoParagraph {
                styleType: "Label"
                maximumLineCount: 2
                elide: Text.ElideRight
                text: charm.race.bonusEffectDescription

                VelmoTooltip { elided: parent }
            }
        }
    }

    VelmoParagraph {
        visible: !charm.race.isFullyUnlocked
        styleType: "Hint"
        text: qsTrId("monsters_charm_hint")
    }

    VelmoComboBox {
        objectName: "charmChoice"
        Layout.fillWidth: true
        visible: charm.race.isFullyUnlocked && !charm.race.bonusEffectAssigned
        enabled: charm.race.bonusEffectSelectionEnabled
        model: charm.race.availableBonusEffects
        currentIndex: charm.controller.chosenBonusEffect
        onActivated: charm.controller.requestBonusEffectSwitch(index)
    }

    RowLayout {
        visible: charm.race.isFullyUnlocked

        VelmoAmount {
            Layout.fillWidth: true
            Layout.maximumWidth: implicitWidth
            visible: charm.race.bonusEffectAssigned
            text: charm.race.unassignCostString
            styleType: charm.race.canAffordCurrentlySelectedEffectUnassignment ? "" : "ModifierNegative"
            tooltipText: qsTrId("monsters_removal_cost_tooltip")
        }

        Item { Layout.fillWidth: true }

        VelmoButton {
            objectName: "changeCharm"
            enabled: charm.race.bonusEffectAssigned ? charm.race.canAffordCurrentlySelectedEffectUnassignment
                     : charm.race.bonusEffectSelectionEnabled && charm.race.canAssignAnotherEffect
            text: charm.race.bonusEffectAssigned ? qsTrId("monsters_remove_charm") : qsTrId("monsters_assign_charm")
            onClicked: {
                if (charm.race.bonusEffectAssigned)
                    charm.controller.requestUnassignBonusEffect();
                else
                    charm.controller.requestAssignBonusEffect();
            }
        }
    }
}
