#include "qmlcomponents/objectlook.h"

namespace velmo::qmlcomponents {

using TKey = appearances::TObjectAppearanceInstanceKey;

TObjectLook::TObjectLook(const std::shared_ptr<const appearances::TAppearanceInstance>& object)
    : TObjectLook(object ? makeObjectInstanceKey(*object) : TKey())
{
}

TObjectLook::TObjectLook(const TKey& key)
    : typeId(key.typeId)
    , count(std::max<int>(1, key.count))
    , liquidType(int(key.liquidType))
    , hookDirection(int(key.hookDirection))
{
}

}
