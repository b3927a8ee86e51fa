#pragma once

#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"
#include "reporting/bugreportprotocolmessagehandler.h"

namespace velmo::gamewindow {

/// Asks what is wrong with a place, a text or anything else, and sends it to the game server. The server says at the
/// login whether the account may do so.
class TBugReportDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(int preselectedClassificationIndex READ getPreselectedClassificationIndex CONSTANT)
    Q_PROPERTY(QStringList classifications READ getClassifications CONSTANT)

public:
    using TSessionDialog::TSessionDialog;
    ~TBugReportDialogController() override { destroyItems(); }

    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);

    void ensureItemCreated() override { createItems("qrc:/qml/BugReportDialog.qml"); }
    /// Also forgets the place or text that the dialog was opened for.
    void close() override;

    int getPreselectedClassificationIndex() const { return int(subject.classification); }
    QStringList getClassifications() const;

    Q_INVOKABLE void requestClose() { close(); }
    /// An index outside the list counts as "other". A map bug without a place gets that of the player.
    Q_INVOKABLE void requestSendBugReport(int classificationIndex, const QString& comment);

public slots:
    void showReportOtherDialog() { showFor({}); }
    void showReportMapBugDialog(const velmo::worldmap::TWorldMapCoordinate& coordinate);
    void showReportTypoDialog(const QString& speakerName, const QString& text);
    void closeDialog() { close(); }
    void onCanReportBugsSettingReceived(bool can) { canReportBugs = can; }

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void onGameSessionChanged() override;
    void showFor(const reporting::TBugSubject& newSubject);
    worldmap::TWorldMapCoordinate placeOfBug() const;

    reporting::TBugSubject subject;
    bool canReportBugs = false;
};

}
