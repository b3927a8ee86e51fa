#pragma once

#include "game/skills/skillswidgetentryupdater.h"
#include "gamewindow/inventory/playerstatuscontroller.h"

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class TStatusbarStorage;
}

namespace velmo::gamewindow {

/// The strip along one edge of the map with hit points, mana, the signs of the character's condition and some skills.
/// Its menu changes the character's TStatusbarStorage, which it follows. Without a session it is nowhere, its numbers
/// are 0, and the signs stay as they were.
class TStatusBarController : public QObject {
    Q_OBJECT
    Q_PROPERTY(DialogAnchor dialogAnchor READ getDialogAnchor NOTIFY dialogAnchorChanged)
    Q_PROPERTY(DialogStyle dialogStyle READ getDialogStyle NOTIFY dialogStyleChanged)

    Q_PROPERTY(int currentHitpoints READ getCurrentHitpoints NOTIFY hitpiontManaValuesChanged)
    Q_PROPERTY(int maxHitpoints READ getMaxHitpoints NOTIFY hitpiontManaValuesChanged)
    Q_PROPERTY(float hitpointsPercent READ getHitpointsPercent NOTIFY hitpiontManaValuesChanged)
    Q_PROPERTY(int currentMana READ getCurrentMana NOTIFY hitpiontManaValuesChanged)
    Q_PROPERTY(int maxMana READ getMaxMana NOTIFY hitpiontManaValuesChanged)
    Q_PROPERTY(float manaPercent READ getManaPercent NOTIFY hitpiontManaValuesChanged)
    Q_PROPERTY(int manaShield READ getManaShield NOTIFY hitpiontManaValuesChanged)
    Q_PROPERTY(int maxManaShield READ getMaxManaShield NOTIFY hitpiontManaValuesChanged)
    Q_PROPERTY(float manaShieldPercent READ getManaShieldPercent NOTIFY hitpiontManaValuesChanged)
    Q_PROPERTY(bool showManaShield MEMBER showManaShield NOTIFY showManaShieldChanged)

    Q_PROPERTY(QVariantList playerStates READ getPlayerStates NOTIFY playerStatesChanged)
    Q_PROPERTY(QObject* xpSkill READ getXpSkill NOTIFY skillsChanged)
    Q_PROPERTY(QList<QObject*> skillList READ getSkillList NOTIFY skillsChanged)
    Q_PROPERTY(QObject* remainingSkill READ getRemainingSkill NOTIFY skillsChanged)

public:
    // What documents call the positions and styles of TStatusbarStorage, in the same order.
    enum DialogAnchor { Invalid, Top, Bottom, Left, Right };
    Q_ENUM(DialogAnchor)
    enum DialogStyle { Default, Compact, Large, Parallel };
    Q_ENUM(DialogStyle)

    explicit TStatusBarController(std::shared_ptr<config::TClientOptions> clientOptions);

    /// May be empty.
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);

    DialogAnchor getDialogAnchor() const { return dialogAnchor; }
    DialogStyle getDialogStyle() const { return dialogStyle; }

    // The "percents" go from 0 to 1.
    int getCurrentHitpoints() const { return supplies.hitpoints.current; }
    int getMaxHitpoints() const { return supplies.hitpoints.maximum; }
    float getHitpointsPercent() const { return supplies.hitpoints.filled(); }
    int getCurrentMana() const { return supplies.mana.current; }
    int getMaxMana() const { return supplies.mana.maximum; }
    float getManaPercent() const { return supplies.mana.filled(); }
    int getManaShield() const { return supplies.shield.current; }
    int getMaxManaShield() const { return supplies.shield.maximum; }
    float getManaShieldPercent() const { return supplies.shield.filled(); }

    QVariantList getPlayerStates() const { return playerStatesSource.getPlayerStates(); }
    /// Null while it is not shown. Its additional value is the level.
    QObject* getXpSkill() const;
    /// The other shown skills in pairs; an odd one at the end is the remaining skill, which is null otherwise.
    QList<QObject*> getSkillList() const;
    QObject* getRemainingSkill() const;

    Q_INVOKABLE void requestContextMenu();
    Q_INVOKABLE void onClickedOpenStoreXPBoost();

signals:
    void dialogAnchorChanged();
    void dialogStyleChanged();
    void playerStatesChanged();
    void hitpiontManaValuesChanged();
    void showManaShieldChanged();
    /// Other skills are shown. Their values are announced by the entries.
    void skillsChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    struct TSupply {
        int current = 0;
        int maximum = 0;

        float filled() const { return maximum > 0 ? std::min(float(current) / float(maximum), 1.f) : 0; }
        bool operator==(const TSupply&) const = default;
    };
    struct TSupplies {
        TSupply hitpoints;
        TSupply mana;
        TSupply shield;

        bool operator==(const TSupplies&) const = default;
    };

    void placeIfEnabled();
    void applySettings();
    void onPlayerDataChanged();
    void updateShownEntries();
    QList<QObject*> shownSkills() const;

    const std::shared_ptr<config::TClientOptions> clientOptions;
    // Both empty without a session.
    std::shared_ptr<game::TPlayerData> playerData;
    std::shared_ptr<game::TStatusbarStorage> settings;
    shared::TQtConnectionManager sessionConnections;

    DialogAnchor dialogAnchor = Invalid;
    DialogStyle dialogStyle = Default;
    TSupplies supplies;
    bool showManaShield = false;
    TPlayerStatusController playerStatesSource;

    game::TSkillsWidgetEntryUpdater updater;
    /// One for each skill that can be shown, the experience first. Children of this controller.
    std::vector<game::TSkillsWidgetEntryData*> entries;
    std::vector<game::TSkillsWidgetEntryData*> shownEntries;
};

}
