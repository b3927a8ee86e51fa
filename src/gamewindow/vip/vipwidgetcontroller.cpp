#include "gamewindow/vip/vipwidgetcontroller.h"

#include "chat/chatchannelidentifier.h"
#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "gameactions/vipwidgetgameactionprovider.h"
#include "gamewindow/clickactions.h"
#include "gamewindow/contextmenuentries.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/clientconstants.h"

namespace velmo::gamewindow {

using namespace creatures;
using namespace input;
using namespace EGameActionType;

namespace {

constexpr int NameLength = shared::MaximumCharacterNameLength;

void putFirst(std::vector<int>& sortOrder, EVipSortCriterion criterion)
{
    std::erase(sortOrder, int(criterion));
    sortOrder.insert(sortOrder.begin(), int(criterion));
}

/// Who is alike in what the player has chosen stands by name.
std::vector<int> endingWithName(std::vector<int> sortOrder)
{
    if (std::ranges::count(sortOrder, int(EVipSortCriterion::Name)) == 0)
        sortOrder.push_back(int(EVipSortCriterion::Name));
    return sortOrder;
}

}

TVipWidgetController::TVipWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine, QQuickItem* dialogParent,
                                           std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper)
    : TSidebarWidgetControllerBase(gameWindowItem, engine)
    , mouseMapper(std::move(mouseMapper))
    , addVipDialog(qtTrId("add_new_vip_caption"), qtTrId("add_new_vip_text"), NameLength, engine, dialogParent)
    , addGroupDialog({}, qtTrId("add_new_vip_group_text"), NameLength, engine, dialogParent)
    , renameGroupDialog(qtTrId("edit_vip_group_caption"), qtTrId("edit_vip_group_text"), NameLength, engine,
                        dialogParent)
    , editDialog(engine, dialogParent)
    , messageDialog(engine, dialogParent)
{
    using TTextDialog = TGenericEnterTextDialogController;
    connect(&addVipDialog, &TTextDialog::textEntered, this,
            [this](const QString& name) { emit publishGameAction(makeGameAction<TGameActionAddNewVip>(name)); });
    connect(&addGroupDialog, &TTextDialog::textEntered, this, [this](const QString& name) {
        if (isGroupNameFree(name))
            emit publishGameAction(makeGameAction<TGameActionAddNewVipGroup>(name));
    });
    connect(&renameGroupDialog, &TTextDialog::textEntered, this, &TVipWidgetController::onGroupNameEditedReceived);
    connect(&editDialog, &TEditVipDialogController::vipDataUpdated, this, [this](const TVipData& vip) {
        emit publishGameAction(makeGameAction<TGameActionRequestVipDataUpdate>(vip));
    });
    createWidgetItem("qrc:/qml/vipwidget.qml");
}

void TVipWidgetController::onGameSessionChanged()
{
    // What is entered there was meant for the last character.
    for (TDialogControllerBase* dialog : std::initializer_list<TDialogControllerBase*>{
             &addVipDialog, &addGroupDialog, &renameGroupDialog, &editDialog, &messageDialog})
        dialog->close();

    storage = gameSession ? gameSession->getVipStorage() : nullptr;
    model.setVipStorage(storage);
    follow(sidebarOptions, &config::TSidebarOptions::vipWidgetOptionsChanged, this,
           &TVipWidgetController::onWidgetOptionsChanged);
}

void TVipWidgetController::onVipDoubleClicked(const QString& vipName)
{
    emit publishGameAction(makeGameAction<TGameActionOpenMessageToChatChannel>(
        std::make_shared<chat::TMessageToChatChannelIdentifier>(vipName)));
}

