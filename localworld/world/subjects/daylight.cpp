#include "world/world.h"

namespace localworld {

namespace {

struct THourOfLight {
    int hour;
    TLight light;
};

/// Each holds from its hour on; the client fades from one to the next.
constexpr THourOfLight Day[] = {
    {0, {130, 88}},   {5, {150, 130}},  {6, {210, 208}}, {7, {255, 215}},
    {19, {210, 207}}, {20, {150, 130}}, {21, {130, 88}},
};

void reportDaylight(TWorld& world, TPlayer& player)
{
    // The client's own clock goes on between two messages.
    constexpr int MinutesBetweenMessages = 30;
    const int minute = world.minuteOfDay();
    const int hour = minute / 60;
    const TLight light = std::prev(std::ranges::upper_bound(Day, hour, {}, &THourOfLight::hour))->light;
    player.report(message(EToClient::AmbientLight).u8(light.intensity).u8(light.colour));

    const QByteArray period = QByteArray::number(minute / MinutesBetweenMessages);
    if (std::exchange(player.client.lastReports[{EToClient::TimeOfDay, 0}], period) != period)
        player.send(message(EToClient::TimeOfDay).u8(hour).u8(minute % 60));
}

}

void addDaylight(TWorld& world)
{
    world.reports.push_back(reportDaylight);
}

}
