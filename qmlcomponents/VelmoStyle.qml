pragma Singleton
import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// The sizes, colours and fonts that documents share. Texts that C++ colours, such as those of chat and game world,
/// mostly have theirs from src/shared/text/textcolors.h.
QtObject {
    // Grounds. Lists, fields and chat lie in a well, dialogs and panels are made of oak, the page below tabs is one
    // step lighter.
    readonly property color ink: "#0B0806"
    readonly property color well: "#16110D"
    readonly property color wellAlt: "#1E1812"
    readonly property color iron: "#201A15"
    readonly property color oak: "#30261D"
    readonly property color page: "#352B22"
    readonly property color rowHover: "#35291E"
    readonly property color select: "#5F4522"
    readonly property color oakRaised: "#42342A"
    readonly property color oakHover: "#544235"
    readonly property color oakPressed: "#251D16"
    readonly property color tooltipGround: "#0F0B08"
    readonly property color tableHead: "#3B2F25"

    // Lines and fittings.
    readonly property color edgeSoft: "#4B3C2E"
    readonly property color edgeDark: "#1A130D"
    readonly property color bronzeDark: "#6B4E28"
    readonly property color bronze: "#B8925A"
    readonly property color bronzeLight: "#E8C583"
    readonly property color bronzeDisabled: "#6B5E4C"
    readonly property color bronzeDarkDisabled: "#5C4F3F"
    readonly property color tooltipEdge: "#8A6A3C"

    // The keyboard focus, the text cursor and fresh news in a tab; nothing else.
    readonly property color focus: "#FFDD8F"

    // Texts. Ash and danger are hard to read on grounds that are lighter than page.
    readonly property color ivory: "#EDE3CE"
    readonly property color sand: "#C4B598"
    readonly property color ash: "#A69983"
    readonly property color strong: "#FFF8E6"
    readonly property color link: "#6FB4E8"
    readonly property color gold: "#F3C843"
    readonly property color positive: TextColors.sale
    readonly property color danger: TextColors.warning
    readonly property color marked: "#F8A060"
    /// Below the letters of captions.
    readonly property color captionShadow: "#9B0B0806"
    readonly property color ignorePermanently: danger
    readonly property color allowPermanently: positive

    // Bars.
    readonly property color health: "#BE2A20"
    readonly property color mana: "#2C5CC8"
    readonly property color experience: "#00C000"
    readonly property color purple1: "#9800C1"
    readonly property color purple2: "#D437FF"

    // DejaVu Sans is about as wide as Verdana.
    readonly property string textFamily: "DejaVu Sans"
    readonly property string titleFamily: "DejaVu Serif"
    readonly property font defaultTextFont: fontOf(textFamily, 11, true)
    readonly property font creatureHUDFont: defaultTextFont
    readonly property font normalFont: fontOf(textFamily, 11, false)
    readonly property font titleFont: fontOf(titleFamily, 13, true)
    readonly property font largeFont: fontOf(textFamily, 13, true)
    readonly property font inventoryOverlayFont: fontOf(textFamily, 10, true)
    readonly property font smallFont: fontOf(textFamily, 9, true)

    /// What the styleType of a VelmoText stands for.
    readonly property var textStyles: ({
        "": { font: defaultTextFont, color: ivory },
        "Normal": { font: normalFont, color: ivory },
        "Label": { font: normalFont, color: sand },
        "Hint": { font: normalFont, color: ash },
        "Title": { font: titleFont, color: bronzeLight },
        "Large": { font: largeFont, color: ivory },
        "Section": { font: defaultTextFont, color: bronzeLight },
        "ModifierPositive": { font: defaultTextFont, color: positive },
        "ModifierNegative": { font: defaultTextFont, color: danger },
        "ModifierZero": { font: defaultTextFont, color: danger },
        "ActionButtonOverlay": { font: smallFont, color: ivory },
        "InventoryOverlay": { font: inventoryOverlayFont, color: ivory },
        "LenshelpCaption": { font: titleFont, color: bronzeLight },
        "LenshelpContent": { font: normalFont, color: ivory }
    })

    /// The styleType for each valueStringColor of a SkillsWidgetEntryData.
    readonly property var skillValueStyles: ["", "ModifierPositive", "ModifierNegative", "ModifierZero"]

    // Distances.
    readonly property int marginNarrow: 2
    readonly property int marginSmall: 4
    readonly property int marginNormal: 6
    readonly property int marginWide: 10

    // Controls.
    readonly property int controlHeight: 22
    readonly property int panelButtonSize: 20
    readonly property int headerButtonSize: 12
    readonly property int buttonMinWidth: 76
    readonly property int dialogButtonMinWidth: 84
    readonly property int tabHeight: 22
    readonly property int tabMinWidth: 60
    readonly property int scrollBarWidth: 12
    readonly property int numberFieldMinWidth: 80
    readonly property int textFieldMinWidth: 120

    // Rows of lists, menus and tables.
    readonly property int rowHeight: 18
    readonly property int menuRowHeight: 19
    readonly property int menuSeparatorHeight: 6
    readonly property int valueRowHeight: 15
    readonly property int paragraphLineHeight: 16
    readonly property int headingRowHeight: 24
    readonly property int pictureRowHeight: 36
    readonly property int battleRowHeight: 26
    readonly property int outfitRowHeight: 44

    // Slots.
    readonly property int containerSlotSize: 34
    readonly property int containerSlotsMargin: 3
    readonly property int figureSize: 38
    readonly property int faceSize: 24
    readonly property int actionBarSlotSize: 34
    readonly property int actionBarSlotMargin: marginNarrow
    readonly property int cooldownIconSize: 20
    readonly property int actionBarLockButtonWidth: 12

    // Windows and their parts.
    readonly property int dialogFrame: 7
    readonly property int dialogTitleHeight: 22
    readonly property int sidebarWidth: 176
    readonly property int chatMinimumHeight: 110
    readonly property int widgetHeaderHeight: 17
    readonly property int widgetFootHeight: 2
    readonly property int tooltipRestrictedWidth: 450
    readonly property int actionBarTooltipMaxWidth: tooltipRestrictedWidth
    readonly property int lenshelpWidth: 340

    // The map at its own scale.
    readonly property int mapWindowPixelPerField: 32
    readonly property int creatureIconSize: 13
    readonly property int mapWindowUnscaledWidth: 480
    readonly property int mapWindowUnscaledHeight: 352
    readonly property int mapWindowFrame: 3
    readonly property int mapWindowSideMargin: 16

    // Dragging. The keys tell a drop area what is carried, the names where it comes from.
    readonly property int dragThreshold: 4
    readonly property string dragKeyActionButton: "application/x-action-button"
    readonly property string dragKeySpell: "application/x-spell"
    readonly property string dragKeyMoveVelmoObject: "application/x-move-velmo-object"
    readonly property string dragKeySidebarWidget: "application/x-sidebar-widget"
    readonly property string dragKeySidebarPanel: "application/x-sidebar-panel"
    readonly property string dragSourceActionButton: "actionButton"
    readonly property string dragSourceSpellIcon: "spellIcon"

    // Input.
    readonly property int maximumCharacterNameLength: Limits.characterNameLength
    /// Milliseconds between the last key and the search.
    readonly property int searchDelay: 300

    // Motion, in milliseconds.
    readonly property int flashDuration: 600
    readonly property int breathDuration: 1200

    readonly property int numberOfMinimapMarkers: Limits.minimapMarkerSymbols
    readonly property int numberOfMinimapMarkersPerSelectRow: 10

    readonly property int noTutorialMarker: 0
    readonly property color tutorialMarkerColor: "#FF00FF00"
    readonly property int tutorialMarkerBorderWidth: 2
    readonly property int tutorialMarkerBorderMargins: 10
    readonly property int tutorialMarkerCornerRadius: 6
    readonly property color tutorialBackgroundColor: "#AA00A000"
    readonly property int tutorialTextHintStandardOffset: 15
    readonly property int tutorialTextHintWithMarkerVisibleOffset: 25

    /// Each letter keeps its own room: at these sizes those of "Fist" would run together.
    function fontOf(family, pixelSize, bold) {
        return Qt.font({
            family: family, pixelSize: pixelSize, bold: bold, hintingPreference: Font.PreferFullHinting,
            preferShaping: false
        });
    }
}
