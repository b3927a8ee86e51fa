#pragma once

#include <QByteArray>

namespace velmo::qmlcomponents {

/// To be called before the application object exists, wherever letters shall look as players see them.
inline void prepareTextRendering()
{
    // Newer versions of the hinting leave small letters soft.
    qputenv("FREETYPE_PROPERTIES", "truetype:interpreter-version=35");
    // When the texture of a font grows, Qt copies it on the graphics card, where some drivers turn the letters that it
    // had into filled boxes. With this it keeps a copy in memory.
    qputenv("QT_ENABLE_GLYPH_CACHE_WORKAROUND", "1");
}

}
