import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// An imbuement: for an empty slot one is chosen here and shown with what it takes, for another the time that is left.
VelmoPanelWithCaption {
    id: panel

    required property QtObject controller
    /// A TQmlImbuementData.
    property QtObject imbuement
    /// A TQmlExistingImbuement, or null for an empty slot.
    property QtObject existing

    caption: qsTrId("imbuing_imbuement")

    ColumnLayout {
        spacing: VelmoStyle.marginWide

        RowLayout {
            spacing: VelmoStyle.marginNormal

            VelmoControlPlace {
                Layout.preferredWidth: 200
                restingText: category.contentItem.truncated ? category.displayText : ""

                VelmoComboBox {
                    id: category

                    objectName: "category"
                    enabled: panel.existing === null
                    model: controller.imbuementCategories
                    currentIndex: controller.categoryIndex
                    onActivated: controller.requestSelectImbuementCategory(index)
                }
            }

            // Needs no tooltip while it rests: the name stands below as well.
            VelmoComboBox {
                objectName: "imbuement"
                Layout.fillWidth: true
                enabled: panel.existing === null
                model: controller.imbuementNamesForCategory
                currentIndex: controller.imbuementIndex
                onActivated: controller.requestSelectImbuement(index)
            }
        }

        RowLayout {
            spacing: VelmoStyle.marginWide

            VelmoWell {
                Layout.fillWidth: false
                Layout.preferredWidth: 66
                Layout.preferredHeight: 66

                Image {
                    anchors.centerIn: parent
                    source: panel.imbuement.imageSource
                    smooth: false
                }
            }

            ColumnLayout {
                Layout.alignment: Qt.AlignTop
                spacing: VelmoStyle.marginSmall

                VelmoLine {
                    Layout.fillWidth: true
                    styleType: "Title"
                    text: panel.imbuement.name
                }

                VelmoParagraph {
                    maximumLineCount: 2
                    elide: Text.ElideRight
                    text: panel.imbuement.description

                    VelmoTooltip { elided: parent }
                }

                VelmoText {
                    visible: panel.existing === null && !panel.imbuement.isDummyWhenNoImbuementAvailable
                    styleType: "Label"
                    text: qsTrId("imbuing_lasts").arg(panel.imbuement.totalDuration)
                }
            }
        }

        Item {
            Layout.fillWidth: true
            implicitHeight: 42

            RowLayout {
                anchors.fill: parent
                visible: panel.existing === null
                spacing: VelmoStyle.marginNormal

                Repeater {
                    model: Array.from(panel.imbuement.astralSources)

                    ImbuingSource {
                        Layout.preferredWidth: 100
                        Layout.fillHeight: true
                        source: modelData
                    }
                }
            }

            VelmoWell {
                anchors.fill: parent
                visible: panel.existing !== null
                content: RowLayout {
                    spacing: VelmoStyle.marginWide

                    VelmoText {
                        styleType: "Label"
                        text: qsTrId("imbuing_time_left")
                    }

                    VelmoBar {
                        Layout.fillWidth: true
                        filled: panel.existing === null ? 0 : panel.existing.remainingDurationPercentage
                    }

                    VelmoText { text: panel.existing === null ? "" : panel.existing.remainingDuration }
                }
            }
        }
    }
}
