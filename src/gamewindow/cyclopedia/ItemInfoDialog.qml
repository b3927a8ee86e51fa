import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The things of the encyclopedia: found on the left, described on the right.
RowLayout {
    id: items

    property QtObject controller

    spacing: VelmoStyle.marginWide

    Connections {
        target: items.controller

        function onDisconnectFromControllerRequest() {
            selection.reset();
        }

        function onFilterOptionsUpdateRequest(level, vocation, oneHand, twoHands) {
            selection.setRestrictions(level, vocation, oneHand, twoHands);
        }

        function onCategoryListSelectionRequest(index) {
            selection.selectCategory(index);
        }

        function onSetNameFilterRequest(text) {
            selection.search(text);
        }

        function onItemListSelectionRequest(row) {
            selection.selectRow(row);
        }
    }

    MarketCategorySelection {
        id: selection

        Layout.preferredWidth: 212
        Layout.maximumWidth: 212
        focus: true
        offersLockerOnly: false
        searchesLast: true
        categoryModel: items.controller.categories
        itemModel: items.controller.appearanceTypeListModel
        onCategorySelected: items.controller.requestCategorySelect(CategoryIdentifier, FilterByLevel, FilterByVocation,
                                                                   OnlyOneHandWeapons, OnlyTwoHandWeapons)
        onFilterSelected: items.controller.requestNameSelect(NameFilter, FilterByLevel, FilterByVocation,
                                                             OnlyOneHandWeapons, OnlyTwoHandWeapons)
        onItemSelected: items.controller.requestItemSelect(AppearanceId)
        Component.onCompleted: setFocusToSearchTextField()
    }

    Item {
        Layout.fillWidth: true
        Layout.fillHeight: true

        VelmoText {
            anchors.centerIn: parent
            visible: !items.controller.hasItemSelected
            styleType: "Hint"
            text: qsTrId("iteminfo_choose_item")
        }

        ItemPage {
            anchors.fill: parent
            visible: items.controller.hasItemSelected
            controller: items.controller
        }
    }
}
