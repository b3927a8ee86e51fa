#pragma once

#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"
#include "reporting/ruleviolationreasons.h"

#include <QDateTime>

namespace velmo::shared {
class IClockService;
}
namespace velmo::gamewindow {

/// Reports a name, a statement or a bot to the game's staff. After a report the next one has to wait until the server
/// has confirmed it or ten minutes have passed, whichever character is played by then.
class TReportViolationController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QString dialogType READ getDialogType CONSTANT)
    Q_PROPERTY(QStringList ruleViolationReasons READ getRuleViolationReasons CONSTANT)
    Q_PROPERTY(QString selectedReportReasonDescription READ getSelectedReportReasonDescription NOTIFY
                   selectedReportReasonChanged)
    Q_PROPERTY(QString selectedReportReasonName READ getSelectedReportReasonName NOTIFY selectedReportReasonChanged)
    Q_PROPERTY(QString reportedCharacterName READ getReportedCharacterName CONSTANT)
    Q_PROPERTY(QString reportedStatement READ getReportedStatement CONSTANT)

public:
    TReportViolationController(std::shared_ptr<shared::IClockService> clock, QQmlEngine* qmlEngine,
                               QQuickItem* parentItem);
    ~TReportViolationController() override { destroyItems(); }

    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);

    void ensureItemCreated() override { createItems("qrc:/qml/ReportViolationDialog.qml"); }

    QString getDialogType() const;
    QStringList getRuleViolationReasons() const;
    QString getSelectedReportReasonDescription() const { return selectedReason.description; }
    QString getSelectedReportReasonName() const { return selectedReason.name; }
    QString getReportedCharacterName() const { return subject.name; }
    QString getReportedStatement() const { return subject.statement; }

    /// Without a reason nothing is sent, and the dialog stays.
    Q_INVOKABLE void submitReport(const QString& comment, const QString& translation);
    Q_INVOKABLE void cancelReport() { close(); }
    /// An index outside ruleViolationReasons changes nothing.
    Q_INVOKABLE void selectReportReason(int modelIndex);

public slots:
    void onRuleViolationReportConfirmedByServer() { lastReportTime = {}; }

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void selectedReportReasonChanged();

private:
    struct TSubject {
        reporting::EReportKind kind = reporting::EReportKind::CharacterName;
        QString name;
        QString statement = {};
        quint32 statementId = 0;
        quint32 hirelingId = 0;
    };

    void onGameSessionChanged() override;
    void showFor(const TSubject& newSubject);
    bool isTooSoon() const;
    void tellTooSoon();

    const std::shared_ptr<shared::IClockService> clock;
    TSubject subject;
    reporting::TRuleViolationReason selectedReason;
    /// Invalid while no report waits for its confirmation.
    QDateTime lastReportTime;
};

}
