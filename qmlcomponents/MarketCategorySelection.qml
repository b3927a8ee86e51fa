import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0

/// Finds a type of object by its category or by a part of its name; choosing the one takes the other away. The
/// controller answers categorySelected and filterSelected by filtering the item model.
ColumnLayout {
    id: selection

    /// A list of TQmlObjectCategory.
    property var categoryModel: []
    /// A TAppearanceTypeListModelSortFilterProxy.
    property QtObject itemModel
    property bool showObjectCounts: false
    /// Whether the list can be narrowed to what lies in the depot.
    property bool offersLockerOnly: true
    property bool showLockerOnly: false
    /// Whether the search field stands below the restrictions.
    property bool searchesLast: false
    /// As in VelmoSearchField.
    property alias escapeEmpties: searchField.escapeEmpties
    /// 0 for none. It stays while a new filter keeps the type in the list, and when the last piece of it has gone.
    property int selectedTypeId: 0

    /// Where the Tab key enters.
    readonly property Item firstControl: categoryBox
    /// While the list of categories hangs open.
    readonly property bool showsCategories: categoryBox.popup.visible
    readonly property QtObject category: categoryBox.currentIndex >= 0 ? categoryModel[categoryBox.currentIndex] : null
    readonly property bool mayHoldWeapons: category === null || category.isHandWeaponCategory()
    readonly property var pressedFilters: [level, vocation, oneHand, twoHands, lockerOnly]
        .filter(button => button.checked).map(button => button.text)

    signal categorySelected(int CategoryIdentifier, bool FilterByLevel, bool FilterByVocation, bool OnlyOneHandWeapons,
                            bool OnlyTwoHandWeapons, bool ShowLockerOnly)
    signal filterSelected(string NameFilter, bool FilterByLevel, bool FilterByVocation, bool OnlyOneHandWeapons,
                          bool OnlyTwoHandWeapons, bool ShowLockerOnly)
    /// With 0 when a new filter hides the selected type.
    signal itemSelected(int AppearanceId)
    /// By a double click or Return.
    signal itemChosen(int AppearanceId)
    signal itemClicked(int AppearanceId, int MouseButton, int KeyboardModifiers)
    signal focusEnteredTextInput()
    signal acceptedTextInput()
    signal escPressedInSearchTextField()

    function setFocusToSearchTextField() {
        searchField.forceActiveFocus();
    }

    // For a document that chooses for the player. The first two tell nobody.
    function setRestrictions(byLevel, byVocation, byOneHand, byTwoHands) {
        level.checked = byLevel;
        vocation.checked = byVocation;
        oneHand.checked = byOneHand;
        twoHands.checked = byTwoHands;
    }

    function reset() {
        setRestrictions(false, false, false, false);
        categoryBox.currentIndex = -1;
        searchField.clear();
        selectedTypeId = 0;
        list.currentIndex = -1;
    }

    function selectCategory(index) {
        categoryBox.currentIndex = index;
        searchField.clear();
        applyFilters();
    }

    function selectRow(row) {
        list.select(row);
    }

    function search(text) {
        categoryBox.currentIndex = -1;
        searchField.text = text;
        applyFilters();
    }

    function applyFilters() {
        searchField.giveUp();
        if (!mayHoldWeapons)
            oneHand.checked = twoHands.checked = false;
        const flags = [level.checked, vocation.checked, oneHand.checked, twoHands.checked, lockerOnly.checked];
        if (category !== null)
            categorySelected(category.categoryIdentifier, ...flags);
        else
            filterSelected(searchField.text, ...flags);
        list.subject = [categoryBox.currentIndex, searchField.text, ...flags].join();
        followSelectedType();
        if (list.currentIndex < 0)
            selectType(0);
    }

    function selectType(typeId) {
        if (typeId === selectedTypeId)
            return;
        selectedTypeId = typeId;
        itemSelected(typeId);
    }

    function followSelectedType() {
        list.currentIndex = itemModel ? itemModel.rowOfType(selectedTypeId) : -1;
    }

    // Rows may display other types without becoming more or fewer.
    Connections {
        target: selection.itemModel

        function onDataChanged() {
            Qt.callLater(selection.followSelectedType);
        }
    }

    component Restriction: VelmoButton {
        Layout.fillWidth: true
        // A sidebar has room for the four texts, but not for the usual margins.
        Layout.preferredWidth: implicitWidth - 20
        minimumWidth: 0
        styleType: "Normal"
        checkable: true
    }

    spacing: VelmoStyle.marginNarrow

    VelmoComboBox {
        id: categoryBox

        objectName: "categoryBox"
        Layout.fillWidth: true
        model: selection.categoryModel
        textRole: "text"
        currentIndex: -1
        displayText: currentIndex < 0 ? qsTrId("market_choose_category") : currentText
        onActivated: {
            searchField.clear();
            selection.applyFilters();
        }
    }

    ColumnLayout {
        id: form

        spacing: VelmoStyle.marginNarrow
        Component.onCompleted: {
            if (!selection.searchesLast)
                return;
            // What comes last stands lowest, and the Tab key reaches it last.
            searchField.parent = null;
            searchField.parent = form;
        }

        VelmoSearchField {
            id: searchField

            objectName: "nameFilter"
            Layout.fillWidth: true
            onActiveFocusChanged: if (activeFocus) selection.focusEnteredTextInput()
            onSearchRequested: {
                if (text !== "")
                    categoryBox.currentIndex = -1;
                selection.applyFilters();
            }

            // These come after the field's own handlers.
            Keys.onReturnPressed: selection.acceptedTextInput()
            Keys.onEnterPressed: selection.acceptedTextInput()
            Keys.onEscapePressed: if (!event.accepted) selection.escPressedInSearchTextField()
            Keys.onDownPressed: {
                list.forceActiveFocus(Qt.TabFocusReason);
                list.moveTo(list.currentIndex);
            }
        }

        RowLayout {
            spacing: VelmoStyle.marginNarrow

            Restriction {
                id: level

                text: qsTrId("market_filter_level")
                tooltipText: qsTrId("market_filter_level_tooltip")
                onClicked: selection.applyFilters()
            }

            Restriction {
                id: vocation

                text: qsTrId("market_filter_vocation")
                tooltipText: qsTrId("market_filter_vocation_tooltip")
                onClicked: selection.applyFilters()
            }

            Restriction {
                id: oneHand

                enabled: selection.mayHoldWeapons
                text: qsTrId("market_filter_one_hand")
                tooltipText: qsTrId("market_filter_one_hand_tooltip")
                onClicked: {
                    twoHands.checked = false;
                    selection.applyFilters();
                }
            }

            Restriction {
                id: twoHands

                enabled: selection.mayHoldWeapons
                text: qsTrId("market_filter_two_hands")
                tooltipText: qsTrId("market_filter_two_hands_tooltip")
                onClicked: {
                    oneHand.checked = false;
                    selection.applyFilters();
                }
            }
        }
    }

    VelmoListView {
        id: list

        readonly property int fittingCount: selection.itemModel ? selection.itemModel.fittingCount : -1

        objectName: "typeList"
        Layout.fillWidth: true
        Layout.fillHeight: true
        model: selection.itemModel
        searchRole: "typeName"
        emptyText: fittingCount < 0 ? qsTrId("market_choose_category_or_name")
                 : fittingCount === 0 ? qsTrId("noresults")
                 : qsTrId("market_hidden_by_filters").arg(selection.pressedFilters.join(", "))
        onCountChanged: Qt.callLater(selection.followSelectedType)
        returnActivates: true
        showsNewIndex: false
        onSelected: {
            searchField.giveUp();
            selection.selectType(entryAt(currentIndex).typeID);
        }
        onActivated: selection.itemChosen(selection.selectedTypeId)

        delegate: VelmoPictureRow {
            styleType: "Normal"
            text: TextHelper.capitalizeEachWordInString(model.typeName)
            textColor: model.highlightText ? VelmoStyle.marked : VelmoStyle.ivory
            picture: ContainerSlot {
                mouseAreaEnabled: false
                objectAppearanceInstanceTypeId: model.displayTypeID
                objectAppearanceInstanceCumulativeCount: model.cumulativeCount
                lootvalueImageSourceUnderItem: model.lootvalueImageSourceUnderItem
                lootvalueImageSourceOverItem: model.lootvalueImageSourceOverItem
                slotText: selection.showObjectCounts && model.typeCount > 0 ? model.countString : ""

                VelmoTooltip { text: model.countAndNameTooltip }
            }
            onClicked: selection.itemClicked(model.typeID, mouse.button, mouse.modifiers)
        }
    }

    VelmoCheckBox {
        id: lockerOnly

        Layout.fillWidth: true
        visible: selection.offersLockerOnly
        text: qsTrId("market_show_locker_only")
        checked: selection.showLockerOnly
        onClicked: selection.applyFilters()
    }
}
