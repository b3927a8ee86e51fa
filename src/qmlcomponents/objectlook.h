#pragma once

#include "appearances/objectappearanceinstance.h"

#include <memory>
#include <QObject>

namespace velmo::qmlcomponents {

/// What a document needs to draw an object: ContainerSlot takes it whole.
class TObjectLook {
    Q_GADGET
    Q_PROPERTY(int typeId MEMBER typeId)
    Q_PROPERTY(int count MEMBER count)
    Q_PROPERTY(int liquidType MEMBER liquidType)
    Q_PROPERTY(int hookDirection MEMBER hookDirection)

public:
    TObjectLook() = default;
    /// The object can be missing.
    explicit TObjectLook(const std::shared_ptr<const appearances::TAppearanceInstance>& object);
    explicit TObjectLook(const appearances::TObjectAppearanceInstanceKey& key);

    bool operator==(const TObjectLook&) const = default;

    /// 0 for nothing.
    int typeId = 0;
    int count = 1;
    // Enumerators of ObjectAppearanceInstance.
    int liquidType = 0;
    int hookDirection = 0;
};

}

Q_DECLARE_METATYPE(velmo::qmlcomponents::TObjectLook)
