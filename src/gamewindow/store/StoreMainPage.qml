import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The store's start page: a large picture that leads to what it praises and makes room for the next, and the newest
/// offers.
ColumnLayout {
    id: page

    required property QtObject controller
    readonly property var offers: controller.availableOffers
    readonly property QtObject features: controller.features

    function openOffer(index) {
        const quantities = index >= 0 && index < offers.length ? offers[index].quantities : [];
        if (quantities.length > 0)
            controller.requestJumpToOfferWithID(quantities[0].offerID);
    }

    spacing: VelmoStyle.marginNormal

    VelmoWell {
        Layout.preferredHeight: 204
        visible: page.features.featuredOffers.length > 0

        Image {
            id: picture

            objectName: "featuredPicture"
            anchors.fill: parent
            anchors.margins: 2
            asynchronous: true
            // However large the file is.
            sourceSize.width: width
            fillMode: Image.PreserveAspectCrop
            source: page.features.featuredOfferIndex >= 0
                    ? page.features.featuredOffers[page.features.featuredOfferIndex] : ""
        }

        Image {
            anchors.centerIn: parent
            source: picture.status === Image.Error ? "qrc:/images/icon-warning.png"
                  : picture.status === Image.Loading ? "qrc:/images/dynamic/dynamic-image-loading.png" : ""
        }

        MouseArea {
            id: mouse

            objectName: "featuredOffer"
            anchors.fill: parent
            hoverEnabled: true
            cursorShape: containsMouse ? Qt.PointingHandCursor : Qt.ArrowCursor
            onClicked: page.features.onFeaturedOfferClicked()
        }

        VelmoButton {
            id: previous

            objectName: "previousFeature"
            x: VelmoStyle.marginWide
            y: Math.floor((parent.height - height) / 2)
            visible: page.features.featuredOffers.length > 1
            focusPolicy: Qt.NoFocus
            imageSource: "qrc:/images/ui/arrow-left.png"
            onClicked: page.features.getPreviousFeaturedOffer()
        }

        VelmoButton {
            id: next

            objectName: "nextFeature"
            x: parent.width - width - VelmoStyle.marginWide
            y: previous.y
            visible: previous.visible
            focusPolicy: Qt.NoFocus
            imageSource: "qrc:/images/ui/arrow-right.png"
            onClicked: page.features.getNextFeaturedOffer()
        }

        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            y: parent.height - height - VelmoStyle.marginWide
            spacing: 8
            visible: previous.visible

            Repeater {
                model: page.features.featuredOffers.length

                Rectangle {
                    width: 5
                    height: 5
                    color: index === page.features.featuredOfferIndex ? VelmoStyle.bronzeLight : VelmoStyle.bronzeDark
                }
            }
        }

        Timer {
            interval: Math.max(1000, page.features.displayTimePerFeature)
            repeat: true
            running: page.features.displayTimePerFeature > 0 && !mouse.containsMouse && !previous.hovered
                     && !next.hovered
            onTriggered: page.features.getNextFeaturedOffer()
        }
    }

    VelmoText {
        Layout.topMargin: VelmoStyle.marginSmall
        styleType: "Section"
        text: qsTrId("store_recently_added")
    }

    VelmoGridView {
        id: grid

        objectName: "newOffers"
        Layout.fillWidth: true
        Layout.fillHeight: true
        cellWidth: Math.floor((view.width) / 3)
        cellHeight: 84
        emptyText: qsTrId("store_no_offers")
        model: page.offers
        opensByClick: true
        onActivated: page.openOffer(index)
        Keys.onSpacePressed: page.openOffer(currentIndex)

        delegate: MouseArea {
            width: grid.cellWidth - VelmoStyle.marginSmall
            height: grid.cellHeight - VelmoStyle.marginSmall
            hoverEnabled: true
            onClicked: page.openOffer(index)

            Rectangle {
                anchors.fill: parent
                color: parent.containsMouse ? VelmoStyle.rowHover : VelmoStyle.wellAlt
            }

            StoreOfferDisplay {
                x: VelmoStyle.marginNormal
                width: parent.width - x
                height: parent.height
                offer: modelData
                imageManager: controller.dynamicallyLoadedImageManager
                smoothFiltering: controller.smoothTextureFiltering
                priceAtFoot: true
            }
        }
    }
}
