#include "input/gameactioncontext.h"
#include "protocol/gameactioncontexthelper.h"
#include "protocol/wirenotation.h"
#include "velmoprotobuf/protocol/common.pb.h"

namespace velmo::protocol {

using namespace input;

TEST(GameActionContextHelper, NamesPlacesAndObjects)
{
    const worldmap::TWorldMapCoordinate field(1000, 2000, 7);
    const struct {
        std::shared_ptr<IGameActionContext> context;
        const char* position;
        const char* identifier;
    } cases[] = {
        {std::make_shared<TLocationInventoryGameActionContext>(6), "2:{1:6}", ""},
        {std::make_shared<TLocationContainerWithSlotGameActionContext>(quint8(3), 7), "3:{1:3 2:7}", ""},
        {std::make_shared<TLocationContainerWithSlotGameActionContext>(quint8(3), 254), "3:{1:3 3:1}", ""},
        {std::make_shared<TLocationContainerWithSlotGameActionContext>(quint8(3), 255), "3:{1:3 4:1}", ""},
        {std::make_shared<TLocationWorldMapCoordinateContext>(field), "1:{1:{1:1000 2:2000 3:7}}", ""},
        {std::make_shared<TLocationWorldMapCoordinateWithStackPositionContext>(field, 2),
         "1:{1:{1:1000 2:2000 3:7} 2:2}", ""},
        {std::make_shared<TLocationUnknownContext>(), "6:1", ""},
        {std::make_shared<TLocationDepotSearchDepotItemGameActionContext>(5), "4:{1:5}", ""},
        {std::make_shared<TLocationDepotSearchInboxItemGameActionContext>(5), "5:{1:5}", ""},
        {std::make_shared<TLocationBattleListGameActionContext>(), "", ""},
        {std::make_shared<TObjectApperanceTypeGameActionContext>(258), "", "1:258"},
        {std::make_shared<TLiquidObjectApperanceTypeGameActionContext>(258, 3), "", "1:258 2:3"},
        {std::make_shared<TObjectCreatureGameActionContext>(5u), "", ""},
    };
    const TGameActionContextHelper helper;
    for (const auto& c : cases) {
        protobuf::protocol::ObjectPosition position;
        protobuf::protocol::ObjectIdentifier identifier;
        helper.fillObjectPosition(*c.context, &position);
        helper.fillObjectIdentifier(*c.context, &identifier);
        EXPECT_EQ(position.SerializeAsString(), serialised(c.position)) << c.position;
        EXPECT_EQ(identifier.SerializeAsString(), serialised(c.identifier)) << c.identifier;
    }
}

}
