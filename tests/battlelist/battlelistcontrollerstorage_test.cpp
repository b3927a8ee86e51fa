#include "crowd.h"
#include "game/premiumtimestorage.h"
#include "gamewindow/battlelist/battlelistcontroller.h"
#include "gamewindow/battlelist/battlelistcontrollerstorage.h"
#include "input/gameactions.h"
#include "qmlcomponents/markerquickitems.h"
#include "sidebar/sidebarwindow.h"

#include <QSignalSpy>

using namespace velmo;
using namespace velmo::gamewindow;
using namespace velmo::input;
using enum EWidgetType;
using TNumbers = std::vector<int>;

namespace {

class BattleLists : public SidebarWindow {
protected:
    BattleLists()
    {
        QObject::connect(&storage, &TSidebarWidgetGroup::publishGameAction, [this](const auto& action) {
            published = action;
            storage.handleGameAction(action);
        });
        QObject::connect(&storage, &TSidebarWidgetGroup::widgetVisible, [this](auto type) { visible.insert(type); });
        QObject::connect(&storage, &TSidebarWidgetGroup::widgetHidden, [this](auto type) { visible.erase(type); });
        premium->setPremiumTime(true, 0);
        session->battleListRenderProvider = crowd.provider;
        storage.setGameSession(session);
    }

    void toggle(EWidgetType type)
    {
        storage.handleGameAction(makeGameAction<TGameActionToggleWidget>(type));
        QCoreApplication::processEvents();
    }
    void open(quint8 number = 255)
    {
        storage.handleGameAction(
            makeGameAction<TGameActionOpenSecondaryBattleListInSpecificSidebar>(velmo::shared::AnySidebar, number));
    }
    TBattleListController& list(int number) const
    {
        for (const auto& open : storage.openWidgets()) {
            if (open.instance == number)
                return *open.widget->widgetQuickItem()->property("widgetController").value<TBattleListController*>();
        }
        throw std::runtime_error("no such list is open");
    }

    TNumbers openLists() const
    {
        TNumbers numbers;
        for (const auto& open : storage.openWidgets())
            numbers.push_back(open.instance);
        return numbers;
    }
    TNumbers records() const
    {
        TNumbers numbers;
        for (const auto& [number, record] : session->sidebarOptions->getBattleListWidgetOptions())
            numbers.push_back(number);
        return numbers;
    }
    QString statusLine() const { return dynamic_cast<const TGameActionSetStatusLine&>(*published).text; }

    TCrowd crowd;
    std::shared_ptr<TTestSession> session = makeSession();
    std::shared_ptr<game::TPremiumTimeStorage> premium = std::make_shared<game::TPremiumTimeStorage>(session->clock);
    std::shared_ptr<IGameAction> published;
    std::set<EWidgetType> visible;
    TBattleListControllerStorage storage{sidebars, std::make_shared<TMouseInputToGameActionMapper>(), premium,
                                         window.root(), window.root()};
};

}

TEST_F(BattleLists, OnlyThePrimaryAndThePartyListKeepTheirRecordsWhenClosed)
{
    open();
    toggle(BattleList);
    toggle(PartyList);
    EXPECT_EQ(records(), (TNumbers{0, 1, 2}));
    EXPECT_EQ(visible, (std::set{BattleList, PartyList}));
    list(1).toggleFilter(6);

    list(0).minimize(); // queues a save
    list(0).onCloseClicked();
    toggle(BattleList);
    toggle(PartyList);
    EXPECT_EQ(openLists(), TNumbers{});
    EXPECT_EQ(records(), (TNumbers{253, 254}));
    EXPECT_TRUE(visible.empty());

    toggle(BattleList);
    EXPECT_EQ(list(0).activeFilters(), QVariantList{6});
}

TEST_F(BattleLists, GetTheRequestedOrTheLowestFreeNumberUpToTwenty)
{
    open(5);
    open(5);
    open(254);
    open(254);
    EXPECT_EQ(openLists(), (TNumbers{0, 1, 5}));
    EXPECT_TRUE(list(1).isPrimary());

    for (int i = 0; i < 18; ++i)
        open();
    EXPECT_EQ(statusLine(), qtTrId("battlelist_can_not_open_more"));
    toggle(PartyList);
    EXPECT_EQ(statusLine(), qtTrId("battlelist_party_can_not_open_more"));
    EXPECT_EQ(openLists().size(), 20u);
}

