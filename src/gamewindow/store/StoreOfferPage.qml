import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The offers of a category or a search, and all about the chosen one.
ColumnLayout {
    id: page

    required property QtObject controller
    readonly property var offers: controller.availableOffers
    readonly property QtObject offer: controller.selectedOfferIndex >= 0
                                      && controller.selectedOfferIndex < offers.length
                                      ? offers[controller.selectedOfferIndex] : null

    spacing: VelmoStyle.marginNormal

    RowLayout {
        spacing: VelmoStyle.marginNormal

        VelmoLine {
            Layout.fillWidth: true
            styleType: "Title"
            text: controller.selectedCategoryName
        }

        VelmoFormRow {
            label: qsTrId("store_filter_label")
            visible: controller.filterTagsModel.length > 1

            VelmoComboBox {
                objectName: "filter"
                model: controller.filterTagsModel
                currentIndex: controller.selectedFilterTagIndex
                onActivated: controller.selectedFilterTagIndex = index
            }
        }

        VelmoFormRow {
            label: qsTrId("store_sort_label")

            VelmoComboBox {
                objectName: "sortOrder"
                implicitWidth: 110
                model: controller.sortOrderModel
                currentIndex: controller.selectedSortOrderIndex
                onActivated: controller.selectedSortOrderIndex = index
            }
        }
    }

    RowLayout {
        spacing: VelmoStyle.marginWide

        VelmoListView {
            objectName: "offers"
            Layout.fillWidth: true
            Layout.fillHeight: true
            // It takes the keyboard over from the start page.
            focus: true
            emptyText: qsTrId("store_no_offers")
            model: page.offers
            currentIndex: controller.selectedOfferIndex
            onSelected: controller.selectedOfferIndex = index

            delegate: VelmoListRow {
                id: row

                implicitHeight: 68

                StoreOfferDisplay {
                    width: row.width
                    offer: modelData
                    imageManager: controller.dynamicallyLoadedImageManager
                    smoothFiltering: controller.smoothTextureFiltering
                    selected: row.selected
                }
            }
        }

        Loader {
            Layout.preferredWidth: 328
            Layout.fillWidth: false
            Layout.fillHeight: true
            active: page.offer !== null
            sourceComponent: StoreOfferDetails { controller: page.controller; offer: page.offer }
        }
    }
}
