#include "appearances/appearanceinstancefactory.h"
#include "appearances/appearancesfile.h"
#include "cyclopedia/characterinfostorage.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/staticdata.h"
#include "manualclock.h"

#include <gmock/gmock.h>
#include <QSignalSpy>

using namespace velmo;
using namespace velmo::cyclopedia;
using namespace velmo::protobuf::protocol;
using game::ESkillType;
using testing::ElementsAre;

namespace {

using ECategory = ECharacterInfoDataType;

class CharacterInfo : public testing::Test {
protected:
    static constexpr quint16 Sword = 7, Shell = 3;

    CharacterInfo()
    {
        TStaticContentInformation content;
        content.achievements = {{4, 2, "Bookworm", "All read."}};
        setStaticContentInformation(content);
        QObject::connect(storage.get(), &TCharacterInfoStorage::infoUpdated,
                         [this](ECategory category) { updates.push_back(category); });
    }
    ~CharacterInfo() override { setStaticContentInformation({}); }

    TCyclopediaStorages makeStorages() const
    {
        TAppearancesFile file;
        file.addObject(Sword).set_name("sword");
        file.addObject(Shell).set_name("shell");
        TCyclopediaStorages storages;
        storages.appearancesManager = file.load();
        storages.appearanceInstanceFactory =
            std::make_shared<appearances::TAppearanceInstanceFactory>(storages.appearancesManager);
        storages.clock = clock;
        storages.characterInfo = storage;
        return storages;
    }

    static GameserverMessageCyclopediaCharacterInfo about(ECategory category)
    {
        GameserverMessageCyclopediaCharacterInfo message;
        message.set_info_type(int(category));
        return message;
    }

    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    std::shared_ptr<TCharacterInfoStorage> storage = std::make_shared<TCharacterInfoStorage>();
    TCyclopediaProtocolMessageHandler handler{makeStorages()};
    std::vector<ECategory> updates;
};

}

TEST_F(CharacterInfo, CountsAThingOnceWhereverItLies)
{
    auto message = about(ECategory::ItemSummary);
    const auto add = [](auto* list, quint32 type, quint32 amount) {
        auto* const item = list->Add();
        item->set_object_type_id(type);
        item->set_amount(amount);
    };
    add(message.mutable_item_summary()->mutable_list_1(), Sword, 2);
    add(message.mutable_item_summary()->mutable_list_4(), Sword, 5);
    add(message.mutable_item_summary()->mutable_list_2(), Shell, 9);
    handler.handleCyclopediaCharacterInfoMessage(message);

    const auto& items = *storage->getItemSummary();
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0].name, "shell");
    EXPECT_EQ(items[0].storeInboxAmount, 9u);
    EXPECT_EQ(items[1].inventoryAmount, 2u);
    EXPECT_EQ(items[1].depotAmount, 5u);
}

TEST_F(CharacterInfo, KeepsWhatItHasWhenAPageIsRefusedOrMakesNoSense)
{
    auto kills = about(ECategory::RecentPvpKills);
    kills.set_page_count(3);
    kills.add_kills()->set_kind(4);
    handler.handleCyclopediaCharacterInfoMessage(kills);

    QSignalSpy errors(storage.get(), &TCharacterInfoStorage::errorReceived);
    auto refusal = about(ECategory::RecentPvpKills);
    refusal.set_error_code(1);
    handler.handleCyclopediaCharacterInfoMessage(refusal);
    EXPECT_EQ(errors.count(), 1);
    kills.mutable_kills(0)->set_kind(5);
    EXPECT_THROW(handler.handleCyclopediaCharacterInfoMessage(kills), std::invalid_argument);
    handler.handleCyclopediaCharacterInfoMessage(about(ECategory(12)));

    EXPECT_EQ(storage->getRecentKills()->pageCount, 3);
    EXPECT_EQ(storage->getRecentKills()->entries.at(0).kind, EKillKind::Arena);
    EXPECT_THAT(updates, ElementsAre(ECategory::RecentPvpKills));
}

TEST_F(CharacterInfo, KnowsThePublicAchievementsItself)
{
    auto message = about(ECategory::Achievements);
    for (const auto& [id, isSecret] : {std::pair(4, false), {5, false}, {101, true}}) {
        auto* const achievement = message.mutable_achievements()->add_entries();
        achievement->set_achievement_id(id);
        achievement->set_is_secret(isSecret);
        achievement->set_name("from the server");
        achievement->set_grade(3);
    }
    handler.handleCyclopediaCharacterInfoMessage(message);
    handler.handleCyclopediaCharacterInfoMessage(message);

    const auto& achievements = storage->getAchievements()->getAchievements();
    ASSERT_EQ(achievements.size(), 3u) << "a second answer must not double them";
    EXPECT_EQ(achievements[0].name, "Bookworm");
    EXPECT_EQ(achievements[0].grade, 2);
    EXPECT_EQ(achievements[1].grade, 1);
    EXPECT_EQ(achievements[2].name, "from the server");
}

