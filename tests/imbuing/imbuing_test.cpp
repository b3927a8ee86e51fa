#include "imbuing/imbuingprotocolmessagehandler.h"
#include "imbuing/imbuingstorage.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/imbuing.pb.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::imbuing;
using namespace velmo::protobuf::protocol;

namespace {

struct Imbuing : testing::Test {
    std::shared_ptr<TImbuingStorage> storage = std::make_shared<TImbuingStorage>();
    TImbuingProtocolMessageHandler handler{storage};
};

ImbuementData imbuement(quint32 id, const char* category)
{
    ImbuementData data;
    data.set_imbuement_id(id);
    data.set_category_name(category);
    return data;
}

}

TEST_F(Imbuing, OffersImbuementsByCategoryAndCountsTheirSources)
{
    GameserverMessageImbuingDialogRefresh message;
    message.add_imbuement_slots()->set_occupied(false);
    *message.add_imbuement_slots()->mutable_imbuement() = imbuement(9, "Leech");
    for (const auto& [id, category] : {std::pair(4u, "Skill"), {5u, "Comfort"}, {6u, "Skill"}})
        *message.add_available_imbuements() = imbuement(id, category);
    auto* const needed = message.mutable_available_imbuements(0)->add_astral_sources()->mutable_object();
    needed->set_type_id(100);
    needed->set_count(5);
    auto* const owned = message.add_astral_sources_owned();
    owned->set_type_id(100);
    owned->set_count(4);
    handler.handleImbuingDialogRefreshMessage(message);

    EXPECT_TRUE(storage->getData().imbuingSlots[0].isEmpty());
    EXPECT_FALSE(storage->getData().imbuingSlots[1].isEmpty());
    EXPECT_EQ(storage->getImbuementCategories(), QStringList({"Comfort", "Skill"}));
    EXPECT_EQ(storage->getImbuementsForCategory("Skill").size(), 2u);
    EXPECT_EQ(storage->findImbuement(9), nullptr) << "it is bound, not on offer";
    ASSERT_NE(storage->findImbuement(4), nullptr);
    EXPECT_FALSE(storage->hasEnoughAstralSources(*storage->findImbuement(4)));
    EXPECT_TRUE(storage->hasEnoughAstralSources(*storage->findImbuement(5)));

    owned->set_count(5);
    handler.handleImbuingDialogRefreshMessage(message);
    EXPECT_TRUE(storage->hasEnoughAstralSources(*storage->findImbuement(4)));
}

TEST_F(Imbuing, TellsOnlyHowItsOwnAttemptsEnded)
{
    const QSignalSpy results(&handler, &TImbuingProtocolMessageHandler::requestShowResultDialog);
    for (const int type : {0, 3, 4, 10, 20, 40}) {
        GameserverMessageShowMessageDialog message;
        message.set_message_type(type);
        handler.handleShowMessageDialogMessage(message);
    }
    EXPECT_EQ(results.count(), 3);
}
