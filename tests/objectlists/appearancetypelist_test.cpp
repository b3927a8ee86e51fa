#include "config/clientoptions.h"
#include "container/objectcountstorage.h"
#include "eventually.h"
#include "gallery/showndocument.h"
#include "game/playerdata.h"
#include "gamewindow/objectlists/appearancetypelistmodelsortfilterproxy.h"
#include "gamewindow/objectlists/qmlobjectcategory.h"

using namespace velmo;
using namespace velmo::gamewindow;
using appearances::EObjectCategory;
using appearances::TAppearanceType;
using enum EObjectCategory;
using TModel = TAppearanceTypeListModel;

namespace {

enum EType : quint16 { Sword = 1, Axe, Arrow, Ring, WornRing, Nameless };

TAppearanceType makeType(EType id, const char* name, EObjectCategory category, std::optional<quint16> slot = {},
                         appearances::TAppearanceMarketProperties market = {})
{
    TAppearanceType type;
    type.id = id;
    type.name = name;
    market.category = category;
    market.showAsObjectId = id;
    type.setMarketProperties(std::make_shared<appearances::TAppearanceMarketProperties>(market));
    type.objectCategory = category;
    type.clothesSlot = slot;
    type.cyclopediaType = id == WornRing ? Ring : id;
    return type;
}

class AppearanceTypeList : public testing::Test {
protected:
    AppearanceTypeList()
    {
        player->setLevel(20);
        player->setVocation(creatures::EVocation::Knight);
        appearances::TAppearanceMarketProperties forVeterans, forPaladins;
        forVeterans.minimumLevel = 21;
        forPaladins.minimumLevel = 20;
        forPaladins.restrictToProfessions = {quint8(creatures::EVocation::Paladin)};
        list.setDataSources(player, nullptr, nullptr, counts);
        list.setTypes({makeType(Sword, "sword", Swords, 6), makeType(Axe, "great axe", Axes, 0, forVeterans),
                       makeType(Arrow, "arrow", Ammunition, {}, forPaladins), makeType(Ring, "ring", Rings),
                       makeType(WornRing, "worn ring", Rings), makeType(Nameless, "", Others)});
    }

    std::string column(int role = TModel::TypeName) const
    {
        QStringList texts;
        for (int row = 0; row < list.rowCount(); ++row)
            texts += list.index(row, 0).data(role).toString();
        return texts.join(", ").toStdString();
    }

    std::shared_ptr<game::TPlayerData> player = std::make_shared<game::TPlayerData>();
    std::shared_ptr<container::TObjectCountStorage> counts = std::make_shared<container::TObjectCountStorage>();
    TAppearanceTypeListModelSortFilterProxy list{{.abbreviateCounts = true},
                                                 std::make_shared<config::TClientOptions>()};
};

}

TEST_F(AppearanceTypeList, NeedsAPlayerAndAFilter)
{
    EXPECT_EQ(column(), "");
    list.setAcceptWithoutFilter(true);
    EXPECT_EQ(list.rowCount(), 6);
    list.clearDataSources();
    EXPECT_EQ(column(), "");
}

TEST_F(AppearanceTypeList, NarrowsACategoryToWhatThePlayerCanUse)
{
    const struct {
        EObjectCategory category;
        TAppearanceTypeRestrictions restrictions;
        const char* shown;
    } cases[] = {
        {Swords, {}, "sword"},
        {Others, {}, "Unknown"},
        {AllWeapons, {}, "arrow, great axe, sword"},
        {AllWeapons, {.level = true}, "arrow, sword"},
        {AllWeapons, {.profession = true}, "great axe, sword"},
        {AllWeapons, {.oneHanded = true}, "sword"},
        {AllWeapons, {.twoHanded = true}, "great axe"},
    };
    for (const auto& c : cases) {
        list.setCategoryFilter(int(c.category), c.restrictions, false);
        EXPECT_EQ(column(), c.shown);
    }
}

TEST_F(AppearanceTypeList, EachFilterTakesThePlaceOfTheLast)
{
    list.setCategoryFilter(int(Swords), {}, false);
    list.setTextFilter("WOR");
    EXPECT_EQ(column(), "sword, worn ring");
    list.setTypeIdFilter(Ring);
    EXPECT_EQ(column(), "ring, worn ring");
    EXPECT_EQ(list.getTypeIdAtRow(1), Ring);
    EXPECT_EQ(list.rowOfType(WornRing), 1);
    EXPECT_EQ(list.rowOfType(Sword), -1);
    list.setCategoryFilter(int(Axes), {}, false);
    EXPECT_EQ(column(), "great axe");
}

TEST_F(AppearanceTypeList, FollowsWhatTheDepotHolds)
{
    const QSignalSpy changed(&list, &TAppearanceTypeListModelSortFilterProxy::showLockerOnlyChanged);
    list.setTextFilter("r");
    list.setTextFilter("r", {}, true);
    EXPECT_EQ(changed.count(), 1);
    EXPECT_EQ(column(), "");

    counts->setObjectCounts({{Arrow, 70'000}, {Axe, 65'000}, {Sword, 200}});
    EXPECT_EQ(column(TModel::CountString), "65k+, 65k+, 200");
    EXPECT_EQ(column(TModel::CumulativeCount), "255, 255, 200");
    EXPECT_EQ(column(TModel::CountAndNameTooltip), "65k+x arrow, 65,000x great axe, 200x sword");
    list.setTextFilter({}, {}, true);
    EXPECT_EQ(column(), "") << "nothing was looked for";
}

