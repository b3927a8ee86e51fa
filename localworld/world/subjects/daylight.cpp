#include "world/world.h"

namespace localworld {

namespace {

struct THourOfLight {
    int hour;
    TLight light;
};

/// Each holds from its hour on; the client fades from one to the next. Names take the light of their place, so the
/// nights have a bright moon.
constexpr THourOfLight Day[] = {
    {0, {200, 131}},  {5, {205, 130}},  {6, {210, 208}},  {7, {255, 215}},
    {19, {210, 207}}, {20, {205, 130}}, {21, {200, 131}},
};

TLight daylight(const TWorld& world)
{
    return std::prev(std::ranges::upper_bound(Day, world.minuteOfDay() / 60, {}, &THourOfLight::hour))->light;
}

void reportDaylight(TWorld& world, TPlayer& player)
{
    // The client's own clock goes on between two messages.
    constexpr int MinutesBetweenMessages = 30;
    const int minute = world.minuteOfDay();
    const int hour = minute / 60;
    const TLight light = daylight(world);
    player.report(message(EToClient::AmbientLight).u8(light.intensity).u8(light.colour));

    const QByteArray period = QByteArray::number(minute / MinutesBetweenMessages);
    if (std::exchange(player.client.lastReports[{EToClient::TimeOfDay, 0}], period) != period)
        player.send(message(EToClient::TimeOfDay).u8(hour).u8(minute % 60));
}

TObjects findLampposts(TWorld& world)
{
    static const auto fields = world.scenery.map.fieldsWith(world.scenery.type("lamppost").id);
    TObjects lampposts;
    for (const velmo::shared::TCoordinate& field : fields)
        lampposts.push_back(world.fields[TPosition::of(field)].find("lamppost"));
    return lampposts;
}

/// In full daylight a burning lamp would only stain the shadows of the clouds.
void tendLampposts(TWorld& world, const TObjects& lampposts)
{
    constexpr int FullDaylight = 255;
    const TObjectType& type =
        world.scenery.type(daylight(world).intensity == FullDaylight ? "unlit lamppost" : "lamppost");
    for (const TObjectPointer& lamppost : lampposts) {
        if (lamppost->type != &type)
            world.change(*lamppost, type);
    }
}

}

void addDaylight(TWorld& world)
{
    world.reports.push_back(reportDaylight);

    const auto tend = [&world, lampposts = findLampposts(world)] { tendLampposts(world, lampposts); };
    tend();
    world.every(1000, tend);
}

}
