#pragma once

#include "gamewindow/entertextdialogcontrollers.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"
#include "gamewindow/vip/editvipdialogcontroller.h"
#include "gamewindow/vip/vipwidgetdatamodel.h"

namespace velmo::input {
class TMouseInputToGameActionMapper;
}

namespace velmo::gamewindow {

/// The VIP list in a sidebar, with its menu and the dialogs that add and change VIPs and groups.
class TVipWidgetController : public TSidebarWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QAbstractItemModel* vipModel READ vipModel CONSTANT)

public:
    TVipWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine, QQuickItem* dialogParent,
                         std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper);
    ~TVipWidgetController() override { destroyWidgetItem(); }

    void handleGameAction(const std::shared_ptr<input::IGameAction>& action) override;
    void saveWidgetOptions() override;
    QAbstractItemModel* vipModel() { return &proxy; }

public slots:
    void onVipDoubleClicked(const QString& vipName);
    void onVipOrGroupClicked(const QString& vipName, const QString& groupName, int mouseButton, int keyboardModifiers);
    void onWidgetClicked(int mouseButton, int keyboardModifiers)
    {
        onVipOrGroupClicked({}, {}, mouseButton, keyboardModifiers);
    }

protected:
    void onGameSessionChanged() override;
    void onWidgetOptionsChanged() override;

private:
    void changeViewFor(int actionType);
    void askForNewGroup();
    void onGroupNameEditedReceived(const QString& groupName);
    /// Groups with the same name couldn't be told apart. The player reads why.
    bool isGroupNameFree(const QString& name, quint8 renamed = creatures::TVipGroupData::NoGroup);

    const std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper;
    std::shared_ptr<creatures::TVipStorage> storage;
    TVipWidgetDataModel model;
    TVipWidgetDataModelSortFilterProxy proxy{model};
    TGenericEnterTextDialogController addVipDialog;
    TGenericEnterTextDialogController addGroupDialog;
    TGenericEnterTextDialogController renameGroupDialog;
    TEditVipDialogController editDialog;
    TSelfClosingMessageDialog messageDialog;
    creatures::TVipGroupData renamedGroup;
};

}
