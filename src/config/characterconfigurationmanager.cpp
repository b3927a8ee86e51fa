#include "config/characterconfigurationmanager.h"

#include "config/settingsfile.h"
#include "shared/files/velmofilesystemhelper.h"

#include <QJsonDocument>
#include <QLoggingCategory>

namespace velmo::config {
namespace {

constexpr int QuietMilliseconds = 2000;
constexpr int LongestUnsavedMilliseconds = 60000;

}

TCharacterConfigurationManager::TCharacterConfigurationManager(
    std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
    std::vector<std::shared_ptr<ICharacterConfigurationBase>> configurations)
    : fileSystemHelper(std::move(fileSystemHelper)), configurations(std::move(configurations))
{
    std::erase(this->configurations, nullptr);
    for (const auto& configuration : this->configurations) {
        connect(configuration.get(), &ICharacterConfigurationBase::configurationChangedFromUserInput, this,
                [this, storage = configuration.get()] { onStorageChanged(storage); });
    }

    saveTimer.setSingleShot(true);
    saveTimer.setInterval(QuietMilliseconds);
    connect(&saveTimer, &QTimer::timeout, this, &TCharacterConfigurationManager::saveChanged);
}

void TCharacterConfigurationManager::onPlayerCreatureLoaded(quint32 characterId)
{
    if (loaded && characterId == currentCharacter)
        return;
    save();
    load(characterId);
}

void TCharacterConfigurationManager::load(quint32 characterId)
{
    loaded = false;
    saveTimer.stop();
    changed.clear();
    unreadable.clear();
    currentCharacter = characterId;
    if (characterId == 0)
        return;

    for (const auto& configuration : configurations)
        read(*configuration);
    loaded = true;
    emit configurationLoadedForCharacter();
}

void TCharacterConfigurationManager::save()
{
    changed.clear();
    for (const auto& configuration : configurations)
        changed.insert(configuration.get());
    saveChanged();
}

void TCharacterConfigurationManager::saveChanged()
{
    saveTimer.stop();
    unsavedTime.invalidate();
    if (loaded)
        for (const ICharacterConfigurationBase* storage : changed)
            write(*storage);
    changed.clear();
}

void TCharacterConfigurationManager::onStorageChanged(const ICharacterConfigurationBase* storage)
{
    if (!loaded)
        return;
    changed.insert(storage);
    if (!unsavedTime.isValid())
        unsavedTime.start();
    if (unsavedTime.elapsed() < LongestUnsavedMilliseconds)
        saveTimer.start();
    emit configurationChangedFromUserInput();
}

void TCharacterConfigurationManager::read(ICharacterConfigurationBase& storage)
{
    try {
        const QString path = filePath(storage);
        const auto newer = unwritten.find(path);
        unreadable.insert(&storage);
        const QJsonObject settings = newer != unwritten.end()
                                         ? newer->second.object()
                                         : settingsOf(fileSystemHelper->readJsonFileOrThrow(path), path);
        unreadable.erase(&storage);
        if (!settings.isEmpty())
            storage.fromJson(settings);
    } catch (const std::exception& error) {
        qCritical() << "Error while reading character configuration." << error.what();
    }
}

void TCharacterConfigurationManager::write(const ICharacterConfigurationBase& storage)
{
    try {
        const QString path = filePath(storage);
        if (unreadable.count(&storage) != 0)
            keepUnreadableFile(path);
        unreadable.erase(&storage);
        const QJsonDocument settings(storage.toJson());
        unwritten[path] = settings;
        fileSystemHelper->writeJsonFile(path, settings);
        unwritten.erase(path);
    } catch (const std::exception& error) {
        qCritical() << "Error while writing character configuration." << error.what();
        emit savingFailed(QString::fromUtf8(error.what()));
    }
}

void TCharacterConfigurationManager::writeRest(const shared::TVelmoFileSystemHelper& files)
{
    std::erase_if(unwritten, [&files](const auto& entry) {
        try {
            files.writeJsonFile(entry.first, entry.second);
            return true;
        } catch (const std::exception& error) {
            qCritical() << "Error while writing character configuration." << error.what();
            return false;
        }
    });
}

QString TCharacterConfigurationManager::filePath(const ICharacterConfigurationBase& storage) const
{
    const QDir folder = fileSystemHelper->characterDataFolder(QString::number(currentCharacter));
    return folder.filePath(storage.configurationKey() + ".json");
}

}
