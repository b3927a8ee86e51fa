#pragma once

#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"

namespace velmo::gamewindow {

/// Explains something with a picture when the game server asks for it.
class TTutorialHintDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QString caption MEMBER caption NOTIFY displayDataChanged)
    /// Among the resources.
    Q_PROPERTY(QString imagePath MEMBER imagePath NOTIFY displayDataChanged)

public:
    using TSessionDialog::TSessionDialog;
    ~TTutorialHintDialogController() override;

    /// An open dialog keeps what it shows when the hint is unknown.
    void setHintId(int hintId);
    void ensureItemCreated() override;
    Q_INVOKABLE void requestClose() { close(); }

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void displayDataChanged();

private:
    QString caption;
    QString imagePath;
};

}
