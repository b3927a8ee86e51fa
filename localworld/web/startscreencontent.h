#pragma once

#include <QDate>
#include <QJsonArray>
#include <QJsonObject>

/// The hints and the events that the client's start screen shows in the local world.
namespace localworld {

QJsonArray hintsDocument();

/// The feasts come back in their rhythms, so that there is something to see on any day.
QJsonObject eventScheduleDocument(QDate today);

}
