import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Controls that are made of others, for the gallery to show when it is given this file.
VelmoDialog {
    caption: "Composites"
    width: 880
    buttons: VelmoButton { text: "Close"; primary: true }

    GridLayout {
        columns: 3
        columnSpacing: VelmoStyle.marginWide
        rowSpacing: VelmoStyle.marginWide

        VelmoListView {
            Layout.preferredWidth: 280
            Layout.fillHeight: true
            currentIndex: 2
            headingRole: "isHeading"
            model: [
                { name: "Food", isHeading: true }, { name: "Apple", picture: "apple", detail: "Sour" },
                { name: "Mutton", picture: "mutton", detail: "Lasts for hours" }, { name: "Gear", isHeading: true },
                { name: "Sword", picture: "sword" }, { name: "Amulet", picture: "amulet", detail: "Too dear", dim: true }
            ]
            delegate: VelmoPictureRow {
                imageSource: modelData.picture ? "qrc:/images/gallery/" + modelData.picture + ".png" : ""
                text: modelData.name
                detail: modelData.detail || ""
                dim: Boolean(modelData.dim)

                VelmoText { styleType: "Normal"; text: "30 gold" }
            }
        }

        VelmoCalendar {
            date: new Date(2026, 11, 28)
            minimumDate: new Date(2026, 11, 15)
            maximumDate: new Date(2027, 0, 10)
        }

        ColumnLayout {
            VelmoForm {
                VelmoFormRow {
                    label: "Name"
                    VelmoTextField { Layout.fillWidth: true }
                }
                VelmoFormRow {
                    label: "Vocation"
                    VelmoComboBox { model: ["Druid", "Knight"] }
                }
            }
            VelmoNotice { text: "A sign and a sentence, which wraps beside the sign when it is too long." }
            VelmoWell {
                content: VelmoParagraph { text: "A well is as high as what stands in it, also when that takes two lines." }
            }
            VelmoListView { Layout.fillWidth: true; implicitHeight: 50; emptyText: "Nothing here fits the search." }
            VelmoPager { page: 2; pageCount: 5 }
        }

        ColumnLayout {
            Layout.fillWidth: false
            spacing: 0

            VelmoTabBar {
                id: tabs

                Layout.preferredWidth: 280

                Repeater {
                    model: ["Offers", "History", "Details", "Statistics", "News"]

                    VelmoTab { text: modelData; hasNews: index === 4; hasFreshNews: false }
                }
            }
            VelmoTabPages {
                implicitHeight: 100
                currentIndex: tabs.currentIndex

                Component { VelmoParagraph { text: "The first page." } }
            }
        }

        VelmoTableView {
            Layout.fillWidth: true
            headingRole: "heading"
            model: [{ heading: "Today" }, { name: "Brokk", gold: 1204880 }, { name: "Quill", gold: 12 }]

            VelmoTableColumn { role: "name"; title: "Name"; stretches: true }
            VelmoTableColumn { role: "gold"; title: "Gold"; width: 80; alignment: Text.AlignRight }
        }

        ColumnLayout {
            RowLayout {
                VelmoFigure { Image { source: "/images/gallery/sword.png" } }
                VelmoFace { rings: ["red", "white"]; Image { source: "/images/gallery/apple.png" } }
                VelmoBar { upright: true; implicitHeight: 50; kind: "mana"; filled: 0.6 }
                VelmoBar { Layout.fillWidth: true; implicitHeight: 22; kind: "health"; filled: 0.7; text: "880 / 1,240" }
            }
            VelmoColorGrid {
                columns: 8
                currentIndex: 10
                colors: Array.from({ length: 24 }, (_, i) => Qt.hsva(i % 8 / 8, 0.8, 1 - Math.floor(i / 8) / 4, 1))
            }
        }
    }
}
