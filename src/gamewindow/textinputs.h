#pragma once

#include <memory>
#include <QString>

class QObject;

namespace velmo::input {
class IGameAction;
}

/// What the client does with the selection of any text field or text area.
namespace velmo::gamewindow {

/// Passwords are not copied.
bool canCopySelection(const QObject& textInput);
bool canRemoveSelection(const QObject& textInput);
QString selectedText(const QObject& textInput);
void removeSelection(QObject& textInput);
/// The copying is still to be published.
std::shared_ptr<input::IGameAction> cutSelection(QObject& textInput);

}
