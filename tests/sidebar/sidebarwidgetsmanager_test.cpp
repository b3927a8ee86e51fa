#include "eventually.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/sidebar/sizedwidgetcontrollerbase.h"
#include "gamewindow/widgets/sidebarwidgetsmanager.h"
#include "input/gameactions.h"
#include "sidebarwindow.h"

using namespace velmo;
using namespace velmo::gamewindow;
using enum EWidgetType;
using TLayout = config::TSidebarWidgetsManagerOptions;

namespace {

constexpr TWidgetSizeRecord PreySize{&config::TSidebarOptions::getPreyWidgetOptions,
                                     &config::TSidebarOptions::setPreyWidgetOptions,
                                     &config::TSidebarOptions::preyWidgetOptionsChanged};
/// Of all others, which nobody resizes or folds.
constexpr TWidgetSizeRecord OtherSize{.get = &config::TSidebarOptions::getUnjustifiedPointsWidgetOptions,
                                      .set = &config::TSidebarOptions::setUnjustifiedPointsWidgetOptions,
                                      .changed = &config::TSidebarOptions::unjustifiedPointsWidgetOptionsChanged,
                                      .hasFixedHeight = true};

/// An empty widget, 150 high at first.
class TPlainWidget : public TSizedWidgetControllerBase {
public:
    TPlainWidget(const TWidgetServices& services, const TWidgetSizeRecord& size)
        : TSizedWidgetControllerBase(services.gameWindowItem, services.engine, size)
    {
        createWidgetItem("qrc:/qmlcomponents/VelmoSidebarWidget.qml");
        setInitialContentHeight(131);
    }
};

class Widgets : public SidebarWindow {
protected:
    Widgets()
    {
        QObject::connect(&manager, &TSidebarWidgetsManager::publishGameAction, &manager,
                         &TSidebarWidgetsManager::handleGameAction);
        logIn(1);
    }

    TWidgetCatalog catalog()
    {
        TWidgetCatalog made;
        for (TToggledWidgetKind kind : makeWidgetCatalog().toggled) {
            kind.create = [type = kind.type](const auto& services) {
                return std::make_unique<TPlainWidget>(services, type == Prey ? PreySize : OtherSize);
            };
            if (std::set{Skills, Vip, Prey, HuntingSessionAnalyser, TournamentLeaderboard}.contains(kind.type))
                made.toggled.push_back(kind);
        }
        made.requested.push_back({[this](const auto& services) {
                                      auto widget = std::make_unique<TPlainWidget>(services, OtherSize);
                                      trade = widget.get();
                                      return widget;
                                  },
                                  [this](const auto&, TWidgetRequests* requests) { tradeRequests = requests; }});
        return made;
    }

    void logIn(quint32 character)
    {
        if (session)
            session->characterConfigurationManager->save();
        session = makeSession();
        manager.setGameSession(session);
        manager.saveCurrentOpenWidgets();
        session->characterConfigurationManager->load(character);
        session->rampUpFinished = true;
    }

    TSidebarWidgetControllerBase* open(EWidgetType type, TSidebarID sidebar = velmo::shared::AnySidebar)
    {
        manager.handleGameAction(input::makeGameAction<input::TGameActionToggleWidget>(type, sidebar));
        return manager.findWidget(type);
    }

    void setSidebars(int right, int left)
    {
        sidebars->setNumberOfSidebars(ESidebarSide::Right, right);
        sidebars->setNumberOfSidebars(ESidebarSide::Left, left);
        ASSERT_TRUE(eventually([&] {
            return window.find("right")->width() == 176 * right && window.find("left")->width() == 176 * left;
        }));
    }

    TLayout stored() const { return session->sidebarOptions->getSidebarWidgetsManagerOptions(); }
    bool becomesStored(const TLayout& layout) const
    {
        return eventually([&] { return stored() == layout; });
    }

    QPointer<TSidebarWidgetControllerBase> trade;
    TWidgetRequests* tradeRequests = nullptr;
    std::shared_ptr<TTestSession> session;
    std::shared_ptr<game::TPremiumTimeStorage> premium =
        std::make_shared<game::TPremiumTimeStorage>(std::make_shared<TManualClock>());
    TSidebarWidgetsManager manager{{.engine = window.view.engine(),
                                    .gameWindowItem = window.root(),
                                    .sidebarManager = sidebars,
                                    .premiumTimeStorage = premium},
                                   catalog()};
};

}

