#pragma once

#include "spritesheets.h"
#include "thingartist.h"
#include "velmoprotobuf/appearances.pb.h"

namespace localworld {

/// Makes the appearances file and its sprites out of the tables.
class TAppearancesWriter {
public:
    explicit TAppearancesWriter(const TThingTable& things);

    const velmo::protobuf::appearances::Appearances& appearances() const { return file; }
    const std::vector<TSpriteSheet>& spriteSheets() const { return sheets.all(); }
    const TThingArtist& thingArtist() const { return artist; }
    const TSpriteGrid& objectSprites(int id) const { return objects.at(id).sprites; }
    const velmo::protobuf::appearances::AppearanceFlags& flags(int id) const
    {
        return objects.at(id).appearance->flags();
    }

private:
    using TAppearance = velmo::protobuf::appearances::Appearance;
    using TFrameGroup = velmo::protobuf::appearances::FIXED_FRAME_GROUP;

    void addObjects(const TThing& thing);
    void addOutfit(const TThing& thing);
    void describe(TAppearance& appearance, const TThing& thing, int index = 0) const;
    velmo::protobuf::appearances::SpriteInfo& addFrameGroup(TAppearance& appearance, TFrameGroup group,
                                                            const TSpriteGrid& grid);
    void setSpecialIds(const TThingTable& things);

    TThingArtist artist;
    TSpriteSheets sheets;
    velmo::protobuf::appearances::Appearances file;

    struct TObject {
        TSpriteGrid sprites;
        const TAppearance* appearance;
    };
    std::map<int, TObject> objects;
};

}
