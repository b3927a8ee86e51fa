#pragma once

#include "config/icharacterconfigurationbase.h"
#include "config/sidebaroptionrecords.h"

#include <functional>

namespace velmo::config {

/// What one character's sidebars remember: their panels, which widgets are open, and one record for each kind of
/// widget. The setters emit a changed record's signal, then configurationChangedFromUserInput.
///
/// A new kind of widget adds a signal, a getter and a setter, and a row near the end of the class, before that of the
/// open widgets.
class TSidebarOptions : public ICharacterConfigurationBase {
    Q_OBJECT

public:
    /// No open list has these numbers: they are for the records of the party list and of the primary list.
    static constexpr TBattleListID PartyBattleList = 253;
    static constexpr TBattleListID PrimaryBattleList = 254;

    TSidebarOptions();

    QString configurationKey() const override { return "sidebars"; }
    QJsonObject toJson() const override;
    /// Reads all records before it emits their signals, that of the open widgets last.
    void fromJson(const QJsonObject& object) override;

    /// Panel kinds from top to bottom: 0 minimap, 1 inventory and status, 2 hit points and mana, 3 button bar.
    const std::vector<int>& getSidebarPanelsOrder() const { return panelsOrder.value; }
    void setSidebarPanelsOrder(const std::vector<int>& order) { store(panelsOrder, order); }
    const TSidebarPanelsOptions& sidebarPanelsOptions() const { return panels.value; }
    /// A change of the secure and the PvP mode alone is stored silently.
    void setSidebarPanelsOptions(const TSidebarPanelsOptions& options);
    const TSidebarWidgetsManagerOptions& getSidebarWidgetsManagerOptions() const { return widgetsManager.value; }
    void setSidebarWidgetsManagerOptions(const TSidebarWidgetsManagerOptions& o) { store(widgetsManager, o); }

    const TSkillsWidgetOptions& getSkillsWidgetOptions() const { return skills.value; }
    void setSkillsWidgetOptions(const TSkillsWidgetOptions& options) { store(skills, options); }
    const TSpellListWidgetOptions& getSpellListWidgetOptions() const { return spellList.value; }
    void setSpellListWidgetOptions(const TSpellListWidgetOptions& options) { store(spellList, options); }
    const TVipWidgetOptions& getVipWidgetOptions() const { return vip.value; }
    void setVipWidgetOptions(const TVipWidgetOptions& options) { store(vip, options); }
    const TSidebarWidgetOptions& getUnjustifiedPointsWidgetOptions() const { return unjustifiedPoints.value; }
    void setUnjustifiedPointsWidgetOptions(const TSidebarWidgetOptions& o) { store(unjustifiedPoints, o); }
    const TSidebarWidgetOptions& getPreyWidgetOptions() const { return prey.value; }
    void setPreyWidgetOptions(const TSidebarWidgetOptions& options) { store(prey, options); }
    const TSidebarWidgetOptions& getQuestTrackerWidgetOptions() const { return questTracker.value; }
    void setQuestTrackerWidgetOptions(const TSidebarWidgetOptions& options) { store(questTracker, options); }
    const TBestiaryTrackerWidgetOptions& getBestiaryTrackerWidgetOptions() const { return bestiaryTracker.value; }
    void setBestiaryTrackerWidgetOptions(const TBestiaryTrackerWidgetOptions& o) { store(bestiaryTracker, o); }
    const TTournamentLeaderboardWidgetOptions& getTournamentLeaderboardWidgetOptions() const
    {
        return leaderboard.value;
    }
    void setTournamentLeaderboardWidgetOptions(const TTournamentLeaderboardWidgetOptions& o) { store(leaderboard, o); }

