#pragma once

#include <QString>

namespace velmo::appearances {
class TAppearanceType;
}

namespace velmo::cyclopedia {

/// How the loot tracker calls an object: as the market does, if it trades it.
QString getObjectDisplayName(const appearances::TAppearanceType& type);

}
