#include "appearances/appearancesfile.h"
#include "config/clientoptions.h"
#include "gamewindow/cyclopedia/cyclopediadialogcontroller.h"
#include "gamewindow/cyclopedia/iteminfodialogcontroller.h"
#include "gamewindow/objectlists/qmlobjectcategory.h"

#include <gmock/gmock.h>
#include <QCoreApplication>
#include <QTranslator>

using namespace velmo;
using namespace velmo::gamewindow;
using testing::ElementsAre;

namespace {

/// Knows the line of a trader: price, currency, name, place.
class TTraderTranslator : public QTranslator {
    bool isEmpty() const override { return false; }

    QString translate(const char*, const char* id, const char*, int) const override
    {
        const QString key = id;
        if (key == "iteminfo_npcdata")
            return "%1 %2, %3, %4";
        return key == "iteminfo_npcdata_other_currency" || key == "inspect_inspecting" ? "%1" : QString();
    }
};

}

TEST(ItemInfo, ListsTheBestTraderFirst)
{
    constexpr quint16 Sword = 1, Token = 2;
    TAppearancesFile file;
    auto* const sword = file.addObject(Sword).mutable_flags();
    file.addObject(Token).set_name("silver token");
    const struct {
        const char* name;
        const char* place;
        quint32 asks;
        quint32 pays;
    } traders[] = {
        {"Cid", "Alder", 0, 1200}, {"Bo", "Birch", 90, 25}, {"Ada", "Birch", 90, 25},
        {"Dee", "Alder", 80, 0},   {"Dee", "Cedar", 80, 0}, {"Eve", "Elm", 7, 7},
    };
    for (const auto& trader : traders) {
        auto* const trade = sword->add_npcsaledata();
        trade->set_name(trader.name);
        trade->set_location(trader.place);
        trade->set_sale_price(trader.asks);
        trade->set_buy_price(trader.pays);
    }
    sword->mutable_npcsaledata(5)->set_currency_object_type_id(Token);

    TTraderTranslator translator;
    QCoreApplication::installTranslator(&translator);
    TCyclopediaServices services;
    services.appearancesManager = file.load();
    services.clientOptions = std::make_shared<config::TClientOptions>();
    TItemInfoDialogController things(services);
    things.requestItemSelect(Sword);
    const QString gold = "iteminfo_npcdata_common_currency";
    EXPECT_THAT(things.property("npcBuyData").toStringList(),
                ElementsAre("1,200 " + gold + ", Cid, Alder", "25 " + gold + ", Ada, Birch",
                            "25 " + gold + ", Bo, Birch", "7 Silver Token, Eve, Elm"));
    EXPECT_THAT(things.property("npcSellData").toStringList(),
                ElementsAre("7 Silver Token, Eve, Elm", "80 " + gold + ", Dee, iteminfo_npc_multiple_locations",
                            "90 " + gold + ", Ada, Birch", "90 " + gold + ", Bo, Birch"));
    things.requestItemSelect(99);
    EXPECT_TRUE(things.hasItemSelected()) << "the server may know it";
    EXPECT_TRUE(things.property("npcBuyData").toStringList().isEmpty());
}

TEST(ItemInfo, HasTheCategoriesOfTheDepotSearch)
{
    TCyclopediaServices services;
    services.clientOptions = std::make_shared<config::TClientOptions>();
    EXPECT_EQ(TItemInfoDialogController(services).categories(), getMarketCategoryList());
}
