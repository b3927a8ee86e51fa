#include "appearances/effectinstance.h"
#include "effects/effectstorage.h"
#include "protocol/coordinates.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"
#include "velmoprotobuf/protocol/servercreatures.pb.h"
#include "velmoprotobuf/protocol/servereffects.pb.h"
#include "velmoprotobuf/protocol/servermap.pb.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"
#include "world/ambientlightstorage.h"
#include "world/messages/creatureprotocolmessagehandler.h"
#include "world/messages/effectprotocolmessagehandler.h"
#include "world/messages/worldmapprotocolmessagehandler.h"
#include "world/smallworld.h"
#include "worldmap/worldmapviewport.h"

#include <gmock/gmock.h>

using namespace velmo::protobuf::protocol;
using namespace velmo::creatures;
using namespace velmo::worldmap;
using testing::ElementsAre;
using testing::IsEmpty;
using velmo::protocol::toProtobuf;

namespace {

struct WorldMessages : testing::Test, TSmallWorld {
    static MapField& addField(MapArea* area, const std::vector<quint16>& types, quint32 skipped = 0)
    {
        MapField& field = *area->mutable_field_data()->mutable_fields()->add_fields();
        for (const quint16 type : types)
            field.add_objects()->set_type_id(type);
        field.set_skip_count(skipped);
        return field;
    }

    static CreatureData creatureData(quint32 forgotten, quint32 id)
    {
        CreatureData data;
        data.set_known_creature_id(forgotten);
        data.set_creature_id(id);
        return data;
    }

    void create(const TCoordinate& coordinate, quint16 type, const std::optional<CreatureData>& creature = {})
    {
        GameserverMessageCreateOnMap message;
        toProtobuf(coordinate, message.mutable_position());
        message.set_stack_position(TWorldMapField::NoStackPosition);
        message.mutable_object()->set_type_id(type);
        if (creature)
            *message.mutable_object()->MutableExtension(CreatureData::extension) = *creature;
        map.handleCreateOnMapMessage(message);
    }

    void remove(const TCoordinate& coordinate, quint32 stackPosition)
    {
        GameserverMessageDeleteOnMap message;
        toProtobuf(coordinate, message.mutable_object_position()->mutable_position());
        message.mutable_object_position()->set_stack_position(stackPosition);
        map.handleDeleteOnMapMessage(message);
    }

    void move(const TCoordinate& from, quint32 stackPosition, const TCoordinate& to)
    {
        GameserverMessageMoveCreature message;
        toProtobuf(from, message.mutable_origin());
        message.set_stack_position(stackPosition);
        toProtobuf(to, message.mutable_destination());
        creatureHandler->handleMoveCreatureMessage(message);
    }

    /// Grass on the first field, nothing on the others.
    void sendFullMap(quint32 fieldCount = 2016)
    {
        GameserverMessageFullMap message;
        toProtobuf(Home, message.mutable_position());
        addField(message.mutable_area(), {Grass}, fieldCount - 1);
        map.handleFullMapMessage(message);
    }

    const TCoordinate East{101, 100, 7};
    const std::shared_ptr<TAmbientLightStorage> sky = std::make_shared<TAmbientLightStorage>(0);
    const std::shared_ptr<velmo::effects::TEffectStorage> effects =
        std::make_shared<velmo::effects::TEffectStorage>(10);
    const std::shared_ptr<TWorldMapViewport> viewport = std::make_shared<TWorldMapViewport>();
    const std::shared_ptr<TCreatureProtocolMessageHandler> creatureHandler =
        std::make_shared<TCreatureProtocolMessageHandler>(worldMap, creatures, factory, clock);
    TWorldmapProtocolMessageHandler map{worldMap, sky, creatures, effects, factory, clock, viewport, creatureHandler};
    velmo::effects::TEffectProtocolMessageHandler effectHandler{effects, worldMap, factory, clock};
};

}

TEST_F(WorldMessages, ScrollTheMapWithThePlayer)
{
    sendFullMap();
    EXPECT_THAT(stackAt({92, 94, 7}), ElementsAre(Grass));
    EXPECT_EQ(viewport->getCenterCoordinate(), Home);
    effects->addEffect(factory->createFieldEffect(Spark, {92, 94, 7}, 0, 0));

    GameserverMessageRightColumn column;
    addField(column.mutable_area(), {Grass, Stone}, 13);
    addField(column.mutable_area(), {Swamp}, 7 * 14 - 1);
    map.handleRightColumnMessage(column);
    EXPECT_THAT(stackAt({110, 94, 7}), ElementsAre(Grass, Stone));
    EXPECT_THAT(stackAt({111, 95, 6}), ElementsAre(Swamp));
    EXPECT_FALSE(worldMap->hasField({92, 94, 7}));
    EXPECT_EQ(effects->getNumberOfEffects(), 0u);

    // Going down shows three floors, from the highest on.
    GameserverMessageBottomFloor down;
    addField(down.mutable_area(), {Swamp}, 3 * 18 * 14 - 1);
    map.handleBottomFloorMessage(down);
    EXPECT_THAT(stackAt({92, 93, 8}), ElementsAre(Swamp));
    EXPECT_THAT(stackAt({110, 94, 7}), ElementsAre(Grass, Stone));
}

