#pragma once

#include "friends/vipstorage.h"
#include "gamewindow/dialogcontrollerbase.h"

namespace velmo::gamewindow {

/// Lets the player change a VIP's icon, note, login notice and groups. It sends nothing itself.
class TEditVipDialogController : public TDialogControllerBase {
    Q_OBJECT

public:
    using TDialogControllerBase::TDialogControllerBase;

    void showForVip(const creatures::TVipData& shownVip, std::vector<creatures::TVipGroupData> allGroups);
    void ensureItemCreated() override { createItems("qrc:/qml/EditVipDialog.qml"); }

public slots:
    void setGroupSelected(int groupId, bool selected);
    /// Emits abort when the new data equals the old.
    void onOkClicked(int icon, const QString& description, bool notify);
    void onCancelClicked();

signals:
    void vipDataUpdated(const velmo::creatures::TVipData& vip);

private:
    creatures::TVipData vip;
    /// As the dialog lists them.
    std::vector<creatures::TVipGroupData> groups;
    QSet<int> selectedGroups;
};

}
