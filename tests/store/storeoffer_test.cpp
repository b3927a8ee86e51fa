#include "gamewindow/store/qmlstoreoffer.h"

#include <gtest/gtest.h>
#include <QDateTime>

using namespace velmo::store;

TEST(StoreOffer, TellsOfASaleUntilItEnds)
{
    constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
    struct {
        int secondsLeft;
        const char* text;
    } const cases[] = {{2 * Day + 3 * Hour, "-20%, 2 d"}, {5 * Hour + Minute, "-20%, 5 h"}, {-Minute, ""}};
    for (const auto& [secondsLeft, text] : cases) {
        const TQmlStoreOffer offer(
            {.name = "Cat",
             .quantities = {{.price = 800,
                             .basePrice = 1000,
                             .highlight = EStoreHighlight::Sale,
                             .saleEnd = quint32(QDateTime::currentSecsSinceEpoch() + secondsLeft)}}},
            nullptr);
        EXPECT_EQ(offer.getQuantities().first()->property("saleStringShort"), text);
        EXPECT_EQ(offer.description().isEmpty(), QString(text).isEmpty()) << offer.description().toStdString();
    }
}
