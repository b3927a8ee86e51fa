import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// A row of the store's categories. A subcategory has no picture, and is seen only while its category is open.
VelmoListRow {
    id: row

    /// A TQmlStoreCategory.
    readonly property QtObject category: modelData.category
    readonly property bool isHome: category.name === "Home"
    property QtObject openCategory
    property QtObject imageManager

    readonly property bool isSubcategory: modelData.parent !== null
    readonly property bool isFolded: isSubcategory && modelData.parent !== openCategory

    visible: !isFolded
    implicitHeight: isFolded ? 0 : isSubcategory ? 24 : VelmoStyle.pictureRowHeight

    VelmoFigure {
        id: figure

        x: 1
        y: 1
        width: 34
        height: 34
        visible: !row.isSubcategory

        Loader {
            sourceComponent: row.isSubcategory ? null : row.isHome ? homeSign : picture
        }
    }

    Component {
        id: homeSign

        Image {
            source: "qrc:/images/store-home.png"
            smooth: false
        }
    }

    Component {
        id: picture

        DynamicallyLoadedImage {
            width: smallSize32
            height: smallSize32
            dynamicallyLoadedImageManager: row.imageManager
            imageKey: row.category.imageIdentifiers.length > 0 ? row.category.imageIdentifiers[0] : ""
        }
    }

    VelmoLine {
        x: 42
        width: row.width - x - 20
        height: row.height
        verticalAlignment: Text.AlignVCenter
        styleType: row.isSubcategory ? "Normal" : ""
        text: row.isHome ? qsTrId("store_home_catergory_name") : row.category.name
    }

    VelmoArrow {
        x: row.width - 16
        y: Math.floor((row.height - height) / 2)
        direction: row.category === row.openCategory ? "down" : "right"
        visible: row.category.subcategoryList.length > 0
    }
}
