#pragma once

#include <memory>
#include <QObject>

namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

/// Copies and cuts for the text fields of QML documents. The text goes to the clipboard as a game action, so that the
/// player is warned of links.
class TTextCopyController : public QObject {
    Q_OBJECT

public:
    Q_INVOKABLE void cutFromTextInputQmlItemIfPossible(QObject* pTextInput);
    Q_INVOKABLE void copyFromTextInputQmlItemIfPossible(QObject* pTextInput);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
};

}