void TVipWidgetController::onVipOrGroupClicked(const QString& vipName, const QString& groupName, int mouseButton,
                                               int keyboardModifiers)
{
    const auto provider = gameSession ? gameSession->getVipWidgetGameActionProvider() : nullptr;
    if (!provider)
        return;

    const TGameActionList actions =
        provider->entriesForVip(vipName, groupName, proxy.getView().hideOfflineVips, !proxy.showGroups());
    if (const auto action = resolveClick(*mouseMapper, {EInputContext::VipList, mouseButton, keyboardModifiers},
                                         actions, arrangeGameActionsForContextMenu(actions, contextmenus::Vip)))
        emit publishGameAction(action);
}

void TVipWidgetController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    if (!action || !storage)
        return;
    act(
        action, this, on(OpenAddVipDialog, [this] { addVipDialog.showDialog(); }),
        on(OpenAddVipGroupDialog, &TVipWidgetController::askForNewGroup),
        [this](const TGameActionOpenEditVipDialog& edited) {
            if (const TVipData vip = storage->getVipDataByName(edited.name); !vip.isEmpty())
                editDialog.showForVip(vip, storage->getVipGroups());
        },
        [this](const TGameActionOpenEditVipGroupDialog& edited) {
            renamedGroup = storage->getVipGroupByName(edited.groupName);
            if (renamedGroup.groupId != TVipGroupData::NoGroup)
                renameGroupDialog.showDialog(renamedGroup.name);
        });
    changeViewFor(action->getType());
}

void TVipWidgetController::saveWidgetOptions()
{
    const auto& view = proxy.getView();
    if (sidebarOptions)
        sidebarOptions->setVipWidgetOptions({sizeOptions(), view.sortOrder, view.hideOfflineVips, view.showGroups});
}

void TVipWidgetController::onWidgetOptionsChanged()
{
    const config::TVipWidgetOptions options = sidebarOptions->getVipWidgetOptions();
    proxy.setView({endingWithName(options.sortOrder), options.hideOfflineVips, options.showGroups});
    applySizeOptions(options);
}

void TVipWidgetController::changeViewFor(int actionType)
{
    auto view = proxy.getView();
    switch (actionType) {
    case SortVipListByName:
        putFirst(view.sortOrder, EVipSortCriterion::Name);
        break;
    case SortVipListByIcon:
        putFirst(view.sortOrder, EVipSortCriterion::Icon);
        break;
    case SortVipListByStatus:
        putFirst(view.sortOrder, EVipSortCriterion::State);
        break;
    case HideOfflineVips:
    case ShowOfflineVips:
        view.hideOfflineVips = actionType == HideOfflineVips;
        break;
    case ShowVipGroups:
    case HideVipGroups:
        view.showGroups = actionType == ShowVipGroups;
        break;
    default:
        return;
    }
    proxy.setView(view);
    saveWidgetOptions();
}

void TVipWidgetController::askForNewGroup()
{
    const int remaining = storage->getRemainingGroupSlots();
    if (remaining == 0) {
        messageDialog.showMessage(qtTrId("no_more_userdefined_groups_caption"),
                                  qtTrId("no_more_userdefined_groups_text"), createOkMessageDialogButtons());
        return;
    }
    addGroupDialog.caption = qtTrId("add_new_vip_group_caption").arg(remaining);
    addGroupDialog.showDialog();
}

bool TVipWidgetController::isGroupNameFree(const QString& name, quint8 renamed)
{
    const auto isTaken = [&](const TVipGroupData& group) {
        return group.groupId != renamed && group.name.compare(name, Qt::CaseInsensitive) == 0;
    };
    const bool isFree = std::ranges::none_of(storage->getVipGroups(), isTaken);
    if (!isFree)
        messageDialog.showMessage(qtTrId("edit_vip_groups_caption"), qtTrId("vip_group_name_taken").arg(name),
                                  createOkMessageDialogButtons());
    return isFree;
}

void TVipWidgetController::onGroupNameEditedReceived(const QString& groupName)
{
    const TVipGroupData group = std::exchange(renamedGroup, {});
    if (!isGroupNameFree(groupName, group.groupId))
        return;
    emit publishGameAction(
        makeGameAction<TGameActionRequestVipGroupUpdate>(group.groupId, groupName, group.isEditable));
}

}
