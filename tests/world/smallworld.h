#pragma once

#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancesfile.h"
#include "creatures/creature.h"
#include "creatures/creaturemovementspeedcalculator.h"
#include "creatures/creatureplaceholderappearanceinstance.h"
#include "creatures/creaturestorage.h"
#include "manualclock.h"
#include "world/worldmapstorage.h"

/// The storages of a world around (100, 100, 7), with one type of object for each rule. A step on grass takes 300 ms.
class TSmallWorld {
public:
    using TCoordinate = velmo::worldmap::TWorldMapCoordinate;
    using TCreature = velmo::creatures::TCreature;
    using TField = velmo::worldmap::TWorldMapField;

    enum EThing : quint16 {
        Grass = 1,
        Swamp,
        Border,
        Wall,
        Window,
        Lamp,
        Stone,
        Crate,
        Statue,
        Puddle,
        Ladder,
        Stairs,
        Fire,
        Picture,
        Shadow,
        Coins,
        Bag,
        Corpse,
        Rope,
        Lever,
        Vial,
        /// The type of a creature's placeholder.
        Somebody = 99
    };
    static constexpr quint16 Human = 30;
    static constexpr quint16 Horse = 31;
    static constexpr quint16 Spark = 13;
    static constexpr TCoordinate Home{100, 100, 7};
    static constexpr quint32 PlayerId = 1;

    TSmallWorld()
    {
        speeds->setSpeedFormula(100, 0, 0);
        speeds->setServerBeat(50);
        worldMap->setStoredVolume(Home.calculateFullMapCuboid());
        creatures->setPlayerId(PlayerId);
    }

    TField::TInstance make(EThing thing) const
    {
        if (thing == Somebody)
            return spawn(++lastId)->getPlaceholderInstance();
        if (thing == Coins)
            return factory->createCumulativeObject(thing, 37, 0);
        if (thing == Vial)
            return factory->createLiquidObject(thing, velmo::appearances::ELiquidType::Oil, 0);
        return factory->createPatternObject(thing, {}, 0);
    }

    /// In the order of the stack. Somebody is a monster.
    std::shared_ptr<TField> put(const TCoordinate& coordinate, const std::vector<EThing>& things)
    {
        TField::TInstances instances;
        for (const EThing thing : things)
            instances.push_back(make(thing));
        const auto field = worldMap->getOrCreateField(coordinate);
        field->setAppearanceInstances(instances);
        for (const auto& creature : field->getCreatures())
            creature->setPosition(coordinate);
        return field;
    }

    std::shared_ptr<TCreature> spawn(quint32 id) const
    {
        using velmo::creatures::ECreatureType;
        const auto creature = creatures->createCreature(id);
        creature->setCreatureType(id == PlayerId ? ECreatureType::Player : ECreatureType::Monster);
        creature->setUnpassable(true);
        creature->setSpeed(220);
        creature->setOutfitInstance(factory->createPlainOutfitById(Human, creature->getLookDirection(), 0));
        return creature;
    }

    /// On grass, unless the field exists.
    std::shared_ptr<TCreature> spawn(quint32 id, const TCoordinate& coordinate)
    {
        if (!worldMap->hasField(coordinate))
            put(coordinate, {Grass});
        const auto creature = spawn(id);
        worldMap->placeCreature(creature->getPlaceholderInstance(), coordinate);
        return creature;
    }

    static std::vector<int> typesOf(const TField::TInstances& instances)
    {
        std::vector<int> types;
        for (const auto& instance : instances)
            types.push_back(instance->getAppearanceType().id);
        return types;
    }

    std::vector<int> stackAt(const TCoordinate& coordinate) const
    {
        const TField* field = worldMap->findField(coordinate);
        return field ? typesOf(field->getAppearanceInstances()) : std::vector<int>();
    }

