#pragma once

#include "artwork/artpackage.h"
#include "artwork/picturesheets.h"
#include "pictures.h"
#include "things/thingtable.h"

namespace localworld {

/// Cuts, colours and stacks pictures as the tables ask: "campfire.*", "letter+ruby:x0.3:#ff0000". The top of
/// things/tables/grounds.txt explains what can be written.
class TPictureSource {
public:
    /// The table is asked for the pictures of things in braces, and must stay.
    explicit TPictureSource(const TThingTable& things) : things(things) {}

    /// All pictures of the recipes, which have blanks between them; at least one. Throws a std::exception for a picture
    /// or a change that doesn't exist.
    TPictures pictures(const QString& recipes) const;
    QImage picture(const QString& recipes) const { return pictures(recipes).front(); }

private:
    TPictures stacked(const QString& recipe) const;
    TPictures unchanged(const QString& name) const;
    TPictures fromSheet(const QString& sheet, const QString& place) const;
    TPictures fromArtPackage(const QString& name) const;

    const TThingTable& things;
    TArtPackage art;
    TPictureSheets sheets;
    /// Edges, doors and windows ask for the same pictures over and over.
    mutable QHash<QString, TPictures> known;
};

}
