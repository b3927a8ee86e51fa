import QtQuick 2.15

/// Sets a property of a control for the user. An assignment would end the binding that the document may have on it, and
/// the control would no longer follow its controller.
PropertyAction {
    function write(newValue) {
        value = newValue;
        start();
    }
}
