#include "appearances/appearancetype.h"

#include "appearances/appearancetypespritesinfo.h"
#include "appearances/specialappearances.h"
#include "shared/colors.h"
#include "velmoprotobuf/appearances.pb.h"

#include <algorithm>
#include <stdexcept>

namespace velmo::appearances {

using protobuf::appearances::Appearance;
using protobuf::appearances::AppearanceFlagMarket;
using protobuf::appearances::AppearanceFlagNPC;
using protobuf::appearances::AppearanceFlags;
using protobuf::appearances::FrameGroup;

namespace {

constexpr struct {
    bool TAppearanceType::*member;
    bool (AppearanceFlags::*isSet)() const;
} Flags[] = {
    {&TAppearanceType::bank, &AppearanceFlags::has_bank},
    {&TAppearanceType::clip, &AppearanceFlags::clip},
    {&TAppearanceType::bottom, &AppearanceFlags::bottom},
    {&TAppearanceType::top, &AppearanceFlags::top},
    {&TAppearanceType::container, &AppearanceFlags::container},
    {&TAppearanceType::cumulative, &AppearanceFlags::cumulative},
    {&TAppearanceType::usable, &AppearanceFlags::usable},
    {&TAppearanceType::forceuse, &AppearanceFlags::forceuse},
    {&TAppearanceType::multiuse, &AppearanceFlags::multiuse},
    {&TAppearanceType::write, &AppearanceFlags::has_write},
    {&TAppearanceType::writeOnce, &AppearanceFlags::has_write_once},
    {&TAppearanceType::wrap, &AppearanceFlags::has_wrap},
    {&TAppearanceType::unwrap, &AppearanceFlags::has_unwrap},
    {&TAppearanceType::topeffect, &AppearanceFlags::topeffect},
    {&TAppearanceType::corpse, &AppearanceFlags::corpse},
    {&TAppearanceType::playerCorpse, &AppearanceFlags::player_corpse},
    {&TAppearanceType::liquidpool, &AppearanceFlags::liquidpool},
    {&TAppearanceType::liquidcontainer, &AppearanceFlags::liquidcontainer},
    {&TAppearanceType::unpass, &AppearanceFlags::unpass},
    {&TAppearanceType::unmove, &AppearanceFlags::unmove},
    {&TAppearanceType::unsight, &AppearanceFlags::unsight},
    {&TAppearanceType::avoid, &AppearanceFlags::avoid},
    {&TAppearanceType::noMovementAnimation, &AppearanceFlags::no_movement_animation},
    {&TAppearanceType::take, &AppearanceFlags::take},
    {&TAppearanceType::hang, &AppearanceFlags::hang},
    {&TAppearanceType::ammo, &AppearanceFlags::ammo},
    {&TAppearanceType::rotate, &AppearanceFlags::rotate},
    {&TAppearanceType::dontHide, &AppearanceFlags::dont_hide},
    {&TAppearanceType::translucent, &AppearanceFlags::translucent},
    {&TAppearanceType::lyingObject, &AppearanceFlags::lying_object},
    {&TAppearanceType::fullbank, &AppearanceFlags::fullbank},
    {&TAppearanceType::ignoreLook, &AppearanceFlags::ignore_look},
};

constexpr quint32 FirstLenshelp = 1100;
constexpr quint32 LastLenshelp = 1112;

void readFlags(TAppearanceType& type, const AppearanceFlags& flags)
{
    for (const auto& flag : Flags)
        type.*flag.member = (flags.*flag.isSet)();

    type.waypoints = quint16(flags.bank().waypoints());
    type.elevation = quint8(flags.height().elevation());
    type.shiftX = int(flags.shift().x());
    type.shiftY = int(flags.shift().y());
    if (flags.has_hook())
        type.hookDirection = EHookDirection(flags.hook().direction());
    if (flags.has_light()) {
        type.lightBrightness = quint8(flags.light().brightness());
        type.lightColor = shared::colorFromEightBitIndex(quint8(flags.light().color()));
    }
    if (flags.has_automap())
        type.automapColor = shared::colorFromEightBitIndex(quint8(flags.automap().color()));
    if (flags.lenshelp().id() >= FirstLenshelp && flags.lenshelp().id() <= LastLenshelp)
        type.lenshelp = int(flags.lenshelp().id());
    if (flags.has_clothes())
        type.clothesSlot = quint16(flags.clothes().slot());
    if (flags.has_default_action())
        type.defaultAction = EPlayerAction(flags.default_action().action());
    if (flags.has_changedtoexpire())
        type.formerObjectTypeId = quint16(flags.changedtoexpire().former_object_typeid());
    if (flags.has_cyclopediaitem()) {
        type.cyclopediaType = quint16(flags.cyclopediaitem().cyclopedia_type());
        type.objectCategory = EObjectCategory::Unsorted;
    }
}

EFrameGroup frameGroupOf(const FrameGroup& message)
{
    switch (message.fixed_frame_group()) {
    case protobuf::appearances::FIXED_FRAME_GROUP_OUTFIT_IDLE:
        return EFrameGroup::OutfitIdle;
    case protobuf::appearances::FIXED_FRAME_GROUP_OUTFIT_MOVING:
        return EFrameGroup::OutfitMoving;
    case protobuf::appearances::FIXED_FRAME_GROUP_OBJECT_INITIAL:
        return EFrameGroup::ObjectInitial;
    }
    return EFrameGroup::Other;
}

bool fitsItsPatterns(const TAppearanceTypeSpritesInfo& info)
{
    const quint32 spritesPerPhase = info.patternWidth * info.patternHeight * info.patternDepth * info.layers;
    return spritesPerPhase != 0 && info.sprites.size() % spritesPerPhase == 0;
}

void readFrameGroups(TAppearanceType& type, const Appearance& message, sprites::TSpritesheetsMetadataManager& sheets)
{
    for (const auto& group : message.frame_group()) {
        auto info = makeAppearanceTypeSpritesInfo(group.sprite_info(), sheets);
        if (!fitsItsPatterns(*info))
            info = TAppearanceTypeSpritesInfo::fallback();
        type.allFramesOpaque = type.allFramesOpaque && info->isOpaque;
        type.setFrameGroup(frameGroupOf(group), std::move(info));
    }
}

std::shared_ptr<TAppearanceMarketProperties> makeMarketProperties(const QString& name,
                                                                  const AppearanceFlagMarket& message)
{
    auto properties = std::make_shared<TAppearanceMarketProperties>();
    properties->name = name.isEmpty() ? qtTrId("dummy_unknown") : name;
    properties->category = EObjectCategory(message.category());
    properties->showAsObjectId = quint16(message.show_as_object_id());
    properties->minimumLevel = quint16(message.minimum_level());
    for (const int profession : message.restrict_to_profession()) {
        if (profession < protobuf::shared::PLAYER_PROFESSION_NONE ||
            profession > protobuf::shared::PLAYER_PROFESSION_DRUID)
            throw std::runtime_error("unhandled enum value");
        properties->restrictToProfessions.push_back(quint8(profession));
    }
    return properties;
}

TNpcTradeData makeNpcTradeData(const AppearanceFlagNPC& message)
{
    TNpcTradeData entry;
    entry.name = QString::fromStdString(message.name());
    entry.locations = {QString::fromStdString(message.location())};
    entry.salePrice = message.sale_price();
    entry.buyPrice = message.buy_price();

    const auto currencyId = quint16(message.currency_object_type_id());
    if (!message.has_currency_object_type_id()) {
        if (message.has_currency_quest_flag_display_name())
            entry.currency = QString::fromStdString(message.currency_quest_flag_display_name());
    } else if (currencyId != specialMeaningAppearanceIds.goldCoin) {
        entry.currency = currencyId;
    }
    return entry;
}

bool isSameCurrency(const std::optional<TNpcTradeData::TCurrency>& a, const std::optional<TNpcTradeData::TCurrency>& b)
{
    const TNpcTradeData::TCurrency gold = quint16(0);
    return a.value_or(gold) == b.value_or(gold);
}

quint32 lowerPrice(quint32 a, quint32 b)
{
    return a == 0 || b == 0 ? std::max(a, b) : std::min(a, b);
}

}

const std::shared_ptr<const TAppearanceTypeSpritesInfo>&
TAppearanceType::getFrameGroupSpritesInfo(EFrameGroup group) const
{
    if (group == EFrameGroup::ObjectInitial && !hasFrameGroup(group))
        group = EFrameGroup::OutfitIdle;
    if (!hasFrameGroup(group))
        throw std::invalid_argument("invalid frame group requested");
    return frameGroups[std::size_t(group)];
}

void TAppearanceType::setFrameGroup(EFrameGroup group, std::shared_ptr<const TAppearanceTypeSpritesInfo> sprites)
{
    frameGroups[std::size_t(group)] = std::move(sprites);
}

void TAppearanceType::completeFrameGroups()
{
    if (std::all_of(frameGroups.begin(), frameGroups.end(), [](const auto& group) { return !group; }))
        setFrameGroup(EFrameGroup::ObjectInitial, TAppearanceTypeSpritesInfo::fallback());
    if (category != EAppearanceCategory::Outfits)
        return;

    auto& idle = frameGroups[std::size_t(EFrameGroup::OutfitIdle)];
    auto& moving = frameGroups[std::size_t(EFrameGroup::OutfitMoving)];
    if (!idle && !moving)
        moving = std::make_shared<TAppearanceTypeSpritesInfo>();
    if (!idle)
        idle = moving;
    if (!moving)
        moving = idle;
}

void TAppearanceType::setMarketProperties(std::shared_ptr<const TAppearanceMarketProperties> properties)
{
    objectCategory = properties->category;
    marketProperties = std::move(properties);
}

void TAppearanceType::addNpcTradeData(const TNpcTradeData& entry)
{
    if (!npcTradeData)
        npcTradeData = std::make_shared<std::vector<TNpcTradeData>>();
    const auto known = std::find_if(npcTradeData->begin(), npcTradeData->end(), [&](const TNpcTradeData& other) {
        return other.name == entry.name && isSameCurrency(other.currency, entry.currency);
    });
    if (known == npcTradeData->end()) {
        npcTradeData->push_back(entry);
        return;
    }

    auto& locations = known->locations;
    locations.insert(locations.end(), entry.locations.begin(), entry.locations.end());
    std::sort(locations.begin(), locations.end());
    locations.erase(std::unique(locations.begin(), locations.end()), locations.end());
    known->salePrice = lowerPrice(known->salePrice, entry.salePrice);
    known->buyPrice = std::max(known->buyPrice, entry.buyPrice);
}

TAppearanceType createAppearanceType(EAppearanceCategory category, const Appearance& message,
                                     sprites::TSpritesheetsMetadataManager& sheets)
{
    TAppearanceType type;
    type.id = quint16(message.id());
    type.category = category;
    type.name = QString::fromStdString(message.name());
    type.description = QString::fromStdString(message.description());
    const auto& flags = message.flags();
    readFlags(type, flags);
    readFrameGroups(type, message, sheets);
    if (flags.has_market() && flags.market().trade_as_object_id() == message.id())
        type.setMarketProperties(makeMarketProperties(type.name, flags.market()));
    for (const auto& trader : flags.npcsaledata())
        type.addNpcTradeData(makeNpcTradeData(trader));
    type.completeFrameGroups();
    return type;
}

}