    const TSidebarWidgetOptions& getAnalyticsSelectorWidgetOptions() const { return analyticsSelector.value; }
    void setAnalyticsSelectorWidgetOptions(const TSidebarWidgetOptions& o) { store(analyticsSelector, o); }
    const TSidebarWidgetOptions& getProgressAnalyserWidgetOptions() const { return progressAnalyser.value; }
    void setProgressAnalyserWidgetOptions(const TSidebarWidgetOptions& o) { store(progressAnalyser, o); }
    const TSidebarWidgetOptions& getLootAnalyserWidgetOptions() const { return lootAnalyser.value; }
    void setLootAnalyserWidgetOptions(const TSidebarWidgetOptions& options) { store(lootAnalyser, options); }
    const TSidebarWidgetOptions& getWasteAnalyserWidgetOptions() const { return wasteAnalyser.value; }
    void setWasteAnalyserWidgetOptions(const TSidebarWidgetOptions& options) { store(wasteAnalyser, options); }
    const TSidebarWidgetOptions& getLootTrackerWidgetOptions() const { return lootTracker.value; }
    void setLootTrackerWidgetOptions(const TSidebarWidgetOptions& options) { store(lootTracker, options); }
    const TSidebarWidgetOptions& getImpactAnalyserWidgetOptions() const { return impactAnalyser.value; }
    void setImpactAnalyserWidgetOptions(const TSidebarWidgetOptions& options) { store(impactAnalyser, options); }
    const TSidebarWidgetOptions& getDamageInputAnalyserWidgetOptions() const { return damageInputAnalyser.value; }
    void setDamageInputAnalyserWidgetOptions(const TSidebarWidgetOptions& o) { store(damageInputAnalyser, o); }
    const TSidebarWidgetOptions& getHuntingSessionAnalyserWidgetOptions() const { return huntingSession.value; }
    void setHuntingSessionAnalyserWidgetOptions(const TSidebarWidgetOptions& o) { store(huntingSession, o); }
    const TSidebarWidgetOptions& getPartyHuntAnalyserWidgetOptions() const { return partyHuntAnalyser.value; }
    void setPartyHuntAnalyserWidgetOptions(const TSidebarWidgetOptions& o) { store(partyHuntAnalyser, o); }

    const TDepotSearchWidgetOptions& getDepotSearchWidgetOptions() const { return depotSearch.value; }
    void setDepotSearchWidgetOptions(const TDepotSearchWidgetOptions& options) { store(depotSearch, options); }
    const TNpcTradeOptions& getNpcTradeOptions() const { return npcTrade.value; }
    void setNpcTradeOptions(const TNpcTradeOptions& options) { store(npcTrade, options); }
    /// By container id.
    const std::map<quint8, TSidebarWidgetOptions>& getOptionsForAllContainers() const { return containers.value; }
    void setOptionsForAllContainers(const std::map<quint8, TSidebarWidgetOptions>& o) { store(containers, o); }

    // Of the battle lists' records exactly one is the primary list's and exactly one the party list's. Who removes one
    // of these stores it again as PrimaryBattleList or PartyBattleList.
    using TBattleLists = std::map<TBattleListID, TBattleListWidgetOptions>;
    const TBattleLists& getBattleListWidgetOptions() const { return battleLists.value; }
    const TBattleListWidgetOptions& getPrimaryBattleListWidgetOptions() const;
    /// Stores and signals without comparing.
    void setBattleListWidgetOptions(TBattleListID battleList, const TBattleListWidgetOptions& options);
    void removeBattleListWidgetOptions(TBattleListID battleList);
    void setAllBattleListWidgetOptions(const TBattleLists& options);
    /// Moves the primary list's record to another number.
    void setPrimaryBattleList(TBattleListID battleList);
    /// Moves the party list's record to another number.
    void setPartyBattleList(TBattleListID battleList);

signals:
    void sidebarPanelsManagerOptionsChanged();
    void sidebarPanelsOptionsChanged();
    void sidebarWidgetsManagerOptionsChanged();

    void skillsWidgetOptionsChanged();
    void spellListWidgetOptionsChanged();
    void vipWidgetOptionsChanged();
    void unjustifiedPointsWidgetOptionsChanged();
    void preyWidgetOptionsChanged();
    void questTrackerWidgetOptionsChanged();
    void bestiaryTrackerWidgetOptionsChanged();
    void tournamentLeaderboardWidgetOptionsChanged();

    void analyticsSelectorWidgetOptionsChanged();
    void progressAnalyserWidgetOptionsChanged();
    void lootAnalyserWidgetOptionsChanged();
    void wasteAnalyserWidgetOptionsChanged();
    void lootTrackerWidgetOptionsChanged();
    void impactAnalyserWidgetOptionsChanged();
    void damageInputAnalyserWidgetOptionsChanged();
    void huntingSessionAnalyserWidgetOptionsChanged();
    void partyHuntAnalyserhWidgetOptionsChanged();

    void depotSearchWidgetOptionsChanged();
    void npcTradeOptionsChanged();
    void optionsForAllContainersChanged();
    void battleListWidgetOptionsChanged(quint8 battleList);

private:
    using TSignal = void (TSidebarOptions::*)();

    /// One entry of the file. The records enter themselves into the list that fromJson and toJson walk.
    struct TRecordBase {
        TRecordBase(std::vector<TRecordBase*>& records, const char* key, TSignal changed);
        virtual ~TRecordBase() = default;
        virtual void read(const QJsonValue& json) = 0;
        virtual QJsonValue write() const = 0;

        const char* key;
        TSignal changed;
    };

    template <typename Value>
    struct TRecord : TRecordBase {
        using TRecordBase::TRecordBase;
        void read(const QJsonValue& json) override
        {
            value = {};
            readValue(json, value);
        }
        QJsonValue write() const override { return writeValue(value); }

