#pragma once

#include "things/thingtable.h"

namespace localworld {

/// Draws the classes of the bestiary into the folder's "bundle", each as a creature. Throws std::runtime_error when the
/// file can't be written.
void drawClassPictures(const QString& folder, const TThingTable& things);

}
