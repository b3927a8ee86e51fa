import QtQuick 2.15

/// The three hunting tasks.
PreyCards {
    id: page

    property QtObject controller
    property bool smoothFiltering

    model: controller.slots
    delegate: SingleHuntingTaskView {
        task: modelData
        prices: page.controller
        smoothFiltering: page.smoothFiltering
    }
}
