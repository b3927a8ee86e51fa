#pragma once

#include "config/hotkeyoptions.h"
#include "container/objectappearanceinstanceinfostorage.h"

namespace velmo::appearances {
class TAppearanceInstanceFactory;
}
namespace velmo::container {
class TInventoryContainer;
}
namespace velmo::game {
class IGameSession;
class TCooldownStorage;
class TPlayerData;
struct TSpellCommonInfo;
}

namespace velmo::gamewindow {

class TActionButtonController;

/// Tells buttons what one game knows about their actions: amounts and names of objects, what is worn, what the
/// character can cast and how long it must wait.
class TActionButtonUpdater : public QObject {
    Q_OBJECT

public:
    explicit TActionButtonUpdater(const game::IGameSession& session);

    container::TObjectKey objectOf(const config::THotkeyActionSetting& setting) const;
    bool knowsNameOf(const container::TObjectKey& object) const { return !objectInfos->getName(object).isEmpty(); }

    /// In smart mode the button may get the other state of its object.
    void updateState(TActionButtonController& button) const;
    void updateCooldown(TActionButtonController& button, qint64 frameTime) const;

signals:
    /// updateState may have something new to tell.
    void stateChanged();

private:
    const appearances::TAppearanceType& typeOf(quint16 objectTypeId) const;
    bool meetsNeedsOf(const game::TSpellCommonInfo& spell) const;
    bool canUse(quint16 objectTypeId) const;
    /// Of both its states.
    quint16 amountOf(const container::TObjectKey& object) const;
    const appearances::TAppearanceType& stateToShow(const appearances::TAppearanceType& type) const;
    void updateObject(TActionButtonController& button) const;

    const std::shared_ptr<const appearances::TAppearanceInstanceFactory> appearanceFactory;
    const std::shared_ptr<const container::TObjectAppearanceInstanceInfoStorage> objectInfos;
    const std::shared_ptr<const container::TInventoryContainer> inventory;
    const std::shared_ptr<const game::TPlayerData> player;
    const std::shared_ptr<const game::TCooldownStorage> cooldowns;
};

}
