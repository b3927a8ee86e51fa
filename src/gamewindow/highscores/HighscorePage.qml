import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The highscores: filters at the left, and a page of ranks.
VelmoDialog {
    id: dialog

    component Filter: ColumnLayout {
        property alias caption: label.text
        property alias model: choice.model
        property alias currentIndex: choice.currentIndex

        signal chosen(int index)

        spacing: 2

        VelmoText {
            id: label

            styleType: "Label"
        }

        VelmoComboBox {
            id: choice

            Layout.fillWidth: true
            onActivated: parent.chosen(index)
        }
    }

    width: controller.showLoyaltyTitle ? 880 : 800
    caption: qsTrId("highscores_dialog_caption")
    footer: VelmoText {
        height: VelmoStyle.controlHeight
        verticalAlignment: Text.AlignVCenter
        styleType: "Hint"
        visible: controller.dataAvailable
        text: controller.dataActualisationText
    }
    buttons: VelmoCloseButton { onClicked: controller.close() }

    RowLayout {
        spacing: VelmoStyle.marginWide

        VelmoPanelWithCaption {
            Layout.preferredWidth: 190
            Layout.fillHeight: true
            caption: qsTrId("highscores_page_caption")

            ColumnLayout {
                function returnPressed() {
                    controller.applyFilters();
                }

                spacing: VelmoStyle.marginNormal
                Keys.onReturnPressed: returnPressed()
                Keys.onEnterPressed: returnPressed()

                Filter {
                    objectName: "category"
                    caption: qsTrId("highscores_selectcategory_caption")
                    model: controller.availableCategories
                    currentIndex: controller.indexOfSelectedCategory
                    onChosen: controller.indexOfSelectedCategory = index
                }

                Filter {
                    objectName: "vocation"
                    caption: qsTrId("highscores_selectvocation_caption")
                    model: controller.availableVocations
                    currentIndex: controller.indexOfSelectedVocation
                    onChosen: controller.indexOfSelectedVocation = index
                }

                Filter {
                    objectName: "world"
                    caption: qsTrId("highscores_selectworld_caption")
                    model: controller.availableWorlds
                    currentIndex: controller.indexOfSelectedWorld
                    onChosen: controller.indexOfSelectedWorld = index
                }

                Filter {
                    objectName: "protection"
                    caption: qsTrId("highscores_selectprotection_caption")
                    model: controller.availableProtectionTypes
                    currentIndex: controller.indexOfSelectedProtectionType
                    onChosen: controller.indexOfSelectedProtectionType = index
                }

                VelmoText {
                    styleType: "Label"
                    text: qsTrId("highscores_selectworldtype_caption")
                }

                ColumnLayout {
                    spacing: 0

                    Repeater {
                        model: controller.worldTypeNames

                        VelmoCheckBox {
                            objectName: "worldType" + index
                            text: modelData
                            checked: controller.selectedWorldTypes.indexOf(index) >= 0
                            onClicked: controller.toggleSelectedWorldType(index)
                        }
                    }
                }

                VelmoButton {
                    objectName: "apply"
                    Layout.fillWidth: true
                    text: qsTrId("highscores_submit_button")
                    onClicked: controller.applyFilters()
                }

                Item { Layout.fillHeight: true }
            }
        }

        ColumnLayout {
            spacing: VelmoStyle.marginNormal

            VelmoTableView {
                id: table

                objectName: "ranks"
                Layout.fillWidth: true
                Layout.preferredHeight: 21 * VelmoStyle.rowHeight + 2
                model: controller.highscoreEntryModel
                visible: !controller.showLoadingComponent
                emptyText: controller.dataAvailable ? qsTrId("highscores_nobody_fits") : qsTrId("highscores_no_data")

                VelmoTableColumn {
                    role: "rank"
                    title: qsTrId("highscores_rank_column_title")
                    width: 70
                    alignment: Text.AlignRight
                }

                VelmoTableColumn {
                    role: "character"
                    title: qsTrId("highscores_character_column_title")
                    styleType: ""
                    stretches: true
                }

                VelmoTableColumn {
                    role: "vocation"
                    title: qsTrId("highscores_vocation_column_title")
                    width: 92
                }

                VelmoTableColumn {
                    role: "world"
                    title: qsTrId("highscores_world_column_title")
                    width: 74
                }

                VelmoTableColumn {
                    role: "level"
                    title: qsTrId("highscores_level_column_title")
                    width: 46
                    alignment: Text.AlignRight
                }

                VelmoTableColumn {
                    role: "loyaltyTitle"
                    title: controller.showLoyaltyTitle ? qsTrId("highscores_loyaltytitle_column_title") : ""
                    width: controller.showLoyaltyTitle ? 106 : 0
                }

                VelmoTableColumn {
                    role: "score"
                    title: controller.showsPoints ? qsTrId("highscores_score_column_title_points")
                                                  : qsTrId("highscores_score_column_title_level")
                    width: !controller.showsPoints ? 50 : controller.showLoyaltyTitle ? 108 : 126
                    alignment: Text.AlignRight
                    styleType: ""
                }
            }

            VelmoWell {
                Layout.preferredHeight: table.Layout.preferredHeight
                visible: controller.showLoadingComponent

                Image {
                    anchors.centerIn: parent
                    source: "qrc:/images/icon-waiting.png"
                    smooth: false
                }
            }

            RowLayout {
                VelmoButton {
                    objectName: "showMyRank"
                    text: qsTrId("highscores_showme_button_title")
                    onClicked: controller.onClickedShowMyPlaceButton()
                }

                Item { Layout.fillWidth: true }

                VelmoPager {
                    objectName: "pager"
                    Layout.fillWidth: false
                    Layout.preferredWidth: Math.max(180, implicitWidth)
                    leadsToEnds: true
                    visible: controller.dataAvailable
                    page: controller.selectedPage
                    pageCount: controller.totalPages
                    text: qsTrId("highscores_pagetext").arg(page).arg(pageCount)
                    onPageRequested: controller.showPage(page)
                }
            }
        }
    }

    Connections {
        target: controller
        function onDataChanged() {
            table.currentIndex = controller.selectedIndex;
        }
    }
}
