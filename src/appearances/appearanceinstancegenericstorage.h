#pragma once

#include <memory>
#include <QObject>
#include <unordered_map>
#include <vector>

namespace velmo::appearances {

class TAppearanceInstance;
class TAppearanceInstanceFactory;

/// The instances that one item shows outside the map, by their serial. They belong to no field and no session.
class TAppearanceInstanceGenericStorage : public QObject {
    Q_OBJECT

public:
    explicit TAppearanceInstanceGenericStorage(std::shared_ptr<TAppearanceInstanceFactory> factory);

    const std::shared_ptr<TAppearanceInstanceFactory>& getAppearanceInstanceFactory() const { return factory; }

    void clearInstances() { instances.clear(); }
    void setInstance(std::shared_ptr<TAppearanceInstance> instance);
    /// Empty when there is none.
    std::shared_ptr<TAppearanceInstance> findInstance(quint32 serial) const;

    void setAnimated(bool isAnimated) { animated = isAnimated; }
    void advanceToTimestamp(qint64 now);
    /// Of the last frame: where the animation of a new instance starts.
    qint64 getTimestamp() const { return timestamp; }

signals:
    /// An instance shows another picture.
    void appearancesUpdated();

private:
    std::shared_ptr<TAppearanceInstanceFactory> factory;
    std::unordered_map<quint32, std::shared_ptr<TAppearanceInstance>> instances;
    bool animated = true;
    qint64 timestamp = 0;
};

/// Tells all those storages the time of every frame, as long as their items live. Items find it as a property of their
/// root context.
class TAppearanceInstanceGenericStoragesManager : public QObject {
    Q_OBJECT

public:
    static constexpr char ContextProperty[] = "AppearanceInstanceGenericStorageManager";

    explicit TAppearanceInstanceGenericStoragesManager(std::shared_ptr<TAppearanceInstanceFactory> factory);

    const std::shared_ptr<TAppearanceInstanceFactory>& getAppearanceInstanceFactory() const { return factory; }

    void registerStorage(const std::shared_ptr<TAppearanceInstanceGenericStorage>& storage);
    /// In milliseconds.
    void advanceToTimestamp(qint64 now);

private:
    std::shared_ptr<TAppearanceInstanceFactory> factory;
    std::vector<std::weak_ptr<TAppearanceInstanceGenericStorage>> storages;
    qint64 timestamp = 0;
};

}
