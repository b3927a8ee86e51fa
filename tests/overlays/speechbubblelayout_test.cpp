#include "overlays/speechbubblelayout.h"

#include <gtest/gtest.h>

TEST(SpeechBubbleLayout, KeepsBubblesInsideAndPushesThemApart)
{
    using TCorners = std::vector<std::pair<double, double>>;
    const struct {
        double width;
        TCorners wanted, placed;
    } cases[] = {
        {100, {{200, 100}, {200, 100}}, {{190, 90}, {210, 110}}},
        {100, {{200, 100}, {230, 105}}, {{192, 92}, {238, 113}}},
        {100, {{190, 110}, {200, 95}, {180, 105}}, {{200, 120}, {213, 85}, {167, 102}}},
        {100, {{450, -5}, {10, 200}}, {{380, 0}, {10, 200}}},
        {600, {{30, 0}, {30, 0}}, {{0, 0}, {0, 10}}},
    };
    for (const auto& c : cases) {
        std::vector<QRectF> bubbles;
        for (const auto& [x, y] : c.wanted)
            bubbles.emplace_back(x, y, c.width, 20);
        velmo::worldmap::layoutSpeechBubbles({480, 352}, bubbles);

        TCorners placed;
        for (const QRectF& bubble : bubbles)
            placed.emplace_back(bubble.x(), bubble.y());
        EXPECT_EQ(placed, c.placed);
    }
}
