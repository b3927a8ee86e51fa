#include "gamewindow/friends/friendsconfigurationpagecontroller.h"

#include "shared/guardedcall.h"

#include <algorithm>

namespace velmo::gamewindow {

using namespace friends;

namespace {

TVisibilitySetting settingOf(const std::vector<TVisibilitySetting>& settings, EFriendGroup group)
{
    const auto found = std::ranges::find(settings, group, &TVisibilitySetting::settingType);
    return found == settings.end() ? TVisibilitySetting() : *found;
}

}

QHash<int, QByteArray> TVisibilitySettingsModel::roleNames() const
{
    return {{SettingType, "settingType"},
            {ShowCharacterInfo, "showCharacterInfo"},
            {ShowAccountInfo, "showAccountInfo"},
            {AllowInspect, "allowInspect"},
            {EnableShowCharacterInfo, "enableShowCharacterInfo"},
            {EnableShowAccountInfo, "enableShowAccountInfo"},
            {EnableAllowInspect, "enableAllowInspect"}};
}

QVariant TVisibilitySettingsModel::dataForEntry(const TVisibilitySetting& setting, int role) const
{
    const TVisibilitySetting everybody = settingOf(entries, EFriendGroup::NoFriend);
    const bool isForEverybody = setting.settingType == EFriendGroup::NoFriend;
    const auto isOn = [&](bool TVisibilitySetting::*flag) { return setting.*flag || everybody.*flag; };
    const auto isFree = [&](bool TVisibilitySetting::*flag) { return isForEverybody || !(everybody.*flag); };

    switch (role) {
    case SettingType:
        return int(setting.settingType);
    case ShowCharacterInfo:
        return isOn(&TVisibilitySetting::showCharacterInfo);
    case ShowAccountInfo:
        return isOn(&TVisibilitySetting::showAccountInfo);
    case AllowInspect:
        return isOn(&TVisibilitySetting::allowInspect);
    case EnableShowCharacterInfo:
        return isFree(&TVisibilitySetting::showCharacterInfo);
    case EnableShowAccountInfo:
        return isFree(&TVisibilitySetting::showAccountInfo);
    case EnableAllowInspect:
        return isFree(&TVisibilitySetting::allowInspect);
    }
    return {};
}

void TFriendsConfigurationPageController::showDialogTab()
{
    connections.disconnectAll();
    if (!storage)
        return;
    connections.follow(storage, &TFriendsStorage::visibilitySettingsChanged, this,
                       &TFriendsConfigurationPageController::refresh);
    // The boxes still show what the server has refused.
    connections.follow(handler, &THandler::errorReceived, this, &TFriendsConfigurationPageController::refresh);
    refresh();
    beginLoading();
    handler->requestSettings();
}

void TFriendsConfigurationPageController::refresh()
{
    std::vector<TVisibilitySetting> sorted = storage->getVisibilitySettings();
    std::ranges::stable_sort(sorted, std::greater(), &TVisibilitySetting::settingType);
    settings.setEntries(std::move(sorted));
    emit areSettingsKnownChanged();
    endLoading();
}

void TFriendsConfigurationPageController::setFriendGroupSetting(int FriendGroupID, bool ShowCharacterInfo,
                                                                bool ShowAccountInfo, bool AllowInspect)
{
    if (!handler)
        return;
    TVisibilitySetting chosen{EFriendGroup(FriendGroupID), ShowCharacterInfo, ShowAccountInfo, AllowInspect};
    // What everybody may see is ticked for each group, and can't be changed there.
    const auto told = storage->getVisibilitySettings();
    const TVisibilitySetting own = settingOf(told, chosen.settingType);
    const TVisibilitySetting everybody = settingOf(told, EFriendGroup::NoFriend);
    for (const auto flag : {&TVisibilitySetting::showCharacterInfo, &TVisibilitySetting::showAccountInfo,
                            &TVisibilitySetting::allowInspect})
        if (everybody.*flag && chosen.settingType != EFriendGroup::NoFriend)
            chosen.*flag = own.*flag;
    shared::callGuarded(this, [&] { handler->setFriendGroupSettings(chosen); });
}

}
