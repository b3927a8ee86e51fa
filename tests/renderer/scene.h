#pragma once

#include "appearances/effectinstance.h"
#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "creatures/creaturemovementspeedcalculator.h"
#include "creatures/creatureplaceholderappearanceinstance.h"
#include "effects/effectstorage.h"
#include "manualclock.h"
#include "renderer/map/rendervolumeprovider.h"
#include "renderer/map/worldmaprenderprovider.h"
#include "renderer/shapeassets.h"
#include "world/ambientlightstorage.h"
#include "world/worldmapstorage.h"
#include "worldmap/worldmapviewport.h"

class TSceneAssets : public TShapeAssets {
public:
    enum EObject : quint16 {
        Grass = 1,
        Planks,
        Roof,
        Awning,
        Grate,
        Water,
        Border,
        Crate,
        Coin,
        Arch,
        Lamp,
        WallLamp,
        Lattice,
        /// Small things, of which every tenth is animated.
        FirstClutter = 40,
        LastClutter = 279,
        Wall = FirstLargeSprite,
        Carcass,
        Boulders
    };
    enum EEffect : quint16 { Spark = 20, Smoke };
    enum EOutfit : quint16 { Walker = 1 };

    TSceneAssets()
    {
        addGround(Grass, {70, 140, 60});
        addGround(Planks, {170, 120, 70});
        addGround(Roof, {170, 50, 40});
        addGround(Awning, {220, 200, 80}).set_dont_hide(true);
        addGround(Grate, {110, 110, 120}).set_translucent(true);
        addGround(Water, {50, 90, 200}).set_ignore_look(true);
        flagsOf(addObject(Border, {0, 0, 32, 8}, {200, 190, 130})).set_clip(true);
        flagsOf(addObject(Crate, {6, 6, 26, 26}, {120, 80, 30})).mutable_height()->set_elevation(8);
        paint(Crate, {8, 8, 16, 16}, {190, 140, 70});
        addObject(Coin, {12, 12, 8, 8}, Qt::yellow);
        flagsOf(addObject(Arch, {0, 0, 32, 14}, Qt::darkMagenta)).set_top(true);
        addLight(flagsOf(addObject(Lamp, {12, 8, 8, 16}, Qt::white)));
        auto& wallLamp = flagsOf(addObject(WallLamp, {12, 8, 8, 8}, Qt::white));
        addLight(wallLamp);
        wallLamp.set_hang(true);

        auto& wall = flagsOf(addObject(Wall, {16, 16, 48, 48}, {90, 90, 100}));
        paint(Wall, {16, 16, 32, 32}, {160, 160, 170});
        wall.set_bottom(true);
        wall.set_unsight(true);
        flagsOf(addObject(Carcass, {8, 8, 52, 52}, {110, 40, 70})).set_lying_object(true);
        flagsOf(addObject(Boulders, {0, 0, 64, 64}, Qt::gray)).mutable_bank()->set_waypoints(100);

        auto& lattice = flagsOf(addObject(Lattice, {0, 0, 32, 2}, Qt::darkGray));
        lattice.mutable_bank()->set_waypoints(100);
        lattice.set_dont_hide(true);
        for (int id = FirstClutter; id <= LastClutter; ++id) {
            file.addObject(quint32(id), id % 10 == 0 ? 2 : 1);
            paint(quint32(id), {id % 24, id / 12, 8, 8}, QColor::fromHsv(id, 200, 200));
        }

        file.addEffect(Spark);
        paint(Spark, {4, 14, 24, 4}, Qt::cyan);
        flagsOf(file.addEffect(Smoke)).set_topeffect(true);
        paint(Smoke, {0, 0, 32, 32}, {255, 255, 255, 128});
        addOutfit(Walker, 30, {40, 60, 220});
        load();
    }

private:
    using TFlags = velmo::protobuf::appearances::AppearanceFlags;

    static TFlags& flagsOf(TAppearancesFile::Appearance& appearance) { return *appearance.mutable_flags(); }

    TFlags& addGround(EObject id, const QColor& color)
    {
        auto& ground = addObject(id, {0, 0, 32, 32}, color.darker(115));
        paint(id, {1, 1, 31, 31}, color);
        ground.mutable_frame_group(0)->mutable_sprite_info()->set_is_opaque(true);
        flagsOf(ground).mutable_bank()->set_waypoints(100);
        return flagsOf(ground);
    }

