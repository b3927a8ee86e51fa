#pragma once

#include "appearances/appearancetype.h"
#include "sprites/spritesheetid.h"

#include <map>
#include <mutex>
#include <QObject>
#include <set>

namespace velmo::sprites {
class TAppearanceTypeSpritesheetMapping;
}

namespace velmo::appearances {

struct TAppearanceTypeKey {
    quint16 id = 0;
    EAppearanceCategory category = EAppearanceCategory::Objects;

    friend auto operator<=>(const TAppearanceTypeKey&, const TAppearanceTypeKey&) = default;
};

/// Counts the instances of each type and asks for a type's sprite sheets when its first instance appears, so that
/// they are decoded before they are drawn.
class TAppearanceInstanceTracker : public QObject {
    Q_OBJECT

public:
    explicit TAppearanceInstanceTracker(std::shared_ptr<const sprites::TAppearanceTypeSpritesheetMapping> mapping);

    virtual void increaseInstanceCount(const TAppearanceTypeKey& type);
    /// Asks for the sheets again, so that they stay decoded while they are in use.
    virtual void requestSpritesheetsForTypes(const std::set<TAppearanceTypeKey>& types);
    virtual void decreaseInstanceCount(const TAppearanceTypeKey& type);
    virtual int getInstanceCount(const TAppearanceTypeKey& type) const;

signals:
    void loadSpritesheetWithID(const velmo::sprites::TSpritesheetID& SpritesheetID);

private:
    std::map<TAppearanceTypeKey, int> instanceCounts;
    mutable std::mutex instanceCountsMutex;
    std::shared_ptr<const sprites::TAppearanceTypeSpritesheetMapping> mapping;
};

}
