#pragma once

#include <QJsonObject>

namespace localworld {

/// What the client's news dialog gets to read: the news of news.json, dated back from today, with pictures of their
/// places.
///
/// The request tells which part of each category it wants.
QJsonObject newsDocument(const QJsonObject& request);

}
