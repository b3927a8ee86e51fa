#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "shared/crash/crashreportsender.h"

namespace velmo::gamewindow {

/// After a crash: shows what a report would contain, takes a comment and asks whether to send it.
class TCrashReportDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString submittedInformation READ getSubmittedInformation CONSTANT)

public:
    using TDialogControllerBase::TDialogControllerBase;
    ~TCrashReportDialogController() override { destroyItems(); }

    void ensureItemCreated() override { createItems("qrc:/qml/CrashReportDialog.qml"); }

    QString getSubmittedInformation() const;

    Q_INVOKABLE void closeButtonClicked() { answer(false); }
    Q_INVOKABLE void sendButtonClicked(const QString& PlayerComment);

public slots:
    /// The player's comment is added to the data.
    void showDialog(std::shared_ptr<velmo::shared::TCrashReportData> data);

signals:
    /// After the dialog has closed.
    void requestSendCrashReport(bool SendReport);

private:
    void answer(bool send);

    std::shared_ptr<shared::TCrashReportData> reportData;
};

}
