#include "gamewindow/reporting/crashreportdialogcontroller.h"

#include "shared/guardedcall.h"

namespace velmo::gamewindow {

void TCrashReportDialogController::showDialog(std::shared_ptr<shared::TCrashReportData> data)
{
    reportData = std::move(data);
    ensureItemCreated();
    show();
}

QString TCrashReportDialogController::getSubmittedInformation() const
{
    QStringList lines;
    for (const auto& [key, value] : *reportData)
        lines += QStringLiteral("%1: %2").arg(key, value);
    return lines.join('\n');
}

void TCrashReportDialogController::sendButtonClicked(const QString& PlayerComment)
{
    (*reportData)["Comment"] = PlayerComment;
    answer(true);
}

void TCrashReportDialogController::answer(bool send)
{
    shared::callGuarded(this, [&] {
        if (closeAndSurvive())
            emit requestSendCrashReport(send);
    });
}

}
