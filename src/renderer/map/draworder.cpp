#include "renderer/map/draworder.h"

#include "appearances/appearancetype.h"
#include "renderer/projection.h"
#include "worldmap/protocolareas.h"

#include <numeric>

namespace velmo::renderer {

using appearances::EAppearanceCategory;

namespace {

struct TPlaceOfClass {
    EDrawLayer layer;
    /// Among the classes on one field.
    quint8 rank;
};

constexpr TPlaceOfClass Places[] = {
    {EDrawLayer::Missiles, 8},   // Missile
    {EDrawLayer::TopEffects, 0}, // TopEffect
    {EDrawLayer::Effects, 7},    // Effect
    {EDrawLayer::Objects, 6},    // Top
    {EDrawLayer::Objects, 5},    // Creature
    {EDrawLayer::Objects, 3},    // LyingObject
    {EDrawLayer::Objects, 3},    // Object
    {EDrawLayer::Objects, 2},    // Bottom
    {EDrawLayer::Ground, 1},     // Clip
    {EDrawLayer::Ground, 0},     // Ground
};

/// The key has room for 4096 columns and rows; these keep the place where it wraps around out of the inhabited world.
constexpr int ColumnBias = 896;
constexpr int RowBias = 1792;
constexpr int CoordinateMask = 4095;

}

EDrawClass getDrawClass(const appearances::TAppearanceType* type, bool creature)
{
    if (!type)
        return EDrawClass::Ground;
    if (type->category == EAppearanceCategory::Effects)
        return type->topeffect ? EDrawClass::TopEffect : EDrawClass::Effect;
    if (type->category == EAppearanceCategory::Missiles)
        return EDrawClass::Missile;
    if (type->top)
        return EDrawClass::Top;
    if (creature)
        return EDrawClass::Creature;
    if (type->bottom)
        return EDrawClass::Bottom;
    if (type->clip)
        return EDrawClass::Clip;
    if (type->bank)
        return EDrawClass::Ground;
    return type->lyingObject ? EDrawClass::LyingObject : EDrawClass::Object;
}

bool isLargeSprite(QSize size, const QRect& boundingRect)
{
    return size.width() - boundingRect.left() > FieldPixels || size.height() - boundingRect.top() > FieldPixels;
}

quint64 calculateSortKey(const TAppearanceInstanceSpriteDrawCommandInfoFull& draw)
{
    auto [layer, rank] = Places[int(draw.drawClass)];
    if (layer == EDrawLayer::Ground && draw.large)
        layer = EDrawLayer::Objects;
    const int column = (draw.field.x + ColumnBias) & CoordinateMask;
    const int row = (draw.field.y + RowBias) & CoordinateMask;

    quint64 key = 0;
    const auto append = [&key](int value, int bits) { key = key << bits | (quint64(value) & ((1u << bits) - 1)); };
    append(worldmap::DeepestFloor - draw.field.z, 4);
    append(int(layer), 3);
    append(column + row, 13);
    append(column, 12);
    append(rank, 4);
    append(layer == EDrawLayer::TopEffects ? ~draw.stackPosition : draw.stackPosition, 8);
    append(draw.subPosition, 4);
    append(draw.part, 2);
    return key;
}

/// Digit by digit from the lowest: for thousands of sprites several times as fast as comparing them.
void sortByKey(std::vector<TKeyedDraw>& draws, std::vector<TKeyedDraw>& room)
{
    constexpr int KeyBits = 50;
    constexpr int DigitBits = 10;

    room.resize(draws.size());
    for (int shift = 0; shift < KeyBits; shift += DigitBits) {
        std::array<quint32, 1 << DigitBits> places{};
        const auto placeOf = [&](const TKeyedDraw& draw) -> quint32& {
            return places[(draw.key >> shift) % places.size()];
        };
        for (const TKeyedDraw& draw : draws)
            ++placeOf(draw);
        std::exclusive_scan(places.begin(), places.end(), places.begin(), 0u);
        for (const TKeyedDraw& draw : draws)
            room[placeOf(draw)++] = draw;
        draws.swap(room);
    }
}

}
