#include "gamewindow/about/aboutdialogcontroller.h"

#include "gamewindow/edittextcontroller.h"
#include "input/gameactions.h"
#include "shared/files/velmofilesystemhelper.h"
#include "shared/operatingsystem.h"
#include "shared/text/texts.h"

namespace velmo::gamewindow {

constexpr int FirstCopyrightYear = 2021;
constexpr int LastCopyrightYear = 2026;

TAboutDialogController::TAboutDialogController(std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                                               std::shared_ptr<TEditTextController> textDialog, QQmlEngine* qmlEngine,
                                               QQuickItem* parentItem)
    : TDialogControllerBase(qmlEngine, parentItem)
    , fileSystemHelper(std::move(fileSystemHelper))
    , textDialog(std::move(textDialog))
{
}

void TAboutDialogController::showDialog()
{
    close();
    ensureItemCreated();
    show();
}

void TAboutDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/AboutDialog.qml");
}

QString TAboutDialogController::clientType() const
{
    return qtTrId("aboutdialog_clientype_regular");
}

QString TAboutDialogController::operatingSystemName() const
{
    using enum shared::EOperatingSystem;
    switch (shared::currentOperatingSystem()) {
    case Windows:
        return qtTrId("aboutdialog_windows");
    case MacOS:
        return qtTrId("aboutdialog_macosx");
    case Linux:
        return qtTrId("aboutdialog_linux");
    case Unknown:
        break;
    }
    return {};
}

QString TAboutDialogController::velmoVersion() const
{
    return shared::fullClientVersion();
}

QString TAboutDialogController::copyrightPeriod() const
{
    return QStringLiteral("%1-%2").arg(FirstCopyrightYear).arg(LastCopyrightYear);
}

void TAboutDialogController::requestOpenWebsite()
{
    emit publishGameAction(input::makeGameAction<input::TGameActionSimple>(input::EGameActionType::OpenWebsiteUrl));
}

void TAboutDialogController::requestShowLicensesDialog()
{
    textDialog->showReadOnlyText(qtTrId("aboutdialog_licenses"), fileSystemHelper->readLicenceTexts());
}

}
