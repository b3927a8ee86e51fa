import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The houses of a town or those of the player, and the one that is chosen.
Item {
    id: page

    property QtObject controller
    /// The roles of the chosen house, or null.
    property var house: null

    /// What the server tells moves neither the list nor the choice, unless the chosen house leaves the list.
    function readHouse() {
        for (let row = 0; row < list.count; ++row) {
            const entry = list.entryAt(row);
            if (entry.houseId === controller.currentHouseId) {
                list.currentIndex = row;
                house = entry;
                return;
            }
        }
        house = null;
        // The controller chooses by itself while it goes back to an earlier state.
        if (!controller.disableQmlSelect && list.count > 0)
            controller.selectHouse(list.entryAt(0).houseId);
    }

    Component.onCompleted: {
        controller.requestDynamicDataForTown();
        readHouse();
    }

    Connections {
        target: page.controller
        function onCurrentHouseIdChanged() { Qt.callLater(page.readHouse); }
        function onDisableQmlSelectChanged() { Qt.callLater(page.readHouse); }
    }

    RowLayout {
        anchors.fill: parent
        spacing: 12

        ColumnLayout {
            Layout.preferredWidth: 310
            Layout.maximumWidth: 310
            spacing: VelmoStyle.marginNormal

            GridLayout {
                columns: 2
                columnSpacing: VelmoStyle.marginWide
                rowSpacing: VelmoStyle.marginNormal

                VelmoComboBox {
                    objectName: "town"
                    Layout.fillWidth: true
                    model: page.controller.townFilterModel
                    currentIndex: page.controller.townFilterCurrentIndex
                    onActivated: page.controller.setTownFilter(page.controller.townFilterModel[index])
                }

                VelmoComboBox {
                    objectName: "state"
                    Layout.fillWidth: true
                    model: page.controller.statesFitlerModel
                    currentIndex: page.controller.stateFilterCurrentIndex
                    onActivated: page.controller.setStateFilter(index)
                }

                Row {
                    spacing: VelmoStyle.marginWide

                    VelmoRadioButton {
                        objectName: "houses"
                        text: qsTrId("houses_filter_houses_and_flats")
                        checked: page.controller.houseType === VelmoEnums.HouseTypeHouseOrFlat
                        onClicked: page.controller.setHouseTypeFilter(VelmoEnums.HouseTypeHouseOrFlat)
                    }

                    VelmoRadioButton {
                        objectName: "guildHalls"
                        text: qsTrId("houses_filter_guild_halls")
                        checked: page.controller.houseType === VelmoEnums.HouseTypeGuildHall
                        onClicked: page.controller.setHouseTypeFilter(VelmoEnums.HouseTypeGuildHall)
                    }
                }

                VelmoComboBox {
                    objectName: "sortOrder"
                    Layout.fillWidth: true
                    model: page.controller.sortOrderModel
                    currentIndex: page.controller.sortOrderCurrentIndex
                    onActivated: page.controller.setSortOrder(index)
                }
            }

            VelmoListView {
                id: list

                objectName: "houseList"
                Layout.fillWidth: true
                Layout.fillHeight: true
                focus: true
                searchRole: "name"
                subject: [page.controller.townFilterCurrentIndex, page.controller.stateFilterCurrentIndex,
                          page.controller.houseType, page.controller.sortOrderCurrentIndex].join()
                emptyText: qsTrId("houses_none")
                model: page.controller.housesModel
                onSelected: page.controller.selectHouse(entryAt(index).houseId)

                delegate: VelmoListRow {
                    objectName: "house " + model.name
                    implicitHeight: VelmoStyle.pictureRowHeight

                    VelmoLine {
                        x: VelmoStyle.marginNormal
                        y: 4
                        width: rent.x - x
                        text: model.name
                    }

                    VelmoAmount {
                        id: rent

                        x: parent.width - width - VelmoStyle.marginNormal
                        y: 2
                        text: TextHelper.formatNumberWithThousandSeparators(model.rent)
                    }

                    VelmoText {
                        id: size

                        x: VelmoStyle.marginNormal
                        y: 19
                        styleType: "Label"
                        text: qsTrId("houses_size_and_beds", model.maxBeds).arg(model.size).arg(model.maxBeds)
                    }

                    VelmoText {
                        x: size.x + size.width + VelmoStyle.marginWide
                        y: 19
                        width: parent.width - x - VelmoStyle.marginNormal
                        horizontalAlignment: Text.AlignRight
                        styleType: "Label"
                        textFormat: Text.StyledText
                        elide: Text.ElideRight
                        text: model.shortStatusString

                        VelmoTooltip {
                            elided: parent
                            useRichText: true
                        }
                    }
                }
            }
        }

        ColumnLayout {
            visible: page.house !== null
            spacing: VelmoStyle.marginNormal

            RowLayout {
                VelmoLine {
                    objectName: "houseName"
                    Layout.fillWidth: true
                    styleType: "Title"
                    text: page.house ? page.house.name : ""
                }

                VelmoButton {
                    objectName: "showOnMap"
                    text: qsTrId("houses_show_on_map")
                    imageSource: "qrc:/images/automap-button-cyclopediamap-up.png"
                    onClicked: page.controller.showOnCyclopediaMap()
                }
            }

            HousePreview {
                Layout.fillWidth: true
                Layout.fillHeight: true
                controller: page.controller
            }

            VelmoParagraph {
                text: page.house ? page.house.description : ""
            }

            HouseFacts {
                HouseFact {
                    label: qsTrId("houses_size")
                    value: page.house ? qsTrId("houses_size_value").arg(page.house.size) : ""
                }

                HouseFact {
                    label: qsTrId("houses_rent")
                    value: page.house ? qsTrId("houses_rent_value").arg(
                                            TextHelper.formatNumberWithThousandSeparators(page.house.rent)) : ""
                }

                HouseFact {
                    label: qsTrId("houses_beds")
                    value: page.house ? page.house.maxBeds : ""
                }

                HouseFact {
                    label: qsTrId("houses_shop")
                    value: page.house && page.house.isShop ? qsTrId("yes") : qsTrId("no")
                }
            }

            HouseTenancy {
                Layout.fillWidth: true
                Layout.preferredHeight: 172
                controller: page.controller
                chosen: page.house
            }
        }
    }
}
