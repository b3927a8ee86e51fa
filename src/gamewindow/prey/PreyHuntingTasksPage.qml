import QtQuick 2.15

/// The three hunting tasks.
PreyCards {
    id: page

    property QtObject controller

    model: controller.slots
    delegate: SingleHuntingTaskView {
        task: modelData
        prices: page.controller
    }
}
