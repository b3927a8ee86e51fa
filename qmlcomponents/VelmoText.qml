import QtQuick 2.15

/// A text of the interface. styleType names one of VelmoStyle.textStyles; font and color may still be set. The text is
/// shown as it stands: only a document whose text has markup sets textFormat. What comes from players, the server or
/// files must be escaped before, or go through markupFromWeb.
Text {
    property string styleType
    readonly property var look: VelmoStyle.textStyles[styleType]

    // One by one, so that a document can change one of them and keep the others.
    font.family: look.font.family
    font.pixelSize: look.font.pixelSize
    font.bold: look.font.bold
    font.hintingPreference: Font.PreferFullHinting
    font.preferShaping: false
    color: look.color
    linkColor: VelmoStyle.link
    styleColor: "black"
    textFormat: Text.PlainText
    renderType: Text.NativeRendering
}
