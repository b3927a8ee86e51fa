#pragma once

#include "mappainter.h"

namespace localworld {

/// Writes into the folder:
/// - village.png: the 40 x 30 fields from (1064, 1062) on as the client shows them, without people and light
/// - village-night.png: the same with both
/// - bundle/images/start-background.png: the piece of that which lies behind the start screen
/// - bundle/images/premium/illustration-welcomeback.png: the square by day, with its people
/// - bundle/images/outfit-preview-floor.png: the ground on which outfits are shown
/// - bundle/images/options/names-preview.png: four who stand where OptionsNamesPreview.qml shows their names
/// - news/ID.png: the places that the news are about
///
/// Throws std::runtime_error when one can't be written.
void drawVillagePictures(const QString& folder, const TThingTable& things, const TLocalMap& map,
                         const TAppearancesWriter& looks);

/// All who live on these fields, on any floor, looking south.
std::vector<TPaintedPerson> personsIn(const QRect& fields, const TThingTable& things, const TLocalMap& map,
                                      const TThingArtist& artist);

}
