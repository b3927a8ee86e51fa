import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What a character has of the things that the store sells, and how long the daily reward's boost lasts.
RowLayout {
    id: page

    /// TStorePurchasesQmlData
    property QtObject purchases

    /// Lines of a name and a value, then those of a model with names and counts.
    component Group: VelmoPanelWithCaption {
        id: group

        property var lines: []
        property QtObject things: null
        property string thingsHeading

        Layout.fillWidth: true

        NamesAndValues {
            lines: group.lines
            things: group.things
            thingsHeading: group.thingsHeading
        }
    }

    spacing: VelmoStyle.marginWide

    ColumnLayout {
        Layout.fillWidth: true
        Layout.preferredWidth: 1
        Layout.alignment: Qt.AlignTop
        spacing: VelmoStyle.marginNormal

        Group {
            caption: qsTrId("charinfo_store_xpboosts")
            lines: page.purchases ? [
                [qsTrId("charinfo_store_storexpboost_time"), page.purchases.remainingStoreXpBoost],
                [qsTrId("charinfo_store_dailyrewardxpboost_time"), page.purchases.remainingDailyRewardXpBoost]
            ] : []
        }

        Group {
            caption: qsTrId("charinfo_store_prey")
            lines: page.purchases ? [[qsTrId("charinfo_store_preyslots"), page.purchases.preySlots],
                                     [qsTrId("charinfo_store_preywildcards"), page.purchases.preyWildcards]] : []
        }

        Group {
            caption: qsTrId("charinfo_store_dailyreward")
            lines: page.purchases ? [[qsTrId("charinfo_store_collectiontokens"), page.purchases.collectionTokens]] : []
        }

        Group {
            caption: qsTrId("charinfo_store_charms")
            lines: page.purchases ? [[qsTrId("charinfo_store_charmexpansion"),
                                      page.purchases.hasCharmExpansion ? qsTrId("yes") : qsTrId("no")]] : []
        }

        Group {
            caption: qsTrId("charinfo_store_blessings")
            things: page.purchases ? page.purchases.storeBlessings : null
            thingsHeading: qsTrId("charinfo_store_available_blessings")
        }
    }

    ColumnLayout {
        Layout.fillWidth: true
        Layout.preferredWidth: 1
        spacing: VelmoStyle.marginNormal

        Group {
            caption: qsTrId("charinfo_store_hirelings")
            lines: page.purchases ? [[qsTrId("charinfo_store_hireling_count"), page.purchases.hirelings],
                                     [qsTrId("charinfo_store_hireling_jobs"),
                                      page.purchases.hirelingJobs.join(", ") || qsTrId("none")]] : []
            things: page.purchases ? page.purchases.hirelingOutfits : null
            thingsHeading: qsTrId("charinfo_store_hireling_outfits")
        }

        VelmoPanelWithCaption {
            Layout.fillWidth: true
            Layout.fillHeight: true
            caption: qsTrId("charinfo_store_available_house_items")

            VelmoListView {
                model: page.purchases ? page.purchases.houseItems : null

                delegate: VelmoPictureRow {
                    text: qsTrId("charinfo_store_house_item_and_count").arg(TextHelper.capitalizeEachWordInString(name))
                                                                       .arg(count)
                    picture: ContainerSlot {
                        mouseAreaEnabled: false
                        objectAppearanceInstanceTypeId: appearanceTypeID
                        objectAppearanceInstanceCumulativeCount: count
                    }
                }
            }
        }
    }
}