TEST(AppearanceTypeListModel, TellsWhatComesAndGoesInTheMiddle)
{
    TModel model({}, std::make_shared<config::TClientOptions>());
    std::string changes;
    const auto tell = [&](const char* what, int first, int last) {
        changes += QString("%1 %2-%3 ").arg(what).arg(first).arg(last).toStdString();
    };
    QObject::connect(&model, &TModel::rowsInserted, [&](auto, int first, int last) { tell("new", first, last); });
    QObject::connect(&model, &TModel::rowsRemoved, [&](auto, int first, int last) { tell("gone", first, last); });
    QObject::connect(&model, &TModel::dataChanged,
                     [&](auto first, auto last) { tell("other", first.row(), last.row()); });

    const std::tuple<std::vector<EType>, const char*> cases[] = {
        {{Ring, Axe, Arrow}, "new 0-2 "},
        {{Ring, Axe, Arrow}, ""},
        {{Ring, Arrow}, "gone 1-1 "},
        {{Ring, Sword, Axe, Arrow}, "new 1-2 "},
        {{Ring, Nameless, Arrow}, "gone 2-2 other 1-1 "},
        {{Arrow}, "gone 0-1 "},
        {{}, "gone 0-0 "},
    };
    for (const auto& [ids, expected] : cases) {
        changes.clear();
        std::vector<TAppearanceType> types;
        for (const EType id : ids)
            types.push_back(makeType(id, "", Others));
        model.setEntriesInOrder(types);
        EXPECT_EQ(changes, expected);
        EXPECT_EQ(model.rowCount(), std::ssize(ids));
    }
}

TEST(ObjectCategories, TheDepotHasGoldAndTheUnsortedButNoCoinsOfTheStore)
{
    const auto has = [](const QList<QObject*>& categories, EObjectCategory wanted) {
        return std::ranges::any_of(categories,
                                   [&](QObject* c) { return c->property("categoryIdentifier") == int(wanted); });
    };
    for (const EObjectCategory category : {Gold, Unsorted, VelmoCoins}) {
        EXPECT_EQ(has(marketCategoryList(), category), category == VelmoCoins);
        EXPECT_EQ(has(getMarketCategoryList(), category), category != VelmoCoins);
    }
    EXPECT_FALSE(TQmlObjectCategory(Ammunition).isHandWeaponCategory());
    EXPECT_TRUE(TQmlObjectCategory(AllWeapons).isHandWeaponCategory());
}

TEST_F(AppearanceTypeList, IsSearchedByKeyboardInTheSelectionForm)
{
    TShownDocument form(QByteArray(R"(
        MarketCategorySelection {
            property var log: []
            width: 170
            height: 300
            onCategorySelected: log.push("category " + CategoryIdentifier)
            onFilterSelected: log.push("name " + NameFilter)
            onItemSelected: log.push("selected " + AppearanceId)
            onItemChosen: log.push("chosen " + AppearanceId)
            onAcceptedTextInput: log.push("accepted")
            onEscPressedInSearchTextField: log.push("left")
        })"));
    form.setTimers(60'000);
    form.root()->setProperty("categoryModel", QVariant::fromValue(getMarketCategoryList()));
    form.root()->setProperty("itemModel", QVariant::fromValue<QObject*>(&list));
    list.setTextFilter("ring");

    form.find("categoryBox")->forceActiveFocus();
    form.press(Qt::Key_Down);
    form.press(Qt::Key_Tab);
    form.type("r");
    form.press(Qt::Key_Return);
    EXPECT_EQ(form.value("categoryBox", "currentIndex"), -1);
    form.press(Qt::Key_Escape);
    form.press(Qt::Key_Escape);
    form.find("typeList")->forceActiveFocus();
    form.press(Qt::Key_Down);
    form.press(Qt::Key_Return);
    EXPECT_EQ(form.log(), (TNames{"category 1", "name r", "accepted", "name ", "left", "selected 4", "chosen 4"}));

    list.setTextFilter("r");
    EXPECT_TRUE(eventually([&] { return form.value("typeList", "currentIndex") == 2; })) << "the ring has moved";
    list.setTextFilter("sword");
    EXPECT_TRUE(eventually([&] { return form.value("typeList", "currentIndex") == -1; }));
    EXPECT_EQ(form.log().back(), "chosen 4") << "as when the last ring is sold";
    QMetaObject::invokeMethod(form.root(), "search", Q_ARG(QVariant, "sword"));
    EXPECT_EQ(form.log().back(), "selected 0");
}

TEST_F(AppearanceTypeList, TellsWhyItIsEmpty)
{
    TShownDocument form(QByteArray("MarketCategorySelection { width: 170; height: 300 }"));
    form.root()->setProperty("itemModel", QVariant::fromValue<QObject*>(&list));
    QMetaObject::invokeMethod(form.root(), "setRestrictions", Q_ARG(QVariant, true), Q_ARG(QVariant, false),
                              Q_ARG(QVariant, false), Q_ARG(QVariant, true));
    const QString pressed = qtTrId("market_filter_level") + ", " + qtTrId("market_filter_two_hands");
    const struct {
        const char* text;
        QString reason;
    } cases[] = {
        {"", qtTrId("market_choose_category_or_name")},
        {"great axe", qtTrId("market_hidden_by_filters").arg(pressed)},
        {"great axes", qtTrId("noresults")},
    };
    for (const auto& c : cases) {
        list.setTextFilter(c.text, {.level = true, .twoHanded = true});
        EXPECT_EQ(list.rowCount(), 0) << c.text;
        EXPECT_EQ(form.value("typeList", "emptyText"), c.reason) << c.text;
    }
}
