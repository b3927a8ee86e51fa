import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The outfits, the mounts or the summons of the outfit dialog. The choice stays when the filter hides its row.
VelmoListView {
    id: choices

    /// One of the controller's models.
    property QtObject source
    property bool onlyOwned: false
    /// The first row then stands for the id 0.
    property bool offersNone: false
    /// What the figures wear.
    property OutfitColor colors: OutfitColor {}
    property int lookDirection: OutfitAppearanceInstance.SOUTH
    property bool smoothFiltering: false
    property int chosenId

    readonly property var none: ({
        outfitID: 0, otherGenderOutfitID: 0, outfitName: qsTrId("none"), outfitType: VelmoEnums.OutfitTypeOwned,
        canBeColorized: false, firstAddOn: false, secondAddOn: false
    })
    property var allEntries: []
    property var shownEntries: []
    /// An outfit may be listed for one gender only, and chosen for the other.
    readonly property var chosen: chosenId === 0 ? none
                                : allEntries.find(entry => entry.outfitID === chosenId)
                                  || allEntries.find(entry => entry.otherGenderOutfitID === chosenId) || none
    readonly property bool chosenIsOwned: chosen.outfitType === VelmoEnums.OutfitTypeOwned

    signal offerRequested(int offerId)

    function readEntries(filtered) {
        source.showOnlyOwnOutfits = filtered;
        const rows = AbstractItemModelHelper.wrapInHelperProxyModel(source);
        const entries = Array.from({ length: source.rowCount() }, (_, row) => rows.sourceItemDataByRowIndex(row));
        // An enumeration arrives as an object, which equals no number.
        entries.forEach(entry => entry.outfitType = Number(entry.outfitType));
        return offersNone ? [none].concat(entries) : entries;
    }

    Layout.fillWidth: true
    implicitHeight: 6 * VelmoStyle.outfitRowHeight + 2 * frameWidth
    model: shownEntries
    searchRole: "outfitName"
    currentIndex: shownEntries.findIndex(entry => entry.outfitID === chosen.outfitID)
    onSelected: chosenId = shownEntries[index].outfitID
    onOnlyOwnedChanged: shownEntries = readEntries(onlyOwned)
    Component.onCompleted: {
        allEntries = readEntries(false);
        shownEntries = readEntries(onlyOwned);
    }

    delegate: VelmoPictureRow {
        id: row

        implicitHeight: VelmoStyle.outfitRowHeight
        text: modelData.outfitName || qsTrId("dummy_unknown")
        dim: modelData.outfitType !== VelmoEnums.OutfitTypeOwned
        picture: VelmoFigure {
            VelmoOutfit {
                width: Math.max(VelmoStyle.mapWindowPixelPerField, completeBoundingRect.width)
                height: Math.max(VelmoStyle.mapWindowPixelPerField, completeBoundingRect.height)
                animated: false
                smoothTextureFiltering: choices.smoothFiltering
                colors: choices.colors
                outfit {
                    typeid: modelData.outfitID
                    lookDirection: choices.lookDirection
                }
            }
        }

        VelmoButton {
            objectName: "offer" + modelData.offerID
            visible: modelData.outfitType === VelmoEnums.OutfitTypeStoreSold
            color: "blue"
            imageSource: "qrc:/images/ui/sign-store.png"
            tooltipText: qsTrId("outfit_store_offer_tooltip")
            focusPolicy: row.selected || activeFocus ? Qt.TabFocus : Qt.NoFocus
            onClicked: choices.offerRequested(modelData.offerID)
        }

        Image {
            visible: modelData.outfitType === VelmoEnums.OutfitTypeUnavailableGoldenOutfit
            source: "qrc:/images/ui/sign-lock.png"

            VelmoTooltip { text: qsTrId("outfit_golden_unavailable_tooltip") }
        }
    }
}
