#pragma once

#include "appearances/appearancesmanager.h"
#include "sprites/spritesheetsmetadatamanager.h"
#include "velmoprotobuf/appearances.pb.h"

/// An appearances file in the making, with what a test needs in it. Sprites 1 to 144 lie in "sheet-1", 145 to 288 in
/// "sheet-2", all 32 x 32 pixels.
class TAppearancesFile {
public:
    using Appearance = velmo::protobuf::appearances::Appearance;
    using SpriteInfo = velmo::protobuf::appearances::SpriteInfo;

    velmo::protobuf::appearances::Appearances message;
    std::shared_ptr<velmo::sprites::TSpritesheetsMetadataManager> sheets =
        std::make_shared<velmo::sprites::TSpritesheetsMetadataManager>();

    TAppearancesFile()
    {
        sheets->addSpritesheet("sheet-1", 1, 144, 0);
        sheets->addSpritesheet("sheet-2", 145, 288, 0);
        // No file loads without this effect.
        addEffect(13, 2);
    }

    /// A group without sprites: addSprites adds them when the sizes are as wanted.
    static SpriteInfo& addGroup(Appearance& appearance, velmo::protobuf::appearances::FIXED_FRAME_GROUP kind,
                                quint32 width = 1, quint32 height = 1, quint32 layers = 1)
    {
        auto* const group = appearance.add_frame_group();
        group->set_fixed_frame_group(kind);
        auto* const info = group->mutable_sprite_info();
        info->set_pattern_width(width);
        info->set_pattern_height(height);
        info->set_pattern_depth(1);
        info->set_layers(layers);
        return *info;
    }

    /// The sprites have consecutive ids; a phase lasts 100 ms.
    static SpriteInfo& addSprites(SpriteInfo& info, quint32 firstSprite, quint32 phases = 1)
    {
        const quint32 count =
            info.pattern_width() * info.pattern_height() * info.pattern_depth() * info.layers() * phases;
        for (quint32 i = 0; i < count; ++i)
            info.add_sprite_id(firstSprite + i);
        for (quint32 i = 0; phases > 1 && i < phases; ++i) {
            auto* const animation = info.mutable_animation();
            animation->set_loop_type(velmo::protobuf::shared::ANIMATION_LOOP_TYPE_INFINITE);
            auto* const phase = animation->add_sprite_phase();
            phase->set_duration_min(100);
            phase->set_duration_max(100);
        }
        return info;
    }

    /// These have one sprite for each phase.
    Appearance& addObject(quint32 id, quint32 phases = 1) { return add(*message.add_object(), id, phases); }
    Appearance& addEffect(quint32 id, quint32 phases = 1) { return add(*message.add_effect(), id, phases); }
    Appearance& addMissile(quint32 id) { return add(*message.add_missile(), id, 1); }

    /// Without any group.
    Appearance& addOutfit(quint32 id)
    {
        auto& outfit = *message.add_outfit();
        outfit.set_id(id);
        return outfit;
    }

    QByteArray bytes() const { return QByteArray::fromStdString(message.SerializeAsString()); }

    std::shared_ptr<velmo::appearances::TAppearancesManager> load() const
    {
        auto manager = std::make_shared<velmo::appearances::TAppearancesManager>();
        manager->loadAppearances(bytes(), sheets);
        manager->finishLoading();
        return manager;
    }

private:
    static Appearance& add(Appearance& appearance, quint32 id, quint32 phases)
    {
        appearance.set_id(id);
        addSprites(addGroup(appearance, velmo::protobuf::appearances::FIXED_FRAME_GROUP_OBJECT_INITIAL), id, phases);
        return appearance;
    }
};
