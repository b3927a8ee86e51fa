#include "endtoend/play.h"
#include "game/igamesession.h"
#include "game/spells/cooldownstorage.h"
#include "gamewindow/panels/buttonbarcontroller.h"

#include <QQuickItem>
#include <set>

namespace {

class Drawing : public Play {
protected:
    QImage pictureOf(const QString& objectName) const
    {
        const QQuickItem* const item = client->find(objectName);
        return client->window->grabWindow().copy(item->mapRectToScene(item->boundingRect()).toRect());
    }
    /// Where everything went that had lost its place.
    QImage cornerOfWindow() const { return client->window->grabWindow().copy(0, 0, 100, 100); }

    static std::size_t colorCount(const QImage& picture)
    {
        std::set<QRgb> colors;
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x)
                colors.insert(picture.pixel(x, y));
        return colors.size();
    }
};

}

/// Runs with both renderers.
TEST_F(Drawing, KeepsMapsAndCooldownsInTheirPlaces)
{
    enterWorld();
    const QImage corner = cornerOfWindow(), ready = pictureOf("cooldownBar");
    const auto now = client->session().getCurrentTime();
    client->session().getCooldownStorage()->setSpellGroupCooldown(velmo::game::ESpellGroup::Healing, now, now + 60'000);
    EXPECT_TRUE(waitFor([&] { return pictureOf("cooldownBar") != ready; }));
    EXPECT_EQ(cornerOfWindow(), corner);
    client->picture("cooldown-drawn");

    click("controlButton" + QString::number(velmo::gamewindow::TButtonBarController::CYCLOPEDIA_DIALOG));
    click("tab houses");
    client->waitForFrames();
    const QImage shadedCorner = cornerOfWindow();
    click("tab map");
    EXPECT_TRUE(waitFor([&] { return colorCount(pictureOf("worldMap")) > 100; }));
    EXPECT_EQ(cornerOfWindow(), shadedCorner);
    client->picture("cyclopedia-map-drawn");
}
