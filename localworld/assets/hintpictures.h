#pragma once

#include "appearanceswriter.h"
#include "map/localmap.h"

namespace localworld {

/// Writes the pictures of the dialogs that explain the game to newcomers to bundle/images/tutorialhints/ in the folder.
/// Throws std::runtime_error when one can't be written.
void drawHintPictures(const QString& folder, const TThingTable& things, const TLocalMap& map,
                      const TAppearancesWriter& looks);

}
