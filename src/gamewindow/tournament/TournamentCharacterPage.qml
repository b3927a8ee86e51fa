import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The player's characters for both kinds of tournament worlds, side by side. The pages about one of them take their
/// place.
Item {
    id: root

    property QtObject page

    Loader {
        anchors.fill: parent
        focus: true
        sourceComponent: root.page.showOverview ? overview : character
    }

    Component {
        id: character

        CharacterInfoDialog { controller: root.page.characterInfoController }
    }

    Component {
        id: overview

        RowLayout {
            spacing: VelmoStyle.marginWide

            TournamentCharacterInfo {
                Layout.fillWidth: true
                Layout.fillHeight: true
                Layout.preferredWidth: 1
                page: root.page
                character: root.page.regularCharacter
                isRestricted: false
            }

            TournamentCharacterInfo {
                Layout.fillWidth: true
                Layout.fillHeight: true
                Layout.preferredWidth: 1
                page: root.page
                character: root.page.restrictedCharacter
                isRestricted: true
            }
        }
    }
}
