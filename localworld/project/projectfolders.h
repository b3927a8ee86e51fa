#pragma once

#include <QString>

/// Where tests, tools and the local world find the project's files. Nothing else is compiled with an absolute path,
/// so that all clones of the project share the compiler's cache. The client itself never asks.
namespace velmo::project {

QString sourcePath(const QString& relativePath);
QString buildPath(const QString& relativePath = {});

}
