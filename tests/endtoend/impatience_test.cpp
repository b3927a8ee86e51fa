// A player who clicks, drags and types at random while the world changes under him. He expects nothing but that the
// client neither crashes nor warns, so he is best let loose under the sanitizers, and for long:
//     endtoend_tests --gtest_also_run_disabled_tests --gtest_filter='*Impatience*' --gtest_random_seed=7

#include "endtoend/fullscreen.h"
#include "world/subjects/belongings.h"
#include "world/subjects/containers.h"
#include "world/subjects/death.h"
#include "world/subjects/inhabitants.h"
#include "world/subjects/walking.h"

#include <QDesktopServices>
#include <QQuickItem>
#include <QTest>

using namespace localworld;

namespace {

constexpr Qt::Key Keys[] = {Qt::Key_Escape, Qt::Key_Escape, Qt::Key_Return, Qt::Key_Return, Qt::Key_Tab,  Qt::Key_Space,
                            Qt::Key_Up,     Qt::Key_Down,   Qt::Key_Left,   Qt::Key_Right,  Qt::Key_Home, Qt::Key_End,
                            Qt::Key_Delete, Qt::Key_F1,     Qt::Key_F2,     Qt::Key_F8,     Qt::Key_1};
constexpr Qt::KeyboardModifier Modifiers[] = {Qt::NoModifier,    Qt::NoModifier,      Qt::NoModifier, Qt::NoModifier,
                                              Qt::ShiftModifier, Qt::ControlModifier, Qt::AltModifier};

constexpr const char* Characters[] = {"Aldric", "Aldric", "Brenna", "Corvin", "Dagny"};
constexpr const char* Words[] = {"trade", "market", "tokens", "work", "yes", "heal", "<b>&amp;</b>"};
/// Of the server's answers, in milliseconds.
constexpr int Delays[] = {0, 0, 100, 3000};

/// What takes the mouse, as far as no dialog or menu lies over it.
void collectTargets(const QQuickItem* item, std::vector<QRect>& targets)
{
    if (!item->isVisible() || !item->isEnabled())
        return;
    if (item->property("mouseShieldVisible").isValid())
        targets.clear();
    const QRect place = item->mapRectToScene(item->boundingRect()).toRect() & QRect({}, item->window()->size());
    if (item->acceptedMouseButtons() && !place.isEmpty())
        targets.push_back(place);
    for (const QQuickItem* child : TRunningClient::childrenFromBackToFront(item))
        collectTargets(child, targets);
}

/// While it lives, links and folders open nowhere.
class TNoBrowser : public QObject {
    Q_OBJECT

public:
    TNoBrowser()
    {
        for (const char* scheme : {"http", "https", "file"})
            QDesktopServices::setUrlHandler(scheme, this, "ignore");
    }

    Q_INVOKABLE void ignore(const QUrl&) {}
};

class DISABLED_Impatience : public FullScreen {
protected:
    void act()
    {
        using T = DISABLED_Impatience;
        static constexpr void (T::*Acts[])() = {&T::click,    &T::click,          &T::click,   &T::openMenu,
                                                &T::openMenu, &T::drag,           &T::drag,    &T::press,
                                                &T::scroll,   &T::changeTheWorld, &T::holdKey, &T::disturb};
        (this->*anyOf(Acts))();
        QCoreApplication::processEvents();
    }

    /// He may have logged out, or died. Mostly he plays on in the same client, with whoever comes next.
    void comeBack()
    {
        if (client->isInGame())
            return;
        for (int tries = 0; tries < 5 && !client->shows("characters"); ++tries) {
            client->press(Qt::Key_Return);
            client->waitForFrames(10);
        }
        if (client->shows("characters") && below(4) > 0)
            return client->play(anyOf(Characters));
        restartClient({1000 + below(900), 700 + below(380)});
        enterWorld();
    }

private:
    int below(size_t limit) { return int(random() % limit); }
    auto anyOf(const auto& choices) -> std::ranges::range_value_t<decltype(choices)>
    {
        return choices[below(std::size(choices))];
    }