TEST_F(Widgets, GoWhereThereIsRoomAndElseBesideTheMap)
{
    setSidebars(1, 2);
    window.root()->setHeight(200);
    EXPECT_EQ(open(Skills)->parentSidebarId(), 0);
    EXPECT_EQ(open(Vip, 7)->parentSidebarId(), 100);
    EXPECT_EQ(open(Prey)->parentSidebarId(), 101);
    emit tradeRequests->open();
    EXPECT_EQ(trade->parentSidebarId(), 101);
    EXPECT_FALSE(open(SpellList)) << "it has no row";
    EXPECT_TRUE(becomesStored({{{{Skills}}, {{Vip}}, {{Prey}}}, 2}));
}

TEST_F(Widgets, ComeBackForEachCharacterAsTheyWereLeft)
{
    setSidebars(2, 1);
    open(Skills, 100);
    open(Vip, 100);
    QQuickItem* prey = open(Prey, 0)->widgetQuickItem();
    drag(at(prey, 80, 148), at(prey, 80, 178));
    ASSERT_TRUE(eventually([&] { return session->sidebarOptions->getPreyWidgetOptions().contentHeight == 161; }));
    QTest::mouseDClick(&window.view, Qt::LeftButton, {}, at(prey, 80, 8));
    drag(at(prey, 80, 8), {80, 140});
    const TLayout arranged{{{}, {}, {{Skills}, {Prey}, {Vip}}}, 1};
    ASSERT_TRUE(becomesStored(arranged));

    logIn(2);
    EXPECT_EQ(stored(), TLayout()) << "the empty sidebars of the login were saved over the default";
    EXPECT_FALSE(manager.findWidget(Prey));

    logIn(1);
    EXPECT_EQ(sidebars->sidebarIds(), (std::vector<TSidebarID>{0, 1, 100}));
    EXPECT_EQ(manager.findWidget(Prey)->maximizedContentHeight(), 161);
    EXPECT_FALSE(manager.findWidget(Prey)->isMaximized());
    manager.saveCurrentOpenWidgets();
    EXPECT_EQ(stored(), arranged);
}

TEST_F(Widgets, AStoredLayoutIsCutToWhatCanBe)
{
    const std::vector<std::vector<config::TSidebarWidgetEntry>> three{{{Skills}}, {{Vip}, {EWidgetType(9)}}, {{Prey}}};
    struct {
        int width;
        TLayout layout;
        std::vector<TSidebarID> sidebars;
        bool hasPrey;
    } cases[] = {
        {767, {three, 1}, {0}, false},
        {768, {three, 1}, {0, 1, 100}, true},
        {768, {three, 3}, {0, 1, 2}, true},
        {768, {{}, 0}, {0}, false},
        {768, {{{{Prey}}, {{Vip}}, {{Prey}}}, 1}, {0, 1, 100}, true},
    };
    for (const auto& c : cases) {
        window.root()->setWidth(c.width);
        session->sidebarOptions->setSidebarWidgetsManagerOptions(c.layout);
        manager.restoreSidebarConfigurationFromOptions();
        EXPECT_EQ(sidebars->sidebarIds(), c.sidebars) << &c - cases;
        EXPECT_EQ(manager.findWidget(Prey) != nullptr, c.hasPrey) << &c - cases;
    }

    window.root()->setWidth(0);
    session->sidebarOptions->setSidebarWidgetsManagerOptions({decltype(three)(300), 0});
    EXPECT_EQ(sidebars->sidebarIds().size(), 100u);
}

TEST_F(Widgets, TheButtonsAddASidebarAndCloseItWithItsWidgets)
{
    const QQuickItem* buttons = window.find("leftButtons");
    const auto click = [&](int y) { QTest::mouseClick(&window.view, Qt::LeftButton, {}, at(buttons, 6, y)); };
    sidebars->onUnusedWidthChanged(175);
    click(6);
    EXPECT_FALSE(sidebars->isValidSidebarId(100));
    sidebars->onUnusedWidthChanged(176);
    click(6);
    EXPECT_EQ(open(Vip, 100)->parentSidebarId(), 100);

    QSignalSpy hidden(&manager, &TSidebarWidgetsManager::widgetHidden);
    click(19);
    sidebars->closeSidebarClosestToGamewindow("right");
    EXPECT_EQ(sidebars->sidebarIds(), std::vector<TSidebarID>{0});
    EXPECT_TRUE(eventually([&] { return !manager.findWidget(Vip); }));
    QCoreApplication::processEvents();
    EXPECT_EQ(hidden.count(), 1);
    EXPECT_EQ(stored(), (TLayout{{{}}, 0}));
}

