import QtQuick 2.15
import QtQuick.Templates 2.15 as T
import QtQuick.Window 2.15
import "qrc:/qmlcomponents"

/// The basic controls in every state, side by side: what to look at after a change to one of them.
Item {
    id: gallery

    readonly property var columns: [130, 248, 366, 484, 602, 720]
    readonly property int columnWidth: 104

    component Label: VelmoText {
        styleType: "Label"
    }

    readonly property var window: Window.window

    width: 1280
    height: 780
    onWindowChanged: {
        if (window !== null)
            openCombo.popup.open();
    }

    VelmoTexture {
        anchors.fill: parent
        name: "background-dark"
    }

    VelmoPanel {
        x: 8
        y: 8
        width: 848
        height: 764
    }

    Repeater {
        model: ["Normal", "Hover", "Pressed", "Focused", "Checked", "Disabled"]

        VelmoText {
            x: gallery.columns[index]
            y: 16
            styleType: "Section"
            text: modelData
        }
    }

    VelmoSeparator {
        x: 16
        y: 33
        width: 832
    }

    Repeater {
        model: [
            { y: 45, text: "Button" }, { y: 76, text: "Main button" }, { y: 107, text: "Premium button" },
            { y: 138, text: "Icon button" }, { y: 169, text: "Text field" }, { y: 200, text: "Combo box" },
            { y: 229, text: "Check box" }, { y: 256, text: "Radio button" }, { y: 283, text: "Slider" },
            { y: 313, text: "Tab" }, { y: 344, text: "List row" }, { y: 372, text: "Table header" },
            { y: 400, text: "Menu row" }, { y: 435, text: "Item slot" }, { y: 478, text: "Action slot" }
        ]

        Label {
            x: 18
            y: modelData.y
            text: modelData.text
        }
    }

    Repeater {
        model: ["Accept", "Login", "Get Premium"]

        Repeater {
            id: kind

            readonly property string caption: modelData
            readonly property int kindIndex: index

            model: 6

            VelmoButton {
                x: gallery.columns[index]
                y: 41 + 31 * kind.kindIndex
                width: gallery.columnWidth
                visible: index !== 4 || kind.kindIndex === 0
                text: kind.caption
                primary: kind.kindIndex === 1
                color: kind.kindIndex === 2 ? "blue" : "grey"
                lit: index === 1
                down: index === 2
                showsFocus: index === 3
                checked: index === 4
                enabled: index !== 5
            }
        }
    }

    Repeater {
        model: 6

        Item {
            x: gallery.columns[index]

            VelmoButton {
                y: 134
                imageSource: "qrc:/images/button-chase-up.png"
                lit: index === 1
                down: index === 2
                showsFocus: index === 3
                checked: index === 4
                enabled: index !== 5
            }

            VelmoButton {
                x: 26
                y: 134
                width: 20
                height: 20
                imageSource: "qrc:/images/button-options-up.png"
                lit: index === 1
                down: index === 2
                showsFocus: index === 3
                checked: index === 4
                enabled: index !== 5
            }

            VelmoTextField {
                y: 165
                width: gallery.columnWidth
                visible: index !== 2
                placeholderText: "Search"
                text: index === 0 ? "" : "Ember"
                lit: index === 1
                showsFocus: index === 3
                enabled: index !== 5
                Component.onCompleted: {
                    if (index === 4)
                        selectAll();
                }
            }

            VelmoComboBox {
                y: 196
                width: gallery.columnWidth
                visible: index !== 4
                model: ["Knight"]
                lit: index === 1
                down: index === 2
                showsFocus: index === 3
                enabled: index !== 5
            }

            VelmoCheckBox {
                x: 1
                y: 227
                visible: index !== 2
                text: "Show names"
                lit: index === 1
                showsFocus: index === 3
                checked: index > 3
                enabled: index !== 5
            }

            VelmoRadioButton {
                x: 1
                y: 254
                visible: index !== 2
                text: "Sell"
                lit: index === 1
                showsFocus: index === 3
                checked: index > 3
                enabled: index !== 5
            }

            VelmoSlider {
                y: 282
                width: gallery.columnWidth
                visible: index !== 4
                value: 0.4
                lit: index === 1
                down: index === 2
                showsFocus: index === 3
                enabled: index !== 5
            }

            // Apart from the radio button, which would exclude it.
            Item {
                y: 308
                visible: index !== 2 && index !== 5

                VelmoTab {
                    width: gallery.columnWidth
                    text: "Offers"
                    lit: index === 1
                    showsFocus: index === 3
                    checked: index > 2
                }
            }

            VelmoWell {
                y: 341
                width: gallery.columnWidth
                height: 20
                visible: index !== 2

                VelmoListRow {
                    x: 1
                    y: 1
                    width: gallery.columnWidth - 2
                    text: "Silverfen"
                    lit: index === 1
                    showsFocus: index === 3
                    selected: index === 3 || index === 4
                    enabled: index !== 5
                }
            }

            VelmoTableHeader {
                y: 370
                width: gallery.columnWidth
                visible: index < 2 || index === 4
                text: "Amount"
                alignment: Text.AlignRight
                lit: index === 1
                sorted: index === 4
            }

            VelmoMenuRow {
                y: 397
                width: gallery.columnWidth
                visible: index !== 2 && index !== 3
                text: "Attack"
                checkable: index === 4
                checked: true
                current: index === 1
                enabled: index !== 5
            }
        }
    }

    Repeater {
        model: [
            { x: 130 }, { x: 167, picture: "gallery/potion", count: "87" }, { x: 204, picture: "inventory-head" },
            { x: 248, picture: "gallery/sword", state: "hover" }, { x: 285, state: "drop" },
            { x: 484, picture: "gallery/rubies", count: "3", state: "focus" },
            { x: 602, picture: "gallery/amulet", state: "selected" },
            { x: 720, picture: "gallery/apple", state: "disabled" }
        ]

        ContainerSlot {
            x: modelData.x
            y: 425
            slotBackgroundImageSource: "picture" in modelData ? "qrc:/images/" + modelData.picture + ".png" : ""
            slotText: "count" in modelData ? modelData.count : ""
            containsMouse: modelData.state === "hover"
            showsFocus: modelData.state === "focus"
            showSelectionBorder: modelData.state === "selected"
            enabled: modelData.state !== "disabled"

            Image {
                source: "qrc:/images/ui/slot-drop.png"
                visible: modelData.state === "drop"
                smooth: false
            }
        }
    }

    Repeater {
        model: [
            { x: 130, key: "F4", spell: 61 }, { x: 166, key: "4" }, { x: 202, key: "F3", spell: 144, cooldown: "2.4" },
            { x: 248, key: "F4", spell: 61, state: "hover" }, { x: 284, key: "5", state: "drop" },
            { x: 366, key: "F4", spell: 61, state: "down" }, { x: 484, key: "F4", spell: 61, state: "focus" },
            { x: 602, key: "F4", spell: 61, state: "checked" }, { x: 720, key: "F4", spell: 61, state: "disabled" }
        ]

        VelmoActionSlot {
            x: modelData.x
            y: 468
            empty: !("spell" in modelData)
            lit: modelData.state === "hover"
            takesDrop: modelData.state === "drop"
            down: modelData.state === "down"
            showsFocus: modelData.state === "focus"
            checked: modelData.state === "checked"
            enabled: modelData.state !== "disabled"

            Image {
                x: parent.pictureOffset
                y: parent.pictureOffset
                source: "spell" in modelData ? "image://spell-icons-32x32/" + modelData.spell : ""
                smooth: false
            }

            Image {
                x: 1
                y: 1
                source: "cooldown" in modelData ? "image://action-bar-cooldown/40" : ""
                smooth: false
            }

            VelmoText {
                z: 1
                anchors.centerIn: parent
                styleType: "InventoryOverlay"
                style: Text.Outline
                text: "cooldown" in modelData ? modelData.cooldown : ""
            }

            VelmoText {
                z: 1
                x: 1
                width: 31
                horizontalAlignment: Text.AlignRight
                styleType: "ActionButtonOverlay"
                style: Text.Outline
                text: modelData.key
            }
        }
    }

    VelmoSeparator {
        x: 18
        y: 511
        width: 832
    }

    Label { x: 18; y: 523; text: "Bars" }
    VelmoBar { x: 18; y: 542; width: 150; kind: "health"; filled: 0.71; text: "880 / 1,240" }
    VelmoBar { x: 173; y: 542; width: 150; kind: "mana"; filled: 0.55; text: "228 / 415" }
    VelmoBar { x: 328; y: 542; width: 110; kind: "shield"; filled: 0.4; text: "160" }
    VelmoBar { x: 18; y: 563; width: 150; height: 12; kind: "work"; filled: 0.64; text: "64%" }
    SlimProgressbar { x: 173; y: 567; width: 110; height: 5; shaded: true; progressbarPercent: 0.62; progressbarColor: "#C00000" }
    SlimProgressbar { x: 288; y: 567; width: 110; height: 5; shaded: true; progressbarPercent: 0.44; progressbarColor: "#00C000" }
    VelmoText { x: 403; y: 562; styleType: "Hint"; text: "experience, skill" }

    Repeater {
        model: [["#00C000", 1], ["#60C060", 0.8], ["#C0C000", 0.55], ["#C03030", 0.25], ["#C00000", 0.08], ["#600000", 0.03]]

        SlimProgressbar {
            x: 18 + 33 * index
            y: 583
            width: 27
            height: 4
            progressbarColor: modelData[0]
            progressbarPercent: modelData[1]
        }
    }

    VelmoText { x: 216; y: 579; styleType: "Hint"; text: "creature health" }

    Label { x: 509; y: 523; text: "Header buttons" }

    Repeater {
        model: 4

        Row {
            x: 509
            y: 542 + 16 * index
            spacing: 4

            Repeater {
                id: headerButtons

                readonly property int state: index

                model: ["search", "filter", "menu", "pin", "up", "add", "minimize", "maximize", "close"]

                VelmoHeaderButton {
                    sign: modelData
                    lit: headerButtons.state === 1
                    down: headerButtons.state === 2
                    enabled: headerButtons.state !== 3
                }
            }
        }
    }

    Label { x: 663; y: 523; text: "Scroll bar" }

    Repeater {
        model: [0, 0.35, 0.7, 0]

        VelmoScrollBar {
            x: 663 + 20 * index
            y: 542
            height: 74
            size: index === 3 ? 1 : 0.3
            position: modelData
            lit: index === 1
            pressed: index === 2
        }
    }

    Label { x: 749; y: 523; text: "Separators" }
    VelmoSeparator { x: 749; y: 542; width: 60 }
    VelmoSeparator { x: 750; y: 551; height: 54; vertical: true }
    VelmoSeparator { x: 761; y: 551; height: 54; vertical: true }

    Label { x: 18; y: 626; text: "Open combo box" }

    VelmoComboBox {
        id: openCombo

        x: 18
        y: 644
        width: 130
        model: ["Druid", "Knight", "Paladin", "Sorcerer"]
        currentIndex: 1
        popup.closePolicy: T.Popup.NoAutoClose
    }

    Label { x: 164; y: 626; text: "Tabs with signs" }

    VelmoPage {
        x: 164
        y: 666
        width: 296
        height: 76

        VelmoText { x: 10; y: 9; styleType: "Normal"; text: "Page: one step lighter than the panel" }
        VelmoNumberField { x: 10; y: 32; to: 999; value: 250 }
        Label { x: 154; y: 36; text: "Number field" }
    }

    VelmoAmount { x: 476; y: 723; text: "44,000" }
    VelmoAmount { x: 476; y: 742; width: 74; sunk: true; text: "325" }

    Column {
        x: 556
        y: 722

        VelmoValueRow { width: 200; label: "Level"; value: "87"; progress: 0.62; progressColor: "#C00000" }
        VelmoValueRow { width: 200; label: "XP Rate"; value: "150%"; valueStyle: "ModifierPositive" }
    }

    VelmoTabBar {
        x: 164
        y: 644
        currentIndex: 1

        VelmoTab { text: "Items"; imageSource: "qrc:/images/button-battlelist-up.png" }
        VelmoTab { text: "Monsters"; imageSource: "qrc:/images/icon-prey-preycreature.png" }
        VelmoTab { text: "Map"; imageSource: "qrc:/images/automap-button-cyclopediamap-up.png" }
    }

    Label { x: 476; y: 626; text: "Help panel over the interface" }

    LenshelpTemplate {
        x: 476
        y: 644
        controller: QtObject {
            property bool lenshelpVisible: true
            property string caption: "Battle List"
            property string content: "Shows every creature around you. Click one to attack it, or open its menu to follow, trade or invite."
        }
    }

    VelmoSidebarWidget {
        x: 868
        y: 8
        caption: "Battle List"
        iconSource: "qrc:/images/skin/classic/icon-battlelist.png"
        initialContentHeight: 83
        headerButtons: [VelmoHeaderButton { sign: "filter" }, VelmoHeaderButton { sign: "menu" }]
        Component.onCompleted: applyInitialContentHeight()

        VelmoListView {
            anchors.fill: parent
            anchors.margins: 2
            anchors.rightMargin: 0
            model: ["Orc Chieftain", "Goblin Scout", "Grey Wolf", "Storm Wyrm"]
            delegate: VelmoListRow {
                implicitHeight: VelmoStyle.battleRowHeight
                text: modelData
            }
        }
    }

    VelmoSidebarWidget {
        x: 868
        y: 118
        caption: "Travelling Pack"
        iconSource: "qrc:/images/gallery/pack.png"
        levelUpButtonVisible: true
        showsFocus: true

        Row {
            x: 4
            y: 2
            spacing: VelmoStyle.containerSlotsMargin

            Repeater {
                model: 4

                ContainerSlot {
                    slotBackgroundImageSource: index < 2 ? "qrc:/images/gallery/" + ["coins", "mutton"][index] + ".png" : ""
                    slotText: index < 2 ? ["100", "21"][index] : ""
                }
            }
        }
    }

    VelmoSidebarWidget {
        x: 868
        y: 206
        caption: "Prey"
        iconSource: "qrc:/images/skin/classic/icon-prey-widget.png"
        maximized: false
    }

    VelmoPanel {
        x: 868
        y: 234
        width: 176
        height: 40

        VelmoText { anchors.centerIn: parent; styleType: "Normal"; text: "Fixed panel" }
    }

    VelmoGridView {
        x: 1052
        y: 8
        width: 216
        height: 118
        model: 40
        currentIndex: 6
        delegate: ContainerSlot {
            readonly property string picture: ["potion", "sword", "rubies", "amulet", "apple", "coins", "mutton"][index % 7]

            slotBackgroundImageSource: "qrc:/images/gallery/" + picture + ".png"
            slotText: index % 3 === 0 ? index + 1 : ""
        }
    }

    VelmoPanelWithCaption {
        x: 868
        y: 285
        width: 176
        height: 55
        caption: "Group"

        VelmoText { horizontalAlignment: Text.AlignHCenter; styleType: "Normal"; text: "belongs together" }
    }

    VelmoWell {
        x: 1052
        y: 291
        width: 216
        height: 49

        Label { anchors.centerIn: parent; text: "Well: lists, chat, fields" }
    }

    Item {
        x: 868
        y: 352
        width: 396
        height: 150

        VelmoDialog {
            width: 396
            height: 150
            caption: "Dialog"
            buttons: [VelmoButton { text: "Ok"; primary: true; showsFocus: false }, VelmoButton { text: "Cancel"; cancels: true }]

            VelmoParagraph {
                width: parent.width
                text: "Frame 7 with bronze corners, title 22, margins 10. The main button stands left of cancel, both at the right edge."
            }
        }
    }

    TooltipTemplate {
        x: 868
        y: 518
        useRichText: true
        text: "<b>Tooltip</b><br>Black border, bronze line, at most 450 wide."
    }

    Column {
        x: 868
        y: 566
        spacing: 1

        Repeater {
            model: Object.keys(VelmoStyle.textStyles)

            VelmoText {
                styleType: modelData
                text: modelData === "" ? "Caption, value, name" : modelData
            }
        }
    }


    VelmoGraph {
        x: 1090
        y: 568
        yLabel: "XP per Hour"
        xLabel: "minutes"
        maximum: 320000
        values: Array.from({ length: 61 }, (_, i) => Qt.point(i - 60, 160000 + 60000 * Math.sin(i / 4) + 30000 * Math.cos(i)))
    }

    VelmoGauge {
        x: 1090
        y: 664
        value: 231520
        valueText: "231,520"
        target: 300000
        targetLabel: "Target"
        targetText: "300,000"
    }

    EffectVelmoText {
        x: 1090
        y: 704
        font.pixelSize: 34
        text: "Velmo"
    }
}
