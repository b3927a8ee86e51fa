#include "web/startscreencontent.h"

#include "shared/time/serverclock.h"

namespace localworld {

namespace {

// The client shows one of the hints, and whichever it is has to tell how to come in.
constexpr const char* HowToSignIn = "<p>To begin, sign in as new@velmo.example with the password \"lantern\". "
                                    "The right mouse button attacks.";

constexpr const char* Hints[] = {
    "<b>Welcome to the local world.</b><br>Click people to greet them; most have something to sell.",
    "<b>Carry a rope.</b><br>It is the only way back out of a hole in the ground.",
    "<b>One key is faster than two clicks.</b><br>Drag a potion onto an action slot to drink it with its hotkey.",
    "<b>What am I to do?</b><br>Ask anybody in Velmstead for work. A scroll beside a name means that he has some.",
    "<b>Say hi.</b><br>People answer to their names and to blue words. Sheep answer to nothing.",
    "<b>Know your creature.</b><br>The cyclopedia shows what hurts it. Restless Bones don't mind a slap.",
    "<b>Five ears make a sharper blade.</b><br>Mirelle's table takes what creatures leave behind.",
    "<b>The altar is free.</b><br>Collect your daily reward in the temple, and it costs nothing.",
    "<b>Stand still on market day.</b><br>The goblins come at 19:24 and hit only who runs.",
    "<b>Sell it to somebody else.</b><br>The market at the depot pays more than any trader, if you can wait.",
    "<b>Night is when the lamps burn.</b><br>Some doors, creatures and players open only then.",
    "<b>Count your rope.</b><br>One is enough. None is too few.",
};

struct TFeast {
    const char* name;
    const char* description;
    const char* light;
    const char* dark;
    // In days: it begins whenever the Julian day leaves this offset when divided by the rhythm.
    int rhythm;
    int offset;
    int length;
    bool isSeasonal = false;
};

constexpr TFeast Feasts[] = {
    {"Harvest Fair", "Velmstead weighs its largest pumpkins.", "#d9a441", "#7a5210", 14, 0, 8},
    {"Lantern Week", "There is a light in every window.", "#6f9fe0", "#1f4e8a", 14, 7, 7},
    {"Sore Arms Days", "The young wrestle, and the old know better.", "#6fbf5a", "#2c6622", 7, 3, 3},
    {"Wolf Moon", "The moon is full, and the wolves sing.", "#c050b0", "#6a1c58", 28, 10, 4},
    {"Old Pier Regatta", "The boats race from the pier to the Crumb.", "#4fb8b0", "#1c6462", 21, 3, 2},
    {"Golden Leaves", "The woods are full of mushrooms.", "#d08a30", "#5a3810", 56, 0, 20, true},
    {"Long Nights", "The dead walk early.", "#90b0d8", "#2e4258", 56, 28, 20, true},
};

qint64 serverSaveOf(QDate day)
{
    return QDateTime(day, velmo::shared::ServerSaveTime, velmo::shared::serverTimeZone()).toSecsSinceEpoch();
}

}

QJsonArray hintsDocument()
{
    QJsonArray hints;
    for (const char* text : Hints)
        hints += QJsonObject{{"richText", QString(text) + HowToSignIn}};
    return hints;
}

QJsonObject eventScheduleDocument(QDate today)
{
    QJsonArray events;
    for (QDate day = today.addMonths(-2); day < today.addYears(1); day = day.addDays(1))
        for (const TFeast& feast : Feasts)
            if (day.toJulianDay() % feast.rhythm == feast.offset)
                events += QJsonObject{{"startdate", serverSaveOf(day)},
                                      {"enddate", serverSaveOf(day.addDays(feast.length))},
                                      {"name", feast.name},
                                      {"description", feast.description},
                                      {"colorlight", feast.light},
                                      {"colordark", feast.dark},
                                      {"displaypriority", int(&feast - Feasts)},
                                      {"isseasonal", feast.isSeasonal}};
    return {{"eventlist", events}};
}

}
