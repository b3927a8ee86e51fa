import QtQuick 2.15

/// The ground of a page to which tabs or the rows of a list lead.
VelmoPanel {
    texture: "background-light"
}
