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

void TFriendsConfigurationPageController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    chosenSettings.forget();
    TFriendsPage::setGameSession(session);
}

void TFriendsConfigurationPageController::showDialogTab()
{
    connections.disconnectAll();
    if (!storage)
        return;
    connections.follow(storage, &TFriendsStorage::visibilitySettingsChanged, this,
                       &TFriendsConfigurationPageController::onSettingsReceived);
    connections.follow(handler, &THandler::errorReceived, this, [this] { chosenSettings.forget(); });
    showSettings();
    // The answer repeats them, unless they were changed elsewhere.
    chosenSettings.set(currentSettings());
    beginLoading();
}

void TFriendsConfigurationPageController::request()
{
    handler->requestSettings();
}

void TFriendsConfigurationPageController::onSettingsReceived()
{
    chosenSettings.receive(storage->getVisibilitySettings());
    showSettings();
    endLoading();
}

void TFriendsConfigurationPageController::showSettings()
{
    TSettings sorted = currentSettings();
    std::ranges::stable_sort(sorted, std::greater(), &TVisibilitySetting::settingType);
    settings.setEntries(std::move(sorted));
    emit areSettingsKnownChanged();
}

void TFriendsConfigurationPageController::setFriendGroupSetting(int FriendGroupID, bool ShowCharacterInfo,
                                                                bool ShowAccountInfo, bool AllowInspect)
{
    if (!handler)
        return;
    TSettings all = currentSettings();
    TVisibilitySetting chosen{EFriendGroup(FriendGroupID), ShowCharacterInfo, ShowAccountInfo, AllowInspect};
    // What everybody may see is ticked for each group, and can't be changed there.
    const TVisibilitySetting own = settingOf(all, chosen.settingType);
    const TVisibilitySetting everybody = settingOf(all, EFriendGroup::NoFriend);
    for (const auto flag : {&TVisibilitySetting::showCharacterInfo, &TVisibilitySetting::showAccountInfo,
                            &TVisibilitySetting::allowInspect})
        if (everybody.*flag && chosen.settingType != EFriendGroup::NoFriend)
            chosen.*flag = own.*flag;
    std::ranges::replace_if(
        all, [&](const auto& setting) { return setting.settingType == chosen.settingType; }, chosen);
    chosenSettings.set(all);
    showSettings();
    awaitChange();
    shared::callGuarded(this, [&] { handler->setFriendGroupSettings(chosen); });
}

}
