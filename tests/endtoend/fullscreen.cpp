#include "endtoend/fullscreen.h"

#include "config/clientoptions.h"
#include "game/spells/spelltable.h"
#include "world/subjects/containers.h"
#include "world/subjects/walking.h"

#include <QQuickItem>

using namespace localworld;

namespace {

// From where the character stands.
constexpr QPoint Chest(-1, -1), Horn(1, 1), Trader(-1, 1), Companion(2, 1);

bool isWidget(const QQuickItem* item)
{
    return item->property("maximizedContentHeight").isValid();
}

QRect placeOf(const QQuickItem* item)
{
    return item->mapRectToScene(item->boundingRect()).toRect();
}

void collectWidgets(const QQuickItem* item, TWidgetPlaces& places)
{
    if (isWidget(item))
        places.emplace(item->property("caption").toString().toStdString(), placeOf(item));
    for (const QQuickItem* child : item->childItems())
        collectWidgets(child, places);
}

}

FullScreen::FullScreen()
{
    furnishTheSquare();
    restartClient(WindowSize);
    enterWorld();
    openSidebars();
    fillInnerRight();
    fillOuterLeft();
    fillInnerLeft();
    click("controlButton4");
    place("spellList", OuterRight, 640);
    client->click(client->find("spellList")->mapToScene({80, 50}).toPoint());
    fillActionBars();
    setUpStatusAndChat();
}

TWidgetPlaces FullScreen::widgetPlaces() const
{
    client->waitForFrames();
    TWidgetPlaces places;
    collectWidgets(client->window->contentItem(), places);
    return places;
}

void FullScreen::furnishTheSquare()
{
    const TPosition here = aldric().position;
    world().lay(TObject::make(world().scenery.type("depot chest")), here + Chest);
    world().lay(TObject::make(world().scenery.type("horn")), here + Horn);
    teleport(world(), *world().creature("Hadrik"), here + Trader);
    teleport(world(), *world().creature("Tilda"), here + Companion);
}

void FullScreen::openSidebars()
{
    for (const char* side : {"rightSidebarManager", "leftSidebarManager", "leftSidebarManager"})
        client->click(client->find("add", client->find(side)));
}

void FullScreen::fillOuterLeft()
{
    click("controlButton0");
    place("skillsWidget", OuterLeft, 540);
    click("controlButton7");
    place("killsOfDay", OuterLeft, 137);
    openContainer("blue backpack", OuterLeft, 205);
    openContainer("golden backpack", OuterLeft, 168);
}

void FullScreen::fillInnerLeft()
{
    openContainer("green backpack", InnerLeft, 205);
    openContainer("bag", InnerLeft, 94);
    openContainer("chest", InnerLeft, 57);

    client->click(client->pointOf(aldric().position + Chest), Qt::RightButton);
    place("depotSearchButton", InnerLeft, 57);

    say("hi");
    say("trade");
    place("goods", InnerLeft, 276);
    client->click(client->findText("Battle Axe", client->find("goods")));

    click("depotSearchButton");
    place("showFound", InnerLeft, 370);
    client->press(Qt::Key_Escape);
}

void FullScreen::fillInnerRight()
{
    place("battleList", InnerRight, 247);
    click("showFilters");
    click("filter npc");
    click("openSecondary");
    place("secondaryBattleList", InnerRight, 99);

    client->click(client->findText("Tilda", client->find("battleList")), Qt::RightButton);
    client->clickText("Invite Tilda to the party");
    click("controlButton2");
    place("partyList", InnerRight, 125);
    click("controlButton3");
    place("vipMenuButton", InnerRight, 218);

    client->click(client->pointOf(aldric().position + Horn), Qt::RightButton, Qt::ControlModifier);
    client->clickText("Trade with");
    client->click(client->pointOf(world().creature("Tilda")->position));
    place("accept", InnerRight, 251);
    openContainer("green chest", InnerRight, 131);
}

void FullScreen::fillActionBars() const
{
    constexpr int ButtonsInUse = 24;
    client->options->setBoolOption(velmo::config::ActionBarShowAction2, true);
    velmo::config::THotkeySet preset = client->options->getCurrentHotkeySet();
    auto spell = velmo::game::getSpellTable().begin();
    for (int i = 0; i < 2 * ButtonsInUse; ++i) {
        auto& setting = preset.actionBarMapping(1 + i / ButtonsInUse, 1 + i % ButtonsInUse);
        if (setting.useObject != 0)
            continue;
        setting.chatText = spell++->second.formulaRaw;
        setting.sendAutomatically = true;
    }
    client->options->storeCurrentHotkeySet(preset);
}

void FullScreen::setUpStatusAndChat() const
{
    for (const char* skill : {"magic level", "sword fighting", "axe fighting", "distance fighting", "shielding"}) {
        client->click(client->find("statusBar"), Qt::RightButton);
        client->clickText(QString("Show ") + skill);
    }
    client->press(Qt::Key_F8, Qt::AltModifier);

    client->click(client->find("chatTab Server Log"), Qt::RightButton);
    client->clickText("Show beside the other channels");
    click("chatTab Local Chat");
}

void FullScreen::place(const QString& objectName, EColumn column, int height) const
{
    const QQuickItem* widget = client->find(objectName);
    while (!isWidget(widget))
        widget = widget->parentItem();

    const int width = int(widget->width());
    const int left = column <= InnerLeft ? column * width : WindowSize.width() - (OuterRight + 1 - column) * width;
    constexpr QPoint OnCaption(40, 8);
    client->drag(placeOf(widget).topLeft() + OnCaption, {left + OnCaption.x(), WindowSize.height() - 2});
    client->waitForFrames();
    EXPECT_EQ(placeOf(widget).left(), left) << objectName.toStdString();

    const QPoint foot = placeOf(widget).bottomLeft() + QPoint(width / 2, -1);
    client->drag(foot, foot + QPoint(0, height - int(widget->height())));
}

void FullScreen::openContainer(const QString& type, EColumn column, int height)
{
    const TObjectPointer container = TObject::make(world().scenery.type(type));
    const QStringList things = {"health potion", "gold coin", "wolf paw",       "longsword", "bread",
                                "fireball rune", "rope",      "small sapphire", "arrow"};
    for (int i = 0; !container->isFull(); ++i) {
        const TObjectType& thing = world().scenery.type(things[i % things.size()]);
        container->put(TObject::make(thing, thing.isCumulative ? 2 + i : 1));
    }
    aldric().worn(ESlot::Back)->put(container);

    const int window = int(aldric().client.containers.size());
    localworld::openContainer(aldric(), *container, window);
    place("container" + QString::number(window), column, height);
}