TEST_F(WorldMessages, ComplainOfAnAreaOfTheWrongSize)
{
    EXPECT_THAT([&] { sendFullMap(2015); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("(2015)")));
    EXPECT_THAT(stackAt({92, 94, 7}), ElementsAre(Grass));

    GameserverMessageFieldData field;
    toProtobuf({92, 94, 7}, field.mutable_position());
    addField(field.mutable_area(), {});
    addField(field.mutable_area(), {Stone});
    EXPECT_THROW(map.handleFieldDataMessage(field), std::runtime_error);
    EXPECT_FALSE(worldMap->hasField({92, 94, 7}));

    // Going up a house uncovers nothing.
    GameserverMessageTopFloor up;
    addField(up.mutable_area(), {Stone});
    EXPECT_THROW(map.handleTopFloorMessage(up), std::runtime_error);
}

TEST_F(WorldMessages, ChangeSingleThingsInsideTheVolumeOnly)
{
    std::vector<TCoordinate> told;
    QObject::connect(&map, &TWorldmapProtocolMessageHandler::fieldChanged,
                     [&](const auto& field) { told.push_back(field); });
    create(Home, Stone);
    create(Home, Grass);
    GameserverMessageChangeOnMap change;
    toProtobuf(Home, change.mutable_position());
    change.set_stack_position(1);
    change.mutable_object()->set_type_id(Crate);
    map.handleChangeOnMapMessage(change);
    EXPECT_THAT(stackAt(Home), ElementsAre(Grass, Crate));

    const TCoordinate scrolledOut(91, 100, 7);
    create(scrolledOut, Stone);
    remove(scrolledOut, 0);
    remove(Home, 7);
    EXPECT_THAT(stackAt(Home), ElementsAre(Grass, Crate));
    EXPECT_THAT(told, ElementsAre(Home, Home, Home, Home));
}

TEST_F(WorldMessages, KeepTheServersCountWhenAThingIsUnknown)
{
    constexpr quint16 NewerThanTheFiles = 5000;
    put(Home, {Grass, Stone});
    create(Home, NewerThanTheFiles);
    create(Home, Somebody, creatureData(77, 77));
    EXPECT_FALSE(creatures->getCreature(77));
    EXPECT_THAT(stackAt(Home), ElementsAre(Grass, Somebody, 0, Stone));
}

TEST_F(WorldMessages, SurviveACreatureThatIsForgottenInMidStep)
{
    spawn(5, Home);
    put(East, {Grass});
    move(Home, 1, East);
    create(Home, Somebody, creatureData(5, 6));

    worldMap->advanceAnimations(clock->milliseconds + 100);
    std::vector<velmo::appearances::TAppearanceInstanceSpriteDrawCommandInfo> drawn;
    worldMap->getAppearanceInstance(East, 1)->appendDrawEntries(East, drawn);
    EXPECT_THAT(drawn, IsEmpty());
    EXPECT_THAT(worldMap->getCreaturesInside(worldMap->getStoredVolume()), ElementsAre(creatures->getCreature(6)));
    EXPECT_EQ(worldMap->getWalkability(East), EWalkability::Free);
    remove(East, 1);
    EXPECT_THAT(stackAt(East), ElementsAre(Grass));
}

TEST_F(WorldMessages, LeaveACreatureThatIsDescribedAnewWhereItStands)
{
    spawn(5, Home);
    put(East, {Grass});
    creatureHandler->updateCreatureInPlace(creatureData(0, 5));
    EXPECT_THAT(worldMap->getField(Home)->getCreatures(), ElementsAre(creatures->getCreature(5)));
    move(Home, 1, East);
    EXPECT_EQ(creatures->getCreature(5)->getPosition(), East);
}

TEST_F(WorldMessages, MoveACreatureByItsId)
{
    const auto creature = spawn(5);
    creature->setPosition(Home);
    put(East, {Grass});
    GameserverMessageMoveCreature message;
    message.set_creature_id(5);
    toProtobuf(East, message.mutable_destination());
    creatureHandler->handleMoveCreatureMessage(message);
    EXPECT_THAT(stackAt(East), ElementsAre(Grass, Somebody));
    EXPECT_TRUE(creature->isMoving());

    message.set_creature_id(6);
    EXPECT_THROW(creatureHandler->handleMoveCreatureMessage(message), std::runtime_error);
}

