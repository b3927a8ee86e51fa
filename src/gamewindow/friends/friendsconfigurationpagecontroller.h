#pragma once

#include "gamewindow/friends/friendspage.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

namespace velmo::gamewindow {

/// What each group may see. What everybody may see can't be kept from a single group.
class TVisibilitySettingsModel : public shared::TSimpleVectorAbstractListModel<friends::TVisibilitySetting> {
public:
    enum ERole {
        SettingType = Qt::UserRole + 1,
        ShowCharacterInfo,
        ShowAccountInfo,
        AllowInspect,
        EnableShowCharacterInfo,
        EnableShowAccountInfo,
        EnableAllowInspect
    };

    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const friends::TVisibilitySetting& setting, int role) const override;
};

/// The page on which the player decides what others see of his account.
class TFriendsConfigurationPageController : public TFriendsPage {
    Q_OBJECT
    Q_PROPERTY(QObject* friendSettings READ getFriendSettings CONSTANT)
    /// Each choice goes out with all others of its group, so until the server has told them there is none.
    Q_PROPERTY(bool areSettingsKnown READ areSettingsKnown NOTIFY areSettingsKnownChanged)

public:
    void showDialogTab() override;

    QObject* getFriendSettings() { return &settings; }
    bool areSettingsKnown() const { return storage && storage->areVisibilitySettingsKnown(); }
    Q_INVOKABLE void setFriendGroupSetting(int FriendGroupID, bool ShowCharacterInfo, bool ShowAccountInfo,
                                           bool AllowInspect);

signals:
    void areSettingsKnownChanged();

private:
    void refresh();

    TVisibilitySettingsModel settings;
};

}