TEST_F(BattleLists, OnlyThePrimaryOneIsFree)
{
    premium->resetPremiumTime();
    open();
    toggle(PartyList);
    EXPECT_EQ(statusLine(), qtTrId("battlelist_need_premium"));
    EXPECT_EQ(records(), (TNumbers{253, 254}));

    toggle(BattleList);
    list(0).requestOpenSecondaryBattleList();
    EXPECT_EQ(published->getType(), EGameActionType::OpenStore);
    EXPECT_EQ(openLists(), TNumbers{0});
}

TEST_F(BattleLists, ASecondaryOneCanBecomeThePrimaryOne)
{
    toggle(BattleList);
    open(3);
    storage.handleGameAction(makeGameAction<TGameActionMakeBattleListPrimary>(quint8(3)));
    EXPECT_FALSE(list(0).isPrimary());
    toggle(BattleList);
    EXPECT_EQ(openLists(), TNumbers{0});
    EXPECT_EQ(records(), (TNumbers{0, 253, 254}));
}

TEST_F(BattleLists, ThoseThatALayoutLeavesOutLoseTheirRecordsUnlessTheyAreSpecial)
{
    toggle(PartyList);
    toggle(BattleList);
    open();
    list(0).toggleFilter(9);
    storage.beginRestore();
    emit session->loginRampUpFinished();
    EXPECT_EQ(records(), (TNumbers{0, 1}));

    open();
    open();
    EXPECT_FALSE(list(0).isPartyView());
    EXPECT_FALSE(list(1).isPrimary());
    toggle(PartyList);
    EXPECT_EQ(list(2).activeFilters(), QVariantList{9});
}

TEST_F(BattleLists, TheMouseFindsItsCreatureInAScrolledListThatChanges)
{
    for (int id = 1; id <= 9; ++id)
        crowd.add(id);
    toggle(BattleList);
    QQuickItem* const widget = list(0).widgetQuickItem();
    const QSignalSpy clicked(widget, SIGNAL(creatureClicked(int, int, int)));
    const QSignalSpy targeted(widget, SIGNAL(creatureTargetSelected(int)));
    const auto nextFrame = [&] {
        storage.triggerUpdate();
        window.view.grabWindow();
    };
    nextFrame();

    const QPoint firstRow = at(widget, 80, 30);
    QTest::mouseMove(&window.view, firstRow);
    QWheelEvent wheel(firstRow, {}, {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
    QCoreApplication::sendEvent(&window.view, &wheel);
    nextFrame();
    EXPECT_EQ(widget->property("hoveredCreatureID"), 4);

    QTest::mousePress(&window.view, Qt::LeftButton, {}, firstRow);
    crowd.creatures->removeCreature(1);
    nextFrame();
    QTest::mouseRelease(&window.view, Qt::LeftButton, {}, firstRow);
    ASSERT_EQ(clicked.count(), 1);
    EXPECT_EQ(clicked[0][0], 4) << "who stood there when the button went down";
    EXPECT_EQ(widget->property("hoveredCreatureID"), 5);

    auto* const target = widget->findChild<velmo::qmlcomponents::TTargetSelectionQuickItem*>();
    emit target->targetSelected(80, int(target->mapFromScene(firstRow).y()));
    EXPECT_EQ(targeted.value(0).value(0), 5);

    for (const quint32 id : {2, 3, 4, 5, 6, 7, 8})
        crowd.creatures->removeCreature(id);
    nextFrame();
    EXPECT_EQ(widget->property("hoveredCreatureID"), 9) << "the list has scrolled back";
}

TEST_F(BattleLists, ScrollToWhomTheTutorialMarks)
{
    constexpr int Creatures = 30, Marker = 7;
    for (int id = 1; id <= Creatures; ++id)
        crowd.add(id);
    toggle(BattleList);
    QQuickItem* const widget = list(0).widgetQuickItem();
    for (const int marked : {Creatures, 1, Creatures / 2}) {
        crowd.provider->removeAllTutorialMarkers();
        crowd.provider->setTutorialMarker(quint32(marked), Marker);
        storage.triggerUpdate();
        window.view.grabWindow();
        const auto markers = qmlcomponents::findTutorialMarkerItems(widget);
        ASSERT_EQ(markers.size(), 1u) << marked;
        const QRectF place = markers.front()->mapRectToItem(widget, markers.front()->boundingRect());
        EXPECT_TRUE(widget->boundingRect().contains(place)) << marked;
    }
}
