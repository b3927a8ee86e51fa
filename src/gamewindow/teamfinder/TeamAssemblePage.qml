import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The player's own team: what it is for and whom it wants above, who has applied below.
ColumnLayout {
    id: page

    property QtObject controller

    readonly property QtObject settings: controller.teamSettings
    readonly property QtObject members: controller.teamMembers

    component NumberField: TeamNumberField { Layout.preferredWidth: 46 }

    // The delegates of a row that goes have no record any more.
    component Column: VelmoTableColumn { sortable: false }

    component Count: VelmoText {
        property string label
        property int count

        textFormat: Text.StyledText
        styleType: "Label"
        text: label + " <b>" + count + "</b>"
    }

    component VocationCount: Row {
        property alias source: sign.source
        property alias count: number.text
        property string tooltipText

        spacing: VelmoStyle.marginSmall

        Image {
            id: sign

            anchors.verticalCenter: parent.verticalCenter
            smooth: false
        }

        VelmoText {
            id: number

            VelmoTooltip { text: tooltipText }
        }
    }

    /// Within these levels experience can be shared: two thirds of the highest are the least.
    function takeSharedLevels() {
        const level = controller.getLeaderlevel();
        settings.minLevel = String(Math.ceil(level * 2 / 3));
        settings.maxLevel = String(Math.floor(level * 3 / 2));
    }

    function showMenuOfCurrentMember() {
        const member = table.view.currentItem.record;
        if (!member.isLeader)
            controller.onEditMemberStatusClicked(member.characterId, member.status);
    }

    spacing: VelmoStyle.marginNormal

    RowLayout {
        Layout.fillHeight: false
        spacing: VelmoStyle.marginWide

        VelmoPanelWithCaption {
            Layout.preferredWidth: 318
            Layout.fillHeight: true
            caption: qsTrId("teamfinder_team_settings")

            VelmoForm {
                VelmoFormRow {
                    label: qsTrId("level")

                    NumberField {
                        objectName: "minLevel"
                        text: page.settings.minLevel
                        onTextEdited: page.settings.minLevel = text
                    }

                    VelmoText {
                        styleType: "Label"
                        text: qsTrId("teamfinder_to")
                    }

                    NumberField {
                        objectName: "maxLevel"
                        text: page.settings.maxLevel
                        onTextEdited: page.settings.maxLevel = text
                    }

                    VelmoButton {
                        objectName: "sharedLevels"
                        text: qsTrId("teamfidner_set_shared_xp_level_range")
                        onClicked: page.takeSharedLevels()
                    }
                }

                VelmoFormRow {
                    label: qsTrId("teamfinder_vocations")

                    GridLayout {
                        columns: 2
                        columnSpacing: 3 * VelmoStyle.marginWide
                        rowSpacing: 0

                        VelmoCheckBox {
                            text: qsTrId("druid")
                            checked: page.settings.druidNeeded
                            onClicked: page.settings.druidNeeded = checked
                        }

                        VelmoCheckBox {
                            text: qsTrId("knight")
                            checked: page.settings.knightNeeded
                            onClicked: page.settings.knightNeeded = checked
                        }

                        VelmoCheckBox {
                            text: qsTrId("paladin")
                            checked: page.settings.paladinNeeded
                            onClicked: page.settings.paladinNeeded = checked
                        }

                        VelmoCheckBox {
                            text: qsTrId("sorcerer")
                            checked: page.settings.sorcererNeeded
                            onClicked: page.settings.sorcererNeeded = checked
                        }
                    }
                }

                VelmoFormRow {
                    label: qsTrId("teamfinder_size_caption")

                    NumberField {
                        objectName: "teamSize"
                        digits: 3
                        text: page.settings.teamSize
                        onTextEdited: page.settings.teamSize = text
                    }

                    VelmoText {
                        styleType: "Label"
                        text: qsTrId("teamfinder_free_slots")
                    }

                    NumberField {
                        digits: 3
                        text: page.settings.freeSlots
                        onTextEdited: page.settings.freeSlots = text
                    }
                }

                VelmoFormRow {
                    label: qsTrId("teamfinder_start_time")

                    TeamTimeFields {
                        enabled: !page.settings.startTimeManager.startImmediately
                        startTime: page.settings.startTimeManager
                    }

                    VelmoText {
                        styleType: "Hint"
                        visible: !page.settings.startTimeManager.startImmediately
                        text: page.settings.startTimeManager.localDateString

                        VelmoTooltip { text: page.settings.startTimeManager.serverTimeString }
                    }
                }

                VelmoFormRow {
                    ColumnLayout {
                        spacing: 0

                        VelmoCheckBox {
                            objectName: "startAtOnce"
                            text: qsTrId("teamfinder_start_time_immediately")
                            checked: page.settings.startTimeManager.startImmediately
                            onClicked: page.settings.startTimeManager.startImmediately = checked
                        }

                        VelmoCheckBox {
                            enabled: page.controller.isInParty
                            text: qsTrId("teamfinder_include_party")
                            checked: page.settings.includeParty
                            onClicked: page.settings.includeParty = checked
                        }
                    }
                }
            }
        }

        VelmoPanelWithCaption {
            Layout.fillWidth: true
            Layout.fillHeight: true
            enabled: !page.controller.assemblyStarted
            caption: qsTrId("teamfinder_activity")

            ColumnLayout {
                VelmoSearchField {
                    objectName: "activitySearch"
                    Layout.fillWidth: true
                    onSearchRequested: page.controller.activityList.nameFilter = text
                }

                TeamActivityTypes { list: page.controller.activityList }

                VelmoListView {
                    id: activities

                    objectName: "activities"
                    Layout.fillWidth: true
                    Layout.fillHeight: true
                    model: page.controller.activityList
                    delegate: VelmoListRow {
                        VelmoText {
                            x: VelmoStyle.marginNormal
                            anchors.verticalCenter: parent.verticalCenter
                            styleType: "Label"
                            text: typeName
                        }

                        VelmoText {
                            x: 50
                            width: parent.width - x - aliasText.width - 2 * VelmoStyle.marginNormal
                            anchors.verticalCenter: parent.verticalCenter
                            styleType: "Normal"
                            elide: Text.ElideRight
                            text: name
                        }

                        VelmoText {
                            id: aliasText

                            x: parent.width - width - VelmoStyle.marginNormal
                            anchors.verticalCenter: parent.verticalCenter
                            styleType: "Hint"
                            text: alias
                        }
                    }
                }
            }
        }
    }

    RowLayout {
        Layout.fillHeight: false

        VelmoText {
            Layout.fillWidth: true
            styleType: page.controller.assemblyStarted ? "" : "Hint"
            elide: Text.ElideRight
            text: page.controller.assemblyStarted ? page.controller.activityName : qsTrId("teamfinder_assembleteam_info")
        }

        VelmoButton {
            color: "blue"
            visible: !page.controller.hasPremium
            imageSource: "qrc:/images/premium/icon-premium-small.png"
            text: qsTrId("get_premium")
            tooltipText: qsTrId("teamfinder_premium_required")
            onClicked: page.controller.getPremiumClicked()
        }

        VelmoButton {
            objectName: "startTeam"
            visible: page.controller.hasPremium && !page.controller.assemblyStarted
            enabled: visible && activities.currentItem !== null
            text: qsTrId("teamfinder_start_team")
            onClicked: page.controller.onStartAssembleTeamClicked(activities.currentIndex)
        }

        VelmoButton {
            objectName: "updateTeam"
            visible: page.controller.assemblyStarted
            enabled: visible
            text: qsTrId("teamfinder_upate_team_settings")
            onClicked: page.controller.onUpdateTeamSettingsClicked()
        }

        VelmoButton {
            objectName: "unlistTeam"
            visible: page.controller.assemblyStarted
            enabled: visible
            text: qsTrId("teamfinder_unlist_team")
            onClicked: page.controller.onUnlistTeamClicked()
        }
    }

    PeopleTable {
        id: table

        objectName: "members"
        Layout.fillWidth: true
        Layout.fillHeight: true
        headerVisible: page.controller.assemblyStarted
        rowHeight: 22
        model: page.members
        emptyText: qsTrId("teamfinder_no_team")
        onActivated: page.showMenuOfCurrentMember()
        onContextMenuRequested: page.showMenuOfCurrentMember()

        Column {
            title: qsTrId("teamfinder_member_name")
            stretches: true
            delegate: Item {
                VelmoText {
                    id: memberName

                    x: VelmoStyle.marginNormal
                    anchors.verticalCenter: parent.verticalCenter
                    text: record ? record.name : ""
                }

                Image {
                    x: memberName.x + memberName.width + VelmoStyle.marginNormal
                    anchors.verticalCenter: parent.verticalCenter
                    source: record && record.isLeader ? "qrc:/images/icon-leader.png" : ""
                    smooth: false
                }
            }
        }

        Column {
            role: "level"
            title: qsTrId("level")
            alignment: Text.AlignRight
        }

        Column {
            role: "vocationString"
            title: qsTrId("teamfinder_vocation")
            width: 120
        }

        Column {
            title: qsTrId("status")
            width: 140
            delegate: Item {
                VelmoTeamFinderStatus {
                    x: VelmoStyle.marginNormal
                    anchors.verticalCenter: parent.verticalCenter
                    status: record ? record.status : 0
                }

                VelmoText {
                    x: 26
                    anchors.verticalCenter: parent.verticalCenter
                    styleType: "Normal"
                    text: [ "", qsTrId("teamfinder_member_pending"), qsTrId("teamfinder_member_invited"),
                            qsTrId("teamfinder_member_accepted"), qsTrId("teamfinder_member_rejected") ][record ? record.status : 0]
                }

                VelmoButton {
                    objectName: record ? "editMember " + record.name : ""
                    x: parent.width - width
                    anchors.verticalCenter: parent.verticalCenter
                    width: 18
                    height: 18
                    visible: record !== null && !record.isLeader
                    focusPolicy: Qt.NoFocus
                    imageSource: "qrc:/images/icon-edit.png"
                    onClicked: page.controller.onEditMemberStatusClicked(record.characterId, record.status)
                }
            }
        }
    }

    RowLayout {
        Layout.fillHeight: false
        visible: page.controller.assemblyStarted
        spacing: VelmoStyle.marginWide

        Count {
            label: qsTrId("teamfinder_member_accepted")
            count: page.members.countAccepted
        }

        Count {
            label: qsTrId("teamfinder_member_invited")
            count: page.members.countInvited
        }

        Count {
            label: qsTrId("teamfinder_asking")
            count: page.members.countPending
        }

        Count {
            label: qsTrId("teamfinder_member_rejected")
            count: page.members.countRejected
        }

        Item { Layout.fillWidth: true }

        VocationCount {
            source: "qrc:/images/skin/classic/icon-battlelist-druid.png"
            count: page.members.countDruid
            tooltipText: qsTrId("druid")
        }

        VocationCount {
            source: "qrc:/images/skin/classic/icon-battlelist-knight.png"
            count: page.members.countKnight
            tooltipText: qsTrId("knight")
        }

        VocationCount {
            source: "qrc:/images/skin/classic/icon-battlelist-paladin.png"
            count: page.members.countPaladin
            tooltipText: qsTrId("paladin")
        }

        VocationCount {
            source: "qrc:/images/skin/classic/icon-battlelist-sorcerer.png"
            count: page.members.countSorcerer
            tooltipText: qsTrId("sorcerer")
        }
    }
}
