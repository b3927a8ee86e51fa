#pragma once

#include "config/icharacterconfigurationbase.h"

#include <map>
#include <memory>
#include <QElapsedTimer>
#include <QJsonDocument>
#include <QTimer>
#include <set>
#include <vector>

namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::config {

/// Keeps the storages of a session's character in the character's folder, one file each. Changes are gathered:
/// they are written after two quiet seconds, or after a minute without any. Nothing is written before the
/// character's files have been read.
class TCharacterConfigurationManager : public QObject {
    Q_OBJECT

public:
    /// The files are read in the order of the list. Empty pointers in it are left out.
    TCharacterConfigurationManager(std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                                   std::vector<std::shared_ptr<ICharacterConfigurationBase>> configurations);

    /// Becomes true just before configurationLoadedForCharacter.
    bool isConfigurationLoaded() const { return loaded; }

    /// Writes all files, changed or not. Call it when the session ends.
    void save();
    /// Makes a character the current one and reads its files. 0 is no character: nothing is read or written then.
    void load(quint32 characterId);
    /// Tries again to write what no session could. To be called before the client ends.
    static void writeRest(const shared::TVelmoFileSystemHelper& files);

public slots:
    /// Saves the previous character and loads this one, unless it is the same.
    void onPlayerCreatureLoaded(quint32 characterId);

signals:
    void configurationLoadedForCharacter();
    /// Of any of the storages.
    void configurationChangedFromUserInput();
    void savingFailed(const QString& reason);

private:
    void onStorageChanged(const ICharacterConfigurationBase* storage);
    void saveChanged();
    void read(ICharacterConfigurationBase& storage);
    void write(const ICharacterConfigurationBase& storage);
    QString filePath(const ICharacterConfigurationBase& storage) const;

    /// Of all characters, by path: a disk that was full may have room again after the session.
    static inline std::map<QString, QJsonDocument> unwritten;

    std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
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