        Value value{};
    };

    template <typename Value>
    void store(TRecord<Value>& record, const Value& value)
    {
        if (record.value == value)
            return;
        record.value = value;
        emit std::invoke(record.changed, this);
        emit configurationChangedFromUserInput();
    }

    void makeBattleListFlagsUnique();
    void emitBattleListsChanged();

    using T = TSidebarOptions;
    std::vector<TRecordBase*> records;
    TRecord<std::vector<int>> panelsOrder{records, "sidebarPanelsOrder", &T::sidebarPanelsManagerOptionsChanged};
    TRecord<TSidebarPanelsOptions> panels{records, "sidebarPanelsOptions", &T::sidebarPanelsOptionsChanged};
    TRecord<TSkillsWidgetOptions> skills{records, "skillsWidgetOptions", &T::skillsWidgetOptionsChanged};
    TRecord<TSpellListWidgetOptions> spellList{records, "spellListWidgetOptions", &T::spellListWidgetOptionsChanged};
    TRecord<TVipWidgetOptions> vip{records, "vipWidgetOptions", &T::vipWidgetOptionsChanged};
    TRecord<TSidebarWidgetOptions> unjustifiedPoints{records, "unjustifiedPointsWidgetOptions",
                                                     &T::unjustifiedPointsWidgetOptionsChanged};
    TRecord<TSidebarWidgetOptions> prey{records, "preyWidgetOptions", &T::preyWidgetOptionsChanged};
    TRecord<TSidebarWidgetOptions> questTracker{records, "questTrackerWidgetOptions",
                                                &T::questTrackerWidgetOptionsChanged};
    TRecord<TBestiaryTrackerWidgetOptions> bestiaryTracker{records, "bestiaryTrackerWidgetOptions",
                                                           &T::bestiaryTrackerWidgetOptionsChanged};
    TRecord<TTournamentLeaderboardWidgetOptions> leaderboard{records, "tournamentLeaderboardWidgetOptions",
                                                             &T::tournamentLeaderboardWidgetOptionsChanged};
    TRecord<TSidebarWidgetOptions> analyticsSelector{records, "analyticsSelectorOptions",
                                                     &T::analyticsSelectorWidgetOptionsChanged};
    TRecord<TSidebarWidgetOptions> progressAnalyser{records, "progressAnalyserWidgetOptions",
                                                    &T::progressAnalyserWidgetOptionsChanged};
    TRecord<TSidebarWidgetOptions> lootAnalyser{records, "lootAnalyserWidgetOptions",
                                                &T::lootAnalyserWidgetOptionsChanged};
    TRecord<TSidebarWidgetOptions> wasteAnalyser{records, "supplyAnalyserWidgetOptions",
                                                 &T::wasteAnalyserWidgetOptionsChanged};
    TRecord<TSidebarWidgetOptions> lootTracker{records, "lootTrackerWidgetOptions",
                                               &T::lootTrackerWidgetOptionsChanged};
    TRecord<TSidebarWidgetOptions> impactAnalyser{records, "impactAnalyserWidgetOptions",
                                                  &T::impactAnalyserWidgetOptionsChanged};
    TRecord<TSidebarWidgetOptions> damageInputAnalyser{records, "damageInputAnalyserWidgetOptions",
                                                       &T::damageInputAnalyserWidgetOptionsChanged};
    TRecord<TSidebarWidgetOptions> huntingSession{records, "huntingSessionAnalyserWidgetOptions",
                                                  &T::huntingSessionAnalyserWidgetOptionsChanged};
    TRecord<TSidebarWidgetOptions> partyHuntAnalyser{records, "partyHuntAnalyserWidgetOptions",
                                                     &T::partyHuntAnalyserhWidgetOptionsChanged};
    TRecord<TDepotSearchWidgetOptions> depotSearch{records, "depotSearchWidgetOptions",
                                                   &T::depotSearchWidgetOptionsChanged};
    TRecord<TNpcTradeOptions> npcTrade{records, "npcTradeOptions", &T::npcTradeOptionsChanged};
    TRecord<std::map<quint8, TSidebarWidgetOptions>> containers{records, "optionsForAllContainers",
                                                                &T::optionsForAllContainersChanged};
    TRecord<TBattleLists> battleLists{records, "battleListsOptions", &T::emitBattleListsChanged};
    /// Last: its signal makes the sidebars open widgets, which need their records.
    TRecord<TSidebarWidgetsManagerOptions> widgetsManager{records, "sidebarWidgetsManagerOptions",
                                                          &T::sidebarWidgetsManagerOptionsChanged};
};

}
