import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Below the character list: the state of the account, and three things that premium gives.
RowLayout {
    id: panel

    property QtObject controller

    spacing: VelmoStyle.marginWide

    VelmoPanelWithCaption {
        Layout.preferredWidth: 250
        Layout.fillHeight: true
        caption: qsTrId("characterselection_accountstatus_caption")

        ColumnLayout {
            anchors.fill: parent
            spacing: VelmoStyle.marginWide

            RowLayout {
                spacing: 8

                Image {
                    source: panel.controller.isPremium ? "qrc:/images/premium/icon-premium.png"
                                                       : "qrc:/images/premium/icon-nopremium.png"
                }

                VelmoText {
                    Layout.fillWidth: true
                    styleType: "Normal"
                    textFormat: Text.StyledText
                    wrapMode: Text.Wrap
                    text: panel.controller.accountPremiumStatus || "No account status information available"
                }
            }

            VelmoParagraph {
                Layout.fillHeight: true
                styleType: "Label"
                text: !panel.controller.isPremium ? qsTrId("characterselection_premium_offer")
                    : getPremium.visible ? qsTrId("characterselection_premium_renew")
                    : qsTrId("characterselection_premium_thanks")
            }

            VelmoPremiumButton {
                id: getPremium

                Layout.fillWidth: true
                visible: panel.controller.showGetPremiumButton
                onClicked: panel.controller.onGetPremiumClicked()
            }
        }
    }

    VelmoPanelWithCaption {
        Layout.fillWidth: true
        Layout.fillHeight: true
        caption: qsTrId("characterselection_premium_benefits_caption")

        Item {
            anchors.fill: parent

            Column {
                spacing: VelmoStyle.marginNormal

                Repeater {
                    model: panel.controller.premiumFeaturesModel

                    Row {
                        spacing: 8

                        Image { source: modelData.imageUrl }

                        VelmoText {
                            anchors.verticalCenter: parent.verticalCenter
                            styleType: "Normal"
                            text: modelData.message
                        }
                    }
                }
            }

            VelmoLink {
                anchors.right: parent.right
                anchors.bottom: parent.bottom
                text: qsTrId("characterselection_premium_many_more")
                onClicked: panel.controller.onMorePremiumFeaturesClicked()
            }
        }
    }
}
