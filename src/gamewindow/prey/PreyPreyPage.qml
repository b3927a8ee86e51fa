import QtQuick 2.15

/// The three preys.
PreyCards {
    id: page

    property QtObject controller

    model: controller.preyList
    delegate: SinglePreyView {
        prey: modelData
        prices: page.controller
    }
}