TEST_F(CharacterInfo, ReadsTheNextCharacterAfterSilenceAboutOne)
{
    struct {
        int secondsBetween;
        bool isFirstAnswerRead;
    } cases[] = {{1, false}, {11, true}};
    for (const auto& c : cases) {
        updates.clear();
        handler.requestCharacterInfo(1, ECategory::Titles);
        clock->milliseconds += c.secondsBetween * 1000;
        handler.requestCharacterInfo(2, ECategory::Titles);
        handler.handleCyclopediaCharacterInfoMessage(about(ECategory::Titles));
        EXPECT_EQ(updates.size(), c.isFirstAnswerRead) << c.secondsBetween;
        handler.handleCyclopediaCharacterInfoMessage(about(ECategory::Titles));
        EXPECT_FALSE(updates.empty()) << c.secondsBetween;
    }
}

TEST_F(CharacterInfo, KnowsTheNextCharacterByHisNameHoweverSoonHeIsAskedFor)
{
    const auto answer = [this](const char* name) {
        auto message = about(ECategory::BaseInformation);
        message.mutable_base_information()->set_name(name);
        handler.handleCyclopediaCharacterInfoMessage(message);
        return storage->getBaseInformation().has_value();
    };
    for (const bool isFirstSilent : {false, true}) {
        storage->clear();
        handler.requestCharacterInfo(1, ECategory::BaseInformation, "Tilda");
        handler.requestCharacterInfo(1, ECategory::Titles);
        handler.requestCharacterInfo(2, ECategory::BaseInformation, "Pip");
        handler.requestCharacterInfo(2, ECategory::Titles);
        if (!isFirstSilent) {
            EXPECT_FALSE(answer("Tilda"));
            handler.handleCyclopediaCharacterInfoMessage(about(ECategory::Titles));
            EXPECT_FALSE(storage->getTitles());
        }
        EXPECT_TRUE(answer("Pip"));
        handler.handleCyclopediaCharacterInfoMessage(about(ECategory::Titles));
        EXPECT_TRUE(storage->getTitles());
    }
}

TEST_F(CharacterInfo, TheAccountBelongsToTheStatisticsAndStaysWhenAllIsCleared)
{
    auto message = about(ECategory::AccountInformation);
    message.mutable_account_infos()->set_loyalty_title("Warden");
    handler.handleCyclopediaCharacterInfoMessage(message);
    EXPECT_THAT(updates, ElementsAre(ECategory::GeneralStats));
    EXPECT_FALSE(storage->hasCategoryData(ECategory::AccountInformation));

    storage->setRecentDeaths({{}, 2, 5});
    storage->announceAchievements();
    storage->clear();
    EXPECT_EQ(storage->getAccountInformation()->loyaltyTitle, "Warden");
    for (int category = 0; category <= int(ECategory::Titles); ++category)
        EXPECT_FALSE(storage->hasCategoryData(ECategory(category))) << category;
}

TEST(PlayerStatistics, AreReadFromTheMessages)
{
    CharacterInfoGeneralStatistics general;
    general.set_xp_tournament_bonus(-250);
    general.mutable_speed()->set_base_value(300);
    general.mutable_speed()->set_second_base_value(1);
    auto* const fishing = general.add_skills();
    fishing->set_skill_type(13);
    fishing->mutable_skill()->set_value(42);
    const TGeneralPlayerStatisticsProvider statistics(general);
    EXPECT_EQ(statistics.experienceGainFactors().tournamentBonus, -2.5);
    EXPECT_EQ(statistics.speed().loyaltyValue, 300);
    EXPECT_EQ(statistics.skill(ESkillType::Fishing).value, 42);
    EXPECT_EQ(statistics.skill(ESkillType::Shielding), game::TSkillValue());
    EXPECT_EQ(statistics.skill(ESkillType::ManaLeechAmount), game::TSkillValue());

    CharacterInfoCombatStatistics combat;
    combat.mutable_mana_leech_amount()->set_value(7);
    EXPECT_EQ(TCombatPlayerStatisticsProvider(combat).skill(ESkillType::ManaLeechAmount).value, 7);
}