TEST_F(Widgets, AWishToCloseGoesWithItsWidget)
{
    open(Vip)->onCloseClicked();
    open(Vip);
    const QPointer successor = open(Vip);
    QCoreApplication::processEvents();
    EXPECT_TRUE(successor);
}

TEST_F(Widgets, OneThatGoesWhileItIsCarriedLeavesNoGap)
{
    setSidebars(1, 1);
    const QQuickItem* below = open(Skills, 100)->widgetQuickItem();
    carry(at(open(Vip, 0)->widgetQuickItem(), 80, 8), {80, 20});
    EXPECT_EQ(below->y(), 150);

    open(Vip);
    EXPECT_TRUE(eventually([&] { return below->y() == 0; }));
    QTest::mouseRelease(&window.view, Qt::LeftButton, {}, {80, 20});
    EXPECT_TRUE(becomesStored({{{}, {{Skills}}}, 1}));
}

TEST_F(Widgets, OneThatOpensInAFullSidebarIsSeen)
{
    window.root()->setHeight(130);
    open(Skills);
    open(Vip);
    const QQuickItem* last = open(Prey)->widgetQuickItem();
    EXPECT_EQ(last->y() + last->height(), 130);

    window.root()->setHeight(400);
    EXPECT_EQ(manager.findWidget(Skills)->widgetQuickItem()->y(), 0);
}

TEST_F(Widgets, MakeRoomForOneThatIsFlungAmongThem)
{
    setSidebars(1, 1);
    const QQuickItem* below = open(Skills, 100)->widgetQuickItem();
    carry(at(open(Vip, 0)->widgetQuickItem(), 80, 8), {400, 20});
    QTest::mouseMove(&window.view, {80, 20});
    EXPECT_TRUE(eventually([&] { return below->y() == 150; }));
    QTest::mouseRelease(&window.view, Qt::LeftButton, {}, {80, 20});
}

TEST_F(Widgets, OneThatIsLetGoOverTheMapFindsItsPlaceAmongThoseThatAreLeft)
{
    setSidebars(1, 0);
    open(Skills);
    open(Prey);
    const QQuickItem* squeezed = open(Vip)->widgetQuickItem();
    carry(at(squeezed, 80, 8), {300, 200});
    open(Skills);
    QTest::mouseRelease(&window.view, Qt::LeftButton, {}, {300, 200});
    EXPECT_TRUE(eventually([&] { return at(squeezed, 0, 0) == QPoint(624, 150) && squeezed->height() == 150; }))
        << squeezed->x() << ", " << squeezed->y() << ", " << squeezed->height();
}

TEST_F(Widgets, TheServerOpensAndClosesSome)
{
    emit tradeRequests->open();
    const QPointer first = trade;
    emit tradeRequests->open();
    EXPECT_TRUE(first);
    emit tradeRequests->close();
    EXPECT_FALSE(trade);

    emit tradeRequests->open();
    logIn(2);
    EXPECT_FALSE(trade);
}

TEST_F(Widgets, SomeNeedPremiumOrATournamentWorld)
{
    open(Vip);
    premium->setPremiumTime(true, 0);
    open(HuntingSessionAnalyser);
    premium->setPremiumTime(true, 1);
    EXPECT_TRUE(manager.findWidget(HuntingSessionAnalyser));
    premium->resetPremiumTime();
    EXPECT_FALSE(manager.findWidget(HuntingSessionAnalyser));
    EXPECT_TRUE(manager.findWidget(Vip));

    EXPECT_FALSE(open(TournamentLeaderboard));
    session->worldTournamentType = game::EWorldTournamentType::Regular;
    EXPECT_TRUE(open(TournamentLeaderboard));
}

/// One that a layout can't name would be gone after the next login.
TEST(WidgetCatalog, HoldsOnlyWhatALayoutCanName)
{
    for (const TToggledWidgetKind& kind : makeWidgetCatalog().toggled) {
        config::TSidebarWidgetEntry read;
        EXPECT_TRUE(readValue(writeValue(config::TSidebarWidgetEntry{kind.type}), read)) << int(kind.type);
        EXPECT_EQ(read.widgetType, kind.type);
    }
}