    QPoint target()
    {
        std::vector<QRect> targets;
        collectTargets(client->window->contentItem(), targets);
        // The map is one item among hundreds, but what he looks at most.
        const QRect place =
            targets.empty() || below(6) == 0 ? QRect({1, 1}, client->window->size() - QSize(1, 1)) : anyOf(targets);
        return place.topLeft() + QPoint(below(place.width()), below(place.height()));
    }

    void click()
    {
        const QPoint point = target();
        client->click(point, Qt::LeftButton, anyOf(Modifiers));
        if (below(4) == 0)
            QTest::mouseDClick(client->window.get(), Qt::LeftButton, {}, point);
    }

    void openMenu() { client->click(target(), Qt::RightButton, below(2) ? Qt::ControlModifier : Qt::NoModifier); }

    /// Half of the time something else happens on the way.
    void drag()
    {
        const QPoint from = target(), to = target();
        QTest::mousePress(client->window.get(), Qt::LeftButton, {}, from);
        for (int step = 1; step <= 4; ++step)
            QTest::mouseMove(client->window.get(), from + (to - from) * step / 4);
        if (below(2) == 0)
            below(2) == 0 ? press() : changeTheWorld();
        client->waitForFrames(1);
        QTest::mouseRelease(client->window.get(), Qt::LeftButton, anyOf(Modifiers), to);
    }

    void press()
    {
        if (below(4) == 0)
            client->press(Qt::Key(Qt::Key_A + below(26)), anyOf(Modifiers));
        else
            client->press(anyOf(Keys), anyOf(Modifiers));
    }

    /// Something else happens before he lets go.
    void holdKey()
    {
        const Qt::Key key = anyOf(Keys);
        client->hold(key);
        below(2) == 0 ? click() : press();
        client->release(key);
    }

    /// What rarely happens, but then to whatever is open.
    void disturb()
    {
        switch (below(20)) {
        case 0:
            local.server().goDown();
            client->waitForFrames(below(20));
            local.server().comeBack();
            break;
        case 1:
        case 2:
            client->window->resize(200 + below(1720), 100 + below(980));
            client->waitForFrames(below(3));
            client->window->resize(1000 + below(920), 700 + below(380));
            break;
        case 3:
        case 4:
            local.server().delayAnswers(anyOf(Delays));
            break;
        case 5:
        case 6:
        case 7:
            talk();
            break;
        default:
            client->press(Qt::Key(Qt::Key_A + below(26)), Qt::ControlModifier);
        }
    }

    /// Wherever the keyboard is.
    void talk()
    {
        const TCreature& partner = *anyOf(world().creatures());
        if (aldric().isInWorld && partner.kind == ECreatureKind::Person)
            teleport(world(), aldric(), partner.position);
        say("hi");
        say(anyOf(Words));
    }

    void scroll()
    {
        const QPoint point = target();
        QWheelEvent wheel(point, client->window->mapToGlobal(point), {}, {0, 120 * (below(7) - 3)}, {}, {},
                          Qt::NoScrollPhase, false);
        QCoreApplication::sendEvent(client->window.get(), &wheel);
    }

    void changeTheWorld()
    {
        TPlayer& player = aldric();
        if (!player.isInWorld)
            return;
        const TObjects carried = player.carried();
        const TObjectPointer thing = carried.empty() ? nullptr : anyOf(carried);
        TCreature& creature = *anyOf(world().creatures());
        switch (below(5)) {
        case 0:
            spawn(world(), "Giant Rat", player.position);
            break;
        case 1:
            give(world(), player, world().scenery.type(below(2) ? "bag" : "bread"), 1);
            break;
        case 2:
            if (creature.kind == ECreatureKind::Monster)
                kill(world(), creature);
            break;
        case 3:
            if (thing && thing->type->isContainer)
                toggleContainer(player, *thing, below(16));
            break;
        default:
            if (thing && thing->content.empty())
                world().take(*thing);
        }
    }

    TNoBrowser noBrowser;
    std::minstd_rand random{unsigned(testing::UnitTest::GetInstance()->random_seed())};
};

}

TEST_F(DISABLED_Impatience, HarmsNothing)
{
    printf("Seed %d\n", testing::UnitTest::GetInstance()->random_seed());
    for (const QDeadlineTimer end(std::chrono::minutes(5)); !end.hasExpired(); comeBack())
        act();
    client->picture("impatience");
}

#include "impatience_test.moc"
