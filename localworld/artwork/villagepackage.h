#pragma once

#include <QImage>
#include <vector>

/// The installed package that gives people, furniture and grounds. Its pictures come in Format_ARGB32; a file that is
/// missing or damaged throws std::runtime_error.
namespace localworld::villagepackage {

constexpr QSize PersonSize(20, 30);

/// "furnitures/stove".
QImage object(const QString& name);

/// Standing north, south, west and east, then three or four steps for each in the same order.
std::vector<QImage> person(const QString& name);

}
