import QtQuick 2.15

/// Sets a property of the control that it stands in. An assignment would end the binding that the document may have on
/// it, and the control would no longer follow its controller.
PropertyAction {
    function write(newValue) {
        value = newValue;
        start();
    }
}
