#pragma once

#include <memory>
#include <QImage>
#include <QMetaType>
#include <QString>

namespace velmo::shared {
class TReadOnlyMemoryBlob;
}

namespace velmo::sprites {

/// Width and height of a sheet in pixels.
constexpr int SpritesheetSize = 384;

/// The sheet's file name as the catalog lists it.
using TSpritesheetID = QString;
/// A decoded sheet.
using TSpritesheetPointer = std::shared_ptr<QImage>;
/// A sheet's file, read when it is decoded.
using TCompressedSpritesheetPointer = std::shared_ptr<shared::TReadOnlyMemoryBlob>;

/// Lets the three travel in queued signals. Harmless to call again.
void registerSpritesheetMetaTypes();

}

Q_DECLARE_METATYPE(velmo::sprites::TSpritesheetPointer)
Q_DECLARE_METATYPE(velmo::sprites::TCompressedSpritesheetPointer)
