import QtQuick 2.15
import QtQuick.Layouts 1.15

/// What is known of a house, in two columns of HouseFact.
GridLayout {
    columns: 2
    columnSpacing: 26
    rowSpacing: 0
}
