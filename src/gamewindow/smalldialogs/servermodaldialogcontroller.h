#pragma once

#include "game/servermodaldialogprotocolmessagehandler.h"
#include "gamewindow/sessiondialog.h"

namespace velmo::gamewindow {

/// Shows the dialogs that the game server makes up, one at a time, and sends the answer. A new one takes the place of
/// the one before, which is never answered.
class TServerModalDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QString dialogTitle READ getDialogTitle CONSTANT)
    Q_PROPERTY(QString dialogText READ getDialogText CONSTANT)
    Q_PROPERTY(QStringList selectionList READ getSelectionList CONSTANT)
    Q_PROPERTY(QStringList answerButtons READ getAnswerButtons CONSTANT)
    Q_PROPERTY(int defaultEnterButtonIndex READ getDefaultEnterButtonIndex CONSTANT)
    Q_PROPERTY(int defaultEscapeButtonIndex READ getDefaultEscapeButtonIndex CONSTANT)

public:
    using TSessionDialog::TSessionDialog;
    ~TServerModalDialogController() override { destroyItems(); }

    void ensureItemCreated() override { createItems("qrc:/qml/ServerModalDialog.qml"); }

    QString getDialogTitle() const { return data.title; }
    QString getDialogText() const { return data.text; }
    QStringList getSelectionList() const;
    QStringList getAnswerButtons() const;
    int getDefaultEnterButtonIndex() const { return int(data.defaultEnterButtonIndex); }
    int getDefaultEscapeButtonIndex() const { return int(data.defaultEscapeButtonIndex); }

    /// Either index may lie outside its list.
    Q_INVOKABLE void answerButtonClicked(int ButtonIndex, int SelectionIndex);

public slots:
    void showDialog(const velmo::game::TServerModalDialogData& ModalDialogData);

private:
    void onGameSessionChanged() override;
    bool outlastsSession() const override { return data.hasPriority; }

    game::TServerModalDialogData data;
};

}
