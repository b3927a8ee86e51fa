#include "gamewindow/blessings/blessingdialogdata.h"
#include "manualclock.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"

#include <gmock/gmock.h>
#include <QCoreApplication>
#include <QTranslator>
#include <QVariant>

using namespace velmo::game;
using testing::ElementsAre;

namespace {

/// Gives each text its short key and a place for each of its numbers.
class TKeyTranslator : public QTranslator {
    bool isEmpty() const override { return false; }

    QString translate(const char*, const char* id, const char*, int) const override
    {
        const QString key = QString(id).remove("blessings_dialog_");
        if (key.contains("range") || key.contains("pvp_pve"))
            return key + " %1 %2";
        return key.contains("amulet") || key.contains("skull") || key.contains("blessing") ? key : key + " %1";
    }
};

class Blessings : public testing::Test {
protected:
    Blessings()
    {
        QCoreApplication::installTranslator(&translator);
        premium->setPremiumTime(true, 0);
        QObject::connect(&handler, &TBlessingsProtocolMessageHandler::requestBlessingsDialog,
                         [this](const auto& info) { data.emplace(info, premium); });
    }

    void addBlessing(int blessing, int charges)
    {
        auto* count = message.add_blessing_counts();
        count->set_blessing(blessing);
        count->set_charges(charges);
    }

    std::vector<std::string> sentences()
    {
        handler.handleBlessingsDialogMessage(message);
        std::vector<std::string> lines;
        for (const QString& line : data->deathPenaltyText())
            lines.push_back(line.toStdString());
        return lines;
    }

    std::vector<std::string> column(const char* list, const char* property)
    {
        handler.handleBlessingsDialogMessage(message);
        std::vector<std::string> values;
        for (const QObject* row : data->property(list).value<QList<QObject*>>())
            values.push_back(row->property(property).toString().toStdString());
        return values;
    }

    TKeyTranslator translator;
    std::shared_ptr<TPremiumTimeStorage> premium =
        std::make_shared<TPremiumTimeStorage>(std::make_shared<TManualClock>());
    TBlessingsProtocolMessageHandler handler;
    velmo::protobuf::protocol::GameserverMessageBlessingsDialog message;
    std::optional<TQmlBlessingDialogData> data;
};

}

TEST_F(Blessings, TellWhatADeathCosts)
{
    addBlessing(AdventurersBlessing, 0);
    message.set_second_flag(true);
    EXPECT_THAT(sentences(), ElementsAre("pvp_death_single_chance 0", "pve_death 0", "backpack_loss 0", "items_loss 0",
                                         "amulet_of_loss"));

    message.mutable_blessing_counts(0)->set_charges(1);
    message.set_first_flag(true);
    message.set_death_penalty_value_2(20);
    message.set_death_penalty_value_3(35);
    message.set_death_penalty_value_4(8);
    message.set_loss_reduction_percent(45);
    message.set_second_loss_reduction_percent(40);
    message.set_loss_reduction_tenths(4);
    message.set_second_loss_reduction_tenths(3);
    EXPECT_THAT(sentences(), ElementsAre("pvp_death_range_chance 20 35", "pve_death 8", "backpack_loss_pvp_pve 45 40",
                                         "items_loss_pvp_pve 4 3", "adventurers_blessing",
                                         "amulet_of_loss_disabled_by_skull", "has_skull"));
}

TEST_F(Blessings, FollowThePremiumOfTheAccount)
{
    message.set_death_penalty_value_1(30);
    handler.handleBlessingsDialogMessage(message);
    EXPECT_EQ(data->promotionLossReductionText().toStdString(), "premium_unpromoted 30");
    premium->resetPremiumTime();
    EXPECT_EQ(data->promotionLossReductionText().toStdString(), "nopremium_unpromoted 30");
}

TEST_F(Blessings, HaveRowsForWhatCanBeBoughtAndForTheirHistory)
{
    for (const int blessing : {AdventurersBlessing, 2, 256})
        addBlessing(blessing, 1);
    for (const int kind : {0, 1, 5, 6})
        message.add_history()->set_was_gained(kind);
    EXPECT_THAT(column("blessingsWithCharges", "blessingImage"),
                ElementsAre("image://blessings-icons/8", "image://blessings-icons/7"));
    EXPECT_THAT(column("blessingHistory", "blessingWasGained"), ElementsAre("false", "true", "false", "true"));
}

TEST_F(Blessings, OpenNoDialogForUnknownValues)
{
    message.add_history()->set_was_gained(7);
    EXPECT_THROW(handler.handleBlessingsDialogMessage(message), std::invalid_argument);
    message.clear_history();
    addBlessing(512, 1);
    EXPECT_THROW(handler.handleBlessingsDialogMessage(message), std::invalid_argument);
    EXPECT_FALSE(data);
}
