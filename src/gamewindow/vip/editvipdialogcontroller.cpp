#include "gamewindow/vip/editvipdialogcontroller.h"

namespace velmo::gamewindow {

using namespace creatures;

void TEditVipDialogController::showForVip(const TVipData& shownVip, std::vector<TVipGroupData> allGroups)
{
    vip = shownVip;
    groups = std::move(allGroups);
    selectedGroups = {vip.groupIds.begin(), vip.groupIds.end()};
    std::ranges::sort(groups, std::less(), [](const TVipGroupData& group) { return group.name.toUpper(); });

    QVariantList groupInfos;
    for (const TVipGroupData& group : groups)
        groupInfos.append(QVariantMap{{"groupID", group.groupId},
                                      {"groupName", group.name},
                                      {"selected", selectedGroups.contains(group.groupId)}});

    destroyItems();
    ensureItemCreated();
    contentItem->setProperty("vipName", vip.name);
    contentItem->setProperty("vipIconID", vip.icon);
    contentItem->setProperty("vipDescription", vip.description);
    contentItem->setProperty("vipNotify", vip.notifyOnLogin);
    contentItem->setProperty("vipGroupInfos", groupInfos);
    show();
}

void TEditVipDialogController::setGroupSelected(int groupId, bool selected)
{
    if (selected)
        selectedGroups.insert(groupId);
    else
        selectedGroups.remove(groupId);
}

void TEditVipDialogController::onOkClicked(int icon, const QString& description, bool notify)
{
    TVipData edited{vip.id, vip.name, description, quint8(icon), notify, vip.state};
    for (const TVipGroupData& group : groups) {
        if (selectedGroups.contains(group.groupId))
            edited.groupIds.push_back(group.groupId);
    }

    if (edited == vip)
        onCancelClicked();
    else
        closeAndAnswer([&] { emit vipDataUpdated(edited); });
}

void TEditVipDialogController::onCancelClicked()
{
    closeAndAnswer([this] { emit abort(); });
}

}
