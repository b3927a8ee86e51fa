import QtQuick 2.15

/// Hands the menu and the copying of a text field or text area to the client, which warns of links.
QtObject {
    property Item input

    function showMenu() {
        if (typeof velmoContextMenuController !== "undefined")
            velmoContextMenuController.showContextMenuForTextInputQmlItem(input);
    }

    /// Accepts the keys that copy and cut.
    function handleKey(event) {
        if (typeof velmoTextCopyController === "undefined")
            return;
        if (event.matches(StandardKey.Copy))
            velmoTextCopyController.copyFromTextInputQmlItemIfPossible(input);
        else if (event.matches(StandardKey.Cut))
            velmoTextCopyController.cutFromTextInputQmlItemIfPossible(input);
        else
            return;
        event.accepted = true;
    }
}
