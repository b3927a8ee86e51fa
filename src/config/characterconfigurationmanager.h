#pragma once

#include "config/icharacterconfigurationbase.h"

#include <memory>
#include <QElapsedTimer>
#include <QTimer>
#include <set>
#include <vector>

namespace velmo::shared {
class TVelmoFileSystemHelper;
}
namespace velmo::cyclopedia {
class TCyclopediaMapCharacterConfigurationStorage;
class TDamageInputStorage;
class TGainWasteStorage;
class THuntingSessionStorage;
class TImpactStorage;
class TItemPriceStorage;
class TItemTrackingStorage;
class TProgressStorage;
}
namespace velmo::game {
class TStatusbarStorage;
}
namespace velmo::questlog {
class TQuestLogStorage;
}
namespace velmo::quickloot {
class TQuickLootBlackWhitelistStorage;
}

namespace velmo::config {

class TActionBarOptions;
class TSidebarOptions;

/// A storage as its users know it and as one of the character's files. Only who hands it over needs its class.
template <typename Storage>
struct TCharacterStorage {
    TCharacterStorage() = default;
    template <std::convertible_to<std::shared_ptr<Storage>> Pointer>
    TCharacterStorage(const Pointer& storage) : storage(storage), configuration(storage)
    {
    }

    std::shared_ptr<Storage> storage;
    std::shared_ptr<ICharacterConfigurationBase> configuration;
};

/// All that is remembered for one character. What a session doesn't have may be left out.
struct TCharacterStorages {
    TCharacterStorage<cyclopedia::TItemPriceStorage> itemPrices;
    TCharacterStorage<cyclopedia::TItemTrackingStorage> itemTracking;
    TCharacterStorage<questlog::TQuestLogStorage> questLog;
    TCharacterStorage<cyclopedia::TGainWasteStorage> gainWaste;
    TCharacterStorage<cyclopedia::TImpactStorage> impact;
    TCharacterStorage<cyclopedia::TDamageInputStorage> damageInput;
    TCharacterStorage<cyclopedia::TProgressStorage> progress;
    TCharacterStorage<cyclopedia::THuntingSessionStorage> huntingSession;
    TCharacterStorage<quickloot::TQuickLootBlackWhitelistStorage> quickLootBlackWhitelist;
    TCharacterStorage<TSidebarOptions> sidebars;
    TCharacterStorage<TActionBarOptions> actionBars;
    TCharacterStorage<game::TStatusbarStorage> statusbar;
    TCharacterStorage<cyclopedia::TCyclopediaMapCharacterConfigurationStorage> cyclopediaMap;
};

/// Keeps the storages of a session's character in the character's folder, one file each. Changes are gathered:
/// they are written after two quiet seconds, or after a minute without any. Nothing is written before the
/// character's files have been read.
class TCharacterConfigurationManager : public QObject {
    Q_OBJECT

public:
    TCharacterConfigurationManager(std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                                   TCharacterStorages storages);

    /// False from the start of a load until just before configurationLoadedForCharacter.
    bool isConfigurationLoaded() const { return loaded; }

    auto getItemPriceStorage() const { return storages.itemPrices.storage; }
    auto getItemTrackingStorage() const { return storages.itemTracking.storage; }
    auto getQuestLogStorage() const { return storages.questLog.storage; }
    auto getGainWasteStorage() const { return storages.gainWaste.storage; }
    auto getImpactStorage() const { return storages.impact.storage; }
    auto getDamageInputStorage() const { return storages.damageInput.storage; }
    auto getProgressStorage() const { return storages.progress.storage; }
    auto getHuntingSessionStorage() const { return storages.huntingSession.storage; }
    auto getQuickLootBlackWhitelistStorage() const { return storages.quickLootBlackWhitelist.storage; }
    auto getSidebarOptions() const { return storages.sidebars.storage; }
    auto getActionBarOptions() const { return storages.actionBars.storage; }
    auto getStatusbarStorage() const { return storages.statusbar.storage; }
    auto getCyclopediaMapConfiguration() const { return storages.cyclopediaMap.storage; }

    /// Writes all files, changed or not; failures are logged. Call it when the session ends.
    void save();
    /// Makes a character the current one and reads its files. From 0 on, nothing is read or written.
    void load(quint32 characterId);

public slots:
    /// Saves the previous character and loads this one, unless it is the same.
    void onPlayerCreatureLoaded(quint32 characterId);

signals:
    void configurationLoadedForCharacter();
    /// Of any of the storages.
    void configurationChangedFromUserInput();

private:
    void onStorageChanged(const ICharacterConfigurationBase* storage);
    void saveChanged();
    void read(ICharacterConfigurationBase& storage);
    void write(const ICharacterConfigurationBase& storage);
    QString filePath(const ICharacterConfigurationBase& storage) const;

    std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    TCharacterStorages storages;
    std::vector<std::shared_ptr<ICharacterConfigurationBase>> configurations;
    std::set<const ICharacterConfigurationBase*> changed;
    /// Their files are kept aside before they are replaced.
    std::set<const ICharacterConfigurationBase*> unreadable;
    quint32 currentCharacter = 0;
    bool loaded = false;
    QTimer saveTimer;
    /// Runs since the first change that is not written yet.
    QElapsedTimer unsavedTime;
};

}
