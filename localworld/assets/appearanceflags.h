#pragma once

class QString;

namespace velmo::protobuf::appearances {
class AppearanceFlags;
}

namespace localworld {

/// Sets a flag by the name it has in the schema: "take", "light=5,207", "market.minimum_level=20". Values in a row go
/// into the fields of a record in their order; names of enumerations are written without the part that all share.
/// Throws std::runtime_error for an unknown name or value.
void setAppearanceFlag(velmo::protobuf::appearances::AppearanceFlags& flags, const QString& property);

}