    static void addLight(TFlags& flags)
    {
        constexpr int Orange = 206;
        flags.mutable_light()->set_brightness(5);
        flags.mutable_light()->set_color(Orange);
    }
};

/// A field of TScene, told from its centre.
inline velmo::worldmap::TWorldMapCoordinate at(int x, int y, int floor = 7)
{
    return {100 + x, 100 + y, floor};
}

/// A world that is built by hand, and all that prepares its frames.
class TScene {
public:
    using TCoordinate = velmo::worldmap::TWorldMapCoordinate;

    TSceneAssets assets;
    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    std::shared_ptr<velmo::config::TClientOptions> options = std::make_shared<velmo::config::TClientOptions>();
    std::shared_ptr<velmo::worldmap::TWorldMapViewport> viewport =
        std::make_shared<velmo::worldmap::TWorldMapViewport>();
    std::shared_ptr<velmo::worldmap::TWorldMapStorage> storage = std::make_shared<velmo::worldmap::TWorldMapStorage>(
        std::make_shared<velmo::creatures::TCreatureMovementSpeedCalculator>(), clock);
    std::shared_ptr<velmo::worldmap::TAmbientLightStorage> ambientLight =
        std::make_shared<velmo::worldmap::TAmbientLightStorage>(0);
    std::shared_ptr<velmo::effects::TEffectStorage> effects = std::make_shared<velmo::effects::TEffectStorage>(200);
    std::shared_ptr<velmo::renderer::TRenderVolumeProvider> volume =
        std::make_shared<velmo::renderer::TRenderVolumeProvider>(viewport, storage);
    std::shared_ptr<velmo::worldmap::TWorldMapRenderProvider> provider =
        std::make_shared<velmo::worldmap::TWorldMapRenderProvider>(volume, storage, ambientLight, effects, options,
                                                                   assets.factory->getAppearanceInstanceTracker());
    std::vector<std::shared_ptr<velmo::creatures::TCreature>> creatures;

    explicit TScene(int floor = 7, quint8 daylight = 255)
    {
        storage->setStoredVolume(at(0, 0, floor).calculateFullMapCuboid());
        viewport->setCenter(at(0, 0, floor));
        ambientLight->setAmbientLight({daylight, Qt::white});
    }

    /// The first object lies lowest.
    void put(const TCoordinate& place, std::initializer_list<TSceneAssets::EObject> objects)
    {
        const auto field = storage->getOrCreateField(place);
        for (const quint16 object : objects)
            if (field)
                field->insertAppearanceInstanceByStackOrder(assets.factory->createPatternObject(object, place, 0));
    }

    void fill(const QRect& area, int floor, TSceneAssets::EObject object)
    {
        for (int y = area.top(); y <= area.bottom(); ++y)
            for (int x = area.left(); x <= area.right(); ++x)
                put(at(x, y, floor), {object});
    }

    velmo::creatures::TCreature& addCreature(const TCoordinate& place)
    {
        const auto& creature =
            creatures.emplace_back(velmo::creatures::TCreature::createCreature(creatures.size() + 1));
        creature->setOutfitInstance(assets.factory->createPlainOutfitById(TSceneAssets::Walker, {}, 0));
        creature->setPosition(place);
        storage->getOrCreateField(place)->insertAppearanceInstanceByStackOrder(creature->getPlaceholderInstance());
        return *creature;
    }

    /// As the server tells it.
    void step(velmo::creatures::TCreature& creature, velmo::worldmap::ECreatureMoveDirection direction, qint64 duration)
    {
        const TCoordinate from = creature.getPosition();
        const TCoordinate to = from.translatedBy(velmo::worldmap::extentFromDirection(direction));
        const auto field = storage->getField(from);
        field->removeCreatureInstance(field->getStackPosition(creature.getPlaceholderInstance()));
        storage->getOrCreateField(to)->insertAppearanceInstanceByStackOrder(creature.getPlaceholderInstance());
        creature.setPosition(to);
        creature.startMovement(clock->milliseconds, clock->milliseconds + duration, from, direction, 0, 0);
    }

    void addEffect(TSceneAssets::EEffect effect, const TCoordinate& place)
    {
        effects->addEffect(assets.factory->createFieldEffect(effect, place, 0, clock->milliseconds));
    }

    void prepareFrame()
    {
        storage->advanceAnimations(clock->milliseconds);
        volume->update();
        provider->update(clock->milliseconds);
    }
};