    const std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    const std::shared_ptr<velmo::appearances::TAppearanceInstanceFactory> factory =
        std::make_shared<velmo::appearances::TAppearanceInstanceFactory>(loadAppearances());
    const std::shared_ptr<velmo::creatures::TCreatureMovementSpeedCalculator> speeds =
        std::make_shared<velmo::creatures::TCreatureMovementSpeedCalculator>();
    const std::shared_ptr<velmo::creatures::TCreatureStorage> creatures =
        std::make_shared<velmo::creatures::TCreatureStorage>();
    const std::shared_ptr<velmo::worldmap::TWorldMapStorage> worldMap =
        std::make_shared<velmo::worldmap::TWorldMapStorage>(speeds, clock);

private:
    static std::shared_ptr<velmo::appearances::TAppearancesManager> loadAppearances()
    {
        using namespace velmo::protobuf;
        using TFlags = appearances::AppearanceFlags;
        TAppearancesFile file;
        const auto add = [&](EThing thing, std::initializer_list<void (TFlags::*)(bool)> flags = {}) {
            TFlags* message = file.addObject(thing).mutable_flags();
            for (const auto flag : flags)
                (message->*flag)(true);
            return message;
        };
        TFlags* grass = add(Grass, {&TFlags::set_unmove});
        grass->mutable_bank()->set_waypoints(150);
        grass->mutable_automap()->set_color(24);
        add(Swamp)->mutable_bank()->set_waypoints(300);
        add(Border, {&TFlags::set_clip, &TFlags::set_ignore_look});
        TFlags* wall = add(Wall, {&TFlags::set_bottom, &TFlags::set_unpass, &TFlags::set_unmove, &TFlags::set_unsight});
        wall->mutable_hook()->set_direction(velmo::protobuf::shared::HOOK_TYPE_EAST);
        wall->mutable_automap()->set_color(180);
        add(Window, {&TFlags::set_bottom, &TFlags::set_translucent});
        add(Lamp, {&TFlags::set_top});
        add(Stone);
        add(Crate)->mutable_height()->set_elevation(8);
        add(Statue, {&TFlags::set_unmove});
        add(Puddle, {&TFlags::set_liquidpool});
        add(Ladder, {&TFlags::set_bottom, &TFlags::set_forceuse, &TFlags::set_usable});
        add(Stairs, {&TFlags::set_bottom, &TFlags::set_no_movement_animation})
            ->mutable_default_action()
            ->set_action(velmo::protobuf::shared::PLAYER_ACTION_AUTOWALK_HIGHLIGHT);
        add(Fire, {&TFlags::set_avoid});
        add(Picture, {&TFlags::set_hang});
        add(Shadow, {&TFlags::set_ignore_look});
        auto* market = add(Coins, {&TFlags::set_cumulative, &TFlags::set_take})->mutable_market();
        market->set_category(velmo::protobuf::shared::ITEM_CATEGORY(1));
        market->set_trade_as_object_id(Coins);
        add(Bag, {&TFlags::set_container, &TFlags::set_usable, &TFlags::set_take});
        add(Corpse, {&TFlags::set_container, &TFlags::set_usable, &TFlags::set_corpse});
        add(Rope, {&TFlags::set_multiuse, &TFlags::set_usable});
        add(Lever, {&TFlags::set_usable, &TFlags::set_unmove});
        add(Vial, {&TFlags::set_liquidcontainer});

        for (const quint16 id : {Human, Horse}) {
            auto& outfit = file.addOutfit(id);
            outfit.mutable_flags()->mutable_shift()->set_x(id == Human ? 8 : 4);
            file.addSprites(file.addGroup(outfit, appearances::FIXED_FRAME_GROUP_OUTFIT_IDLE, 4), 50);
            file.addSprites(file.addGroup(outfit, appearances::FIXED_FRAME_GROUP_OUTFIT_MOVING, 4), 60, 2);
        }
        file.addMissile(1);
        for (const quint32 tutorialEffect : {56, 57})
            file.addEffect(tutorialEffect, 2);
        return file.load();
    }

    mutable quint32 lastId = 1000;
};
