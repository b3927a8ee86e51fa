#pragma once

#include <memory>
#include <QObject>

namespace velmo::game {
class IGameSession;
}

namespace velmo::gamewindow {

/// The controller of one page of a dialog with tabs; TDialogTabs shows and hides it.
class IDialogTabPage : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    /// Empty when a game has ended.
    virtual void setGameSession(const std::shared_ptr<game::IGameSession>& session) = 0;

public slots:
    virtual void showDialogTab() = 0;
    virtual void hideDialogTab() = 0;
};

}
