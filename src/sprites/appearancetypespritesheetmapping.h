#pragma once

#include "sprites/spritesheetid.h"

#include <map>
#include <set>

namespace velmo::appearances {
class TAppearanceType;
enum class EAppearanceCategory;
}

namespace velmo::sprites {

/// Knows which sheets the sprites of a type lie in, so that they can be decoded before it is drawn.
class TAppearanceTypeSpritesheetMapping {
public:
    TAppearanceTypeSpritesheetMapping();

    void addAppearanceType(const appearances::TAppearanceType& type);
    /// Empty for an unknown type; throws std::out_of_range for an unknown category.
    const std::set<TSpritesheetID>& getSpritesheetIDsOfAppearanceType(quint16 typeId,
                                                                      appearances::EAppearanceCategory category) const;

private:
    std::map<appearances::EAppearanceCategory, std::map<quint16, std::set<TSpritesheetID>>> sheets;
};

}
