#include "appearanceswriter.h"

#include "appearanceflags.h"
#include "picturechanges.h"
#include "things/thingforms.h"

namespace localworld {

using namespace velmo::protobuf::appearances;

namespace {

constexpr int MillisecondsPerPhase = 150;

/// Properties of the tables that are no flags of the appearances file.
const QStringList OwnProperties = {"race", "firm",  "short", "blades", "solid", "opening", "shut",   "phases",
                                   "head", "torso", "legs",  "detail", "dye",   "remains", "upright"};

bool isOpaque(const QImage& picture)
{
    const auto* const pixels = reinterpret_cast<const QRgb*>(picture.constBits());
    return std::all_of(pixels, pixels + picture.width() * picture.height(),
                       [](QRgb pixel) { return qAlpha(pixel) == 255; });
}

void setPhaseDuration(SpritePhase& phase, uint milliseconds)
{
    phase.set_duration_min(milliseconds);
    phase.set_duration_max(milliseconds);
}

/// "phases=40,50,60" gives each phase its milliseconds; the last number holds for the rest.
void setPhaseDurations(SpriteInfo& info, const TThing& thing)
{
    const QStringList durations = thing.value("phases").split(',', Qt::SkipEmptyParts);
    if (durations.isEmpty() || !info.has_animation())
        return;
    for (int i = 0; i < info.animation().sprite_phase_size(); ++i)
        setPhaseDuration(*info.mutable_animation()->mutable_sprite_phase(i),
                         durations.value(i, durations.last()).toUInt());
}

/// An index of the 6 x 6 x 6 colours in which the minimap is drawn.
int minimapColorOf(const QImage& picture)
{
    const QColor mean = picture.scaled(1, 1, Qt::IgnoreAspectRatio, Qt::SmoothTransformation).pixelColor(0, 0);
    const auto level = [](int value) { return (value + 25) / 51; };
    return 36 * level(mean.red()) + 6 * level(mean.green()) + level(mean.blue());
}

/// What can be seen of a sprite when it stands at the bottom right of its place on the sheet.
QRect bodyOf(const QImage& sprite, QSize place)
{
    const QSize size = sprite.size().boundedTo(place);
    return (visibleRect(sprite) & QRect({}, size))
        .translated(place.width() - size.width(), place.height() - size.height());
}

/// For each direction of a creature. Players count with their add-ons, but without their shadow: so they fit into
/// frames of twice a field's size.
void setBodies(SpriteInfo& info, const TSpriteGrid& grid)
{
    const QSize place = sheetSpriteSize(grid);
    for (int direction = 0; direction < grid.width; ++direction) {
        QRect body;
        for (int row = 0; row < grid.height; ++row) {
            const QImage& sprite = grid.sprites[std::size_t((row * grid.width + direction) * grid.layers)];
            body |= bodyOf(grid.height > 1 ? withoutShadow(sprite) : sprite, place);
        }
        auto& box = *info.add_bounding_box_per_direction();
        box.set_x(uint(body.x()));
        box.set_y(uint(body.y()));
        box.set_width(uint(body.width()));
        box.set_height(uint(body.height()));
    }
}

/// The side of the square at the bottom right that holds the body: at least a field.
uint bodySquare(const TSpriteGrid& grid)
{
    const QSize place = sheetSpriteSize(grid);
    const QRect body = bodyOf(grid.sprites[0], place);
    return uint(std::max({32, place.width() - body.x(), place.height() - body.y()}));
}

}

TAppearancesWriter::TAppearancesWriter(const TThingTable& things) : artist(things)
{
    for (const TThing& thing : things.all("object"))
        addObjects(thing);
    for (const TThing& thing : things.all("outfit"))
        addOutfit(thing);
    for (const TThing& thing : things.all("effect")) {
        auto& effect = *file.add_effect();
        describe(effect, thing);
        auto& sprites = addFrameGroup(effect, FIXED_FRAME_GROUP_OBJECT_INITIAL, artist.drawEffect(thing));
        setPhaseDurations(sprites, thing);
        // An effect is over when its animation is.
        sprites.mutable_animation()->set_loop_type(velmo::protobuf::shared::ANIMATION_LOOP_TYPE_COUNTED);
        sprites.mutable_animation()->set_loop_count(1);
    }
    for (const TThing& thing : things.all("missile")) {
        auto& missile = *file.add_missile();
        describe(missile, thing);
        addFrameGroup(missile, FIXED_FRAME_GROUP_OBJECT_INITIAL, artist.drawMissile(thing));
    }
    setSpecialIds(things);
}

void TAppearancesWriter::addObjects(const TThing& thing)
{
    for (int index = 0; index < thing.objectCount(); ++index) {
        const TSpriteGrid grid = artist.drawObject(thing, index);
        auto& object = *file.add_object();
        describe(object, thing, index);
        auto& sprites = addFrameGroup(object, FIXED_FRAME_GROUP_OBJECT_INITIAL, grid);
        setPhaseDurations(sprites, thing);
        if (sprites.has_animation())
            sprites.mutable_animation()->set_synchronized(true);

        auto& flags = *object.mutable_flags();
        if (thing.has("fullbank") && !flags.has_automap())
            flags.mutable_automap()->set_color(uint(minimapColorOf(grid.sprites[0])));
        if (flags.has_market()) {
            flags.mutable_market()->set_trade_as_object_id(object.id());
            flags.mutable_market()->set_show_as_object_id(object.id());
            flags.mutable_cyclopediaitem()->set_cyclopedia_type(object.id());
        }
        // A large one spreads over the fields beside it, and would cover who stands there.
        if (flags.corpse() && grid.sprites[0].size() != FieldPicture)
            flags.set_lying_object(true);
        objects.emplace(int(object.id()), TObject{grid, &object});
    }
}

void TAppearancesWriter::addOutfit(const TThing& thing)
{
    auto& outfit = *file.add_outfit();
    describe(outfit, thing);
    const bool isRestless = thing.manner() == QLatin1String("fly") || thing.manner() == QLatin1String("crawl");
    addFrameGroup(outfit, FIXED_FRAME_GROUP_OUTFIT_IDLE, artist.drawOutfit(thing, isRestless));
    addFrameGroup(outfit, FIXED_FRAME_GROUP_OUTFIT_MOVING, artist.drawOutfit(thing, true));
}

void TAppearancesWriter::describe(TAppearance& appearance, const TThing& thing, int index) const
{
    appearance.set_id(uint(thing.id + index));
    appearance.set_name(thing.name.toStdString());
    auto& flags = *appearance.mutable_flags();
    for (const QString& property : thing.properties) {
        if (OwnProperties.contains(property.section('=', 0, 0)))
            continue;
        if (property != QLatin1String("hooks"))
            setAppearanceFlag(flags, property);
        else if (index == JoinsEast + JoinsWest)
            flags.mutable_hook()->set_direction(velmo::protobuf::shared::HOOK_TYPE_SOUTH);
        else if (index == JoinsNorth + JoinsSouth)
            flags.mutable_hook()->set_direction(velmo::protobuf::shared::HOOK_TYPE_EAST);
    }
}

SpriteInfo& TAppearancesWriter::addFrameGroup(TAppearance& appearance, TFrameGroup group, const TSpriteGrid& grid)
{
    auto& frameGroup = *appearance.add_frame_group();
    frameGroup.set_fixed_frame_group(group);
    auto& info = *frameGroup.mutable_sprite_info();
    info.set_pattern_width(uint(grid.width));
    info.set_pattern_height(uint(grid.height));
    info.set_pattern_depth(uint(grid.depth));
    info.set_layers(uint(grid.layers));
    for (const int id : sheets.add(grid))
        info.add_sprite_id(uint(id));
    info.set_is_opaque(std::all_of(grid.sprites.begin(), grid.sprites.end(), isOpaque));
    if (group == FIXED_FRAME_GROUP_OBJECT_INITIAL)
        info.set_bounding_square(bodySquare(grid));
    else
        setBodies(info, grid);

    if (grid.phaseCount() > 1) {
        auto& animation = *info.mutable_animation();
        animation.set_loop_type(velmo::protobuf::shared::ANIMATION_LOOP_TYPE_INFINITE);
        for (int i = 0; i < grid.phaseCount(); ++i)
            setPhaseDuration(*animation.add_sprite_phase(), MillisecondsPerPhase);
    }
    return info;
}

void TAppearancesWriter::setSpecialIds(const TThingTable& things)
{
    const auto idOf = [&](const char* name) { return uint(things.object(name).id); };
    auto& ids = *file.mutable_special_meaning_appearance_ids();
    ids.set_gold_coin_id(idOf("gold coin"));
    ids.set_platinum_coin_id(idOf("platinum coin"));
    ids.set_crystal_coin_id(idOf("crystal coin"));
    ids.set_velmo_coin_id(idOf("transferable velmo coin"));
    ids.set_stamped_letter_id(idOf("stamped letter"));
    ids.set_supply_stash_id(idOf("supply stash"));
}

}
