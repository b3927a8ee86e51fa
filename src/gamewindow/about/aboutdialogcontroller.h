#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "input/gameaction.h"

namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::gamewindow {

class TEditTextController;

/// Tells which client this is, and leads to the website and to the licences.
class TAboutDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString clientType READ clientType CONSTANT)
    Q_PROPERTY(QString operatingSystemName READ operatingSystemName CONSTANT)
    Q_PROPERTY(QString velmoVersion READ velmoVersion CONSTANT)
    Q_PROPERTY(QString copyrightPeriod READ copyrightPeriod CONSTANT)

public:
    TAboutDialogController(std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                           std::shared_ptr<TEditTextController> textDialog, QQmlEngine* qmlEngine,
                           QQuickItem* parentItem);

    void showDialog();
    void ensureItemCreated() override;

    QString clientType() const;
    QString operatingSystemName() const;
    QString velmoVersion() const;
    QString copyrightPeriod() const;

    Q_INVOKABLE void requestOpenWebsite();
    Q_INVOKABLE void requestShowLicensesDialog();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    const std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    const std::shared_ptr<TEditTextController> textDialog;
};

}