TEST_F(WorldMessages, ChangeOnlyWhatTheyTellOfACreature)
{
    QString announced;
    QObject::connect(creatures.get(), &TCreatureStorage::playerAdded,
                     [&](const auto& player) { announced += player.lock()->getName(); });
    CreatureData whole = creatureData(0, PlayerId);
    whole.set_name("aldric");
    whole.set_direction(3);
    whole.set_light_intensity(4);
    whole.set_light_color(215);
    whole.set_mark_color(0);
    whole.mutable_mount_outfit()->set_look_type(Horse);
    whole.set_has_other_icons(true);
    whole.add_other_icons()->set_first_kind_icon(21);
    const auto player = creatureHandler->updateOrCreateCreatureFromProtobuf(whole);
    EXPECT_TRUE(player->isMounted());
    EXPECT_THAT(player->getMarkColors(), ElementsAre(QColor(Qt::black)));

    CreatureData part = creatureData(PlayerId, PlayerId);
    part.set_health_percent(40);
    part.set_mark_color(255);
    part.mutable_mount_outfit();
    creatureHandler->updateCreatureInPlace(part);
    EXPECT_EQ(announced, "aldric");
    EXPECT_EQ(player->getHealthPercent(), 40);
    EXPECT_EQ(player->getLookDirection(), ECreatureLookDirection::West);
    EXPECT_EQ(player->getLight(), (TLight{4, Qt::white}));
    EXPECT_THAT(player->getIcons(), ElementsAre(TCreatureIcon{TCreatureIcon::EKind::Player, 21, 0}));
    EXPECT_FALSE(player->isMounted());
    EXPECT_FALSE(player->hasVisibleMarks());

    // A monster has fewer icons.
    part.set_creature_type(int(ECreatureType::Monster));
    part.set_has_other_icons(true);
    part.add_other_icons()->set_second_kind_icon(21);
    EXPECT_THROW(creatureHandler->updateCreatureInPlace(part), std::runtime_error);
}

TEST_F(WorldMessages, ClearOnlyTheTargetThatTheyName)
{
    spawn(5);
    creatures->setAttackTarget(5);
    GameserverMessageClearTarget message;
    message.set_creature_id(6);
    creatureHandler->handleClearTargetMessage(message);
    EXPECT_EQ(creatures->getAttackTargetId(), 5u);
    message.set_creature_id(5);
    creatureHandler->handleClearTargetMessage(message);
    EXPECT_EQ(creatures->getAttackTargetId(), 0u);
}

TEST_F(WorldMessages, PutEffectsOnTopOfTheirFields)
{
    put(Home, {Grass, Crate});
    GameserverMessageGraphicalEffects message;
    AppearanceInstance* spark = message.add_effects();
    spark->set_type_id(Spark);
    toProtobuf(Home, spark->MutableExtension(GraphicalEffectAppearanceInstance::extension)->mutable_position());
    *message.add_effects() = *spark;
    message.mutable_effects(1)->MutableExtension(GraphicalEffectAppearanceInstance::extension)->set_start_delay(500);
    message.add_effects();
    auto* missile = message.add_effects()->MutableExtension(MissileEffectAppearanceInstance::extension);
    toProtobuf(Home, missile->mutable_origin());
    toProtobuf({104, 100, 7}, missile->mutable_target());
    effectHandler.handleGraphicalEffectsMessage(message);

    ASSERT_EQ(effects->getNumberOfEffects(), 3u);
    EXPECT_EQ(effects->getEffects()[0]->getSubfieldPosition(), TWorldMapSubfieldCoordinate(3192, 3192, 7));
    EXPECT_FALSE(effects->getEffects()[0]->getCurrentSpriteInfo()->getSpriteSize().isEmpty());
    EXPECT_TRUE(effects->getEffects()[1]->getCurrentSpriteInfo()->getSpriteSize().isEmpty());

    GameserverMessageRemoveGraphicalEffect removal;
    *removal.mutable_effect() = *spark;
    effectHandler.handleRemoveGraphicalEffectMessage(removal);
    EXPECT_EQ(effects->getNumberOfEffects(), 2u);
}

TEST_F(WorldMessages, SetLightAndTime)
{
    GameserverMessageAmbientLight light;
    light.set_intensity(40);
    light.set_color(215);
    map.handleAmbientLightMessage(light);
    EXPECT_EQ(sky->getAmbientLightColor(), QColor(40, 40, 40));

    GameserverMessageVelmoTime time;
    time.set_hour(13);
    time.set_minute(30);
    map.handleVelmoTimeMessage(time);
    EXPECT_NEAR(sky->getTimeOfDay(), 13.5 / 24, 1e-5);
}
